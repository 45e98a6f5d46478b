#include "app/home_text.h"
#include "app/messages.h"
#include "data/client_context.h"
#include "game/notices.h"
#include "ui/window_mgr.h"
#include "windows/items/item_base_wnd.h"
#include "windows/items/windows.h"

namespace {

// The cart.
class UIMerchantItemWnd : public UIItemBaseWnd {
 public:
  void OnCreate(int cx, int cy) override {
    m_title = HomeText("손수레", "Cart");
    MakeCloseButton();
    ShowItems(CClientContext::GetInstance().m_cartItemList, {.dragKind = kDragCart}, {cx, cy});
  }

 private:
  std::string GetFooterText() const override {
    const CClientContext& context = CClientContext::GetInstance();
    return FormatToString(HomeText("가짓수: %d / %d   무게: %d / %d", "Items: %d / %d   Weight: %d / %d"),
                          context.m_cartCount, context.m_cartMaxCount, context.m_cartWeight, context.m_cartMaxWeight);
  }

  MsgArg OnMessage(const Message& message) override {
    if (message.id == UM_SETCOUNT) Invalidate();
    return UIItemBaseWnd::OnMessage(message);
  }
};

bool MayOpenCart() {
  constexpr int kCloseMailFirst = 1174;
  const UIWindowMgr& windows = UIWindowMgr::GetInstance();
  if (!windows.GetWindow(kWndMailList) && !windows.GetWindow(kWndMailView)) return true;
  ChatRaised(GetMsgString(kCloseMailFirst), kChatRed);
  return false;
}

}  // namespace

void AddCartWnd() {
  AddWindowSpec({.id = kWndMerchantItem,
                 .make = New<UIMerchantItemWnd>,
                 .info = kMerchantItemInfo,
                 .flags = WindowSpec::kSetsShow,
                 .mayOpen = MayOpenCart});
}
