#pragma once

#include <string_view>

#include "actors/able_to_make_effect.h"
#include "actors/objects/attach_kind.h"

class CGameActor;

// Travels with AM_INIT. An empty name keeps what is bound.
struct SpriteNames {
  std::string_view sprName, actName;
};

// A sprite that hangs on an actor: a cart, a falcon, a mark, an emotion, a digit of a number.
// It is told AM_SET_KIND, then AM_INIT (position, SpriteNames, action) or, as a digit, AM_PLACE (position, digit,
// shift), then AM_ATTACH by its owner.
class CMsgEffect : public CAbleToMakeEffect {
 public:
  static constexpr int kHeldEmotionAction = 1000, kHeldEmotionState = 10000;

  CMsgEffect();
  ~CMsgEffect() override;
  bool OnProcess() override;
  MsgArg SendMsg(CGameObject* sender, int message, MsgArg a = 0, MsgArg b = 0, MsgArg c = 0, MsgArg d = 0) override;
  std::optional<SpriteLayer> ProjectLayer(const Standpoint& at, const CSprRes& sprite, const CActLayer& layer,
                                          const LayerPlacement& placement) const override;

  ObjectRef<CGameActor> m_owner;
  std::uint32_t m_ownerGid = 0;
  int m_kind = kMsgPlain;
  int m_isRemoved = 0;

  // Digits and floating marks.
  float m_baseX = 0, m_baseY = 1, m_baseZ = 0, m_startX = 1, m_startZoom = 1;
  float m_spreadX = 0, m_spreadZ = 0, m_riseBias = 0;
  int m_digitShift = 0;

  // Carts and animals.
  float m_travel = 0;
  Vec3 m_velocity;     // of a flight
  int m_flyTicks = 0;  // between flights it counts the ticks of the idle motion
  int m_lastAction = 0;
  int m_isFlying = 0, m_isPerched = 1;

 private:
  bool IsWarg() const { return m_kind == kMsgWarg || m_kind == kMsgBabyWarg; }
  bool IsHeldEmotion() const { return m_kind == kMsgEmotion && m_stateId == kHeldEmotionState; }
  void SetKind(int kind);
  void Place(const Vec3& position, const SpriteNames* names, int action);
  void PlaceDigit(const Vec3& position, int digit, int shift);
  void StartFloating(const Vec3& position, float lift, int depthShift, float zoom);
  void Attach(CGameActor* owner);
  void LoseOwner();

  void Follow(const CGameActor& owner);
  bool Animate();  // false: it is over
  bool ShowFrame(float frames);
  void Bounce(float age, float spread);

  void StartFlight(const Vec3& target);
  void PullCart(const CGameActor& owner);
  void FollowAsFalcon(const CGameActor& owner);
  void FollowAsWarg(const CGameActor& owner);
  void ApproachBy(const CGameActor& owner, float part);
  void FaceFromGround(const CGameActor& owner, float height);
  void AnimateFalcon();
  void AnimateWarg();

  bool m_isAttached = false, m_hasSounded = false;
};
