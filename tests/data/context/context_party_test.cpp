#include <gtest/gtest.h>

#include "app/messages.h"
#include "data/client_context.h"
#include "data/open_window.h"
#include "platform/files.h"
#include "temp_folder.h"

namespace {

FriendInfo MakeMember(std::uint32_t accountId, std::string name, int state = 0) {
  FriendInfo member;
  member.m_recordKind = 1;
  member.m_accountId = accountId;
  member.m_charId = accountId * 10;
  member.m_name = std::move(name);
  member.m_mapName = "velmoras.gat";
  member.m_state = state;
  return member;
}

class ChatWindow : public OpenWindow {
 public:
  ChatWindow() : OpenWindow(kWndNewChat) {}
  MsgArg SendMsg(UIWindow*, int, MsgArg text, MsgArg color, MsgArg, MsgArg) override {
    EXPECT_EQ(color, 0x00FFFF);
    m_text += FromMsgArg<const char>(text);
    return 0;
  }
  std::string m_text;
};

}  // namespace

TEST(Party, MembersKeepTheirPlaceAndItsColor) {
  CClientContext context;
  for (std::uint32_t id = 1; id <= 17; ++id)
    context.AddOrUpdatePartyMember(MakeMember(id, "member" + std::to_string(id)));
  EXPECT_EQ(context.GetPartyMemberByPos(0).m_color, Argb(0xFF0A3278));
  EXPECT_EQ(context.GetPartyMemberByPos(16).m_color, Argb(0xFF323232));
  EXPECT_EQ(context.GetPartyMemberById(2).m_mapName, "velmoras.rsw");

  context.AddOrUpdatePartyMember(MakeMember(2, "member2", 1));
  EXPECT_EQ(context.GetPartyMemberCount(), 17);
  EXPECT_EQ(context.GetPartyMemberByPos(1).m_accountId, 2u);
  EXPECT_EQ(context.GetPartyMemberByPos(1).m_color, Argb(0xFF007878));
  EXPECT_EQ(context.GetConnectedPartyMemberCount(), 16);
  EXPECT_TRUE(context.IsPartyMember(2, false));
  EXPECT_FALSE(context.IsPartyMember(2, true));

  context.RemovePartyMember("member2");
  EXPECT_EQ(context.GetPartyMemberIdByName("member2"), 0u);
  EXPECT_EQ(context.GetPartyMemberByPos(16).m_recordKind, 0);
  EXPECT_EQ(context.GetPartyMemberByPos(-1).m_recordKind, 0);
}

TEST(Friends, ComeAndGoWithAWordInTheChat) {
  const TempFolder folder;
  std::string messages;
  for (int i = 0; i < 1041; ++i) messages += "#\r\n";
  platform::MakeFolder("data");
  platform::WriteFile("data\\msgStringTable.txt", messages + "%s comes. #\r\n%s goes. #\r\n");
  LoadMsgStringTable();

  CClientContext context;
  ChatWindow chat;
  context.AddOrUpdateFriend(MakeMember(1, "Ottoline"));
  EXPECT_EQ(context.SetFriendState(1, 11, 1), 0) << "another character of the account";
  EXPECT_EQ(context.GetFriendByPos(0).m_state, 0);
  EXPECT_EQ(context.SetFriendState(1, 10, 1), 1);
  EXPECT_EQ(context.GetFriendByPos(0).m_state, 1);
  context.SetFriendState(1, 10, 0);
  EXPECT_EQ(chat.m_text, "Ottoline goes. Ottoline comes. ");
  context.m_isLoginOutMsgOn = 0;
  context.SetFriendState(1, 10, 1);
  EXPECT_EQ(chat.m_text.size(), 31u);
  EXPECT_EQ(context.RemoveFriend(11), 0);
  EXPECT_EQ(context.RemoveFriend(10), 1);
}
