#include <gtest/gtest.h>

#include "app/site_config.h"
#include "data/client_context.h"
#include "login/login_desk.h"
#include "login/windows/second_password_input_wnd.h"

namespace {

constexpr int kNext = 174, kChange = 248, kFirstDigit = 249, kReset = 259, kStopUsing = 374;

// Digits are pressed, other letters are commands.
void Press(UIWindow& keypad, const char* keys) {
  for (; *keys; ++keys) {
    const int id = *keys == '>'   ? kNext
                   : *keys == 'c' ? kChange
                   : *keys == 'r' ? kReset
                   : *keys == 's' ? kStopUsing
                                  : kFirstDigit + *keys - '0';
    keypad.SendMsg(nullptr, UM_COMMAND, id);
  }
}

}  // namespace

TEST(SecondPassword, TellsPlacesOnTheKeypad) {
  SiteConfig::GetInstance().Parse("keypad_numbers = 0x343FD 0x269EC3\n");
  auto& state = CClientContext::GetInstance().m_charSelectData.secondPassword;
  state.accountId = 0x11223344;
  state.seed = 5;
  const struct {
    int window;
    bool isCreating;
    const char *keys, *told;
    std::string sent;  // digits stand for themselves, not for their places
  } kCases[] = {
      {kWndSecondPasswordInput, false, "1234>", "", "B808 1234"},
      {kWndSecondPasswordInput, false, "123>1234>", "1887|", "B808 1234"},
      {kWndSecondPasswordInput, false, "12345>", "1887|", "B808 1234"},
      {kWndSecondPasswordInput, false, "12r5678>", "", "B808 5678"},
      {kWndSecondPasswordInput, false, "c>1111>2222>2222>", "1887|", "BE08 1111 2222"},
      {kWndSecondPasswordInput, false, "c1111>2222>2223>3333>3333>", "1016|", "BE08 1111 3333"},
      {kWndSecondPasswordInput, false, "c1111>2222>22r1234>5678>5678>", "", "BE08 1234 5678"},
      {kWndSecondPasswordInput, false, "1234s", "", "C308 1234"},
      {kWndSecondPasswordEdit, false, "1234>", "", "BC08 1234"},
      {kWndSecondPasswordEdit, true, "4321>4321>", "", "BA08 4321"},
      {kWndSecondPasswordEdit, true, "c>4321>4321>", "", "BA08 4321"},
      {kWndSecondPasswordEdit, true, "432>", "1887|", ""},
  };
  LoginDesk::Run([&](LoginDesk& desk) {
    for (const auto& test : kCases) {
      state.isCreating = test.isCreating;
      auto& keypad = static_cast<UISecondPasswordInputWnd&>(desk.Open(test.window));
      Press(keypad, test.keys);
      std::string expected;
      for (std::size_t i = 0; i < test.sent.size(); ++i) {
        if (i < 4) {
          expected += test.sent[i];
        } else if (test.sent[i] != ' ') {
          expected += '3' + std::to_string(keypad.IndexOfDigit(test.sent[i] - '0'));
        }
        if (i == 3) expected += "44332211";
      }
      EXPECT_EQ(desk.TakeTold(), test.told) << test.keys;
      EXPECT_EQ(desk.TakeSent(), expected) << test.keys;
      UIWindowMgr::GetInstance().DeleteWindow(test.window);
    }
  });
}

// "OK" or "next" stands on the key that accepts a row.
TEST(SecondPassword, TellsWhetherAnotherRowFollows) {
  auto& state = CClientContext::GetInstance().m_charSelectData.secondPassword;
  const struct {
    int mode;
    bool isCreating;
    const char* keys;
    bool isOk;
  } kCases[] = {{2, false, "", true},  {2, false, "123>", false}, {3, false, "", false},
                {3, false, "r", true}, {3, false, "c", false},    {3, false, "c1111>2222>", true},
                {5, true, "", false},  {5, true, "r", true},      {5, true, "r1>", true}};
  LoginDesk::Run([&](LoginDesk& desk) {
    for (const auto& test : kCases) {
      state.mode = test.mode, state.isCreating = test.isCreating;
      UIWindow& keypad = desk.Open(kWndSecondPasswordInput);
      Press(keypad, test.keys);
      const auto isShown = [&](int id) -> bool {
        return (*std::ranges::find(keypad.m_children, id, &UIWindow::m_id))->IsShow();
      };
      EXPECT_EQ(std::pair(isShown(kBtnOk), isShown(kNext)), std::pair(test.isOk, !test.isOk)) << test.mode << test.keys;
      desk.TakeTold();
      UIWindowMgr::GetInstance().DeleteWindow(kWndSecondPasswordInput);
    }
  });
  state = {};
}

// The servers count on this order.
TEST(SecondPassword, KeysStandAsTheServerThinks) {
  SiteConfig::GetInstance().Parse("keypad_numbers = 0x343FD 0x269EC3\n");
  CClientContext::GetInstance().m_charSelectData.secondPassword.seed = 1;
  LoginDesk::Run([](LoginDesk& desk) {
    auto& keypad = static_cast<UISecondPasswordInputWnd&>(desk.Open(kWndSecondPasswordInput));
    EXPECT_EQ(keypad.m_digitOrder, (std::array<int, 10>{8, 0, 5, 1, 6, 4, 7, 3, 9, 2}));
  });
}
