#include <algorithm>
#include <string>

#include "app/messages.h"
#include "ui/controls/scroll_bar.h"
#include "ui/interface_bitmap.h"

namespace {

constexpr ColorRef kClear = ToColorRef(kColorKey);

// Pictures of a bar, from its first end to its second.
struct Pieces {
  const char *first, *middle, *second, *thumbFirst, *thumbMiddle, *thumbSecond;
};
constexpr Pieces kUpright = {"scroll0up.bmp",     "scroll0mid.bmp",     "scroll0down.bmp",
                             "scroll0bar_up.bmp", "scroll0bar_mid.bmp", "scroll0bar_down.bmp"};
constexpr Pieces kLying = {"scroll1left.bmp",     "scroll1mid.bmp",     "scroll1right.bmp",
                           "scroll1bar_left.bmp", "scroll1bar_mid.bmp", "scroll1bar_right.bmp"};

const CBitmapRes* GetPicture(std::string_view folder, std::string_view name) {
  return GetInterfaceBitmap(std::string(folder) + std::string(name));
}

}  // namespace

void UIScrollBar::OnDraw() {
  constexpr int kTile = 13, kThumbTile = 4;
  ClearDC(kClear);
  if (m_range == 0) return;

  const bool isVertical = m_orientation == kVertical;
  const Pieces& pieces = isVertical ? kUpright : kLying;
  const auto draw = [&](int place, const char* name, bool isTransparent) {
    DrawBitmap(isVertical ? 0 : place, isVertical ? place : 0, GetPicture(kInterfaceFolder, name), isTransparent);
  };
  const int secondButton = GetLength() - m_buttonLen;
  draw(1, pieces.first, false);
  for (int place = m_buttonLen; place < secondButton - 1; place += kTile) draw(place, pieces.middle, false);
  draw(secondButton - kTile, pieces.middle, false);
  if (isVertical) {
    DrawBox(0, secondButton, m_w, kTile, kClear);
  } else {
    DrawBox(secondButton, 0, kTile, m_h, kClear);
  }
  draw(secondButton - 1, pieces.second, true);

  const int thumb = m_buttonLen + GetThumbPos(), thumbEnd = thumb + GetThumbSize() - kThumbTile;
  draw(thumb, pieces.thumbFirst, true);
  for (int place = thumb + kThumbTile; place < thumbEnd; place += kThumbTile) draw(place, pieces.thumbMiddle, true);
  draw(thumbEnd, pieces.thumbSecond, true);
}

void UIScrollBar2::OnDraw() {
  constexpr int kWidth = 10;
  ClearDC(kClear);
  if (m_range == 0 || m_orientation != kVertical) return;
  DrawBox(0, 11, kWidth, m_h - 21, ColorRef(0));
  DrawBitmap(0, 0, GetPicture(kBasicInterfaceFolder, "dialscr_up.bmp"), false);
  DrawBox(0, m_buttonLen + GetThumbPos() + 1, kWidth, GetThumbSize() - 1, Rgb(165, 170, 175));
  DrawBitmap(0, m_h - m_buttonLen - 1, GetPicture(kBasicInterfaceFolder, "dialscr_down.bmp"), false);
}

void UIScrollBar3::OnDraw() {
  constexpr int kWidth = 9;
  ClearDC(kClear);
  if (m_range == 0) return;
  if (m_orientation == kVertical) {
    const int thumb = GetThumbSize();
    DrawBox(0, 10, kWidth, m_h - 20, Rgb(241, 241, 241));
    DrawBitmap(0, 0, GetPicture(kBasicInterfaceFolder, "dialscr_up1.bmp"), false);
    DrawBox(0, std::max(m_buttonLen + GetThumbPos(), 9) + 1, kWidth, thumb > m_h - 20 ? 0 : thumb - 1,
            Rgb(233, 233, 233));
    DrawBitmap(0, m_h - m_buttonLen, GetPicture(kBasicInterfaceFolder, "dialscr_down1.bmp"), false);
  }
  m_minThumb = false;
}

void UIScrollBar4::OnDraw() {
  ClearDC(kClear);
  if (m_range == 0) return;
  if (m_orientation == kHorizontal) {
    DrawBitmap(0, 0, GetPicture(kBasicInterfaceFolder, "scrollbar.bmp"), true);
    DrawBitmap(GetThumbPos(), 0, GetPicture(kBasicInterfaceFolder, "scroll_bar.bmp"), true);
  }
  m_minThumb = false;
}
