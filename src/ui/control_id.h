#pragma once

// Ids of buttons that many windows share.
enum ControlId : int {
  kNoControl = 139,  // also: close
  kBtnOk = 140,
  kBtnCancel = 141,
  kBtnYes = 143,
  kBtnNo = 144,
  kBtnClose = 157,
  kBtnMini = 158,
};
