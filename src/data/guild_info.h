#pragma once

#include <array>
#include <cstdint>
#include <list>
#include <map>
#include <set>
#include <string>
#include <string_view>

struct GuildMember {
  std::uint32_t m_accountId = 0, m_charId = 0;
  std::string m_name;
  std::int16_t m_memberWord1 = 0, m_memberWord2 = 0, m_memberWord3 = 0, m_memberWord4 = 0;
  int m_positionId = 0;
  std::string m_positionName;
  std::int16_t m_memberWord5 = 0;
  std::string m_memo;
  float m_expShare = 0;
  int m_exp = 0, m_state = 0;
};

struct GuildPosition {
  int m_word1 = 0, m_positionId = 0;
  std::string m_name;
  int m_word2 = 0, m_word3 = 0, m_word4 = 0;
};

struct GuildRelation {
  int m_relation = 0, m_guildId = 0;
  std::string m_name;
};

struct GuildExpelRecord {
  std::string m_name, m_account, m_reason;
};

// The guild of the signed-in character.
class CGuildInfo {
 public:
  static CGuildInfo& GetInstance();

  void Reset();
  void ResetKeepingIds();
  void AddMember(const GuildMember& member) { m_memberList.push_back(member); }
  void ClearMembers() { m_memberList.clear(); }
  int RemoveMemberByName(std::string_view name);
  void UpdateExpShare();
  void SetMemberPosition(std::uint32_t accountId, std::uint32_t charId, int positionId);
  void SetMemberState(std::uint32_t accountId, int state);
  void SetMemberStatus(std::uint32_t accountId, int state, std::uint32_t charId, int a, int b, int c);
  void UpdatePosition(const GuildPosition& position);
  void AddExpelRecord(const GuildExpelRecord& record);
  void RemoveRelation(int first, int second);
  int CountRelations(int relation) const;
  GuildMember GetMemberByAccountId(std::uint32_t accountId) const;
  int GetAccountIdByName(std::string_view name) const;

  std::string m_guildName, m_masterName, m_noticeSubject, m_noticeText;
  std::array<int, 5> m_infoWords1{};  // level, members, online, maximum, average level
  std::string m_manageText;
  std::array<int, 7> m_infoWords2{};
  int m_guildState = -1, m_guildId = 0, m_emblemId = 0;
  int m_rightFlag1 = 0, m_rightFlag2 = 0, m_isMaster = 0;
  std::array<int, 5> m_tabListFlags{};  // relations, members, positions, skills, expulsions
  std::list<GuildPosition> m_positionList;
  std::list<GuildMember> m_memberList;
  std::list<GuildRelation> m_relationList;
  std::list<GuildExpelRecord> m_expelList;
  std::map<int, std::string> m_positionNames;
  std::map<std::uint32_t, int> m_memberChanges;
  std::map<int, GuildPosition> m_positionChanges;
  std::set<std::string, std::less<>> m_memberNames;
};
