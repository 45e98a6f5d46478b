// An actor strikes, picks something up, sits down or gets up.
#include <string>

#include "actors/pc/player.h"
#include "base/random.h"
#include "data/client_context.h"
#include "game/notices.h"
#include "packets/pet_remark.h"
#include "packets/routes.h"
#include "world/world.h"

namespace {

constexpr int kUnseenDamage = -30000;  // the server's mark for an action that isn't shown
constexpr int kPetSeesHunt = 1;

AttackInfo ReadAttack(Packet packet) {
  constexpr int kUsualMotionTime = 1440;
  AttackInfo attack;
  attack.targetGid = packet.U32(6);
  attack.startTime = packet.U32(10);
  switch (packet.Id()) {
    case 0x008B:
      attack.pushX = packet.I16(14);
      attack.pushY = packet.I16(16);
      attack.damage = packet.I16(18);
      attack.count = packet.I16(20);
      attack.action = packet.U8(22);
      return attack;
    case 0x008A:
      attack.damage = packet.I16(22);
      attack.count = packet.I16(24);
      attack.action = packet.U8(26);
      attack.damage2 = packet.I16(27);
      break;
    case 0x02E1:
      attack.damage = packet.I32(22);
      attack.count = packet.I16(26);
      attack.action = packet.U8(28);
      attack.damage2 = packet.I32(29);
      break;
    case 0x08C8:
      attack.damage = packet.I32(22);
      attack.count = packet.I16(27);
      attack.action = packet.U8(29);
      attack.damage2 = packet.I32(30);
      attack.isCritical = packet.U8(26) != 0;
      break;
  }
  attack.attackMotionTime = packet.I32(14);
  attack.hitMotionTime = packet.I32(18);
  if (attack.attackMotionTime == 0) attack.attackMotionTime = kUsualMotionTime;
  if (attack.hitMotionTime == 0 && attack.action != kActBlow && attack.action != kActEnduredBlow)
    attack.hitMotionTime = kUsualMotionTime;
  return attack;
}

bool TurnsToNewTarget(const CGameActor& actor, const AttackInfo& attack) {
  const bool isStance = attack.action >= kActPickUp && attack.action <= kActStand;
  return actor.m_stateId == kStateStand && actor.m_targetGid != attack.targetGid && !isStance;
}

// The oldest form tells no times, and nobody talks.
void OnOldActorAction(CGameMode& mode, Packet packet) {
  const AttackInfo attack = ReadAttack(packet);
  CGameActor* source = mode.FindActorOrPlayer(packet.U32(2));
  if (source && attack.damage != kUnseenDamage) source->SendMsg(nullptr, AM_ATTACK_ACTION, ToMsgArg(&attack));
}

// The server tells where it sees the two, and the player closes in from there.
void OnTargetOutOfReach(CGameMode& mode, Packet packet) {
  CClientContext::GetInstance().m_attackRange = packet.I16(14);
  if (CGameActor* target = mode.m_world->FindActorById(packet.U32(2))) {
    target->SendMsg(nullptr, AM_SET_CELL, packet.I16(6), packet.I16(8));
  }
  mode.GetPlayer().SendMsg(nullptr, AM_SET_CELL, packet.I16(10), packet.I16(12));
  mode.GetPlayer().SendMsg(nullptr, AM_ORDER_ATTACK_REPEAT, packet.U32(2));
}

constexpr Route kActorActionRoutes[] = {
    {0x008A, ModeHandler<&CGameMode::OnActorAction>},
    {0x008B, OnOldActorAction},
    {0x02E1, ModeHandler<&CGameMode::OnActorAction>},
    {0x08C8, ModeHandler<&CGameMode::OnActorAction>},
    {0x0139, OnTargetOutOfReach},
};

}  // namespace

void CGameMode::OnActorAction(Packet packet) {
  constexpr int kAttackEvent = 0;
  const std::uint32_t sourceId = packet.U32(2);
  const AttackInfo attack = ReadAttack(packet);
  CGameActor* source = FindActorOrPlayer(sourceId);
  if (!source || attack.damage == kUnseenDamage) return;
  if (TurnsToNewTarget(*source, attack)) {
    if (sourceId == CClientContext::GetInstance().m_accountId) {
      LetPetRemark(*this, kPetSeesHunt, 25);
    } else {
      ShowMonsterTalk(*source, source->GetEffectiveJob(), kAttackEvent, 0, sourceId);
    }
  }
  source->SendMsg(nullptr, AM_ATTACK_ACTION, ToMsgArg(&attack));
}

void CGameMode::ShowMonsterTalk(CGameActor& actor, int job, int event, int value, std::uint32_t speakerId) {
  const CClientContext& context = CClientContext::GetInstance();
  const std::string text = context.GetMonsterTalk(job, event, value, speakerId);
  if (text.empty()) return;
  actor.SendMsg(nullptr, AM_SAY, ToMsgArg(text.c_str()));
  if (!context.m_isNoTalkMsgOn && !context.m_isNoTalkMsg2On) Chat(text, kChatOffWhite);
}

Routes GetActorActionRoutes() { return kActorActionRoutes; }
