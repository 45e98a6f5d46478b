// Skills whose show has more to it than effects and a sound, by who must be in sight for it.
#include <algorithm>

#include "actors/objects/msg_effect.h"
#include "actors/objects/skill.h"
#include "actors/pc/player.h"
#include "app/client_info.h"
#include "app/messages.h"
#include "base/random.h"
#include "data/client_context.h"
#include "effects/effect_id.h"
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
    case 113:
    case 486:
      return Relaunch(source, kEffectSpreadingPulse);
    case 131:  // the falcon springs a trap
      if (CSkill* unit = mode.m_world->FindSkillById(show.targetId)) {
        Launch(unit, kEffectSpringingTrap);
        SendFalcon(source, unit->m_pos);
      }
      break;
    case 175:
      LaunchAt(&mode.GetPlayer(), kEffectSelfDestruction, source.m_pos);
      break;
    case 249:
    case 356:
    case 8204:
    case 8220:
      source.SendMsg(nullptr, AM_SHOW_GUARD_RING);
      break;
    case 258:  // quick hands
      return Relaunch(source, 250);
    case 268:
      PlayWave("effect\\mon_맹룡과강.wav");
      Shake();
      Relaunch(source, kEffectManySparkles);
      Launch(&source, kEffectSlowRings);
      return Pose(source, 96, 0, 0, 20);
    case 269:
      return Pose(source, 96, 3, 3, 3000);
    case 270:
      Shake();
      PlayWave("effect\\mon_폭기.wav");
      Relaunch(source, kEffectSparkles);
      Launch(&source, kEffectSlowRings);
      source.SetSeqStepTicks(30);
      return Pose(source, 96, 1, 2, 1000);
    case 318:
      Perform(source);
      if (source.IsPlayer()) Launch(&source, kEffectJoke);
      break;
    case 326:
      Pose(source, 96, 0, 0, 1200);
      if (source.IsPlayer()) Launch(&source, kEffectScream);
      break;
    case 355:
      Relaunch(source, kEffectLowSpellRings);
      Relaunch(source, kEffectBlueDoubles);
      Pose(source, 32, 0, 5, 1000);
      return PlayWave("effect\\오라 블레이드.wav");
    case 357:
      return Relaunch(source, kEffectPaleYellowGlow);
    case 359:
    case 360:
    case 8206:
      Relaunch(source, kEffectRedGlow);
      Shake();
      return PlayWave("effect\\버서크.wav");
    case 389:
      source.SendMsg(nullptr, AM_SHOW_SMOKE);
      break;
    case 411:
      if (source.HasEffect(kEffectEndOfRun)) {
        Launch(&source, kEffectSmallBlueSpikes);
      } else if (!source.HasEffect(kEffectFootprints)) {
        Launch(&source, kEffectFootprints);
      }
      break;
    case 425:
      PlayWave("effect\\T_바람방출.wav");
      for (const int effectId : {int{kEffectLightBlueStorm}, kEffectFirstLetter + GetShownLevel(show) - 1}) {
        source.RemoveEffect(effectId);
        Launch(&source, effectId);
      }
      break;
    case 426:
      Launch(&source, kEffectSlidingInSpinning);
      return source.RemoveEffect(kEffectSlidingOut);
    case 431:
    case 432:
    case 433:
      Relaunch(source, kEffectComfortRings);
      Launch(&source, kEffectBluePulseAndSparks);
      break;
    case 444:
      PlayWave("effect\\T_변신.wav");
      return Shake();
    case 2009:
      Shake();
      Launch(&source, kEffectDragonsRoar);
      return PlayWave("dragon_h.wav");
    case 2029:
      Shake();
      PlayWave("effect\\mon_맹룡과강.wav");
      return Launch(&source, {kEffectYellowRings, kEffectGoldenStreaks});
    case 2287:
      PlayWave("effect\\shadowform.wav");
      Launch(&source, kEffectBlackSpellRings);
      if (show.sourceId != 0 && show.targetId != 0) LaunchLinked(source, kEffectDarkBeam, show.targetId);
      break;
    case 2334:
      Launch(&source, kEffectBlueRings);
      Pose(source, 96, 3, 3, 3000);
      return PlayWave("effect\\SR_CURSEDCIRCLE.wav");
    case 2445:
      Launch(&source, {kEffectBlueRings, kEffectBlueCastingRing});
      PlayWave("effect\\S스펠피스트.wav");
      PlayWave("effect\\S파이어워크.wav");
      return PlayWave("effect\\S일렉트릭워크.wav");
    case 2492:
      Launch(&source, kEffectBlueRings);
      Shake();
      return PlayWave("effect\\G하울링오브만드라고라.wav");
  }
}

void ShowHealing(CGameActor& target, int amount) {
  Launch(&target, amount >= 4000   ? kEffectGreatBlessingCircle
                  : amount >= 2000 ? kEffectBlessingCircle
                  : amount >= 200  ? kEffectHealingCircle
                                   : kEffectWhiteHealing);
  ShowNumber(target, amount, kHpColor);
}

bool IsSoulLinkSkill(int id) {
  return id == 445 || (id >= 447 && id <= 458) || id == 460 || id == 461 || id == 494 || (id >= 572 && id <= 575);
}

void ShowOfTarget(CGameMode& mode, const SkillShow& show, CGameActor& target) {
  if (IsSoulLinkSkill(show.skillId)) {
    LaunchLinked(target, kEffectSoulLetters, show.targetId);
    return Relaunch(target, kEffectSlowBlueDoubles);
  }
  switch (show.skillId) {
    case 9:  // the number of spirit points
      return ShowNumber(target, std::max(show.amount, 1), kSpColor);
    case 16: {
      const Vec3& listener = mode.GetPlayer().m_pos;
      Launch(&target, kEffectTurningToStone);
      return PlayWave("_stonecurse.wav", target.m_pos.x - listener.x, 0, target.m_pos.z - listener.z);
    }
    case 28:  // healing
    case 334:
    case 2043:
    case 2051:
    case 8001:
      return ShowHealing(target, show.amount);
    case 54:
      Launch(&target, kEffectResurrection);
      if (CClientContext::IsPlayerJob(target.GetEffectiveJob())) Launch(&target, kEffectShrinkingYellowRings);
      break;
    case 71:
      if (g_serviceType == kServiceKorea) Launch(&target, kEffectSlowedPoison);
      break;
    case 211:
      if (show.sourceId == CClientContext::GetInstance().m_accountId) {
        Chat(FormatMsg(kTextMoneyTaken, mode.GetCachedName(target.m_gid), show.amount), kChatPink, kChatBattle);
      }
      LaunchAt(&target, kEffectFlyingCoins, target.m_pos);
      Launch(&target, kEffectStolenCoin);
      break;
    case 335:
      Launch(&target, kEffectBlueBlessing);
      return ShowNumber(target, show.amount, kSpColor);
    case 366:
      Relaunch(target, kEffectFlickeringWeapon);
      return PlayWave("effect\\마법력 증폭.wav");
    case 434:
      PlayWave("effect\\T_등록.wav");
      return Relaunch(target, kEffectBluePulseAndSparks);
    case 465:
      PlayWave("effect\\T_마법반사.wav");
      Relaunch(target, kEffectTrail);
      Launch(&target, kEffectBluePulse);
      break;
    case 470:
      PlayWave("effect\\T_슈웃.wav", 0, -50, 0);
      Relaunch(target, kEffectShrinking);
      Launch(&target, 589);
      break;
    case 471:
      PlayWave("effect\\T_공격력.wav");
      return Relaunch(target, kEffectGrowingCopies);
    case 472:
      PlayWave("effect\\T_방어형.wav");
      Shake();
      Relaunch(target, kEffectManySparkles);
      Launch(&target, kEffectSlowRings);
      break;
    case 476:
      LaunchAt(&target, kEffectShieldsAndSwords, target.m_pos);
      break;
    case 513:
      LaunchAt(&target, kEffectGunsFlyingApart, target.m_pos);
      break;
    case 2054:
      PlayWave("effect\\AB_duplelight.wav");
      if (!target.HasEffect(kEffectThunderOrbs)) LaunchCounted(target, kEffectThunderOrbs, 2);
      break;
    case 2298:
      LaunchAt(&target, kEffectJewelleryFlyingApart, target.m_pos);
      break;
    case 2455:
      Launch(&target, {kEffectBlueRings, kEffectBlueCastingRing});
      PlayWave("effect\\S포이즌버스터.wav");
      return LaunchLinked(target, kEffectPinkTrails, show.targetId);
  }
}

void ShowOfBoth(const SkillShow& show, CGameActor& source, CGameActor& target) {
  switch (show.skillId) {
    case 231:
      LaunchSkillEffect(kEffectThrownPotion, &source, &target, GetShownLevel(show));
      break;
    case 364:
      Pose(source, 88, 0, 3, 1000);
      LaunchAt(&source, kEffectSparkFanAndBlueLight, target.m_pos);
      Launch(&target, kEffectDeepeningBlueTint);
      break;
    case 374:
      LaunchLinked(source, kEffectThinBeam, show.targetId);
      for (const int effectId : {int{kEffectGoldenLight}, 407}) {
        Launch(&source, effectId);
        Launch(&target, effectId);
      }
      break;
    case 396:
      LaunchLinked(source, kEffectThickBeam, show.targetId);
      Launch(&source, kEffectPinkGlow);
      Launch(&target, kEffectPinkGlow);
      break;
    case 428:
    case 429:
    case 430:
      Relaunch(source, kEffectRedSparkles);
      Relaunch(source, kEffectRedPulse);
      Launch(&source, kEffectPoppingRedSparks);
      break;
    case 446:
      LaunchSkillEffect(kEffectThrownBerserkPotion, &source, &target, 4);
      Launch(&target, kEffectRisingRedLines);
      break;
    case 1010:
      Perform(source);
      PlayWave("amon_ra_die01.wav");
      LaunchAt(&source, kEffectLoudVoice, target.m_pos);
      break;
    case 1011:
      source.SendMsg(nullptr, AM_EMOTION, 30);
      PlayWave("effect\\vallentine.wav");
      LaunchAt(&source, kEffectWink, target.m_pos);
      break;
    case 2204:
      LaunchRing(source, kEffectFrostLine);
      return PlayWave("jack_frost.wav");
    case 2230:
      LaunchAt(&source, kEffectColoredFireBalls, target.m_pos);
      break;
    case 2342:
      Launch(&source, kEffectBlueRings);
      if (LaunchAt(&source, kEffectCloudLances, target.m_pos)) PlayWave("effect\\SR_CRESCENTELBOW.wav");
      break;
    case 2383:
      LaunchLinked(target, kEffectBlueTrail, show.targetId);
      LaunchLinked(source, kEffectBlueTrail, show.sourceId);
      return PlayWave("effect\\하모나이즈.wav");
    case 2477:
      Launch(&source, kEffectBlueRings);
      LaunchAt(&source, kEffectBlueFireBalls, target.m_pos);
      PlayWave("effect\\G카트캐논.wav");
      LaunchAt(&source, kEffectSpeedLines, target.m_pos);
      break;
    case 2480:
      PlayWave("effect\\S바큠익스트림.wav");
      LaunchAt(&target, kEffectRedSparkFan, source.m_pos);
      break;
    case 2493:
      Launch(&source, kEffectBlueRings);
      if (LaunchAt(&source, kEffectSpeedLines, target.m_pos)) PlayWave("effect\\G스포어익스플로젼.wav");
      break;
  }
}

void ShowOfAnybody(const CGameMode& mode, const SkillShow& show, CGameActor* source, CGameActor* target) {
  const auto launchOnBoth = [&](int effectId) {
    Launch(source, effectId);
    Launch(target, effectId);
  };
  switch (show.skillId) {
    case 124:
      Launch(mode.m_world->FindSkillById(show.targetId), kEffectRemovedTrap);
      break;
    case 395:
      if (source && !source->HasEffect(kEffectFieryIvy)) Launch(source, kEffectFieryIvy);
      return PlayWave("effect\\달빛.wav");
    case 487:
      Launch(source, kEffectBlueFlicker);
      return PlayWave("effect\\ac_concentration.wav");
    case 555:
      if (source) source->SendMsg(nullptr, AM_SHOW_SMOKE);
      if (target) target->SendMsg(nullptr, AM_SHOW_SMOKE);
      Launch(target, kEffectPortalCircle);
      break;
    case 2017:
      Launch(source, kEffectYellowBlast);
      if (!target) break;
      Shake();
      PlayWave("effect\\mon_맹룡과강.wav");
      return Launch(target, {kEffectYellowRings, kEffectGoldenStreaks});
    case 2217:
      if (target) {
        LaunchAt(source, kEffectWhirl, target->m_pos);
      } else {
        Launch(source, kEffectWhirl);
      }
      break;
    case 2218:
    case 2219:
    case 2220:
    case 2221: {
      const int effectId = kEffectRedWhirl + (show.skillId - 2218);
      if (target) LaunchAt(target, effectId, target->m_pos);
      if (source) source->ResetOrbs(effectId);
      break;
    }
    case 2481:
      PlayWave("effect\\G스포어익스플로젼.wav");
      LaunchSkillEffect(kEffectThrownMushroom, source, target, 4);
      break;
    case 8002:
      return launchOnBoth(kEffectRisingSparks);
    case 8005:
      PlayWave("effect\\h_castling.wav");
      return launchOnBoth(kEffectChangingPlaces);
    case 8006:
      PlayWave("effect\\h_defence.wav");
      return launchOnBoth(kEffectShield);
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
