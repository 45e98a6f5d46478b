#include "ui/signs/merchant_shop_title.h"

#include <utility>

#include "app/modes/mode_messages.h"
#include "data/client_context.h"
#include "ui/ask_mode.h"
#include "ui/controls/control_mouse.h"
#include "ui/controls/title_label.h"
#include "ui/interface_bitmap.h"
#include "ui/window_mgr.h"

UIMerchantShopTitle::UIMerchantShopTitle(int isBuyingShop) : m_isBuyingShop(isBuyingShop) { m_id = 189; }

void UIMerchantShopTitle::OnCreate(int /*cx*/, int /*cy*/) { m_label = MakeTitleLabel(*this); }

MsgArg UIMerchantShopTitle::SendMsg(UIWindow* sender, int message, MsgArg val1, MsgArg val2, MsgArg val3, MsgArg val4) {
  switch (message) {
    case UM_COMMAND:
      return 0;
    case UM_SETNAID:
      m_ownerId = static_cast<int>(val1);
      return 0;
    case UM_SETINFO:
      m_fontStyle = static_cast<int>(val2);
      SetTitleText(*m_label, FromMsgArg<const char>(val1), m_fontStyle);
      Invalidate();
      return 0;
    default:
      return UIWindow::SendMsg(sender, message, val1, val2, val3, val4);
  }
}

void UIMerchantShopTitle::OnSetCursor(int x, int y) { SetHandCursorInside(*this, x, y); }

void UIMerchantShopTitle::OnLBtnDown(int x, int y) {
  if (CClientContext::GetInstance().m_isShoppingOn == 1) OnLBtnDblClk(x, y);
}

void UIMerchantShopTitle::OnLBtnDblClk(int /*x*/, int /*y*/) {
  const int window = m_isBuyingShop ? kWndMerchantItemShopBuyingStore : kWndMerchantItemShop;
  if (!UIWindowMgr::GetInstance().GetWindow(window))
    AskMode(m_isBuyingShop ? MM_REQ_BUYING_STORE_LIST : MM_REQ_STORE_LIST, m_ownerId);
}

void UIMerchantShopTitle::OnRBtnDown(int /*x*/, int /*y*/) {
  if (CClientContext::GetInstance().m_isShoppingOn != 1) return;
  AskMode(MM_CLOSE_STORE_WINDOWS);
  CClientContext::GetInstance().ClearMerchantLists();
}

void UIMerchantShopTitle::OnProcess() {
  const bool isPicked = m_ownerId == CClientContext::GetInstance().m_storeSearch.ownerId;
  if (std::exchange(m_isPicked, isPicked) != isPicked) Invalidate();
}

void UIMerchantShopTitle::OnDraw() {
  constexpr ColorRef kWhite(0xFFFFFF), kPicked(0x7DFAFF), kFrame(0xC3C3C3);
  ClearDC(ToColorRef(kColorKey));
  DrawRoundBox(0, 0, m_w, m_h - 6, m_isPicked ? kPicked : kWhite);
  DrawRoundBoxOutline(2, 2, m_w - 4, m_h - 10, kFrame);
  DrawBitmap(3, 3, GetInterfaceBitmap(m_isBuyingShop ? "유저인터페이스\\buyingshop.bmp" : "유저인터페이스\\shop.bmp"),
             true);
}
