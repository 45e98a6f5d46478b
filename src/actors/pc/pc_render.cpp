// A player's character on the screen: his layers in their order, each at its place.
#include "actors/pc/figure.h"
#include "app/messages.h"
#include "base/trunc_int.h"
#include "data/client_context.h"
#include "data/jobs/job_rules.h"
#include "data/jobs/player_sprite.h"
#include "game/game_mode.h"
#include "world/view.h"

namespace {

constexpr float kNearCamera = 320;

bool IsAccessoryLayer(int layer) { return layer >= kLayerAccessory1 && layer <= kLayerAccessory3; }

// Null when it shows nothing.
const CActLayer* GetShownClip(const CActMotion& motion, std::size_t index) {
  return index < motion.layers.size() && motion.layers[index].image != -1 ? &motion.layers[index] : nullptr;
}

bool ShareAttachPoint(const CActMotion& a, const CActMotion& b) {
  return !a.attachPoints.empty() && !b.attachPoints.empty() &&
         a.attachPoints[0].attribute == b.attachPoints[0].attribute;
}

// The points are a file's, and may be any numbers.
Point AddOffsets(Point a, Point b) {
  return {static_cast<int>(std::int64_t{a.x} + b.x), static_cast<int>(std::int64_t{a.y} + b.y)};
}

// In the middle of a kick the body has turned round, and the head is the standing one from that side. -1: its own.
int GetTurnedHeadAction(int action, int motion, int sex) {
  constexpr int kInKick[][2] = {{6, 5}, {6, 7}, {2, 1}, {2, 3}}, kInSkill[] = {0, 6, 4, 2};  // by pairs of actions
  if (action < 88) return -1;
  if (action >= 96) return motion == 1 ? kInSkill[std::min((action - 96) / 2, 3)] : -1;
  const int step = motion - (sex == 1 ? 3 : 4);
  return step == 0 || step == 1 ? kInKick[(action - 88) / 2][step] : -1;
}

// Some accessories have several frames to each of the head's, and run through them by the clock.
const CActMotion& GetAccessoryMotion(const CPc& wearer, const CActRes* head, const CActRes& accessory,
                                     const CActMotion& plain) {
  if (!head) return plain;
  int frame = 0;
  const int action = wearer.m_curAction, motion = wearer.m_curMotion;
  const CActMotion* due = GetSyncedMotion(*head, accessory, action, motion, wearer.m_stateStartTick, frame);
  if (!due) return plain;
  const int each = accessory.GetMotionCount(action) / head->GetMotionCount(action);
  const CActMotion& first = accessory.GetMotion(action, motion * each);
  return GetShownClip(first, 0) && GetShownClip(*due, 0) ? *due : first;
}

}  // namespace

void CPc::Render(const Matrix& view) {
  if (IsBodyOptionBit14(m_effectState)) LeaveFootprints(1);
  if (m_renderFlags & kDrawFootprints) LeaveFootprints(2);
  const bool isShown = m_isVisible && m_isVisibleBody;
  if (!isShown && !IsBodyOptionBit6(m_effectState) &&
      CClientContext::GetInstance().HasActiveStatus(kSeesHiddenStatus)) {
    SetArgb(-1, 0, 0, 0);
    return RenderLayers(view, false);
  }
  const bool isOnGround =
      m_stateId == kStateDead || (m_stateId == kStateSit && GetEffectiveJob() != Figure::kFloatingJob);
  if (m_isVisible && !isOnGround) RenderShadow(view, m_zoom);
  if (!isShown) return ProjectToScreen(view);
  if (IsSecondOperatorAccount(m_gid)) {
    RenderSingleLayer(view);
  } else {
    RenderLayers(view, false);
  }
}

void CPc::RenderLayers(const Matrix& view, bool isWeaponGlowing) {
  Figure figure{.at = Project(view),
                .job = GetEffectiveJob(),
                .isWeaponGlowing = isWeaponGlowing,
                .isNear = GetCameraDistance() < kNearCamera};
  if (std::exchange(m_scaledJob, figure.job) != figure.job) m_jobScale = GetJobSpriteScale(figure.job);
  ApplySizeChange(figure.at.scale);
  figure.at.scale *= m_jobScale;
  if (GetJobOverride() > 0) return RenderJobOverride(figure);

  if (m_isRiding == 1) figure.seat = &m_scripts->GetSeat(m_job, m_curAction, m_curMotion);
  figure.isRobeOnTop = m_robe >= 1 && IsRobeOnTop();
  figure.headSprite = GetLayerSprRes(kLayerHead);
  figure.headActions = GetLayerActRes(kLayerHead);
  if (IsBodyOptionBit11(m_effectState)) {
    const SpriteFiles& face = m_scripts->GetOrcFace();
    figure.headSprite = face.sprite.get();
    figure.headActions = face.actions.get();
  }

  RenderRobe(figure, 0);
  // A body that covers the head changes places with the first accessory that is drawn.
  bool isHeadMet = false, isBodyWaiting = false;
  for (int slot = kPcLayers - 1; slot >= 0; --slot) {
    int layer = GetLayerAtSlot(slot);
    isHeadMet |= layer == kLayerHead;
    if (layer == kLayerBody && isHeadMet) {
      layer = kLayerAccessory3;
      isBodyWaiting = true;
    } else if (layer == kLayerAccessory1) {
      layer = std::exchange(isBodyWaiting, false) ? kLayerBody : kLayerAccessory3;
    } else if (layer == kLayerAccessory3) {
      layer = kLayerAccessory1;
    } else if (layer < 0 || layer >= kPcLayers) {
      layer = kLayerBody;
    }
    RenderPart(figure, layer);
  }
  ReportDrawn(figure.isAnyDrawn, figure.rect, figure.at);
}

// Seen from behind, the shield comes first.
int CPc::GetLayerAtSlot(int slot) const {
  const int direction = m_curAction - m_baseAction;
  const bool isFromBehind = direction >= 2 && direction <= 5;
  if (isFromBehind && slot == 7) return kLayerShield;
  const int turn = (isFromBehind ? 6 : 7) - slot;
  if (turn >= 2) return turn;
  return m_imfRes ? m_imfRes->GetLayerAt(1 - turn, m_curAction, m_curMotion) : -1;
}

const CActMotion& CPc::GetLayerMotion(int layer, const CActRes& actions) const {
  const bool isOnHead = layer == kLayerHead || IsAccessoryLayer(layer);
  const int turned = isOnHead ? GetTurnedHeadAction(m_curAction, m_curMotion, m_sex) : -1;
  if (turned != -1 && IsKickerJob(GetEffectiveJob())) return actions.GetMotion(turned, 0);
  return actions.GetMotion(m_curAction, m_curMotion);
}

void CPc::RenderPart(Figure& figure, int layer) {
  constexpr int kSolidAccessory = 185;
  const CSprRes* sprite = GetLayerSprRes(layer);
  const CActRes* actions = GetLayerActRes(layer);
  if (!sprite || !actions || (layer >= kLayerWeapon && !IsWeaponAction(m_curAction))) return;
  if (layer == kLayerHead) {
    sprite = figure.headSprite;
    actions = figure.headActions;
  }
  if (!sprite || !actions || m_curMotion < 0 || m_curMotion >= std::ssize(actions->GetAction(m_curAction))) return;

  const CActMotion* motion = &GetLayerMotion(layer, *actions);
  if (IsAccessoryLayer(layer)) motion = &GetAccessoryMotion(*this, figure.headActions, *actions, *motion);
  if (layer == kLayerWeaponLight && motion->event != -1) {
    const std::string& event = actions->GetEventName(motion->event);
    if (event.find(".wav") != event.npos) m_eventSoundName = event;
    m_playEventSound = 1;
  }
  const CActLayer* clip = GetShownClip(*motion, layer == kLayerHead ? 1 : 0);
  if (!clip) return;

  Point offset;
  if (layer <= kLayerHead) {
    offset = PlaceBodyOrHead(figure, layer, *motion);
  } else if (IsAccessoryLayer(layer)) {
    const CActMotion* head = figure.headActions ? &GetLayerMotion(kLayerHead, *figure.headActions) : nullptr;
    offset = AddOffsets(GetAttachShift(head, motion), m_lastHeadOffset);
  }
  GetSpinOffset(layer, offset, m_lastHeadOffset);
  auto drawn = ProjectLayer(figure.at, *sprite, *clip, {figure.sequence, offset});
  if (!drawn) return;
  ++figure.sequence;
  figure.isAnyDrawn = true;
  ApplyLayerDepth(figure, layer, *drawn);
  if (layer <= kLayerHead && m_isPickable) figure.rect.Add(drawn->quad);
  if (layer == kLayerWeapon && figure.seat) return;

  if (layer == kLayerBody) drawn->SetPalette(GetPalRes());
  if (layer == kLayerHead && m_headPalette != 0) drawn->SetPalette(m_headPaletteRes.get());
  if (IsAccessoryLayer(layer)) drawn->mode = kSpriteTranslucent;
  if (layer == kLayerAccessory3 && m_accessory3 == kSolidAccessory) drawn->mode = kSpriteOpaque;
  RenderLayerFlagEffects(figure, layer, *drawn);
  if (layer == kLayerWeapon && figure.isWeaponGlowing) drawn->mode = kSpriteAdditive;
  RenderLayer(*drawn, figure.at);
  if (layer != kLayerBody) return;
  m_bodyRenderMode = drawn->mode;
  m_bodyClipX = clip->x;
  m_bodyClipY = clip->y;
  RenderRobe(figure, 1);
}

Point CPc::PlaceBodyOrHead(const Figure& figure, int layer, const CActMotion& motion) {
  Point offset = figure.seat ? figure.seat->bodyOffset : Point{};
  if (layer == kLayerBody) return offset;
  if (figure.seat && m_sex == 0) offset = AddOffsets(offset, figure.seat->headOffset);
  const CActRes* body = GetLayerActRes(kLayerBody);
  const CActMotion* neck = body ? &body->GetMotion(m_curAction, m_curMotion) : nullptr;
  if (!neck || !ShareAttachPoint(*neck, motion)) return offset;
  return m_lastHeadOffset = AddOffsets(offset, GetAttachShift(neck, &motion));
}

void CPc::ApplyLayerDepth(const Figure& figure, int layer, SpriteLayer& drawn) const {
  constexpr float kWhenNear[kPcLayers] = {0, 0.000025f, 0.000027f, 0.00004f, 0.00003f};
  float raise = layer == kLayerWeapon ? 0.00006f : figure.isNear ? kWhenNear[layer] : 0;
  if (figure.seat && layer != kLayerWeapon && !IsAccessoryLayer(layer)) {
    if (const auto depth = layer == kLayerHead ? figure.seat->headDepth : figure.seat->bodyDepth) raise = -*depth;
  }
  drawn.quad.Raise(raise);
  drawn.plain.Raise(raise);
}

// ---- The robe: pass 0 is behind the body, pass 1 before it ----

bool CPc::IsRobeOnTop() const { return m_scripts->IsRobeOnTop(m_robe, m_sex, m_job, m_curAction, m_curMotion); }

void CPc::RenderRobe(Figure& figure, int pass) {
  constexpr float kClearance = 0.0000065f, kFlatCamera = -40;
  const bool isLying = m_curAction >= 64 && m_curAction <= 71;
  if (m_robe < 1 || isLying || m_bodyRenderMode == -1) return;
  if (figure.isRobeOnTop != (pass == 1)) {
    ++figure.sequence;
    return;
  }
  const std::array<int, 4> choice{m_robe, figure.job, m_sex, m_isRiding};
  if (m_shownRobe.choice != choice) {
    const CClientContext& context = CClientContext::GetInstance();
    CResourceCache& cache = CResourceCache::GetInstance();
    const std::string sprName = context.GetRobeSprName(figure.job, m_sex, m_robe, m_isRiding != 0);
    const std::string actName = context.GetRobeActName(figure.job, m_sex, m_robe, m_isRiding != 0);
    const bool isMade = cache.IsExist(sprName) && cache.IsExist(actName);  // few robes are cut for every job
    m_shownRobe = {choice, isMade ? SpriteFiles::Load(sprName, actName) : SpriteFiles()};
  }
  const SpriteFiles& robe = m_shownRobe.files;
  if (!robe) return;

  float raise = m_curAction >= 58 && m_curAction <= 61 ? kClearance : 0;
  if (pass == 0 && GetGameMode()->m_view->m_latitude >= kFlatCamera) raise -= kClearance;
  for (const CActLayer& clip : robe.actions->GetMotion(m_curAction, m_curMotion).layers) {
    auto drawn = ProjectLayer(figure.at, *robe.sprite.get(), clip, {figure.sequence, {}, pass == 0});
    if (!drawn) continue;
    drawn->quad.Raise(raise);
    drawn->plain.Raise(raise);
    drawn->mode = static_cast<SpriteMode>(m_bodyRenderMode);
    RenderLayerFlagEffects(figure, kLayerBody, *drawn);
    if (IsCountdownKind2Running()) {
      RenderSpriteUpsideDown(drawn->quad, drawn->mode, {figure.at.x, figure.at.y});
    } else {
      RenderSprite(drawn->quad, drawn->mode);
    }
  }
  ++figure.sequence;
}

// ---- Figures of one piece ----

void CPc::RenderSingleLayer(const Matrix& view) {
  const Standpoint at = Project(view);
  const CSprRes* sprite = GetLayerSprRes(kLayerBody);
  const CActRes* actions = GetLayerActRes(kLayerBody);
  if (!sprite || !actions) return;
  PickRect rect(at);
  int sequence = 0;
  for (const CActLayer& clip : actions->GetMotion(m_curAction, m_curMotion).layers) {
    auto drawn = ProjectLayer(at, *sprite, clip, {sequence, {}});
    if (!drawn) continue;
    ++sequence;
    if (m_isPickable) rect.Add(drawn->quad);
    drawn->SetPalette(GetPalRes());
    RenderSprite(drawn->quad, kSpriteOrdinary);
  }
  ReportDrawn(sequence > 0, rect, at);
}

void CPc::RenderJobOverride(Figure& figure) {
  const CSprRes* sprite = GetLayerSprRes(kLayerBody);
  const CActRes* actions = GetLayerActRes(kLayerBody);
  if (!sprite || !actions) return ReportDrawn(false, figure.rect, figure.at);
  const bool isStill = m_stateId == kStateDead || m_isStateLocked;
  const int action = isStill ? GetMonsterAction(m_stateId) : m_curAction;
  const int motion = isStill ? actions->GetMotionCount(action) - 1 : m_curMotion;
  for (const CActLayer& clip : actions->GetMotion(action, motion).layers) {
    auto drawn = ProjectLayer(figure.at, *sprite, clip, {figure.sequence, {}});
    if (!drawn) continue;
    ++figure.sequence;
    if (!figure.isNear) {
      drawn->quad.Raise(-0.0000025f);
      drawn->plain.Raise(-0.0000025f);
    }
    SetNameHeight(TruncInt((drawn->quad.bottom - drawn->quad.top) / 4));
    if (m_isPickable) figure.rect.Add(drawn->quad);
    RenderLayerFlagEffects(figure, kLayerBody, *drawn);
    RenderSprite(drawn->quad, kSpriteOrdinary);
    RenderFlash(drawn->quad);
  }
  ReportDrawn(figure.sequence > 0, figure.rect, figure.at);
}
