#include "actors/npc/npc.h"

#include "actors/npc/mercenary_ai.h"
#include "actors/objects/msg_effect.h"
#include "base/clock.h"
#include "base/trunc_int.h"
#include "data/client_context.h"
#include "effects/effect_id.h"
#include "game/game_mode.h"
#include "render/renderer.h"
#include "ui/signs/gage.h"

CNpc::CNpc() : m_lastEffectTick(NowMs()) {}

CNpc::~CNpc() {
  if (m_companionGage) UIWindowMgr::GetInstance().DeferDelete(m_companionGage);
  if (m_pcGage) UIWindowMgr::GetInstance().DeferDelete(m_pcGage);
}

void CNpc::InitLook(int job, int sex, int /*value*/) {
  SetJob(job);
  SetSex(sex);
  m_isPalette = 0;
}

void CNpc::SetJobLook(int job) {
  CClientContext& context = CClientContext::GetInstance();
  m_npcSprJob = job < 1000 ? job : 0;
  m_shadowZoom = context.GetNpcLocationRadius(job);
  if (IsArea(job)) return;
  const char* folder = job < 1000                        ? "NPC\\"
                       : IsHuman(job)                    ? "인간족\\몸통\\"
                       : CClientContext::IsHomunJob(job) ? "homun\\"
                                                         : "몬스터\\";
  SetSpriteFiles(SpriteFiles::Load(folder + context.GetJobName(job)));
}

MsgArg CNpc::SendMsg(CGameObject* sender, int message, MsgArg a, MsgArg b, MsgArg c, MsgArg d) {
  if (message == AM_SHOW_HP_GAUGE) {
    ShowGauge(static_cast<int>(a), static_cast<int>(b));
    return 0;
  }
  const MsgArg result = CGameActor::SendMsg(sender, message, a, b, c, d);
  if (message == AM_APPEAR) {
    const ActorInfo& info = *FromMsgArg<const ActorInfo>(a);
    m_isVisible = info.job != kPortalJob && info.job != kLauncherJob && info.job != kClickAreaJob;
    SetLookIds(info.guildId, info.emblemVersion);
  }
  if (message == AM_APPEAR || message == AM_STAND_AT) FitArea();
  return result;
}

// Once for each time that the server tells its place and size.
void CNpc::FitArea() {
  const int job = GetEffectiveJob();
  if (job == kLauncherJob) m_pos.y -= static_cast<float>(5 * m_ySize);
  if (job == kClickAreaJob) {
    m_xSize *= 2;
    m_ySize *= 2;
  }
}

void CNpc::ReportPosition() {
  if (!IsArea(GetEffectiveJob())) CGameActor::ReportPosition();
}

void CNpc::ReportRemoval() {
  if (!IsArea(GetEffectiveJob())) CGameActor::ReportRemoval();
}

bool CNpc::OnProcess() {
  if (!UpdateVanish()) return false;
  const int job = GetEffectiveJob();
  const bool isAlive = ProcessByJob(job);
  if (m_clevel != kPetLevel) PlayMotionSounds();

  const CClientContext& context = CClientContext::GetInstance();
  const int id = static_cast<int>(m_gid);
  if (const bool isHomun = context.IsHomunId(id); isHomun || context.IsMerId(id)) {
    const ObjectRef<CNpc> self(this);  // an order of the script may open a box, under which the world goes on
    if (isHomun) {
      RunScript(m_homunAI, CMercenaryAI::kHomun);
    } else {
      RunScript(m_mercAI, CMercenaryAI::kMercenary);
    }
    if (!self) return false;
  }
  if (context.IsPetId(id)) SendMsg(this, AM_SHOW_HP_GAUGE);
  PlaceGauges(m_lastPixelRatio);
  UpdateMonsterGage();

  const bool isChosen = (context.m_homunKnown && context.m_homunChoice.targetId == id) ||
                        (context.m_merKnown && context.m_merChoice.targetId == id);
  SendMsg(this, isChosen ? AM_SHOW_CURSOR_MARK : AM_HIDE_CURSOR_MARK);
  if (IsNpcJob(job)) UpdateQuestMark();
  return isAlive;
}

bool CNpc::ProcessByJob(int job) {
  switch (job) {
    case kPortalJob:
      LightPortal();
      return true;
    case kInertJob:
      return true;
    case kLauncherJob:  // his width is the time between two effects, and his speed tells which
      if (ElapsedMs(m_lastEffectTick) > static_cast<std::uint32_t>(m_xSize) * 1000) {
        m_lastEffectTick = NowMs();
        LaunchEffect(m_speed);
      }
      return true;
    case kClickAreaJob:
      ProcessDelayedMsgs();
      break;
    default:
      FreezeIfPetrified();
      ProcessStatusTimers();
      ProcessDelayedMsgs();
      RecoverColor();
  }
  UpdateAttachedWindows();
  return ProcessState();
}

// The player may have switched effects off and on again.
void CNpc::LightPortal() {
  if (!m_isAreaEffectOn && m_isVisibleBody) m_isAreaEffectOn = LaunchEffect(kEffectGateway) != nullptr;
}

void CNpc::RunScript(std::shared_ptr<CMercenaryAI>& host, int kind) {
  if (!host) {
    host = std::make_shared<CMercenaryAI>(kind);
    return;
  }
  const std::shared_ptr<CMercenaryAI> held = host;
  if (held->NeedsScript()) {
    SendMsg(this, AM_SHOW_HP_GAUGE);
    held->LoadScript(held->GetChosenScript());
  } else if (held->IsOpen()) {
    held->Run(m_gid);
  }
}

void CNpc::ShowGauge(int hp, int maxHp) {
  if (CClientContext::GetInstance().IsMyCompanionId(static_cast<int>(m_gid))) {
    if (!m_companionGage) MakeCompanionGauge();
  } else {
    if (!m_pcGage) {
      auto* gauge = new UIPcGage;
      gauge->Create(60, 5);
      UIWindowMgr::GetInstance().AddWindowBottom(gauge);
      m_pcGage = gauge;
    }
    m_pcGage->SetHp(hp, maxHp);
    m_pcGage->SetSp(0, 0);
  }
  PlaceGauges(1);
}

void CNpc::MakeCompanionGauge() {
  const CClientContext& context = CClientContext::GetInstance();
  auto gauge = std::make_unique<UIPlayerGage>();
  int height = 9;
  switch (m_objectType) {
    case kTypeHomun:
      gauge->SetHp(&context.m_homunHp, &context.m_homunMaxHp);
      gauge->SetSp(&context.m_homunSp, &context.m_homunMaxSp);
      gauge->SetThirdPair(&context.m_homunHunger, &context.m_homunMaxHunger);
      gauge->m_kind = UIPlayerGage::kHpSpThird;
      height = 13;
      break;
    case kTypePet:
      gauge->SetThirdPair(&context.m_petHunger, &context.m_petMaxHunger);
      gauge->m_kind = UIPlayerGage::kThirdOnly;
      height = 5;
      break;
    case kTypeMercenary:
      gauge->SetHp(&context.m_merHp, &context.m_merMaxHp);
      gauge->SetSp(&context.m_merSp, &context.m_merMaxSp);
      break;
    case kTypeElemental:
      gauge->SetHp(&context.m_fourthCompanionHp, &context.m_fourthCompanionMaxHp);
      gauge->SetSp(&context.m_fourthCompanionSp, &context.m_fourthCompanionMaxSp);
      break;
    default:
      return;
  }
  gauge->Create(60, height);
  UIPlayerGage* shown = gauge.release();
  UIWindowMgr::GetInstance().AddWindowBottom(shown);
  m_companionGage = shown;
}

void CNpc::PlaceGauges(float scale) {
  for (UIWindow* gauge : std::initializer_list<UIWindow*>{m_companionGage, m_pcGage}) {
    if (!gauge) continue;
    gauge->Move(m_screenX - 30, m_screenY + TruncInt(static_cast<float>(ScaleToScreenHeight(12)) * scale));
    gauge->Invalidate();
  }
}

void CNpc::UpdateQuestMark() {
  constexpr int kMarkKinds = kAttachBabyWarg - kAttachNpcMark;
  CGameMode* mode = GetGameMode();
  if (!mode) return;
  const auto found = mode->m_questMarks.find(m_gid);
  const bool isMarked = found != mode->m_questMarks.end() && found->second.kind >= 0 && found->second.kind < kMarkKinds;
  const int kind = isMarked ? found->second.kind : kNoNpcMark, type = isMarked ? found->second.type : 0;
  if (m_markObject && kind == m_markKind && type == m_markType) return;
  if (m_markObject) m_markObject->SendMsg(this, AM_REMOVE);
  m_markKind = kind;
  m_markType = type;
  m_markObject = isMarked ? AttachSprite(kAttachNpcMark + kind) : nullptr;
}

void CNpc::Render(const Matrix& view) {
  const int job = GetEffectiveJob();
  if (IsArea(job)) return RenderArea(view, job);
  const bool isMonster = IsBeastJob(job);
  if (!(m_isVisible && m_isVisibleBody) && !IsHuman(job) && m_objectType == kTypeMonster &&
      CClientContext::GetInstance().HasActiveStatus(kSeesHiddenStatus)) {
    SetArgb(-1, 0, 0, 0);
    return RenderBody(view, isMonster);
  }
  if (!m_isVisible) return;
  if (Argb(m_argb).A() == 255) RenderShadow(view, m_zoom);
  if (!m_isVisibleBody) return ProjectToScreen(view);
  if (IsHuman(job)) {
    RenderMercenary(view, job);
  } else {
    RenderBody(view, isMonster);
  }
}

// Only the mouse finds them. A portal that may not shine is shown by a shadow.
void CNpc::RenderArea(const Matrix& view, int job) {
  constexpr float kAreaScale = 1.34f;  // whatever the screen's height
  if (job == kLauncherJob || job == kInertJob) return;
  const bool isPortal = job == kPortalJob;
  if (isPortal && !m_isVisibleBody) return ProjectToScreen(view);
  const Standpoint at = Project(view);
  if (at.viewDepth <= 0) return;
  m_lastPixelRatio = at.scale / kAreaScale;
  const CRenderer& renderer = *CRenderer::GetInstance();
  const float halfWidth =
      static_cast<float>(isPortal ? 50 : m_xSize / 2) * m_lastPixelRatio * renderer.GetScreenXRatio();
  const float above = static_cast<float>(isPortal ? 50 : m_ySize / 2) * m_lastPixelRatio * renderer.GetScreenYRatio();
  AddPickRect(PickRect(at.x - halfWidth, at.y - above, at.x + halfWidth, isPortal ? at.y + above : at.y, at.oow), at.x,
              at.y);
  if (isPortal && !CClientContext::GetInstance().m_isEffectOn) RenderShadow(view, 3 * m_zoom);
}
