#pragma once

#include <string>
#include <utility>

#include "actors/crowd_run.h"
#include "base/keys.h"
#include "platform/window/window.h"

// The running game on the open square of the village, with actors to point at.
class MousePlay : public CrowdRun {
 public:
  static constexpr int kX = 100, kY = 92;  // where the player stands
  static constexpr int kNovice = 0, kPortal = 45, kVillager = 46, kBeast = 1002;

  struct HeldKey {
    explicit HeldKey(int which) : key(which) { platform::HoldKey(key, true); }
    ~HeldKey() { platform::HoldKey(key, false); }
    int key;
  };

  MousePlay() { isEnglish = true; }

  CGameActor& Spawn(std::uint32_t id, int job, int dx, int dy, int guildId = 0) {
    const int type = CClientContext::IsPlayerJob(job) ? 0 : job == kVillager ? kNpcType : kTypeMonster;
    CGameActor& actor = Bring(id, type, job, kX + dx, kY + dy);
    actor.m_lookId1 = guildId;
    Step(2);
    return actor;
  }
  static void TellName(std::uint32_t id, const NameRecord& record) {
    Mode().m_actorNames[id] = record.name;
    Mode().m_nameRecords[id] = record;
  }
  static Point On(const CRenderObject& object) { return {object.m_screenX, object.m_screenY - 10}; }
  static Point Cell(int dx, int dy) { return CellOnScreen(kX + dx, kY + dy); }

  // As a hand does it: the cursor comes from elsewhere and rests, and the last click is long ago.
  void PointAt(Point at) {
    Skip(1300);
    MoveMouse(Cell(0, -6));
    MoveMouse(at);
    Step();
  }
  void ClickAt(Point at, bool isRight = false) {
    PointAt(at);
    Click(at, isRight);
  }

 protected:
  void SetUp() override {
    CrowdRun::SetUp();
    Windows().RemoveAllWindows();
    Wait(400);
    Sent();
  }
};
