#pragma once

#include <stdexcept>
#include <string>
#include <string_view>

#include "base/keys.h"
#include "game/game_run.h"
#include "sample/server/server.h"
#include "sample/server/zone/rules.h"
#include "windows/items/item_base_wnd.h"

// The game against the sample's server, with ten apples in an open inventory, and a hand for goods.
class GoodsRun : public ServedGameRun {
 protected:
  GoodsRun() { isEnglish = true; }

  void SetUp() override {
    ServedGameRun::SetUp();
    ASSERT_TRUE(StepUntil([] { return Context().GetInvenItemCount() > 0; }));
    Windows().DeleteWindow(kWndTipOfTheDay);
    Windows().MakeWindow(kWndItem)->Move(660, 560);
    Me().own.items.clear();
    Context().ClearInvenAndEquip();
    Give({goods::kApple, 10});
    Skip(3000);
  }

  zone::Player& Me() { return *server->zone->FindPlayer(Context().m_accountId); }

  void Give(const zone::Item& item) {
    zone::HandOver(Me(), item);
    Settle();
  }

  // Until the server has heard all, and the client its answers.
  void Settle() {
    for (int round = 0; round < 2; ++round) {
      Step(2);
      const int mark = ++m_lastMark;
      Me().Send(PacketBuilder(0x013A).U16(mark));
      ASSERT_TRUE(StepUntil([=] { return Context().m_attackRange == mark; }));
    }
    Context().m_attackRange = zone::GetPowers(Me()).range;
  }

  static int CountIn(const ItemList& list, int itemId) {
    int count = 0;
    for (const ITEM_INFO& item : list) count += item.GetItemId() == itemId ? item.m_count : 0;
    return count;
  }

  // How many the player carries; the server has to agree.
  int Carried(int itemId) {
    Settle();
    int served = 0;
    for (const auto& [index, item] : Me().own.items) served += item.id == itemId && !item.wornAt ? item.count : 0;
    EXPECT_EQ(CountIn(Context().m_invenItemList, itemId), served) << itemId;
    EXPECT_EQ(Context().m_money, Me().info.money);
    return served;
  }

  static Point ItemAt(int windowId, int itemId, int skipped = 0) {
    const auto& window = dynamic_cast<UIItemBaseWnd&>(Window(windowId));
    for (int number = 0; number < window.CountShownItems(); ++number) {
      const Rect place = window.GetItemRect(number);
      if (window.GetShownItem(number).GetItemId() == itemId && skipped-- == 0) {
        return At(window, place.left + 16, place.top + 16);
      }
    }
    throw std::runtime_error("window " + std::to_string(windowId) + " doesn't show " + std::to_string(itemId));
  }

  void DragItem(int from, int itemId, int to, std::string_view count = {}) {
    Skip(600);
    Drag(ItemAt(from, itemId), At(Window(to), 100, 75));
    if (!count.empty()) Count(count);
    Settle();
  }

  static bool IsCounting() { return IsOpen(kWndItemDropCnt) && Window(kWndItemDropCnt).IsShow(); }

  void Count(std::string_view count) {
    ASSERT_TRUE(IsCounting());
    Type(count);
    Press(kKeyEnter);
    EXPECT_FALSE(IsCounting());
  }

  // With what follows from it.
  void Push(int windowId, int controlId) {
    ServedGameRun::Push(windowId, controlId);
    Settle();
  }

  void ShowTab(int tab) { Click(Window(kWndItem), 10, 27 + 20 * tab); }

 private:
  int m_lastMark = 100;
};
