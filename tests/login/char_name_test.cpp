#include <gtest/gtest.h>

#include "app/client_info.h"
#include "data/client_context.h"
#include "data/tables/word_filter.h"
#include "login/login_desk.h"
#include "login/login_messages.h"
#include "ui/edits/bitmap_edit_ctrl.h"
#include "ui/window.h"

namespace {

UIEditCtrl& GetNameEdit(UIWindow& window) {
  for (UIWindow* child : window.m_children) {
    if (auto* edit = dynamic_cast<UIEditCtrl*>(child)) return *edit;
  }
  ADD_FAILURE() << "no edit";
  std::abort();
}

const std::string kKept = std::to_string(LM_SET_CHAR_NAME) + ':', kMake = std::to_string(LM_MAKE_CHAR) + ":0|";

struct Name {
  std::string text;
  std::string told;
  bool isTaken = false;
  int service = kServiceKorea;
};

}  // namespace

TEST(CharName, OfANewCharacter) {
  CWordFilter::GetInstance().AddWord("moldy");
  const Name kNames[] = {{"", "21|"},
                         {"abc", "21|"},
                         {"abcd", "", true},
                         {"abcd ", "199|"},
                         {" Moldy", "20|199|"},
                         {"ab\tcd", "20|"},
                         {"홍길동", "", true},
                         {"홍길동", "190|", false, kServiceAmerica},
                         {"홍길동 ", "190|199|", false, kServiceAmerica},
                         {std::string(23, 'a'), "", true},
                         {std::string(24, 'a'), "531|"},
                         {"[GM]Sori", ""},
                         {"ab[gm]", ""},
                         {"abc[gm]", "", true},
                         {"xNEMORISx", ""},
                         {"네모리스", ""}};
  LoginDesk::Run([&](LoginDesk& desk) {
    for (const Name& name : kNames) {
      g_serviceType = name.service;
      SetupLanguage();
      UIWindow& window = desk.Open(kWndMakeChar);
      GetNameEdit(window).SetText(name.text);
      GetNameEdit(window).SendMsg(nullptr, UM_ENTER);
      EXPECT_EQ(desk.TakeTold(), name.told) << name.text;
      const std::string asked = desk.TakeAsked();
      EXPECT_EQ(asked.starts_with(kMake), name.isTaken) << name.text;
      // A name of the staff is refused in silence; what else was typed isn't lost.
      const bool isKept = name.isTaken || (!name.told.empty() && name.told != "531|");
      EXPECT_EQ(asked.ends_with(kKept + name.text + '|'), isKept) << name.text;
      EXPECT_EQ(desk.IsOpen(kWndMakeChar), !name.isTaken) << name.text;
      EXPECT_EQ(GetNameEdit(window).GetText(), name.told == "531|" ? "" : name.text) << "the player mends it";
      EXPECT_TRUE(!name.isTaken || g_newCharInfo.name == name.text) << name.text;
      UIWindowMgr::GetInstance().DeferDelete(&window);
    }
  });
}

TEST(CharName, OfAnOldCharacter) {
  const std::string kElevenLetters = "가나다라마바사아자차카";
  const Name kNames[] = {{"abc", "21|"},
                         {" ugly", "20|199|"},
                         {kElevenLetters + "ab", "531|"},
                         {kElevenLetters + "a", "1213|", true},
                         {"Sori", "1213|", true},
                         {"Nemoris", ""}};
  CWordFilter::GetInstance().AddWord("ugly");
  LoginDesk::Run([&](LoginDesk& desk) {
    const CHARACTER_INFO& character = desk.AddChar(2, "Narae");
    for (const Name& name : kNames) {
      for (const bool refuses : {true, false}) {
        UIWindow& window = desk.Open(kWndChangeName);
        window.SendMsg(nullptr, UM_SETINFO, ToMsgArg(&character));
        EXPECT_EQ(GetNameEdit(window).GetText(), "Narae");
        GetNameEdit(window).SetText(name.text);
        desk.m_refuses = refuses;
        window.SendMsg(nullptr, UM_COMMAND, kBtnOk);
        EXPECT_EQ(desk.TakeTold(), name.told) << name.text;
        const bool isSent = name.isTaken && !refuses;
        EXPECT_EQ(desk.TakeSent().size(), isSent ? 2 * 30 : 0) << name.text;
        EXPECT_EQ(desk.IsOpen(kWndChangeName), !isSent) << name.text;
        if (isSent) {
          const auto& pending = CClientContext::GetInstance().m_charSelectData.pendingRename;
          EXPECT_EQ(pending.name, name.text);
          EXPECT_EQ(pending.charId, character.charId);
        }
      }
    }
  });
}
