// Kinds that live in pixels, around their master's point of the screen.
#include "app/playback.h"
#include "data/client_context.h"
#include "effects/kinds/families.h"
#include "effects/kinds/kind_table.h"
#include "replay/replay_mgr.h"
#include "windows/hud/cooltimer_mgr.h"

namespace fx {
namespace {

Vec3 GetScreenBase(const CEffectPrim& p) {
  return {p.m_master->m_screenPos.x + p.m_centerOffset.x, p.m_master->m_screenPos.y + p.m_centerOffset.y, p.m_pos.z};
}

int GetSecondsLeft(int timerKey) {
  constexpr int kLong = 999;
  const CoolTimer* timer = CCooltimerMgr::GetInstance()->FindTimer(timerKey);
  const std::uint32_t end = timer ? timer->GetEnd() : 0, now = GameNow();
  if (end == 0 || end == ActiveStatus::kForever) return kLong;
  if (g_isReplayPlayback) return static_cast<std::int32_t>(end - now) / 1000;
  return end > now ? end / 1000 - now / 1000 : kLong;
}

bool StepDriftingPicture(CEffectPrim& p) {
  if (PrimBand& b = p.m_band[0]; b.m_state == kStatusIconState) b.m_frame = GetSecondsLeft(b.m_startAngle);
  if (p.m_frame == p.m_changeFrame) TakeChangeValues(p);
  p.m_pos = p.m_flags & kPictureFixedPlace ? p.m_centerOffset : GetScreenBase(p);
  p.m_speed += p.m_speedAccel;
  if (p.m_flags & kPictureStopsGrowing && p.m_frame >= p.m_interval) {
    p.m_widthSpeed = p.m_widthAccel = p.m_heightSpeed = p.m_heightAccel = 0;
  }
  p.TurnAlphaAtLimits();
  Accelerate(p.m_roll, p.m_rollSpeed, p.m_rollAccel);
  Accelerate(p.m_width, p.m_widthSpeed, p.m_widthAccel);
  Accelerate(p.m_height, p.m_heightSpeed, p.m_heightAccel);
  p.m_offset.x += Sin(p.m_angle) * p.m_speed;
  p.m_offset.y -= Cos(p.m_angle) * p.m_speed;
  DriftColor(p);
  p.m_pos.x += p.m_offset.x;
  p.m_pos.y += p.m_offset.y;
  if (p.m_flags & kPictureMeanders && Every(p.m_frame, p.m_interval)) {
    p.m_angle += Rand(16) - 8;
    p.m_interval = Rand(10) + 10;
  }
  p.UpdateAlpha();
  return p.AdvanceTexFrame();
}

void DrawKite(CEffectPrim& p, PrimPen& pen) {
  const float w = p.m_width / 2, h = p.m_height / 2, k = h / 1.2f;
  const auto corner = [&](float x, float y, std::uint32_t argb, float u, float v) {
    return PrimPen::OnScreen(p.m_pos.x + x * Cos(p.m_roll) - y * Sin(p.m_roll),
                             p.m_pos.y + x * Sin(p.m_roll) + y * Cos(p.m_roll), argb, u, v);
  };
  const TLVertex foot = corner(0, h, 0xFFFFFFFF, 0.5f, 1), head = corner(0, -h, p.m_argb, 0.5f, 0);
  pen.AddScreenFace(corner(-w, k - h, p.m_argb, 0, 0.5f), foot, head, p.GetTexture(p.m_curMotion));
  pen.AddScreenFace(corner(w, h - k, p.m_argb, 1, 0.5f), foot, head, p.GetTexture(p.m_curMotion));
}

bool StepOrbitingPicture(CEffectPrim& p) {
  p.m_center = GetScreenBase(p);
  Accelerate(p.m_radius, p.m_radiusSpeed, p.m_radiusAccel);
  Accelerate(p.m_angle, p.m_angleSpeed, p.m_angleAccel);
  Accelerate(p.m_roll, p.m_rollSpeed, p.m_rollAccel);
  Accelerate(p.m_width, p.m_widthSpeed, p.m_widthAccel);
  Accelerate(p.m_height, p.m_heightSpeed, p.m_heightAccel);
  p.m_pos.x = Sin(p.m_angle) * p.m_radius + p.m_center.x;
  p.m_pos.y = p.m_center.y - Cos(p.m_angle) * p.m_radius;
  p.UpdateAlpha();
  return p.AdvanceTexFrame();
}

void StepWedge(CEffectPrim& p) {
  p.m_pos = GetScreenBase(p);
  if (p.m_flags & kWedgeBouncesOnce && p.m_height <= 0) p.m_heightSpeed = p.m_heightAccel = 0;
  if (p.m_frame == p.m_changeFrame) {
    p.m_heightSpeed = p.m_changeValue5;
    p.m_angleSpeed = p.m_changeValue1;
    p.m_angleAccel = p.m_changeValue2;
  }
  if (p.m_height < 0) {
    p.m_height = 0;
    p.m_heightSpeed = -p.m_heightSpeed;
  }
  Accelerate(p.m_angle, p.m_angleSpeed, p.m_angleAccel);
  Accelerate(p.m_height, p.m_heightSpeed, p.m_heightAccel);
  p.m_arcAngle += p.m_widthSpeed;
  p.UpdateAlpha();
}

TLVertex AroundOnScreen(const CEffectPrim& p, float radius, float degrees, float u, float v) {
  return PrimPen::OnScreen(p.m_pos.x + radius * Cos(degrees), p.m_pos.y - radius * Sin(degrees), p.m_argb, u, v);
}

void DrawWedge(CEffectPrim& p, PrimPen& pen) {
  pen.AddScreenFace(AroundOnScreen(p, 0, 0, 0.5f, 0), AroundOnScreen(p, p.m_height, p.m_angle - p.m_arcAngle, 1, 1),
                    AroundOnScreen(p, p.m_height, p.m_angle + p.m_arcAngle, 0, 1), p.GetTexture(0));
}

void StepScreenRing(CEffectPrim& p) {
  p.m_pos = GetScreenBase(p);
  Accelerate(p.m_radius, p.m_radiusSpeed, p.m_radiusAccel);
  p.m_size = p.m_flags & kRingFilled ? p.m_radius : std::min(p.m_radius, p.m_innerRadius);
  p.UpdateAlpha();
}

void DrawScreenRing(CEffectPrim& p, PrimPen& pen) {
  const float inner = p.m_radius - p.m_size;
  EachSegment(p.m_arcAngle, [&](float from, float to, float u) {
    const TLVertex b = AroundOnScreen(p, p.m_radius, from, u, 0), c = AroundOnScreen(p, inner, to, u + 0.25f, 1);
    pen.AddScreenFace(AroundOnScreen(p, inner, from, u, 1), b, c, p.GetTexture(0));
    pen.AddScreenFace(c, b, AroundOnScreen(p, p.m_radius, to, u + 0.25f, 0), p.GetTexture(0));
  });
}

constexpr PrimKind kScreenKinds[] = {
    {kPrimDriftingPicture, StepDriftingPicture, DrawScreenQuad},
    {kPrimOrbitingPicture, StepOrbitingPicture, DrawScreenQuad},
    {kPrimDriftingKite, StepDriftingPicture, DrawKite},
    {kPrimWedge, StepWedge, DrawWedge},
    {kPrimScreenRing, StepScreenRing, DrawScreenRing},
    {kPrimOtherWedge, StepWedge, DrawWedge},
};

}  // namespace

void TakeChangeValues(CEffectPrim& p) {
  TakeIfSet(p.m_widthSpeed, p.m_changeValue4);
  TakeIfSet(p.m_heightSpeed, p.m_changeValue5);
  TakeIfSet(p.m_speed, p.m_changeValue1);
  TakeIfSet(p.m_widthAccel, p.m_changeValue3);
  TakeIfSet(p.m_heightAccel, p.m_changeValue6);
  TakeIfSet(p.m_speedAccel, p.m_changeValue2);
}

// Only red goes round.
void DriftColor(CEffectPrim& p) {
  p.m_red += p.m_redSpeed;
  p.m_red = p.m_red > 255 ? 0 : p.m_red < 0 ? 255 : p.m_red;
  p.m_green = std::clamp(p.m_green + p.m_greenSpeed, 0, 255);
  p.m_blue = std::clamp(p.m_blue + p.m_blueSpeed, 0, 255);
}

PrimKinds GetScreenKinds() { return kScreenKinds; }

}  // namespace fx
