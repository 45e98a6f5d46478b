// The party, friends, and players whose whispers are refused.
#include <algorithm>
#include <iterator>

#include "app/messages.h"
#include "base/chat_colors.h"
#include "data/client_context.h"
#include "data/context/tell_window.h"
#include "data/guild_info.h"
#include "ui/window_mgr.h"

namespace {

template <class Test>
auto FindMember(const std::list<FriendInfo>& list, Test test) {
  return std::find_if(list.begin(), list.end(), test);
}

FriendInfo GetMemberByPos(const std::list<FriendInfo>& list, int position) {
  return position >= 0 && position < static_cast<int>(list.size()) ? *std::next(list.begin(), position) : FriendInfo();
}

// The member takes the place of the one with its name, or the next one; its colour follows from the place.
void AddOrUpdate(std::list<FriendInfo>& list, FriendInfo member) {
  const auto place = FindMember(list, [&](const FriendInfo& other) { return other.m_name == member.m_name; });
  member.m_color = CClientContext::GetPartyMemberColor(static_cast<int>(std::distance(list.cbegin(), place)));
  list.insert(place, std::move(member));
  if (place != list.end()) list.erase(place);
}

}  // namespace

int CClientContext::GetHearers() const {
  const bool isThere = m_chatMode == kChatToGuild ? CGuildInfo::GetInstance().HasChat() : HasPartyChat();
  return isThere ? m_chatMode : kChatToAll;
}

FriendInfo CClientContext::GetPartyMemberByPos(int position) const { return GetMemberByPos(m_partyList, position); }

FriendInfo CClientContext::GetPartyMemberByName(std::string_view name) const {
  const auto member = FindMember(m_partyList, [=](const FriendInfo& info) { return info.m_name == name; });
  return member == m_partyList.end() ? FriendInfo() : *member;
}

FriendInfo CClientContext::GetPartyMemberById(std::uint32_t accountId) const {
  const auto member = FindMember(m_partyList, [=](const FriendInfo& info) { return info.m_accountId == accountId; });
  return member == m_partyList.end() ? FriendInfo() : *member;
}

bool CClientContext::IsPartyMember(std::uint32_t accountId, bool onlyConnected) const {
  return FindMember(m_partyList, [=](const FriendInfo& info) {
           return info.m_accountId == accountId && (info.m_state == 0 || !onlyConnected);
         }) != m_partyList.end();
}

int CClientContext::GetConnectedPartyMemberCount() const {
  return static_cast<int>(
      std::count_if(m_partyList.begin(), m_partyList.end(), [](const FriendInfo& info) { return info.m_state == 0; }));
}

std::uint32_t CClientContext::GetPartyMemberIdByName(std::string_view name) const {
  return GetPartyMemberByName(name).m_accountId;
}

void CClientContext::SetPartyMemberRole(std::uint32_t accountId, int role) {
  for (FriendInfo& member : m_partyList) {
    if (member.m_accountId != accountId) continue;
    member.m_role = role;
    return;
  }
}

void CClientContext::AddOrUpdatePartyMember(const FriendInfo& member) {
  FriendInfo added = member;
  added.m_mapName = GetRswName(member.m_mapName);
  AddOrUpdate(m_partyList, std::move(added));
}

void CClientContext::RemovePartyMember(std::string_view name) {
  const auto member = FindMember(m_partyList, [=](const FriendInfo& info) { return info.m_name == name; });
  if (member != m_partyList.end()) m_partyList.erase(member);
  int place = 0;
  for (FriendInfo& other : m_partyList) other.m_color = GetPartyMemberColor(place++);
}

void CClientContext::ClearPartyList() {
  m_partyList.clear();
  m_isPartyLeader = 0;
  m_partyName.clear();
  m_newPartyName.clear();
}

void CClientContext::RefreshMessengerWndForParty() { RefreshWindow(kWndMessengerGroup); }

Argb CClientContext::GetPartyMemberColor(int position) {
  constexpr std::uint32_t kColors[] = {0x0A3278, 0x007878, 0x000000, 0x780000, 0x007800, 0x787800, 0x780078, 0x783200,
                                       0x787878, 0x000078, 0x003232, 0x320000, 0x003200, 0x323200, 0x320032, 0x780000};
  const bool hasOwn = position >= 0 && position < static_cast<int>(std::size(kColors));
  return Argb(0xFF000000 | (hasOwn ? kColors[position] : 0x323232));
}

FriendInfo CClientContext::GetFriendByPos(int position) const { return GetMemberByPos(m_friendList, position); }

bool CClientContext::IsFriend(std::string_view name) const {
  return FindMember(m_friendList, [=](const FriendInfo& info) { return info.m_name == name; }) != m_friendList.end();
}

void CClientContext::AddOrUpdateFriend(const FriendInfo& record) { AddOrUpdate(m_friendList, record); }

int CClientContext::RemoveFriend(std::uint32_t charId) {
  const auto removed = FindMember(m_friendList, [=](const FriendInfo& info) { return info.m_charId == charId; });
  if (removed == m_friendList.end()) return 0;
  m_friendList.erase(removed);
  return 1;
}

int CClientContext::SetFriendState(std::uint32_t accountId, std::uint32_t charId, int state) {
  for (FriendInfo& info : m_friendList) {
    if (info.m_accountId != accountId || info.m_charId != charId) continue;
    info.m_state = state & 0xFF;
    if (m_isLoginOutMsgOn == 1) {
      const std::string line = FormatMsg(info.m_state ? kTextHasGoneOffline : kTextIsOnline, info.m_name);
      UIWindowMgr::GetInstance().AddChatLine(line, ColorRef(kChatYellow));
    }
    return 1;
  }
  return 0;
}

void CClientContext::RefreshMessengerWndForFriends() { RefreshWindow(kWndMessengerGroup); }

void CClientContext::RemoveFromIdList(std::uint32_t actorId) {
  const auto id = std::find(m_refusedIdList.begin(), m_refusedIdList.end(), actorId);
  if (id != m_refusedIdList.end()) m_refusedIdList.erase(id);
}

bool CClientContext::IsInIdList(std::uint32_t actorId) const {
  return std::find(m_refusedIdList.begin(), m_refusedIdList.end(), actorId) != m_refusedIdList.end();
}

void CClientContext::RemoveFromStringList(std::string_view name) {
  const auto refused = std::find(m_refusedNameList.begin(), m_refusedNameList.end(), name);
  if (refused != m_refusedNameList.end()) m_refusedNameList.erase(refused);
}

bool CClientContext::IsNameInStringList(std::string_view name) const {
  return std::find(m_refusedNameList.begin(), m_refusedNameList.end(), name) != m_refusedNameList.end();
}

void CClientContext::RefuseWhisperer(std::string_view name, std::uint32_t silencedId) {
  if (IsNameInStringList(name)) {
    if (silencedId == UINT32_MAX) return;
    AllowWhisperer(name);
  }
  AddToStringList(name);
  AddToIdList(silencedId);
}

void CClientContext::AllowWhisperer(std::string_view name) {
  const auto refused = std::find(m_refusedNameList.begin(), m_refusedNameList.end(), name);
  if (refused == m_refusedNameList.end()) return;
  const auto place = std::distance(m_refusedNameList.begin(), refused);
  m_refusedNameList.erase(refused);
  if (place < std::ssize(m_refusedIdList)) m_refusedIdList.erase(std::next(m_refusedIdList.begin(), place));
}

bool IsFriendName(std::string_view name) { return CClientContext::GetInstance().IsFriend(name); }
