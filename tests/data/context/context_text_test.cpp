#include <gtest/gtest.h>

#include "base/code_page.h"
#include "data/client_context.h"
#include "data/guild_info.h"

TEST(Names, LookAlikeWhenAPlayerWouldMistakeThem) {
  const struct {
    const char *a, *b;
    bool isAlike;
  } kCases[] = {{"Il1ya", "lI1ya", true},            // the same strokes
                {"xxRoad", "Road", true},            // letters put before it
                {"Roads", "Road", true},             // and behind it
                {"Tiger", "Road", false},            //
                {"Gatekeeper", "Gabekeepor", true},  // two letters replaced
                {"Gatekeeper", "Babokeeber", false},
                {"Wanxderer", "Wanderer", true},  // one put in
                {"Wanderer", "Wanxderer", false},
                {"Wanderer", "Wand", false}};
  for (const auto& [a, b, isAlike] : kCases) EXPECT_EQ(CClientContext::LooksAlike(a, b), isAlike) << a << ", " << b;
}

TEST(Names, AreComparedWithFriendsAndTheGuild) {
  CClientContext context;
  context.m_friendList.emplace_back().m_name = "Milliway";
  EXPECT_TRUE(context.IsLookAlikeOfListedName("MilIiway"));
  EXPECT_FALSE(context.IsLookAlikeOfListedName("Somebody"));
  CGuildInfo& guild = CGuildInfo::GetInstance();
  guild.m_masterName = "Aldwyn";
  guild.m_memberList.emplace_back().m_name = "Ottoline";
  EXPECT_TRUE(context.IsNameInList("Aldwyn"));
  EXPECT_TRUE(context.IsNameInList("Ottoline"));
  EXPECT_FALSE(context.IsNameInList("OttoIine"));
  EXPECT_TRUE(context.IsLookAlikeName("OttoIine"));
}

TEST(Texts, AreNumbersWithoutTheirCommas) {
  const struct {
    std::string text, result;
    bool isNumber;
  } kCases[] = {{"1,000", "1000 ", true}, {"1,234,567", "1234567  ", true},
                {"1,,0", "1,0 ", false},  {"12a", "12a", false},
                {"-5", "-5", false},      {"", "", true}};
  for (const auto& row : kCases) {
    std::string text = row.text;
    EXPECT_EQ(CClientContext::IsNumberText(text), row.isNumber) << row.text;
    EXPECT_EQ(text, row.result);
  }
}

TEST(Texts, AreTestedByteByByte) {
  EXPECT_FALSE(CClientContext::HasControlChar("가나다 abc"));
  EXPECT_TRUE(CClientContext::HasControlChar("a\tb"));
  EXPECT_TRUE(CClientContext::HasControlChar("a\x7F"));
  EXPECT_TRUE(CClientContext::HasControlChar(std::string_view("a\0b", 3)));
  EXPECT_TRUE(CClientContext::HasEdgeBlank(""));
  EXPECT_TRUE(CClientContext::HasEdgeBlank(" a"));
  EXPECT_TRUE(CClientContext::HasEdgeBlank("a "));
  EXPECT_FALSE(CClientContext::HasEdgeBlank("a b"));
  EXPECT_EQ(CClientContext::GetRswName("velmoras.gat"), "velmoras.rsw");
  EXPECT_EQ(CClientContext::GetRswName(".gat"), ".gat");
  g_codePage = 932;  // where an underscore can be the second byte of a letter
  EXPECT_EQ(CClientContext::ReplaceUnderscores("a_\x83_b_"), "a \x83_b ");
}
