// The windows that float with an actor: what he says, his signs and his gauges.
#include <algorithm>
#include <utility>

#include "actors/actor/actor_scene.h"
#include "app/client_info.h"
#include "base/clock.h"
#include "data/client_context.h"
#include "net/packet_builder.h"
#include "render/renderer.h"
#include "ui/messages.h"
#include "ui/signs/balloon_text.h"
#include "ui/signs/chat_room_title.h"
#include "ui/signs/gage.h"
#include "ui/signs/merchant_shop_title.h"

namespace {
constexpr int kSignWidth = 140, kSignHeight = 34, kCastGaugeWidth = 60;
constexpr int kFirstLift = 110;  // until the next tick places it

template <class T, class... Args>
T& OpenActorWindow(WindowRef<T>& window, int width, int height, Args... args) {
  if (!window) {
    auto made = std::make_unique<T>(args...);
    made->Create(width, height);
    window = made.get();
    UIWindowMgr::GetInstance().AddWindowBottom(made.release());
  }
  return *window;
}

// On the screen, so many pixels above his head.
int GetRowOverHead(const CGameActor& actor, int above) {
  const float height = actor.m_lastPixelRatio * static_cast<float>(ScaleToScreenHeight(81));
  return TruncInt(static_cast<float>(actor.m_screenY) - height - static_cast<float>(above));
}

void PlaceCastGauge(CGameActor& actor) {
  actor.m_castGage->Move(actor.m_screenX - kCastGaugeWidth / 2, GetRowOverHead(actor, 0));
}

void PlaceMonsterGauge(CGameActor& actor) {
  const float below = actor.m_lastPixelRatio * static_cast<float>(ScaleToScreenHeight(12));
  actor.m_monsterGage->Move(actor.m_screenX - actor.m_monsterGage->m_w / 2,
                            TruncInt(static_cast<float>(actor.m_screenY) + below));
}

void PlaceBalloon(CGameActor& actor) {
  constexpr int kOverhang = 3;
  const CRenderer& screen = *CRenderer::GetInstance();
  const auto keep = [](int at, int room) { return std::min(std::max(at, -kOverhang), room + kOverhang); };
  actor.m_balloon->Move(keep(actor.m_screenX - actor.m_balloonWidth / 2, screen.m_width - actor.m_balloonWidth),
                        keep(GetRowOverHead(actor, actor.m_balloonHeight), screen.m_height - actor.m_balloonHeight));
}

void Say(CGameActor& actor, std::string_view text, std::uint32_t color) {
  if (text.empty()) return;
  actor.m_balloonTick = NowMs();
  UITransBalloonText& balloon = OpenActorWindow(actor.m_balloon, 8, 8);
  const auto ownStyle = static_cast<std::int8_t>(CClientContext::GetInstance().m_balloonStyle);
  balloon.m_fontStyle = actor.IsPlayer() ? ownStyle : actor.m_actorValue;
  balloon.SetText(text, 35);
  if (color != 0) balloon.m_textColor = ColorRef(color);
  actor.m_balloonWidth = balloon.m_w;
  actor.m_balloonHeight = balloon.m_h;
  balloon.Move(actor.m_screenX - balloon.m_w / 2, actor.m_screenY - ScaleToScreenHeight(kFirstLift));
}

void WriteOnSign(CGameActor& actor, UIWindow& sign, MsgArg content) {
  sign.SendMsg(nullptr, UM_SETINFO, content, actor.m_actorValue);
  sign.Move(actor.m_screenX - kSignWidth / 2, actor.m_screenY - ScaleToScreenHeight(kFirstLift));
}

void ShowShopSign(CGameActor& actor, WindowRef<UIMerchantShopTitle>& slot, int isBuying, MsgArg title) {
  UIWindow& sign = OpenActorWindow(slot, kSignWidth, kSignHeight, isBuying);
  WriteOnSign(actor, sign, title);
  sign.SendMsg(nullptr, UM_SETNAID, actor.m_gid);
}

void ShowCastGauge(CGameActor& actor, std::uint32_t duration) {
  OpenActorWindow(actor.m_castGage, kCastGaugeWidth, 6);
  PlaceCastGauge(actor);
  actor.m_castStartTick = NowMs();
  actor.m_castEndTick = actor.m_castStartTick + duration;
}

void HideCastGauge(CGameActor& actor) {
  if (!actor.m_castGage) return;
  CloseActorWindow(actor.m_castGage);
  CGameMode* mode = GetPlayedMode();
  if (mode && actor.IsPlayer() && std::exchange(mode->m_isProgressGaugeOn, 0) == 1)
    PacketBuilder(PACKET_CZ_PROGRESS_ENDED).Send();
}

void ShowMonsterGauge(CGameActor& actor, int hp, int maxHp, bool isMadeAnew) {
  if (hp == -1 || maxHp == -1) return CloseActorWindow(actor.m_monsterGage);
  if (isMadeAnew) CloseActorWindow(actor.m_monsterGage);
  const int size = actor.m_monsterGageSize;
  OpenActorWindow(actor.m_monsterGage, 40 * size + 60, 6 * size + 5).SetHp(hp, maxHp);
  PlaceMonsterGauge(actor);
}

}  // namespace

bool CGameActor::OnWindowMessage(int message, MsgArg a, MsgArg b, MsgArg c) {
  switch (message) {
    case AM_SAY:
      Say(*this, TextFromMsgArg(a), static_cast<std::uint32_t>(b));
      return true;
    case AM_SHOW_CHATROOM_TITLE:
      WriteOnSign(*this, OpenActorWindow(m_chatTitle, kSignWidth, kSignHeight), a);
      return true;
    case AM_SHOW_SHOP_TITLE:
      ShowShopSign(*this, m_shopTitle, 0, a);
      return true;
    case AM_SHOW_BUYING_SHOP_TITLE:
      ShowShopSign(*this, m_buyingShopTitle, 1, a);
      return true;
    case AM_HIDE_CHATROOM_TITLE:
      CloseActorWindow(m_chatTitle);
      return true;
    case AM_HIDE_SHOP_TITLE:
      CloseActorWindow(m_shopTitle);
      return true;
    case AM_HIDE_BUYING_SHOP_TITLE:
      CloseActorWindow(m_buyingShopTitle);
      return true;
    case AM_SHOW_CAST_GAUGE:
      ShowCastGauge(*this, static_cast<std::uint32_t>(a));
      return true;
    case AM_HIDE_CAST_GAUGE:
      HideCastGauge(*this);
      return true;
    case AM_SHOW_MONSTER_GAUGE:
      ShowMonsterGauge(*this, static_cast<int>(a), static_cast<int>(b), c == 1);
      return true;
  }
  return false;
}

void CGameActor::UpdateAttachedWindows() {
  constexpr std::uint32_t kBalloonTime = 5000;
  if (m_balloon) {
    if (ElapsedMs(m_balloonTick) < kBalloonTime) {
      PlaceBalloon(*this);
    } else {
      CloseActorWindow(m_balloon);
    }
  }
  const auto placeSign = [this](UIWindow* sign, int above) {
    if (sign) sign->Move(m_screenX - kSignWidth / 2, GetRowOverHead(*this, above));
  };
  placeSign(m_chatTitle, kSignHeight / 2);
  placeSign(m_shopTitle, kSignHeight);
  placeSign(m_buyingShopTitle, kSignHeight);
  // A cast that loses its gauge would aim for ever.
  const bool isAimingCast = m_stateId == kStateAim && static_cast<std::int32_t>(m_castEndTick - m_stateStartTick) > 0;
  if (!m_castGage && !isAimingCast) return;
  if (HasPassed(m_castEndTick + 1)) {
    SendMsg(nullptr, AM_HIDE_CAST_GAUGE);
    if (m_stateId == kStateAim) SetState(kStateStand);
  } else if (m_castGage) {
    PlaceCastGauge(*this);
    m_castGage->SetValue(static_cast<int>(ElapsedMs(m_castStartTick)),
                         std::max(static_cast<int>(m_castEndTick - m_castStartTick), 1));
  }
}

void CGameActor::UpdateMonsterGage() {
  UIMonsterGage* gauge = m_monsterGage;
  if (!gauge) return;
  const bool isShown =
      CClientContext::GetInstance().m_isMonsterHpOn && gauge->m_isDisplayOn && gauge->m_maxHp > 0 && !IsConcealed();
  gauge->SetShow(isShown);
  if (!isShown) return;
  if (m_stateId == kStateDead && gauge->m_hp != 0) gauge->SetHp(0, gauge->m_maxHp);
  PlaceMonsterGauge(*this);
}

// The player bears none: it would stay in a corner of the screen.
void CGameActor::AttachEmblem() {
  const bool isUnwanted =
      g_serviceType == kServiceChina || g_serviceType == kServiceMalaysia || g_serviceType == kServiceSingapore;
  CGameMode* mode = GetPlayedMode();
  if (!mode || isUnwanted || IsPlayer() || !CClientContext::GetInstance().IsPvpMap()) return;
  mode->AttachEmblemWnd(*this, GetLookId1(), GetLookId2());
}
