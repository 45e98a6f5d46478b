// The cell under the cursor, and the ways there: walking, following, a skill on the ground.
#include <algorithm>
#include <cstdlib>
#include <optional>

#include "actors/pc/player.h"
#include "base/clock.h"
#include "data/client_context.h"
#include "game/game_mode.h"
#include "game/input/companion_orders.h"
#include "game/input/controls.h"
#include "game/input/targets.h"
#include "render/renderer.h"
#include "world/path.h"
#include "world/ray_collector.h"
#include "world/view.h"
#include "world/world.h"

namespace {

void MarkCursorCell(const CGameMode& mode, Point cell) {
  if (!CClientContext::GetInstance().m_isCellOverlayOn) {
    g_cellMarks.isCursorHidden = 1;
    return;
  }
  const int type = mode.GetCellType(cell.x, cell.y);
  const std::uint32_t color = type == kWallCell ? 0xFEFF0000 : type == kCliffCell ? 0xFEFFFF00 : 0x6600FFAA;
  g_cellMarks = {cell.x, cell.y, color, type == kWallCell || type == kCliffCell};
}

bool IsWalkDue(const CGameMode& mode) {
  constexpr std::uint32_t kBetweenPresses = 225, kWhileHeld = 600;
  const std::uint32_t passed = ElapsedMs(mode.m_lastOrderTime);
  if (IsPrimaryPressed()) return GetSecondaryButton() != CMouseDevice::kHeld && passed > kBetweenPresses;
  return IsPrimaryHeld() && mode.m_walkRepeatAllowed && mode.GetPlayer().m_proceedType == kProceedNone &&
         passed > kWhileHeld;
}

// Who sits, or is in a chat room, only looks there.
void HeadFor(CGameMode& mode, Point cell, bool onlyTurns) {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  CPlayer& player = mode.GetPlayer();
  if (onlyTurns || windows.GetWindow(kWndChatRoom) || player.m_stateId == kStateSit) {
    player.SendMsg(nullptr, AM_TURN_TO_CELL, cell.x, cell.y);
  } else if (mode.IsWalkableTarget(cell.x, cell.y) || mode.FindNearestReachableCell(cell.x, cell.y)) {
    windows.DeleteWindow(kWndMenu);
    player.SendMsg(nullptr, AM_MOVE_ORDER, cell.x, cell.y);
  }
}

SubCell GetPlayerPlace(const CGameMode& mode) {
  return mode.GetCellAndSubCell(mode.GetPlayer().m_pos.x, mode.GetPlayer().m_pos.z);
}

std::optional<Point> FindFreeCellAround(const CGameMode& mode, Point middle) {
  constexpr Point kAround[] = {{0, 0}, {1, 0}, {1, 1}, {1, -1}, {-1, 0}, {-1, 1}, {-1, -1}, {0, 1}, {0, -1}};
  for (const Point step : kAround) {
    const Point cell{middle.x + step.x, middle.y + step.y};
    if (!mode.IsCellBlocked(cell.x, cell.y) && !mode.IsBlockedCell(cell.x, cell.y)) return cell;
  }
  return std::nullopt;
}

}  // namespace

Handled CGameMode::ProcessGroundClick(Handled handled) {
  Point cell{-1, -1};
  if (IsAimingAtActor(*this) || m_targetMode == kAimUnused || !PickGroundCell(cell.x, cell.y)) return handled;
  if (OrderCompanionsTo(*this, cell, handled) || handled == kMouseTaken) return handled;
  if (m_targetMode == kAimCell && IsPrimaryPressed()) {
    GetPlayer().SendMsg(nullptr, AM_ORDER_GROUND_SKILL, m_targetSkillId, cell.x, cell.y);
    GetPlayer().SendMsg(nullptr, AM_SET_SKILL_LEVEL, m_targetSkillLevel);
    return kMouseTaken;
  }
  if (IsCtrlHeld() || m_warpPending || m_dragInfo.kind != kDragNothing) return handled;
  MarkCursorCell(*this, cell);
  if (IsWalkDue(*this)) {
    m_lastOrderTime = NowMs();
    HeadFor(*this, cell, IsShiftHeld());
  }
  return handled;
}

void CGameMode::UpdateFollow() {
  constexpr std::uint32_t kBetweenSteps = 1001, kPatience = 10000;
  if (!g_following.targetId) return;
  if (!IsPrimaryIdle()) {
    g_following = {};
  } else if (const CGameActor* target = m_world->FindActorById(g_following.targetId)) {
    g_following.lossTime = 0;
    if (ElapsedMs(g_following.stepTime) < kBetweenSteps) return;
    g_following.stepTime = NowMs();
    HeadFor(*this, GetCellPos(target->m_pos.x, target->m_pos.z), false);
  } else if (g_following.lossTime == 0) {
    g_following.lossTime = NowMs();
  } else if (ElapsedMs(g_following.lossTime) >= kPatience) {
    g_following = {};
  }
}

bool CGameMode::PickGroundCell(int& x, int& y) const {
  const CMouseDevice& mouse = CMouseDevice::GetInstance();
  const Ray ray = CRenderer::GetInstance()->UnprojectRay(static_cast<float>(mouse.m_x), static_cast<float>(mouse.m_y),
                                                         m_view->m_eye, m_view->m_invViewMatrix);
  const C3dAttr& grid = *m_world->m_attr;
  CRayCollector crossed;
  crossed.Collect(ray, m_world->m_quadRoot);
  float nearest = C3dAttr::kMiss;
  for (const CQuadTreeNode* leaf : crossed.m_leaves) {
    const CellRect& cells = leaf->m_attrRect;
    for (int row = cells.z0; row <= cells.z1; ++row) {
      for (int column = cells.x0; column <= cells.x1; ++column) {
        const float distance = grid.GetCell(column, row) ? grid.RayTestCell(ray, column, row) : C3dAttr::kMiss;
        if (distance < nearest) {
          nearest = distance;
          x = column;
          y = row;
        }
      }
    }
  }
  return nearest < C3dAttr::kMiss;
}

int CGameMode::GetCellType(int x, int y) const {
  const AttrCell* cell = m_world->m_attr->GetCell(x, y);
  return cell ? cell->type : kWallCell;
}

bool CGameMode::IsCellBlocked(int x, int y) const {
  const int type = GetCellType(x, y);
  return type == kWallCell || type == kCliffCell;
}

bool CGameMode::IsWalkableTarget(int x, int y) const {
  const CPlayer& player = GetPlayer();
  if (IsCellBlocked(x, y) || (x == player.m_reqMoveX && y == player.m_reqMoveY)) return false;
  return CanWalkTo(GetPlayerPlace(*this), {x, y}) && !IsBlockedCell(x, y);
}

// Goes along the line back to the player, a row or a column at a time.
bool CGameMode::FindNearestReachableCell(int& x, int& y) const {
  const SubCell player = GetPlayerPlace(*this);
  const int dx = player.x - x, dy = player.y - y, steps = std::max(std::abs(dx), std::abs(dy));
  for (int i = 0; i < steps; ++i) {
    const std::optional<Point> free = FindFreeCellAround(*this, {x + i * dx / steps, y + i * dy / steps});
    if (!free) continue;
    if (!CanWalkTo(player, *free)) return false;
    x = free->x;
    y = free->y;
    return true;
  }
  return false;
}

bool CGameMode::CanWalkTo(const SubCell& from, Point to) const {
  constexpr int kAnySpeed = 150;
  CPathInfo path;
  return CPathPlanner::GetInstance().FindPath(NowMs(), from.x, from.y, from.subX, from.subY, to.x, to.y, kAnySpeed,
                                              path);
}
