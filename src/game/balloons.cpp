// How long the texts over the world stay, and where.
#include <initializer_list>
#include <string>
#include <vector>

#include "actors/objects/item.h"
#include "actors/pc/player.h"
#include "app/messages.h"
#include "base/clock.h"
#include "base/trunc_int.h"
#include "data/client_context.h"
#include "game/game_mode.h"
#include "game/input/targets.h"
#include "render/renderer.h"
#include "ui/signs/gage.h"
#include "ui/signs/name_balloon_text.h"
#include "world/world.h"

namespace {

constexpr std::uint32_t kNoticeLife = 20000;

template <class T>
void RemoveBalloon(WindowRef<T>& slot) {
  if (slot) UIWindowMgr::GetInstance().DeferDelete(slot);
  slot = {};
}

// A name stays only as long as each input step shows it again.
void AgeNameBalloon(CGameMode& mode, WindowRef<UINameBalloonText>& slot, int& isStale) {
  if (!slot) return;
  if (isStale) return RemoveBalloon(slot);
  isStale = 1;
  const CRenderObject* owner = mode.FindActorOrPlayer(mode.m_hoverId);
  if (!owner) owner = mode.m_world->FindItemById(mode.m_hoverId);
  if (owner) mode.PlaceNameBalloon(*slot, *owner);
}

std::string GetAimedName(int skillId) {
  if (skillId == kAimTame || skillId == kAimCollect) return "Capture Monster";
  if (skillId == kAimMarry) return "Please Marry Me";
  if (skillId == kAimAdopt) return "Be my Baby";
  return CClientContext::IsIn291To303(skillId) ? "????" : GetSkillName(skillId);
}

// All that appears at the top of the screen, in any order and size. Each gives way to those before it.
void KeepApart(std::initializer_list<UIWindow*> notices) {
  constexpr int kGap = 17;
  std::vector<const UIWindow*> placed;
  for (UIWindow* notice : notices) {
    if (!notice) continue;
    for (const UIWindow* other : placed) {
      const int bottom = other->m_y + other->m_h;
      if (other->m_y < notice->m_y + notice->m_h && notice->m_y < bottom) notice->Move(notice->m_x, bottom + kGap);
    }
    placed.push_back(notice);
  }
}

void ShowAimText(WindowRef<UITransBalloonText>& slot, std::string_view text, int y) {
  UITransBalloonText& balloon = CGameMode::OpenNotice(slot);
  balloon.SetText(text, 35);
  CGameMode::CenterNotice(balloon, ScaleToScreenHeight(y));
  UIWindowMgr::GetInstance().PutUnderFrames(&balloon);
  balloon.m_textColor = ColorRef(0x32FF32);
  balloon.m_shadowColor = ColorRef(0);
}

void UpdateAimTexts(CGameMode& mode) {
  constexpr int kChooseTarget = 234;
  if (mode.m_targetMode == kAimNothing) {
    RemoveBalloon(mode.m_targetNameBalloon);
    RemoveBalloon(mode.m_targetHintBalloon);
    return;
  }
  if (!mode.m_targetNameBalloon || mode.m_targetNameId != mode.m_targetSkillId) {
    mode.m_targetNameId = mode.m_targetSkillId;
    ShowAimText(mode.m_targetNameBalloon, GetAimedName(mode.m_targetSkillId), 46);
  }
  if (!mode.m_targetHintBalloon) ShowAimText(mode.m_targetHintBalloon, GetMsgString(kChooseTarget), 400);
}

}  // namespace

void CGameMode::UpdateBalloons() {
  AgeNameBalloon(*this, m_hoverBalloon, m_hoverBalloonStale);
  AgeNameBalloon(*this, m_targetBalloon, m_targetBalloonStale);
  if (ElapsedMs(m_noticeTime) > kNoticeLife) RemoveBalloon(m_noticeBalloon);
  if (ElapsedMs(m_secondNoticeTime) > kNoticeLife) RemoveBalloon(m_secondNoticeBalloon);
  UpdateAimTexts(*this);
  KeepApart({m_secondNoticeBalloon, m_noticeBalloon, m_targetNameBalloon,
             UIWindowMgr::GetInstance().GetWindow(kWndNotifyItemObtain)});
  if (m_playerGauge) {
    const CPlayer& player = GetPlayer();
    const int gap = TruncInt(static_cast<float>(ScaleToScreenHeight(12)) * player.m_lastPixelRatio);
    m_playerGauge->Move(player.m_screenX - 30, player.m_screenY + (IsCountdownKind2Running() ? -gap : gap));
  }
}

void CGameMode::ShowHuntCount(const PlayerQuest& quest, int index) {
  constexpr int kAllCaught = 2030;
  constexpr std::uint32_t kShownFor = 5000;
  if (index < 0 || index >= std::ssize(quest.hunts)) return;
  const PlayerQuest::Hunt& hunt = quest.hunts[index];
  m_noticeTime = NowMs() - (kNoticeLife - kShownFor);
  UITransBalloonText& notice = OpenNotice(m_noticeBalloon);
  notice.SetText(hunt.count == hunt.goal ? FormatToString("%s [ %s ]", hunt.monsterName, GetMsgString(kAllCaught))
                                         : FormatToString("%s [ %d / %d ]", hunt.monsterName, hunt.count, hunt.goal),
                 72);
  CenterNotice(notice, (CRenderer::GetInstance()->m_height - 480) / 2 + 100);
  notice.m_textColor = ColorRef(0x00FFFF);
  notice.m_shadowColor = ColorRef(0);
}
