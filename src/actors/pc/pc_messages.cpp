// What a player's character is told beyond what every actor is.
#include "actors/pc/pc.h"
#include "base/trunc_int.h"
#include "data/jobs/job_rules.h"
#include "effects/effect_id.h"
#include "game/game_mode.h"
#include "ui/signs/gage.h"

namespace {

constexpr int kHpGaugeWidth = 60, kHpGaugeHeight = 5;
constexpr int kHpGaugeDrop = 12;  // below the feet, on a screen 480 pixels high

int CheckHeadDir(MsgArg direction) { return direction == 1 || direction == 2 ? static_cast<int>(direction) : 0; }

}  // namespace

MsgArg CPc::SendMsg(CGameObject* sender, int message, MsgArg a, MsgArg b, MsgArg c, MsgArg d) {
  switch (message) {
    case AM_STAND_AT:
    case AM_STAND_AT2:
      StandAt(*FromMsgArg<ActorInfo>(a), message == AM_STAND_AT2);
      break;
    case AM_APPEAR:
    case AM_APPEAR2:
      Appear(*FromMsgArg<ActorInfo>(a), message == AM_APPEAR2, b);
      break;
    case AM_MOVE_TO:
    case AM_MOVE_TO2:
      MoveTo(*FromMsgArg<ActorMoveInfo>(a), message == AM_MOVE_TO2, false);
      break;
    case AM_APPEAR_MOVING:
    case AM_APPEAR_MOVING2:
      MoveTo(*FromMsgArg<ActorMoveInfo>(a), message == AM_APPEAR_MOVING2, true);
      break;
    case AM_SHOW_HP_GAUGE:
      ShowHpGauge(static_cast<int>(a), static_cast<int>(b));
      break;
    case AM_HIDE_HP_GAUGE:
      HideHpGauge();
      break;
    case AM_ATTACHMENT_TICK:
      break;
    case AM_SET_HEAD_DIR:
      if (m_stateId == kStateStand || m_stateId == kStateSit) m_curMotion = CheckHeadDir(a);
      break;
    case AM_CHANGE_JOB:
    case AM_CHANGE_JOB_2:
    case AM_REFRESH_JOB_LOOK:
      RefreshJobLook();
      break;
    case AM_SET_COUNTER:
      m_counterKind = static_cast<int>(a);
      m_counter = static_cast<int>(b);
      break;
    default:
      return CGameActor::SendMsg(sender, message, a, b, c, d);
  }
  return 0;
}

// ---- Coming into sight ----

void CPc::WearRecord(ActorLook& look, bool hasItemIds) {
  look.job = AdjustJobForOption(look.job, look.effectState);
  if (hasItemIds) {
    SetLook2(look);
    SetLookValue41(look.robe, false);
  } else {
    SetLook(look);
  }
  SetOption(look.bodyState, look.effectState, look.healthState, false);
  SetPetActKind(look.petActKind);
  SetLookIds(look.guildId, look.emblemVersion);
  SetLookValue40(look.lookValue1, look.lookValue2);
}

void CPc::StandAt(ActorInfo& info, bool hasItemIds) {
  StandOnCell(info.x, info.y, info.dir);
  m_xSize = info.xSize;
  m_ySize = info.ySize;
  m_headDir = CheckHeadDir(info.headDir);
  m_clevel = info.head;
  WearRecord(info, hasItemIds);
  SetState(info.deadSit == 1 ? kStateDead : info.deadSit == 2 ? kStateSit : kStateStand);
}

void CPc::Appear(ActorInfo& info, bool hasItemIds, MsgArg appearKind) {
  SetGid(info.gid);
  m_speed = info.speed;
  StandAt(info, hasItemIds);
  if (appearKind == kAppearWithEffect && !IsBodyOptionBit6(m_effectState)) LaunchEffect(kEffectPortalCircle);
  ShowPartyAura(info.gid);
}

void CPc::MoveTo(ActorMoveInfo& info, bool hasItemIds, bool isNew) {
  SetGid(info.gid);
  m_speed = info.speed;
  m_headDir = 0;
  WearRecord(info, hasItemIds);
  if (isNew) SetPlace(GetGameMode()->GetWorldPosOfSubCell({info.srcX, info.srcY, info.subX, info.subY}));
  if (!StartWalk(info) && isNew) SetState(kStateStand);
  ShowPartyAura(info.gid);
}

void CPc::RefreshJobLook() {
  constexpr int kLastWeaponType = 30;
  SetJobLook(GetEffectiveJob());
  UpdateImf();
  if (m_weapon >= 1 && m_weapon <= kLastWeaponType) {
    SetWeapon(m_weapon);
  } else {
    SetWeaponItems(m_weapon);
  }
  SetShield(m_shield);
  ApplyHeadPalette();
  ApplyBodyPalette();
}

// ---- The gauge of a party's member ----

void CPc::ShowHpGauge(int hp, int maxHp) {
  if (!m_hpGauge) {
    auto gauge = std::make_unique<UIPcGage>();
    gauge->Create(kHpGaugeWidth, kHpGaugeHeight);
    UIPcGage* added = gauge.release();
    UIWindowMgr::GetInstance().AddWindowBottom(added);
    m_hpGauge = added;
  }
  m_hpGauge->SetHp(hp, maxHp);
  m_hpGauge->SetSp(0, 0);
  m_hpGauge->Move(m_screenX - kHpGaugeWidth / 2, m_screenY + ScaleToScreenHeight(kHpGaugeDrop));
}

void CPc::UpdateGaugePos() {
  if (UIPcGage* gauge = m_hpGauge) {
    const float drop = static_cast<float>(ScaleToScreenHeight(kHpGaugeDrop)) * m_lastPixelRatio;
    const int left = IsUnseen() ? -kHpGaugeWidth : m_screenX - kHpGaugeWidth / 2;  // off the screen while he hides
    gauge->Move(left, TruncInt(static_cast<float>(m_screenY) + drop));
  }
  UpdateMonsterGage();
}
