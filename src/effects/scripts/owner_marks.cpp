// What goes with an actor for a long time: marks, the player's status icons, and the copies that he leaves behind.
#include <string>
#include <utility>
#include <vector>

#include "data/client_context.h"
#include "effects/scripts/owner_copy.h"
#include "effects/scripts/routines.h"
#include "render/renderer.h"

namespace fx {
namespace {

void RepeatMarkCycle(Fx& f) {
  if (f.At(9998)) f.effect.m_stateCnt = 0;
}

void PartyRing(Fx& f) {
  RepeatMarkCycle(f.Follow());
  if (f.At(0)) {
    CEffectPrim& p = f.Timed(kPrimQuad, 9999).SetRgb(50, 50, 253).SetTexture("effect\\party.tga");
    p.m_roll = 90, p.m_width = p.m_height = 4;
  }
  Vec3& place = f.effect.m_pos;
  place.y = GetGroundHeight(place.x, place.z) - 2;
}

void CurseCircle(Fx& f) {
  if (!f.At(0)) return;
  CEffectPrim& p = f.Timed(kPrimQuad, 9999).SetTexture("effect\\curse.bmp");
  p.m_angleSpeed = 4.5f, p.m_centerOffset.y = -30, p.m_width = p.m_height = 4;
}

// In columns from the right edge of the screen. Any repeat count asks for them to be laid out anew.
void StatusIcons(Fx& f) {
  constexpr int kGroups = 5, kMostListed = 99, kTop = 150, kRowStep = 35, kColumnStep = 45;
  if (f.At(kEndlessEffect - 1)) f.effect.m_stateCnt = 0;
  if (std::exchange(f.effect.m_repeatCount, 0)) {
    f.effect.m_stateCnt = 0;
    f.effect.OnMsg(nullptr, EM_PRIM_ENDED, 100);
  }
  if (!f.At(0)) return;

  CClientContext& context = CClientContext::GetInstance();
  const CRenderer& screen = *CRenderer::GetInstance();
  std::vector<int>& listed = context.m_shownStatusIcons;
  listed.clear();
  int inColumn = 0, x = screen.m_width - 32, y = kTop;
  for (int group = 0; group < kGroups; ++group) {
    for (const ActiveStatus& active : context.m_statusIconList) {
      const std::string file = context.GetEFSTImgFileName(active.id, group);
      const int status = active.id == 42 ? 12 : active.id;  // these two share an icon
      if (file.empty() || std::ranges::count(listed, status) > 0) continue;
      if (inColumn * kRowStep + kTop >= screen.m_height - 50) {
        x -= kColumnStep;
        y = kTop;
        inColumn = 0;
      }
      y += kRowStep;
      CEffectPrim& p = f.Timed(kPrimDriftingPicture, kEndlessEffect).SetTextures({file, "effect\\white02.bmp"});
      p.m_flags = kPictureFixedPlace, p.m_width = p.m_height = 16, p.m_centerOffset.x = x, p.m_centerOffset.y = y;
      p.m_band[0].m_state = kStatusIconState, p.m_band[0].m_startAngle = status;
      if (std::ssize(listed) < kMostListed) {
        listed.push_back(status);
        ++inColumn;
      }
    }
  }
}

bool HasTintOfHisOwn(const CRenderObject& owner) { return owner.m_savedArgb >> 24 != 0; }

// The effect's m_pos holds a colour, which is mixed with the owner's own tint if he has one.
template <class Copy>
void TintAndCopyOwner(Fx& f, bool isCopyDue) {
  const bool isMixed = HasTintOfHisOwn(f.owner);
  const auto channel = [&](float value, int shift) {
    return isMixed ? Whole((f.owner.m_tintArgb >> shift & 0xFF) + value) >> 1 : Whole(value);
  };
  const Vec3& color = f.effect.m_pos;
  const int red = channel(color.x, 16), green = channel(color.y, 8), blue = channel(color.z, 0);
  f.Tint(red, green, blue);
  Copy* copy = isCopyDue ? CopyOwner<Copy>(f) : nullptr;
  if (!copy) return;
  if (isMixed) return copy->SetArgb(-1, red, green, blue);
  copy->SendMsg(&f.effect, CPcCopy::AM_BLUR_SET_COLOR, red, green, blue);
}

void ColoredAfterImages(Fx& f) {
  RepeatMarkCycle(f);
  if (HasTintOfHisOwn(f.owner)) return TintAndCopyOwner<CBlurPC>(f, f.Every(5));
  if (f.effect.m_pos.x == CQrvEffect::kGlowsRed) {
    const int pale = Rand(14) == 0 ? 250 : 200;
    return f.Tint(250, pale, pale);
  }
  if (f.effect.m_pos.x == CQrvEffect::kGlowsYellow) return f.Tint(250, 250, 200);
  const bool isAtRest = IsAnyOf(f.owner.m_stateId, {kStateStand, kStateSit, kStateSleep, kStateOnGuard, kStateCast});
  TintAndCopyOwner<CBlurPC>(f, f.effect.m_duration == 30 || (f.Every(5) && !isAtRest));
}

// An effect that lasts just `burst` frames leaves one in each.
template <class Copy>
void Hallucinations(Fx& f, int period, int burst) {
  RepeatMarkCycle(f);
  TintAndCopyOwner<Copy>(f, f.Every(period) || (f.effect.m_duration == burst && !HasTintOfHisOwn(f.owner)));
}

void SingleHallucination(Fx& f) {
  RepeatMarkCycle(f);
  TintAndCopyOwner<CHalluPC>(f, f.At(0));
}

void SparksFromFeet(Fx& f) {
  if (!f.Every(5)) return;
  CEffectPrim& p = f.Timed(kPrimSpriteParticle, 10).SetSpeed((Rand(20) + 20) / 80.0f, -0.5f).FadeOverLast(5);
  p.m_matrix.MakeXRotation(Rad(90));
  p.m_size = 0.8f, p.m_rollSpeed = 3, p.m_alpha = 70, p.m_alphaSpeed = p.m_alphaMax / 10;
  p.ShowSprite("이팩트\\particle3");
}

void SmokePuffBesideOwner(Fx& f) {
  if (!f.Follow().At(0)) return;
  CEffectPrim& p = f.Prim(kPrimSpriteParticle, f.effect.m_launchArg);
  p.m_lifeTime = f.effect.m_duration, p.m_rollSpeed = 0.75f;
  p.m_matrix.MakeXRotation(Rad(Rand(30) + 75));
  p.m_matrix.RotateY(Rad(Rand(360)));
  p.m_centerOffset.y = -9, p.m_speed = (Rand(3) + 3) / 10.0f, p.m_size = 1.5f;
  p.FadeOverLast(3).ShowSprite("이팩트\\굴뚝연기");
}

void DarkBreath(Fx& f) {
  if (!f.At(0)) return;
  CEffectPrim& p = f.Timed(kPrimSpriteParticle, 65).SetRgb(255, 0, 0);
  p.m_renderFlags |= kRenderOverlay, p.m_centerOffset.y = -20;
  p.m_size = 0.8f, p.m_frameDelay = 1, p.m_fadeOutFrame = 60;
  p.ShowSprite("이팩트\\DarkBreath");
}

constexpr Script kOwnerMarkScripts[] = {
    {kEffectPartyRing, PartyRing},
    {kEffectStatusIcons, StatusIcons},
    {kEffectAfterImages, ColoredAfterImages},
    {171, SparksFromFeet},
    {196, CurseCircle},
    {212, DarkBreath},
    {kEffectSmokePuff, SmokePuffBesideOwner},
    {kEffectHallucinations, [](Fx& f) { Hallucinations<CHalluPC>(f, 20, 41); }},
    {824, SingleHallucination},
    {kEffectQuickHallucinations, [](Fx& f) { Hallucinations<CHalluPC2>(f, 5, 30); }},
};

}  // namespace

Scripts GetOwnerMarkScripts() { return kOwnerMarkScripts; }

}  // namespace fx
