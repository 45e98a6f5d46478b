#include <string>

#include "app/messages.h"
#include "data/items/item_info.h"
#include "data/items/item_table.h"
#include "ui/frame_window.h"
#include "ui/window_mgr.h"
#include "windows/info/windows.h"

namespace {

// A card's whole picture. Asked for the same card again, it closes.
class UICardItemIllustWnd : public UIFrameWnd {
  void OnCreate(int /*cx*/, int /*cy*/) override {
    constexpr int kNoCardYet = 527;  // text
    m_card.m_itemName = GetMsgString(kNoCardYet);
    MakeCloseButton();
  }

  void OnDraw() override {
    DrawTitleBar(false, {});
    if (!m_cardPath.empty()) DrawPicture(0, kTitleBarHeight, m_cardPath);
    DrawItemNameText(10, 3, m_card);
  }

  MsgArg OnMessage(const Message& message) override {
    if (message.id != UM_SHOWLINK) return UIFrameWnd::OnMessage(message);
    const int before = m_card.GetItemId();
    m_card.m_itemName = TextFromMsgArg(message.a);
    m_card.m_isIdentified = message.b != 0;
    if (m_card.GetItemId() == before || !IsCardId(m_card.GetItemId())) {
      m_card = {};
      Close();
    } else {
      m_cardPath = "cardBmp\\" + GetCardNameEntry(m_card.GetItemId()).m_illustName;
      Invalidate();
      UIWindowMgr::GetInstance().BringToFront(this);
    }
    return 0;
  }

  ITEM_INFO m_card;
  std::string m_cardPath;
};

}  // namespace

void AddCardItemIllustWnd() {
  AddWindowSpec({.id = kWndCardItemIllust, .make = New<UICardItemIllustWnd>, .size = {300, 417}, .place = PlaceCentre});
}
