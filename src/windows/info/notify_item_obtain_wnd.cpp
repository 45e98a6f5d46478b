#include <cstdint>
#include <string>

#include "app/messages.h"
#include "base/clock.h"
#include "data/items/item_info.h"
#include "ui/frame_window.h"
#include "ui/window_spec.h"
#include "windows/info/windows.h"

namespace {

// Names for a while what the player has just got.
class UINotifyItemObtainWnd : public UIFrameWnd {
  static constexpr int kMoneyText = 327;
  static constexpr std::uint32_t kLifeTime = 5000;

  bool CanHitTest() const override { return false; }

  void OnProcess() override {
    if (NowMs() - m_updateTime > kLifeTime) Close();
  }

  void OnDraw() override {
    DrawSysBox();
    if (m_isMoney) return TextOutWithShadow(13, 10, m_text, 0, {}, Rgb(224, 224, 224), 0, 12);
    if (m_item.m_itemName.empty()) return;
    DrawItemIcon(13, 5, m_item, m_isIdentified);
    DrawItemNameWithCount(41, 10, m_w - 50, m_item, {}, 12);
  }

  MsgArg OnMessage(const Message& message) override {
    switch (message.id) {
      case UM_SETIDENTIFIED:
        m_isIdentified = message.a != 0;
        return 0;
      case UM_SETMODE:
        Announce(message.a != 0, static_cast<int>(message.b), TextFromMsgArg(message.c));
        return 0;
      case UM_SETINFO:
        if (message.a) TakeItem(*FromMsgArg<const ITEM_INFO>(message.a));
        return 0;
      default:
        return UIFrameWnd::OnMessage(message);
    }
  }

  void Announce(bool isMoney, int count, std::string_view itemId) {
    m_isMoney = isMoney;
    m_item = {};
    m_item.m_itemName = itemId;
    m_item.m_isIdentified = m_isIdentified;
    m_item.m_count = count;
    m_text = isMoney ? FormatMsg(kMoneyText, FormatCommaNumber(count))
                     : FormatMsg(kTextItemObtained, m_item.GetDisplayName(), count);
    FitTo(m_text);
    m_updateTime = NowMs();
  }

  // Cards and refining make the name longer.
  void TakeItem(const ITEM_INFO& item) {
    m_item = item;
    FitTo(item.GetDisplayName() + FormatMsg(kTextObtainedCount, item.m_count));
  }

  void FitTo(std::string_view text) {
    constexpr int kMargins = 54, kStep = 28;
    const int width = (GetTextWidth(text) + kMargins + kStep - 1) / kStep * kStep;
    if (width != m_w) Resize(width, m_h);
    Invalidate();
  }

  ITEM_INFO m_item;
  std::string m_text;
  bool m_isMoney = false, m_isIdentified = false;
  std::uint32_t m_updateTime = NowMs();
};

}  // namespace

void AddNotifyItemObtainWnd() {
  AddWindowSpec({.id = kWndNotifyItemObtain,
                 .make = New<UINotifyItemObtainWnd>,
                 .size = {180, 32},
                 .place = [](Size screen, Size) {
                   return Point{220 + (screen.width - 640) / 2, 51};
                 }});
}
