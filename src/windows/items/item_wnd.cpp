#include <algorithm>

#include "app/home_text.h"
#include "app/modes/mode_messages.h"
#include "base/text.h"
#include "data/client_context.h"
#include "ui/controls/tab.h"
#include "ui/make_controls.h"
#include "ui/window_mgr.h"
#include "windows/hud/slot_bar_wnd.h"
#include "windows/items/item_base_wnd.h"
#include "windows/items/item_drops.h"
#include "windows/items/use_item.h"
#include "windows/items/windows.h"

namespace {

// The inventory.
class UIItemWnd : public UIItemBaseWnd {
 public:
  void OnCreate(int cx, int cy) override {
    CClientContext& context = CClientContext::GetInstance();
    m_title = HomeText("가방", "Inventory");
    MakeMiniButton();
    MakeCloseButton();
    m_tabs = MakeChild<UITab>(1, kTitleBarHeight, kTabsWidth, kTabsHeight);
    m_tabs->m_tabSet = UITab::kItemsEx;
    m_tabs->m_tabCount = kTabs;
    m_lock = Pinned(MakeCheckBox(*this, HomeText("버리기 잠금", "Lock drops"), kCheckBox, cx - 100, cy - 16,
                                 context.m_bLockItemDropFromItemWnd),
                    kMovesRight | kMovesDown);
    ShowItems(context.m_invenItemList, {.dragKind = kDragInventory, .left = kTabsWidth + 6, .bottom = 20}, {280, 120});
  }

  void OnDraw() override {
    UIItemBaseWnd::OnDraw();
    if (IsFolded()) return;
    const int count = CClientContext::GetInstance().GetInvenItemCount();
    TextOut(m_look.left + 2, m_h - 16, FormatToString(HomeText("%d 가지", "Items: %d"), count));
  }

  // Worn things come off here, and the bars lose what is dragged out of them.
  void DragAndDrop(int x, int y, DragInfo* drag) override {
    if (drag->kind == kDragWorn || drag->kind == kDragCostume) {
      AskServer(MM_TAKEOFF_EQUIP, drag->extra, drag->kind == kDragCostume);
    }
    UISlotBarWnd::EmptySlotOf(*drag);
    UIItemBaseWnd::DragAndDrop(x, y, drag);
  }

  void ClearNewMarks() {
    for (ITEM_INFO& item : CClientContext::GetInstance().m_invenItemList) {
      if (IsListed(item)) item.m_isNew = 0;
    }
  }

 private:
  enum Tab { kUsable, kWearable, kRest, kKeptApart, kTabs };
  static constexpr int kTabsWidth = 20, kTabsHeight = 82;

  static Tab GetTab(const ITEM_INFO& item) {
    if (item.m_isOnLastTab) return kKeptApart;
    if (CClientContext::IsItemTypeUse(static_cast<int>(item.m_itemType))) return kUsable;
    return item.IsEquipType() ? kWearable : kRest;
  }

  bool IsListed(const ITEM_INFO& item) const override { return GetTab(item) == m_tabs->m_state; }
  void OnItemChosen(const ITEM_INFO& item, int /*number*/) override { UseInventoryItem(item); }
  // Only the server knows who lives in an egg. Its answer is added to the description.
  void OnItemDescribed(const ITEM_INFO& item) override {
    if (CClientContext::IsPetEggId(item.GetItemId())) AskServer(MM_PET_EGG_INFO, item.m_itemIndex);
  }
  void OnTakeLayout(const WndInfo& info) override { ShowTab(info.curTab); }
  void OnStoreLayout(WndInfo& info) override { info.curTab = m_tabs->m_state; }

  void ShowTab(int tab) {
    m_tabs->SetState(std::clamp(tab, 0, kTabs - 1));
    m_scrollBar->SetPos(0);
    RefreshItems();
  }

  MsgArg OnMessage(const Message& message) override {
    if (message.id == UM_TABCHANGED) ShowTab(static_cast<int>(message.a));
    return UIItemBaseWnd::OnMessage(message);
  }

  void OnCommand(const Command& command) override {
    if (command.id != kCheckBox) return UIItemBaseWnd::OnCommand(command);
    CClientContext::GetInstance().m_bLockItemDropFromItemWnd = command.value != 0;
    m_lock->SetState(command.value != 0);
  }

  UITab* m_tabs = nullptr;
  UICheckBox* m_lock = nullptr;
};

}  // namespace

void AddItemWnd() {
  AddWindowSpec({.id = kWndItem,
                 .make = New<UIItemWnd>,
                 .place = PlaceAt(0, 120),
                 .info = kItemInfo,
                 .flags = WindowSpec::kSetsShow | WindowSpec::kSnaps,
                 .beforeClose = [](UIWindow* window) { static_cast<UIItemWnd*>(window)->ClearNewMarks(); }});
}
