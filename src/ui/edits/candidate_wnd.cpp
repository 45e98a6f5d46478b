#include "ui/edits/candidate_wnd.h"

#include <algorithm>

#include "app/app_window.h"
#include "app/client_info.h"
#include "base/text.h"
#include "ui/manager/skin_mgr.h"
#include "ui/window_mgr.h"

namespace {

constexpr int kKorean = 0, kJapanese = 2, kSimplifiedChinese = 3, kTraditionalChinese = 4;
constexpr int kTop = 12, kGap = 8, kBorders = 22, kLineHeight = 20, kCandidateFontSize = 12;
constexpr ColorRef kBlack(0), kRed(0x0000FF);

std::string GetPageText(int page, int lastPage) { return FormatToString("%d / %d", page + 1, lastPage + 1); }

}  // namespace

WindowSpec UICandidateWnd::GetSpec() {
  return {.id = kWndCandidate,
          .make = New<UICandidateWnd>,
          .chooseSize =
              [](Size) {
                return g_languageType == kJapanese ? Size{120, 212} : Size{292, 34};
              },
          .place =
              [](Size screen, Size window) {
                return Point{screen.width - window.width, screen.height - window.height};
              }};
}

std::string UICandidateWnd::GetEntry(int index) const {
  return FormatToString("%d %s", index + 1, m_candidates[index]);
}

MsgArg UICandidateWnd::SendMsg(UIWindow* sender, int message, MsgArg val1, MsgArg val2, MsgArg val3, MsgArg val4) {
  if (message != UM_IME_CANDIDATES) return UIFrameWnd::SendMsg(sender, message, val1, val2, val3, val4);
  const auto& page = *FromMsgArg<const CandidatePage>(val2);
  m_candidates = *FromMsgArg<const std::vector<std::string>>(val1);
  m_selection = page.selection;
  m_page = page.page - 1;
  m_lastPage = page.pageCount - 1;
  FitToEntries();
  return 0;
}

void UICandidateWnd::FitToEntries() {
  int widest = GetTextWidth(GetPageText(m_page, m_lastPage)), together = 0;
  for (int i = 0; i < GetCount(); ++i) {
    const int width = GetTextWidth(GetEntry(i));
    widest = std::max(widest, width);
    together += width + kGap;
  }
  // Below the column stands the page's number.
  constexpr int kFrame = 14, kPageLine = 18;
  if (g_languageType == kJapanese) {
    Resize(widest + kGap + kBorders, GetCount() * kLineHeight + kFrame + kPageLine);
  } else {
    Resize(together + kBorders, m_h);
  }
}

void UICandidateWnd::OnDraw() {
  DrawSysBox();
  switch (g_languageType) {
    case kJapanese:
      DrawColumn();
      break;
    case kKorean:
    case kSimplifiedChinese:
    case kTraditionalChinese:
      DrawRow(g_languageType != kKorean);
      DrawArrow(kGap, 1, m_page > 0);
      DrawArrow(m_w - kGap, -1, m_page < m_lastPage);
      break;
  }
}

void UICandidateWnd::DrawRow(bool isSelectionRed) {
  int x = 14;
  for (int i = 0; i < GetCount(); ++i) {
    const std::string entry = GetEntry(i);
    TextOut(x, kTop, entry, 0, 0, kCandidateFontSize, isSelectionRed && i == m_selection ? kRed : kBlack);
    x += GetTextWidth(entry) + kGap;
  }
}

void UICandidateWnd::DrawColumn() {
  constexpr int kLeft = 10;
  for (int i = 0, y = kTop; i < GetCount(); ++i, y += kLineHeight) {
    const std::string entry = GetEntry(i);
    if (i == m_selection) {
      DrawBox(kLeft - 2, y - 2, GetTextWidth(entry) + 4, 16, CSkinMgr::GetInstance().GetColorChip(6, 2));
    }
    TextOut(kLeft, y, entry);
  }
  TextOutRight(m_w - kLeft, m_h - kLineHeight, GetPageText(m_page, m_lastPage), 0, 0, kCandidateFontSize, kBlack);
}

// Its tip at x; it widens towards the window's middle.
void UICandidateWnd::DrawArrow(int x, int towards, bool isUsable) {
  constexpr ColorRef kUsable(0xFF9F70), kGrey(0xD2D2D2);
  DrawTriangle({x, 18}, {x + 6 * towards, 10}, {x + 6 * towards, 26}, isUsable ? kUsable : kGrey);
}
