#include <algorithm>
#include <optional>
#include <set>
#include <span>

#include "app/home_text.h"
#include "app/playback.h"
#include "base/clock.h"
#include "data/client_context.h"
#include "data/items/held_item.h"
#include "game/notices.h"
#include "net/packet_builder.h"
#include "ui/window_spec.h"
#include "windows/items/item_base_wnd.h"
#include "windows/items/windows.h"

namespace {

// Joins piles of one item. The server's answer closes it.
class CMergeItemWnd : public UIItemBaseWnd {
 public:
  void OnCreate(int /*cx*/, int /*cy*/) override {
    m_title = HomeText("더미 합치기", "Join piles");
    MakeFooterButtons();
    ShowItems(CClientContext::GetInstance().m_invenItemList, {.form = kRows});
  }

 private:
  static constexpr std::uint32_t kPatience = 5000;

  bool IsAnswerAwaited() const { return m_askTime && ElapsedMs(*m_askTime) < kPatience; }
  bool IsListed(const ITEM_INFO& item) const override { return IsSameItem(m_offered.ByIndex(item.m_itemIndex), item); }
  bool IsMarked(const ITEM_INFO& item) const override { return m_marked.contains(item.m_itemIndex); }

  void OnItemSelected(const ITEM_INFO& item) override {
    if (IsAnswerAwaited() || m_marked.erase(item.m_itemIndex)) return;
    std::erase_if(m_marked, [&](int index) {
      return CClientContext::GetInstance().GetItemByIndex(index).m_itemName != item.m_itemName;
    });
    m_marked.insert(item.m_itemIndex);
  }

  void TakeResult(int keptIndex, int count) {
    CClientContext& context = CClientContext::GetInstance();
    if (!context.HasItemIndex(keptIndex)) return;
    for (const int index : m_marked) {
      if (index != keptIndex) context.DecreaseItemCount(index, context.GetItemByIndex(index).m_count);
    }
    ITEM_INFO kept = context.GetItemByIndex(keptIndex);
    kept.m_count = count;
    context.AddOrRemoveItem(kept);
  }

  MsgArg OnMessage(const Message& message) override {
    if (message.id == UM_REFRESH) TakeResult(static_cast<int>(message.a), static_cast<int>(message.b));
    if (message.id != UM_SETINFO) return UIItemBaseWnd::OnMessage(message);
    const std::span indexes(FromMsgArg<const std::uint16_t>(message.a), static_cast<std::size_t>(message.b));
    m_offered.Clear();
    for (const int index : indexes) m_offered.Add(CClientContext::GetInstance().GetItemByIndex(index));
    m_marked.clear();
    m_askTime.reset();
    RefreshItems();
    return 0;
  }

  // The window waits a while for the answer: only its marks tell which piles have gone.
  void OnCommand(const Command& command) override {
    if (IsAnswerAwaited()) return;
    if (command.id == kBtnCancel) {
      if (!g_isReplayPlayback) PacketBuilder(PACKET_CZ_MERGE_CANCEL).Send();
      Close();
    }
    if (command.id != kBtnOk || g_isReplayPlayback) return;
    std::erase_if(m_marked,
                  [this](int index) { return !IsListed(CClientContext::GetInstance().GetItemByIndex(index)); });
    if (m_marked.size() < 2) {
      return ChatRaised(HomeText("같은 물건의 더미를 둘 이상 고르세요.", "Choose at least two piles of one item."),
                        kChatRed);
    }
    PacketBuilder request(PACKET_CZ_MERGE_ITEMS);
    for (const int index : m_marked) request.U16(index);
    request.Send();
    m_askTime = NowMs();
  }

  ItemList m_offered;
  std::set<int> m_marked;
  std::optional<std::uint32_t> m_askTime;
};

}  // namespace

void AddMergeItemWnd() {
  AddWindowSpec({.id = kWndMergeItem,
                 .make = New<CMergeItemWnd>,
                 .size = {200, 200},
                 .place =
                     [](Size screen, Size) {
                       return Point{screen.width / 2, screen.height / 2};
                     },
                 .flags = WindowSpec::kKeepsShow});
}
