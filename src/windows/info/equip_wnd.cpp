#include <algorithm>
#include <array>
#include <optional>
#include <utility>

#include "app/messages.h"
#include "app/modes/mode_messages.h"
#include "app/mouse_device.h"
#include "app/playback.h"
#include "base/clock.h"
#include "data/client_context.h"
#include "game/game_mode.h"
#include "game/notices.h"
#include "login/windows/char_preview.h"
#include "replay/replay_mgr.h"
#include "ui/ask_mode.h"
#include "ui/buttons/text_button.h"
#include "ui/controls/tab_control.h"
#include "ui/frame_window.h"
#include "ui/make_controls.h"
#include "ui/text/text_rise.h"
#include "ui/window_mgr.h"
#include "windows/info/show_info.h"
#include "windows/info/windows.h"

namespace {

// Ten slots around the dressed figure: the player's own, or those of somebody he looks at.
class UIEquipWnd : public UIFrameWnd {
 public:
  static constexpr int kWidth = 280, kHeight = 167;

  explicit UIEquipWnd(bool isOther) : m_isOther(isOther) {}

 private:
  static constexpr int kTitle = 104, kStatusText = 105, kCartItems = 237, kCloseShopFirst = 525, kOthersTitle = 1361,
                       kShowToOthers = 1362, kNormalTab = 1805, kCostumeTab = 1806;
  static constexpr int kMountButton = 204, kCartButton = 205, kStatusButton = 322;
  static constexpr int kBottomBar = 20, kPageTop = 37, kRowHeight = 26;
  static constexpr int kLowerHead = 0, kGarment = 2, kUpperHead = 8, kMiddleHead = 9, kNoSlot = -1;
  static constexpr int kAmmo = CClientContext::kAmmoSlot;
  static constexpr int kColumns[2][5] = {{kUpperHead, 0, 1, 2, 3}, {kMiddleHead, 4, 5, 6, 7}};  // from the top

  struct Mount {
    std::uint32_t optionBits;
    int toolTip, modeMessage;
  };
  static constexpr Mount kCart{0, 223, MM_RELEASE_CART};
  static constexpr Mount kMounts[] = {{1 << 4, 441, MM_RELEASE_FALCON},
                                      {1 << 5, 442, MM_RELEASE_MOUNT},
                                      {1 << 19 | 0xF << 23, 1463, MM_RELEASE_MOUNT},
                                      {1 << 22, 1464, MM_RELEASE_MOUNT}};

  bool IsAutoRefresh() const override { return true; }

  // ---- What is worn ----

  ITEM_INFO GetItem(int slot) const {
    if (slot == kNoSlot || (slot == kAmmo && (m_isOther || m_isCostumeTab))) return {};
    if (m_isOther) return m_isCostumeTab ? m_context.GetOtherCostumeEquipItem(slot) : m_context.GetOtherEquipItem(slot);
    return m_isCostumeTab ? m_context.GetCostumeEquipItem(slot) : m_context.GetEquipItem(slot);
  }

  static bool IsThere(const ITEM_INFO& item) { return item.m_itemIndex != 0 && item.m_count > 0; }

  static int GetSlotAt(int x, int y) {
    if (y < kPageTop || y > 165) return kNoSlot;
    const int row = (y - kPageTop) / kRowHeight;
    if (x > 5 && x < 30) return kColumns[0][row];
    if (x > 250 && x <= 274) return kColumns[1][row];
    return x > kWidth / 2 - 25 && x < kWidth / 2 - 1 && y > 64 && y < 88 ? kAmmo : kNoSlot;
  }

  // What fills several slots goes by the first of them.
  int GetFirstSlot(int slot) const {
    std::array<int, 3> slots;
    const int count = CClientContext::GetEquipSlotsFromLocation(static_cast<int>(GetItem(slot).m_wearState), slots);
    return slot != kAmmo && count > 0 ? slots[0] : slot;
  }

  const Mount* FindMount() const {
    if (m_context.m_cartState > 0) return &kCart;
    for (const Mount& mount : kMounts) {
      if (m_context.m_option & mount.optionBits) return &mount;
    }
    return nullptr;
  }

  FigureLook GetLook() const {
    const auto& other = m_context.m_otherPlayer;
    FigureLook look = m_isOther
                          ? FigureLook{other.job, other.sex, other.headStyle, other.bodyPalette, other.headPalette}
                          : FigureLook{m_context.GetEffectiveJob(), m_context.GetSex(), m_context.m_headStyle,
                                       m_context.m_bodyPalette, m_context.m_headPalette};
    look.accessories = {GetItem(kLowerHead).m_lookId, GetItem(kMiddleHead).m_lookId, GetItem(kUpperHead).m_lookId};
    look.robe = GetItem(kGarment).m_lookId;
    return look;
  }

  // ---- Controls ----

  void OnCreate(int cx, int /*cy*/) override {
    MakeSysButton();
    MakeCloseButton("Alt+Q");
    MakeMiniButton("Ctrl+Q");
    m_tabs = new UITabControl;
    m_tabs->Create(UITabControl::kTop, 17, 20, false, false, false);
    m_tabs->AddTab(GetMsgString(kNormalTab));
    m_tabs->AddTab(GetMsgString(kCostumeTab));
    m_tabs->Move(0, kTitleBarHeight);
    AddChild(m_tabs);
    m_figure.m_x = cx / 2 + 1;
    m_figure.m_y = kHeight - 18;
    m_figure.m_showsExtraPictures = true;
    if (!m_isOther) MakeOwnControls();
  }

  void MakeOwnControls() {
    Resize(kWidth, kHeight + kBottomBar);
    m_openCheck = MakeCheckBox(*this, GetMsgString(kShowToOthers), kCheckBox, 0, 0);
    m_openCheck->Move(kWidth - std::max(m_openCheck->m_w + 5, 80), m_h - 15);
    m_mountButton = MakeButton(*this, {"basic_interface\\btn_off", kOnePicture}, kMountButton, 0, 0);
    m_cartButton =
        MakeButton(*this, {"basic_interface\\btn_items", kOffOn}, kCartButton, 0, 0, GetMsgString(kCartItems));

    auto* status = new UITextButton;
    status->SetText(GetMsgString(kStatusText), {}, 0, 12, false, false);
    status->m_hoverColor = Rgb(0, 183, 239);
    status->m_id = kStatusButton;
    status->Move(15, m_h - 15);
    AddChild(status);
    UpdateControls();
    m_windows.MakeWindow(kWndStatus);
  }

  void UpdateControls() {
    constexpr int kOutOfSight = 230;
    Invalidate();
    if (m_isOther) return;
    const Mount* mount = FindMount();
    m_openCheck->SetState(m_context.m_equipOpen != 0);
    m_mountButton->SetToolTip(mount ? GetMsgString(mount->toolTip) : "");
    m_mountButton->Move(kWidth / 2 - 18, kHeight - 40 + (mount ? 0 : kOutOfSight));
    m_cartButton->Move(kWidth / 2 - 14, kHeight - 60 + (mount == &kCart ? 0 : kOutOfSight));
  }

  // ---- The status window below ----

  UIFrameWnd* GetStatusWnd() const { return m_isOther ? nullptr : m_windows.Get<UIFrameWnd>(kWndStatus); }

  // The record knows nothing of the bottom bar and of what hangs below.
  void OnTakeLayout(const WndInfo& /*info*/) override { LiftOntoScreen(); }

  void LiftOntoScreen() {
    const UIWindow* status = GetStatusWnd();
    const int lowest = m_windows.m_screenHeight - m_h - (status ? status->m_h : 0);
    if (m_y > lowest) Move(m_x, std::max(lowest, 0));
    CarryStatusWnd();
  }

  void OnProcess() override {
    CarryStatusWnd();  // also when it is folded, or moves with the basic information
    if (m_isFigureMoving || GetContent() != m_drawn) Invalidate();
  }

  // While the two are dragged, the lower one is nothing to snap to.
  void CarryStatusWnd() {
    UIFrameWnd* status = GetStatusWnd();
    if (!status) return;
    status->UIWindow::Move(m_x, m_y + m_h);
    status->m_targetAlpha = m_targetAlpha;
    status->m_fadeStartTime = m_fadeStartTime;
    if (m_windows.GetCapture() == this) {
      m_windows.RemoveWndRect(status);
    } else {
      m_windows.SaveWndRect(status);
    }
  }

  // ---- Drawing ----

  // All that changes without a word to the window.
  struct Content {
    std::array<ITEM_INFO, CClientContext::kEquipSlots> items;
    ITEM_INFO ammo;
    std::array<int, 3> litSlots{};
    FigureLook look;
    bool isStatusShown = false;
    bool operator==(const Content&) const = default;
  };

  Content GetContent() const {
    Content content{{},
                    m_isOther ? ITEM_INFO() : m_context.GetEquipItem(kAmmo),
                    GetSlotsOfDrag(),
                    GetLook(),
                    GetStatusWnd() != nullptr};
    for (int slot = 0; slot < std::ssize(content.items); ++slot) content.items[slot] = GetItem(slot);
    return content;
  }

  void OnDraw() override {
    const std::optional<Content> before = std::exchange(m_drawn, GetContent());
    if (!before || before->look != m_drawn->look) m_figure.Dress(m_drawn->look);
    m_isFigureMoving = false;
    ClearDC(ToColorRef(kColorKey));
    DrawPicture(0, 0, "basic_interface\\titlebar_fix");
    const std::string title = m_isOther ? FormatMsg(kOthersTitle, m_context.m_otherPlayer.name) : GetMsgString(kTitle);
    TextOutWithShadow(16, 3 - GetTextRise(*this), GetEllipsisText(title, m_w - 46), 0, {}, Rgb(255, 255, 255), 0, 12);
    if (IsFolded()) return;
    DrawBody(kTitleBarHeight);
    DrawBox(m_tabs->m_w, 34, m_w - m_tabs->m_w, 1, Rgb(195, 195, 195));
    DrawPicture(0, kPageTop, m_isOther ? "basic_interface\\equipwin_bg" : "basic_interface\\equipwin_bg2");
    if (m_isCostumeTab) DrawPicture(0, kPageTop, "basic_interface\\equipwin_costume");
    DrawSlots();
    m_isFigureMoving = m_figure.Draw(*this, false, m_createTime);
    if (m_isOther) return;

    if (const ITEM_INFO& ammo = m_drawn->ammo; IsThere(ammo)) {
      DrawItemIcon(m_w / 2 - 25, 64, ammo, false);
      // A long name keeps clear of the right column.
      DrawItemNameText(std::min(m_w / 2 - 25, 170 - GetTextWidth(ammo.GetDisplayName())), 88, ammo);
    }
    const bool isStatusShown = m_drawn->isStatusShown;
    DrawPicture(0, m_h - kBottomBar, "basic_interface\\equipwin_bg3", true);
    if (!isStatusShown) DrawBox(0, m_h - 1, m_w, 1, Rgb(192, 192, 192));
    DrawPicture(5, m_h - 17, isStatusShown ? "basic_interface\\viewoff" : "basic_interface\\viewon", true);
  }

  void DrawSlots() {
    const std::array<int, 3> lit = m_drawn->litSlots;
    for (const bool isRight : {false, true}) {
      for (int y = kPageTop + 1; const int slot : kColumns[isRight]) {
        if (std::ranges::count(lit, slot)) DrawPicture(isRight ? 248 : 4, y + 7, "basic_interface\\item_invert", true);
        if (const ITEM_INFO& item = m_drawn->items[slot]; IsThere(item)) {
          DrawItemIcon(isRight ? 251 : 6, y, item, false);
          DrawItemNameText(isRight ? 172 : 33, y + 7, 70, item);
        }
        y += kRowHeight;
      }
    }
  }

  // Where the item would go that the mouse holds over this window.
  std::array<int, 3> GetSlotsOfDrag() const {
    std::array<int, 3> slots{kNoSlot, kNoSlot, kNoSlot};
    const CGameMode* game = GetGameMode();
    const CMouseDevice& mouse = CMouseDevice::GetInstance();
    if (m_isOther || !game || game->m_dragInfo.kind != kDragInventory) return slots;
    if (!Rect{m_x, m_y, m_x + m_w, m_y + m_h}.Contains(mouse.m_x, mouse.m_y)) return slots;
    const ITEM_INFO item = m_context.GetItemByIndex(game->m_dragInfo.id);
    CClientContext::GetEquipSlotsFromLocation(static_cast<int>(item.m_location), slots);
    return slots;
  }

  // ---- The mouse ----

  void OnLBtnDown(int x, int y) override {
    if (UIWindow* status = GetStatusWnd()) m_windows.BringToFront(status);
    if (y < kTitleBarHeight) {
      UIFrameWnd::OnLBtnDown(x, y);
      return CarryStatusWnd();
    }
    const int slot = GetSlotAt(x, y);
    const ITEM_INFO item = GetItem(slot);
    if (CGameMode* game = GetGameMode(); game && !m_isOther && IsThere(item)) {
      game->BeginItemDrag(m_isCostumeTab ? kDragCostume : kDragWorn, item, item.m_count, GetFirstSlot(slot));
    }
  }

  void OnLBtnDblClk(int x, int y) override {
    if (y < kTitleBarHeight) return ToggleFolded();
    const int slot = GetSlotAt(x, y);
    if (!m_isOther && IsThere(GetItem(slot))) AskMode(MM_TAKEOFF_EQUIP, GetFirstSlot(slot), m_isCostumeTab);
  }

  void OnRBtnDown(int x, int y) override {
    if (const ITEM_INFO item = GetItem(GetSlotAt(x, y)); IsThere(item)) ShowItemInfo(item);
  }

  void OnMouseMove(int x, int y) override {
    UIFrameWnd::OnMouseMove(x, y);
    if (m_windows.GetCapture() == this) {
      CarryStatusWnd();
    } else {
      OnMouseHover(x, y);
    }
  }

  void OnMouseHover(int x, int y) override {
    const ITEM_INFO item = GetItem(GetSlotAt(x, y));
    CGameMode* game = GetGameMode();
    if (!game || !IsThere(item)) return;
    const std::string name = item.GetDisplayName();
    const int left = x < m_w / 3 ? 6 : x > 2 * m_w / 3 ? 251 : m_w / 2 - 20;
    const int top = (y - kPageTop) / kRowHeight * kRowHeight + 17;
    game->ShowBalloonText(item.m_count > 1 ? FormatMsg(kTextNameAndCount, name, item.m_count) : name, m_x + left,
                          m_y + top, CClientContext::GetItemNameColor(item));
  }

  void DragAndDrop(int x, int y, DragInfo* drag) override {
    if (!m_isOther && !m_windows.GetWindow(kWndExchange) && drag->kind == kDragInventory) {
      Wear(m_context.GetItemByIndex(drag->id));
    }
    UIFrameWnd::DragAndDrop(x, y, drag);
  }

  static void Wear(const ITEM_INFO& item) {
    if (!IsThere(item)) return;
    if (IsAmmoType(item.m_itemType)) {
      AskMode(MM_WEAR_EQUIP_ARROW, item.m_itemIndex, item.m_location);
    } else if (item.m_location != 0 && item.m_wearState == 0 && item.m_isIdentified) {
      AskMode(MM_WEAR_EQUIP, item.m_itemIndex, item.m_location);
    }
  }

  // ---- Messages ----

  MsgArg OnMessage(const Message& message) override {
    switch (message.id) {
      case UM_TABCHANGED:
        m_isCostumeTab = message.a == 1;
        Invalidate();
        return 0;
      case UM_REFRESH:
        UpdateControls();
        return 0;
      case UM_BTNCLICK:
        if (message.a != kStatusButton || m_isOther) return 0;
        if (!m_windows.DeleteWindow(kWndStatus)) m_windows.MakeWindow(kWndStatus);
        LiftOntoScreen();
        Invalidate();
        return 0;
      default:
        return UIFrameWnd::OnMessage(message);
    }
  }

  void OnCommand(const Command& command) override {
    if (m_isOther) return UIFrameWnd::OnCommand(command);
    switch (command.id) {
      case kCheckBox:
        AskMode(MM_EQUIP_OPEN, m_openCheck->m_state);
        break;
      case kMountButton:
        if (m_windows.GetWindow(kWndMerchantItemMyShop)) return ChatRaised(GetMsgString(kCloseShopFirst), kChatRed);
        if (const Mount* mount = FindMount()) AskMode(mount->modeMessage);
        UpdateControls();
        break;
      case kCartButton:
        if (!g_isReplayPlayback || CReplayMgr::GetInstance().m_options[CReplayMgr::kItemOption]) ToggleCartWnd();
        break;
      default:
        UIFrameWnd::OnCommand(command);
        break;
    }
  }

  UIWindowMgr& m_windows = UIWindowMgr::GetInstance();
  CClientContext& m_context = CClientContext::GetInstance();
  const bool m_isOther;
  const std::uint32_t m_createTime = NowMs();
  bool m_isCostumeTab = false;
  CharPreviewInfo m_figure;
  bool m_isFigureMoving = false;
  std::optional<Content> m_drawn;
  UITabControl* m_tabs = nullptr;
  UICheckBox* m_openCheck = nullptr;
  UIBitmapButton *m_mountButton = nullptr, *m_cartButton = nullptr;
};

}  // namespace

void ToggleCartWnd() {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  if (windows.GetWindow(kWndMergeItem) || windows.DeleteWindow(kWndMerchantItem)) return;
  if (CClientContext::GetInstance().m_cartState > 0) windows.MakeWindow(kWndMerchantItem);
}

void AddEquipWnds() {
  constexpr Size kSize{UIEquipWnd::kWidth, UIEquipWnd::kHeight};
  AddWindowSpec({.id = kWndEquip,
                 .make = New<UIEquipWnd, false>,
                 .size = kSize,
                 .info = kEquipInfo,
                 .flags = WindowSpec::kSnaps | WindowSpec::kSetsShow,
                 .closeAfter = {kWndStatus}});
  AddWindowSpec({.id = kWndEquipOther,
                 .make = New<UIEquipWnd, true>,
                 .size = kSize,
                 .place = PlaceScaled(300, 185),
                 .flags = WindowSpec::kSnaps});
}
