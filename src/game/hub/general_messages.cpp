// Messages for the mode itself: leaving it, its cursor, camera, music and marks.
#include <algorithm>

#include "actors/pc/player.h"
#include "app/messages.h"
#include "app/sound.h"
#include "base/clock.h"
#include "data/client_context.h"
#include "game/game_mode.h"
#include "game/hub/hub.h"
#include "game/notices.h"
#include "login/login_messages.h"
#include "net/connection.h"
#include "ui/signs/gage.h"
#include "ui/window_mgr.h"
#include "world/view.h"

namespace {

constexpr Argb kGuildMarkColor{0xFFFFA6D2};

void OnConnectionLost(CGameMode& mode) {
  mode.m_warpPending = 1;
  mode.m_warpPendingTime = NowMs();
  CQrvConnection::GetInstance().Disconnect();
  if (LastNoticeBox(GetMsgString(kTextConnectionLost)) != kAnswerStay) mode.SendMsg(MM_RETURN_TO_LOGIN);
}

void TogglePlayerGauge(CGameMode& mode) {
  constexpr int kWidth = 60, kHeight = 9, kBelowFeet = 12;
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  if (mode.m_playerGauge) {
    windows.DeferDelete(mode.m_playerGauge);
    mode.m_playerGauge = {};
    return;
  }
  const CClientContext& context = CClientContext::GetInstance();
  const CPlayer& player = mode.GetPlayer();
  auto* gauge = new UIPlayerGage;
  gauge->SetHp(&context.m_hp, &context.m_maxHp);
  gauge->SetSp(&context.m_sp, &context.m_maxSp);
  gauge->Create(kWidth, kHeight);
  gauge->Move(player.m_screenX - kWidth / 2,
              static_cast<int>(ScaleToScreenHeight(kBelowFeet) * player.m_lastPixelRatio + player.m_screenY));
  windows.AddWindowBottom(gauge);
  mode.m_playerGauge = gauge;
}

void SetIllustration(CGameMode& mode, std::string_view name, int position) {
  mode.m_illustPos = position;
  mode.m_illustName = name;
  if (name.find(".bmp") == name.npos && name.find(".BMP") == name.npos) mode.m_illustName += ".bmp";
}

void ShakeView(CView& view, int duration) {
  constexpr int kBrief = 200, kUsual = 650;
  view.StartShake(1, duration == 1 ? kBrief : std::max(duration, kUsual), 1.0f, 0.24f, 0.2f);
}

}  // namespace

bool OnGeneralMessage(CGameMode& mode, const ModeCall& call) {
  const CClientContext& context = CClientContext::GetInstance();
  const auto [message, a, b, c, d] = call;
  const Point cell{static_cast<int>(b), static_cast<int>(c)};
  switch (message) {
    case MM_CONNECTION_LOST:
      OnConnectionLost(mode);
      break;
    case MM_RETURN_TO_LOGIN:
      mode.ReturnToLogin(kStateLogin);
      break;
    case LM_CANCEL_WAIT:  // the wait window's button
      mode.GiveUpZoneChange();
      break;
    case MM_PLACE_GROUND_CURSOR:
      mode.SetMousePointerPos(static_cast<float>(a), static_cast<float>(b), c != 0);
      break;
    case MM_HIDE_GROUND_CURSOR:
      mode.SendMousePointer(a);
      break;
    case MM_SET_ACTION_MODE:
      mode.m_actionMode = a;
      if (!a) mode.m_playerCandidateId = mode.m_monsterCandidateId = 0;
      break;
    case MM_TOGGLE_PLAYER_GAUGE:
      TogglePlayerGauge(mode);
      break;
    case MM_BGM_CHANGED:
      if (context.m_isBgmOn) {
        PlayBgm(mode.m_bgmName, 0);
      } else {
        StopBgm();
      }
      break;
    case MM_ILLUSTRATION:
      SetIllustration(mode, TextFromMsgArg(a), b);
      break;
    case MM_SHAKE_VIEW:
      ShakeView(*mode.m_view, a);
      break;
    case MM_SET_SHAKE_AMPLITUDES:
      mode.m_view->SetShakeAmplitudes(*FromMsgArg<float>(a), *FromMsgArg<float>(b), *FromMsgArg<float>(c));
      break;
    case MM_WANT_EMBLEM:
      mode.m_pendingEmblemGuilds.push_back(a);
      break;
    case MM_SET_ACTOR_CELL:
      mode.m_actorMarks[a] = cell;
      break;
    case MM_CLEAR_ACTOR_CELL:
      mode.m_actorMarks.erase(a);
      break;
    case MM_SET_PARTY_MARK:
      mode.m_partyMarks[a] = {cell, context.GetPartyMemberById(a).m_color};
      break;
    case MM_REMOVE_PARTY_MARK:
      mode.m_partyMarks.erase(a);
      break;
    case MM_CLEAR_PARTY_MARKS:
      mode.m_partyMarks.clear();
      break;
    case MM_SET_GUILD_MARK:
      mode.m_guildMarks[a] = {cell, kGuildMarkColor};
      break;
    case MM_REMOVE_GUILD_MARK:
      mode.m_guildMarks.erase(a);
      break;
    case MM_CLEAR_GUILD_MARKS:
      mode.m_guildMarks.clear();
      break;
    default:
      return false;
  }
  return true;
}
