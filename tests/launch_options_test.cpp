#include "launch_options.h"

#include <gtest/gtest.h>

#include "app/options.h"
#include "base/code_page.h"

namespace {

TEST(LaunchOptions, TakeTheTicketApart) {
  const LaunchOptions launch = ParseCommandLine("3tok3 -t:TICKET NAME 0 -NonPayQrv");
  EXPECT_TRUE(launch.ticket.isGiven);
  EXPECT_EQ(launch.ticket.text, "TICKET");
  EXPECT_EQ(launch.ticket.name, "NAME");
  EXPECT_EQ(launch.ticket.mark, '0');
  EXPECT_EQ(launch.ticket.extra, "-NonPayQrv");

  const LaunchOptions longOne = ParseCommandLine("-t:" + std::string(600, 'a') + ' ' + std::string(30, 'b'));
  EXPECT_EQ(longOne.ticket.text.size(), 499u);
  EXPECT_EQ(longOne.ticket.name.size(), 23u);
  EXPECT_EQ(longOne.ticket.mark, 0);
  EXPECT_FALSE(ParseCommandLine("").ticket.isGiven);
}

TEST(LaunchOptions, OpenTheReplayViewerAndOtherClientFiles) {
  const LaunchOptions list = ParseCommandLine("Replay -t:TICKET NAME 0 -");
  EXPECT_TRUE(list.isReplayViewer);
  EXPECT_FALSE(list.ticket.isGiven);
  EXPECT_EQ(list.replayFile, "");
  EXPECT_EQ(list.clientInfoFile, "clientinfo.xml");
  EXPECT_EQ(ParseCommandLine("Replay Replay\\my fight.qrf").replayFile, "Replay\\my fight.qrf");

  const LaunchOptions other = ParseCommandLine("/account:other.xml pc");
  EXPECT_EQ(other.clientInfoFile, "other.xml");
  EXPECT_TRUE(other.isPc);
}

TEST(LaunchOptions, AreNotReadOutOfTheTicketAndTheName) {
  for (const char* line : {"-t:TICKET ReplayFan 0 -", "-t:abReplaypc== NAME 0 -", "-t:TICKET upcountry 0 -"}) {
    const LaunchOptions launch = ParseCommandLine(line);
    EXPECT_FALSE(launch.isReplayViewer) << line;
    EXPECT_TRUE(launch.ticket.isGiven) << line;
    EXPECT_FALSE(launch.isPc) << line;
  }
  EXPECT_TRUE(ParseCommandLine("-t:TICKET NAME 0 -pc").isPc);
}

TEST(LaunchOptions, ComeInTheGamesOwnLetters) {
  const LaunchOptions launch = ParseCommandLine(ToUtf8("/account:한글.xml -t:TICKET 나래 0 -"));
  EXPECT_EQ(launch.clientInfoFile, "한글.xml");
  EXPECT_EQ(launch.ticket.name, "나래");
  EXPECT_EQ(ParseCommandLine("Replay /home/caf\xC3\xA9/a.qrf").replayFile, "\\home\\caf%C3%A9\\a.qrf");
}

TEST(OptionLines, CannotBeLeftByTheirTexts) {
  std::string file;
  WriteOptionFloat(file, "Outdoor_ViewLatitude", -45);
  WriteOptionString(file, "SkinName", "a\"] os.exit() --\\\n");
  EXPECT_EQ(file,
            "OptionInfoList[\"Outdoor_ViewLatitude\"] = -45.000000\r\n"
            "OptionInfoList[\"SkinName\"] = \"a\\034] os.exit() --\\092\\010\"\r\n");
}

}  // namespace
