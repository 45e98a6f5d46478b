#pragma once

#include <array>
#include <cstdint>
#include <list>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "actors/able_to_make_effect.h"
#include "actors/actor_messages.h"
#include "ui/window_ref.h"
#include "world/path.h"

class CMercenaryAI;
class CMsgEffect;
class UIChatRoomTitle;
class UIEmblemWnd;
class UIMerchantShopTitle;
class UIMonsterGage;
class UIRechargeGage;
class UITransBalloonText;
class UIWordDisplayWnd;

enum ActorState : int {
  kStateStand = 0,
  kStateWalk = 1,
  kStateAttack = 2,
  kStateDead = 3,
  kStatePushed = 4,
  kStatePickUp = 5,
  kStateSit = 6,
  kStateSkill = 7,
  kStateAim = 8,
  kStateAttack2 = 9,
  kStateSleep = 10,
  kStateOnGuard = 11,
  kStateReady = 12,
  kStateCast = 13,
  kFirstStatePose = 16,  // the timed poses of skills
  kLastStatePose = 44,
  kStateBorrowedPose = 45,  // counts the frames of another figure
};

// What the server says an actor is.
enum ObjectType : std::uint8_t {
  kTypeMonster = 5,
  kTypePet = 7,
  kTypeHomun = 8,
  kTypeMercenary = 9,
  kTypeElemental = 10
};

// What the player tells a companion: the command, x, y, a skill's level, the skill, the target.
using CompanionCommand = std::array<int, 6>;
enum CompanionOrder : int {
  kOrderNothing = 0,
  kOrderMove = 1,
  kOrderAttack = 3,
  kOrderToCell4 = 4,  // no order of the player's; scripts know these two
  kOrderToCell5 = 5,
  kOrderSkillOnActor = 7,
  kOrderSkillOnCell = 8,
  kOrderHold = 9,
};

// What has befallen an actor's body: his m_bodyState.
enum BodyState : int {
  kBodyStone = 1,
  kBodyFrozen,
  kBodyStunned,
  kBodyAsleep,
  kBodyStiffening = 6,
  kBodyBurning,
};

// Players, people, monsters and companions.
class CGameActor : public CAbleToMakeEffect {
 public:
  static constexpr std::uint32_t kNoId = 0xFFFFFFFF;
  static constexpr int kPetLevel = 100;  // in m_clevel
  static constexpr int kGuildFlagJob = 722;
  static constexpr int kHighestCount = 10;                           // of the spin counter
  static constexpr int kSeesHiddenStatus = 184;                      // the player's
  static constexpr int kFirstOrbStatus = 363, kLastOrbStatus = 367;  // one for each place
  static constexpr int kUsualAttackTime = 432;                       // milliseconds, which the pictures are drawn for

  // One attached object each.
  enum AttachSlot {
    kFalcon,
    kCart,
    kEmotionMark,
    kFreezeMark,
    kCurseMark,
    kSleepMark,
    kStunMark,
    kSilenceMark,
    kLowTicker,  // unseen, as the next: they prod him now and then
    kHighTicker,
    kLastingEmotion,  // may not speak
    kCursorMark,
    kAttachSlots
  };

  CGameActor();
  ~CGameActor() override;
  MsgArg SendMsg(CGameObject* sender, int message, MsgArg a = 0, MsgArg b = 0, MsgArg c = 0, MsgArg d = 0) override;
  int Get8Dir(float rotation) const override;
  void AddPickRect(const PickRect& rect, float x, float y) override;
  void SetAction(int action, int speed, int motionType) override;

  // ---- Who he is ----
  void SetGid(std::uint32_t id);  // the world finds him by it
  bool IsPlayer() const;          // the signed-in character
  void SetSex(int value) { m_sex = value & 1; }
  void SetEntryValue(int value) { m_entryValue = value; }
  void SetPetActKind(int value) { m_petActKind = value; }
  void SetJob(int job);
  int GetEffectiveJob() const;
  static int AdjustJobForOption(int job, int option);
  static bool IsPcJob(int job);
  int GetJobOverride() const;
  void SetJobOverride(int job, int kind);
  void SetJobOverrideTop(int job);
  static int GetJobOverrideKind(int status);
  virtual void SetLookIds(int guildId, int emblemVersion);
  virtual int GetLookId1() const { return m_lookId1; }
  virtual int GetLookId2() const { return m_lookId2; }

  std::uint32_t m_gid = kNoId;  // only SetGid changes it
  int m_job = 0, m_sex = 0;
  std::int16_t m_level = 0;
  std::uint8_t m_objectType = 4, m_battleSide = 0;
  int m_clevel = 0;  // the head that he appeared with; kPetLevel marks a pet
  int m_petActKind = 0, m_entryValue = 0;
  int m_xSize = 0, m_ySize = 0;
  enum BoneModelKind { kPlainModel, kHugeModel, kFlagModel } m_3dKind = kPlainModel;
  int m_lookId1 = 0, m_lookId2 = 0;  // guild, emblem version
  std::array<int, 3> m_jobOverride{-1, -1, -1};
  int m_jobOverrideTop = -1;

  // ---- What he looks like ----
  virtual void InitLook(int /*job*/, int /*sex*/, int /*value*/) {}
  virtual void SetLook(const ActorLook& /*look*/) {}
  virtual void SetLook2(const ActorLook& /*look*/) {}  // its weapon holds item ids
  virtual void SetJobLook(int /*job*/) {}
  virtual void SetHead(int /*value*/) {}
  virtual void SetWeapon(int /*value*/) {}
  virtual void SetWeaponItems(int /*value*/) {}
  virtual void SetAccessory1(int /*value*/) {}
  virtual void SetAccessory2(int /*value*/) {}
  virtual void SetAccessory3(int /*value*/) {}
  virtual void SetShield(int /*value*/) {}
  virtual void SetLookValue28(int /*value*/) {}  // kept, and used by nothing
  virtual void UpdateImf() {}
  virtual void ApplyHeadPalette() {}
  virtual void ApplyBodyPalette() {}
  virtual void SetBodyPalette(int /*value*/) {}
  virtual void SetHeadPalette(int /*value*/) {}
  virtual void SetLookValue39(int /*manner*/) {}
  virtual void SetLookValue40(int /*manner*/, int /*second*/) {}
  virtual void SetLookValue41(int /*robe*/, int /*keep*/) {}
  virtual int GetWeapon() const { return -1; }
  virtual int GetNpcLocationRadius();
  void SetNameHeight(int value);
  void RenderMercenary(const Matrix& view, int job);

  int m_isRiding = 0, m_nameHeight = 0;
  int m_playEventSound = 0;
  std::string m_eventSoundName;

  // ---- States ----
  virtual bool ProcessState();
  virtual void SetState(int state, int endsPush = 1);
  bool RefusesState(int state) const;
  void LeaveState(int endsPush);  // for those that aren't refused
  void EndHeldPose();             // the one that a cast holds until m_freezeEndTick
  bool IsCarried() const;         // for the server he is already where he is going: pushed, stopped or leaping
  int GetStateAction(int state) const;
  static int GetMonsterAction(int state);
  void UpdateCurAction();
  virtual int FindAttackAction();
  virtual void SetMotionSpeed(int attackMotionTime);
  void ShootProjectile(std::uint32_t targetId, float delay);
  virtual void MakeCorpse();
  void Vanish();
  bool UpdateVanish();

  int m_isCastPoseSet = 0, m_isStateLocked = 0, m_isPoseMove = 0, m_isStopping = 0;
  std::uint32_t m_targetGid = 0;
  float m_attackMotion = -1;  // where the attack hits; -1 none
  std::uint32_t m_freezeEndTick = 0, m_standStartTick = 0, m_castEndTick = 0, m_castStartTick = 0, m_vanishTick = 0;

  // ---- Walking ----
  // Plans m_path from m_moveStartTime. Cells, the place within the first in sixteenths, milliseconds a cell.
  bool FindPath(int sourceX, int sourceY, int subX, int subY, int destX, int destY, int speed);
  bool StartWalk(const MoveInfo& move);  // at m_speed; false: there is no way, and he goes on as he was
  void SetPlace(const Vec3& place);
  void StandOnCell(int x, int y, int dir);
  void AddWalkDistance(const Vec3& from);
  virtual void SetRandomStartFrame();
  virtual void ReportPosition();
  virtual void ReportRemoval();

  int m_moveDestX = 0, m_moveDestY = 0;
  int m_speed = 0;  // milliseconds a cell
  Vec3 m_velocity;
  CPathInfo m_path;
  int m_pathIndex = -1;
  float m_walkDistance = 0, m_slideToX = 0, m_slideToZ = 0;
  std::uint8_t m_isLockRotation = 0;
  std::uint32_t m_moveStartTime = 0, m_lastProcessTick = 0, m_lastServerTime = 0;

  // ---- Fighting ----
  void ProcessDelayedMsgs();
  void OnSkillHit(const SkillHitInfo& hit);
  void OnGroundSkill(const GroundSkillInfo& skill);
  bool QueuePlainSkillDamage(CGameActor* target, int skillId, int hitMotionTime, int damage, int pushX, int pushY,
                             int level);
  void ShowNumber(int number, std::uint32_t argb, int kind);
  void RemoveNumberDigits();

  std::vector<DamageInfo> m_delayedMsgs;
  int m_isDeathPending = 0, m_missMarkCount = 0, m_lastPlayerDamage = 0;
  bool m_hasFreedId = false;  // in death: nobody will raise him

  // ---- Statuses ----
  void SetOption(int bodyState, int option, std::uint32_t healthState, bool isLive);
  void FreezeIfPetrified();
  void SetHold(int hold, bool isOn);
  void ShowTint();      // his colour, if a status gives him one
  void RecoverColor();  // after the flash of a blow, or an effect
  void ProcessStatusTimers();
  void StopStatusEffects();
  void ReapplyStatuses();    // shows on him all that works on the player, and the aura of the player's level
  bool IsConcealed() const;  // hiding, cloaked or invisible
  bool IsUnseen() const;     // and to the player: some accounts see the concealed, and he knows where he is himself
  static bool IsOrbStatus(int status) { return status >= kFirstOrbStatus && status <= kLastOrbStatus; }
  void SetOrbEffect(int slot, int isOn, int kind);
  void ResetOrbs(int kind);
  void SetOrbAura(int kind, int count);
  void ShowPartyAura(std::uint32_t accountId);

  // Beside his body's state these turn him grey, and all but the last keep him still.
  enum Hold { kHeldByStatus416 = 1, kHeldByStatus417 = 2, kBladeIsCaught = 4, kCatchesBlade = 8 };
  static constexpr int kHeldStill = kHeldByStatus416 | kHeldByStatus417 | kBladeIsCaught;

  int m_bodyState = 0, m_effectState = 0, m_holds = 0;
  std::uint32_t m_healthState = 0;
  int m_statusFxTimer = 3600;
  std::vector<std::pair<int, int>> m_statuses;  // those that are on him, each with its value
  std::array<int, 6> m_orbs{};                  // the effect of each place; 0 none
  int m_auraOrbKind = 0, m_auraOrbLevel = 0, m_hasLevelAura = 0;
  std::uint8_t m_auraKind = 0;
  int m_isStatus672 = 0, m_cartType = 0;

  // ---- What hangs on him and over him ----
  CMsgEffect* AttachSprite(int kind);  // an AttachKind; null without a game
  void ClearAttachedSlot(const CGameObject* object);
  void AttachEmblem();
  void UpdateAttachedWindows();
  void UpdateMonsterGage();

  std::array<CMsgEffect*, kAttachSlots> m_attached{};  // they tell him when they go
  std::list<CMsgEffect*> m_attachedObjects;
  WindowRef<UITransBalloonText> m_balloon;
  std::uint32_t m_balloonTick = 0;
  int m_balloonWidth = 0, m_balloonHeight = 0;
  WindowRef<UIChatRoomTitle> m_chatTitle;
  WindowRef<UIMerchantShopTitle> m_shopTitle, m_buyingShopTitle;
  WindowRef<UIRechargeGage> m_castGage;
  WindowRef<UIMonsterGage> m_monsterGage;
  int m_monsterGageSize = 0;
  WindowRef<UIEmblemWnd> m_emblemWnd;
  WindowRef<UIWordDisplayWnd> m_wordDisplayWnd;

  // ---- Companions. Kind 0 is the homunculus, 1 the mercenary; the second command waits for the first ----
  bool HasHomunAI() const;
  bool HasMercAI() const;
  virtual CompanionCommand* GetIntArray(int kind) { return kind == 0 || kind == 1 ? &m_intArrays[kind] : nullptr; }
  virtual void SetIntArray(const CompanionCommand& values, int kind) {
    if (CompanionCommand* array = GetIntArray(kind)) *array = values;
  }
  virtual CompanionCommand* GetIntArray2(int kind) { return kind == 0 || kind == 1 ? &m_intArrays2[kind] : nullptr; }
  virtual void SetIntArray2(const CompanionCommand& values, int kind) {
    if (CompanionCommand* array = GetIntArray2(kind)) *array = values;
  }

  std::shared_ptr<CMercenaryAI> m_homunAI, m_mercAI;
  std::array<CompanionCommand, 2> m_intArrays{}, m_intArrays2{};

 private:
  // SendMsg, by theme. False: the message is of another.
  bool OnPlaceMessage(int message, MsgArg a, MsgArg b, MsgArg c, MsgArg d);
  bool OnFightMessage(int message, MsgArg a, MsgArg b, MsgArg c);
  bool OnAttachMessage(CGameObject* sender, int message, MsgArg a, MsgArg b, MsgArg c);
  bool OnWindowMessage(int message, MsgArg a, MsgArg b, MsgArg c);
  void OnStatusMessage(int status, int on, int value);
};

bool IsFullSequenceSkill(int skillId);   // shows its motion and effects also for a plain hit
bool IsSpecialMotionSkill(int skillId);  // has a motion of its own in place of a state
