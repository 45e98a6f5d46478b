#include "login/windows/notice_wnd.h"

#include <algorithm>

#include "app/messages.h"
#include "res/bitmap_res.h"
#include "res/wave.h"
#include "ui/controls/scroll_bar.h"
#include "ui/controls/static_text.h"
#include "ui/frame_window.h"
#include "ui/interface_bitmap.h"
#include "ui/make_controls.h"
#include "ui/manager/skin_mgr.h"

WindowSpec UINoticeWnd::GetSpec() {
  return {.id = kWndNotice,
          .make = New<UINoticeWnd>,
          .size = {600, 400},
          .place =
              [](Size screen, Size) {
                return Point{33 + (screen.width - 640) / 2, 40 + (screen.height - 480) / 2};
              },
          .flags = WindowSpec::kAlwaysNew | WindowSpec::kClosesItself};
}

void UINoticeWnd::OnCreate(int /*cx*/, int cy) {
  MakeButton(*this, "btn_ok", kBtnOk, 534, 376);
  MakeButton(*this, "btn_back", kBtnBack, 244, 376);
  MakeButton(*this, "btn_next", kBtnNext, 294, 376);
  m_enterId = kBtnOk;
  for (int i = 0; i < PatchNotice::kShownLines; ++i) {
    m_texts[i] = MakeChild<UIStaticText>(30, 22 + 18 * i, 540, 16);
  }
  m_scrollBar = new UIScrollBar;
  m_scrollBar->Create(583, 18, UIScrollBar::kVertical, cy - 48);
  AddChild(m_scrollBar);

  if (!m_notice.Load()) {
    UIWindowMgr::GetInstance().DeferDelete(this);
    return;
  }
  m_topLine = m_notice.m_topLine;
  ShowPage();
}

void UINoticeWnd::ShowPage() {
  const PatchNotice::Page& page = m_notice.m_pages[m_curPage];
  const int lines = page.end - page.begin;
  m_scrollBar->SetRange(std::max(lines - PatchNotice::kShownLines, 0), PatchNotice::kShownLines, lines);
  m_scrollBar->SetPos(m_topLine - page.begin);
  for (int i = 0; i < PatchNotice::kShownLines; ++i) {
    const int line = m_topLine + i;
    m_texts[i]->SetText(line < page.end ? m_notice.m_lines[line] : std::string());
  }
  Invalidate();
}

void UINoticeWnd::OnDraw() {
  constexpr int kPieceHeight = 8, kTitle = 345;
  DrawBody(0);
  const CBitmapRes* left = GetInterfaceBitmap("유저인터페이스\\basic_interface\\itemwin_left.bmp");
  const CBitmapRes* right = GetInterfaceBitmap("유저인터페이스\\basic_interface\\itemwin_right.bmp");
  for (int y = kTitleBarHeight; y < m_h; y += kPieceHeight) {
    DrawBitmap(0, y, left, false);
    if (right) DrawBitmap(m_w - right->m_width, y, right, false);
  }
  DrawBox(20, kTitleBarHeight, m_w - 40, m_h - 38, CSkinMgr::GetInstance().GetColorChip(2, 2));
  DrawTitleBar(true, GetMsgString(kTitle));
  DrawButtonBar(2);
}

void UINoticeWnd::OnWheel(int delta) {
  constexpr int kLines = 6;
  SendMsg(this, UM_VSCROLL, delta < 0 ? kLines : -kLines);
}

MsgArg UINoticeWnd::SendMsg(UIWindow* sender, int message, MsgArg val1, MsgArg val2, MsgArg val3, MsgArg val4) {
  switch (message) {
    case UM_ENTER:
      return SendMsg(this, UM_COMMAND, m_enterId);
    case UM_ESCAPE:
      return m_escId != kNoControl ? SendMsg(this, UM_COMMAND, m_escId) : 0;
    case UM_COMMAND:
      if (val1 == kBtnNext) GoToPage(m_curPage + 1);
      if (val1 == kBtnBack) GoToPage(m_curPage - 1);
      if (val1 == kBtnOk) {
        PlayWave("버튼소리.wav");
        m_notice.SaveReadPosition(m_curPage, m_topLine);
        UIWindowMgr::GetInstance().DeferDelete(this);
      }
      return 0;
    case UM_VSCROLL:
      return Scroll(static_cast<int>(val1));
    case UM_PAGEUP:
      return Scroll(-1);
    case UM_PAGEDOWN:
      return Scroll(1);
    default:
      return UIWindow::SendMsg(sender, message, val1, val2, val3, val4);
  }
}

void UINoticeWnd::GoToPage(int page) {
  if (page < 0 || page >= static_cast<int>(m_notice.m_pages.size())) return;
  m_curPage = page;
  m_topLine = m_notice.m_pages[page].begin;
  ShowPage();
}

int UINoticeWnd::Scroll(int lines) {
  const PatchNotice::Page& page = m_notice.m_pages[m_curPage];
  const int before = m_topLine, last = std::max(page.end - PatchNotice::kShownLines, page.begin);
  m_topLine = std::clamp(m_topLine + lines, page.begin, last);
  ShowPage();
  return m_topLine - before;
}
