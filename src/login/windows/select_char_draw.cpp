#include <algorithm>

#include "app/home_text.h"
#include "app/messages.h"
#include "base/time_value.h"
#include "data/client_context.h"
#include "login/ask_login.h"
#include "login/login_records.h"
#include "login/shorthands.h"
#include "login/windows/select_char_wnd.h"
#include "ui/controls/static_bitmap.h"
#include "ui/interface_bitmap.h"

namespace {

constexpr int kDeletionTime = 2097;  // messages
constexpr int kColumnWidth = 163;
constexpr ColorRef kBlack(0), kRed(0x0000FF), kBlue(0xFF0000), kWhite(0xFFFFFF), kPurple(0x7F3CFF), kGrey(0x666666);

}  // namespace

void UISelectCharWnd::OnDraw() {
  DrawBitmap(0, 0, GetInterfaceBitmap("유저인터페이스\\login_interface\\win_select2.bmp"), false);
  if (m_overLimit) TextOut(15, 23, FormatMsg(kTextTooManyCharacters, SelectData().normalSlotCount), 0, 0, 11, kRed);
  DrawCounters();
  if (const CHARACTER_INFO* character = GetCharInfo(g_selectedSlot)) {
    TextOut(70, 302, CClientContext::GetInstance().GetMapDisplayName(character->mapName));
  }
  for (int column = 0; column < kColumns; ++column) DrawSlot(column);
}

// How many of the account's places are taken, and which page this is.
void UISelectCharWnd::DrawCounters() {
  constexpr ColorRef kLabelColor(0x5C5C5C), kCountColor(0x996F5A), kFrame(0xE3CFC5);
  const std::string_view label = HomeText("(캐릭터/총 슬롯)", "(Characters/Slots)");
  const std::string slots = FormatToString("%d / %d", SelectData().charCount, SelectData().normalSlotCount);
  const int labelX = m_w - GetTextWidth(label) - 10, slotsX = labelX - GetTextWidth(slots) - 10;
  TextOut(labelX, 200, label, 0, 0, 11, kLabelColor);
  TextOutWithOutline(slotsX, 200, slots, 0, m_overLimit ? kPurple : kCountColor, kWhite, 0, 11);
  DrawRoundBoxOutline(slotsX - 10, 195, m_w - slotsX, 20, kFrame);

  const std::string page = std::to_string(m_curPage + 1), pages = FormatToString(" / %d", m_pageCount);
  const int pageX = (m_w - GetTextWidth(page + pages)) / 2;
  TextOutWithOutline(pageX, 187, page, 0, kPurple, kWhite, 0, 12);
  TextOutWithOutline(pageX + GetTextWidth(page), 187, pages, 0, kGrey, kWhite, 0, 12);
}

void UISelectCharWnd::DrawSlot(int column) {
  const int slot = GetSlot(column), left = kColumnWidth * column;
  const CHARACTER_INFO* character = GetCharInfo(slot);
  if (!character) return;
  const auto write = [&](int x, int y, std::string_view text, int size, ColorRef color) {
    constexpr int kRight = 192;  // of the slot's box; fonts differ
    TextOut(left + std::min(x, kRight - GetTextWidth(text, 0, 0, size)), y, text, 0, 0, size, color);
  };
  if (slot >= SelectData().firstPremiumSlot && slot <= SelectData().lastPremiumSlot) {
    write(66, 107, "Premium Service", 18, kBlack);
    write(136, 50, "Premium ", 15, kRed);
    write(142, 63, "Service", 15, kRed);
  }
  if (character->renameCount > 0 || character->moveCount > 0) {
    const UIWindow& box = *m_slots[column];
    DrawBitmap(box.m_x + 6, box.m_y + 5, GetInterfaceBitmap("유저인터페이스\\Add_Ons.bmp"), true);
  }
  if (slot > SelectData().lastPremiumSlot) write(70, 158, "Not Available", 18, kBlack);  // below the figure
  if (character->deletionTime != 0) DrawDeletionTime(column, character->deletionTime);
}

void UISelectCharWnd::DrawDeletionTime(int column, std::uint32_t time) {
  constexpr int kWidth = 126;
  const CTimeValue due(time);
  const std::string text =
      FormatMsg(kDeletionTime, due.GetMonth(), due.GetDay(), due.GetHour(), due.GetMinute(), due.GetSecond());
  const int x = 64 + kColumnWidth * column + (kWidth - GetTextWidth(text, 0, 0, 11)) / 2;
  TextOut(x, 68, text, 0, 0, 11, due.IsPast() ? kBlue : kRed);
}

void UISelectCharWnd::DrawFigures() {
  for (int column = 0; column < kColumns; ++column) {
    const int slot = GetSlot(column);
    const CHARACTER_INFO* character = GetCharInfo(slot);
    auto& preview = m_previews[slot];
    if (!character || !preview) continue;
    preview->SetBaseAction(character->deletionTime != 0 ? CharPreviewInfo::kSitting : CharPreviewInfo::kStanding);
    preview->Draw(*this, true, m_openTime);
  }
}
