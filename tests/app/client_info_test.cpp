#include "app/client_info.h"

#include <gtest/gtest.h>

#include "app/language/language_tc.h"
#include "app/site_config.h"
#include "base/errors.h"
#include "platform/files.h"
#include "temp_folder.h"
#include "world/env_effect.h"

namespace {

class ClientInfoFile : public testing::Test {
 protected:
  ClientInfoFile() {
    SetBoxHook([this](const std::string &text, const std::string &, BoxButtons) {
      boxes.push_back(text);
      return BoxResult::Ok;
    });
  }
  void Read(std::string_view text) {
    platform::WriteFile("clientinfo.xml", text);
    ReadClientInfo("clientinfo.xml");
  }

  TempFolder folder;
  std::vector<std::string> boxes;
  ClientInfo &info = GetClientInfo();
};

}  // namespace

TEST_F(ClientInfoFile, ConnectionsOverruleTheRoot) {
  Read(R"(<?xml version="1.0"?>
<clientinfo>
  <servicetype>brazil</servicetype>
  <servertype>pk</servertype>
  <hideaccountlist/>
  <connection>
    <address>10.0.0.1</address>
    <port> 6900 </port>
    <version>25</version>
    <langtype>3</langtype>
    <registrationweb>http://a/?b&amp;c</registrationweb>
    <aid><admin>30</admin><admin>7</admin></aid>
  </connection>
  <connection>
    <servicetype>uae</servicetype>
    <aid><admin>1</admin></aid>
    <yellow><admin>2</admin></yellow>
    <subconnection><address>10.0.0.2</address><langtype>14</langtype></subconnection>
    <subconnection><address>10.0.0.3</address></subconnection>
  </connection>
</clientinfo>)");
  EXPECT_EQ(boxes, std::vector<std::string>());
  EXPECT_EQ(g_serviceType, kServiceChina);
  EXPECT_EQ(g_serverType, kServerPk);
  EXPECT_EQ(g_codePage, 936);
  EXPECT_TRUE(dynamic_cast<CLanguageTC *>(GetLanguage()));
  EXPECT_TRUE(info.hideAccountList);
  EXPECT_EQ(info.address, "10.0.0.1");
  EXPECT_EQ(info.port, " 6900 ");
  EXPECT_EQ(info.version, 25);
  EXPECT_EQ(info.registrationWeb, "http://a/?b&amp;c");
  EXPECT_EQ(info.adminAccounts, (std::vector<std::uint32_t>{7, 30}));
  EXPECT_TRUE(IsYellowAccount(30));

  SelectConnection(1);
  EXPECT_EQ(g_codePage, 1256);
  EXPECT_EQ(GetLanguage()->m_codePage, 1256);
  EXPECT_FALSE(IsYellowAccount(1));
  SelectSubConnection(1, 0);
  EXPECT_EQ(info.address, "10.0.0.2");
  EXPECT_EQ(g_codePage, 1251);
  SelectSubConnection(1, 2);
  SelectConnection(2);
  EXPECT_EQ(info.address, "10.0.0.2");
}

TEST_F(ClientInfoFile, TheHomeServiceNamesItsOwnServer) {
  SiteConfig::GetInstance().Parse("server_address_0 = 10.0.0.9\nyellow_accounts = 5 6\n");
  Read(
      "<clientinfo><servicetype>korea</servicetype><servertype>primary</"
      "servertype>"
      "<connection><address>10.0.0.1</address></connection></clientinfo>");
  EXPECT_EQ(info.address, "10.0.0.9");
  EXPECT_EQ(info.port, "6900");
  EXPECT_EQ(info.version, 29);
  EXPECT_TRUE(IsYellowAccount(6));
  EXPECT_EQ(info.nameBalloonTextSize, 13);
  EXPECT_EQ(GetFirstLoginState(), 0);
}

TEST_F(ClientInfoFile, SaysWhatIsWrong) {
  ReadClientInfo("missing.xml");
  EXPECT_EQ(boxes.size(), 0u);
  Read("<clientinfo><servertype>moon</servertype></clientinfo>");
  EXPECT_EQ(boxes, (std::vector<std::string>{"No ServiceType !!", "ServerType Error !!"}));
  boxes.clear();
  Read("<clientinfo><servicetype>moon</servicetype></clientinfo>");
  EXPECT_EQ(boxes, (std::vector<std::string>{"ServiceType Error !!"}));
  boxes.clear();
  g_serviceType = 16;
  Read("<other/>");
  EXPECT_EQ(boxes, (std::vector<std::string>{"Unknown ServiceType !!", "no language setting !!!"}));
  EXPECT_EQ(g_codePage, 1252);
}

TEST_F(ClientInfoFile, EtcInfoSetsTheWeather) {
  platform::MakeFolder("data");
  platform::WriteFile("data\\etcinfo.txt",
                      "//weather#a#b#\r\nloadingscreen#2147483647#\r\nweather#Moor.RSW#SNOW#\r\nevent");
  Read("<other/>");
  const auto &table = CEnvEffectMgr::GetInstance().m_weatherTable;
  ASSERT_EQ(table.size(), 1u);
  EXPECT_EQ(table[0], std::pair(std::string("moor.rsw"), std::string("snow")));
  EXPECT_EQ(GetEulaText(), "No EULA text file. (licence.txt)");
}
