#include <algorithm>
#include <optional>
#include <string>

#include "app/home_text.h"
#include "app/messages.h"
#include "base/tagged_chunk.h"
#include "data/client_context.h"
#include "game/game_mode.h"
#include "ui/controls/control_mouse.h"
#include "ui/make_controls.h"
#include "ui/window_mgr.h"
#include "windows/info/show_info.h"
#include "windows/items/item_base_wnd.h"
#include "windows/items/item_drops.h"
#include "windows/items/windows.h"

namespace {

// Trade with a player: the own offer on the left, his on the right. Both lock their sides, then both agree.
class UIExchangeWnd : public UIFrameWnd {
 public:
  // A new trade's window may be there before the old one is deleted.
  ~UIExchangeWnd() override {
    const UIWindow* open = UIWindowMgr::GetInstance().GetWindow(kWndExchange);
    CClientContext::GetInstance().m_isExchanging = open && open != this;
  }

  void OnCreate(int cx, int cy) override {
    constexpr int kDigits = 10;
    CClientContext::GetInstance().m_isExchanging = 1;
    m_money = MakeEdit(*this, 60, kMoneyY - 2, 90, 16, kDigits, 232);
    MakeButton(*this, "btn_ok", kBtnOk, 8, cy - 24, HomeText("내 쪽을 확정합니다", "Lock your offer"));
    MakeButton(*this, "btn_exchange", kBtnTrade, cx / 2 - 21, cy - 24);
    MakeButton(*this, "btn_cancel", kBtnCancel, cx - 50, cy - 24);
  }

  void OnDraw() override {
    const CClientContext& context = CClientContext::GetInstance();
    DrawBody(DrawTitleBar(true, FormatToString(HomeText("거래: %s", "Trade with %s"), m_partnerName)));
    const std::string partner =
        m_partnerLevel > 0 ? FormatToString("%s (Lv %d)", m_partnerName, m_partnerLevel) : m_partnerName;
    DrawSide(0, context.GetCharName(), context.m_exchangeItems, context.m_exchangeMoney, m_isOwnLocked);
    DrawSide(m_w / 2, partner, context.m_partnerExchangeItems, context.m_partnerExchangeMoney, m_isPartnerLocked);
    DrawButtonBar();
    TextOut(56, m_h - 20, GetHint());
  }

  // The lock follows the server's word on the money; when that was refused, the side stays open.
  void OnProcess() override {
    const CGameMode* mode = GetGameMode();
    if (!m_moneyToLock || !mode || mode->m_tradeItemPending) return;
    const bool isTaken = CClientContext::GetInstance().m_exchangeMoney >= *m_moneyToLock;
    m_moneyToLock.reset();
    m_money->SetText("");
    if (isTaken) AskServer(MM_EXCHANGE_LOCK);
  }

  void DragAndDrop(int /*x*/, int /*y*/, DragInfo* drag) override {
    if (m_isOwnLocked || m_moneyToLock) {
      EndItemDrag();
    } else {
      DropItemOn(m_id, *drag);
    }
  }

  void OnRBtnDown(int x, int y) override {
    if (const ITEM_INFO item = GetItemAt(x, y); item.m_count != 0) ShowItemInfo(item);
  }

  void OnMouseHover(int x, int y) override {
    const ITEM_INFO item = GetItemAt(x, y);
    if (item.m_count != 0)
      ShowHoverText(*this, FormatMsg(kTextNameAndCount, item.GetDisplayName(), item.m_count), x, y - 24);
  }

  Bytes GetWndState() override {
    ChunkWriter state(kState);
    state.Text(kNameTag, m_partnerName).I32(kIdTag, m_partnerId).I32(kLevelTag, m_partnerLevel);
    return state.I32(kOwnLockTag, m_isOwnLocked).I32(kPartnerLockTag, m_isPartnerLocked).Take();
  }

 private:
  enum Tag : std::uint16_t { kState = 20600, kNameTag = 20602, kIdTag, kLevelTag, kOwnLockTag, kPartnerLockTag };
  static constexpr int kBtnTrade = 500, kRowsY = 38, kRowHeight = 28, kMoneyY = 328;

  void RestoreWndState(ByteSpan state) override {
    for (ChunkReader reader(state, kState); const auto chunk = reader.Next();) {
      const int value = chunk->Reader().I32();
      if (chunk->tag == kNameTag) m_partnerName = chunk->Text();
      if (chunk->tag == kIdTag) m_partnerId = value;
      if (chunk->tag == kLevelTag) m_partnerLevel = value;
      if (chunk->tag == kOwnLockTag) LockOwnSide(value != 0);
      if (chunk->tag == kPartnerLockTag) m_isPartnerLocked = value != 0;
    }
  }

  ITEM_INFO GetItemAt(int x, int y) const {
    const CClientContext& context = CClientContext::GetInstance();
    const int row = y < kRowsY ? -1 : (y - kRowsY) / kRowHeight;
    return x < m_w / 2 ? context.GetExchangeItem(row) : context.GetPartnerExchangeItem(row);
  }

  std::string_view GetHint() const {
    if (!m_isOwnLocked) return HomeText("다 올렸으면 확인을 누르세요.", "Press OK when all is there.");
    if (!m_isPartnerLocked || m_hasAgreed) return HomeText("상대를 기다립니다.", "Waiting for your partner.");
    return HomeText("살펴본 뒤 거래를 누르세요.", "Check both sides, then trade.");
  }

  void DrawSide(int left, std::string_view name, const ClientItems::ItemArray& items, int money, bool isLocked) {
    const int width = m_w / 2 - 12;
    left += 6;
    TextOut(left + 2, 22, name);
    const std::string_view mark = isLocked ? HomeText("확정", "Locked") : "";
    TextOut(left + width - GetTextWidth(mark) - 2, 22, mark, 0, 0, 12, Rgb(0, 120, 0));
    for (int y = kRowsY; const ITEM_INFO& item : items) {
      DrawBox(left, y, width, kRowHeight - 1, isLocked ? Rgb(206, 206, 206) : Rgb(240, 234, 220));
      if (item.m_count != 0) {
        DrawItemIconWithCount(left + 4, y + 1, item, false, false);
        if (item.m_isDamaged) {
          TextOut(left + 44, y + 8, GetEllipsisText(item.GetDisplayName(), width - 48), 0, 0, 12, Rgb(255, 0, 0));
        } else {
          DrawItemNameText(left + 44, y + 8, width - 60, item);
        }
      }
      y += kRowHeight;
    }
    const std::string sum = FormatMoney(money);
    TextOut(left + 2, kMoneyY, HomeText("돈", "Money"));
    TextOutDena(money, sum, left + width - GetTextWidth(sum) - 4, kMoneyY);
  }

  void LockOwnSide(bool isLocked) {
    m_isOwnLocked = isLocked;
    m_money->SetShow(!isLocked);
  }

  void RequestLock() {
    const CClientContext& context = CClientContext::GetInstance();
    const CGameMode* mode = GetGameMode();
    if (m_isOwnLocked || m_moneyToLock || !mode || mode->m_tradeItemPending) return;
    EndItemDrag();
    const std::optional<int> amount = ReadTypedPayment(m_money->GetText());
    if (!amount) return;
    m_moneyToLock = AddCounts(context.m_exchangeMoney, *amount);
    if (*amount > 0) AskServer(MM_EXCHANGE_OFFER, 0, *amount);
  }

  MsgArg OnMessage(const Message& message) override {
    switch (message.id) {
      case UM_SETPARTNER:
        m_partnerName = TextFromMsgArg(message.a);
        m_partnerId = static_cast<int>(message.b);
        m_partnerLevel = static_cast<int>(message.c);
        break;
      case UM_LOCKOWNSIDE:
        LockOwnSide(true);
        break;
      case UM_LOCKPARTNERSIDE:
        m_isPartnerLocked = true;
        break;
      case UM_CLEAR:
        LockOwnSide(false);
        m_isPartnerLocked = m_hasAgreed = false;
        m_moneyToLock.reset();
        break;
      case UM_ENTER:
        UIWindowMgr::GetInstance().LeaveWindow(*this);
        break;
    }
    Invalidate();
    return UIFrameWnd::OnMessage(message);
  }

  // A replay needs none of these: it has the server's answers.
  void OnCommand(const Command& command) override {
    if (command.id == kBtnOk) RequestLock();
    if (command.id == kBtnCancel) AskServer(MM_EXCHANGE_CANCEL);
    if (command.id == kBtnTrade && m_isOwnLocked && m_isPartnerLocked && !m_hasAgreed) {
      m_hasAgreed = true;
      AskServer(MM_EXCHANGE_COMMIT);
    }
  }

  UIEditCtrl* m_money = nullptr;
  std::string m_partnerName;
  int m_partnerId = 0, m_partnerLevel = 0;
  std::optional<int> m_moneyToLock;  // what the offer has to hold before the lock is asked for
  bool m_isOwnLocked = false, m_isPartnerLocked = false, m_hasAgreed = false;
};

Point PlaceExchange(Size screen, Size window) {
  const Point at = PlaceScaled(100, 100)(screen, window);
  return {std::min(at.x, screen.width - window.width), at.y};
}

}  // namespace

void AddExchangeWnd() {
  AddWindowSpec(
      {.id = kWndExchange, .make = New<UIExchangeWnd>, .size = {560, 377}, .place = PlaceExchange, .afterClose = [] {
         CClientContext::GetInstance().m_isExchanging = 0;
       }});
}
