#include <gtest/gtest.h>

#include <lua.hpp>

#include "base/keys.h"
#include "data/party_booking_list.h"
#include "game/game_run.h"
#include "ui/buttons/check_box.h"

namespace {

struct AdvertWindows : ServedGameRun {
  AdvertWindows() { isEnglish = true; }
};

TEST_F(AdvertWindows, AnAdvertIsPutUpFoundAndWithdrawn) {
  constexpr int kSearch = 1000, kWithdraw = 1000;
  CPartyBookingList& list = CPartyBookingList::GetInstance();
  PressWith(kKeyAlt, 'N');
  for (int job = 1; job <= 7; ++job) Click(Find<UICheckBox>(kWndSeekPartyMB, job));
  Push(kWndSeekPartyMB, kBtnOk);
  ASSERT_TRUE(StepUntil([] { return IsOpen(kWndSeekParty); }));
  EXPECT_EQ(list.m_wantedJobs, (std::vector<std::int16_t>{1, 2, 3, 4, 5, 6}));
  PressWith(kKeyAlt, 'N');
  EXPECT_FALSE(IsOpen(kWndSeekPartyMB));

  Window(kWndSeekParty).Move(0, 300);
  PressWith(kKeyCtrl, 'N');
  list.m_entries.clear();
  Push(kWndSeekPartyList, kSearch);
  ASSERT_TRUE(StepUntil([&] { return list.m_entries.size() == 1; }));
  EXPECT_EQ(list.m_entries[0].jobs, (BookingEntry::Jobs{1, 2, 3, 4, 5, 6}));
  Click(Find<UICheckBox>(kWndSeekPartyList));
  Push(kWndSeekPartyList, kSearch);
  ASSERT_TRUE(StepUntil([this] { return !boxes.empty(); })) << "nobody looks for a novice";
  Step(5);
  PressWith(kKeyCtrl, 'N');
  EXPECT_FALSE(IsOpen(kWndSeekPartyList));

  Push(kWndSeekParty, kWithdraw);
  EXPECT_TRUE(StepUntil([&] { return !IsOpen(kWndSeekParty) && list.m_entries.empty(); }));
  EXPECT_FALSE(Context().m_isBookingWndShown);
}

TEST_F(AdvertWindows, OfferTheJobsThatTheScriptsChoose) {
  const auto load = [](const char* script) {
    ASSERT_EQ(luaL_dostring(Context().m_luaHost->GetState(), script), 0);
    Context().LoadLuaDataFiles();
  };
  load("PartyBookingJobs = {4, 2}");
  PressWith(kKeyAlt, 'N');
  Click(Find<UICheckBox>(kWndSeekPartyMB, 1));
  Push(kWndSeekPartyMB, kBtnOk);
  EXPECT_TRUE(StepUntil([] { return IsOpen(kWndSeekParty); }));
  EXPECT_EQ(CPartyBookingList::GetInstance().m_wantedJobs, std::vector<std::int16_t>{2});
  load("PartyBookingJobs = nil");
}

}  // namespace
