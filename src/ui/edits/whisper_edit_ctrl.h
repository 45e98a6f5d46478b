#pragma once

#include "ui/edits/history_edit_ctrl.h"

// The name of whom to whisper to.
class UIWhisperEditCtrl : public UIHistoryEditCtrl {
 public:
  void OnKillFocus() override;
  void SetText(std::string_view text) override;

  void AddHistory();
};
