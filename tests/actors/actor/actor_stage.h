#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "actors/objects/msg_effect.h"
#include "actors/pc/player.h"
#include "actors/plain_sprite.h"
#include "base/clock.h"
#include "effects/qrv_effect.h"
#include "game/game_run.h"
#include "world/world.h"

// An actor with nothing of his own but the steps of a frame. He notes what he is told.
class BareActor : public CGameActor {
 public:
  bool OnProcess() override {
    FreezeIfPetrified();
    ProcessStatusTimers();
    ProcessDelayedMsgs();
    UpdateAttachedWindows();
    UpdateMonsterGage();
    return ProcessState();
  }
  MsgArg SendMsg(CGameObject* sender, int message, MsgArg a = 0, MsgArg b = 0, MsgArg c = 0, MsgArg d = 0) override {
    told.push_back(message);
    return CGameActor::SendMsg(sender, message, a, b, c, d);
  }
  void InitLook(int job, int /*sex*/, int /*value*/) override { SetJob(job); }
  void SetJobLook(int job) override { shownJob = job; }

  template <class Record>
  void Tell(int message, Record record, MsgArg b = 0) {
    SendMsg(nullptr, message, ToMsgArg(&record), b);
  }

  std::vector<int> told;
  int shownJob = -1;
};

// The village, with bare actors whose actions all have six frames of 96 ms.
class ActorStage : public GameRun {
 protected:
  static constexpr int kMonsterJob = 1002, kCellX = 100, kCellY = 90;

  ActorStage() : figure(6, 4) {
    isEnglish = true;
    figure.actions.m_actions.resize(112, figure.actions.m_actions[0]);
    figure.actions.m_delays.resize(112, 4);
  }

  static CWorld& World() { return *Mode().m_world; }

  BareActor& Add(std::uint32_t id, int job = kMonsterJob, int x = kCellX, int y = kCellY) {
    auto& actor = static_cast<BareActor&>(*World().AddActor(std::make_unique<BareActor>()));
    figure.Dress(actor);
    ActorInfo info;
    info.gid = id, info.job = job, info.x = x, info.y = y, info.speed = 150;
    actor.Tell(AM_APPEAR, info);
    actor.told.clear();
    return actor;
  }

  static std::vector<int> Effects(const CGameActor& actor) {
    std::vector<int> ids;
    for (const CQrvEffect* effect : actor.m_effectList) ids.push_back(effect->m_effectId);
    return ids;
  }

  // The digits of one kind that hang on him, as they are read.
  static std::string Digits(const CGameActor& actor, int kind) {
    std::string text;
    for (const CMsgEffect* object : actor.m_attachedObjects) {
      if (object->m_kind == kind) text.insert(0, std::to_string(object->m_curMotion));
    }
    return text;
  }

  bool HasSounded(std::string_view wave) const { return std::ranges::count(sounds, wave, &Sound::name) > 0; }

  PlainSprite figure;
};
