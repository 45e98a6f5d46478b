#pragma once

#include "ui/edits/bitmap_edit_ctrl.h"

// The line where a character's name is typed. A refused name stays there, so that the player can mend it.
class NameEdit : public UIBitmapEditCtrl {
 public:
  static NameEdit* Make(UIWindow& window, int x, int y);  // and gives it the focus
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;
};
