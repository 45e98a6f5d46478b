#include "ui/edits/key_stroke_wnd.h"

#include "app/client_info.h"
#include "app/language/language.h"
#include "ui/manager/skin_mgr.h"
#include "ui/window_mgr.h"

WindowSpec UIKeyStrokeWnd::GetSpec() {
  return {.id = kWndKeyStroke, .make = New<UIKeyStrokeWnd>, .size = {60, 18}, .place = [](Size screen, Size window) {
            const Point dialog = PlaceDialog(screen, window);
            return Point{dialog.x, dialog.y - 60};
          }};
}

void UIKeyStrokeWnd::OnDraw() {
  constexpr int kTraditionalChinese = 4, kSignBytes = 2, kSignWidth = 14;
  if (g_languageType != kTraditionalChinese) return;
  const CSkinMgr& skin = CSkinMgr::GetInstance();
  DrawBox(1, 1, m_w - 2, m_h - 2, skin.GetColorChip(2, 2));
  DrawBoxOutline(0, 0, m_w, m_h, skin.GetColorChip(22, 2));
  const std::string signs = GetLanguage()->GetCompositionText();
  for (std::size_t i = 0; i * kSignBytes < signs.size(); ++i) {
    TextOut(2 + static_cast<int>(i) * kSignWidth, 2, std::string_view(signs).substr(i * kSignBytes, kSignBytes));
  }
}
