#include <gtest/gtest.h>

#include "app/client_info.h"
#include "data/client_context.h"
#include "login/login_desk.h"
#include "login/login_mode.h"

namespace {

std::string ToHex(std::string_view text) {
  constexpr char kDigits[] = "0123456789ABCDEF";
  std::string hex;
  for (const unsigned char c : text) hex += {kDigits[c >> 4], kDigits[c & 15]};
  return hex;
}

std::string Zeros(int count) { return std::string(2 * count, '0'); }

}  // namespace

TEST(LoginRequests, FillTheirFieldsToTheBrim) {
  LoginDesk::Run([](LoginDesk& desk) {
    const std::string name = "abcdefghijklmnopqrstuvwx";  // as long as its field
    CLoginMode login;
    GetClientInfo().version = 29;
    login.m_accountId = name;
    login.m_password = "secret";

    g_serviceType = kServiceTaiwan;
    login.SendLogin();
    const std::string account = ToHex(name), password = ToHex("secret") + Zeros(18);
    EXPECT_EQ(desk.TakeSent(),
              "6400"
              "1D000000" +
                  account + password + "05");

    CClientContext::GetInstance().m_ticket = {.isGiven = true, .text = "", .name = "Narae", .extra = ""};
    g_serviceType = kServiceKorea;
    login.SendLogin();
    const std::string ticket = desk.TakeSent();
    EXPECT_EQ(ticket.size(), 2u * 92);
    EXPECT_EQ(ticket.substr(0, 30),
              "2508"
              "5C00"
              "1D000000"
              "02" +
                  ToHex("Narae") + "00");
  });
}

// RFC 1321 of the key and "secret", in either order.
TEST(LoginRequests, HidePasswordsInADigest) {
  LoginDesk::Run([](LoginDesk& desk) {
    CLoginMode login;
    login.m_password = "secret";
    login.m_accountListIndex = 3;
    const auto getDigest = [&](int service) {
      g_serviceType = service;
      login.SendDigestLogin("key");
      return desk.TakeSent().substr(60);
    };
    EXPECT_EQ(getDigest(kServiceTaiwan),
              "4CA8DBE87D76306AE00CCE35967B619B"
              "05");
    GetClientInfo().passwordEncrypt2 = true;
    EXPECT_EQ(getDigest(kServiceThai),
              "610A2EE688CDA9E724885E23CD2CFDEE"
              "0A"
              "03");
    CClientContext::GetInstance().m_pcFlag = 1;
    EXPECT_EQ(getDigest(kServiceThai).substr(32),
              "0A"
              "0D");
    login.m_accountListIndex = -1;
    EXPECT_EQ(getDigest(kServiceThai).substr(34), "0A") << "without a list";
  });
}

TEST(LoginRequests, ConfirmDeletionsAsTheServiceWantsIt) {
  LoginDesk::Run([](LoginDesk& desk) {
    CLoginMode login;
    CHARACTER_INFO info;
    info.charId = 0x11223344;
    info.slot = 4;
    login.SetChars({info});
    g_selectedSlot = 4;
    const auto send = [&](int service, const char* text) {
      g_serviceType = service;
      login.m_emailAddress = text;
      login.SendDeletion();
      return desk.TakeSent();
    };
    EXPECT_EQ(send(kServiceKorea, "901231"),
              "2908"
              "44332211" +
                  ToHex("901231"));
    EXPECT_EQ(send(kServiceKorea, "90123"),
              "2908"
              "44332211" +
                  Zeros(6))
        << "half a key is none";
    EXPECT_EQ(send(kServiceTaiwan, "90123"),
              "2908"
              "44332211" +
                  ToHex("90123") + "00");
    const std::string address(60, 'a');
    EXPECT_EQ(send(kServiceAmerica, address.c_str()),
              "FB01"
              "44332211" +
                  ToHex(address.substr(0, 49)) + "00");
  });
}
