// Lines as the player types them, from the parser to the server.
#include <filesystem>
#include <regex>

#include "actors/pc/player.h"
#include "app/client_info.h"
#include "app/options.h"
#include "app/sound.h"
#include "base/keys.h"
#include "base/random.h"
#include "data/guild_info.h"
#include "game/asking_run.h"
#include "game/chat/chat_command.h"
#include "game/chat/chat_line.h"
#include "game/chat/command_switches.h"
#include "platform/files.h"
#include "platform/window/window.h"
#include "ui/manager/player_settings.h"
#include "world/env_effect.h"

namespace {

struct TypedChat : AskingRun {
  std::string Enter(std::string_view line) {
    SubmitChatLine(line);
    return SentHex();
  }
  static std::string ReadText(std::string_view path) {
    const Bytes file = platform::ReadFile(path).value_or(Bytes());
    return {file.begin(), file.end()};
  }
  const std::string penalty = "0149 A5420F00020A00|";
};

TEST_F(TypedChat, IsTakenApart) {
  const struct {
    std::string_view line;
    int command, offset;
    ChatArgs args = {};
  } kLines[] = {
      {"plain words", kCommandSay, 0},
      {" /sit", kCommandSay, 0},
      {"   ", kCommandUnknown, -1},
      {"//sit", kCommandUnknown, -1},
      {"/nonsense", kCommandUnknown, -1},
      {"/B  news", kCommandBroadcast, 4},
      {"/b", kCommandBroadcast, 2},
      {"/파란말 news", kCommandBlueBroadcast, 8},
      {"/help", kCommandHelp, -1},
      {"/ㅈ", kCommandWho, -1},
      {"/헬프", 77, -1},  // an emotion
      {"/gc  hello", kCommandGuildChat, -1, {" hello"}},
      {"/gc", kCommandUnknown, -1},
      {"/ex", kCommandListRefused, -1},
      {"/차단 Old Wren", kCommandRefuseWhispers, -1, {"Old Wren"}},
      {"/deal a b", kCommandUnknown, -1},
      {"/item red apple", kCommandCreate, -1, {"red apple"}},
      {"/mm pond", kCommandMapMove, -1, {"pond", "0", "0"}},
      {"/mm pond 5", kCommandMapMove, -1, {"pond", "0", "0"}},
      {"/mm Pond 5 6", kCommandMapMove, -1, {"Pond", "5", "6"}},
      {"/shift a b c d e", kCommandShift, -1, {"a", "b", "c"}},
      {"/navi pond 5/6 more", kCommandNavi, -1, {"pond", "5/6"}},
      {"/web https://example.org/a b", kCommandWeb, -1, {"https://example.org/a"}},
      {"/showname", kCommandShowName, 0},
  };
  for (const auto& row : kLines) {
    int command = -1;
    ChatArgs args;
    EXPECT_EQ(Context().ParseChatCommand(row.line, command, args), row.offset) << row.line;
    EXPECT_EQ(command, row.command) << row.line;
    EXPECT_EQ(args, row.args) << row.line;
  }
  const std::size_t words = Context().m_slashCommands.size();
  g_serverType = kServerGuild;
  Context().BuildSlashCommandTable();
  EXPECT_EQ(Context().m_slashCommands.size(), words - 4) << "nothing eases fights there";
  EXPECT_EQ(RecognizeChatCommand("/ns"), kCommandUnknown);
}

TEST_F(TypedChat, BecomesARequest) {
  AddOtherPlayer("Wren");
  Mode().GetPlayer().m_roty = 350;
  const std::string wren = Hex("Wren", 24);
  const std::pair<std::string_view, std::string> kLines[] = {
      {"/lb  news", LineHex("019C", "Robin: news")},
      {"/who", "00C1|"},
      {"/memo", "011D|"},
      {"/hide", "019D 40000000|"},
      {"/resetskill", "0197 0100|"},
      {"/mm pond 5 6", "0140 " + Hex("pond", 16) + "05000600|"},
      {"/cmt 1 2 3", "0198 010002000100|"},
      {"/recall 7", "0842 07000000|"},
      {"/summon Wren", "01BD " + wren + '|'},
      {"/invite Wren", "0897 " + wren + '|'},
      {"/deal Wren", "00E4 6B440F00|"},
      {"/deal Nobody", ""},
      {"/ex", "00D3|"},
      {"/exall", "00D0 00|"},
      {"/inall", "00D0 01|"},
      {"/ex Wren", "00CF " + wren + "00|"},
      {"/in Wren", "00CF " + wren + "01|"},
      {"/in abcdefghijklmnopqrstuvwxy", ""},
      {"/refuse", "02C8 01|"},
      {"/eqopen", "02D8 0000000001000000|"},
      {"/effect", "021D 01000000|"},
      {"/pvpinfo", ""},
      {"/bingbing", "0960 000004|"},
      {"/doridori", "0960 020004|"},
      {"/doridori", "0960 010004|"},
      {"/bangbang", "0960 000003|"},
      {"/Delight", "00BF 02|"},  // by the scripts
      {"/gawi", "00BF 0A|"},
      {"/sorry", "00BF 11|"},
      {"/e1", "00BF 24|"},
      {"/e18", "00BF 39|"},
      {"/e33", "00BF 50|"},
  };
  for (const auto& [line, sent] : kLines) {
    Skip(3000);
    Mode().SendMsg(MM_EMOTION_ANSWERED);
    EXPECT_EQ(Enter(line), sent) << line;
  }
  SubmitChatLine("/sp");
  EXPECT_EQ(Sent().size(), 10u);
}

TEST_F(TypedChat, RaisesAStatusOnlyAsOftenAsWasAsked) {
  const std::pair<std::string_view, int> kLines[] = {
      {"/luk+ 3", 3}, {"/luk+ -1", 0}, {"/luk+ 256", 255}, {"/luk+ 4294967297", 255}, {"/luk+ much", 0}};
  for (const auto& [line, times] : kLines) {
    SubmitChatLine(line);
    EXPECT_EQ(Mode().m_statusUpPending, (std::array<std::uint8_t, 6>{0, 0, static_cast<std::uint8_t>(times)})) << line;
  }
}

TEST_F(TypedChat, FindsItsChannel) {
  const struct {
    int chatMode;
    bool hasParty, hasGuild;
    std::string_view start;
    int heldKey;
    std::string_view packetId;
  } kCases[] = {
      {0, true, true, "", 0, "00F3"},        {0, true, true, "%", 0, "0108"},  {0, true, true, "$", 0, "017E"},
      {0, true, true, "", kKeyCtrl, "0108"}, {0, false, true, "%", 0, "00F3"}, {0, false, true, "%", kKeyAlt, "017E"},
      {1, true, true, "", 0, "0108"},        {1, true, true, "%", 0, "00F3"},  {1, false, true, "", 0, "00F3"},
      {1, false, true, "$", 0, "017E"},      {2, true, true, "", 0, "017E"},   {2, true, true, "$", 0, "00F3"},
      {2, true, false, "%", 0, "0108"},
  };
  int number = 0;
  for (const auto& row : kCases) {
    Context().m_chatMode = row.chatMode;
    Context().m_partyList.resize(row.hasParty);
    CGuildInfo::GetInstance().m_guildId = row.hasGuild;
    const std::string words = std::to_string(++number);
    if (row.heldKey) platform::HoldKey(row.heldKey, true);
    EXPECT_EQ(Enter(std::string(row.start) + words), LineHex(row.packetId, "Robin : " + words));
    if (row.heldKey) platform::HoldKey(row.heldKey, false);
  }
  EXPECT_EQ(Enter("%") + Enter("$"), "");
  Enter("/battlechat");
  EXPECT_EQ(Enter("charge"), LineHex("02DB", "Robin : charge"));
  Windows().m_chatText = "tea?";
  EXPECT_EQ(Ask(MM_CHAT_COMMAND, kCommandSayInRoom), LineHex("00F3", "Robin : tea?"));
}

TEST_F(TypedChat, IsRefusedWhenRudeRepeatedOrForbidden) {
  EXPECT_EQ(Enter("you NITWIT"), "");
  EXPECT_EQ(TakeChat(), Line(50));
  EXPECT_NE(Enter("hey"), "");
  EXPECT_NE(Enter("hey"), "");
  EXPECT_EQ(Enter("hey"), "");
  EXPECT_EQ(TakeChat(), Line(49));

  const auto whisper = [&](const char* name, std::size_t length) {
    Windows().m_chatText.assign(length, 'a');
    return !Ask(MM_WHISPER, ToMsgArg(name)).empty();
  };
  EXPECT_TRUE(whisper("Wren", 221));
  EXPECT_FALSE(whisper("Wren", 222));
  EXPECT_FALSE(whisper("Robin", 5));

  Context().m_statusIconList.push_back({.id = 107});
  EXPECT_EQ(Enter("please"), "");
}

TEST_F(TypedChat, FloodsArePunishedButSaid) {
  const auto countUntilPenalty = [&](std::uint32_t pause, const auto& makeLine) {
    Skip(100000);
    Mode().m_recentChatCount = Mode().m_floodCount = 0;
    for (int count = 1; count < 30; ++count) {
      Skip(pause);
      const std::string line = makeLine(count), sent = Enter(line);
      EXPECT_TRUE(sent.ends_with(LineHex("00F3", "Robin : " + line)));
      if (sent.starts_with(penalty)) return count;
    }
    return 0;
  };
  const auto shortLine = [](int count) { return std::to_string(count); };
  EXPECT_EQ(countUntilPenalty(900, shortLine), 11);
  EXPECT_EQ(countUntilPenalty(2900, shortLine), 0);
  EXPECT_EQ(countUntilPenalty(2900, [](int count) { return std::to_string(count) + " is a long line to read"; }), 11);
  EXPECT_EQ(TakeChat(), "TOO FAST CHATTING!|");
  EXPECT_EQ(countUntilPenalty(4000, [](int count) { return count % 2 ? "buy now!" : "buy now!!"; }), 5);
  EXPECT_EQ(countUntilPenalty(4000, [](int count) { return count % 2 ? "sale!" : "sale!!"; }), 0);
}

TEST_F(TypedChat, ASuperNovicesPrayerIsHeard) {
  Context().m_job = 23;
  std::string sent;
  for (const char* line : {"1", "2", "3", "4", "5", "6", "7", GetMsgString(790), "me", GetMsgString(793), "amen"}) {
    EXPECT_EQ(sent.find("01ED"), sent.npos);
    Skip(4000);
    sent = Enter(line);
  }
  EXPECT_TRUE(sent.starts_with("01ED|")) << sent;
}

TEST_F(TypedChat, GreetsEveryFriend) {
  Context().m_friendList.resize(4);
  for (FriendInfo& person : Context().m_friendList) person.m_name = "Wren";
  const std::string whisper = "0096 2700" + Hex("Wren", 24) + Hex("(Hi) I am ", 11) + '|';
  EXPECT_EQ(Enter("/hi I  am"), whisper + whisper + whisper + whisper);
  EXPECT_EQ(TakeChat(), "[ To Friends ] : (Hi) I am |");
}

TEST_F(TypedChat, ShoutsALineOfTheData) {
  const std::string screams[] = {"(>_<) !!!", "?! ... !!!", "\\(@_@)/ !!"};
  for (const auto& [service, word] : {std::pair{kServiceKorea, ""}, {kServiceAmerica, ""}, {kServiceGermany, " Eek"}}) {
    g_serviceType = service;
    SeedGameRand(1);
    const std::string expected = screams[GameRand() % 114 % 3] + word;
    SeedGameRand(1);
    EXPECT_EQ(Ask(MM_RANDOM_SHOUT, 0), LineHex("00F3", "Robin : " + expected)) << service;
  }
  g_serviceType = kServiceKorea;
}

TEST_F(TypedChat, SwitchesSettingsThatTheScriptsSee) {
  StandIn({kWndOption});
  Windows().MakeWindow(kWndOption);
  const std::pair<std::string_view, std::string> kLines[] = {
      {"/bgm", Line(32)},
      {"/음악", Line(31)},
      {"/nm", Line(734)},
      {"/fog", "Fog Off|"},
      {"/q3", Line(765) + Line(768)},
      {"/mineffect", Line(687)},
      {"/최소화", Line(688)},
      {"/showname", Line(723)},
      {"/v 500", GetMsgString(25) + std::string(" 127|")},
      {"/bv -3", GetMsgString(26) + std::string(" 0|")},
      {"/autosavechat", Line(95)},
      {"/cn", ""},
      {"/nonsense", Line(95)},
  };
  for (const auto& [line, answer] : kLines) {
    SubmitChatLine(line);
    EXPECT_EQ(TakeChat(), answer) << line;
  }
  EXPECT_EQ(std::ranges::count(windowCalls, WindowCall{kWndOption, UM_REFRESH}), 5);
  EXPECT_EQ(g_options.bgmVolume, 0);
  EXPECT_EQ(GetClientInfo().nameBalloonFlag1, 0);

  const auto askScripts = [](const char* command) {
    int value = -2;
    Context().m_luaHost->CallFunc("c_GetCmdOnOffValue", "s>d", command, &value);
    return value;
  };
  EXPECT_EQ(askScripts("/fog"), 0);
  EXPECT_EQ(askScripts("/notalkmsg"), 1);
  EXPECT_EQ(askScripts("/skip"), -1);
  EXPECT_EQ(askScripts("/mineffect"), -1);

  g_onOffList.clear();
  for (const char* command : {"/skip", "/fog", "/nonsense"}) CGameMode::SetCommandSwitch(command, 1);
  ASSERT_EQ(g_onOffList.size(), 1u);
  EXPECT_EQ(g_onOffList[0].text, "/fog");
  EXPECT_EQ(g_onOffList[0].commandSwitch.Get(), 1);
  EXPECT_EQ(TakeChat(), "");
}

TEST_F(TypedChat, TellsTheChosenVolumeWhileTheMusicFades) {
  g_options.bgmVolume = 80;
  SetBgmVolume(20);
  SubmitChatLine("/bv");
  EXPECT_EQ(TakeChat(), GetMsgString(26) + std::string(" 80|"));
  EXPECT_EQ(g_options.bgmVolume, 80);
}

TEST_F(TypedChat, TheSnowComesBackWithTheEffects) {
  constexpr int kSnow = 162;
  Mode().m_rswName = "xmas.rsw";
  CEnvEffectMgr::GetInstance().LaunchSnow();
  SubmitChatLine("/effect");
  Wait(1000);
  SubmitChatLine("/effect");
  Wait(6000);
  EXPECT_TRUE(Mode().GetPlayer().HasEffect(kSnow));
}

TEST_F(TypedChat, TellsWhereThePlayerIsAndWhatHeCanType) {
  Enter("/where");
  const std::string place = "연못 마을(pondvillage) : 100, 92";
  EXPECT_EQ(chat, (std::vector<ChatLine>{{place, 0x64FFFF}, {place, 0x64FFFF, 0, true}}));
  chat.clear();
  Enter("/help");
  EXPECT_TRUE(TakeChat().starts_with("/where : "));
  Enter("/emotion");
  EXPECT_EQ(chat.size(), 33u);
}

TEST_F(TypedChat, MacrosAreKeptAndRunLikeTypedLines) {
  PlayerSettings settings("ShortCutList");
  settings.SetText("1", "/memo");
  settings.SetText("2", "");
  settings.SetText("3", std::string(50, 'a'));
  Context().LoadChatMacros();
  const std::vector<std::string> expected = {"/!",    "/memo", "/기쁨", "/하트", "/땀",
                                             "/아하", "/짜증", "/화",   "/돈",   "/..."};
  EXPECT_EQ(Context().m_chatMacros, expected);
  Windows().RunChatMacro(1);
  Windows().RunChatMacro(2);
  EXPECT_EQ(SentHex(), "011D|00BF 02|");
}

TEST_F(TypedChat, AnAdministratorsLogTakesANewFileEachTime) {
  GetClientInfo().adminAccounts.push_back(kAccountId);
  platform::MakeFolder("Chat");
  platform::WriteFile("Chat\\Chat.txt", "old");
  platform::WriteFile("Chat\\Chat001.txt", "old");
  Enter("/autosavechat");
  Mode().AppendChatLog("one");
  Mode().AppendChatLog("two\n2");
  EXPECT_EQ(ReadText("Chat\\Chat002.txt"), "one\r\ntwo 2\r\n");
  EXPECT_EQ(ReadText("Chat\\Chat.txt"), "old");
}

TEST_F(TypedChat, SavedFilesAreToldOfAndSoAreFailures) {
  const std::string here = std::filesystem::current_path();
  const auto save = [&] {
    chat.clear();
    Enter("/savechat");
    Mode().SendMsg(MM_SCREENSHOT);
    DrawFrame();
    return std::regex_replace(TakeChat(), std::regex(here), "");
  };
  EXPECT_EQ(save(), "/Chat/전체.txt is Saved.|/Chat/싸움.txt is Saved.|/ScreenShot/screenQuorvane000.jpg is Saved.|");
  for (const char* name : {"Chat", "ScreenShot"}) {
    platform::RemoveTree(name);
    platform::WriteFile(name, "in the way");
  }
  EXPECT_EQ(save(),
            "/Chat/전체.txt can't be written.|/Chat/싸움.txt can't be written.|/ScreenShot/screenQuorvane001.jpg can't "
            "be written.|");
}

TEST_F(TypedChat, BansAreLoggedAndTakenBackForGood) {
  const auto readMinutes = [] {
    Context().LoadChatBanLog();
    std::vector<int> minutes;
    for (const ProhibitionRecord& record : Context().m_prohibitionLog) minutes.push_back(record.words[2]);
    return minutes;
  };
  Context().AddChatBanLog(kOtherId, 5);  // isn't there
  AddOtherPlayer("Wren");
  for (const int minutes : {10, 20, 30}) Context().AddChatBanLog(kOtherId, minutes);
  EXPECT_EQ(readMinutes(), (std::vector{10, 20, 30}));
  EXPECT_EQ(Context().m_prohibitionLog[0].name, "Wren");

  Context().RemoveChatBanLog(1, 30);
  Context().RemoveChatBanLog(kOtherId, 29);
  Context().RemoveChatBanLog(kOtherId, 30);
  EXPECT_EQ(readMinutes(), (std::vector{10, 20}));
  ASSERT_EQ(boxes.size(), 3u);
  EXPECT_TRUE(boxes[0].starts_with("채팅 로그 삭제 실패") && boxes[1].starts_with("채팅 로그 삭제 안함"));
  EXPECT_EQ(boxes[2], "채팅 로그 삭제 성공");
}

}  // namespace
