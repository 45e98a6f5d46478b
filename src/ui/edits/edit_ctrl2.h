#pragma once

#include "ui/edits/edit_ctrl.h"

// Enter goes on to the next field; its text stays.
class UIEditCtrl2 : public UIEditCtrl {
 public:
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;
};
