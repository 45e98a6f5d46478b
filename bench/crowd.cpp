// The running game with a crowd on the village square. Packets go straight to the dispatcher, the clock moves only
// with the frames, and a frame that is timed is queued but not rasterised.
#include <epoxy/gl.h>

#include <algorithm>
#include <cstdlib>
#include <ctime>
#include <string>
#include <vector>

#include "actors/game_actor.h"
#include "base/clock.h"
#include "bench/apart.h"
#include "bench/compare.h"
#include "bench/rows.h"
#include "data/client_context.h"
#include "effects/qrv_effect.h"
#include "game/game_mode.h"
#include "net/packed_pos.h"
#include "render/draw_lists.h"
#include "render/renderer.h"
#include "sample/texts/item_catalog.h"
#include "sample/village/places.h"
#include "startup.h"
#include "tests/game/server_packet.h"
#include "ui/window.h"
#include "ui/window_mgr.h"
#include "world/world.h"

namespace {

constexpr int kFrameMs = 16, kFramesOfRound = 60;
constexpr std::uint32_t kFirstOfCrowd = 3000000;

double GetThreadSeconds() {
  constexpr double kNanosecond = 1e-9;
  timespec used{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &used);
  return static_cast<double>(used.tv_sec) + static_cast<double>(used.tv_nsec) * kNanosecond;
}

class CrowdedGame : public CGameMode {
 public:
  // Each map has other people.
  explicit CrowdedGame(int mapsBefore) : firstId_(kFirstOfCrowd + 10000 * mapsBefore) {}

  static CrowdedGame& Get() { return static_cast<CrowdedGame&>(*GetGameMode()); }
  std::uint32_t GetId(std::size_t index) const { return firstId_ + static_cast<std::uint32_t>(index); }

  // Of all jobs and both sexes, each with his own weapon, hair and hat.
  void Fill(int count) {
    constexpr int kWeapons[] = {goods::kFruitKnife, goods::kPracticeSword, goods::kElmStaff,  goods::kHuntersBow,
                                goods::kMallet,     goods::kHatchet,       goods::kFruitKnife};
    if (cells_.empty()) FindCells();
    for (; size_ < count; ++size_) {
      const Point cell = GetCell(size_);
      const int job = size_ % std::size(kWeapons);
      ServerPacket standing(0x0857);
      standing.U32(5, GetId(size_)).U16(9, 150).U16(19, job).U16(21, 1 + size_ % 3);
      standing.U16(23, kWeapons[job])
          .U16(25, goods::kWoodenShield)
          .U16(29, size_ / 2 % 3)
          .U16(33, size_ / 3 % 8)
          .U8(54, size_ / 7 % 2)
          .Span(55, EncodeMovePos(cell.x, cell.y, size_ % 8));
      Take(standing);
    }
  }

  // Two cells along, or back.
  Bytes MakeMove(int index, bool isBack) const {
    const Point cell = GetCell(index);
    const MovePos way{cell.x + 2 * isBack, cell.y, cell.x + 2 * !isBack, cell.y, 8, 8};
    const std::uint32_t now = CClientContext::GetInstance().GetServerTime();
    return ServerPacket(0x0086).U32(2, GetId(index)).Span(6, EncodeMoveData(way)).U32(12, now);
  }

  Bytes MakeBlow(int index) const {
    ServerPacket blow(0x02E1);
    return blow.U32(2, GetId(index)).U32(6, GetId((index + 1) % size_)).U32(22, 123).U16(26, 1);
  }

  void Take(const Bytes& packet) { DispatchPacket(Packet(packet)); }

  void RunFrame() {
    FreezeClock(NowMs() + kFrameMs, true);
    if (BeginFrame()) OnUpdate();
  }

  // The mean frame of the best round, in which everybody walks once and may strike once.
  double TimeFrame(bool isFighting = false, int leastEffects = 0) {
    constexpr int kRounds = 8, kEffects[] = {37, 42, 312};
    double best = 1e9;
    for (int round = 0; round < kRounds; ++round) {
      double seconds = 0;
      for (int frame = 0; frame < kFramesOfRound; ++frame) {
        std::vector<Bytes> packets;
        for (int i = frame; i < size_; i += kFramesOfRound) {
          packets.push_back(MakeMove(i, round % 2));
          if (isFighting) packets.push_back(MakeBlow((i + kFramesOfRound / 2) % size_));
        }
        for (int i = CountEffects(); i < leastEffects; ++i, ++launched_) {
          packets.push_back(MakeEffect(launched_, kEffects[launched_ % std::size(kEffects)]));
        }
        FreezeClock(NowMs() + kFrameMs, true);
        seconds += SecondsOf([&] {
          for (const Bytes& packet : packets) Take(packet);
          if (BeginFrame()) OnUpdate();
        });
      }
      if (round >= kRounds / 2) best = std::min(best, seconds / kFramesOfRound);  // by then the numbers have piled up
    }
    return best;
  }

  // The main thread's processor time for a frame that is drawn, the mean of many, while everybody walks.
  double TimeDrawnFrame() {
    constexpr int kFrames = 200;
    isRasterising_ = true;
    const double start = GetThreadSeconds();
    for (int frame = 0; frame < kFrames; ++frame) {
      const bool isBack = frame / kFramesOfRound % 2;
      for (int i = frame % kFramesOfRound; i < size_; i += kFramesOfRound) Take(MakeMove(i, isBack));
      RunFrame();
    }
    const double seconds = GetThreadSeconds() - start;
    isRasterising_ = false;
    return seconds / kFrames;
  }

  double TimeMove() {
    constexpr int kMoves = 2000, kTurns = 50;
    std::vector<Bytes> packets;
    for (int i = 0; i < kMoves; ++i) packets.push_back(MakeMove(i % size_, false));
    const auto take = [&] {
      for (const Bytes& packet : packets) Take(packet);
    };
    double best = 1e9;
    for (int turn = 0; turn < kTurns; ++turn) best = std::min(best, SecondsOf(take));
    return best;
  }

  // A second of fighting under so many effects, each of another id; now and then a frame is drawn.
  void Brawl(int firstEffect, int effects) {
    constexpr int kDrawnEvery = 30;
    for (int frame = 0; frame < kFramesOfRound; ++frame) {
      for (int i = frame; i < size_; i += kFramesOfRound) {
        Take(MakeMove(i, false));
        Take(MakeBlow(i));
      }
      if (frame < effects) Take(MakeEffect(frame, firstEffect + frame));
      isRasterising_ = frame % kDrawnEvery == kDrawnEvery - 1;
      RunFrame();
    }
  }

  // Everybody is there, has been sent on a way, and is drawn.
  bool IsAlive() {
    static int faces;
    faces = 0;
    g_queueHook = [](const RPFace&) { ++faces; };
    RunFrame();
    g_queueHook = nullptr;
    return HasEverybodyWalked() && faces > 2 * size_;
  }

  int CountEffects() const {
    int count = 0;
    for (const CGameActor* actor : m_world->m_actors) count += static_cast<int>(actor->m_effectList.size());
    return count;
  }

 private:
  Bytes MakeEffect(int index, int effect) const {
    return ServerPacket(0x01F3).U32(2, GetId(index % size_)).U32(6, effect);
  }

  bool HasEverybodyWalked() const {
    for (int i = 0; i < size_; ++i) {
      const CGameActor* actor = m_world->FindActorById(GetId(i));
      if (!actor || actor->m_path.GetEndTime() == 0) return false;
    }
    return m_loopCond;
  }

  void PresentFrame() override {
    if (isRasterising_) {
      CGameMode::PresentFrame();
      glFinish();  // frames that pile up hold memory
      return;
    }
    CRenderer::GetInstance()->ResetDrawLists();
    ++CRenderer::GetInstance()->m_frameCount;
  }

  void FindCells() {
    constexpr int kReach = 8;
    const Point middle = GetPlayerCellPos();
    for (int y = middle.y - kReach; y <= middle.y + kReach; ++y) {
      for (int x = middle.x - kReach; x <= middle.x + kReach; ++x) {
        if (IsWalkableTarget(x, y) && IsWalkableTarget(x + 2, y)) cells_.push_back({x, y});
      }
    }
  }

  Point GetCell(int index) const { return cells_.at(index * 37 % cells_.size()); }

  const std::uint32_t firstId_;
  std::vector<Point> cells_;
  int size_ = 0, launched_ = 0;
  bool isRasterising_ = false;
};

double PlayApart(double (*measure)(CrowdedGame&), const char* rasteriserThreads = nullptr) {
  const std::filesystem::path& folder = GetSampleFolder();
  return RunApart([&](const Report& report) {
    MoveInto(folder, report);
    if (rasteriserThreads) setenv("LP_NUM_THREADS", rasteriserThreads, 1);
    FreezeClock(0x01000000, true);
    if (StartClient("")) return;
    CClientContext& context = CClientContext::GetInstance();
    context.m_accountId = kFirstOfCrowd - 1;
    context.SetCharName("Wren");
    context.SetJob(0);
    context.m_headStyle = 1;
    context.m_mapName = places::kVillage;
    context.SetPlayerPosition(places::kStart.x, places::kStart.y, 0);
    context.SetServerTime(NowMs());
    CModeController& modes = CModeController::GetInstance();
    modes.SetMaker(kGameMode, [maps = 0]() mutable { return std::make_unique<CrowdedGame>(maps++); });
    modes.EnterMode(kGameMode, context.m_mapName + ".rsw");
    const double measured = measure(CrowdedGame::Get());
    if (CrowdedGame::Get().IsAlive()) report(measured);
  });
}

}  // namespace

double StepSiege() {
  return PlayApart([](CrowdedGame& game) {
    constexpr double kQuarterTick = 0.004;
    game.Fill(300);
    const double seconds = game.TimeFrame(true, 100);
    return game.CountEffects() >= 90 ? seconds / kQuarterTick : kFailed;  // some end with each frame
  });
}

// With as few rasteriser threads as a small machine has, where the driver's memory once went back with each frame.
double DrawOnlookers() {
  constexpr const char* kRasteriserThreads = "2";
  return PlayApart(
      [](CrowdedGame& game) {
        const double empty = game.TimeDrawnFrame();
        game.Fill(300);
        return game.TimeDrawnFrame() / empty;
      },
      kRasteriserThreads);
}

double StepLargeCrowd() {
  return PlayApart([](CrowdedGame& game) {
    const double empty = game.TimeFrame();
    const auto timeEach = [&](int count) {
      game.Fill(count);
      return (game.TimeFrame() - empty) / count;
    };
    const double amongFew = timeEach(200);
    return timeEach(2000) / amongFew;
  });
}

double MoveInLargeCrowd() {
  return PlayApart([](CrowdedGame& game) {
    game.Fill(20);
    const double amongFew = game.TimeMove();
    game.Fill(2000);
    return game.TimeMove() / amongFew;
  });
}

// Each of these effects keeps 25 short-lived sparks in the air.
double StepManyPrimitives() {
  return PlayApart([](CrowdedGame& game) {
    constexpr int kRisingSparks = 456;
    game.Fill(40);
    const double empty = game.TimeFrame();
    std::vector<CQrvEffect*> effects;
    const auto timeEach = [&](std::size_t count) {
      while (effects.size() < count) {
        effects.push_back(game.m_world->FindActorById(game.GetId(effects.size() % 40))->LaunchEffect(kRisingSparks));
        effects.back()->m_duration = 100000;
      }
      const double seconds = game.TimeFrame() - empty;
      std::size_t primitives = 0;
      for (const CQrvEffect* effect : effects) primitives += effect->m_primList.size();
      return primitives >= 25 * count ? seconds / primitives : 0;
    };
    const double amongFew = timeEach(40), amongMany = timeEach(400);
    return amongFew > 0 && amongMany > 0 ? amongMany / amongFew : kFailed;
  });
}

double KeepWindowsOpen() {
  return PlayApart([](CrowdedGame& game) {
    constexpr int kTurns = 10;
    constexpr int kOpened[] = {kWndItem,           kWndEquip,   kWndStatus,     kWndNewSkillList, kWndDetailLevel,
                               kWndMessengerGroup, kWndEmotion, kWndNavigation, kWndNewQuest,     kWndOption};
    UIWindowMgr& windows = UIWindowMgr::GetInstance();
    const auto isShown = [&](int id) { return windows.GetWindow(id) && windows.GetWindow(id)->m_show; };
    double bare = 1e9, full = 1e9;
    for (int turn = 0; turn < kTurns; ++turn) {
      windows.FocusChatEdit();
      bare = std::min(bare, game.TimeFrame());
      if (std::ranges::any_of(kOpened, isShown)) return kFailed;
      for (const int id : kOpened) windows.MakeWindow(id);
      full = std::min(full, game.TimeFrame());
      if (!std::ranges::all_of(kOpened, isShown)) return kFailed;
      for (const int id : kOpened) windows.DeleteWindow(id);
    }
    return full / bare;
  });
}

// To the meadow and back, a minute on each map. The effects come round with every tenth change, so that both figures
// are taken in the same scene.
double ChangeMaps() {
  return PlayApart([](CrowdedGame&) {
    constexpr int kFew = 10, kMany = 60, kCrowd = 100, kFirstEffect = 250, kEffects = 50, kStayMs = 60000;
    CModeController& modes = CModeController::GetInstance();
    double afterFew = 0;
    for (int change = 1; change <= kMany; ++change) {
      const std::string map(change % 2 ? places::kMeadow : places::kVillage);
      const places::Cell cell = change % 2 ? places::kSouthGate.arrival : places::kStart;
      FreezeClock(NowMs() + kStayMs, true);
      CrowdedGame::Get().Take(ServerPacket(0x0091).Text(2, map + ".gat").U16(18, cell.x).U16(20, cell.y));
      modes.LeaveMode();
      modes.EnterNextMode();
      CrowdedGame& game = CrowdedGame::Get();
      if (game.m_rswName != map + ".rsw" || !game.HasPlayer()) return kFailed;
      game.Fill(kCrowd);
      game.Brawl(kFirstEffect + change % kFew * kEffects, kEffects);
      if (!game.IsAlive() || game.CountEffects() == 0) return kFailed;
      if (change == kFew) afterFew = GetResidentMegabytes();
    }
    return GetResidentMegabytes() / afterFew;
  });
}
