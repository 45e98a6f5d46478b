// Skills whose show has more to it than effects and a sound, by who must be in sight for it.
#include <algorithm>

#include "actors/objects/msg_effect.h"
#include "actors/objects/skill.h"
#include "actors/pc/player.h"
#include "app/client_info.h"
#include "app/messages.h"
#include "base/random.h"
#include "data/client_context.h"
#include "game/notices.h"
#include "packets/skills/skill_show.h"
#include "packets/skills/stage.h"
#include "res/wave.h"
#include "world/world.h"

namespace stage {
namespace {

int GetShownLevel(const SkillShow& show) { return std::clamp(show.amount, 1, 10); }

// Two frames of the casting action in turn.
void Perform(CGameActor& actor) { actor.SetMotionRange(96, 4, 5, 96, 4, true, 1800, true); }

void SendFalcon(const CGameActor& owner, const Vec3& place) {
  if (CMsgEffect* falcon = owner.m_attached[CGameActor::kFalcon]) {
    falcon->SendMsg(nullptr, AM_REQUEST_ATTACK, ToMsgArg(&place));
  }
}

void LaunchRing(CGameActor& source, int effectId) {
  constexpr float kRadius = 80;
  for (int i = 0; i < 10; ++i) {
    const int degrees = 36 * i + GameRand() % 36;
    const Vec3& middle = source.m_pos;
    LaunchAt(&source, effectId,
             {middle.x + kRadius * GetCosByDeg(degrees), middle.y, middle.z + kRadius * GetSinByDeg(degrees)});
  }
}

void ShowOfSource(CGameMode& mode, const SkillShow& show, CGameActor& source) {
  switch (show.skillId) {
    case 60:  // a quick hand
    case 495:
      return Relaunch(source, 130);
    case 61:
      source.SendMsg(nullptr, AM_SHOW_CAST_GAUGE, show.amount * 400);
      source.SetState(kStateCast);
      if (!source.IsPlayer()) source.SendMsg(nullptr, AM_HIDE_CAST_GAUGE);
      break;
    case 113:  // a burst of strength
    case 486:
      return Relaunch(source, 128);
    case 131:  // a springing trap, a falcon
      if (CSkill* unit = mode.m_world->FindSkillById(show.targetId)) {
        Launch(unit, 111);
        SendFalcon(source, unit->m_pos);
      }
      break;
    case 175:  // blows himself up
      LaunchAt(&mode.GetPlayer(), 185, source.m_pos);
      break;
    case 249:  // a barrier
    case 356:
    case 8204:
    case 8220:
      source.SendMsg(nullptr, AM_SHOW_EFFECT_336);
      break;
    case 258:  // quick hands
      return Relaunch(source, 250);
    case 268:  // sparks, the earth shakes
      PlayWave("effect\\mon_맹룡과강.wav");
      Shake();
      Relaunch(source, 254);
      Launch(&source, 261);
      return Pose(source, 96, 0, 0, 20);
    case 269:
      return Pose(source, 96, 3, 3, 3000);
    case 270:  // bursts with power
      Shake();
      PlayWave("effect\\mon_폭기.wav");
      Relaunch(source, 203);
      Launch(&source, 261);
      source.SetSeqStepTicks(30);
      return Pose(source, 96, 1, 2, 1000);
    case 318:  // a joke
      Perform(source);
      if (source.IsPlayer()) Launch(&source, 295);
      break;
    case 326:  // a scream
      Pose(source, 96, 0, 0, 1200);
      if (source.IsPlayer()) Launch(&source, 296);
      break;
    case 355:  // blue doubles
      Relaunch(source, 367);
      Relaunch(source, 474);
      Pose(source, 32, 0, 5, 1000);
      return PlayWave("effect\\오라 블레이드.wav");
    case 357:  // a pale yellow glow
      return Relaunch(source, 369);
    case 359:  // a red glow
    case 360:
    case 8206:
      Relaunch(source, 368);
      Shake();
      return PlayWave("effect\\버서크.wav");
    case 389:
      source.SendMsg(nullptr, AM_SHOW_SMOKE);
      break;
    case 411:  // footprints
      if (source.HasEffect(443)) {
        Launch(&source, 444);
      } else if (!source.HasEffect(442)) {
        Launch(&source, 442);
      }
      break;
    case 425:  // storm and letters
      PlayWave("effect\\T_바람방출.wav");
      for (const int effectId : {461, 466 + GetShownLevel(show)}) {
        source.RemoveEffect(effectId);
        Launch(&source, effectId);
      }
      break;
    case 426:  // slides in, spinning
      Launch(&source, 446);
      return source.RemoveEffect(445);
    case 431:  // rings and a blue pulse
    case 432:
    case 433:
      Relaunch(source, 488);
      Launch(&source, 543);
      break;
    case 444:  // changes his shape
      PlayWave("effect\\T_변신.wav");
      return Shake();
    case 2009:  // a dragon's breath
      Shake();
      Launch(&source, 731);
      return PlayWave("dragon_h.wav");
    case 2029:  // yellow rings, the earth shakes
      Shake();
      PlayWave("effect\\mon_맹룡과강.wav");
      return Launch(&source, {263, 330});
    case 2287:  // black rings, a cloud to the other
      PlayWave("effect\\shadowform.wav");
      Launch(&source, 826);
      if (show.sourceId != 0 && show.targetId != 0) LaunchLinked(source, 819, show.targetId);
      break;
    case 2334:  // blue rings, a pose
      Launch(&source, 886);
      Pose(source, 96, 3, 3, 3000);
      return PlayWave("effect\\SR_CURSEDCIRCLE.wav");
    case 2445:  // blue rings
      Launch(&source, {886, 441});
      PlayWave("effect\\S스펠피스트.wav");
      PlayWave("effect\\S파이어워크.wav");
      return PlayWave("effect\\S일렉트릭워크.wav");
    case 2492:  // blue rings, the earth shakes
      Launch(&source, 886);
      Shake();
      return PlayWave("effect\\G하울링오브만드라고라.wav");
  }
}

void ShowHealing(CGameActor& target, int amount) {
  Launch(&target, amount >= 4000 ? 325 : amount >= 2000 ? 313 : amount >= 200 ? 312 : 7);
  ShowNumber(target, amount, kHpColor);
}

bool IsSoulLinkSkill(int id) {
  return id == 445 || (id >= 447 && id <= 458) || id == 460 || id == 461 || id == 494 || (id >= 572 && id <= 575);
}

void ShowOfTarget(CGameMode& mode, const SkillShow& show, CGameActor& target) {
  if (IsSoulLinkSkill(show.skillId)) {
    LaunchLinked(target, 503, show.targetId);
    return Relaunch(target, 424);
  }
  switch (show.skillId) {
    case 9:  // the number of spirit points
      return ShowNumber(target, std::max(show.amount, 1), kSpColor);
    case 16: {  // turns to stone
      const Vec3& listener = mode.GetPlayer().m_pos;
      Launch(&target, 23);
      return PlayWave("_stonecurse.wav", target.m_pos.x - listener.x, 0, target.m_pos.z - listener.z);
    }
    case 28:  // healing
    case 334:
    case 2043:
    case 2051:
    case 8001:
      return ShowHealing(target, show.amount);
    case 54:  // rises again
      Launch(&target, 77);
      if (CClientContext::IsPlayerJob(target.GetEffectiveJob())) Launch(&target, 140);
      break;
    case 71:
      if (g_serviceType == kServiceKorea) Launch(&target, 136);
      break;
    case 211:  // coins fly
      if (show.sourceId == CClientContext::GetInstance().m_accountId) {
        Chat(FormatMsg(kTextMoneyTaken, mode.GetCachedName(target.m_gid), show.amount), kChatPink, kChatBattle);
      }
      LaunchAt(&target, 274, target.m_pos);
      Launch(&target, 268);
      break;
    case 335:  // blue blessing, spirit points
      Launch(&target, 253);
      return ShowNumber(target, show.amount, kSpColor);
    case 366:  // a flickering weapon
      Relaunch(target, 382);
      return PlayWave("effect\\마법력 증폭.wav");
    case 434:  // a blue pulse
      PlayWave("effect\\T_등록.wav");
      return Relaunch(target, 543);
    case 465:  // a trail, a blue pulse
      PlayWave("effect\\T_마법반사.wav");
      Relaunch(target, 419);
      Launch(&target, 542);
      break;
    case 470:  // shrinks
      PlayWave("effect\\T_슈웃.wav", 0, -50, 0);
      Relaunch(target, 420);
      Launch(&target, 589);
      break;
    case 471:  // growing copies
      PlayWave("effect\\T_공격력.wav");
      return Relaunch(target, 427);
    case 472:  // sparks, the earth shakes
      PlayWave("effect\\T_방어형.wav");
      Shake();
      Relaunch(target, 254);
      Launch(&target, 261);
      break;
    case 476:  // shields and swords
      LaunchAt(&target, 495, target.m_pos);
      break;
    case 513:  // things fly up
      LaunchAt(&target, 627, target.m_pos);
      break;
    case 2054:  // two orbs of thunder
      PlayWave("effect\\AB_duplelight.wav");
      if (!target.HasEffect(833)) LaunchCounted(target, 833, 2);
      break;
    case 2298:  // jewellery flies up
      LaunchAt(&target, 820, target.m_pos);
      break;
    case 2455:  // blue rings, beams of light
      Launch(&target, {886, 441});
      PlayWave("effect\\S포이즌버스터.wav");
      return LaunchLinked(target, 931, show.targetId);
  }
}

void ShowOfBoth(const SkillShow& show, CGameActor& source, CGameActor& target) {
  switch (show.skillId) {
    case 231:  // a thrown bottle
      LaunchSkillEffect(299, &source, &target, GetShownLevel(show));
      break;
    case 364:  // blue sparks fly
      Pose(source, 88, 0, 3, 1000);
      LaunchAt(&source, 378, target.m_pos);
      Launch(&target, 379);
      break;
    case 374:  // a thin beam between both
      LaunchLinked(source, 384, show.targetId);
      for (const int effectId : {385, 407}) {
        Launch(&source, effectId);
        Launch(&target, effectId);
      }
      break;
    case 396:  // a thick beam between both
      LaunchLinked(source, 395, show.targetId);
      Launch(&source, 396);
      Launch(&target, 396);
      break;
    case 428:  // popping sparks, a red pulse
    case 429:
    case 430:
      Relaunch(source, 418);
      Relaunch(source, 544);
      Launch(&source, 572);
      break;
    case 446:  // a thrown potion
      LaunchSkillEffect(541, &source, &target, 4);
      Launch(&target, 220);
      break;
    case 1010:  // a loud voice
      Perform(source);
      PlayWave("amon_ra_die01.wav");
      LaunchAt(&source, 606, target.m_pos);
      break;
    case 1011:  // a wink
      source.SendMsg(nullptr, AM_EMOTION, 30);
      PlayWave("effect\\vallentine.wav");
      LaunchAt(&source, 607, target.m_pos);
      break;
    case 2204:  // a ring of frost
      LaunchRing(source, 801);
      return PlayWave("jack_frost.wav");
    case 2230:  // three coloured fire balls
      LaunchAt(&source, 751, target.m_pos);
      break;
    case 2342:  // a lance of clouds
      Launch(&source, 886);
      if (LaunchAt(&source, 892, target.m_pos)) PlayWave("effect\\SR_CRESCENTELBOW.wav");
      break;
    case 2383:  // beams of light on both
      LaunchLinked(target, 849, show.targetId);
      LaunchLinked(source, 849, show.sourceId);
      return PlayWave("effect\\하모나이즈.wav");
    case 2477:  // blue fire balls
      Launch(&source, 886);
      LaunchAt(&source, 913, target.m_pos);
      PlayWave("effect\\G카트캐논.wav");
      LaunchAt(&source, 439, target.m_pos);
      break;
    case 2480:  // red sparks fly
      PlayWave("effect\\S바큠익스트림.wav");
      LaunchAt(&target, 216, source.m_pos);
      break;
    case 2493:  // speed lines
      Launch(&source, 886);
      if (LaunchAt(&source, 439, target.m_pos)) PlayWave("effect\\G스포어익스플로젼.wav");
      break;
  }
}

void ShowOfAnybody(const CGameMode& mode, const SkillShow& show, CGameActor* source, CGameActor* target) {
  const auto launchOnBoth = [&](int effectId) {
    Launch(source, effectId);
    Launch(target, effectId);
  };
  switch (show.skillId) {
    case 124:  // a trap goes
      Launch(mode.m_world->FindSkillById(show.targetId), 100);
      break;
    case 395:  // moonlight
      if (source && !source->HasEffect(394)) Launch(source, 394);
      return PlayWave("effect\\달빛.wav");
    case 487:  // a blue flicker
      Launch(source, 500);
      return PlayWave("effect\\ac_concentration.wav");
    case 555:
      if (source) source->SendMsg(nullptr, AM_SHOW_SMOKE);
      if (target) target->SendMsg(nullptr, AM_SHOW_SMOKE);
      Launch(target, 344);
      break;
    case 2017:  // a blast, yellow rings
      Launch(source, 17);
      if (!target) break;
      Shake();
      PlayWave("effect\\mon_맹룡과강.wav");
      return Launch(target, {263, 330});
    case 2217:  // a whirl
      if (target) {
        LaunchAt(source, 804, target->m_pos);
      } else {
        Launch(source, 804);
      }
      break;
    case 2218:  // a coloured whirl, which takes the orbs
    case 2219:
    case 2220:
    case 2221: {
      const int effectId = 970 + (show.skillId - 2218);
      if (target) LaunchAt(target, effectId, target->m_pos);
      if (source) source->ResetOrbs(effectId);
      break;
    }
    case 2481:  // a thrown mushroom
      PlayWave("effect\\G스포어익스플로젼.wav");
      LaunchSkillEffect(914, source, target, 4);
      break;
    case 8002:  // rising sparks
      return launchOnBoth(456);
    case 8005:  // both change places
      PlayWave("effect\\h_castling.wav");
      return launchOnBoth(570);
    case 8006:  // a shield
      PlayWave("effect\\h_defence.wav");
      return launchOnBoth(569);
  }
}

}  // namespace
}  // namespace stage

void PlaySpecialShow(CGameMode& mode, const SkillShow& show) {
  if (show.source) stage::ShowOfSource(mode, show, *show.source);
  if (show.target) stage::ShowOfTarget(mode, show, *show.target);
  if (show.source && show.target) stage::ShowOfBoth(show, *show.source, *show.target);
  stage::ShowOfAnybody(mode, show, show.source, show.target);
}
