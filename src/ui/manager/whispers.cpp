#include <string>

#include "app/messages.h"
#include "base/chat_colors.h"
#include "data/client_context.h"
#include "net/packet_builder.h"
#include "res/resource.h"
#include "res/wave.h"
#include "ui/window.h"
#include "ui/window_mgr.h"

namespace {

constexpr ColorRef kWarning{kChatYellow};
constexpr char kNewMessage[] = "..\\..\\BGM\\Msg_NewMsg.wav", kButton[] = "버튼소리.wav";
constexpr int kAddressee = 2;
constexpr std::size_t kMostWindows = 36;  // that strangers may open

}  // namespace

// True when the text has reached a whisper window. By the player's options strangers and friends open one.
int UIWindowMgr::OnWhisper(std::string_view name, std::string_view text, ColorRef color) {
  const CClientContext& context = CClientContext::GetInstance();
  const std::string from(name);
  const bool isFriend = context.IsFriend(name);
  int isNew = 0;
  if (context.m_isShowWhisperWnd && !isFriend && m_whisperWnds.size() < kMostWindows) {
    const bool isMember = context.IsNameInList(name);
    if (!isMember && context.IsLookAlikeOfListedName(name)) {
      AddChatLine(GetMsgString(kTextLooksLikeFriend), kWarning);
    } else if (!isMember && context.IsLookAlikeName(name)) {
      AddChatLine(GetMsgString(kTextLooksLikeMember), kWarning);
    }
    isNew = OpenWhisperWnd(name, isMember ? "GuildMember" : "");
  } else if (context.m_isShowWhisperWnd_Friend && isFriend) {
    isNew = OpenWhisperWnd(name, GetMsgString(kTextFriends));
  }
  if (isNew && CResourceCache::GetInstance().IsExist(kNewMessage)) {
    PlayWave(kNewMessage);
  } else if (isNew && context.m_isPlayWhisperOpenSound) {
    PlayWave(kButton);
  }
  if (from == context.GetCharName()) return 0;
  if (context.m_isShowWhisperWnd && isNew) AddWhisperNameIfNew(name);
  const auto entry = m_whisperWnds.find(name);
  if (entry == m_whisperWnds.end()) return 0;
  UIWindow* window = entry->second;
  window->SendMsg(nullptr, UM_ADDCHATLINE, ToMsgArg(std::string(text).c_str()), static_cast<MsgArg>(color.value),
                  kAddressee);
  BringToFront(window);
  return 1;
}

// Asks the server to add this player to the friends.
void UIWindowMgr::SendPacket0815(std::string_view newFriend) {
  PacketBuilder(PACKET_CZ_REQ_FRIEND).Text(newFriend, 24).Send();
}
