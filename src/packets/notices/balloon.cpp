// News for the balloon at the top of the screen.
#include <algorithm>
#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "actors/pc/player.h"
#include "app/client_info.h"
#include "app/messages.h"
#include "base/clock.h"
#include "base/code_page.h"
#include "data/client_context.h"
#include "effects/effect_id.h"
#include "game/notices.h"
#include "packets/item_steps.h"
#include "packets/routes.h"
#include "packets/speaker_tag.h"
#include "res/wave.h"
#include "ui/signs/balloon_text.h"
#include "ui/window_mgr.h"

namespace {

constexpr int kBalloonTop = 51, kSameLetters = 0, kLargeLetters = 14;

UITransBalloonText& RenewBalloon(CGameMode& mode) {
  mode.m_noticeTime = NowMs();
  return CGameMode::OpenNotice(mode.m_noticeBalloon);
}

// Without a text the old one stays.
void ShowInBalloon(CGameMode& mode, std::string_view text, std::uint32_t color, int fontSize = kSameLetters) {
  UITransBalloonText& balloon = RenewBalloon(mode);
  balloon.SetText(text, 72);
  if (fontSize > 0) balloon.SetFontSize(fontSize);
  CGameMode::CenterNotice(balloon, kBalloonTop);
  balloon.m_textColor = ColorRef(color);
  balloon.m_shadowColor = ColorRef();
}

// ---- Announcements ----

void OnAnnouncement(CGameMode& mode, Packet packet) {
  constexpr int kLargestLetters = 72;
  const std::uint32_t color = packet.U8(4) << 16 | packet.U8(5) << 8 | packet.U8(6);
  const std::string text = DropSpeakerTag(std::string(CutText(packet.Lines(16), 255)));
  ShowInBalloon(mode, text, color, std::min<int>(packet.I16(10), kLargestLetters));
  UIWindowMgr::GetInstance().SendMsg(kShowChat);
  ChatBoth(text, color, kChatEverywhere);
}

void OnRareFind(CGameMode& mode, Packet packet) {
  enum { kOutOfItem, kFromSomebody, kOutOfNothing };
  const int origin = packet.U8(4), nameLength = packet.I8(7);
  if (origin > kOutOfNothing || nameLength < 0) return;
  const Packet source = packet.Slice(8 + nameLength);
  if (origin == kFromSomebody && source.I8(0) < 0) return;
  const std::string finder = packet.Text(8, nameLength), item = GetIdentifiedItemName(packet.U16(5));
  const std::string from = origin == kOutOfItem ? GetIdentifiedItemName(source.U16(1)) : source.Text(1, source.U8(0));
  const std::string text = origin == kOutOfNothing ? FormatMsg(kTextLuckyFind, finder, item)
                                                   : FormatMsg(kTextGotSomethingFrom, finder, from, item);
  Chat(text, kChatYellow);
  ShowInBalloon(mode, text, kChatAmber);
}

// ---- Rates ----

std::string DescribeCafeBonus(Packet packet) {
  constexpr int kHalfExperience = 1124, kNoExperience = 1125, kBrazilianBonus = 1125;  // in these services' own tables
  const int experience = packet.I32(2);
  if (g_serviceType == kServiceVietnam && experience == -50) return GetMsgString(kHalfExperience);
  if (g_serviceType == kServiceVietnam && experience == -100) return GetMsgString(kNoExperience);
  if (g_serviceType == kServiceBrazil) return GetMsgString(kBrazilianBonus);
  return FormatMsg(kTextCafeBonus, experience, packet.I32(6), packet.I32(10));
}

void OnCafeBonus(CGameMode& mode, Packet packet) {
  const std::string text = DescribeCafeBonus(packet);
  if (!text.empty()) ShowInBalloon(mode, text, kChatAmber);
  if (g_serviceType == kServiceKorea) Chat(text, kChatAmber);
}

// The balloon lies under all windows, and on a narrow screen the rates are as wide as the screen.
void KeepClearOfTopWindows(UIWindow& balloon) {
  for (const WindowId id : {kWndBasicInfo, kWndShortCut, kWndButtonsOfBasic}) {
    const UIWindow* window = UIWindowMgr::GetInstance().GetWindow(id);
    if (!window || !window->m_show) continue;
    const bool isBeside = window->m_x + window->m_w <= balloon.m_x || balloon.m_x + balloon.m_w <= window->m_x;
    const int below = window->m_y + window->m_h;
    if (!isBeside && window->m_y < balloon.m_y + balloon.m_h) balloon.Move(balloon.m_x, std::max(balloon.m_y, below));
  }
}

// The whole and each of its sources have three rates: experience, loss on death, items.
void OnRates(CGameMode& mode, Packet packet) {
  enum { kCafe, kPremium, kServer, kPlus, kSources };
  const std::vector<Packet> records = packet.Records(16, 13);
  if (records.empty()) return;
  std::array<Packet, kSources> sources;
  for (const Packet record : records) {
    if (record.U8(0) < kSources) sources[record.U8(0)] = record.Slice(1);
  }
  const auto describe = [&](int title, std::size_t offset) {
    const auto percent = [=](Packet rates) { return rates.I32(offset) * 0.001; };
    return GetMsgString(title) + FormatMsg(kTextRateSources, percent(packet.Slice(4)), percent(sources[kCafe]),
                                           percent(sources[kPlus]), percent(sources[kPremium]),
                                           CClientContext::GetInstance().m_serverName, percent(sources[kServer]));
  };
  const std::string experience = describe(kTextRatesOfExperience, 0), items = describe(kTextRatesOfDrops, 8),
                    loss = describe(kTextRatesOfLoss, 4), rule(66, '=');
  UITransBalloonText& balloon = RenewBalloon(mode);
  balloon.SetColorText(experience, ColorRef(kChatYellow));
  for (const std::string& line : {items, loss}) balloon.AddColorText(line, ColorRef(kChatYellow));
  CGameMode::CenterNotice(balloon, kBalloonTop);
  KeepClearOfTopWindows(balloon);
  for (const std::string& line : {rule, experience, items, loss, rule}) Chat(line, kChatAmber);
}

// ---- The quiz and the missions ----

std::string GetQuizText(int kind, int value) {
  constexpr const char* kAttributes[] = {"STR", "AGI", "VIT", "INT", "DEX"};
  switch (kind) {
    case 1:
      return FormatMsg(kTextQuizUseSkill, GetSkillName(value));
    case 2:
      return GetMsgString(kTextQuizQuestion);
    case 3:
      return GetMsgString(kTextQuizNextQuestion);
    case 4:
      return FormatMsg(kTextQuizHowHigh, value >= 0 && value < std::ssize(kAttributes) ? kAttributes[value] : "LUK");
    case 5:
      return GetMsgString(kTextQuizFirstNumber + value);
    case 11:
      return GetMsgString(kTextQuizAnswerReceived);
    case 12:
      return GetMsgString(kTextQuizAnswerChecked);
    case 15:
      return GetMsgString(kTextQuizOver);
    default:
      return "???";
  }
}

void OnQuiz(CGameMode& mode, Packet packet) {
  constexpr int kKeepValue = 100;
  if (packet.U16(2) == kKeepValue) {
    CClientContext::GetInstance().m_quizValue = packet.I16(4);
  } else {
    ShowInBalloon(mode, GetQuizText(packet.U16(2), packet.I16(4)), kChatPink, kLargeLetters);
  }
}

enum MissionNews {
  kPlaceTold = 0,
  kPlaceChosen = 1,
  kFoeTold = 10,
  kFoeChosen = 11,
  kQuarry = 20,
  kQuarryToTame = 21,
  kItemToCollect = 22,
  kMissionNews = 30,
  kTargetHp = 40,
};

std::string GetMissionText(int kind, const std::string& name, int value, int variant) {
  constexpr int kVariants = 3;
  const CClientContext& context = CClientContext::GetInstance();
  const auto ofThree = [&](int first, const std::string& what) {
    return variant < kVariants ? FormatMsg(first + variant, context.GetCharName(), what) : "";
  };
  switch (kind) {
    case kPlaceTold:
    case kPlaceChosen:
      return ofThree(kind == kPlaceTold ? kTextFirstPlaceTold : kTextFirstPlaceChosen, name);
    case kFoeTold:
    case kFoeChosen:
      return ofThree(kind == kFoeTold ? kTextFirstFoeTold : kTextFirstFoeChosen,
                     name.empty() ? context.GetJobName(value) : name);
    case kQuarry:
      return FormatMsg(kTextQuarryAndNumber, name, variant);
    case kQuarryToTame:
      return FormatMsg(kTextQuarry, name);
    case kItemToCollect: {
      ITEM_INFO item;
      item.SetItemId(value);
      return FormatMsg(kTextItemToFind, item.GetBaseName());
    }
    case kMissionNews:
      return GetMsgString(kTextMissionNews);
    case kTargetHp:
      return FormatToString("Target HP : %d", value);
    default:
      return {};
  }
}

void OnMissionNews(CGameMode& mode, Packet packet) {
  const int kind = packet.U8(31);
  ShowInBalloon(mode, GetMissionText(kind, packet.Text(2, 24), packet.I32(26), packet.U8(30)), kMissionColor,
                kLargeLetters);
  const bool isChosen = kind == kPlaceChosen || kind == kFoeChosen;
  if (isChosen || (kind >= kQuarry && kind <= kItemToCollect)) mode.GetPlayer().LaunchEffect(kEffectBluePulseAndSparks);
  if (isChosen) PlayWave("effect\\T_피링.wav", 0, -250, 0);
  if (kind == kMissionNews) mode.GetPlayer().LaunchEffect(kEffectElectricBolts);
}

constexpr Route kBalloonRoutes[] = {
    {0x01C3, OnAnnouncement}, {0x07FD, OnRareFind}, {0x027B, OnCafeBonus},   {0x08CB, OnRates},
    {0x097B, OnRates},        {0x0285, OnQuiz},     {0x020E, OnMissionNews},
};

}  // namespace

Routes GetBalloonRoutes() { return kBalloonRoutes; }
