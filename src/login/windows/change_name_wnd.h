#pragma once

#include <cstdint>
#include <string_view>

#include "ui/frame_window.h"
#include "ui/window_mgr.h"

class NameEdit;

// Another name for the character that UM_SETINFO hands over.
class UIChangeNameWnd : public UIFrameWnd {
 public:
  static WindowSpec GetSpec();
  void OnCreate(int cx, int cy) override;
  void OnDraw() override;
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;

  // Korean letters are twice as wide as English ones.
  static bool CheckNameWidth(std::string_view name, int limit);

 private:
  void TryName();

  NameEdit* m_nameEdit = nullptr;
  std::uint32_t m_charId = 0;
};
