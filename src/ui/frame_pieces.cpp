#include <algorithm>
#include <string>

#include "app/messages.h"
#include "base/text.h"
#include "data/client_context.h"
#include "data/items/item_info.h"
#include "res/bitmap_res.h"
#include "ui/frame_window.h"
#include "ui/interface_bitmap.h"
#include "ui/make_controls.h"
#include "ui/manager/skin_mgr.h"
#include "ui/text/text_rise.h"

namespace {

constexpr ColorRef kWhite(0xFFFFFF), kBlack(0);

// Rounded up.
int CountPieces(int length, int piece) { return length > 0 && piece > 0 ? (length + piece - 1) / piece : 0; }

int GetWidth(const CBitmapRes* bitmap) { return bitmap ? bitmap->m_width : 0; }
int GetHeight(const CBitmapRes* bitmap) { return bitmap ? bitmap->m_height : 0; }

CBitmapRes* GetPiece(std::string_view folder, std::string_view name, std::string_view end = ".bmp") {
  return GetInterfaceBitmap(FormatToString("%s%s%s", folder, name, end));
}

// Two ends and a middle that is repeated between them.
struct Bar {
  const CBitmapRes *left, *right, *mid;

  void Draw(UIWindow& window, int y, int width) const {
    window.DrawBitmap(0, y, left, false);
    window.DrawBitmap(width - GetWidth(right), y, right, false);
    const int count = CountPieces(width - GetWidth(left) - GetWidth(right), GetWidth(mid));
    for (int i = 0; i < count; ++i) window.DrawBitmap(GetWidth(left) + i * GetWidth(mid), y, mid, false);
  }
};

}  // namespace

int UIFrameWnd::DrawTitleBar(bool hasSysMark, std::string_view title, int width) {
  const Bar bar{GetPiece(kBasicInterfaceFolder, "titlebar_left"), GetPiece(kBasicInterfaceFolder, "titlebar_right"),
                GetPiece(kBasicInterfaceFolder, "titlebar_mid")};
  const int height = GetHeight(bar.mid);
  bar.Draw(*this, 0, width != 0 ? width : m_w);
  const int y = height - 14 - GetTextRise(*this);
  TextOut(19, y + 1, title, 0, 0, 12, kWhite);
  TextOut(18, y, title, 0, 0, 12, kBlack);
  if (hasSysMark) DrawBitmap(3, 3, GetPiece(kBasicInterfaceFolder, "sys_base_off"), true);
  return height;
}

void UIFrameWnd::DrawBody(int top, int width, std::string_view bitmap) {
  if (width == 0) width = m_w;
  if (!bitmap.empty()) {
    DrawBitmap(0, top, GetInterfaceBitmap(bitmap), false);
    return;
  }
  const CSkinMgr& skin = CSkinMgr::GetInstance();
  const ColorRef line = skin.GetColorChip(14, 6), inside = skin.GetColorChip(2, 2);
  DrawRoundBoxOutline(0, top, width, m_h - top, line);
  DrawBox(0, top, width, 5, line);
  DrawBox(1, top, width - 2, m_h - top - 2, inside);
  DrawBox(2, m_h - 2, width - 4, 1, inside);
}

int UIFrameWnd::DrawButtonBar(int style, int width, int rows) {
  const std::string end = style == 0 ? ".bmp" : FormatToString("%d.bmp", style);
  const Bar bar{GetPiece(kBasicInterfaceFolder, "btnbar_left", end),
                GetPiece(kBasicInterfaceFolder, "btnbar_right", end),
                GetPiece(kBasicInterfaceFolder, "btnbar_mid", end)};
  for (int row = 1; row <= rows; ++row) bar.Draw(*this, m_h - row * GetHeight(bar.left), width != 0 ? width : m_w);
  return GetHeight(bar.mid);
}

void UIFrameWnd::DrawSysBox(int x, int y, int w, int h) {
  constexpr int kSize = 14;
  if (w == 0) w = m_w;
  if (h == 0) h = m_h;
  // The two letters: left, middle or right; up, middle or down. Middles are repeated.
  const auto draw = [&](std::string_view place, int number) {
    const CBitmapRes* piece = GetPiece(kInterfaceFolder, "sysbox_" + std::string(place));
    const int next = kSize + number * kSize;
    DrawBitmap(x + (place[0] == 'm'   ? next
                    : place[0] == 'r' ? w - GetWidth(piece)
                                      : 0),
               y + (place[1] == 'm'   ? next
                    : place[1] == 'd' ? h - GetHeight(piece)
                                      : 0),
               piece, false);
  };
  for (int i = 0; i < CountPieces(w - 2 * kSize, kSize); ++i) {
    draw("mu", i);
    draw("md", i);
  }
  for (int i = 0; i < CountPieces(h - 2 * kSize, kSize); ++i) {
    draw("lm", i);
    draw("rm", i);
  }
  for (const char* corner : {"lu", "ru", "ld", "rd"}) draw(corner, 0);
  DrawBox(x + kSize, y + kSize, w - 2 * kSize, h - 2 * kSize, CSkinMgr::GetInstance().GetColorChip(2, 2));
}

void UIFrameWnd::DrawItemBitmap(int x, int y, std::string_view itemId, bool isIdentified) {
  DrawBitmap(x, y, GetInterfaceBitmap(CClientContext::GetItemIconPath(itemId, isIdentified)), true);
}

void UIFrameWnd::DrawItemIcon(int x, int y, const ITEM_INFO& item, bool isIdentified) {
  DrawItemBitmap(x, y, item.m_itemName, item.m_isIdentified || isIdentified);
}

void UIFrameWnd::DrawItemIconWithCount(int x, int y, const ITEM_INFO& item, bool isIdentified, bool isCompact) {
  constexpr int kFontSize = 11;
  DrawItemIcon(x, y, item, isIdentified);
  if (item.m_count == 0) return;
  const std::string count = std::to_string(item.m_count);
  if (isCompact) {
    TextOut(x + 16, y + 20, count, 0, 0, kFontSize, kBlack);
    return;
  }
  // A long count moves left, and then gets smaller, or it would run into the neighbour's.
  constexpr int kCellLeft = -3, kCellRight = 28, kLeastFontSize = 9;
  int size = kFontSize;
  while (size > kLeastFontSize && GetTextWidth(count, 0, 0, size) > kCellRight - kCellLeft) --size;
  const int left = std::min(item.m_count < 1000 ? 14 : 0, kCellRight - GetTextWidth(count, 0, 0, size));
  TextOutWithOutline(x + left, y + 15 + kFontSize - size, count, 0, kBlack, kWhite, 0, size);
}

void UIFrameWnd::DrawItemSlotBack(int x, int y) {
  DrawBitmap(x, y, GetPiece(kBasicInterfaceFolder, "itemwin_mid"), false);
}

void UIFrameWnd::DrawNewItemMark(int x, int y) { DrawBitmap(x, y, GetPiece(kBasicInterfaceFolder, "new_item"), false); }

// ---- The buttons of the title bar ----

UIBitmapButton* UIFrameWnd::MakeSysButton() {
  return MakeButton(*this, {"basic_interface\\sys_base", kOffOn}, kNoControl, 3, 3);
}

UIBitmapButton* UIFrameWnd::MakeCloseButton(std::string_view toolTip, int width) {
  const int x = (width != 0 ? width : m_w) - 14;
  return Pinned(MakeButton(*this, {"basic_interface\\sys_close", kOffOn}, kBtnClose, x, 3, toolTip),
                width != 0 ? 0 : kMovesRight);
}

UIBitmapButton* UIFrameWnd::MakeMiniButton(std::string_view toolTip, int width) {
  const int x = (width != 0 ? width : m_w) - 28;
  return Pinned(MakeButton(*this, {"basic_interface\\sys_mini", kOffOn}, kBtnMini, x, 3, toolTip),
                width != 0 ? 0 : kMovesRight);
}
