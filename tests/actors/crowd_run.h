#pragma once

#include <algorithm>

#include "actors/pc/player.h"
#include "effects/qrv_effect.h"
#include "game/game_run.h"
#include "net/packed_pos.h"
#include "world/world.h"

// The running game, and a server that sends others into it.
class CrowdRun : public GameRun {
 protected:
  static constexpr int kNpcType = 6;

  static CWorld& World() { return *Mode().m_world; }
  static CGameActor* Find(std::uint32_t id) { return World().FindActorById(id); }
  static std::pair<int, int> CellOf(const CRenderObject& object) {
    const Point cell = Mode().GetCellPos(object.m_pos.x, object.m_pos.z);
    return {cell.x, cell.y};
  }

  template <class T>
  static std::vector<T*> ObjectsOf() {
    std::vector<T*> found;
    for (const auto& object : World().m_objects) {
      if (T* one = dynamic_cast<T*>(object.get())) found.push_back(one);
    }
    return found;
  }
  static int CountEffects(const CAbleToMakeEffect& owner, int effectId) {
    return static_cast<int>(std::ranges::count(owner.m_effectList, effectId, &CQrvEffect::m_effectId));
  }

  static ServerPacket Standing(std::uint32_t id, int type, int job, int x = 102, int y = 92) {
    return ServerPacket(0x0857).U8(4, type).U32(5, id).U16(9, 150).U16(19, job).Span(55, EncodeMovePos(x, y, 0));
  }
  CGameActor& Bring(std::uint32_t id, int type, int job, int x = 102, int y = 92) {
    Receive(Standing(id, type, job, x, y));
    return *Find(id);
  }
  void Remove(std::uint32_t id, int reason) { Receive(ServerPacket(0x0080).U32(2, id).U8(6, reason)); }
};
