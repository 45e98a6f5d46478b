// The small objects that the game mode puts into the world.
#include <algorithm>

#include "actors/actor_messages.h"
#include "actors/npc/granny_actor.h"
#include "actors/npc/npc.h"
#include "actors/objects/corpse.h"
#include "actors/objects/effect_launcher.h"
#include "actors/objects/mouse_pointer.h"
#include "actors/objects/msg_effect.h"
#include "actors/objects/projectiles.h"
#include "actors/objects/unmade_objects.h"
#include "data/client_context.h"
#include "game/game_mode.h"
#include "world/world.h"

namespace {

struct AttachedSprite {
  SpriteNames files;
  int action;
  MsgKind behaviour;
};

constexpr SpriteNames kMessageIcons{"이팩트\\msg.spr", "이팩트\\msg.act"};
constexpr SpriteNames kEmotionIcons{"이팩트\\emotion.spr", "이팩트\\emotion.act"};
constexpr AttachedSprite kPlainMessage{kMessageIcons, 0, kMsgPlain};

// By AttachKind.
constexpr AttachedSprite kAttachedSprites[] = {
    /*  0 */ {{"이팩트\\mvp.spr", "이팩트\\mvp.act"}, 0, kMsgMvp},
    /*  1 */ {{"이팩트\\손수레.spr", "이팩트\\손수레.act"}, 0, kMsgCart},
    /*  2 */ {kEmotionIcons, 8, kMsgRedEmotion},
    /*  3 */ {{"이팩트\\얼음땡.spr", "이팩트\\얼음땡.act"}, 0, kMsgFreeze},
    /*  4 */ {{"이팩트\\얼음땡.spr", "이팩트\\얼음땡.act"}, 1, kMsgPuff},
    /*  5 */ {{"이팩트\\smoke.spr", "이팩트\\smoke.act"}, 0, kMsgPuff},
    /*  6 */ {{"이팩트\\Status-curse.spr", "이팩트\\Status-curse.act"}, 0, kMsgCurse},
    /*  7 */ {{"이팩트\\Status-sleep.spr", "이팩트\\Status-sleep.act"}, 0, kMsgSleep},
    /*  8 */ {{"이팩트\\Status-stun.spr", "이팩트\\Status-stun.act"}, 0, kMsgStun},
    /*  9 */ {kEmotionIcons, 10, kMsgLastingEmotion},
    /* 10 */ {kMessageIcons, 1, kMsgLowTicker},
    /* 11 */ {kMessageIcons, 2, kMsgHighTicker},
    /* 12 */ {kMessageIcons, 2, kMsgBouncingIcon},
    /* 13 */ {kMessageIcons, 3, kMsgIcon},
    /* 14 */ {{"이팩트\\매.spr", "이팩트\\매.act"}, 0, kMsgFalcon},
    /* 15 */ kPlainMessage,
    /* 16 */ {{"이팩트\\손수레1.spr", "이팩트\\손수레1.act"}, 0, kMsgCart},
    /* 17 */ {{"이팩트\\손수레2.spr", "이팩트\\손수레2.act"}, 0, kMsgCart},
    /* 18 */ {{"이팩트\\손수레3.spr", "이팩트\\손수레3.act"}, 0, kMsgCart},
    /* 19 */ {{"이팩트\\손수레4.spr", "이팩트\\손수레4.act"}, 0, kMsgCart},
    /* 20 */ {kMessageIcons, 1, kMsgGuard},
    /* 21 */ {{"이팩트\\슈노손수레.spr", "이팩트\\슈노손수레.act"}, 0, kMsgCart},
    /* 22 */ {{"이팩트\\bluemsg.spr", "이팩트\\msg.act"}, 2, kMsgBlueIcon},
    /* 23 */ {{"이팩트\\매2.spr", "이팩트\\매2.act"}, 0, kMsgFalcon},
    /* 24 */ {{"이팩트\\매.spr", "이팩트\\베이비매.act"}, 0, kMsgFalcon},
    /* 25 */ {{"이팩트\\손수레.spr", "이팩트\\베이비손수레.act"}, 0, kMsgCart},
    /* 26 */ {{"이팩트\\손수레1.spr", "이팩트\\베이비손수레1.act"}, 0, kMsgCart},
    /* 27 */ {{"이팩트\\손수레2.spr", "이팩트\\베이비손수레2.act"}, 0, kMsgCart},
    /* 28 */ {{"이팩트\\손수레3.spr", "이팩트\\베이비손수레3.act"}, 0, kMsgCart},
    /* 29 */ {{"이팩트\\손수레4.spr", "이팩트\\베이비손수레4.act"}, 0, kMsgCart},
    /* 30 */ {{"이팩트\\슈노손수레.spr", "이팩트\\베이비슈노손수레.act"}, 0, kMsgCart},
    /* 31 */ {{"cursors.spr", "cursors.act"}, 10, kMsgCursorMark},
    /* 32 */ {{"몬스터\\demon_pungus.spr", "몬스터\\demon_pungus.act"}, 0, kMsgFalcon},
    /* 33 */ {{"몬스터\\explosion.spr", "몬스터\\explosion.act"}, 0, kMsgFalcon},
    /* 34 */ {{"몬스터\\lude.spr", "몬스터\\lude.act"}, 0, kMsgFalcon},
    /* 35 */ {{"몬스터\\워그.spr", "몬스터\\워그.act"}, 0, kMsgWarg},
    /* 36 */ {kEmotionIcons, 80, kMsgNpcMark1},
    /* 37 */ {kEmotionIcons, 81, kMsgNpcMark1},
    /* 38 */ {kEmotionIcons, 82, kMsgNpcMark2},
    /* 39 */ {kEmotionIcons, 83, kMsgNpcMark2},
    /* 40 */ {kEmotionIcons, 84, kMsgNpcMark3},
    /* 41 */ {kEmotionIcons, 85, kMsgNpcMark3},
    /* 42 */ {{"몬스터\\워그.spr", "몬스터\\베이비워그.act"}, 0, kMsgBabyWarg},
    /* 43 */ {{"이팩트\\shield.spr", "이팩트\\shield.act"}, 0, kMsgShield},
    /* 44 */ {{"이팩트\\costumebody.spr", "이팩트\\costumebody.act"}, 0, kMsgCostume},
    /* 45 */ {{"이팩트\\손수레5.spr", "이팩트\\손수레5.act"}, 0, kMsgCart},
    /* 46 */ {{"이팩트\\손수레5베이비.spr", "이팩트\\손수레5베이비.act"}, 0, kMsgCart},
    /* 47 */ {{"이팩트\\손수레6.spr", "이팩트\\손수레6.act"}, 0, kMsgCart},
    /* 48 */ {{"이팩트\\손수레6베이비.spr", "이팩트\\손수레6베이비.act"}, 0, kMsgCart},
    /* 49 */ {{"이팩트\\손수레7.spr", "이팩트\\손수레7.act"}, 0, kMsgCart},
    /* 50 */ {{"이팩트\\손수레7베이비.spr", "이팩트\\손수레7베이비.act"}, 0, kMsgCart},
    /* 51 */ {{"이팩트\\손수레8.spr", "이팩트\\손수레8.act"}, 0, kMsgCart},
    /* 52 */ {{"이팩트\\손수레8베이비.spr", "이팩트\\손수레8베이비.act"}, 0, kMsgCart},
};

template <class T>
T* AddNew(CGameMode& mode) {
  auto object = std::make_unique<T>();
  T* added = object.get();
  mode.AddWorldObject(std::move(object));
  return added;
}

CMsgEffect* AddAttached(CGameMode& mode, const AttachedSprite& sprite, const Vec3& anchor, int ownerId) {
  auto* object = AddNew<CMsgEffect>(mode);
  object->SendMsg(nullptr, AM_SET_KIND, ownerId, sprite.behaviour);
  object->SendMsg(nullptr, AM_INIT, ToMsgArg(&anchor), ToMsgArg(&sprite.files), sprite.action);
  return object;
}

}  // namespace

std::unique_ptr<CGameActor> CGameMode::NewActorByJob(int job) const {
  const std::string& name = CClientContext::GetInstance().GetJobName(job);
  if (name.find(".gr2") != name.npos) return std::make_unique<C3dGrannyGameActor>(name);
  return std::make_unique<CNpc>();
}

void CGameMode::CreateCorpse3d(const Vec3& position, float rotation, std::string_view modelName) {
  auto corpse = std::make_unique<CGrannyCorpse3d>(modelName);
  corpse->m_pos = position;
  corpse->m_modelYaw = rotation;
  AddWorldObject(std::move(corpse));
}

void CGameMode::AddWorldObject(std::unique_ptr<CGameObject> object) { m_world->AddObject(std::move(object)); }

CMsgEffect* CGameMode::CreateAttachedSprite(int kind, const Vec3& anchor, int ownerId) {
  const bool isKnown = kind >= 0 && kind < std::ssize(kAttachedSprites);
  return AddAttached(*this, isKnown ? kAttachedSprites[kind] : kPlainMessage, anchor, ownerId);
}

CMsgEffect* CGameMode::CreateMsgBubble(const Vec3& anchor, std::uint32_t argb, int ownerId) {
  CMsgEffect* bubble = AddAttached(*this, {kMessageIcons, 0, kMsgMiss}, anchor, ownerId);
  bubble->m_argb = argb;
  return bubble;
}

CMsgEffect* CGameMode::CreateEmotion(const Vec3& anchor, int emotion, int ownerId) {
  CLuaHost* scripts = CClientContext::GetInstance().m_luaHost;
  int action = 0;
  if (!scripts || !scripts->CallFunc("GetEmotionAction", "d>d", emotion, &action) || action == -1) action = 0;
  return AddAttached(*this, {kEmotionIcons, action, kMsgEmotion}, anchor, ownerId);
}

CRenderObject* CGameMode::CreateArrowEffect(const Vec3& from, const Vec3& to, float delay) {
  auto* arrow = AddNew<CArrowEffect>(*this);
  arrow->SendMsg(nullptr, AM_PLACE, ToMsgArg(&from), ToMsgArg(&to), ToMsgArg(&delay));
  return arrow;
}

void CGameMode::ShootArrowEffect(const Vec3& from, int targetId, float delay, int job) {
  if (targetId == 0) return;
  AddNew<CArrowEffect>(*this)->SendMsg(nullptr, AM_INIT, ToMsgArg(&from), targetId, ToMsgArg(&delay), job);
}

CRenderObject* CGameMode::CreateMandraAttack(int targetId, int job, float delay) {
  auto* attack = AddNew<CMandraAttackEffect>(*this);
  attack->SendMsg(nullptr, AM_INIT, targetId, ToMsgArg(&delay), job);
  return attack;
}

// Its effect comes before it in the world's list.
CAbleToMakeEffect* CGameMode::SpawnDummyEffectLauncher(const Vec3& position, int effectId, int lifetime, int value) {
  auto launcher = std::make_unique<CDummyEffectLauncher>();
  CDummyEffectLauncher* added = launcher.get();
  launcher->SendMsg(nullptr, AM_INIT, ToMsgArg(&position), effectId, lifetime, value);
  AddWorldObject(std::move(launcher));
  return added;
}

CRenderObject* CGameMode::CreateCorpse(const Vec3& position, std::string_view sprName, std::string_view actName,
                                       int action, int motion, float rotation) {
  auto* corpse = AddNew<CCorpse>(*this);
  corpse->m_pos = position;
  corpse->SetSpriteFiles(SpriteFiles::Load(sprName, actName));
  corpse->m_baseAction = corpse->m_curAction = action;
  corpse->m_curMotion = motion;
  corpse->m_roty = rotation;
  return corpse;
}

void CGameMode::CreateGroundCursor() { m_mousePointer = AddNew<CMousePointer>(*this); }

CRenderObject* CGameMode::CreateBlowEffect(const Vec3& position) {
  auto* blow = AddNew<CBlowEffect>(*this);
  blow->SendMsg(nullptr, AM_INIT, ToMsgArg(&position));
  return blow;
}

void CGameMode::CreateNumEffect(const Vec3& position, int number, std::uint32_t argb) {
  const std::string digits = std::to_string(std::clamp(number, 0, 9999));
  const int last = static_cast<int>(digits.size()) - 1;
  for (int i = 0; i <= last; ++i) {
    auto* digit = AddNew<CNumEffect>(*this);
    digit->m_argb = argb;
    digit->SendMsg(nullptr, AM_INIT, ToMsgArg(&position), digits[last - i] - '0', 4 * last - 8 * i);
  }
}
