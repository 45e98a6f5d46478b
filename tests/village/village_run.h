#pragma once

#include <algorithm>
#include <initializer_list>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>

#include "actors/game_actor.h"
#include "sample/figures/cast.h"
#include "sample/village/places.h"
#include "ui/lists/list_box.h"
#include "windows/goods_run.h"
#include "world/world.h"

// A newcomer in the sample world, who has nothing but mouse and keys.
class VillageRun : public GoodsRun {
 protected:
  void SetUp() override {
    ServedGameRun::SetUp();
    ASSERT_TRUE(StepUntil([] { return FindJob(cast::kShowman); }));
    Skip(3000);
    Step(2);
  }

  // What follows would mean nothing without it.
  void Await(std::string_view what, const std::function<bool()>& isMet, int mostFrames = 400) {
    if (StepUntil(isMet, mostFrames)) return;
    Look("failed");
    throw std::runtime_error("waited in vain for " + std::string(what) + " at " + Mode().GetLocationText());
  }
  void AwaitWindow(int windowId) {
    Await("window " + std::to_string(windowId), [=] { return IsOpen(windowId); });
  }

  static bool IsOn(std::string_view map) { return GetGameMode() && Mode().m_rswName == std::string(map) + ".rsw"; }
  static int GetDistance(places::Cell cell) {
    const Point here = Mode().GetPlayerCellPos();
    return std::max(std::abs(cell.x - here.x), std::abs(cell.y - here.y));
  }
  static places::Cell GetCell(const CRenderObject& object) {
    const Point cell = Mode().GetCellPos(object.m_pos.x, object.m_pos.z);
    return {cell.x, cell.y};
  }
  // The nearest.
  static CGameActor* FindJob(int job) {
    CGameActor* found = nullptr;
    for (CGameActor* actor : Mode().m_world->m_actors) {
      if (actor->GetEffectiveJob() != job || actor->m_isDeathPending || Context().IsPetId(actor->m_gid)) continue;
      if (!found || GetDistance(GetCell(*actor)) < GetDistance(GetCell(*found))) found = actor;
    }
    return found;
  }
  bool HasHeard(std::string_view text) const {
    return std::ranges::any_of(chat, [=](const ChatLine& line) { return line.text.find(text) != line.text.npos; });
  }

  void ClickOn(const CRenderObject& object, int height = 8) {
    const Point place{object.m_screenX, object.m_screenY - height};
    MoveMouse({512, 200});
    Click(place);
  }
  void StepTowards(places::Cell goal) {
    const Point here = Mode().GetPlayerCellPos();
    Click(CellOnScreen(std::clamp(goal.x, here.x - 5, here.x + 5), std::clamp(goal.y, here.y - 5, here.y + 5)));
  }
  // It ends with the map, or with him.
  void WalkTo(places::Cell goal, int near = 0) {
    const std::string map = Mode().m_rswName;
    const auto isOver = [&] { return Mode().m_rswName != map || Mode().m_playerDead || GetDistance(goal) <= near; };
    for (int clicks = 0; clicks < 25 && !isOver(); ++clicks) StepTowards(goal), Pass(1200);
  }
  // In few frames: walks and fights go by the clock.
  void Pass(std::uint32_t milliseconds) {
    constexpr std::uint32_t kLongFrame = 200;
    for (std::uint32_t passed = 0; passed < milliseconds; passed += kLongFrame) Skip(kLongFrame - kFrameMs), Step();
  }
  void Say(std::string_view line) {
    Type(line);
    Press(kKeyEnter);
  }

  void TalkTo(int job) {
    Await("somebody to talk to", [=] { return FindJob(job); });
    Skip(1300);
    Point was{-1, -1};
    Await("the camera's rest", [&] {
      const Point now{FindJob(job)->m_screenX, FindJob(job)->m_screenY}, before = std::exchange(was, now);
      return now.x == before.x && now.y == before.y;
    });
    ClickOn(*FindJob(job), 20);
    Await("an answer", [] { return IsOpen(kWndSayDialog) || IsOpen(kWndChoose) || IsOpen(kWndChooseSellBuy); });
  }
  static UIListBox& GetMenu() { return Find<UIListBox>(kWndChoose); }
  void Choose(int row) {
    AwaitWindow(kWndChoose);
    for (int i = 0; i < row; ++i) Press(kKeyDown);
    Skip(600);
    Press(kKeyEnter);
  }
  void Choose(const std::string& entry) {
    AwaitWindow(kWndChoose);
    const std::vector<std::string>& rows = GetMenu().m_items;
    if (std::ranges::count(rows, entry) != 1) throw std::runtime_error("the menu lacks " + entry);
    Choose(static_cast<int>(std::ranges::find(rows, entry) - rows.begin()));
  }
  // "Next" and "Close" are one button.
  void ReadOn() {
    AwaitWindow(kWndSayDialog);
    Settle();
    Push(kWndSayDialog, kBtnNext);
  }
};
