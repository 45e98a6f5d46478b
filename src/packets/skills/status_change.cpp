// A status begins or ends on an actor. The player's are kept for their icons; his and his party's are told in the chat.
#include <algorithm>
#include <string>
#include <string_view>

#include "actors/pc/player.h"
#include "app/messages.h"
#include "data/client_context.h"
#include "data/id_list.h"
#include "effects/effect_id.h"
#include "game/notices.h"
#include "packets/routes.h"
#include "packets/skills/skill_delays.h"
#include "packets/skills/stage.h"
#include "replay/replay_mgr.h"
#include "res/wave.h"
#include "windows/hud/cooltimer_mgr.h"
#include "world/world.h"

struct StatusNews {
  enum State { kEnded, kStarted };

  std::uint32_t actorId = 0;
  int status = 0, state = kStarted;
  int remaining = 0, value1 = 0, value2 = 0, total = 0;  // times are milliseconds
  bool isOld = false;                                    // the oldest packet has none of these four
};

namespace {

// ---- What is told ----

struct StatusText {
  std::string_view statuses;
  int start, end;  // 0: nothing
};
constexpr StatusText kStatusTexts[] = {
    {"2, 37, 38, 39, 68, 161", 463, 464},
    {"6", 469, 471},
    {"7", 620, 621},
    {"8", 622, 623},
    {"9", 624, 625},
    {"10", 626, 627},
    {"12", 209, 210},
    {"13", 210, 209},
    {"14", 630, 631},
    {"15", 465, 466},
    {"16", 467, 468},
    {"17, 64", 470, 471},
    {"18", 472, 473},
    {"19", 474, 475},
    {"20", 632, 633},
    {"21", 634, 635},
    {"22", 636, 637},
    {"23, 147", 638, 639},
    {"24", 476, 477},
    {"25, 188", 478, 479},
    {"26", 480, 481},
    {"30", 646, 647},
    {"31", 648, 649},
    {"32", 650, 0},
    {"33", 652, 0},
    {"40", 463, 210},
    {"41", 209, 210},
    {"42", 209, 210},
    {"241, 271", 1231, 1232},
    {"242, 272", 1233, 1234},
    {"243, 273", 1235, 1236},
    {"244, 274", 1239, 1240},
    {"245, 275", 1237, 1238},
    {"246, 276", 1241, 1242},
    {"247", 1243, 1244},
    {"248", 1245, 1246},
    {"249", 1247, 1248},
    {"251", 1250, 0},
    {"252", 1251, 0},
    {"253", 1252, 0},
    {"312", 1383, 0},
};

// The player's actor hears only of the statuses above and of these.
constexpr IdRange kQuietStatuses[] = {
    0,          1,          3,          4,          5,          11,  27,         28,         29,         34,
    {54, 57},   86,         87,         95,         97,         98,  {103, 105}, 107,        110,        {112, 118},
    {120, 125}, 130,        {132, 135}, 137,        139,        141, 143,        145,        149,        152,
    153,        {156, 160}, {165, 167}, {169, 171}, 181,        182, 184,        186,        191,        {197, 201},
    {203, 236}, {238, 240}, 250,        {254, 270}, 282,        286, {289, 296}, 298,        {300, 302}, 313,
    314,        316,        {318, 323}, 328,        330,        333, 334,        336,        337,        339,
    {341, 355}, 357,        {360, 367}, {373, 375}, 377,        379, {381, 390}, 393,        394,        {396, 399},
    {401, 405}, {407, 419}, {421, 423}, {425, 427}, 429,        430, {433, 448}, {450, 454}, 461,        463,
    464,        472,        473,        476,        {491, 496}, 571, 577,        580,        581,        584,
    {605, 608}, 611,        648,        649,        670};
constexpr IdRange kNewerQuietStatuses[] = {150, 151, 297,        299, 358, 613, 618, 621, 636, 645,
                                           646, 651, {655, 657}, 659, 660, 665, 673, 675, 676};
constexpr int kStatusWithoutEnd = 61;

const StatusText* FindStatusText(int status) {
  const auto row = std::ranges::find_if(kStatusTexts, [=](const auto& row) { return IsListed(row.statuses, status); });
  return row == std::end(kStatusTexts) ? nullptr : row;
}

bool IsKnown(const StatusNews& news) {
  const bool isStart = news.state == StatusNews::kStarted;
  if (!isStart && news.state != StatusNews::kEnded) return false;
  if (news.status == kStatusWithoutEnd) return isStart;
  if (IsListed(kNewerQuietStatuses, news.status)) return !(news.isOld && isStart);  // the oldest packet only ends them
  return FindStatusText(news.status) || IsListed(kQuietStatuses, news.status);
}

std::string GetStatusText(const StatusNews& news) {
  const bool isStart = news.state == StatusNews::kStarted;
  const int minutes = news.remaining / 60000;
  if (isStart && news.status == 250) return minutes != 0 ? FormatMsg(kTextMoreExperience, minutes, news.value1) : "";
  if (isStart && news.status == 636) return FormatMsg(kTextRewardsMultiplied, news.value2, 1 + news.value1 / 100.0);
  const StatusText* row = FindStatusText(news.status);
  const int message = !row ? 0 : isStart ? row->start : row->end;
  return message != 0 ? GetMsgString(message) : "";
}

// ---- The player's list ----

constexpr int kDelaysAllSkills = 46;  // shown on all skills of the bars, not as an icon

void ForgetStatus(int status) {
  std::erase_if(CClientContext::GetInstance().m_statusIconList, [=](const auto& kept) { return kept.id == status; });
}

void KeepOldStatus(int status) {
  if (status == kDelaysAllSkills) return;
  if (status != 40 && status != 42) ForgetStatus(status);  // these two add up
  CClientContext::GetInstance().m_statusIconList.push_back({.id = status});
}

void KeepStatus(const StatusNews& news) {
  constexpr int kAllSkills = 577, kNoEnd = 9999;
  const std::uint32_t now = GameNow(), total = news.total, remaining = news.remaining;
  if (news.status == kDelaysAllSkills) return AddSkillDelay({kAllSkills, now + remaining, total});
  ActiveStatus kept{.id = news.status,
                    .value = CGameActor::IsOrbStatus(news.status) ? news.value1 & 3 : news.value1,
                    .duration = news.total,
                    .timeLeft = news.remaining};
  CCooltimerMgr& timers = *CCooltimerMgr::GetInstance();
  timers.RemoveTimer(news.status);
  if (news.remaining != kNoEnd) {
    kept.endTime = static_cast<int>(now + remaining);
    timers.StartTimer(news.status, total, now, total - remaining);
  }
  ForgetStatus(news.status);
  CClientContext::GetInstance().m_statusIconList.push_back(kept);
}

void ListOwnStatus(const StatusNews& news) {
  if (news.state == StatusNews::kEnded) ForgetStatus(news.status);
  if (news.state == StatusNews::kStarted) {
    if (news.isOld) {
      KeepOldStatus(news.status);
    } else {
      KeepStatus(news);
    }
  }
}

// ---- What some do to the player ----

void StopCounter(CPlayer& player) {
  for (int count = 1; count <= CGameActor::kHighestCount; ++count)
    player.SendMsg(nullptr, AM_STOP_EFFECT, kEffectSpinCounter + count - 1);
}

void BeginOwnStatus(CGameMode& mode, CPlayer& player, int status) {
  switch (status) {
    case 29:
      player.SetAction(64, 4, 1);
      player.m_isMotionFreezed = 1;
      break;
    case 182:
      return PlayWave("lava_golem_move.wav");
    case 253:
      mode.m_bossMarkShown = true;
      break;
    case 260:
      g_isDisguiseOn = 1;
      break;
  }
}

void BeginNewerOwnStatus(CPlayer& player, const StatusNews& news) {
  switch (news.status) {
    case 339:
      StopCounter(player);
      if (news.value1 >= 1 && news.value1 <= CGameActor::kHighestCount)
        player.LaunchEffect(kEffectSpinCounter + news.value1 - 1);
      break;
    case 354:
      player.LaunchEffect(729);
      break;
    case 358:
      player.LaunchEffect(kEffectPaleAfterImages);
      break;
    case 433:
      player.SendMsg(nullptr, AM_STOP_EFFECT, kEffectStopSign);
      break;
    case 434:
      return stage::Relaunch(player, kEffectKiss);
    case 435:
      player.SendMsg(nullptr, AM_SHOW_SLEEP);
      break;
    case 439:
      return stage::Relaunch(player, kEffectBlueFrost);
    case 441:
      return stage::Relaunch(player, kEffectYellowFrost);
    case 451:
      return stage::Relaunch(player, kEffectRedFrost);
    case 452:
      return stage::Relaunch(player, kEffectMagentaFrost);
    case 453:
      return stage::Relaunch(player, kEffectCyanFrost);
    case 673:
      return CClientContext::GetInstance().SetEquipWndFlag(news.value1);
    case 676:
      player.SendMsg(nullptr, AM_SET_STATUS, news.status, news.state, news.value1);
      break;
  }
}

void EndOwnStatus(CGameMode& mode, CPlayer& player, const StatusNews& news) {
  switch (news.status) {
    case 29:
      player.SetState(kStateStand);
      player.m_isMotionFreezed = 0;
      break;
    case 253:
      mode.m_bossMarkShown = false;
      break;
    case 260:
      g_isDisguiseOn = 0;
      break;
    case 339:
      return StopCounter(player);
    case 358:
      return player.RemoveEffect(kEffectPaleAfterImages);
    case 433:
      player.SendMsg(nullptr, AM_STOP_EFFECT, kEffectStopSign);
      break;
    case 434:
      player.SendMsg(nullptr, AM_STOP_EFFECT, kEffectKiss);
      break;
    case 435:
      player.SendMsg(nullptr, AM_HIDE_SLEEP);
      break;
    case 673:
      if (news.isOld) CClientContext::GetInstance().SetEquipWndFlag(0);
      break;
  }
}

void TellOfStatus(const StatusNews& news, const std::string& who) {
  const std::string text = GetStatusText(news);
  if (text.size() <= 1) return;
  ChatRaised(who + text, news.state == StatusNews::kStarted ? kChatCyan : kChatRed,
             who.size() > 1 ? kChatPartyStatus : kChatStatus);
}

void ApplyOwnStatus(CGameMode& mode, const StatusNews& news) {
  CPlayer& player = mode.GetPlayer();
  ListOwnStatus(news);
  if (!IsKnown(news)) return mode.NotifyOwnStatus(news.actorId);
  if (news.state == StatusNews::kStarted) {
    BeginOwnStatus(mode, player, news.status);
    if (!news.isOld) BeginNewerOwnStatus(player, news);
  } else {
    EndOwnStatus(mode, player, news);
  }
  mode.NotifyOwnStatus(news.actorId);
  TellOfStatus(news, "");
  player.SendMsg(nullptr, AM_SET_STATUS, news.status, news.state, news.value1);
}

// ---- The packets ----

StatusNews ReadStatusChange(Packet packet) {
  return {.actorId = packet.U32(4), .status = packet.I16(2), .state = packet.U8(8)};
}

StatusNews ReadStatusStart(Packet packet) { return {.actorId = packet.U32(2), .status = packet.I16(6)}; }

StatusNews WithTimes(StatusNews news, Packet values, int total = 0) {
  news.remaining = values.I32(0);
  news.value1 = values.I32(4);
  news.value2 = values.I32(8);
  news.total = total;
  return news;
}

constexpr Route kStatusChangeRoutes[] = {
    {0x0196, ModeHandler<&CGameMode::OnStatusChange>}, {0x043F, ModeHandler<&CGameMode::OnStatusChange2>},
    {0x08FF, ModeHandler<&CGameMode::OnStatusStart>},  {0x0983, ModeHandler<&CGameMode::OnStatusChange3>},
    {0x0984, ModeHandler<&CGameMode::OnStatusStart2>},
};

}  // namespace

void CGameMode::ApplyStatusChange(const StatusNews& news) {
  const CClientContext& context = CClientContext::GetInstance();
  if (news.actorId == context.m_accountId) return ApplyOwnStatus(*this, news);
  if (CGameActor* actor = m_world->FindActorById(news.actorId)) {
    actor->SendMsg(nullptr, AM_SET_STATUS, news.status, news.state, news.value1);
  }
  if (context.IsPartyMember(news.actorId, true) && IsKnown(news)) {
    TellOfStatus(news, FormatMsg(kTextOfYourParty, context.GetPartyMemberById(news.actorId).m_name));
  }
}

void CGameMode::OnStatusChange(Packet packet) {
  StatusNews news = ReadStatusChange(packet);
  news.isOld = true;
  ApplyStatusChange(news);
}

void CGameMode::OnStatusChange2(Packet packet) {
  ApplyStatusChange(WithTimes(ReadStatusChange(packet), packet.Slice(9)));
}

void CGameMode::OnStatusChange3(Packet packet) {
  ApplyStatusChange(WithTimes(ReadStatusChange(packet), packet.Slice(13), packet.I32(9)));
}

void CGameMode::OnStatusStart(Packet packet) { ApplyStatusChange(WithTimes(ReadStatusStart(packet), packet.Slice(8))); }

void CGameMode::OnStatusStart2(Packet packet) {
  ApplyStatusChange(WithTimes(ReadStatusStart(packet), packet.Slice(12), packet.I32(8)));
}

Routes GetStatusChangeRoutes() { return kStatusChangeRoutes; }
