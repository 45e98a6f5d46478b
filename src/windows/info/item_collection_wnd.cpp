#include <algorithm>
#include <array>
#include <optional>
#include <string>
#include <vector>

#include "app/client_info.h"
#include "app/home_text.h"
#include "app/language/language.h"
#include "app/messages.h"
#include "base/clock.h"
#include "base/date_text.h"
#include "data/client_context.h"
#include "data/items/item_table.h"
#include "game/game_mode.h"
#include "ui/controls/resizer.h"
#include "ui/frame_window.h"
#include "ui/interface_bitmap.h"
#include "ui/make_controls.h"
#include "ui/text/text_viewer.h"
#include "ui/window_mgr.h"
#include "windows/info/show_info.h"
#include "windows/info/windows.h"

namespace {

// An item's picture and description, and a row with its cards.
class UIItemCollectionWnd : public UIFrameWnd {
  static constexpr int kLastsUntil = 1255, kReadText = 1294, kReadAloudText = 1295;
  static constexpr int kViewButton = 206;
  static constexpr int kLeastHeight = 120, kGreatestHeight = 500, kCardRowHeight = 29, kCardStep = 25, kAway = -100;
  static constexpr int kCards = std::tuple_size_v<decltype(ITEM_INFO::m_cards)>;

  // ---- Layout ----

  void OnCreate(int cx, int cy) override {
    m_textViewer = MakeTextViewer(*this, 91, 31, cx - 98, cy - 40);
    MakeCloseButton("ESC");
    m_viewButton = MakeButton(*this, "btn_view", kViewButton, 6, kAway);
    m_resizer = MakeChild<UIResizer>(cx - 17, cy - 17, 16, 16);
    m_resizer->SetType(UIResizer::kBottomRight);
    m_resizer->SetBitmap(GetPicturePath("btn_resize"));
  }

  int GetPageHeight() const { return m_showCards ? m_h - kCardRowHeight : m_h; }

  void SetHeight(int height) {
    height = std::clamp(height, m_showCards ? kLeastHeight + kCardRowHeight : kLeastHeight, kGreatestHeight);
    if (height != m_h) Resize(m_w, height);
    if (const int room = GetPageHeight() - 40; room != m_textViewer->m_h) m_textViewer->Resize(m_w - 98, room);
    m_resizer->Move(m_w - 17, GetPageHeight() - 17);
  }

  void PlaceButtons(bool isCompared) {
    m_viewButton->Move(6, IsCardId(m_item.GetItemId()) && !isCompared ? 6 : kAway);
    const bool isReadable = IsBookItem(m_item.GetItemId()) &&
                            CClientContext::GetInstance().GetItemByIdText(m_item.m_itemName, false).m_count > 0;
    m_bookAnimTime = isReadable ? NowMs() : 0;
    if (isReadable && !m_bookButton[0]) {
      m_bookButton = {MakeSpriteButton(*this, "book\\책읽기", kBtnRead, 0, 0, GetMsgString(kReadText)),
                      MakeSpriteButton(*this, "book\\책읽기", kBtnAutoRead, 0, 0, GetMsgString(kReadAloudText))};
    }
    if (!m_bookButton[0]) return;
    for (int x = 6; UISpriteButton * button : m_bookButton) {
      button->Move(x, isReadable ? 6 : kAway);
      x += button->m_w;
    }
  }

  // The book that reads itself turns its pages.
  void OnProcess() override {
    constexpr std::uint32_t kFrameTime = 100;
    if (m_bookAnimTime == 0 || NowMs() - m_bookAnimTime < kFrameTime) return;
    m_bookAnimTime = NowMs();
    m_bookButton[1]->m_animate = 1;
    m_bookButton[1]->Invalidate();
    Invalidate();
  }

  // ---- Contents ----

  void ShowItem(const ITEM_INFO& item, bool isCompared) {
    UIWindowMgr& windows = UIWindowMgr::GetInstance();
    const bool isSame =
        item.m_itemName == m_item.m_itemName && item.m_refine == m_item.m_refine && item.m_cards == m_item.m_cards;
    if (isSame && !isCompared) return Close();
    m_item = item;
    m_egg.reset();
    m_showCards = item.m_isIdentified && item.IsEquipType() && !item.IsInPetIdRange() && !item.IsNamedOrForged();
    SetHeight(0);
    Move(m_x, std::min(m_y, windows.m_screenHeight - m_h));
    Fill(isCompared);
    if (isCompared) {
      windows.Tell(kWndItemParamChangeDisplay, UM_COMPAREITEM, ToMsgArg(item.m_itemName.c_str()), item.m_isIdentified);
    }
  }

  void Fill(bool isCompared) {
    const bool isNarrow = g_serviceType == kServiceIndonesia;
    const int lineLength = isNarrow ? 24 : 26;
    const std::string tag = GetLanguage()->GetCharsetTag(1);
    m_textViewer->ClearItems();
    if (m_egg) {
      for (const std::string& line : Describe(*m_egg)) m_textViewer->AddText(line, lineLength);
    }
    if (m_item.m_expireTime != 0) {
      const std::string date = FormatDate(GetMsgString(kTextDateFormat), m_item.m_expireTime);
      m_textViewer->AddText(FormatMsg(kLastsUntil, date), isNarrow ? 24 : 32);
    }
    for (const std::string& line : m_item.GetDescLines()) m_textViewer->AddText(tag + line, lineLength);
    PlaceButtons(isCompared);
    InvalidateAll();
    UIWindowMgr::GetInstance().BringToFront(this);
  }

  static std::vector<std::string> Describe(const PetEggInfo& egg) {
    return {
        egg.name,
        std::string(egg.isRenamed ? HomeText("이름 변경됨", "Renamed") : HomeText("이름 변경되지않음", "Not renamed")),
        FormatToString(HomeText("레벨 : %d", "Level : %d"), egg.level),
        FormatToString(HomeText("만복도 : %s", "Hunger : %s"), CClientContext::GetPetHungerText(egg.hunger)),
        FormatToString(HomeText("친밀도 : %s", "Intimacy : %s"), CClientContext::GetPetIntimacyText(egg.intimacy)),
        std::string(egg.hasAccessory ? HomeText("악세사리 : 장착됨", "Accessory : worn")
                                     : HomeText("악세사리 : 장착안됨", "Accessory : none"))};
  }

  // ---- Drawing ----

  void OnDraw() override {
    const int height = GetPageHeight();
    ClearDC(ToColorRef(kColorKey));
    DrawBox(0, 0, m_w, height, Rgb(255, 255, 255));
    DrawRoundBoxOutline(3, 3, m_w - 6, height - 6, Rgb(192, 192, 192));
    DrawPicture(0, 0, "basic_interface\\collection_bg", true);
    if (m_item.m_itemName.empty()) return;
    DrawPicture(10, 11, "collection\\" + m_item.GetResourceName(), true);
    DrawName();
    if (!m_showCards) return;
    DrawSysBox(0, height, m_w, kCardRowHeight);
    for (int i = 0; i < kCards; ++i) {
      const int x = 4 + kCardStep * i, y = m_h - 26;
      if (m_item.m_cards[i] != 0) {
        DrawItemIcon(x, y, GetCard(i), true);
      } else {
        DrawPicture(x, y, i < m_item.GetSlotCount() ? "empty_card_slot" : "disable_card_slot", true);
      }
    }
  }

  // What would run under the close button takes two lines.
  void DrawName() {
    const int room = m_w - 112;
    if (!m_item.m_isDamaged && GetTextWidth(m_item.GetDisplayName()) > room)
      return DrawItemNameText(90, 11, room, m_item);
    DrawItemNameText(90, 10, m_item, m_item.m_isIdentified ? ColorRef() : Rgb(128, 128, 128));
  }

  // ---- Cards ----

  ITEM_INFO GetCard(int slot) const {
    ITEM_INFO card;
    card.SetItemId(m_item.m_cards[slot]);
    card.m_itemType = kCardType;
    card.m_isIdentified = 1;
    return card;
  }

  std::optional<int> FindCard(int x, int y) const {
    x -= 3;
    if (!m_showCards || y <= m_h - 26 || x <= 0 || x >= kCardStep * kCards || x % kCardStep == 0) return {};
    return m_item.m_cards[x / kCardStep] != 0 ? std::optional(x / kCardStep) : std::nullopt;
  }

  void OnRBtnDown(int x, int y) override {
    const std::optional<int> slot = FindCard(x, y);
    if (!slot) return;
    const ITEM_INFO card = GetCard(*slot);
    Open(kWndCombinedCardItemCollection, UM_SHOWITEMINFO, ToMsgArg(&card), *slot >= m_item.GetSlotCount());
  }

  void OnMouseHover(int x, int y) override {
    const std::optional<int> slot = FindCard(x, y);
    CGameMode* game = GetGameMode();
    if (!slot || !game) return;
    game->ShowBalloonText(GetCard(*slot).GetDisplayName(), m_x + kCardStep * *slot + 4, m_y + m_h - 50,
                          *slot < m_item.GetSlotCount() ? Argb(0xFFFFFFFF) : m_item.GetCardCountColor());
  }

  // ---- Messages ----

  static void Open(WindowId id, int message, MsgArg a, MsgArg b) {
    if (UIWindow* window = UIWindowMgr::GetInstance().MakeWindow(id)) window->SendMsg(nullptr, message, a, b);
  }

  void OnLBtnDown(int x, int y) override {
    if (x > 60 && y < kTitleBarHeight) UIFrameWnd::OnLBtnDown(x, y);
  }

  MsgArg OnMessage(const Message& message) override {
    switch (message.id) {
      case UM_SHOWITEMINFO:
        if (message.a) ShowItem(*FromMsgArg<const ITEM_INFO>(message.a), message.b != 0);
        return 0;
      case UM_REFRESHTEXT:
        // The player may look at something else by now.
        if (!m_item.m_itemName.empty() && !CClientContext::IsPetEggId(m_item.GetItemId())) return 0;
        if (message.a) m_egg = *FromMsgArg<const PetEggInfo>(message.a);
        Fill(false);
        return 0;
      case UM_RESIZE:
        if (message.a == UIResizer::kBottomRight) SetHeight(static_cast<int>(message.c));
        return 0;
      case UM_SETINFO:
        if (WndInfo* info = UIWindowMgr::GetInstance().FindWndInfo(message.a); info && !info->IsValid()) {
          info->SetDefault();
          info->x = CenterOnScreenX(info->x);
          info->y = ScaleToScreenHeight(info->y);
        }
        [[fallthrough]];
      default:
        return UIFrameWnd::OnMessage(message);
    }
  }

  void OnCommand(const Command& command) override {
    switch (command.id) {
      case kViewButton:
        return Open(kWndCardItemIllust, UM_SHOWLINK, ToMsgArg(m_item.m_itemName.c_str()), m_item.m_isIdentified);
      case kBtnRead:
      case kBtnAutoRead:
        return OpenBook(m_item.m_itemName, command.id);
      default:
        return UIFrameWnd::OnCommand(command);
    }
  }

  ITEM_INFO m_item;
  std::optional<PetEggInfo> m_egg;
  bool m_showCards = false;
  std::uint32_t m_bookAnimTime = 0;
  UITextViewer* m_textViewer = nullptr;
  UIBitmapButton* m_viewButton = nullptr;
  std::array<UISpriteButton*, 2> m_bookButton{};  // made for the first book
  UIResizer* m_resizer = nullptr;
};

// A card that sits in the described item.
class UICombinedCardItemCollectionWnd : public UIItemCollectionWnd {};

}  // namespace

void ShowItemInfo(const ITEM_INFO& item, bool isCompared) {
  UIWindowMgr::GetInstance().MakeWindow(kWndItemCollection);
  UIWindowMgr::GetInstance().Tell(kWndItemCollection, UM_SHOWITEMINFO, ToMsgArg(&item), isCompared);
}

void ShowPetEggInfo(const PetEggInfo& egg) {
  UIWindowMgr::GetInstance().MakeWindow(kWndItemCollection);
  UIWindowMgr::GetInstance().Tell(kWndItemCollection, UM_REFRESHTEXT, ToMsgArg(&egg));
}

void AddItemCollectionWnds() {
  AddWindowSpec({.id = kWndItemCollection, .make = New<UIItemCollectionWnd>, .info = kItemCollectionInfo});
  AddWindowSpec({.id = kWndCombinedCardItemCollection,
                 .make = New<UICombinedCardItemCollectionWnd>,
                 .info = kCombinedCardItemCollectionInfo});
}
