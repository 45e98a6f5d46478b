#pragma once

#include <string>

#include "app/modes/mode_messages.h"
#include "ui/frame_window.h"

class UIEditCtrl;

// The window of a companion that the player may give a name, once.
class UINamedCompanionWnd : public UIFrameWnd {
 protected:
  // The references are the context's.
  struct Naming {
    const int& job;  // -1 without a companion
    std::string& name;
    int& changes;
    int changedBits;  // which of them tell that it has its name
    ModeMessage request;
    int tooLongText, questionText;
  };

  explicit UINamedCompanionWnd(const Naming& naming) : m_naming(naming) {}
  void MakeNameControls(int editY, int buttonX);
  void DrawGivenName();
  void Rename();
  bool Confirm(const std::string& question);  // false too when the window has gone meanwhile

 private:
  void OnProcess() override;
  bool IsNamed() const { return (m_naming.changes & m_naming.changedBits) != 0; }

  const Naming m_naming;
  UIEditCtrl* m_nameEdit = nullptr;
  UIBitmapButton* m_renameButton = nullptr;
  Point m_editPlace, m_buttonPlace;
  std::string m_knownName;
};
