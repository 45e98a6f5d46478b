// The names that stand by the actor under the cursor and by the target of an order, and the marks over actors.
#include <algorithm>

#include "actors/objects/item.h"
#include "actors/pc/player.h"
#include "app/client_info.h"
#include "base/trunc_int.h"
#include "data/client_context.h"
#include "data/jobs/job_rules.h"
#include "game/game_mode.h"
#include "game/input/targets.h"
#include "render/renderer.h"
#include "ui/signs/actor_mark_wnd.h"
#include "ui/signs/name_balloon_text.h"
#include "world/world.h"

namespace {

enum NamePlace { kNameBelow, kNameAbove, kNameLeft, kNameRight };

// Nothing of the one before stays for the next, whose own name may be still to come.
UINameBalloonText& OpenNameBalloon(CGameMode& mode, WindowRef<UINameBalloonText>& slot, std::uint32_t ownerId) {
  if (slot && slot->m_ownerId != ownerId) {
    UIWindowMgr::GetInstance().DeferDelete(slot);
    slot = {};
  }
  mode.CreateNameBalloon(slot);
  slot->m_ownerId = ownerId;
  return *slot;
}

// False while the name is still to come.
bool WriteActorName(CGameMode& mode, UINameBalloonText& balloon, const CGameActor& actor) {
  const CClientContext& context = CClientContext::GetInstance();
  const NameRecord record = mode.GetNameRecord(actor.m_gid);
  if (record.name.empty()) return false;
  const int job = actor.GetEffectiveJob();
  const NameInfo known{mode.GetCachedName(actor.m_gid), record.partyName, record.guildName, record.positionName};
  balloon.SetNameInfo(IsNameHidden(mode, &actor) ? NameInfo{kHiddenName, {}, {}, {}} : known,
                      !CGameActor::IsPcJob(job));
  const bool hasEmblem = actor.GetLookId1() != 0 && context.m_isEmblemOn;
  balloon.SetEmblem(hasEmblem ? context.GetEmblemFileName(actor.GetLookId1(), actor.GetLookId2()) : "");
  balloon.m_textColor = mode.GetNameColour(job, actor.m_gid);
  balloon.m_shadowColor = ColorRef(0);
  return true;
}

bool IsBrazilianStaff(std::uint32_t id) {
  return g_serviceType == kServiceBrazil && id >= 1610001 && id <= 1610010 && id != 1610005 && id != 1610008;
}

void ColourByDanger(UINameBalloonText& balloon, const CGameActor& actor) {
  if (CGameActor::IsPcJob(actor.GetEffectiveJob()) || actor.m_level <= 0 || !CClientContext::IsMonsterActor(&actor))
    return;
  const auto lead = static_cast<std::int16_t>(CClientContext::GetInstance().m_baseLevel - actor.m_level);
  if (lead < -10) balloon.m_textColor = ColorRef(0x0000FF);
  if (lead >= 16) balloon.m_textColor = ColorRef(0x9B9B9B);
}

void ShowItemName(CGameMode& mode, const CItem& item) {
  UINameBalloonText& balloon = OpenNameBalloon(mode, mode.m_hoverBalloon, item.m_objectId);
  balloon.SetSingleText(item.m_itemText);
  balloon.SetEmblem("");
  balloon.m_textColor = ColorRef(0x95EFFF);
  balloon.m_shadowColor = ColorRef(0);
  mode.m_hoverBalloonStale = 0;
  mode.m_hoverBalloonX = balloon.m_x;
  mode.m_hoverBalloonY = balloon.m_y;
  mode.PlaceNameBalloon(balloon, item);
}

// Administrators wear none, and only they see those of the hidden.
bool MayWearMark(const CGameActor& actor) {
  const std::uint32_t option = actor.m_effectState;
  const bool isHidden = IsBodyOptionBit1(option) || IsBodyOptionBit2(option) || IsBodyOptionBit6(option);
  return !IsAdminAccount(actor.m_gid) && (!isHidden || IsAdminAccount(CClientContext::GetInstance().m_accountId));
}

template <class Mark>
void AttachMark(WindowRef<Mark>& slot, const CGameActor& actor, int guildId = 0, int emblemVersion = 0) {
  if (slot || !MayWearMark(actor)) return;
  auto* mark = new Mark;
  mark->SendMsg(nullptr, UM_SETINFO, actor.m_gid, guildId, emblemVersion);
  UIWindowMgr::GetInstance().AddWindowBottom(mark);
  slot = mark;
}

}  // namespace

void CGameMode::CreateNameBalloon(WindowRef<UINameBalloonText>& slot) {
  if (slot) return;
  const bool isBeside = m_nameBalloonPos == kNameLeft || m_nameBalloonPos == kNameRight;
  UINameBalloonText* balloon = isBeside ? new UIVerticalNameBalloonText : new UINameBalloonText;
  balloon->Create(8, 8);
  UIWindowMgr::GetInstance().AddWindow(balloon);
  slot = balloon;
}

void CGameMode::PlaceNameBalloon(UINameBalloonText& balloon, const CRenderObject& actor) {
  constexpr int kOverhang = 3;
  const CRenderer& screen = *CRenderer::GetInstance();
  const int w = balloon.m_w, h = balloon.m_h, place = actor.m_isVisible ? m_nameBalloonPos : kNameBelow;
  const auto offset = [&](int distance, int half) {
    return TruncInt(actor.m_lastPixelRatio * static_cast<float>(distance) - static_cast<float>(half));
  };
  Point at{actor.m_screenX, actor.m_screenY};
  if (place == kNameLeft || place == kNameRight) {
    at.x += offset(ScaleToScreenWidth(place == kNameLeft ? -30 : 30), w / 2);
    at.y += offset(ScaleToScreenHeight(-25), h / 2);
  } else {
    at.x -= w / 2;
    at.y += offset(ScaleToScreenHeight(place == kNameAbove ? -100 : 20), 0);
  }
  balloon.Move(std::min(std::max(at.x, -kOverhang), screen.m_width - w + kOverhang),
               std::min(std::max(at.y, -kOverhang), screen.m_height - h + kOverhang));
  UIWindowMgr::GetInstance().PutUnderFrames(&balloon);
}

void CGameMode::ShowHoverName(std::uint32_t objectId) {
  const CClientContext& context = CClientContext::GetInstance();
  if (objectId == 0) return;
  m_hoverId = objectId;
  if (CGameActor* actor = FindActorOrPlayer(objectId)) {
    const int job = actor->GetEffectiveJob();
    if (job == kPortalJob) return;
    m_hoverBalloonStale = 0;
    ShowActorNameBalloon(*actor);
    const std::string name = m_copyNameSwitch && objectId != context.m_accountId ? GetCachedName(objectId) : "";
    if (!name.empty() && CClientContext::IsPlayerJob(job) && IsAdminAccount(context.m_accountId)) {
      UIWindowMgr::GetInstance().AddWhisperName(name);
    }
  } else if (const CItem* item = m_world->FindItemById(objectId)) {
    ShowItemName(*this, *item);
  }
}

void CGameMode::ShowActorNameBalloon(CGameActor& actor) {
  UINameBalloonText& balloon = OpenNameBalloon(*this, m_hoverBalloon, actor.m_gid);
  if (!WriteActorName(*this, balloon, actor)) return;
  m_hoverBalloonX = balloon.m_x;
  m_hoverBalloonY = balloon.m_y;
  if (IsBrazilianStaff(actor.m_gid)) {
    balloon.m_textColor = ColorRef(0x0000FF);
    balloon.m_shadowColor = ColorRef(0x646464);
  } else {
    ColourByDanger(balloon, actor);
  }
  PlaceNameBalloon(balloon, actor);
}

void CGameMode::ShowTargetNameBalloon(CGameActor& actor) {
  UINameBalloonText& balloon = OpenNameBalloon(*this, m_targetBalloon, actor.m_gid);
  if (WriteActorName(*this, balloon, actor)) PlaceNameBalloon(balloon, actor);
}

void CGameMode::AttachEmblemWnd(CGameActor& actor, int guildId, int emblemVersion) {
  if (guildId != 0) AttachMark(actor.m_emblemWnd, actor, guildId, emblemVersion);
}

void CGameMode::AttachWordDisplayWnd(CGameActor& actor) { AttachMark(actor.m_wordDisplayWnd, actor); }
