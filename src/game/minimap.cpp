#include "game/minimap.h"

#include <algorithm>
#include <numbers>

#include "actors/pc/player.h"
#include "base/clock.h"
#include "base/text.h"
#include "data/client_context.h"
#include "data/tables/town_info_mgr.h"
#include "game/game_mode.h"
#include "render/renderer.h"
#include "render/texture_mgr.h"
#include "ui/control_id.h"
#include "ui/window_mgr.h"
#include "world/world.h"

namespace {

constexpr int kMinimapSize = 128, kMinimapMargin = 16;
constexpr float kMinimapDepth = 0.0998f;
constexpr Argb kMinimapWhite(0xFFFFFFFF);

enum EdgeArrow { kNoArrow, kArrowLeft, kArrowRight, kArrowUp, kArrowDown };

Rect GetMinimapRect() {
  const int right = CRenderer::GetInstance()->m_width - kMinimapMargin;
  return {right - kMinimapSize, kMinimapMargin, right, kMinimapMargin + kMinimapSize};
}

CTexture* GetMinimapTexture(const std::string& name) {
  return name.empty() ? nullptr : CTextureMgr::GetInstance().GetTexture(name, false, true);
}

// In cells. A map whose grid could not be read has none; it still has its picture.
Vec2 GetGridSize(const C3dAttr& grid) {
  return {static_cast<float>(std::max(grid.m_width, 1)), static_cast<float>(std::max(grid.m_height, 1))};
}

// Around the player, as far as the picture reaches.
MinimapView GetMinimapView(const CGameMode& mode) {
  const auto [width, height] = GetGridSize(*mode.m_world->m_attr);
  const Point cell = mode.GetPlayerCellPos();
  const float u = static_cast<float>(cell.x) / width;
  const float v = (height - static_cast<float>(cell.y)) / height;
  const float span = std::min(1 / UIWindowMgr::GetInstance().m_minimapZoom, 1.0f);
  const float uMin = std::clamp(u - span / 2, 0.0f, 1 - span), vMin = std::clamp(v - span / 2, 0.0f, 1 - span);
  return {uMin, vMin, uMin + span, vMin + span};
}

// The map lies in the middle of its square picture.
Vec2 GetMarkPos(const MinimapMark& mark, const C3dAttr& grid) {
  constexpr float kSide = kMinimapSize;
  const auto [width, height] = GetGridSize(grid);
  const float scale = kSide / std::max(width, height);
  const float x = (kSide - width * scale) / 2 + static_cast<float>(mark.x) * scale;
  const float y = (kSide - height * scale) / 2 + (height - static_cast<float>(mark.y)) * scale;
  const Rect square = GetMinimapRect();
  const MinimapView& view = mark.view;
  return {static_cast<float>(square.left) + (x - view.uMin * kSide) / (view.uMax - view.uMin),
          static_cast<float>(square.top) + (y - view.vMin * kSide) / (view.vMax - view.vMin)};
}

// Tells where the mark was.
EdgeArrow PullInside(Vec2& at, int size) {
  const Rect square = GetMinimapRect();
  const auto pull = [size](float& value, int low, int high, EdgeArrow below, EdgeArrow above) {
    const float before = value;
    value = std::clamp(value, static_cast<float>(low + size), static_cast<float>(high - size));
    return before < value ? below : before > value ? above : kNoArrow;
  };
  const EdgeArrow sideways = pull(at.x, square.left, square.right, kArrowLeft, kArrowRight);
  const EdgeArrow upright = pull(at.y, square.top, square.bottom, kArrowUp, kArrowDown);
  return sideways != kNoArrow ? sideways : upright;
}

}  // namespace

std::optional<Point> PickMinimapCell(const CGameMode& mode, Point place) {
  const C3dAttr& grid = *mode.m_world->m_attr;
  const MinimapView view = GetMinimapView(mode);
  const Vec2 first = GetMarkPos({.view = view, .texture{}, .color{}}, grid);
  const Vec2 last = GetMarkPos({.view = view, .x = grid.m_width, .y = grid.m_height, .texture{}, .color{}}, grid);
  const float x = (static_cast<float>(place.x) - first.x) / (last.x - first.x);
  const float y = (static_cast<float>(place.y) - first.y) / (last.y - first.y);
  if (!GetMinimapRect().Contains(place.x, place.y) || !(x >= 0 && x < 1 && y >= 0 && y < 1)) return std::nullopt;
  return Point{static_cast<int>(x * static_cast<float>(grid.m_width)),
               static_cast<int>(y * static_cast<float>(grid.m_height))};
}

void CGameMode::DrawMinimapMarks() {
  const UIWindowMgr& windows = UIWindowMgr::GetInstance();
  if (!windows.GetWindow(kWndMinimapZoom)) return;
  const Point cell = GetPlayerCellPos();
  const MinimapView view = GetMinimapView(*this);
  DrawTexture(GetMinimapRect(), 0, kMinimapDepth, Argb(windows.m_minimapArgb), GetMinimapTexture(m_minimapBmpName),
              view.uMin, view.vMin, view.uMax, view.vMax);

  DrawMinimapMark(
      {view, cell.x, cell.y, 5, "유저인터페이스\\map\\map_arrow.bmp", MinimapMark::kPlayerArrow, kMinimapWhite});
  if (m_bossMarkShown) {
    DrawMinimapMark(
        {view, m_bossCellX, m_bossCellY, 6, "유저인터페이스\\map\\bossmonster.bmp", MinimapMark::kBoss, {}, true});
  }
  for (std::uint32_t i = 0; windows.m_isTownInfoOn; ++i) {
    const TOWN_INFO place = CTownInfoMgr::GetInstance()->GetTownInfo(m_rswName, static_cast<int>(i));
    if (place.m_x < 0) break;
    DrawMinimapMark({view, place.m_x, place.m_y, 6, "", MinimapMark::kTownPlace, Argb(i), true});
  }
  DrawMinimapIcons(view);
  DrawCompassMarks(view);
}

void CGameMode::DrawMinimapIcons(const MinimapView& view) {
  for (const auto& [id, member] : m_partyMarks) {
    DrawMinimapMark({view, member.cell.x, member.cell.y, 2, "", MinimapMark::kSquare, member.color});
  }
  for (const auto& [id, member] : m_guildMarks) {
    if (m_partyMarks.contains(id)) continue;
    DrawMinimapMark({view, member.cell.x, member.cell.y, 2, "", MinimapMark::kTriangle, member.color});
  }
  for (const auto& [id, quest] : m_questMarks) {
    if (quest.kind == 0) continue;
    const std::string icon = FormatToString("유저인터페이스\\basic_interface\\quest_%d.bmp", quest.kind);
    DrawMinimapMark({view, quest.cell.x, quest.cell.y, 4, icon, MinimapMark::kPicture, {}, true});
  }
  const CClientContext::StoreSearch& stall = CClientContext::GetInstance().m_storeSearch;
  DrawMinimapMark({view,
                   stall.x,
                   stall.y,
                   4,
                   "유저인터페이스\\basic_interface\\search_store.bmp",
                   MinimapMark::kPicture,
                   {},
                   true});
}

void CGameMode::DrawCompassMarks(const MinimapView& view) {
  constexpr std::uint32_t kPassingMarkTime = 15000, kBlinkTime = 1000;
  std::erase_if(m_compassMarks, [](const std::pair<const int, CompassMark>& entry) {
    return entry.second.kind == 0 && ElapsedMs(entry.second.time) > kPassingMarkTime;
  });
  for (const auto& [number, mark] : m_compassMarks) {
    if (ElapsedMs(mark.time) % kBlinkTime >= kBlinkTime / 2) continue;
    DrawMinimapMark({view, mark.cell.x, mark.cell.y, 1, "", MinimapMark::kCross, mark.color});
  }
}

void CGameMode::RemoveCompassMark(int number) { m_compassMarks.erase(number); }

void CGameMode::DrawMinimapMark(const MinimapMark& mark) {
  if (mark.x < 0 || mark.y < 0) return;
  Vec2 at = GetMarkPos(mark, *m_world->m_attr);
  const EdgeArrow arrow = PullInside(at, mark.size);
  if (arrow != kNoArrow && !mark.keepsToEdge) return;
  const std::string texture = arrow == kNoArrow || mark.kind == MinimapMark::kBoss
                                  ? mark.texture
                                  : FormatToString("유저인터페이스\\basic_interface\\quest_arrow%d.bmp", int{arrow});
  const int x = static_cast<int>(at.x), y = static_cast<int>(at.y), r = mark.size;
  const Rect rect{x - r, y - r, x + r, y + r};
  const auto fill = [this](const Rect& area, Argb color) {
    DrawTexture(area, 0, kMinimapDepth, color, nullptr, 0, 0, 1, 1);
  };
  const auto paint = [&](const Rect& area, Argb color, int angle = 0) {
    DrawTexture(area, angle, kMinimapDepth, color, GetMinimapTexture(texture), 0, 0, 1, 1);
  };
  switch (mark.kind) {
    case MinimapMark::kPicture:
    case MinimapMark::kBoss:
      paint(rect, kMinimapWhite);
      break;
    case MinimapMark::kTriangle:
      DrawMinimapTriangle(x, y, r + 1, Argb(0xAAFFFFFF));
      DrawMinimapTriangle(x, y, r, mark.color);
      break;
    case MinimapMark::kSquare:
      fill({rect.left - 1, rect.top - 1, rect.right + 1, rect.bottom + 1}, Argb(0x99FFFFFF));
      fill(rect, mark.color);
      break;
    case MinimapMark::kCross:
      fill({x - 4 * r, rect.top, x + 4 * r, rect.bottom}, mark.color);
      fill({rect.left, y - 4 * r, rect.right, y + 4 * r}, mark.color);
      break;
    case MinimapMark::kPlayerArrow: {
      const int angle = static_cast<int>(180 - GetPlayer().m_roty);
      paint({rect.left - 2, rect.top - 2, rect.right + 2, rect.bottom + 4}, Argb(0x77333333), angle);
      paint(rect, mark.color, angle);
      break;
    }
    case MinimapMark::kTownPlace:
      UIWindowMgr::GetInstance().Tell(kWndMinimapZoom, UM_COMMAND,
                                      texture.empty() ? kCmdTownPlace : kCmdTownPlaceBeyond, mark.color.value,
                                      rect.left, rect.top);
      if (!texture.empty()) paint(rect, kMinimapWhite);
      break;
  }
}

void CGameMode::DrawMinimapTriangle(int x, int y, int size, Argb color) {
  constexpr float kDepth = 0.0999f;
  const auto c = static_cast<float>(size), halfBase = std::numbers::sqrt3_v<float> * c;
  const Vec2 corners[] = {{0, -2 * c}, {-halfBase, c}, {halfBase, c}, {halfBase, c}};
  CRenderer& screen = *CRenderer::GetInstance();
  RPQuad* quad = screen.BorrowQuadRP();
  for (int i = 0; i < 4; ++i) {
    quad->SetVertexPosition(i, static_cast<float>(x) + corners[i].x, static_cast<float>(y) + corners[i].y,
                            CalcZBufferDepth(kDepth), kDepth);
    quad->quad[i].color = color.value;
  }
  screen.AddRP(quad, kRenderScreen);
}
