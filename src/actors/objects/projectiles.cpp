#include "actors/objects/projectiles.h"

#include <algorithm>
#include <span>

#include "actors/actor_messages.h"
#include "base/clock.h"
#include "base/trunc_int.h"
#include "data/id_list.h"

namespace {

struct AttackSprite {
  std::string_view jobs, name;
};

constexpr std::string_view kUsualArrow = "skel_archer_arrow";
constexpr AttackSprite kBullets[] = {
    {"1410, 1550", "PEACH_TREE_BULLET"},
    {"1412, 1531", "GINSENG_BULLET"},
    {"1495", "STONE_SHOOTER_BULLET"},
    {"1498", "GARBOK_SHOOTER_BULLET"},
    {"1500, 1555", "PARASITE_BULLET"},
    {"1664", "CANON_BULLET"},
    {"1665", "CANON_BULLET_1"},
    {"1666", "CANON_BULLET_2"},
    {"1667", "CANON_BULLET_3"},
    {"1688, 2021", "LADY_MORUN_BULLET"},
    {"1865", "RAGGED_ZOMBIE_BULLET"},
    {"2364", "PETAL_BULLET"},
    {"2475", "MG_CORRUPTION_ROOT_BULLET"},
};

constexpr std::string_view kUsualPlantAttack = "mandragora_atk";
constexpr AttackSprite kPlantAttacks[] = {
    {"1068", "hydra_atk"},          {"1704, 1709", "mor_odium_ef"},       {"1781", "drosera_bullet"},
    {"1884, 1886", "MAVKA_BULLET"}, {"1957 to 1961", "ENTWEIHEN_BULLET"}, {"1988", "NEPENTHES_BULLET"},
};

SpriteFiles LoadAttackSprite(std::string_view name) { return SpriteFiles::Load(std::string("몬스터\\").append(name)); }

SpriteFiles LoadAttackSprite(std::span<const AttackSprite> table, MsgArg job, std::string_view usual) {
  const auto row =
      std::ranges::find_if(table, [=](const AttackSprite& row) { return IsListed(row.jobs, static_cast<int>(job)); });
  return LoadAttackSprite(row != table.end() ? row->name : usual);
}

constexpr Vec3 kToChest{0, -10, 0};
constexpr int kFlightFrames = 8;

}  // namespace

MsgArg CArrowEffect::SendMsg(CGameObject* /*sender*/, int message, MsgArg a, MsgArg b, MsgArg c, MsgArg d) {
  if (message != AM_INIT && message != AM_PLACE) return 0;
  m_startPos = m_pos = *FromMsgArg<const Vec3>(a) + kToChest;
  if (message == AM_INIT) {
    SetSpriteFiles(LoadAttackSprite(kBullets, d, kUsualArrow));
    m_targetGid = static_cast<std::uint32_t>(b);
    GetTargetPos(m_targetGid, m_targetPos);
  } else {
    SetSpriteFiles(LoadAttackSprite(kUsualArrow));
    m_targetGid = 0;
    m_targetPos = *FromMsgArg<const Vec3>(b) + kToChest;
  }
  m_speedFactor = 1;
  m_isVisible = 0;
  m_stateStartTick = NowMs();
  if (c) m_delay = *FromMsgArg<const float>(c);
  return 0;
}

// False when there is no way to fly.
bool CArrowEffect::Launch() {
  constexpr float kShortShot = 40;
  Vec3 aim;
  if (m_targetGid == 0 || !GetTargetPos(m_targetGid, aim)) aim = m_targetPos;
  aim.Add(kToChest);
  const float distance = GetDistance3dTo(aim.x, aim.y, aim.z);
  if (distance == 0) return false;
  if (distance < kShortShot) m_speedFactor = kShortShot / distance;
  m_velocity = (aim - m_pos) * (m_speedFactor / kFlightFrames);
  TurnTo(aim.x, aim.z);
  m_isVisible = 1;
  return true;
}

bool CArrowEffect::OnProcess() {
  const float flown = GetElapsedFrames() - m_delay;
  if (flown < 0) return true;
  if (!m_isVisible && !Launch()) return false;
  m_curAction = m_baseAction;
  if (++m_frameCount > kFlightFrames) m_curMotion = std::min(m_curMotion + 1, GetMotionCount() - 1);
  m_sprAngle = GetScreenAngle(m_roty);
  m_pos = m_startPos + m_velocity * flown;
  return flown <= kFlightFrames / m_speedFactor;
}

CMandraAttackEffect::CMandraAttackEffect() { SetSpriteFiles(LoadAttackSprite(kUsualPlantAttack)); }

MsgArg CMandraAttackEffect::SendMsg(CGameObject* /*sender*/, int message, MsgArg a, MsgArg b, MsgArg c, MsgArg /*d*/) {
  constexpr int kQuickJob = 1068;
  if (message != AM_INIT) return 0;
  SetSpriteFiles(LoadAttackSprite(kPlantAttacks, c, kUsualPlantAttack));
  Vec3 target;
  GetTargetPos(static_cast<std::uint32_t>(a), target);
  m_pos = target;
  m_isVisible = 1;
  m_stateStartTick = NowMs();
  if (c == kQuickJob) {
    ChangeMotionSpeed(2);
  } else {
    ScaleMotionSpeed(1);
  }
  if (b) m_delay = *FromMsgArg<const float>(b);
  return 0;
}

bool CMandraAttackEffect::OnProcess() {
  const float age = GetElapsedFrames() - m_delay;
  m_isVisible = age >= 0;
  if (!m_isVisible) return true;
  const int frame = TruncInt(age / m_motionSpeed), last = GetMotionCount() - 1;
  m_curMotion = std::min(frame, last);
  if (frame > last) m_isMotionFinished = 1;
  return !m_isMotionFinished;
}
