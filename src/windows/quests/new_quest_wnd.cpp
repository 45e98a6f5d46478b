#include "windows/quests/new_quest_wnd.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

#include "app/home_text.h"
#include "app/messages.h"
#include "base/clock.h"
#include "data/client_context.h"
#include "quest/quest_mgr.h"
#include "res/bitmap_res.h"
#include "ui/controls/tab_control.h"
#include "ui/interface_bitmap.h"
#include "ui/make_controls.h"
#include "ui/text/text_rise.h"
#include "ui/text/text_viewer.h"
#include "ui/window_mgr.h"
#include "windows/quests/quest_info_wnd.h"
#include "windows/quests/quest_list_wnd.h"
#include "windows/quests/windows.h"

namespace {

// The page of welcome. Its bobbing button leads to the recommended quests.
class UIQuestFildMain : public UIWindow {
  static constexpr Point kButtonPlace{500, 300};
  static constexpr int kHighest = 10, kLineLength = 50;

  void OnCreate(int /*cx*/, int /*cy*/) override {
    auto* story = MakeList<UITextViewer>(*this, 47, 190, 295, 150);
    story->m_isTransparent = true;
    for (const std::string_view paragraph :
         {HomeText("길은 멀고, 길가에는 도움을 기다리는 사람이 많습니다.",
                   "The road is long, and many beside it are waiting for a helping hand."),
          HomeText("표시가 있는 사람에게 말을 걸어 보세요. 맡은 일은 이 창에 적힙니다.",
                   "Talk to those who bear a mark. What you promise them is written down here."),
          HomeText("퀘스트를 오른쪽 버튼으로 누르면 보류하거나 다시 진행합니다.",
                   "A right click puts a quest on hold, or takes it up again.")}) {
      story->AddText(paragraph, kLineLength);
    }
    MakeLabel(*this, HomeText("바로가기", "Show me quests"), 450, 340, 120)->m_outline = 1;
    m_button = MakeButton(*this, {"questitem\\shortcut_1", kOnePicture}, kBtnOk, kButtonPlace.x, kButtonPlace.y);
  }

  void OnDraw() override { DrawPicture(0, 0, "questitem\\main_sample_title"); }

  void OnProcess() override {
    if (ElapsedMs(m_lastStep) <= 100) return;
    m_lastStep = NowMs();
    m_button->Move(kButtonPlace.x, kButtonPlace.y - (kHighest - std::abs(m_step - kHighest)));
    m_step = (m_step + 1) % (2 * kHighest + 1);
    Invalidate();
  }

  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1, MsgArg val2, MsgArg val3, MsgArg val4) override {
    if (message == UM_COMMAND && val1 == kBtnOk) m_parent->SendMsg(this, UM_TABCHANGED, CQuestMgr::kFirstList);
    return UIWindow::SendMsg(sender, message, val1, val2, val3, val4);
  }

  UIWindow* m_button = nullptr;
  std::uint32_t m_lastStep = 0;
  int m_step = 0;
};

void ShowTrackerAsWanted() {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  if (CClientContext::GetInstance().m_isQuestTrackerOn) {
    windows.MakeWindow(kWndQuestDisplay);
  } else {
    windows.DeleteWindow(kWndQuestDisplay);
  }
}

}  // namespace

void UINewQuestWnd::OnCreate(int cx, int cy) {
  constexpr int kTrackerName = 2019;
  MakeTabs();
  const int left = m_tabCtrl->m_w;
  MakeSysButton()->Move(22, 5);
  MakeCloseButton("Alt+U");
  m_scrollBar = MakeScrollBar(*this, cx - kScrollBarWidth, kTitleBarHeight, cy - 46);  // idle: each list has its own
  MakeButton(*this, "btn_close", kBtnClose, cx - 61, cy - 24);

  for (int list = 0; UIQuestListWnd * &panel : m_panels) {
    AddChild(panel = new UIQuestListWnd);
    panel->Init(192, 370, list++);
    panel->Move(left + 3, 20);
    panel->BuildList();
  }
  AddChild(m_infoPanel = new UIQuestInfoWnd);
  m_infoPanel->Init(383, 370);
  m_infoPanel->Move(213, 20);
  m_introPage = MakeChild<UIQuestFildMain>(left + 4, 22, 574, 367);

  // The label lies under the switch, so that a click on it counts.
  MakeLabel(*this, GetMsgString(kTrackerName), 57, cy - 24, 90);
  m_trackerCheck = MakeChild<UICheckBox>(40, cy - 28, 100, 20);
  m_trackerCheck->SetBitmapAndText(GetPicturePath("basic_interface\\grp_leader"),
                                   GetPicturePath("basic_interface\\grp_stun"), {});
  m_trackerCheck->m_id = kTrackerSwitch;
  ShowTab(0);
  ShowTrackerAsWanted();
}

// ---- Tabs ----

// Where tabs of one length would run out of the window, they give up that length, and then their margins.
void UINewQuestWnd::MakeTabs() {
  AddChild(m_tabCtrl = new UITabControl);
  m_tabCtrl->Create(UITabControl::kLeft, 17, 10, true, false, false);
  m_tabCtrl->Move(0, 6);
  for (;;) {
    for (int tab = 0; tab <= kIntroTab; ++tab) m_tabCtrl->AddTab(GetMsgString(kFirstTabName + tab));
    if (m_tabCtrl->m_y + m_tabCtrl->m_h <= m_h || m_tabCtrl->m_extraWidth == 0) return;
    if (!std::exchange(m_tabCtrl->m_equalWidth, false)) --m_tabCtrl->m_extraWidth;
    m_tabCtrl->ClearTabs();
  }
}

void UINewQuestWnd::ShowTab(int tab) {
  m_tabCtrl->m_curTab = m_curTab = std::clamp(tab, 0, kIntroTab);
  std::ranges::fill(m_tabCtrl->m_tabColors, UITabControl::kNoColor);
  m_tabCtrl->m_tabColors[m_curTab] = ColorRef(0xE1E7FC);
  for (int list = 0; list < kLists; ++list) m_panels[list]->SetShow(list == m_curTab);
  m_infoPanel->SetShow(m_curTab != kIntroTab);
  m_introPage->SetShow(m_curTab == kIntroTab);
  InvalidateAll();
}

void UINewQuestWnd::ShowQuestInfo(int questId) {
  if (m_curTab == kIntroTab) ShowTab(0);  // the tracker asks for a quest that the page would cover
  m_infoPanel->ShowQuest(questId, false);
}

void UINewQuestWnd::RefreshCurrentList() {
  if (m_curTab != kIntroTab) m_panels[m_curTab]->RebuildRows();
}

void UINewQuestWnd::OnProcess() {
  if (m_introPage->IsShow()) m_introPage->OnProcess();
}

// ---- Drawing ----

void UINewQuestWnd::DrawBar(std::string_view name, bool isAtBottom) {
  constexpr int kEnd = 12, kStep = 5;
  const auto draw = [&](const char* piece, int x, bool endsThere = false) {
    const CBitmapRes* bitmap = GetInterfaceBitmap(GetPicturePath(std::string(name) + piece));
    if (bitmap) DrawBitmap(endsThere ? x - bitmap->m_width : x, isAtBottom ? m_h - bitmap->m_height : 0, bitmap, false);
  };
  for (int x = m_tabCtrl->m_w + kEnd; x < m_w - kEnd; x += kStep) draw("_mid", x);
  draw("_left", m_tabCtrl->m_w);
  draw("_right", m_w, true);
}

void UINewQuestWnd::OnDraw() {
  constexpr ColorRef kWhite(0xFFFFFF), kEdge(0xC3C3C3);
  const int left = m_tabCtrl->m_w;
  ClearDC(ToColorRef(kColorKey));
  DrawBox(left, kTitleBarHeight, m_w - left, m_h - kTitleBarHeight - 4, kWhite);
  DrawRoundBoxOutline(left, 0, m_w - left, m_h, kEdge);
  DrawRoundBoxOutline(left + 2, 2, m_w - left - 4, m_h - 4, kEdge);
  DrawBar("basic_interface\\skill_upbar", false);
  if (!IsFolded()) DrawBar("basic_interface\\skill_botbar", true);
  const int y = 5 - GetTextRise(*this);
  TextOut(41, y + 1, GetMsgString(kFirstTabName + m_curTab), 0, 0, 12, kWhite);
  TextOut(40, y, GetMsgString(kFirstTabName + m_curTab));
}

// ---- Messages ----

void UINewQuestWnd::OnLBtnDown(int x, int y) {
  if (y < kTitleBarHeight) UIFrameWnd::OnLBtnDown(x, y);
}

MsgArg UINewQuestWnd::OnMessage(const Message& message) {
  if (message.id == UM_TABCHANGED) ShowTab(static_cast<int>(message.a));
  if (message.id == UM_REFRESHITEM) PassTo(m_infoPanel, message);
  if (message.id == UM_REBUILDLIST && message.a >= 0 && message.a < kLists) m_panels[message.a]->BuildList();
  return UIItemBaseWnd::OnMessage(message);
}

void UINewQuestWnd::OnCommand(const Command& command) {
  if (command.id != kTrackerSwitch) return UIItemBaseWnd::OnCommand(command);
  CClientContext::GetInstance().m_isQuestTrackerOn = m_trackerCheck->m_state;
  UIWindowMgr::GetInstance().GetWndInfo(kQuestDisplayInfo).questDisplay = m_trackerCheck->m_state;
  m_trackerCheck->ClearDC(ToColorRef(kColorKey));  // its two pictures have different shapes
  ShowTrackerAsWanted();
}

void UINewQuestWnd::OnTakeLayout(const WndInfo& /*info*/) {
  m_trackerCheck->SetState(CClientContext::GetInstance().m_isQuestTrackerOn);
  MoveOntoScreen();
}

void UINewQuestWnd::OnStoreLayout(WndInfo& info) {
  info.w = m_w;
  info.h = m_h;
  if (!IsFolded()) info.orgHeight = m_h;
}

void AddNewQuestWnd() {
  AddWindowSpec({.id = kWndNewQuest,
                 .make = New<UINewQuestWnd>,
                 .size = {600, 422},
                 .place = PlaceAt(0, 120),
                 .info = kQuestInfo,
                 .flags = WindowSpec::kSnaps | WindowSpec::kSetsShow,
                 .closeWhenMade = {kWndNotifyQuest}});
}
