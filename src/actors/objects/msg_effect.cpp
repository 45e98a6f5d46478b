#include "actors/objects/msg_effect.h"

#include <algorithm>
#include <utility>

#include "actors/game_actor.h"
#include "app/modes/frame_timer.h"
#include "base/clock.h"
#include "base/trunc_int.h"
#include "data/client_context.h"
#include "game/game_mode.h"

namespace {

bool IsAmong(int kind, std::initializer_list<MsgKind> kinds) { return std::ranges::find(kinds, kind) != kinds.end(); }

// These float up from their owner, and do so to their end also when he is gone.
bool IsFloating(int kind) {
  return IsAmong(kind, {kMsgMiss, kMsgDamageDigit, kMsgBouncingIcon, kMsgCloseDigit, kMsgIcon, kMsgHitDigit,
                        kMsgTotalDigit, kMsgBlueIcon});
}

// How far over its owner's feet a mark stays; none for what follows in another way.
std::optional<float> GetMarkHeight(int kind, const CGameActor& owner) {
  switch (kind) {
    case kMsgFreeze:
      return 0;
    case kMsgRedEmotion:
    case kMsgCurse:
    case kMsgLowTicker:
      return 15;
    case kMsgEmotion:
    case kMsgMvp:
    case kMsgSleep:
    case kMsgStun:
    case kMsgLastingEmotion:
    case kMsgHighTicker:
    case kMsgCursorMark:
    case kMsgNpcMark1:
    case kMsgNpcMark2:
    case kMsgNpcMark3:
      return 20;
    case kMsgShield:
      return 25;
    case kMsgCostume:
      return static_cast<float>(owner.m_nameHeight) + 10;
  }
  return {};
}

}  // namespace

CMsgEffect::CMsgEffect() {
  m_isOnTop = 1;
  m_depthShift = -1;
}

CMsgEffect::~CMsgEffect() {
  if (m_owner) m_owner->SendMsg(this, AM_ATTACHMENT_GONE);
}

MsgArg CMsgEffect::SendMsg(CGameObject* sender, int message, MsgArg a, MsgArg b, MsgArg c, MsgArg d) {
  switch (message) {
    case AM_SET_KIND:
      m_ownerGid = static_cast<std::uint32_t>(a);
      SetKind(static_cast<int>(b));
      return 0;
    case AM_INIT:
      Place(*FromMsgArg<const Vec3>(a), FromMsgArg<const SpriteNames>(b), static_cast<int>(c));
      return 0;
    case AM_PLACE:
      if (m_kind == kMsgMiss) m_startX = m_pos.x;
      if (IsAmong(m_kind, {kMsgDamageDigit, kMsgCloseDigit, kMsgHitDigit, kMsgTotalDigit, kMsgRisingDigit})) {
        PlaceDigit(*FromMsgArg<const Vec3>(a), static_cast<int>(b), static_cast<int>(c));
      }
      return 0;
    case AM_ATTACH:
      Attach(dynamic_cast<CGameActor*>(sender));
      return 0;
    case AM_REQUEST_ATTACK:
      if (m_kind == kMsgFalcon || IsWarg()) StartFlight(*FromMsgArg<const Vec3>(a));
      return 0;
    case AM_OWNER_GONE:
      LoseOwner();
      return 0;
    case AM_REMOVE:
      m_isRemoved = 1;
      return 0;
  }
  return CAbleToMakeEffect::SendMsg(sender, message, a, b, c, d);
}

void CMsgEffect::SetKind(int kind) {
  m_kind = kind;
  if (kind == kMsgRedEmotion) SetArgb(127, 255, 0, 0);
  if (kind == kMsgCurse) SetAlpha(127);
  const bool isWalking = kind == kMsgCart || IsWarg();
  if (isWalking) {
    m_hasShadow = 1;
    m_shadowZoom = kind == kMsgWarg ? 2 : 1;
  }
  if (isWalking || kind == kMsgFalcon) {
    m_isOnTop = 0;
    m_depthShift = 0;
  }
  if (IsAmong(kind, {kMsgFreeze, kMsgPuff, kMsgCurse})) {
    m_isOnTop = 0;
    m_depthShift = 5;
  }
}

void CMsgEffect::Place(const Vec3& position, const SpriteNames* names, int action) {
  constexpr int kIconDepth = -5;
  m_isVisible = 1;
  m_stateStartTick = NowMs();
  if (names && !names->sprName.empty()) SetSprName(names->sprName);
  if (names && !names->actName.empty()) SetActName(names->actName);
  if (action == kHeldEmotionAction) {
    SetAction(10, 4, 0);
    m_stateId = kHeldEmotionState;
    m_argb = 0xFFFF0000;
  } else {
    SetAction(action, 4, 1);
  }
  switch (m_kind) {
    case kMsgCart:
    case kMsgWarg:
    case kMsgBabyWarg:
      break;
    case kMsgPuff:
      m_pos = position;
      break;
    case kMsgLowTicker:
    case kMsgHighTicker:
      m_curMotion = 1;
      m_isVisible = 0;
      break;
    case kMsgMiss:
      StartFloating(position, 12, kIconDepth, 5);
      break;
    case kMsgBouncingIcon:
    case kMsgBlueIcon:
      StartFloating(position, 12, kIconDepth, 3);
      m_curMotion = 1;
      m_argb = 0xFFAAAAAA;
      break;
    case kMsgStillIcon:
      StartFloating(position, 12, kIconDepth, m_zoom);
      break;
    case kMsgGuard:
      StartFloating(position, 2, kIconDepth, 1);
      break;
    default:
      m_pos = position - Vec3{0, 20, 0};
  }
}

void CMsgEffect::PlaceDigit(const Vec3& position, int digit, int shift) {
  SetSprName("이팩트\\숫자.spr");
  SetActName("이팩트\\숫자.act");
  SetAction(0, 4, 0);
  StartFloating(position, m_kind == kMsgTotalDigit ? 27 : 12, -2, 5);
  m_curMotion = digit >= 0 && digit <= 9 ? digit : 0;
  m_isVisible = 1;
  m_sprShift = m_digitShift = shift;
  m_stateStartTick = NowMs();
}

void CMsgEffect::StartFloating(const Vec3& position, float lift, int depthShift, float zoom) {
  m_pos = position - Vec3{0, lift, 0};
  m_baseX = m_startX = m_pos.x;
  m_baseY = m_pos.y;
  m_baseZ = m_pos.z;
  m_depthShift = depthShift;
  m_zoom = m_startZoom = zoom;
}

void CMsgEffect::Attach(CGameActor* owner) {
  m_owner = owner;
  m_isAttached = owner != nullptr;
  if (!owner) return;
  if (m_kind == kMsgPuff) m_pos = owner->m_pos;
  if (m_kind == kMsgCart || m_kind == kMsgFalcon || IsWarg()) {
    constexpr float kBehind = 5;
    m_pos.x = owner->m_pos.x - GetSinByDeg(TruncInt(owner->m_roty)) * kBehind;
    m_pos.z = owner->m_pos.z + GetCosByDeg(TruncInt(owner->m_roty)) * kBehind;
  }
}

void CMsgEffect::LoseOwner() {
  Attach(nullptr);
  if (m_kind != kMsgPuff && !IsFloating(m_kind)) m_isRemoved = 1;
}

bool CMsgEffect::OnProcess() {
  if (m_isAttached && !m_owner) LoseOwner();  // he went without a word
  if (g_worldTickCount == 0) return true;
  if (m_isRemoved) return false;
  if (const CGameActor* owner = m_owner) Follow(*owner);
  if (!IsFloating(m_kind) && m_kind != kMsgFalcon && m_kind != kMsgRisingDigit) PlayMotionSounds();
  return Animate();
}

void CMsgEffect::Follow(const CGameActor& owner) {
  if (m_kind == kMsgCart) return PullCart(owner);
  if (m_kind == kMsgFalcon) return FollowAsFalcon(owner);
  if (IsWarg()) return FollowAsWarg(owner);
  if (IsFloating(m_kind) || m_kind == kMsgGuard || m_kind == kMsgRisingDigit) {
    m_baseX = m_pos.x = owner.m_pos.x;
    m_baseZ = m_pos.z = owner.m_pos.z;
    return;
  }
  const std::optional<float> height = IsHeldEmotion() ? 10 : GetMarkHeight(m_kind, owner);
  if (!height) return;
  m_pos = owner.m_pos - Vec3{0, *height, 0};
  if (m_kind >= kMsgNpcMark1 && m_kind <= kMsgNpcMark3) m_pos.x -= 3;
  if (m_kind == kMsgCurse) {
    m_roty = owner.m_roty;
    const int direction = Get8Dir(m_roty);
    m_curAction = m_baseAction + direction;
    m_depthShift = direction >= 2 && direction <= 5 ? 3 : -3;  // it sits on his back
  }
}

bool CMsgEffect::Animate() {
  const float age = GetElapsedFrames();
  const auto shrink = [&](float rate, float least) { m_zoom = std::max(m_startZoom - rate * age, least); };
  const auto grow = [&](float rate, float most) { m_zoom = std::min(m_zoom + rate * age, most); };
  const float lateFade = 8 * std::max(age - 90, 0.f);
  switch (m_kind) {
    case kMsgPlain:
    case kMsgMvp:
    case kMsgIcon:
      return ShowFrame(age / m_motionSpeed);
    case kMsgEmotion:
      if (IsHeldEmotion()) {
        m_curMotion = 15;
        SetArgb(255, 250, 80, 80);
        return true;
      }
      if (ShowFrame(age / m_motionSpeed)) return true;
      if (CGameMode* mode = GetGameMode(); mode && CClientContext::GetInstance().IsMyActorId(m_ownerGid)) {
        mode->SendMsg(MM_EMOTION_ANSWERED);
      }
      return false;
    case kMsgRedEmotion:
    case kMsgFreeze:
    case kMsgCurse:
    case kMsgSleep:
    case kMsgStun:
    case kMsgLastingEmotion:
    case kMsgCursorMark:
    case kMsgNpcMark1:
    case kMsgNpcMark2:
    case kMsgNpcMark3:
    case kMsgShield:
    case kMsgCostume:
      ShowFrame(age / m_motionSpeed);
      return true;
    case kMsgPuff:
      return ShowFrame(age * 1.2f);
    case kMsgLowTicker:
    case kMsgHighTicker:
      if (TruncInt(age) % 34 == 0 && m_owner) m_owner->SendMsg(this, AM_ATTACHMENT_TICK);
      return true;
    case kMsgMiss:
      m_pos.y = m_baseY - 0.54f * age;
      SetAlpha(250 - 3 * age);
      m_zoom = 1;
      return age <= 80;
    case kMsgDamageDigit:
    case kMsgHitDigit:
    case kMsgCloseDigit:
      Bounce(age, m_kind == kMsgCloseDigit ? 0.5f : 0.8f);
      shrink(0.24f, m_kind == kMsgCloseDigit ? 1.3f : 1.2f);
      SetAlpha(250 - 3.4f * age);
      return age <= 70;
    case kMsgBouncingIcon:
      Bounce(age, 0.5f);
      shrink(0.144f, 1);
      if (m_curMotion < GetMotionCount() - 1) ShowFrame(age * 0.5f);
      SetAlpha(255 - 3.45f * age);
      return age <= 70;
    case kMsgTotalDigit:
      m_pos.y = m_baseY - 0.1f * age;
      SetAlpha(250 - lateFade);
      grow(0.18f, 3);
      return age <= 120;
    case kMsgBlueIcon:
      m_pos.y = m_baseY - 0.1f * age - 15;
      m_curMotion = 0;
      SetArgb(-1, 150, 150, 255);
      SetAlpha(210 - lateFade);
      grow(0.15f, 2);
      return age <= 120;
    case kMsgGuard:
      if (!std::exchange(m_hasSounded, true)) PlayWaveHere("effect\\kyrie_guard.wav");
      m_curMotion = std::min(m_curMotion + 1, GetMotionCount() - 1);
      SetAlpha(250);
      m_zoom = m_startZoom = 1.2f;
      return age <= 10;
    case kMsgRisingDigit:
      m_pos.y = m_baseY - 0.18f * age;
      SetAlpha(250 - 2 * age);
      shrink(0.24f, 1);
      return age <= 120;
    case kMsgFalcon:
      AnimateFalcon();
      return true;
    case kMsgWarg:
    case kMsgBabyWarg:
      AnimateWarg();
      return true;
  }
  return true;
}

// False once the action has been shown whole.
bool CMsgEffect::ShowFrame(float frames) {
  const int count = GetMotionCount();
  m_curMotion = TruncInt(frames) % count;
  return frames < static_cast<float>(count);
}

// An arc that leads away behind the owner.
void CMsgEffect::Bounce(float age, float spread) {
  if (m_spreadX == 0 && m_owner) {
    const int facing = TruncInt(m_owner->m_roty);
    m_spreadX = facing >= 0 && facing < 180 ? -spread : spread;
    m_spreadZ = facing >= 90 && facing < 270 ? -spread : spread;
  }
  const float reach = age / 3 + 3;
  m_pos = {m_baseX + m_spreadX * reach, m_baseY + 8 - age * (2 - age / 30) + m_riseBias, m_baseZ + m_spreadZ * reach};
  m_riseBias = 4.f / 3;
}

// The held emotion shows a frame whose first layer is mirrored in the file, which other emotions share.
std::optional<SpriteLayer> CMsgEffect::ProjectLayer(const Standpoint& at, const CSprRes& sprite, const CActLayer& layer,
                                                    const LayerPlacement& placement) const {
  CActLayer shown = layer;
  if (IsHeldEmotion() && placement.order == 0) shown.isMirrored = 0;
  return CRenderObject::ProjectLayer(at, sprite, shown, placement);
}
