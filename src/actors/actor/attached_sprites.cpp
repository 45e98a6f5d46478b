// The sprites that hang on an actor: marks, emotions, numbers, carts and animals.
#include <algorithm>
#include <string>
#include <utility>

#include "actors/actor/actor_scene.h"
#include "actors/objects/msg_effect.h"
#include "data/client_context.h"
#include "data/id_list.h"
#include "data/jobs/job_rules.h"
#include "effects/effect_id.h"

namespace {

struct SlotMark {
  int show, hide;
  AttachKind kind;
  CGameActor::AttachSlot slot;
};
constexpr SlotMark kSlotMarks[] = {
    {AM_SHOW_EMOTION_MARK, AM_HIDE_EMOTION_MARK, kAttachRedEmotion, CGameActor::kEmotionMark},
    {AM_SHOW_FREEZE, AM_HIDE_FREEZE, kAttachFreeze, CGameActor::kFreezeMark},
    {AM_SHOW_FREEZE, AM_HIDE_FREEZE_2, kAttachFreeze, CGameActor::kFreezeMark},
    {AM_SHOW_CURSE, AM_HIDE_CURSE, kAttachCurse, CGameActor::kCurseMark},
    {AM_SHOW_SLEEP, AM_HIDE_SLEEP, kAttachSleep, CGameActor::kSleepMark},
    {AM_SHOW_STUN, AM_HIDE_STUN, kAttachStun, CGameActor::kStunMark},
    {AM_SHOW_MARK9, AM_HIDE_MARK9, kAttachSilence, CGameActor::kSilenceMark},
    {AM_SHOW_MSG10, AM_HIDE_MSG10, kAttachLowTicker, CGameActor::kLowTicker},
    {AM_SHOW_MSG11, AM_HIDE_MSG11, kAttachHighTicker, CGameActor::kHighTicker},
    {AM_SHOW_CURSOR_MARK, AM_HIDE_CURSOR_MARK, kAttachCursorMark, CGameActor::kCursorMark},
};

// These end by themselves.
constexpr std::pair<int, int> kPassingMarks[] = {{AM_SHOW_FREEZE_BREAK, kAttachFreezeBreak},
                                                 {AM_SHOW_SMOKE, kAttachSmoke},
                                                 {AM_SHOW_MSG12, kAttachCriticalIcon},
                                                 {AM_SHOW_MSG13, kAttachLuckyIcon},
                                                 {AM_SHOW_BLUE_MSG, kAttachBlueMsg}};
constexpr std::pair<int, int> kPassingEffects[] = {{AM_ITEM_USE_EFFECT, kEffectWhiteHealing},
                                                   {AM_MVP, kEffectTriumph},
                                                   {AM_SHOW_GUARD_RING, kEffectGreenGuardRing},
                                                   {AM_SHOW_SIGN_OF_FIRE, kEffectSignOfFire}};

// By the cart's type: for grown-ups and for children. The last three types have no pictures of their own.
constexpr int kCartKinds[][2] = {{21, 30}, {1, 25},  {16, 26}, {17, 27}, {18, 28}, {19, 29}, {45, 46},
                                 {47, 48}, {49, 50}, {51, 52}, {51, 52}, {51, 52}, {51, 52}};
constexpr std::pair<int, int> kFalconKinds[] = {{4012, 23}, {4034, 24}, {4050, 32}, {4051, 33}, {4052, 34}};

template <std::size_t kRows>
int FindPaired(const std::pair<int, int> (&rows)[kRows], int key, int otherwise = -1) {
  const auto* row = std::ranges::find(rows, key, &std::pair<int, int>::first);
  return row == std::end(rows) ? otherwise : row->second;
}

CMsgEffect* HangOn(CGameActor& actor, CMsgEffect* object) {
  actor.m_attachedObjects.push_back(object);
  object->SendMsg(&actor, AM_ATTACH);
  return object;
}

// Both answer whether anything has changed.
bool FillSlot(CGameActor& actor, CGameActor::AttachSlot slot, int kind) {
  if (actor.m_attached[slot]) return false;
  actor.m_attached[slot] = actor.AttachSprite(kind);
  return actor.m_attached[slot] != nullptr;
}

bool EmptySlot(CGameActor& actor, CGameActor::AttachSlot slot) {
  CMsgEffect* object = std::exchange(actor.m_attached[slot], nullptr);
  if (object) object->SendMsg(nullptr, AM_REMOVE);
  return object != nullptr;
}

// His body's state and a status each put him to sleep.
bool SleepsOn(const CGameActor& actor) {
  constexpr int kDeepSleep = 435;
  return actor.m_bodyState == kBodyAsleep ||
         std::ranges::count(actor.m_statuses, kDeepSleep, &std::pair<int, int>::first);
}

bool OnMarkMessage(CGameActor& actor, int message) {
  for (const SlotMark& mark : kSlotMarks) {
    if (message != mark.show && message != mark.hide) continue;
    const bool isShown = message == mark.show;
    if (message == AM_HIDE_SLEEP && SleepsOn(actor)) return true;
    const bool isChanged = isShown ? FillSlot(actor, mark.slot, mark.kind) : EmptySlot(actor, mark.slot);
    if (!isChanged || mark.slot != CGameActor::kSleepMark) return true;
    if (isShown) {
      actor.SetState(kStateSleep);
    } else if (actor.m_stateId == kStateSleep) {  // else a blow has woken him before
      actor.SetState(actor.m_oldStateId);
    }
    return true;
  }
  const int kind = FindPaired(kPassingMarks, message), effect = FindPaired(kPassingEffects, message);
  if (kind != -1) actor.AttachSprite(kind);
  if (effect != -1) actor.LaunchEffect(effect);
  return kind != -1 || effect != -1;
}

void AttachCart(CGameActor& actor) {
  if (IsBodyOptionBit1(actor.m_effectState) || IsBodyOptionBit2(actor.m_effectState)) return;
  const int job = actor.GetEffectiveJob(), type = IsSuperNoviceJobEx(job) ? 0 : actor.m_cartType;
  if (type < 0 || type >= std::ssize(kCartKinds)) return;
  FillSlot(actor, CGameActor::kCart, kCartKinds[type][CClientContext::IsBabyJob(job)]);
}

void AttachWarg(CGameActor& actor) {
  constexpr IdRange kWithWarg[] = {4056, 4062, 4084, 4085}, kWithBabyWarg[] = {4098, 4111};
  const int job = actor.GetEffectiveJob();
  if (IsListed(kWithWarg, job)) FillSlot(actor, CGameActor::kCart, kAttachWarg);
  if (IsListed(kWithBabyWarg, job)) FillSlot(actor, CGameActor::kCart, kAttachBabyWarg);
}

void AttachFalcon(CGameActor& actor) {
  const int kind = FindPaired(kFalconKinds, actor.GetEffectiveJob(), kAttachFalcon);
  if (FillSlot(actor, CGameActor::kFalcon, kind)) actor.m_attached[CGameActor::kFalcon]->ChangeMotionSpeed(6);
}

void ShowEmotion(CGameActor& actor, int emotion) {
  if (emotion >= kEmotionCount) return TellPlayedMode(MM_EMOTION_ANSWERED);
  CGameMode* mode = GetPlayedMode();
  CMsgEffect*& lasting = actor.m_attached[CGameActor::kLastingEmotion];
  if (!mode || (emotion == kSilencedEmotion && lasting)) return;
  CMsgEffect* shown = HangOn(actor, mode->CreateEmotion(actor.m_pos, emotion, static_cast<int>(actor.m_gid)));
  if (emotion == kSilencedEmotion) lasting = shown;
}

void ShowMissMark(CGameActor& actor, std::uint32_t argb) {
  CGameMode* mode = GetPlayedMode();
  if (!mode || !CClientContext::GetInstance().m_bMakeMissEffect) return;
  HangOn(actor, mode->CreateMsgBubble(actor.m_pos, argb, static_cast<int>(actor.m_gid)));
  ++actor.m_missMarkCount;
}

// The effect that tints him gives him his colour back.
void SetActorTint(CGameActor& actor, MsgArg red, MsgArg green, MsgArg blue) {
  actor.m_isStatusTinted = 1;
  if (actor.m_savedArgb == 0) actor.m_savedArgb = actor.m_argb;
  actor.SetArgb(255, red & 0xFF, green & 0xFF, blue & 0xFF);
  actor.m_tintArgb = actor.m_argb;
}

}  // namespace

bool CGameActor::OnAttachMessage(CGameObject* sender, int message, MsgArg a, MsgArg b, MsgArg c) {
  switch (message) {
    case AM_ATTACHMENT_GONE:
      ClearAttachedSlot(sender);
      m_attachedObjects.remove_if([=](const CMsgEffect* object) { return object == sender; });
      return true;
    case AM_ATTACH_CART:
      AttachCart(*this);
      return true;
    case AM_ATTACH_WARG:
      AttachWarg(*this);
      return true;
    case AM_DETACH_CART:
    case AM_DETACH_WARG:
      EmptySlot(*this, kCart);
      return true;
    case AM_ATTACH_FALCON:
      AttachFalcon(*this);
      return true;
    case AM_DETACH_FALCON:
      EmptySlot(*this, kFalcon);
      return true;
    case AM_EMOTION:
      ShowEmotion(*this, static_cast<int>(a));
      return true;
    case AM_REMOVE_EMOTION34:
      if (CWorld* world = CWorld::GetInstance()) world->RemoveGameObject(m_attached[kLastingEmotion]);
      return true;
    case AM_SHOW_MISS_MARK:
      ShowMissMark(*this, static_cast<std::uint32_t>(a));
      return true;
    case AM_SHOW_LEVEL_AURA:
      ShowLevelAura(*this);
      return true;
    case AM_HIDE_SIGN_OF_FIRE:
      StopEffect(kEffectSignOfFire);
      return true;
    case AM_SET_TINT:
      SetActorTint(*this, a, b, c);
      return true;
    case AM_CLEAR_TINT:
      m_savedArgb = 0;
      ShowTint();
      return true;
  }
  return OnMarkMessage(*this, message);
}

CMsgEffect* CGameActor::AttachSprite(int kind) {
  CGameMode* mode = GetPlayedMode();
  return mode ? HangOn(*this, mode->CreateAttachedSprite(kind, m_pos, static_cast<int>(m_gid))) : nullptr;
}

void CGameActor::ClearAttachedSlot(const CGameObject* object) {
  for (CMsgEffect*& held : m_attached) {
    if (held == object) held = nullptr;
  }
}

void CGameActor::ShowNumber(int number, std::uint32_t argb, int kind) {
  CGameMode* mode = GetPlayedMode();
  if (!mode) return;
  if (kind == kMsgTotalDigit) RemoveNumberDigits();
  const std::string digits = std::to_string(std::clamp(number, 0, 999999));
  const int last = static_cast<int>(digits.size()) - 1;
  for (int i = 0; i <= last; ++i) {
    auto digit = std::make_unique<CMsgEffect>();
    digit->m_argb = argb;
    digit->SendMsg(nullptr, AM_SET_KIND, m_gid, kind);
    digit->SendMsg(nullptr, AM_PLACE, ToMsgArg(&m_pos), digits[last - i] - '0', 4 * last - 8 * i);
    HangOn(*this, digit.get());
    if (kind == kMsgTotalDigit) digit->m_zoom = 0.5f;
    mode->AddWorldObject(std::move(digit));
  }
}

// Each takes itself out of the list as it goes.
void CGameActor::RemoveNumberDigits() {
  CWorld* world = CWorld::GetInstance();
  if (!world) return;
  for (CMsgEffect* object : std::vector(m_attachedObjects.begin(), m_attachedObjects.end())) {
    if (object->m_kind == kMsgTotalDigit) world->RemoveGameObject(object);
  }
}
