#include "ui/text/dialog_text.h"

#include "ui/manager/skin_mgr.h"

UITextViewer* MakeDialogText(UIWindow& dialog, int x, int y, int cx, int cy) {
  auto* viewer = new UITextViewer;
  viewer->Create(x, y, cx, cy, false);
  const Argb back = ToArgb(CSkinMgr::GetInstance().GetColorChip(2, 2));
  viewer->m_backR = back.R();
  viewer->m_backG = back.G();
  viewer->m_backB = back.B();
  dialog.AddChild(viewer);
  return viewer;
}

void SetDialogText(UITextViewer& viewer, std::string_view text) {
  viewer.ClearItems();
  viewer.AddText(text, kDialogLineLength);
}
