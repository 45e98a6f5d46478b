#pragma once

#include <array>
#include <cstdint>
#include <deque>
#include <list>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "base/byte_reader.h"
#include "base/color.h"
#include "data/char_select_data.h"
#include "data/context/client_items.h"
#include "data/friend_info.h"
#include "data/mail_info.h"
#include "data/player_quest.h"
#include "data/recent_loss.h"
#include "data/scripts/lua_host.h"
#include "data/shortcut_slot.h"
#include "data/skills/skill_info.h"
#include "data/unanswered.h"

class CActRes;
class CGameActor;
class CSprRes;
class CXmlDocument;

// A tab of the chat window, as the scripts describe it.
struct SubChatWndInfo {
  std::string tabName;
  std::array<std::uint8_t, 20> options{};  // which kinds of lines it shows
  int x = 0, y = 0, width = 0, height = 0;
};

// A place on the world map, in pixels of a 1280 x 1024 picture.
struct MapPosRect {
  int left = 0, top = 0, right = 0, bottom = 0;
  int isValid = 0;
};

struct SlashCommandEntry {
  std::string text;
  int id = 0;
};

// A chat ban that was given from this machine.
struct ProhibitionRecord {
  std::array<int, 5> words{};  // account, actor, minutes, date (year, month, day), time
  std::string name, serverName;
  bool operator==(const ProhibitionRecord&) const = default;
};

// A status that works on the player; shown as an icon.
struct ActiveStatus {
  static constexpr int kForever = 999999;
  int id = 0, endTime = kForever, value = 0, duration = 0, timeLeft = 0;
};

// Until when a skill can't be used again.
struct SkillDelay {
  int skillId = 0;
  std::uint32_t endTime = 0, duration = 0;
};

// Everything that the client knows about the signed-in character and the game's tables: one object, read by all.
// Members have the values here that they have at start-up. Each section has its source beside this header:
//   context_load       life cycle, loading          context_shortcuts      shortcuts, hot keys
//   context_clock      the server's clock           context_quests         quests
//   context_character  account, name, companions    context_skills         skills
//   context_status     values and their windows     context_skill_effects  their effects
//   context_jobs       what depends on jobs         context_names          names of sprites and jobs
//   context_actors     what the current map tells   context_maps           maps
//   context_party      party, friends, refusals     context_pets           what pets and monsters say
//   context_text       tests of names and texts     context_sounds         sounds
// The items are in client_items.h; long tables have their own sources: job_*, skill_*, status_icons.
class CClientContext : public ClientItems {
 public:
  static CClientContext& GetInstance();
  CClientContext();
  ~CClientContext();
  CClientContext(const CClientContext&) = delete;
  CClientContext& operator=(const CClientContext&) = delete;

  // ---- Life cycle ----
  void ResetOnLaunch();
  void Init();
  bool LoadDataTables();
  void ResetGameState();
  void ClearTradeAndPartyLists();
  void LoadLuaDataFiles();
  void LoadNavigationFiles();
  void SetPetEmotionDefaults();
  void ResetMapEnterState();
  void ReloadTextTables();
  void Shutdown();  // ends the script host and what else must go before the program does

  CLuaHost* m_luaHost = nullptr;  // null until the data scripts are loaded
  std::string m_programFolder;
  std::uint32_t m_launchTick = 0;
  std::uint32_t m_clockBase = 0;  // GetWallClockMs less the local clock
  int m_isLowMemory = 0, m_bAutoOpenDetailWindowIfLowMemory = 0;

  // ---- The launcher's words ----
  struct Ticket {
    bool isGiven = false;  // the login mode clears it
    std::string text, name;
    char mark = 0;
    std::string extra;
  };
  Ticket m_ticket;
  std::uint8_t m_launcherFlag = 0;  // 2 for unpaid and event accounts
  std::uint8_t m_pcFlag = 0;

  // ---- The server's clock, in milliseconds ----
  void SetServerTime(std::uint32_t serverTime);
  std::uint32_t GetServerTime() const;
  void AdjustServerTime(std::uint32_t serverTime);
  static std::uint32_t GetWallClockMs();

  std::uint32_t m_serverTimeOffset = 0;  // the local clock less the server's
  int m_serverTimeStrikes = 0;           // how often in a row the estimate ran ahead
  bool m_isServerTimeKnown = false;      // else the next word from the server sets it, whatever it says

  // ---- Account ----
  int GetSex();
  void SetSex(int value) { m_sex = m_sexSource = value & 1; }
  enum AccountKind : int {  // the operator's settings list the accounts of each
    kSeesMonsterErrors = 1,
    kCountsExperience = 2,
    kTestsCompanions = 3,
    kZoomsFreely = 5,
    kTurnsIndoors = 6,
    kAdministrator = 7,
    kSeesInvisible = 8,
  };
  bool IsSpecialAccount(AccountKind kind) const;

  std::string m_accountName;
  std::string m_serverName, m_fileServerName;  // the chosen server; the second names files
  std::uint32_t m_accountId = 0;               // also the id of the player's own actor
  std::uint32_t m_charId = 0, m_loginId1 = 0, m_loginId2 = 0, m_lastLoginIp = 0, m_loginTime = 0;
  std::string m_lastLoginTime, m_loginText;
  int m_sex = 0, m_sexSource = 0;  // 1 male
  int m_charSlot = 0, m_selectedSlot = 0;
  int m_hairColor = 0;  // as the list of characters has it; what is drawn is m_headPalette
  CharSelectData m_charSelectData;

  // ---- Character ----
  void SetCharName(std::string_view name);
  std::string GetCharName() const;
  void SetPlayerPosition(int x, int y, int dir) {
    m_cellX = x;
    m_cellY = y;
    m_dir = dir;
  }
  void SetJob(int job);
  void OnJobChanged();
  void SetHp(int value);
  void SetMaxHp(int value);
  void SetSp(int value);
  void SetMaxSp(int value);
  void ClearAttrBonus() { m_attrBonus.fill(0); }
  void SetEquipWndFlag(int value);  // the cart's kind
  void RefreshBasicInfoWnd();
  void InvalidateAllWindows();  // after each change of the values below

  std::string m_mapName;  // without its ending
  int m_cellX = 0, m_cellY = 0, m_dir = 0;
  int m_job = 0, m_headStyle = 0, m_bodyPalette = 0, m_headPalette = 0;
  int m_weapon = 0, m_shield = 0, m_accessory1 = 0, m_accessory2 = 0, m_accessory3 = 0, m_robe = 0;
  int m_bodyState = 0, m_healthState = 0;
  std::uint32_t m_option = 0;                    // IsBodyOptionBit0 and its kin tell its bits
  std::array<int, 3> m_jobOverride{-1, -1, -1};  // other looks; the last one counts
  std::uint8_t m_battleSide = 0, m_balloonStyle = 0;

  int m_hp = 1, m_maxHp = 1, m_sp = 1, m_maxSp = 1;
  int m_baseLevel = 1, m_baseExp = 0, m_nextBaseExp = 999999, m_jobLevel = 1, m_jobExp = 0, m_nextJobExp = 999999;
  int m_statusPoint = 0, m_skillPoint = 0, m_guildSkillPoint = 0, m_homunSkillPoint = 0, m_merSkillPoint = 0;
  std::array<int, 6> m_attr{}, m_attrBonus{}, m_attrRaiseCost{2, 2, 2, 2, 2, 2};  // str, agi, vit, int, dex, luk
  enum CombatValue {
    kAttackDelay,
    kAttack,
    kMagicDefence,
    kAttackDelayBonus,
    kDefence,
    kDefenceBonus,
    kAttackBonus,
    kMagicAttackMax,
    kMagicAttackMin,
    kMagicDefenceBonus,
    kHit,
    kFlee,
    kCritical,
    kFleeBonus,
    kCombatValues
  };
  std::array<int, kCombatValues> m_combatValues{};
  int m_money = 1, m_weight = 0, m_maxWeight = 0;
  int m_speed = 150;      // milliseconds a cell
  int m_attackRange = 1;  // cells
  int m_param3 = 0;       // karma
  int m_param4 = 0;       // manner: minutes for which chat, skills and items are forbidden
  int m_pendingGuildMoney = 0;

  int m_cartState = 0;  // above 0 while the character has a cart: its kind
  int m_cartCount = 0, m_cartMaxCount = 0, m_cartWeight = 0, m_cartMaxWeight = 0;
  int m_equipOpen = 0;  // others may look at the equipment
  int m_canAdopt = 0;
  int m_isExchanging = 0;
  int m_quizValue = 0;

  // Of fights with other players. The server tells it; no window shows it.
  struct FightRecord {
    std::array<int, 2> points{};
    std::array<std::string, 2> names;
    DateRecord date;  // month 0: none
  };
  FightRecord m_fightRecord;

  // ---- Map properties ----
  static constexpr int kMapProperties = 30, kMapPropertyWords = 27;
  int GetMapPropertyWord(int word) const { return m_currentMapProperty[word]; }
  int GetMapPropertyWord7() const { return GetMapPropertyWord(7); }    // parties fight each other
  int GetMapPropertyFlag8() const { return GetMapPropertyWord(8); }    // guilds fight each other
  int GetMapPropertyWord9() const { return GetMapPropertyWord(9); }    // players may attack each other
  int GetMapPropertyFlag15() const { return GetMapPropertyWord(15); }  // effects take their small forms
  int GetMapPropertyWord16() const { return GetMapPropertyWord(16); }
  int GetMapPropertyWord17() const { return GetMapPropertyWord(17); }
  int GetMapPropertyWord18() const { return GetMapPropertyWord(18); }
  int GetMapPropertyFlag19() const { return GetMapPropertyWord(19); }  // battlefield
  void SetMapPropertyIndex(int index);              // a kind of map outside the table has no properties
  void SetMapProperty(int index, ByteSpan values);  // a signed byte a word; makes it the current one
  bool IsPvpMap() const;
  bool IsBattlefieldMap() const;

  int m_mapPropertyIndex = 0;
  std::array<std::array<int, kMapPropertyWords>, kMapProperties> m_mapProperty{};
  std::array<int, kMapPropertyWords> m_currentMapProperty{};  // lasts when the table is emptied
  int m_mapEffectFlag = 0, m_isMinEffectOn = 0;               // small effects: now, and by the player's own choice
  int m_isPickingLimited = 0, m_isPvpRankOn = 0, m_isPartyForbidden = 0;  // by words 16, 17 and 18
  std::uint32_t m_firstPlaceTime = 0;                                     // since when the player leads a ranking
  int m_statusRestartCount = 0;             // how often a map's kind has started the player's status effects again
  static constexpr int kStatusesKnown = 2;  // from this count on his actor is made with them
  int m_timerKind = 0, m_isTimerShown = 0;
  std::uint32_t m_timerValue = 0;

  // ---- Options ----
  void UpdateMonsterSnap(int isSkillCursor) {
    m_monsterSnap = (isSkillCursor ? m_monsterSnapOn_Skill : m_monsterSnapOn_NoSkill) != 0;
  }

  int m_isShowWhisperWnd = 1, m_isPlayWhisperOpenSound = 1, m_isShowWhisperWnd_Friend = 1;
  int m_isSimpleSkillWnd = 0, m_bShowSkillDescript = 1;
  std::uint8_t m_bLockMouse = 0, m_bShowBattleFieldIcon = 1, m_bLockItemDropFromItemWnd = 0;
  int m_channelCopId = 0;
  int m_isQuestTrackerOn = 1;
  int m_isCellOverlayOn = 1;
  std::uint32_t m_stopWatchTime = 0;  // what it has counted

  // Switches of chat commands, as the player types them.
  int m_isBgmOn = 1;                         // /bgm
  int m_isEffectOn = 1;                      // /effect
  int m_isFogOn = 1;                         // /fog
  int m_isAuraOn = 1;                        // /aura
  int m_bMakeMissEffect = 1;                 // /miss
  int m_isMonsterHpOn = 1;                   // /monsterhp
  int m_isStateInfoOn = 1;                   // /stateinfo
  std::uint8_t m_isEmblemOn = 1;             // /emblem
  std::uint8_t m_isRandomLoadingScreen = 1;  // /loading
  int m_isShowNameOn = 1;                    // /showname
  int m_isItemSnap = 0;                      // /itemsnap
  int m_monsterSnapOn_Skill = 1;             // /skillsnap
  int m_monsterSnapOn_NoSkill = 1;           // /snap
  int m_monsterSnap = 0;                     // the one of the two that holds now
  int m_isNoShift = 0;                       // /noshift
  int m_isNoCtrl = 0;                        // /noctrl
  int m_isQuickSpellOn = 0;                  // /quickspell
  int m_isQuickSpell2On = 0;                 // /quickspell2
  int m_isShoppingOn = 0;                    // /shopping
  int m_isNoTradeOn = 0;                     // /notrade
  int m_isWindowCmdOn = 0;                   // /window
  int m_isSkillFailMsgOn = 1;                // /skillfail
  int m_isLoginOutMsgOn = 1;                 // /loginout
  int m_isNoTalkMsgOn = 0;                   // /notalkmsg
  int m_isNoTalkMsg2On = 0;                  // /notalkmsg2
  int m_isBattleChatOn = 0;                  // /battlechat
  int m_chatSaveOn = 0;                      // /autosavechat
  int m_onHoUserAI = 0;                      // /hoai
  int m_onMerUserAI = 0;                     // /merai
  int m_isTraceAI = 0;                       // /traceai

  // ---- Chat; its sources are in game/chat/ ----
  void BuildSlashCommandTable();
  int FindSlashCommand(std::string_view text) const;
  // Gives where the text to be said begins, or -1. Only the arguments that the command uses are written.
  int ParseChatCommand(std::string_view line, int& command, std::array<std::string, 3>& args);
  bool TryChatEmotion(std::string_view line);  // true: the scripts have shown an emotion for it
  void LoadChatMacros();
  void SendFriendGreeting(std::string_view text = "*^_^*");
  void LoadChatBanLog();
  void AddChatBanLog(std::uint32_t accountId, int minutes);
  void RemoveChatBanLog(std::uint32_t accountId, int minutes);  // tells the outcome in a box

  std::vector<SlashCommandEntry> m_slashCommands;  // sorted by text
  // What the command list offers: commands, and windows with their letters and keys.
  std::vector<SlashCommandEntry> m_commandList, m_windowShortcutList;
  std::vector<std::string> m_altTexts;
  enum ChatMode : int { kChatToAll, kChatToParty, kChatToGuild };
  int m_chatMode = kChatToAll;
  int m_isLetterKeyMode = 0, m_isLetterKeySuspended = 0;          // letters use the shortcut bar; not while typing
  std::map<int, SubChatWndInfo> m_subChatWndOn, m_subChatWndOff;  // by tab
  std::uint8_t m_canDragChatWnd = 0;
  static constexpr int kLongestMacro = 49;
  std::vector<std::string> m_chatMacros;
  int m_autoReply = 0;
  std::string m_autoReplyText;
  struct SentWhisper {
    std::string name, text;
    bool isGreeting = false;  // to all friends
  };
  Unanswered<SentWhisper> m_sentWhispers;
  struct WhisperSetting {
    std::string name;  // whose whispers the server is to refuse, or to let in
    bool wasRefused = false;
  };
  Unanswered<WhisperSetting> m_sentWhisperSettings;
  int m_prohibitionActorId = 0;
  std::vector<ProhibitionRecord> m_prohibitionLog;

  // ---- Party, friends, refusals ----
  int GetPartyMemberCount() const { return static_cast<int>(m_partyList.size()); }
  bool HasPartyChat() const { return GetPartyMemberCount() != 0 || m_partyLoss.IsUnseen(); }
  int GetHearers() const;  // of the chat's line, a ChatMode: who has no such party or guild speaks to all
  FriendInfo GetPartyMemberByPos(int position) const;
  FriendInfo GetPartyMemberByName(std::string_view name) const;
  FriendInfo GetPartyMemberById(std::uint32_t accountId) const;
  bool IsPartyMember(std::uint32_t accountId, bool onlyConnected) const;
  int GetConnectedPartyMemberCount() const;
  std::uint32_t GetPartyMemberIdByName(std::string_view name) const;
  void SetPartyMemberRole(std::uint32_t accountId, int role);
  void AddOrUpdatePartyMember(const FriendInfo& member);
  void RemovePartyMember(std::string_view name);
  void ClearPartyList();
  void RefreshMessengerWndForParty();
  static Argb GetPartyMemberColor(int position);

  int GetFriendCount() const { return static_cast<int>(m_friendList.size()); }
  FriendInfo GetFriendByPos(int position) const;
  bool IsFriend(std::string_view name) const;
  void AddOrUpdateFriend(const FriendInfo& record);
  int RemoveFriend(std::uint32_t charId);
  void ClearFriendList() { m_friendList.clear(); }
  int SetFriendState(std::uint32_t accountId, std::uint32_t charId, int state);
  void RefreshMessengerWndForFriends();

  // Players whose whispers are refused.
  void AddToIdList(std::uint32_t actorId) { m_refusedIdList.push_back(actorId); }
  void RemoveFromIdList(std::uint32_t actorId);
  void ClearIdList() { m_refusedIdList.clear(); }
  bool IsInIdList(std::uint32_t actorId) const;
  void AddToStringList(std::string_view name) { m_refusedNameList.emplace_back(name); }
  void RemoveFromStringList(std::string_view name);
  void ClearStringList() { m_refusedNameList.clear(); }
  const std::list<std::string>& GetStringList() const { return m_refusedNameList; }
  bool IsNameInStringList(std::string_view name) const;
  // Both lists at once. Who is silenced altogether has his id at the place of his name.
  void RefuseWhisperer(std::string_view name, std::uint32_t silencedId = UINT32_MAX);
  void AllowWhisperer(std::string_view name);

  std::list<FriendInfo> m_partyList, m_friendList;
  std::list<std::uint32_t> m_refusedIdList;
  std::list<std::string> m_refusedNameList;
  RecentLoss m_partyLoss;
  std::string m_partyName;     // also of one that invites
  std::string m_newPartyName;  // of one that the player forms
  int m_isPartyLeader = 0;
  std::array<int, 3> m_partyOptions{};  // how experience is shared, items are picked up and given out
  int m_isPartyInviteRefused = 0;

  // ---- Tests of names and texts ----
  bool IsNameInList(std::string_view name) const;  // in the guild
  bool IsLookAlikeName(std::string_view name) const;
  bool IsLookAlikeOfListedName(std::string_view name) const;  // of a friend
  static bool LooksAlike(std::string_view a, std::string_view b);
  static std::string GetRswName(std::string_view fileName);
  static bool HasEdgeBlank(std::string_view text);
  static bool HasControlChar(std::string_view text);
  static bool IsNumberText(std::string& text);  // takes the commas out
  static bool IsAsciiText(std::string_view text);
  static std::string ReplaceUnderscores(std::string_view text);
  int CountProhibitionsForActor(std::uint32_t actorId);
  static void WriteNumberDash(std::string& file, int number);

  // ---- Jobs and actors ----
  static bool IsPlayerJob(int job);
  static bool IsPcJob(int job) { return IsPlayerJob(job); }
  static bool IsThirdJob(int job);
  static bool IsMonsterActor(const CGameActor* actor);
  static bool IsJobIn1285To1287(int job);
  static bool IsHomunJob(int job);
  static bool IsMerJob(int job);
  static bool IsHomunJobEx(int job);
  static bool IsSuperNoviceJob(int job);
  static bool IsExSuperNoviceJob(int job);
  static bool IsHakuzenKasenJob(int job);
  static bool IsBabyJob(int job);
  static bool IsPetEggId(int itemId);
  static bool IsKind0Or4(int value) { return value == 0 || value == 4; }
  // Skills whose name isn't told while he aims them.
  static bool IsIn291To303(int value) { return value >= 291 && value <= 303; }
  static bool IsPlainNameChar(char c) { return c != '-' && c != 'h' && c != 'o'; }
  static bool IsItemTypeUse(int type);
  static bool IsItemTypeEquip(int type);
  static bool IsItemTypeEtc(int type);
  CGameActor* FindActor(std::uint32_t actorId) const;
  bool IsMyActorId(std::uint32_t actorId) const;
  bool IsHomunId(int actorId) const { return actorId != -1 && actorId == m_homunId; }
  bool IsMerId(int actorId) const { return actorId != -1 && actorId == m_merId; }
  bool IsPetId(int actorId) const { return actorId != -1 && actorId == m_petId; }
  bool IsMyCompanionId(int actorId) const;
  bool HasActiveStatus(int status) const;
  bool HasActiveStatus107() const { return HasActiveStatus(107); }  // the player may not chat
  bool HasActiveStatus29() const { return HasActiveStatus(29); }
  int GetEffectiveJob() const;  // with its mount
  static bool IsWeaponShownForJob(int job, int weaponType);
  static int GetDualWeaponType(int firstItemId, int secondItemId);

  std::string GetEFSTImgFileName(int status, int iconGroup) const;  // empty: no icon in that group

  std::vector<ActiveStatus> m_statusIconList;
  std::vector<int> m_shownStatusIcons;  // ids by place on the screen; -1 none

  // ---- Companions ----
  void RefreshHomunInfoWnd();
  void RefreshMerInfoWnd();
  void ClearHomunInfo() {
    m_homunChoice = {};
    m_homunActorValue = -1;
  }
  void ClearMerInfo() {
    m_merChoice = {};
    m_merActorValue = -1;
  }

  int m_petId = -1, m_petClass = -1;  // -1 without one
  std::string m_petName;
  int m_petNameChanged = 0, m_petAccessory = 0, m_petLevel = 1, m_petIntimacy = 100, m_petEggIndex = -1;
  int m_petHunger = 100, m_petLastHunger = 100, m_petMaxHunger = 100;
  std::array<std::array<std::array<int, 7>, 5>, 5> m_petEmotion{};  // by hunger, intimacy and event

  // What the player is about to have a companion do, chosen by clicks.
  struct CompanionChoice {
    int targetId = 0, x = 0, y = 0;
    int isMoveSet = 0, isClickUsed = 0, isTargetChosen = 0;
  };

  int m_homunId = -1, m_homunActorValue = -1;  // its actor and its job; -1 without one
  int m_homunKnown = 0;                        // it is in the world
  std::string m_homunName;
  int m_homunRenamed = 0;
  std::array<int, 8> m_homunStats{};  // the last is the attack delay
  int m_homunLevel = 1, m_homunHp = 0, m_homunMaxHp = 999999, m_homunSp = 0, m_homunMaxSp = 999999, m_homunExp = 0,
      m_homunNextExp = 999999;
  int m_homunIntimacy = 100, m_homunAccessory = 0, m_homunAttackRange = 0;
  int m_homunHunger = 100, m_homunMaxHunger = 100, m_homunHungerShown = 0;  // the last that was warned of
  CompanionChoice m_homunChoice;
  int m_homunPendingCommand = 0;

  int m_merId = -1, m_merActorValue = -1;
  int m_merKnown = 0;
  std::string m_merName;  // empty until the server has told it
  std::array<int, 8> m_merStats{};
  int m_merLevel = 1, m_merHp = 0, m_merMaxHp = 999999, m_merSp = 0, m_merMaxSp = 999999;
  int m_merLoyalty = 0, m_merSummons = 0, m_merKills = 0, m_merAttackRange = 0;
  std::uint32_t m_merExpireTime = 0;
  CompanionChoice m_merChoice;
  int m_merPendingCommand = 0;

  int m_fourthCompanionId = -1, m_fourthCompanionHp = 0, m_fourthCompanionMaxHp = 0, m_fourthCompanionSp = 0,
      m_fourthCompanionMaxSp = 0;

  // ---- Skills ----
  static constexpr int kSkills = 3036;
  SKILL_INFO GetSkillBySkillId(int id) const;
  SKILL_INFO GetHomunSkillById(int id) const;
  SKILL_INFO GetMerSkillById(int id) const;
  SKILL_INFO GetSkillById(int id) const;
  SKILL_INFO GetAddedSkillById(int id) const;
  SKILL_INFO GetSkillByIndex(int position) const;
  SKILL_INFO GetGuildSkillByIndex(int position) const;
  SKILL_INFO GetHomunSkillByIndex(int position) const;
  SKILL_INFO GetMerSkillByIndex(int position) const;
  // True when the skill is new in its list.
  bool AddOrUpdateSkill(const SKILL_INFO& skill, bool isRefreshed);
  bool AddOrUpdateSkillWithType(const SKILL_INFO& skill, bool isRefreshed);
  bool AddOrUpdateHomunSkill(const SKILL_INFO& skill, bool isRefreshed);
  bool AddOrUpdateMerSkill(const SKILL_INFO& skill, bool isRefreshed);
  bool AddOrUpdateAddedSkill(const SKILL_INFO& skill);
  bool AddOrUpdateGuildSkill(const SKILL_INFO& skill);
  void UpdateSkillTreeEntry(const SKILL_INFO& skill);
  void AddOrUpdateExtraTreeSkill(const SKILL_INFO& skill);
  void RemoveExtraTreeSkill(int skillId);
  void InitSkillTree();
  void SetSkillUseLevel(int id, int level);
  void SetHomunSkillUseLevel(int id, int level);
  int GetHomunSkillUseLevel(int id) const;
  void SetMerSkillUseLevel(int id, int level);
  int GetMerSkillUseLevel(int id) const;
  int GetSkillUseLevel(int id) const;
  int GetAnySkillUseLevel(int id) const;
  void RefreshSkillWnds();
  void RefreshHomunSkillWnds();
  void RefreshMerSkillWnds();
  void BeginSkillLevelTransition(const SKILL_INFO& skill);
  void OnSkillRecordChanged(SKILL_INFO& skill);
  void ApplySkillLevelTransition(const SKILL_INFO& planned, SKILL_INFO& current);
  void GetSkillTransitionLevel(int& level, int skillId, int askingId);
  void EndSkillLevelTransition(int id);
  void FlushFinishedTransitions();
  void ResetFirstTransitionLevel();
  void ClearTransitionMark(int id) { m_skillTransitionMarks.erase(id); }
  static bool IsHomunSkillId(int id);
  static bool IsMerSkillId(int id);
  static bool IsPercentSpSkill(int id) { return id == 2039 || id == 2464; }

  std::list<SKILL_INFO> m_skillList, m_guildSkillList, m_homunSkillList, m_merSkillList, m_addedSkillList;
  std::array<std::list<SKILL_INFO>, 3> m_skillTreeTabs;
  std::list<SKILL_INFO> m_skillTreeEntries;
  std::vector<int> m_skillUseLevels, m_guildSkillUseLevels, m_homunSkillUseLevels, m_merSkillUseLevels;
  std::map<int, std::pair<int, int>> m_skillLevelTransitions;  // from level, to level
  std::map<int, std::uint8_t> m_skillTransitionMarks;
  std::vector<int> m_finishedTransitions;
  std::list<SkillDelay> m_skillDelayList;

  // ---- Skill effects and sounds ----
  int GetScriptedBeginEffect(int skillId, int& motion);
  void GetSkillBeginEffect(int skillId, int& effect, int& motion);
  void GetSkillCastEffect(int skillId, int& effect, int& motion, int element, int job);
  bool PlayScriptedSkillEffects(int skillId, int hits, CGameActor* source, CGameActor* target);
  bool PlayScriptedGroundEffects(int skillId, float x, float y, float z);
  void PlaySkillHitEffects(int skillId, int hits, CGameActor* source, CGameActor* target);
  void InitSkillEffectTables();
  int GetSkillActEffect(int skillId) const;
  int GetSkillHitEffect(int skillId) const;
  void SetActorDelay(std::uint32_t actorId, int value);
  int GetActorDelay(std::uint32_t actorId) const;
  void InitBodyHitWaves();
  void InitWeaponHitWaves();
  std::string GetBodyHitWaveName(int job) const;
  std::string GetWeaponHitWaveName(int weaponType) const;
  std::string GetEnemyHitWaveName(int kind) const;

  std::vector<int> m_skillActEffects, m_skillHitEffects;
  std::vector<std::pair<std::uint32_t, int>> m_actorDelays;
  std::vector<std::string> m_bodyHitWaves, m_weaponHitWaves;

  // ---- Shortcuts, hot keys ----
  static constexpr int kShortcutSlots = 36, kExtraShortcutSlots = 2, kSlotsOfPage = 9;
  void ClearShortcutSlots() { m_shortcutSlot.fill({}); }
  void ClearExtraShortcutSlots() { m_extraShortcutSlot.fill({}); }
  // The server hears of every change. A page holds the same thing only once.
  void SetShortcutSlot(int kind, std::uint32_t id, int count, int slot);
  void SetExtraShortcutSlot(int kind, std::uint32_t id, int count, int index);
  void SetShortcutName(std::string_view name, int slot);
  void SetShortcutNameAndLevel(std::string_view name, int level, int slot);
  void SetShortcutUseLevel(int level, int slot);
  int GetShortcutUseLevel(int slot) const;
  std::string GetShortcutName(int slot) const;
  void ClearShortcutUseLevels() { m_shortcutUseLevel.fill(0); }
  void ResetShortcutNames();  // of the first page
  int GetHotKeyCount(int list);
  int GetHotKeyIndex(int list, int position);
  HotKeyInfo GetHotKeyInfo(int list, int index);
  static bool IsHiddenHotKey(int list, int index);

  std::uint8_t m_shortcutPage = 0;
  std::array<SHORTCUT_SLOT, kShortcutSlots> m_shortcutSlot{};
  std::array<SHORTCUT_SLOT, kExtraShortcutSlots> m_extraShortcutSlot{};
  // What the settings of this machine keep beside them.
  std::array<std::string, kShortcutSlots> m_shortcutName;
  std::array<int, kShortcutSlots> m_shortcutUseLevel{};

  // ---- Quests ----
  void ClearQuestList() { m_questList.clear(); }
  bool SetQuestState(const PlayerQuest& quest);  // true when the quest is new; else only isActive changes
  void RefreshQuestWnds();
  void RefreshQuestDetailWnd();

  std::list<PlayerQuest> m_questList;

  // ---- Mail, auctions, searches, instance maps ----
  std::vector<MailRecord> m_mailList;
  MailContents m_mail;   // the one that is read
  MailRecord m_newMail;  // the one that has just come
  struct MailAttachment {
    int index = 0, amount = 0;  // index 0: money
  };
  std::deque<MailAttachment> m_mailAttachments;  // asked for and not answered yet
  std::uint8_t m_isMailAttachPending = 0, m_isMailRequestPending = 0;
  std::vector<AuctionRecord> m_auctionList;
  std::array<int, 2> m_auctionPage{};  // asked for last

  struct StoreSearch {
    enum News : int { kMoreRows = 140, kNewSearch = 343 };  // what its window is told; all else is a refusal
    struct Result {
      std::uint32_t accountId = 0, shopId = 0;
      std::string shopName;
      ITEM_INFO item;
    };
    std::vector<Result> results;
    int hasMore = 0, searchesLeft = 0;
    std::array<int, 2> terms{};        // as the server has opened the search
    int x = -1, y = -1, ownerId = -1;  // the stall that was picked
    int isWndShown = 0;
  };
  StoreSearch m_storeSearch;

  struct MemorialDungeon {
    std::string name;
    int waitingNumber = 0, state = 0;
    std::uint32_t firstTime = 0, secondTime = 0;
    int isWndShown = 0, wndX = -1, wndY = -1;
  };
  MemorialDungeon m_memorialDungeon;

  int m_cashPoints = 0, m_freePoints = 0;               // balances at the point shop
  int m_isStopWatchShown = 0, m_isBookingWndShown = 0;  // their windows come back on the next map

  // ---- What a replay keeps, a chunk each; the source is in replay/. Readers give the place behind it, or -1 ----
  Bytes WriteReplayStatus();
  int ReadReplayStatus(ByteSpan chunk);
  Bytes WriteReplayStatusExtra();
  int ReadReplayStatusExtra(ByteSpan chunk);
  Bytes WriteReplayQuests();
  int ReadReplayQuests(ByteSpan chunk);
  Bytes WriteReplayParty();
  int ReadReplayParty(ByteSpan chunk);
  Bytes WriteReplayItems();
  int ReadReplayItems(ByteSpan chunk);
  Bytes WriteReplayCompanions();
  int ReadReplayCompanions(ByteSpan chunk);
  Bytes WriteReplayMemorialDungeon();
  int ReadReplayMemorialDungeon(ByteSpan chunk);
  Bytes WriteReplayShortcuts();
  int ReadReplayShortcuts(ByteSpan chunk);
  Bytes MakeSkillListPacket(int packetId) const;  // a list of skills, as the server would send it
  void ResetForPlayback();

  // ---- Names of sprites and jobs ----
  // Numbers outside a table give its default.
  void LoadJobSpriteNames();
  void LoadJobDisplayNames();
  void LoadShadowFactors();
  static int GetJobIndex(int job) { return job > 3950 ? job - 3950 : job; }
  const std::string& GetBodyJobName(int jobIndex) const;
  const std::string& GetImfJobName(int jobIndex) const;
  const std::string& GetJobWeaponFolder(int jobIndex) const;
  const std::string& GetJobBodyPalName(int jobIndex) const;
  const std::string& GetHeadNum(int sex, int headStyle) const;
  const std::string& GetSexName(int sex) const;
  const std::string& GetWeaponName(int weaponType) const;
  const std::string& GetAccessoryName(int accessory) const;
  const std::string& GetShieldName(int shieldType) const;
  const std::string& GetJobName(int job) const;
  float GetNpcLocationRadius(int job);
  std::string GetBodyActName(int job, int sex) const;
  std::string GetBodySprName(int job, int sex) const;
  std::string GetHeadActName(int job, int sex, int& head) const;
  std::string GetHeadSprName(int job, int sex, int& head) const;
  std::string GetImfName(int job, int sex, int value) const;
  std::string GetAccessoryActName(int job, int sex, int& head, int accessory) const;
  std::string GetAccessorySprName(int job, int sex, int& head, int accessory) const;
  std::string GetHeadPaletteName(int head, int job, int sex, int palette) const;
  std::string GetBodyPaletteName(int job, int sex, int palette) const;
  std::string GetShieldActName(int job, int sex, int shield) const;
  std::string GetShieldSprName(int job, int sex, int shield) const;
  std::string GetRobeActName(int job, int sex, int robe, bool isRiding) const;
  std::string GetRobeSprName(int job, int sex, int robe, bool isRiding) const;
  std::string GetWeaponActName(int job, int sex, int weapon, int weaponId) const;
  std::string GetWeaponSprName(int job, int sex, int weapon, int weaponId) const;
  std::string GetWeaponTrailActName(int job, int sex, int weapon, int weaponId, int trailKind) const;
  std::string GetWeaponTrailSprName(int job, int sex, int weapon, int weaponId, int trailKind) const;
  CActRes* GetAccessoryActRes(int sex, std::string_view name) const;
  CSprRes* GetAccessorySprRes(int sex, std::string_view name) const;
  static int GetRidingJob(int job);
  static bool IsShieldUsable(int job, int shield);
  static bool IsSecondAttackMotion(int job, int sex, int weapon);
  static float GetAttackMotionFactor(int job, int sex, int weaponType, int variant);
  static bool GetNpcNameByJob(int /*job*/, std::string& /*name*/) { return false; }
  void LockCommonSprites();
  static int ReplaceZeroHeadStyle(int headStyle, int job);
  static std::string GetItemSpritePath(std::string_view resourceName);
  static int GetItemTableViewId(int itemId);
  static Argb GetItemNameColor(const ITEM_INFO& item);
  std::string GetEmblemFileName(int guildId, int emblemVersion) const;
  void SaveGuildEmblem(ByteSpan image, int guildId, int emblemVersion);  // in place of the guild's older ones

  std::vector<std::string> m_jobBodyNameTable, m_jobImfNameTable, m_jobWeaponFolderTable, m_jobBodyPalNameTable,
      m_jobNameTable, m_maleHeadNumTable, m_femaleHeadNumTable, m_accNameTable, m_weaponNameTable, m_shieldNameTable,
      m_sexNameTable;
  std::vector<float> m_shadowFactorMap;  // by job

  // ---- Maps ----
  void LoadMapNameTable();
  void LoadMp3NameTable();
  void LoadIndoorRswTable();
  void LoadViewPointTable();
  void LoadFogParameterTable();
  void LoadMapObjLightTable();
  void LoadBuyingStoreItemList();
  bool LoadMapPosTable();
  void LoadMapInfoTable();
  std::string GetMapDisplayName(std::string_view mapName) const;
  std::string GetBgmFileName(std::string_view mapName) const;
  bool IsIndoorMap(std::string_view mapName) const;
  const std::vector<std::string>& GetViewPointValues(std::string_view mapName, bool& isFound) const;
  const std::vector<std::string>& GetFogParameterValues(std::string_view mapName, bool& isFound) const;
  bool IsMapObjLightOn(std::string_view mapName) const;
  int ScaleMapPositions();
  static void ScaleMapRect(MapPosRect& rect);

  std::vector<std::pair<std::string, std::string>> m_mapNameTable, m_mp3NameTable;
  std::vector<std::string> m_indoorRswTable;
  std::vector<std::pair<std::string, std::vector<std::string>>> m_viewPointTable, m_fogParameterTable;
  std::vector<std::pair<std::string, std::uint8_t>> m_mapObjLightTable;
  std::map<std::string, MapPosRect, std::less<>> m_mapPosByName;
  std::vector<std::map<std::string, MapPosRect, std::less<>>> m_mapPosGroups;
  std::map<int, MapPosRect> m_mapPosGroupBoxes;
  int m_mapPosScaled = 0, m_mapPosGroupCount = -1;

  // ---- What pets and monsters say ----
  void LoadXmlTables();
  static int GetPetHungerGrade(int hunger);
  static int GetPetIntimacyGrade(int intimacy) { return GetPetHungerGrade(intimacy / 10); }
  int MakePetTalkId(int petJob, int event, int hungerGrade);
  int GetPetEmotionCode(int hungerGrade, int intimacyGrade, int event) const;
  std::string GetPetTalk(int petJob, int hungerGrade, int event) const;
  std::string FormatTalkLine(std::string_view text, std::uint32_t actorId, bool isSwapped) const;
  std::string GetMonsterTalk(int job, int event, int skillId, std::uint32_t actorId) const;
  void GetMonsterSkillInfo(std::string_view jobName, int skillId, int& action, int& loopType) const;
  static std::string GetPetHungerText(int hunger);
  static std::string GetPetIntimacyText(int intimacy);
  bool IsPetAccessory(int itemId);
  std::string GetPetAccActName(int accessory);
  std::string GetPetIllustName(int petJob);
  std::string GetMonsterActName(int job) const;
  std::string GetMonsterSprName(int job) const;

  std::unique_ptr<CXmlDocument> m_petTalkTable, m_monsterSkillInfoTable, m_monsterTalkTable;

 private:
  std::array<std::uint8_t, 64> m_charName{};  // masked
};
