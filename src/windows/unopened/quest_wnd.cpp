#include <algorithm>
#include <vector>

#include "app/home_text.h"
#include "app/messages.h"
#include "data/client_context.h"
#include "quest/player_quests.h"
#include "ui/controls/tab_control.h"
#include "ui/make_controls.h"
#include "ui/window_mgr.h"
#include "windows/items/item_base_wnd.h"
#include "windows/unopened/windows.h"

namespace {

// The older quest window: the titles of the quests in progress or on hold. Their stories have a window of their own.
class UIQuestWnd : public UIItemBaseWnd {
  enum Tab { kInProgress, kOnHold };
  static constexpr int kFirstTabName = 2184;  // texts
  static constexpr int kTop = 42;

  void OnCreate(int cx, int cy) override {
    MakeCloseButton();
    AddChild(m_tabs = new UITabControl);
    m_tabs->CreateInSkinColors(UITabControl::kTop, 18, 16, true);
    m_tabs->Move(6, kTop - 20);
    for (const int tab : {kInProgress, kOnHold}) m_tabs->AddTab(GetMsgString(kFirstTabName + tab));
    m_titles = MakeList(*this, 6, kTop, cx - 12, cy - kTop - kFooterHeight - 4, kBtnOk);
    MakeButton(*this, "btn_view", kBtnOk, cx - 92, cy - 24);
    MakeButton(*this, "btn_close", kBtnClose, cx - 46, cy - 24);
  }

  void OnDraw() override {
    DrawBody(DrawTitleBar(true, HomeText("퀘스트", "Quests")));
    DrawButtonBar();
  }

  int GetSelectedId() const {
    return m_titles->m_curSel >= 0 && m_titles->m_curSel < std::ssize(m_ids) ? m_ids[m_titles->m_curSel] : 0;
  }

  // The chosen quest stays chosen while others come and go.
  void FillList() {
    const int selectedId = GetSelectedId();
    m_ids.clear();
    m_titles->ClearItems();
    for (const PlayerQuest& quest : CClientContext::GetInstance().m_questList) {
      if ((quest.isActive ? kInProgress : kOnHold) != m_tabs->m_curTab) continue;
      m_ids.push_back(static_cast<int>(quest.id));
      m_titles->AddItem(FindQuestTitle(m_ids.back()));
    }
    const auto selected = std::ranges::find(m_ids, selectedId);
    m_titles->m_curSel = selected != m_ids.end() ? static_cast<int>(selected - m_ids.begin()) : 0;
    InvalidateAll();
  }

  MsgArg OnMessage(const Message& message) override {
    if (message.id == UM_REFRESHITEM || message.id == UM_TABCHANGED) FillList();
    return UIItemBaseWnd::OnMessage(message);
  }

  void OnCommand(const Command& command) override {
    if (command.id != kBtnOk) return UIItemBaseWnd::OnCommand(command);
    const int questId = GetSelectedId();
    UIWindowMgr& windows = UIWindowMgr::GetInstance();
    UIWindow* detail = questId != 0 ? windows.MakeWindow(kWndQuestDetail) : nullptr;
    if (!detail) return;
    detail->SendMsg(this, UM_SHOWQUEST, questId);
    windows.BringToFront(detail);
  }

  void OnTakeLayout(const WndInfo& info) override {
    m_tabs->m_curTab = info.curTab == kOnHold ? kOnHold : kInProgress;
    FillList();
    MoveOntoScreen();
  }

  void OnStoreLayout(WndInfo& info) override { info.curTab = m_tabs->m_curTab; }

  UITabControl* m_tabs = nullptr;
  UIListBox* m_titles = nullptr;
  std::vector<int> m_ids;  // by line
};

}  // namespace

void AddQuestWnd() {
  AddWindowSpec({.id = kWndQuest,
                 .make = New<UIQuestWnd>,
                 .size = {600, 422},
                 .place = PlaceAt(0, 120),
                 .info = kQuestInfo,
                 .flags = WindowSpec::kSnaps | WindowSpec::kSetsShow,
                 .closeWhenMade = {kWndNotifyQuest}});
}
