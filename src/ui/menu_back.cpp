#include "ui/menu_back.h"

#include "res/bitmap_res.h"
#include "ui/interface_bitmap.h"
#include "ui/manager/skin_mgr.h"
#include "ui/window.h"

void DrawMenuBack(UIWindow& window) {
  constexpr struct {
    const char* name;
    bool isRight, isLower;
  } kCorners[] = {{"유저인터페이스\\basic_interface\\sysboxs_lu.bmp", false, false},
                  {"유저인터페이스\\basic_interface\\sysboxs_ld.bmp", false, true},
                  {"유저인터페이스\\basic_interface\\sysboxs_ru.bmp", true, false},
                  {"유저인터페이스\\basic_interface\\sysboxs_rd.bmp", true, true}};
  const CSkinMgr& skin = CSkinMgr::GetInstance();
  const int w = window.m_w, h = window.m_h;
  window.ClearDC(skin.GetColorChip(6, 6));
  window.DrawBox(1, 1, w - 2, h - 2, skin.GetColorChip(2, 2));
  for (const auto& corner : kCorners) {
    const CBitmapRes* bitmap = GetInterfaceBitmap(corner.name);
    if (!bitmap) continue;
    window.DrawBitmap(corner.isRight ? w - bitmap->m_width : 0, corner.isLower ? h - bitmap->m_height : 0, bitmap,
                      false);
  }
}

void DrawLowerCorners(UIWindow& window) {
  const CBitmapRes* left = GetInterfaceBitmap(GetPicturePath("sysboxs_ld"));
  const CBitmapRes* right = GetInterfaceBitmap(GetPicturePath("sysboxs_rd"));
  if (left) window.DrawBitmap(0, window.m_h - left->m_height, left, false);
  if (right) window.DrawBitmap(window.m_w - right->m_width, window.m_h - right->m_height, right, false);
}
