#pragma once

#include <array>
#include <cstdint>
#include <list>
#include <map>
#include <string>
#include <string_view>

#include "data/recent_loss.h"

struct GuildMember {
  std::uint32_t m_accountId = 0, m_charId = 0;
  std::string m_name;
  // Head style, its colour, job, sex; further down the level.
  std::int16_t m_memberWord1 = 0, m_memberWord2 = 0, m_memberWord3 = 0, m_memberWord4 = 0;
  int m_positionId = 0;
  std::string m_positionName;
  std::int16_t m_memberWord5 = 0;
  std::string m_memo;
  float m_expShare = 0;  // percent
  int m_exp = 0;         // given to the guild
  int m_state = 0;       // 1 while connected
};

struct GuildPosition {
  int m_ranking = 0, m_positionId = 0;
  std::string m_name;
  int m_canInvite = 0, m_canPunish = 0, m_tribute = 0;  // the last in percent
};

struct GuildRelation {
  int m_guildId = 0, m_relation = 0;  // 0 allies, 1 enemies
  std::string m_name;
};

struct GuildExpelRecord {
  std::string m_name, m_reason;
};

struct GuildSummary {
  int m_guildId = 0;
  std::string m_name;
  int m_level = 0, m_memberCount = 0, m_maxMemberCount = 0, m_ranking = 0;
};

// A member's new position, to be sent.
struct GuildMemberChange {
  std::uint32_t m_accountId = 0, m_charId = 0;
  int m_positionId = 0;
};

// The guild of the signed-in character.
class CGuildInfo {
 public:
  static CGuildInfo& GetInstance();

  void Reset();  // the player has no guild any more
  void ResetKeepingIds();

  bool HasChat() const { return m_guildId != 0 || m_loss.IsUnseen(); }
  void AddMember(const GuildMember& member) { m_memberList.push_back(member); }
  void ClearMembers() { m_memberList.clear(); }
  int RemoveMemberByName(std::string_view name);  // 0 when there is none
  void UpdateExpShare();                          // position names too
  void SetMemberPosition(std::uint32_t accountId, std::uint32_t charId, int positionId);
  void SetMemberState(std::uint32_t accountId, int state);
  void SetMemberStatus(std::uint32_t accountId, int state, std::uint32_t charId, int sex, int headStyle, int headColor);
  GuildMember GetMemberByAccountId(std::uint32_t accountId) const;
  int GetAccountIdByName(std::string_view name) const;  // -1 when there is none

  void UpdatePosition(const GuildPosition& position);
  void AddExpelRecord(const GuildExpelRecord& record);
  void RemoveRelation(int guildId, int relation);
  int CountRelations(int relation) const;

  std::string m_guildName, m_masterName, m_noticeSubject, m_noticeText, m_manageText;  // the last: its territory
  enum InfoWord1 : int { kLevel, kMembers, kMembersOnline, kMostMembers, kAverageLevel };
  std::array<int, 5> m_infoWords1{};
  enum InfoWord2 : int { kExperience, kNextExperience, kTribute = 3, kFirstTendency, kSecondTendency, kMoney };
  std::array<int, 7> m_infoWords2{};
  int m_guildState = -1;  // what its menu offers; -1 until the server tells
  RecentLoss m_loss;
  int m_guildId = 0, m_emblemId = 0;
  int m_rightFlag1 = 0, m_rightFlag2 = 0, m_isMaster = 0;  // may invite, may punish
  std::array<int, 5> m_tabListFlags{};  // asked for: relations, members, positions, skills, expulsions

  std::list<GuildPosition> m_positionList;
  std::list<GuildMember> m_memberList;
  std::list<GuildRelation> m_relationList;
  std::list<GuildExpelRecord> m_expelList;
  std::list<GuildSummary> m_spareList;  // other guilds
  std::map<int, std::string> m_positionNames;
  std::map<std::uint32_t, GuildMemberChange> m_memberChanges;  // by character
  std::map<int, GuildPosition> m_positionChanges;
};
