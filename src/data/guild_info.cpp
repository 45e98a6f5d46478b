#include "data/guild_info.h"

#include <algorithm>
#include <utility>

#include "ui/window_mgr.h"

namespace {

void RefreshWindows() { UIWindowMgr::GetInstance().RefreshGuildWindows(); }

// Changes the first entry that passes the test and has the windows show it.
template <class List, class Test, class Change>
void ChangeFirst(List& list, Test test, Change change) {
  const auto entry = std::find_if(list.begin(), list.end(), test);
  if (entry == list.end()) return;
  change(*entry);
  RefreshWindows();
}

}  // namespace

CGuildInfo& CGuildInfo::GetInstance() {
  static CGuildInfo guild;
  return guild;
}

void CGuildInfo::Reset() {
  const int onlineCount = m_infoWords1[kMembersOnline];
  *this = {};
  m_infoWords1[kMembersOnline] = onlineCount;  // the next guild's information tells it anew
}

void CGuildInfo::ResetKeepingIds() {
  const CGuildInfo before = std::exchange(*this, {});
  m_guildId = before.m_guildId;
  m_emblemId = before.m_emblemId;
  m_rightFlag1 = before.m_rightFlag1;
  m_rightFlag2 = before.m_rightFlag2;
  m_isMaster = before.m_isMaster;
}

int CGuildInfo::RemoveMemberByName(std::string_view name) {
  const auto member = std::find_if(m_memberList.begin(), m_memberList.end(),
                                   [=](const GuildMember& other) { return other.m_name == name; });
  if (member == m_memberList.end()) return 0;
  m_memberList.erase(member);
  RefreshWindows();
  return 1;
}

void CGuildInfo::UpdateExpShare() {
  double total = 0;
  for (const GuildMember& member : m_memberList) total += member.m_exp;
  for (GuildMember& member : m_memberList) {
    member.m_expShare = total == 0 ? 0 : static_cast<float>(member.m_exp * 100.0 / static_cast<float>(total));
    member.m_positionName = m_positionNames[member.m_positionId];
  }
}

void CGuildInfo::SetMemberPosition(std::uint32_t accountId, std::uint32_t charId, int positionId) {
  ChangeFirst(
      m_memberList,
      [=](const GuildMember& member) { return member.m_accountId == accountId && member.m_charId == charId; },
      [&](GuildMember& member) {
        member.m_positionId = positionId;
        member.m_positionName = m_positionNames[positionId];
      });
}

void CGuildInfo::SetMemberState(std::uint32_t accountId, int state) {
  ChangeFirst(
      m_memberList, [=](const GuildMember& member) { return member.m_accountId == accountId; },
      [=](GuildMember& member) { member.m_state = state; });
}

void CGuildInfo::SetMemberStatus(std::uint32_t /*accountId*/, int state, std::uint32_t charId, int sex, int headStyle,
                                 int headColor) {
  ChangeFirst(
      m_memberList, [=](const GuildMember& member) { return member.m_charId == charId; },
      [=](GuildMember& member) {
        member.m_memberWord4 = static_cast<std::int16_t>(sex);
        member.m_memberWord1 = static_cast<std::int16_t>(headStyle);
        member.m_memberWord2 = static_cast<std::int16_t>(headColor);
        member.m_state = state;
      });
}

GuildMember CGuildInfo::GetMemberByAccountId(std::uint32_t accountId) const {
  for (const GuildMember& member : m_memberList)
    if (member.m_accountId == accountId) return member;
  return {};
}

int CGuildInfo::GetAccountIdByName(std::string_view name) const {
  for (const GuildMember& member : m_memberList)
    if (member.m_name == name) return static_cast<int>(member.m_accountId);
  return -1;
}

void CGuildInfo::UpdatePosition(const GuildPosition& position) {
  for (GuildPosition& other : m_positionList)
    if (other.m_positionId == position.m_positionId) other = position;
}

void CGuildInfo::AddExpelRecord(const GuildExpelRecord& record) {
  m_expelList.push_back(record);
  RefreshWindows();
}

void CGuildInfo::RemoveRelation(int guildId, int relation) {
  const auto entry = std::find_if(m_relationList.begin(), m_relationList.end(), [=](const GuildRelation& other) {
    return other.m_guildId == guildId && other.m_relation == relation;
  });
  if (entry == m_relationList.end()) return;
  m_relationList.erase(entry);
  RefreshWindows();
}

int CGuildInfo::CountRelations(int relation) const {
  return static_cast<int>(std::count_if(m_relationList.begin(), m_relationList.end(),
                                        [=](const GuildRelation& other) { return other.m_relation == relation; }));
}
