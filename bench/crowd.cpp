// The running game with a crowd on the village square. Packets go straight to the dispatcher, the clock moves only
// with the frames, and a frame is queued but not rasterised.
#include <algorithm>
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
#include "render/renderer.h"
#include "sample/texts/item_catalog.h"
#include "sample/village/places.h"
#include "startup.h"
#include "tests/game/server_packet.h"
#include "ui/window_mgr.h"
#include "world/world.h"

namespace {

constexpr int kFrameMs = 16, kFramesOfRound = 60;
constexpr std::uint32_t kFirstOfCrowd = 3000000;

class CrowdedGame : public CGameMode {
 public:
  void Fill(int count) {
    if (cells_.empty()) FindCells();
    for (; size_ < count; ++size_) {
      const Point cell = GetCell(size_);
      ServerPacket standing(0x0857);
      standing.U32(5, kFirstOfCrowd + size_).U16(9, 150).U16(19, 1 + size_ % 6).U16(21, 1 + size_ % 4);
      standing.U32(23, goods::kPracticeSword)
          .U16(25, goods::kWoodenShield)
          .U16(29, 1)
          .U8(54, size_ % 2)
          .Span(55, EncodeMovePos(cell.x, cell.y, size_ % 8));
      Take(standing);
    }
  }

  // Two cells along, or back.
  Bytes MakeMove(int index, bool isBack) const {
    const Point cell = GetCell(index);
    const MovePos way{cell.x + 2 * isBack, cell.y, cell.x + 2 * !isBack, cell.y, 8, 8};
    const std::uint32_t now = CClientContext::GetInstance().GetServerTime();
    return ServerPacket(0x0086).U32(2, kFirstOfCrowd + index).Span(6, EncodeMoveData(way)).U32(12, now);
  }

  Bytes MakeBlow(int index) const {
    ServerPacket blow(0x02E1);
    return blow.U32(2, kFirstOfCrowd + index).U32(6, kFirstOfCrowd + (index + 1) % size_).U32(22, 123).U16(26, 1);
  }

  void Take(const Bytes& packet) { DispatchPacket(Packet(packet)); }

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
          const std::uint32_t bearer = kFirstOfCrowd + launched_ % size_;
          packets.push_back(ServerPacket(0x01F3).U32(2, bearer).U32(6, kEffects[launched_ % std::size(kEffects)]));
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

  // Everybody is there, and has been sent on a way.
  bool HasEverybodyWalked() const {
    for (int i = 0; i < size_; ++i) {
      const CGameActor* actor = m_world->FindActorById(kFirstOfCrowd + i);
      if (!actor || actor->m_path.GetEndTime() == 0) return false;
    }
    return m_loopCond;
  }

 private:
  void PresentFrame() override {
    CRenderer::GetInstance()->ResetDrawLists();
    ++CRenderer::GetInstance()->m_frameCount;
  }

  void FindCells() {
    constexpr int kReach = 8;
    for (int y = places::kStart.y - kReach; y <= places::kStart.y + kReach; ++y) {
      for (int x = places::kStart.x - kReach; x <= places::kStart.x + kReach; ++x) {
        if (IsWalkableTarget(x, y) && IsWalkableTarget(x + 2, y)) cells_.push_back({x, y});
      }
    }
  }

  Point GetCell(int index) const { return cells_.at(index * 37 % cells_.size()); }

  int CountEffects() const {
    int count = 0;
    for (const CGameActor* actor : m_world->m_actors) count += static_cast<int>(actor->m_effectList.size());
    return count;
  }

  std::vector<Point> cells_;
  int size_ = 0, launched_ = 0;
};

double PlayApart(double (*measure)(CrowdedGame&)) {
  const std::filesystem::path folder = MakeSampleFolder();
  const double ratio = RunApart([&](const Report& report) {
    MoveInto(folder, report);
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
    modes.SetMaker(kGameMode, [] { return std::make_unique<CrowdedGame>(); });
    modes.EnterMode(kGameMode, context.m_mapName + ".rsw");
    auto& game = static_cast<CrowdedGame&>(*GetGameMode());
    const double measured = measure(game);
    if (game.HasEverybodyWalked()) report(measured);
  });
  std::filesystem::remove_all(folder);
  return ratio;
}

}  // namespace

double StepSiege() {
  return PlayApart([](CrowdedGame& game) {
    constexpr double kQuarterTick = 0.004;
    game.Fill(300);
    return game.TimeFrame(true, 100) / kQuarterTick;
  });
}

double StepLargeCrowd() {
  return PlayApart([](CrowdedGame& game) {
    const double empty = game.TimeFrame();
    const auto timeEach = [&](int count) { return game.Fill(count), (game.TimeFrame() - empty) / count; };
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
        effects.push_back(
            game.m_world->FindActorById(kFirstOfCrowd + effects.size() % 40)->LaunchEffect(kRisingSparks));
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
    const double bare = game.TimeFrame();
    for (const int id : {kWndItem, kWndEquip, kWndStatus, kWndNewSkillList, kWndDetailLevel, kWndMessengerGroup,
                         kWndEmotion, kWndNavigation, kWndNewQuest, kWndOption}) {
      UIWindowMgr::GetInstance().MakeWindow(id);
      if (!UIWindowMgr::GetInstance().GetWindow(id)) return kFailed;
    }
    return game.TimeFrame() / bare;
  });
}
