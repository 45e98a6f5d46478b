#include "actors/objects/skill.h"

#include <algorithm>

#include "actors/pc/pc_copies.h"
#include "base/clock.h"
#include "base/random.h"
#include "data/client_context.h"
#include "data/id_list.h"
#include "effects/effect_id.h"
#include "effects/qrv_effect.h"
#include "game/game_mode.h"
#include "render/renderer.h"
#include "ui/signs/balloon_text.h"
#include "world/actor_pick.h"
#include "world/model_instance.h"
#include "world/world.h"

namespace {

// Units of other kinds can't be clicked and have neither model nor trigger.
struct UnitPlacing {
  int kind;
  bool isPickable;
  int triggerEffect;
  bool hasModel;
};

// clang-format off
constexpr UnitPlacing kUnitPlacings[] = {
    {127, false,  -1, false}, {237, false,  -1, false},
    {188, false,  -1, false}, {220, false,  -1, false}, {221, false,  -1, false}, {235, false,  -1, false},
    {138, true,   -1, true},  {144, true,   -1, true},  {145, true,   -1, true},  {147, true,   -1, true},
    {153, true,   -1, true},  {229, true,   -1, true},
    {141, true,   -1, false},
    {143, true,  106, true},  {148, true,   -1, true},  {149, true,  139, true},  {150, true,   99, true},
    {151, true,  108, true},  {152, true,  107, true},
    {189, false,  -1, false}, {190, false, 107, false}, {191, false,  99, false}, {194, false,  99, false},
    {192, false, 139, false}, {193, false, 108, false},
    {210, false, 139, true},  {211, false, 139, true},  {212, false, 139, true},  {213, false, 139, true},
    {214, false, 107, true},  {217, false, 107, true},  {215, false, 108, true},  {216, false, 107, true},
    {218, true,  464, false}, {222, true,  464, false},
    {228, false, 106, false},
    {230, true,  106, false}, {231, true,  106, false}, {232, true,  106, false}, {233, true,  106, false},
    {240, true,  106, false},
};
// clang-format on

struct TrapFile {
  int kind;
  const char* name;
};

constexpr TrapFile kTrapFiles[] = {
    {143, "외부소품\\트랩03_3.rsm"},    {218, "외부소품\\트랩03_3.rsm"},    {222, "외부소품\\트랩03_3.rsm"},
    {230, "외부소품\\트랩03_3.rsm"},    {144, "외부소품\\트랩02.rsm"},      {145, "외부소품\\트랩01.rsm"},
    {203, "외부소품\\트랩01.rsm"},      {147, "외부소품\\트랩03.rsm"},      {148, "외부소품\\트랩03_6.rsm"},
    {149, "외부소품\\트랩03_4.rsm"},    {150, "외부소품\\트랩03_5.rsm"},    {151, "외부소품\\트랩03_2.rsm"},
    {152, "외부소품\\트랩04.rsm"},      {153, "외부소품\\트랩05.rsm"},      {210, "event\\3차트랩_변화01.rsm"},
    {211, "event\\3차트랩_변수01.rsm"}, {212, "event\\3차트랩_변지01.rsm"}, {213, "event\\3차트랩_변풍01.rsm"},
    {214, "event\\3차트랩_화01.rsm"},   {215, "event\\3차트랩_수01.rsm"},   {216, "event\\3차트랩_풍01.rsm"},
    {217, "event\\3차트랩_지01.rsm"},   {229, "event\\3차트랩_가시01.rsm"},
};

constexpr int kShockTrapKind = 148;

int GetUnitHitEffect(int skillId) {
  if (skillId == 18) return 49;
  if (skillId == 79) return 152;
  if (skillId == 85) return 52;
  if (skillId == 89) return 51;
  if (skillId >= 428 && skillId <= 430) return 583;
  return skillId < 493 ? 0 : -1;
}

}  // namespace

CSkill::CSkill(std::uint32_t unitGid) : m_unitGid(unitGid) {
  m_job = 126;
  m_isPickable = m_isVisibleBody = 0;
}

bool CSkill::IsBreakable(int kind) { return IsListed({141, 143, 152, 218, 222, 230}, kind); }

CSkill::~CSkill() { RemoveTrapModel(); }

MsgArg CSkill::SendMsg(CGameObject* sender, int message, MsgArg a, MsgArg b, MsgArg c, MsgArg d) {
  switch (message) {
    case AM_SAY:
      Say(TextFromMsgArg(a));
      return 0;
    case AM_SKILL_HIT:
      Hit(*FromMsgArg<const SkillHitInfo>(a));
      return 0;
    case AM_SKILL_UNIT_45:
      Place(*FromMsgArg<const SkillUnitInfo>(a));
      return 0;
    case AM_SKILL_UNIT_47:
      ChangeKind(static_cast<int>(a));
      return 0;
    case AM_SKILL_UNIT_119:
      Reveal();
      return 0;
    default:
      return CGameActor::SendMsg(sender, message, a, b, c, d);
  }
}

// The traps of strangers stay hidden.
void CSkill::Place(const SkillUnitInfo& info) {
  const CClientContext& context = CClientContext::GetInstance();
  m_unitRange = info.range;
  m_unitGid = info.unitGid;
  SetGid(m_unitGid);
  SetJob(info.kind);
  m_isVisibleBody = info.isVisible || info.creatorGid == context.m_accountId ||
                    context.GetPartyMemberById(info.creatorGid).m_recordKind != 0;
  m_pos = GetGameMode()->GetWorldPos(info.x, info.y);
  m_triggerEffectId = -1;

  if (!m_isVisibleBody) Hide();
  const int kind = GetEffectiveJob();
  if (const auto* row = std::ranges::find(kUnitPlacings, kind, &UnitPlacing::kind); row != std::end(kUnitPlacings)) {
    m_isPickable = row->isPickable;
    m_triggerEffectId = row->triggerEffect;
    if (row->hasModel) LoadTrapModel();
  }
  if (kind == 127 || kind == 237) PlayWaveHere("effect\\EF_FireWall.wav");
  if (kind == 189 && GameRand() % 8 == 0) PlayWaveHere("effect\\화염진.wav");
  ShowShockWave();
  if (kind == 209) CopyCreator();
}

void CSkill::ChangeKind(int kind) {
  constexpr int kSprungTrap = 140;
  SetJob(kind);
  if (kind == kOpenPortalKind) PlayWaveHere("effect\\EF_Portal.wav");
  if (kind == kSprungTrap && m_triggerEffectId != -1) {
    if (CQrvEffect* effect = LaunchEffect(m_triggerEffectId)) effect->SetPoint(m_pos);
  }
  m_effectCounter = kLongAgo;
  LoadTrapModel();
  SpringTrapModel();
}

void CSkill::Hide() {
  RemoveTrapModel();
  StopEffect(kEffectShockWave);
}

void CSkill::Reveal() {
  if (m_isVisibleBody) return;
  m_isVisibleBody = 1;
  LoadTrapModel();
  ShowShockWave();
}

// Asked again and again: the player may have switched effects off and on again.
void CSkill::ShowShockWave() {
  const int kind = GetEffectiveJob();
  const bool hasWave = (kind == kShockTrapKind && m_isVisibleBody) || kind == 216;
  if (hasWave && !HasEffect(kEffectShockWave)) LaunchEffect(kEffectShockWave);
}

void CSkill::Say(std::string_view text) {
  if (text.empty()) return;
  m_balloonTick = NowMs();
  if (!m_balloon) {
    auto* balloon = new UITransBalloonText;
    balloon->Create(8, 8);
    UIWindowMgr::GetInstance().AddWindowBottom(balloon);
    m_balloon = balloon;
  }
  m_balloon->SetText(text, 35);
  m_balloon->m_textColor = ColorRef(0xFF8080);
  m_balloon->m_shadowColor = ColorRef();
  m_balloonWidth = m_balloon->m_w;
  m_balloonHeight = m_balloon->m_h;
  m_balloon->Move(m_screenX - m_balloonWidth / 2, m_screenY - ScaleToScreenHeight(110));
}

void CSkill::Hit(const SkillHitInfo& hit) {
  constexpr int kMostHits = 36;
  constexpr std::uint32_t kBetweenHits = 200;
  CGameActor* target = GetGameMode()->FindActorOrPlayer(hit.targetGid);
  if (!target) return;
  const int count = std::clamp(hit.count, 1, kMostHits);
  for (int i = 0; i < count; ++i) {
    DamageInfo damage{.targetGid = hit.targetGid,
                      .damage = hit.damage / count,
                      .dueTime = NowMs() + kBetweenHits * i,
                      .attackerGid = m_unitGid,
                      .pushX = hit.pushX,
                      .pushY = hit.pushY,
                      .hitEffect = GetUnitHitEffect(hit.skillId),
                      .total = hit.level,
                      .motionFactor = static_cast<float>(hit.hitMotionTime) / 288};
    target->SendMsg(this, AM_QUEUE_DAMAGE, ToMsgArg(&damage), damage.damage * (i + 1));
  }
  SpringTrapModel();
}

// A likeness of who made the unit, without what he wears.
void CSkill::CopyCreator() const {
  CGameMode& mode = *GetGameMode();
  const auto* creator = dynamic_cast<const CPc*>(mode.FindActorOrPlayer(m_creatorGid));
  if (!creator) return;
  ActorLook look;
  look.job = creator->GetEffectiveJob();
  look.sex = creator->m_sex;
  look.head = creator->m_head;
  CPc model;
  model.SetLook(look);
  model.m_pos = m_pos;
  auto copy = std::make_unique<CHalluPC>(model);
  copy->SetArgb(180, 255, 255, 255);
  mode.AddWorldObject(std::move(copy));
}

void CSkill::LoadTrapModel() {
  const auto* file = std::ranges::find(kTrapFiles, GetEffectiveJob(), &TrapFile::kind);
  if (file == std::end(kTrapFiles) || !m_isVisibleBody) return;
  RemoveTrapModel();
  m_trapModelRes = ResRef(CResourceCache::GetInstance().Get<C3dModelRes>(file->name));
  if (!m_trapModelRes || m_trapModelRes->m_nodes.empty()) return;
  m_trapModel = std::make_unique<C3dModelInstance>();
  m_trapModel->SetAnimSpeed(1);
  m_trapModel->SetPosition(m_pos);
  m_trapModel->Build(*m_trapModelRes.get());
  m_trapModel->m_name = file->name;
  m_trapModel->m_blockType = 3;
  m_trapModel->m_animType = 0;
  m_trapModel->SetLight({0.5f, 0.7f, 0.5f}, {1, 1, 1}, {0.5f, 0.5f, 0.5f});
  CWorld::GetInstance()->m_quadRoot.Insert(m_trapModel.get(), 0);
}

void CSkill::RemoveTrapModel() {
  if (!m_trapModel) return;
  if (CWorld* world = CWorld::GetInstance()) world->m_quadRoot.Remove(m_trapModel.get(), 0);
  m_trapModel.reset();
  if (m_loopEffect) StopEffect(m_loopEffect->m_effectId);
  m_loopEffect = nullptr;
}

// It lies still until somebody has stepped on it, and plays its animation once.
void CSkill::SpringTrapModel() {
  if (m_trapModel) m_trapModel->m_animType = 1;
}

void CSkill::Render(const Matrix& view) {
  if (!m_isVisibleBody) return ProjectToScreen(view);
  const Standpoint at = Project(view);
  if (at.viewDepth <= 0) return;
  const CRenderer& renderer = *CRenderer::GetInstance();
  const float halfWidth = 2 * m_lastPixelRatio * renderer.GetScreenXRatio();
  const float height = 2 * m_lastPixelRatio * renderer.GetScreenYRatio();
  AddPickRect(PickRect(at.x - halfWidth, at.y - height, at.x + halfWidth, at.y, at.oow), at.x, at.y);
}

void CSkill::AddPickRect(const PickRect& rect, float x, float y) {
  constexpr float kPriority = 350;
  constexpr int kLeastSize = 34;
  if (m_isPickable) {
    PickEntry entry = rect.MakeEntry(kPriority, kLeastSize);
    entry.id = static_cast<int>(m_unitGid);
    entry.code = GetEffectiveJob();
    entry.kind = kPickSkillUnit;
    g_actorPickRoot.Insert(entry);
  }
  SetTlvert(x, y);
}
