// The storage, with a small window for each kind of goods and one to search it.
#include <algorithm>
#include <vector>

#include "app/home_text.h"
#include "app/messages.h"
#include "app/modes/mode_messages.h"
#include "base/tagged_chunk.h"
#include "base/text.h"
#include "data/client_context.h"
#include "ui/make_controls.h"
#include "ui/window_mgr.h"
#include "windows/items/item_base_wnd.h"
#include "windows/items/item_drops.h"
#include "windows/items/windows.h"

namespace {

// In the order of their windows and titles.
enum StoredKind { kUsables, kCards, kOthers, kArmour, kWeapons, kAmmunition, kRented, kStoredKinds };
constexpr int kStorageViews = kStoredKinds + 1;  // with the search

StoredKind GetStoredKind(const ITEM_INFO& item) {
  constexpr std::uint32_t kWeaponHand = 0x2;
  const int type = static_cast<int>(item.m_itemType);
  if (item.m_expireTime != 0) return kRented;
  if (CClientContext::IsItemTypeUse(type)) return kUsables;
  if (type == kCardType) return kCards;
  if (IsAmmoType(type)) return kAmmunition;
  if (!item.IsEquipType()) return kOthers;
  return item.m_location & kWeaponHand ? kWeapons : kArmour;
}

const char* GetStorageViewTitle(int view) {
  constexpr int kFirstKindTitle = 1465, kSearchTitle = 1095;
  return GetMsgString(view < kStoredKinds ? kFirstKindTitle + view : kSearchTitle);
}

bool IsStorageViewOpen(int view) { return UIWindowMgr::GetInstance().GetWindow(kWndItemStoreSub + view); }

class UIItemStoreWnd : public UIItemBaseWnd {
 public:
  void OnCreate(int cx, int cy) override {
    m_title = HomeText("창고", "Storage");
    MakeCloseButton();
    Pinned(MakeButton(*this, "btn_close", kBtnClose, cx - 59, cy - 24), kMovesRight | kMovesDown);
    for (int view = 0; view < kStorageViews; ++view) {
      auto* button = MakeChild<UINoneVisibleButton>(GetButtonX(view), kButtonY, kButtonWidth, kButtonHeight);
      button->m_id = kBtnFirstView + view;
      button->SetToolTip(GetStorageViewTitle(view));
    }
    ShowItems(CClientContext::GetInstance().m_storeItemList,
              {.form = kRows, .dragKind = kDragStorage, .top = kButtonY + kButtonHeight + 2}, {280, 140});
  }

  void OnDraw() override {
    UIItemBaseWnd::OnDraw();
    for (int view = 0; view < kStorageViews; ++view) {
      const int x = GetButtonX(view);
      if (IsStorageViewOpen(view)) DrawRoundBox(x, kButtonY, kButtonWidth, kButtonHeight, Rgb(250, 214, 130));
      DrawRoundBoxOutline(x, kButtonY, kButtonWidth, kButtonHeight, Rgb(170, 150, 120));
      DrawPicture(x + 7, kButtonY + 3, FormatToString("basic_interface\\store_view_%d", view), true);
    }
  }

  Bytes GetWndState() override { return ChunkWriter(20900).Take(); }

  void OnViewsChanged() {
    Invalidate();
    m_wndInfo->subWnd = 0;
    for (int kind = 0; kind < kStoredKinds; ++kind) m_wndInfo->subWnd |= IsStorageViewOpen(kind) << kind;
    m_wndInfo->findWnd = IsStorageViewOpen(kStoredKinds);
  }

 private:
  static constexpr int kBtnFirstView = 500, kButtonY = 20, kButtonWidth = 30, kButtonHeight = 22;

  static int GetButtonX(int view) { return 5 + view * (kButtonWidth + 2); }

  void OnTakeLayout(const WndInfo& info) override {
    MoveOntoScreen();
    for (int view = 0; view < kStorageViews; ++view) {
      const bool wasOpen = view < kStoredKinds ? info.subWnd >> view & 1 : info.findWnd;
      if (wasOpen) UIWindowMgr::GetInstance().MakeWindow(kWndItemStoreSub + view);
    }
  }

  std::string GetFooterText() const override { return FormatToString("%d / %d", m_count, m_capacity); }

  MsgArg OnMessage(const Message& message) override {
    if (message.id == UM_SETCOUNT) {
      m_count = static_cast<int>(message.a);
      m_capacity = static_cast<int>(message.b);
      Invalidate();
    }
    for (int view = 0; message.id == UM_REFRESHITEM && view < kStorageViews; ++view) {
      UIWindowMgr::GetInstance().Tell(kWndItemStoreSub + view, UM_REFRESHITEM);
    }
    return UIItemBaseWnd::OnMessage(message);
  }

  void OnCommand(const Command& command) override {
    UIWindowMgr& windows = UIWindowMgr::GetInstance();
    if (command.id == kBtnClose) AskServer(MM_CLOSE_STORE);
    const int view = command.id - kBtnFirstView;
    if (view < 0 || view >= kStorageViews) return;
    if (!windows.DeleteWindow(kWndItemStoreSub + view)) windows.MakeWindow(kWndItemStoreSub + view);
  }

  int m_count = 0, m_capacity = 0;
};

class UIItemStoreSubWnd : public UIItemBaseWnd {
 public:
  void OnCreate(int cx, int cy) override {
    m_title = GetStorageViewTitle(m_id - kWndItemStoreSub);
    MakeCloseButton();
    ShowItems(CClientContext::GetInstance().m_storeItemList, {.dragKind = kDragStorage, .left = 14, .bottom = 14},
              {cx, cy});
  }

 private:
  bool IsListed(const ITEM_INFO& item) const override { return GetStoredKind(item) == m_id - kWndItemStoreSub; }
};

class UIItemStoreFindWnd : public UIItemBaseWnd {
 public:
  void OnCreate(int cx, int cy) override {
    constexpr int kLongestName = 40;
    m_title = GetStorageViewTitle(kStoredKinds);
    MakeCloseButton();
    m_edit = Pinned(MakeEdit(*this, 6, 22, cx - 12, 16, kLongestName, 232), kWidens);
    ShowItems(CClientContext::GetInstance().m_storeItemList,
              {.form = kRows, .dragKind = kDragStorage, .top = 40, .bottom = 14}, {cx, cy});
    UIWindowMgr::GetInstance().SetFocusEdit(m_edit);
  }

  void OnProcess() override {
    if (std::string wanted = LowerAscii(m_edit->GetText()); wanted != m_wanted) {
      m_wanted = std::move(wanted);
      RefreshItems();
    }
  }

 private:
  bool IsListed(const ITEM_INFO& item) const override {
    return m_wanted.empty() || LowerAscii(item.GetDisplayName()).find(m_wanted) != std::string::npos;
  }

  UIEditCtrl* m_edit = nullptr;
  std::string m_wanted;
};

// While the storage itself opens or closes it isn't found, and so keeps in mind which views were open.
void TellStorageOfViews() {
  if (auto* storage = UIWindowMgr::GetInstance().Get<UIItemStoreWnd>(kWndItemStore)) storage->OnViewsChanged();
}

}  // namespace

void AddStorageWnds() {
  std::vector<WindowId> views;
  for (int view = 0; view < kStorageViews; ++view) {
    views.push_back(static_cast<WindowId>(kWndItemStoreSub + view));
    AddWindowSpec({.id = views.back(),
                   .make = view < kStoredKinds ? New<UIItemStoreSubWnd> : New<UIItemStoreFindWnd>,
                   .size = {140, 145},
                   .info = static_cast<WndInfoId>(kItemStoreSubInfo + view),
                   .afterMake = [](UIWindow*) { TellStorageOfViews(); },
                   .afterClose = TellStorageOfViews});
  }
  AddWindowSpec({.id = kWndItemStore,
                 .make = New<UIItemStoreWnd>,
                 .size = {280, 330},
                 .info = kItemStoreInfo,
                 .closeAfter = views});
}
