#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <functional>
#include <set>
#include <span>
#include <string>
#include <utility>
#include <vector>

#include "actors/pc/player.h"
#include "app/modes/frame_timer.h"
#include "base/code_page.h"
#include "base/random.h"
#include "base/text.h"
#include "effects/effect_prim.h"
#include "effects/qrv_effect.h"
#include "effects/scripts/script_table.h"
#include "effects/words.h"
#include "game/game_run.h"
#include "net/packed_pos.h"
#include "particles/effect_mgr.h"
#include "particles/makers.h"
#include "platform/gpu/gpu.h"
#include "render/draw_lists.h"
#include "render/renderer.h"
#include "res/resource.h"
#include "world/view.h"
#include "world/world.h"

namespace {

// These sound, speak, shake the view, change or copy their owner, or need more time or another place (see below).
constexpr int kUnseenEffects[] = {120, 164, 166, 184, 229, 295, 296, 297, 301, 333, 368, 375, 379, 380,  382, 385,
                                  387, 396, 403, 413, 414, 415, 417, 419, 420, 421, 422, 423, 424, 425,  426, 427,
                                  428, 442, 445, 446, 449, 457, 458, 466, 474, 500, 501, 502, 505, 521,  538, 540,
                                  542, 544, 548, 549, 550, 563, 599, 602, 605, 617, 625, 626, 652, 653,  654, 655,
                                  656, 667, 744, 752, 768, 771, 775, 776, 809, 823, 890, 925, 963, 1003, 1004};

// These queue faces that may change no pixel: 165 is tiny three times in ten, the wall of 340 has no height, and 846 is
// black unless a map colours it.
constexpr int kFaintEffects[] = {165, 340, 846};

class EffectRun : public GameRun {
 protected:
  static constexpr std::uint32_t kMonsterId = 7;
  struct Queued {
    int visible, broken;
  };
  static inline Queued queued;

  void SetUp() override {
    GameRun::SetUp();
    if (HasFatalFailure()) return;
    Step(30);
    EndAllEffects();
    g_queueHook = Inspect;
  }
  ~EffectRun() override { g_queueHook = nullptr; }

  static CWorld& World() { return *Mode().m_world; }
  static CEffectMgr& Particles() { return *CEffectMgr::GetInstance(); }
  static bool IsEffect(const std::unique_ptr<CGameObject>& object) {
    return dynamic_cast<CEffectPrim*>(object.get()) || dynamic_cast<CQrvEffect*>(object.get());
  }

  static void Inspect(const RPFace& face) {
    float left = 1024, right = 0, top = 768, bottom = 0;
    bool hasOpacity = false;
    for (const TLVertex& v : std::span(face.verts, face.numVerts)) {
      queued.broken += !std::isfinite(v.x + v.y + v.z + v.rhw + v.u + v.v);
      left = std::min(left, v.x), right = std::max(right, v.x), top = std::min(top, v.y),
      bottom = std::max(bottom, v.y);
      hasOpacity |= v.color >> 24 != 0;
    }
    queued.visible += hasOpacity && left < right && top < bottom && left < 1024 && right > 0 && top < 768 && bottom > 0;
  }

  // Queues a frame without ground, models and windows. False when no effect is left.
  static bool Tick() {
    g_worldTickCount = 1;
    Particles().Process();
    World().Process();
    Particles().Render();
    bool isAnyLeft = CEffectMemoryMgr::GetInstance()->CountLent() > 0;
    for (const auto& object : World().m_objects) {
      if (IsEffect(object)) object->Render(Mode().m_view->m_viewMatrix), isAnyLeft = true;
    }
    return isAnyLeft;
  }

  static void Run(int ticks) {
    while (ticks-- > 0 && Tick()) CRenderer::GetInstance()->ResetDrawLists();
  }

  // Runs, and draws a few of the frames that have something visible, one over the other. Has that changed a pixel?
  bool Shows(int ticks, const std::function<bool()>& tick = Tick) {
    constexpr Argb kBackdrop{0xFF406080};
    CRenderer& renderer = *CRenderer::GetInstance();
    platform::ClearFrame(kBackdrop);
    platform::ClearFrameDepth();
    if (blank_.empty()) {
      blank_.resize(static_cast<std::size_t>(renderer.m_width) * renderer.m_height);
      platform::ReadFrame(blank_.data());
      picture_ = blank_;
    }
    int visibleFrames = 0;
    queued.visible = 0;
    for (int before = 0; ticks-- > 0 && tick(); before = queued.visible) {
      const bool isDrawn = queued.visible > before && fx::IsAnyOf(++visibleFrames, {2, 12, 60, 190, 280});
      if (isDrawn) {
        renderer.DrawScene();
      } else {
        renderer.ResetDrawLists();
      }
    }
    if (visibleFrames == 0) return false;
    platform::ReadFrame(picture_.data());
    return picture_ != blank_;
  }

  void ExpectNothingAmiss(const std::vector<std::string>& expectedBoxes = {}) {
    CResourceCache& cache = CResourceCache::GetInstance();
    EXPECT_EQ(std::exchange(queued.broken, 0), 0);
    EXPECT_EQ(flaws.size(), expectedBoxes.size()) << testing::PrintToString(flaws);
    flaws.clear();
    EXPECT_EQ(std::exchange(boxes, {}), expectedBoxes);
    for (const Sound& sound : std::exchange(sounds, {})) {
      EXPECT_TRUE(cache.IsExist(cache.GetAliasName(LowerAscii(sound.name)))) << ToUtf8(sound.name);
    }
  }

  CGameActor& AddMonster() {
    constexpr int kMonster = 5, kJob = 1002;
    Receive(ServerPacket(0x007C).U8(2, kMonster).U32(3, kMonsterId).U16(21, kJob).Span(37, EncodeMovePos(103, 92, 0)));
    return *World().FindActorById(kMonsterId);
  }

  // As a skill would: three hits, on somebody three cells away.
  static void LaunchOnPlayer(int id) {
    CQrvEffect* effect = World().m_player->LaunchEffect(id);
    if (!effect) return;
    effect->SetValue(3);
    effect->SetLink(kAccountId, kMonsterId);
    effect->SetPoint(Mode().GetWorldPos(103, 92));
  }

  void LaunchOnMonster(int id, float number) {
    CQrvEffect* effect = AddMonster().LaunchEffect(id, number, number, number);
    if (!effect) return;
    const float params[] = {number, number, number, number};
    effect->OnMsg(nullptr, EM_SET_PARAMS, ToMsgArg(&params));
    effect->SetValue(static_cast<int>(std::clamp(number, -2e9f, 2e9f)));
    effect->SetLink(kMonsterId, kAccountId);
  }

  // The village has its own.
  static void EndAllEffects() {
    for (const auto& object : World().m_objects) {
      auto* effect = dynamic_cast<CQrvEffect*>(object.get());
      if (effect && effect->m_master) effect->m_master->StopEffect(effect->m_effectId);
    }
    Particles().DeleteAll();
    World().RemoveActor(kMonsterId);
    Run(3);
  }

 private:
  std::vector<std::uint32_t> blank_, picture_;
};

class EffectSweep : public EffectRun, public testing::WithParamInterface<int> {
 public:
  static constexpr int kIdsInRange = 30;
};

TEST_P(EffectSweep, EachRunsShowsAndFindsItsFiles) {
  const Vec3 home = World().m_player->m_pos;
  for (int id = GetParam(); id < GetParam() + kIdsInRange; ++id) {
    SCOPED_TRACE(FormatToString("effect %d", id));
    SeedGameRand(id);  // some scatter so widely that the camera can miss them
    World().m_player->m_pos = home;
    AddMonster();
    LaunchOnPlayer(id);
    const bool shows = Shows(300);
    if (std::ranges::binary_search(kFaintEffects, id)) {
      EXPECT_GT(queued.visible, 0);
    } else if (!std::ranges::binary_search(kUnseenEffects, id)) {
      EXPECT_EQ(shows, HasEffectScript(id));
    }
    EndAllEffects();
    if (id == 19 || id == 243) {
      ExpectNothingAmiss({FormatToString("Invalid Effect Id %d", id)});
      continue;
    }
    for (const float number : {0.0f, -1000.0f, 3e30f}) {
      LaunchOnMonster(id, number);
      Run(30);
      World().RemoveActor(kMonsterId);
      Run(3);
      EndAllEffects();
    }
    ExpectNothingAmiss();
  }
}

INSTANTIATE_TEST_SUITE_P(From, EffectSweep, testing::Range(0, kEffectScriptCount, EffectSweep::kIdsInRange),
                         testing::PrintToStringParamName());

using Weather = EffectRun;

TEST_F(Weather, ComesIntoSightInItsTimeAndPlace) {
  constexpr struct {
    int id;
    float playerHeight;
    int ticksUnseen, ticksSeen;
  } kCases[] = {
      {229, 0, 100, 0},    // clouds round a summit, which those below never get
      {229, 155, 0, 100},  // and those on it do
      {297, 0, 450, 100},  // rockets rise unseen
      {333, 0, 100, 900},  // leaves fall slowly from far above
  };
  for (const auto& [id, playerHeight, ticksUnseen, ticksSeen] : kCases) {
    SCOPED_TRACE(FormatToString("effect %d", id));
    World().m_player->m_pos.y = -playerHeight;
    Step(60);
    EndAllEffects();
    SeedGameRand(id);
    queued = {};
    World().m_player->LaunchEffect(id);
    const auto run = [&](int ticks) {
      while (ticks-- > 0 && queued.visible == 0) Run(1);
    };
    run(ticksUnseen);
    EXPECT_EQ(queued.visible, 0);
    run(ticksSeen);
    EXPECT_EQ(queued.visible > 0, ticksSeen > 0);
  }
}

using Blindness = EffectRun;

TEST_F(Blindness, LeavesThePlayerAClearing) {
  const auto getGreen = [&](const Point& at) { return static_cast<int>(DrawFrame()[at.y * 1024 + at.x] >> 8 & 255); };
  constexpr Point kBesideHim{560, 384}, kFarOff{900, 560};
  Wait(600);
  const int before = getGreen(kBesideHim);
  World().m_player->LaunchEffect(334);
  Run(260);
  EXPECT_GT(before, 40);
  EXPECT_NEAR(getGreen(kBesideHim), before, 10);
  EXPECT_LT(getGreen(kFarOff), 16);
}

TEST_F(EffectRun, EachParticleIdShowsAndFindsItsFiles) {
  CPlayer& player = *World().m_player;
  player.m_auraOrbKind = 3, player.m_auraOrbLevel = 2;
  for (int id = 0; id < kEffectScriptCount; ++id) {
    if (!Particles().IsRegistered(id)) continue;
    SCOPED_TRACE(FormatToString("particle effect %d", id));
    SeedGameRand(id);
    AddMonster();
    Particles().SpawnEffect(kAccountId, id, player.m_pos, kMonsterId)->SetOrbCount(5);
    EXPECT_TRUE(Shows(150));
    EndAllEffects();
    ExpectNothingAmiss();
  }
}

TEST_F(EffectRun, SoDoTheParticleClassesWithoutAnId) {
  // The ticks reach the end of the pillars, and the second life of each star.
  constexpr std::pair<fx::EffectPtr (*)(), int> kRuns[] = {{fx::MakeMappillarEffect, 1010},
                                                           {fx::MakeRotateBgEffect, 110},
                                                           {fx::MakeStarEffect, 750},
                                                           {fx::MakeStormGustEffect, 20}};
  for (const auto& [make, ticks] : kRuns) {
    SCOPED_TRACE(ticks);
    SeedGameRand(1);
    fx::EffectPtr effect = make();
    effect->m_pos = World().m_player->m_pos;
    effect->Init();
    EXPECT_TRUE(Shows(ticks, [&] { return effect->Process(), effect->Render(), true; }));
    effect.reset();
    EXPECT_EQ(CEffectMemoryMgr::GetInstance()->CountLent(), 0);
    ExpectNothingAmiss();
  }
}

TEST_F(EffectRun, AnIllegalKindIsToldOnce) {
  constexpr int kIdleEffect = 105;
  CQrvEffect& effect = *World().m_player->LaunchEffect(kIdleEffect);
  effect.m_duration = 20;
  effect.LaunchEffectPrim(83, {});
  EXPECT_FALSE(Shows(10));
  ExpectNothingAmiss({"Illegal Effect PrimitiveId 83"});
}

TEST_F(EffectRun, AThrownPotionIsSeenWhateverItsKind) {
  for (int kind = 1; kind <= 6; ++kind) {
    CQrvEffect* potion = World().m_player->LaunchEffect(299);
    potion->SetValue(kind);
    potion->SetPoint(Mode().GetWorldPos(103, 92));
    EXPECT_TRUE(Shows(60)) << kind;
    EndAllEffects();
  }
}

// Their kinds work out width and orientation anew in each step, whatever the script has put there.
TEST_F(EffectRun, ThePondsWallsStandInACircleAndItsRingHasAWidth) {
  const CQrvEffect& effect = *World().m_player->LaunchEffect(48);
  Run(5);
  std::set<float> headings;
  for (const CEffectPrim* p : effect.m_primList) {
    if (p->m_kind == 15) headings.insert(p->m_angle);
  }
  EXPECT_EQ(headings.size(), 8u);
  const auto ring = std::ranges::find(effect.m_primList, 12, &CEffectPrim::m_kind);
  ASSERT_NE(ring, effect.m_primList.end());
  EXPECT_EQ((*ring)->m_size, 1.25f);
}

}  // namespace
