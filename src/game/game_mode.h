#pragma once

#include <array>
#include <cstdint>
#include <deque>
#include <list>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "actors/objects/attach_kind.h"
#include "app/modes/mode.h"
#include "app/modes/mode_messages.h"
#include "app/mouse_device.h"
#include "base/math3d.h"
#include "data/drag_info.h"
#include "net/packet.h"
#include "ui/window_ref.h"

class CAbleToMakeEffect;
class CGameActor;
class CGameObject;
class CMousePointer;
class CMsgEffect;
class CPlayer;
class CRenderObject;
class CView;
class CWorld;
class UINameBalloonText;
class UIPlayerGage;
struct CommandSwitch;
struct ITEM_INFO;
struct MinimapMark;
struct MinimapView;
struct PickEntry;
struct PlayerQuest;
struct StatusNews;

using ChatArgs = std::array<std::string, 3>;

// A cell, and a place within it in sixteenths.
struct SubCell {
  int x = 0, y = 0, subX = 8, subY = 8;
};

struct NameRecord {
  std::string name, partyName, guildName, positionName;
};

struct MemberMark {
  Point cell;
  Argb color;
};

struct QuestMark {
  Point cell;
  int kind = kNoNpcMark;  // of the icon on the minimap and of the sign over his head
  int type = 0;
};

struct CompassMark {
  Point cell;
  int kind = 0;
  Argb color;
  std::uint32_t time = 0;  // when it was set
};

struct LoopSound {
  std::string waveName;
  std::uint32_t actorId = 0;  // 0: heard everywhere
  std::uint32_t period = 0, nextTime = 0;
};

// What a skill, or something like one, is being aimed at.
enum AimMode : int { kAimNothing, kAimCell, kAimOthers, kAimUnused, kAimAnybody, kAimTrap };

// The mode in which the player walks about: one object for every map.
class CGameMode : public CMode {
 public:
  CGameMode();
  ~CGameMode() override;
  int OnRun() override;
  void OnInit(const std::string& name) override;
  void OnExit() override;
  void OnUpdate() override;
  MsgArg SendMsg(int message, MsgArg a = 0, MsgArg b = 0, MsgArg c = 0, MsgArg d = 0) override;

  // ---- The map ----
  std::string GetMapName() const { return m_rswName; }
  std::string GetLocationText() const;
  void ResetForMap();
  void RestartWorld();
  void InitCamera();
  void SetupFog(int isOn);
  void PlayMapBgm();
  void LoadNameBalloonPos();
  void SaveNameBalloonPos() const;
  void SaveInstallPath() const;
  void ReturnToLogin(int firstState);  // a LoginState
  // False while the map loads and when that failed. Keys are handled meanwhile, and windows may ask for things.
  bool HasPlayer() const;

  std::string m_rswName, m_minimapBmpName, m_bgmName;
  std::unique_ptr<CWorld> m_world;
  std::unique_ptr<CView> m_view;
  int m_groundBounds[4] = {};
  int m_isOutdoor = 1, m_hasViewPoint = 0;
  std::array<std::int16_t, 9> m_viewPoint{};  // distance: least, range, first; longitude and latitude: limits, first
  float m_indoorLongitude = 45;
  bool m_bgmReturnPending = false;  // the server's music plays; the map's comes back after it

  // ---- Replays. Readers of the snapshot give the place behind their section, or -1 ----
  void StartReplayRecording();
  void StopReplayRecording();
  void ApplyReplaySpeed();
  bool UpdateReplayPauseTime(bool isResumed);
  Bytes MakeActorAppearPacket(const CGameActor& actor) const;
  Bytes WriteStatusSnapshot() const;
  int ReadStatusSnapshot(ByteSpan chunk);
  Bytes WriteSection13000() const;
  int ReadSection13000(ByteSpan chunk);
  Bytes WriteActorSnapshot() const;
  int ReadActorSnapshot(ByteSpan chunk);
  Bytes WriteItemSnapshot() const;
  int ReadItemSnapshot(ByteSpan chunk);
  Bytes WriteSkillUnitSnapshot() const;
  int ReadSkillUnitSnapshot(ByteSpan chunk);
  Bytes WriteNpcStateSnapshot() const;
  int ReadNpcStateSnapshot(ByteSpan chunk);
  void OnReplayEvent(Packet record);  // what the player did while it was recorded
  void ReplayWindowCommand(Packet record);
  void ReplayDrop(Packet record);
  void ReplayWindowValue(Packet record);
  void ReplayChatRoomRequest(Packet record);
  void ReplayPetCapture(Packet record);
  void ReplayWhisper(Packet record);
  void ReplayVendingText(Packet record);
  void ReplayNavigationCommand(Packet record);
  void ReplayNavigateTo(Packet record);

  // ---- Cells and who stands on them ----
  CPlayer& GetPlayer() const;
  CGameActor* FindActorOrPlayer(std::uint32_t id) const;
  Point GetCellPos(float x, float z) const;
  Point GetPlayerCellPos() const;
  SubCell GetCellAndSubCell(float x, float z) const;
  Vec3 GetWorldPos(int cellX, int cellY) const;  // the cell's middle, on the ground
  Vec3 GetWorldPosOfSubCell(const SubCell& place) const;
  static bool IsWithinCells(Point a, Point b, int range);
  int GetCellType(int x, int y) const;
  bool IsCellBlocked(int x, int y) const;  // by the map
  bool IsBlockedCell(int x, int y) const;  // by an actor
  Point FindCellTowards(const Vec3& source, const Vec3& target, int range) const;
  Point FindCellNextTo(Point toward, Point cell) const;

  std::unordered_map<std::uint32_t, Point> m_actorMarks;

  // ---- What the mode puts into the world ----
  std::unique_ptr<CGameActor> NewActorByJob(int job) const;
  void AddWorldObject(std::unique_ptr<CGameObject> object);
  CMsgEffect* CreateAttachedSprite(int kind, const Vec3& anchor, int ownerId);
  CMsgEffect* CreateMsgBubble(const Vec3& anchor, std::uint32_t argb, int ownerId);
  CMsgEffect* CreateEmotion(const Vec3& anchor, int emotion, int ownerId);
  CRenderObject* CreateArrowEffect(const Vec3& from, const Vec3& to, float delay);
  void ShootArrowEffect(const Vec3& from, int targetId, float delay, int job);
  CRenderObject* CreateMandraAttack(int targetId, int job, float delay);
  CAbleToMakeEffect* SpawnDummyEffectLauncher(const Vec3& position, int effectId, int lifetime, int value = 0);
  CRenderObject* CreateCorpse(const Vec3& position, std::string_view sprName, std::string_view actName, int action,
                              int motion, float rotation);
  void CreateCorpse3d(const Vec3& position, float rotation, std::string_view modelName);
  void CreateGroundCursor();
  CRenderObject* CreateBlowEffect(const Vec3& position);  // nothing calls this and the next
  void CreateNumEffect(const Vec3& position, int number, std::uint32_t argb);
  void SetMousePointerPos(float x, float z, int isRed);
  void SendMousePointer(int showTicks);
  bool ShowItemUseEffect(int itemId, std::uint32_t actorId);

  CMousePointer* m_mousePointer = nullptr;  // the world's
  std::vector<std::uint32_t> m_skillUnitIds;

  // ---- The frame ----
  void ProcessPackets();
  void DispatchPacket(Packet packet);
  void RequestServerTime(bool isForced);
  void PlayRepeatingSounds();
  void SendPendingStatusUps();
  void UpdateNpcIllustration();
  void DrawRankNumbers();
  void DrawWinnerTime();
  void DrawTimeCounter(int value, int kind);
  void DrawTimeAttack();
  void DrawDragIcon();
  void DrawTargetingNumber();

  static inline int s_timeAttackFrame = 0;  // drawn frames since the player came first
  std::vector<LoopSound> m_loopSounds;
  std::array<std::uint8_t, 6> m_statusUpPending{};  // strength, agility, luck, intelligence, vitality, dexterity
  int m_illustPos = -1;
  std::string m_illustName;
  std::uint32_t m_timeCounterStart = 0, m_replayPauseTime = 0;
  std::uint32_t m_timeRequestTime = 0;
  int m_timeReplyCount = 0;
  bool m_isTimeReplyReceived = true;
  std::deque<std::uint32_t> m_responseTimes;
  static inline std::uint32_t s_averageResponseTime = 0;

  // ---- The minimap ----
  void DrawMinimapMarks();
  void DrawMinimapMark(const MinimapMark& mark);
  void DrawMinimapTriangle(int x, int y, int size, Argb color);
  void DrawMinimapIcons(const MinimapView& view);
  void DrawCompassMarks(const MinimapView& view);
  void RemoveCompassMark(int number);

  std::map<std::uint32_t, MemberMark> m_partyMarks, m_guildMarks;  // by account
  std::map<std::uint32_t, QuestMark> m_questMarks;                 // by NPC
  std::map<int, CompassMark> m_compassMarks;
  int m_bossCellX = -1, m_bossCellY = -1;
  bool m_bossMarkShown = false;

  // ---- Mouse and keys ----
  void ProcessInput();
  void ProcessCameraButton();
  void TiltCamera(float degrees, bool mayBeFlat);  // both within the map's limits
  void ZoomCamera(float units);
  void ProcessMouseWheel(Handled handled);
  void MarkModelsBeforePlayer();
  Handled ProcessObjectUnderCursor(Handled handled, const PickEntry* entry);
  Handled ProcessPickEntry(const PickEntry& entry, Handled handled);
  void ProcessPlayerCandidate(Handled& handled, const PickEntry* entry, CGameActor& actor);
  void ProcessMonsterCandidate(Handled& handled, const PickEntry* entry, CGameActor& actor);
  Handled ProcessGroundClick(Handled handled);
  int ActOnActor(std::uint32_t actorId, int isSingleAttack);
  void AimAtPartyMember(std::uint32_t actorId);
  void SnapCursorToEntry(const PickEntry* entry, Handled handled);
  bool PickGroundCell(int& x, int& y) const;
  bool IsWalkableTarget(int x, int y) const;
  bool FindNearestReachableCell(int& x, int& y) const;
  bool CanWalkTo(const SubCell& from, Point to) const;
  bool IsOverweight() const;
  void UpdateActionTarget();
  void UpdateFollow();
  void SetFollowTimes(int stepTime, int lossTime);  // -1 keeps one
  void RequestNextEmblem();
  void OpenActorMenu(const PickEntry* entry, Handled handled);
  bool IsPickupRequested(std::uint32_t objectId) const;
  void AddPickupRequest(std::uint32_t objectId);
  void RemovePickupRequest(std::uint32_t objectId);
  int QuerySkillAttackRange(int skillId, int level) const;

  int m_lastMouseX = 0, m_lastMouseY = 0, m_secondaryPressX = 0, m_secondaryPressY = 0;
  int m_actionMode = 0, m_continuousAttack = 0, m_walkRepeatAllowed = 1;
  std::uint32_t m_playerCandidateId = 0, m_monsterCandidateId = 0, m_actionTargetId = 0;
  std::uint32_t m_lastOrderTime = 0, m_invalidateTime = 0, m_emblemRequestTime = 0;
  AimMode m_targetMode = kAimNothing;
  int m_targetSkillId = 0, m_targetSkillLevel = 0, m_targetSkillRange = 0;
  int m_warpPending = 0;  // a portal was touched; no orders until the map changes
  std::uint32_t m_warpPendingTime = 0;
  int m_npcInteraction = 0, m_playerDead = 0;
  std::list<std::uint32_t> m_pendingEmblemGuilds, m_pickupRequests;
  std::vector<int> m_menuEntries;
  std::string m_menuName;
  std::uint32_t m_menuTargetId = 0;

  // ---- Dragging ----
  void ClearDragInfo();
  void BeginItemDrag(int kind, const ITEM_INFO& item, int count, int extra);
  void BeginSkillDrag(int kind, int skillId, std::string_view skillName, int level, int extra);
  std::optional<std::string> GetDragItemIdText() const;
  bool RefuseEquippedAmmo();
  bool CanDropItemOnGround() const;
  static bool IsDropAccepted(int windowId, int dragKind);

  DragInfo m_dragInfo;
  bool m_dropAccepted = false;

  // ---- Names. One that the server hasn't told yet is empty; it is asked at most every 2.5 seconds ----
  std::string GetCachedName(std::uint32_t actorId) const;
  NameRecord GetNameRecord(std::uint32_t actorId);
  void RequestNameRecord(std::uint32_t actorId);
  void ForgetNameRecordRequest(std::uint32_t actorId) { m_nameRecordRequestTimes.erase(actorId); }
  std::string GetNameOrRequest(std::uint32_t charId);
  void RequestName(std::uint32_t charId);
  void ForgetNameRequest(std::uint32_t charId) { m_charNameRequestTimes.erase(charId); }
  std::uint32_t FindIdByName(std::string_view name) const;
  bool IsMarkedId(std::uint32_t actorId) const;
  ColorRef GetNameColour(int job, std::uint32_t actorId) const;

  std::map<std::uint32_t, std::string> m_actorNames, m_charNames;
  std::map<std::uint32_t, NameRecord> m_nameRecords;
  std::map<std::uint32_t, std::uint32_t> m_nameRecordRequestTimes, m_charNameRequestTimes;
  std::map<std::uint32_t, bool> m_pendingMemberNotices;  // who came or went before his name was known
  std::vector<std::uint32_t> m_markedIds;

  // ---- Balloons, gauges and tips ----
  void UpdateBalloons();
  void CreateNameBalloon(WindowRef<UINameBalloonText>& slot);
  void PlaceNameBalloon(UINameBalloonText& balloon, const CRenderObject& actor);
  void ShowHoverName(std::uint32_t objectId);
  void ShowActorNameBalloon(CGameActor& actor);
  void ShowTargetNameBalloon(CGameActor& actor);
  void ShowHuntCount(const PlayerQuest& quest, int index);
  void AttachEmblemWnd(CGameActor& actor, int guildId, int emblemVersion);
  void AttachWordDisplayWnd(CGameActor& actor);
  static UITransBalloonText& OpenNotice(WindowRef<UITransBalloonText>& slot);  // made when the slot is empty
  static void CenterNotice(UIWindow& notice, int y);
  void RefreshPlayerGauge();
  void NotifyOwnStatus(std::uint32_t accountId);
  void ShowStatusIconTip(int x, int y);
  std::string GetStatusTimeText(int status, int& shownId) const;
  bool IsStatusActive(int status) const;

  WindowRef<UINameBalloonText> m_hoverBalloon, m_targetBalloon;
  int m_hoverBalloonStale = 1, m_targetBalloonStale = 1, m_hoverBalloonX = 0, m_hoverBalloonY = 0;
  std::uint32_t m_hoverId = 0;
  int m_nameBalloonPos = 0;  // below, above, left, right
  bool m_copyNameSwitch = false;
  WindowRef<UITransBalloonText> m_noticeBalloon, m_secondNoticeBalloon;
  std::uint32_t m_noticeTime = 0, m_secondNoticeTime = 0;
  WindowRef<UITransBalloonText> m_targetNameBalloon, m_targetHintBalloon, m_statusTip;
  int m_targetNameId = -1, m_statusTipIcon = -1;
  WindowRef<UIPlayerGage> m_playerGauge;

  // ---- Chat ----
  void ExecuteChatCommand(int command, const ChatArgs* args = nullptr);
  bool IsChatRepeatRefused(int count);
  void SendChatFloodPenalty();
  void OpenChatLog();
  void AppendChatLog(std::string_view text);
  void CloseChatLog() {}  // no file stays open between two lines
  static CommandSwitch FindCommandSwitch(std::string_view text);
  static int SetCommandSwitch(std::string_view text, int value);  // 0: a known command without a switch

  std::string m_lastChatLine, m_partnerText;
  int m_chatRepeatCount = 0, m_recentChatCount = 0, m_floodCount = 0, m_chatLogLines = 0;
  std::array<std::string, 11> m_recentChats;
  std::array<std::uint32_t, 11> m_recentChatTimes{};
  std::array<std::uint32_t, 3> m_floodTimes{};
  std::array<std::uint32_t, 6> m_headShakeTimes{};
  std::uint32_t m_skillShoutTime = 0;
  int m_whisperSettingPending = 0;

  // ---- Requests that wait for their answer or their turn ----
  // Windows ask before they offer or move an item: one move at a time, until it is answered or a second has passed.
  bool TakeItemMoveTurn();
  void ExpireItemRequests();
  bool HasItem(int itemId) const;
  bool HasEscapeItem() const;
  static bool IsJobIn990To993(int job) { return job >= 990 && job <= 993; }
  static bool IsJobIn994To997(int job) { return job >= 994 && job <= 997; }

  std::uint32_t m_itemActionTime = 0, m_unequipTime = 0, m_shopListTime = 0, m_emotionTime = 0;
  int m_isProgressGaugeOn = 0;  // the player's cast gauge is the server's, which wants to hear of its end
  int m_itemUsePending = 0, m_dropPending = 0, m_cardTargetIndex = 0;
  int m_specialItem = 0;  // using item 607 clears it
  bool m_itemMoveReady = true;
  std::optional<std::uint32_t> m_itemAskTime, m_pickupTime, m_itemMoveTime;  // of the last requests
  std::uint32_t m_dialogNpcId = 0;
  std::uint32_t m_stallOwnerId = 0;  // whose goods the stall's window shows
  int m_exchangeOpen = 0, m_tradeItemPending = 0, m_tradeItemAmount = 0;
  std::string m_tradePartnerName;
  int m_statusRequestPending = 0, m_emotionPending = 0, m_skillUpSent = 0;
  enum FamilyQuestion { kMarriage, kAdoption };  // both may wait for an answer
  std::array<std::uint32_t, 2> m_requesterAccountId{}, m_requesterCharId{};
  int m_chatRoomJoinPending = 0;
  int m_chatRoomOwner = 0;  // the player has made a room on this map
  std::uint32_t m_chatRoomJoinTime = 0;
  std::string m_chatRoomTitle, m_chatRoomPassword;
  std::array<int, 4> m_chatRoomValues{};                    // type, members, limit, room id
  std::map<std::uint32_t, std::uint32_t> m_chatRoomOwners;  // by room

  // ---- Messages that the hub hands on, and what it tells a recording ----
  void OnMenuMessage(int message, MsgArg a, MsgArg b);  // MM_RUN_MENU_ENTRY, MM_SET_WHISPER_MENU, two of chat bans
  void OnReplayMessage(int message);                    // MM_REPLAY_REC_START to MM_REPLAY_END
  void RecordChatRoomForReplay();
  bool RecordPetTamingForReplay(int message, int skillId, std::uint32_t targetId, int value);
  void RecordWhisperForReplay(std::string_view name, std::string_view text);

  // ---- The server's word; the other handlers are free functions in packets/ ----
  void OnMapEntered(Packet packet);
  void OnMapChange(Packet packet);
  void OnZoneChange(Packet packet);
  void OnCompass(Packet packet);
  void GiveUpZoneChange();

  std::optional<std::uint32_t> m_zoneChangeTime;  // while the next zone's server hasn't answered

  void OnActorMove(Packet packet);
  void OnPlayerMove(Packet packet);
  void OnServerTime(Packet packet);
  void OnActorVanish(Packet packet);
  void ApplyEffectState(std::uint32_t actorId, std::uint32_t option, int level, std::uint32_t flags);

  void OnActorAction(Packet packet);
  void ShowMonsterTalk(CGameActor& actor, int job, int event, int value, std::uint32_t speakerId);
  void OnSkillUse(Packet packet);
  void OnSkillDamage(Packet packet);
  void OnSkillDamagePos(Packet packet);
  void OnSkillDamage2(Packet packet);
  void OnGroundSkill(Packet packet);
  void OnSkillCasting(Packet packet);
  void OnSkillUpdate(Packet packet);
  void OnMarkedIdUpdate(Packet packet);

  void OnStatusChange(Packet packet);
  void OnStatusChange2(Packet packet);
  void OnStatusChange3(Packet packet);
  void OnStatusStart(Packet packet);
  void OnStatusStart2(Packet packet);
  void ApplyStatusChange(const StatusNews& news);
  void OnActorEffectState(Packet packet);

  void OnActorChat(Packet packet);
  void OnPlayerChat(Packet packet);
  void OnWhisper(Packet packet);
  void OnWhisperResult(Packet packet);
  void OnPartyChat(Packet packet);
  void OnGuildChat(Packet packet);
  void OnBattlefieldChat(Packet packet);
  void OnBroadcast(Packet packet);
  void OnChatRoomTitle(Packet packet);
  void OnChatRoomGone(Packet packet);
  void OnChatRoomEntered(Packet packet);
  void OnChatRoomChanged(Packet packet);

  void OnGuildPositionNames(Packet packet);
  void OnGuildPositions(Packet packet);
  void OnGuildPositionsChanged(Packet packet);

 protected:
  virtual void PresentFrame();  // what the frame has queued

 private:
  void ShowLoadingScreen();
  void ResetMembers();
  void LaunchMapWeather();
  void WriteSnapshot();
  void RestoreSnapshot();
  void StepReplay();
  void OpenReplayWindows();

  void ShowPlayTime();
  void ReceivePackets(bool isRecorded);
  void AdvanceWorld();
  void Draw();
  void DrawServerTimer();

  bool m_hasPacketBacklog = false;
};

// The mode while a map is played, else null.
inline CGameMode* GetGameMode() { return CModeController::GetInstance().GetGameMode(); }

// Starts an effect that goes from one actor to another. A parameter of -1 is none.
bool LaunchSkillEffect(int effectId, CGameActor* source, CGameActor* target, int parameter = -1);

// Whom the player follows, from map to map: when he last stepped after him, and since when he hasn't seen him.
struct Following {
  std::uint32_t targetId = 0, stepTime = 0, lossTime = 0;
};
inline Following g_following;

// While Shift is held, and while a skill is aimed that Shift turns round, the mouse prefers other actors.
inline int g_isPickShiftHeld = 0, g_isShiftTargeting = 0;
bool IsShiftTargetSkill(int skillId);
