// The fresh start on a map, and after a move within it.
#include <utility>

#include "app/client_info.h"
#include "app/messages.h"
#include "app/mouse_device.h"
#include "app/playback.h"
#include "app/setup_settings.h"
#include "app/sound.h"
#include "base/clock.h"
#include "data/client_context.h"
#include "data/guild_info.h"
#include "data/tables/tip_table.h"
#include "game/chat/chat_command.h"
#include "game/game_mode.h"
#include "game/notices.h"
#include "net/packet_builder.h"
#include "quest/navi_mgr.h"
#include "render/renderer.h"
#include "ui/control_id.h"
#include "ui/manager/snap_mgr.h"
#include "ui/window_mgr.h"
#include "world/actor_pick.h"
#include "world/path.h"
#include "world/view.h"
#include "world/world.h"

namespace {

template <class... Members>
void ResetEach(Members&... members) {
  ((members = Members()), ...);
}

void OpenStandingWindows() {
  const CClientContext& context = CClientContext::GetInstance();
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  const std::pair<WindowId, bool> standing[] = {{kWndBasicInfo, true},
                                                {kWndQuestDisplay, true},
                                                {kWndStopWatch, context.m_isStopWatchShown},
                                                {kWndMemorialDun, context.m_memorialDungeon.isWndShown},
                                                {kWndQuikSlot, !g_isReplayPlayback},
                                                {kWndSeekParty, context.m_isBookingWndShown},
                                                {kWndSerachStoreInfo, context.m_storeSearch.isWndShown}};
  if (windows.m_modalWnd) windows.m_modalResult = kBtnCancel;  // a question that goes unanswered is not agreed to
  CSnapMgr::GetInstance().DeleteAll();
  windows.RemoveAllWindowsExceptChat();
  windows.SetWallpaper(nullptr);
  for (const auto& [id, isWanted] : standing) {
    if (isWanted) windows.MakeWindow(id);
  }
}

void GreetCharacter(CGameMode& mode) {
  constexpr int kWelcome = 22;
  CGuildInfo::GetInstance().Reset();
  if (g_serviceType == kServiceKorea) {
    mode.SendMsg(MM_CHAT_COMMAND, kCommandHelp);
    mode.SendMsg(MM_REQ_REMAINING_TIME);
  }
  ChatRaised(GetMsgString(kWelcome), kWelcomeColor);
}

// The server sends them again, or they end with the map.
void ClearMapItemLists() {
  CClientContext& context = CClientContext::GetInstance();
  context.ClearMerchantShopItemList();
  context.ClearEquipItems();
  context.ClearCostumeEquipItems();
  context.ClearStoreItemList();
  context.ClearShopItemLists();
  context.ClearCartItemList();
  context.ClearMerchantShopMakeList();
  context.ClearMerchantMyShopList();
  context.ClearOtherEquipItems();
  context.ClearOtherCostumeEquipItems();
  context.m_mailAttachments.clear();
}

void ForgetCompanions() {
  CClientContext& context = CClientContext::GetInstance();
  context.ClearHomunInfo();
  context.ClearMerInfo();
  context.m_homunId = context.m_merId = -1;
  ResetEach(context.m_homunKnown, context.m_merKnown, context.m_homunPendingCommand, context.m_merPendingCommand);
}

void OfferTipOfTheDay() {
  static bool isOffered = false;
  if (g_isReplayPlayback || std::exchange(isOffered, true)) return;
  if (g_showTipsAtStartup && CTipTable::GetTipsOfTheDay().GetCount() > 0) {
    UIWindowMgr::GetInstance().MakeWindow(kWndTipOfTheDay);
  }
}

}  // namespace

void CGameMode::ResetForMap() {
  CClientContext& context = CClientContext::GetInstance();
  const CRenderer& screen = *CRenderer::GetInstance();
  RemoveBalloonText();
  OpenStandingWindows();
  m_loopCond = 1;
  g_cellMarks = {};
  g_actorPickRoot.Build(1, 0, 0, screen.m_width, screen.m_height);
  CPathPlanner::GetInstance().m_attr = m_world->m_attr;
  CNaviMgr::GetInstance().AttachCurrentMapGrid();
  ResetMembers();
  CMouseDevice::GetInstance().ClearButtons();
  SetSoundListenerOrientation(m_view->m_longitude);
  SendMsg(MM_TOGGLE_PLAYER_GAUGE);
  if (std::exchange(context.m_charSelectData.isFirstMap, false)) GreetCharacter(*this);
  ClearMapItemLists();
  OfferTipOfTheDay();
  PacketBuilder(PACKET_CZ_MAP_LOADED).Send();
  RequestServerTime(true);
  LaunchMapWeather();
  ForgetCompanions();
  UIWindowMgr::GetInstance().FocusChatEdit();
  OpenReplayWindows();
  CNaviMgr::GetInstance().ResumeGuide();
}

// The names of actors stay: the player's own is among them. So does the chat's history, which guards against floods.
// Balloons and gauges have gone with the windows.
void CGameMode::ResetMembers() {
  constexpr std::uint32_t kRequestPause = 2000;
  const std::uint32_t now = NowMs();
  const CMouseDevice& mouse = CMouseDevice::GetInstance();
  m_fadeInReq = 1;
  ResetEach(m_cursorOffsetX, m_cursorOffsetY);

  ResetEach(m_actorMarks, m_skillUnitIds, m_loopSounds, m_partyMarks, m_guildMarks, m_questMarks, m_compassMarks);
  ResetEach(m_charNames, m_nameRecords, m_nameRecordRequestTimes, m_charNameRequestTimes, m_pendingMemberNotices,
            m_markedIds);
  ResetEach(m_statusUpPending, m_illustName, m_timeReplyCount, m_responseTimes);
  m_illustPos = -1;
  m_isTimeReplyReceived = true;

  m_lastMouseX = m_secondaryPressX = mouse.m_x;
  m_lastMouseY = m_secondaryPressY = mouse.m_y;
  m_walkRepeatAllowed = 1;
  ResetEach(m_actionMode, m_continuousAttack, m_playerCandidateId, m_monsterCandidateId, m_actionTargetId);
  ResetEach(m_targetMode, m_targetSkillId, m_targetSkillLevel, m_targetSkillRange, g_isShiftTargeting);
  ResetEach(m_warpPending, m_npcInteraction, m_playerDead, m_pendingEmblemGuilds, m_pickupRequests);
  ResetEach(m_menuEntries, m_menuName, m_menuTargetId, m_dragInfo);

  ResetEach(m_hoverId, m_hoverBalloonX, m_hoverBalloonY, m_secondNoticeTime);
  m_hoverBalloonStale = m_targetBalloonStale = 1;
  m_targetNameId = m_statusTipIcon = -1;
  LoadNameBalloonPos();

  ResetEach(m_lastChatLine, m_partnerText, m_chatRepeatCount, m_floodCount, m_floodTimes, m_headShakeTimes,
            m_whisperSettingPending);
  ResetEach(m_isProgressGaugeOn, m_itemUsePending, m_dropPending, m_cardTargetIndex, m_dialogNpcId, m_stallOwnerId,
            m_exchangeOpen, m_tradeItemPending, m_tradeItemAmount, m_tradePartnerName, m_statusRequestPending,
            m_emotionPending, m_skillUpSent);
  ResetEach(m_requesterAccountId, m_requesterCharId, m_chatRoomJoinPending, m_chatRoomTitle, m_chatRoomPassword,
            m_chatRoomValues, m_chatRoomOwner, m_chatRoomOwners);
  m_itemMoveReady = true;
  ResetEach(m_itemAskTime, m_pickupTime, m_itemMoveTime);

  m_itemActionTime = m_unequipTime = now - kRequestPause;
  m_timeRequestTime = m_emotionTime = m_skillShoutTime = m_invalidateTime = m_warpPendingTime = m_noticeTime = now;
  m_lastOrderTime = m_emblemRequestTime = m_shopListTime = m_chatRoomJoinTime = now;
}
