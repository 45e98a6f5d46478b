#pragma once

#include <array>
#include <cstdint>
#include <list>
#include <string>

#include "actors/able_to_make_effect.h"
#include "world/path.h"

class CMercenaryAI;
class UIWindow;

// A message to be delivered later.
struct DelayedMsg {
  std::uint32_t time = 0;
  CGameObject* sender = nullptr;
  int message = 0;
  MsgArg args[4] = {};
};

// Players, people, monsters and companions.
class CGameActor : public CAbleToMakeEffect {
 public:
  // One attached object each.
  enum AttachSlot {
    kFalcon,
    kCart,
    kEmotionMark,
    kFreezeMark,
    kCurseMark,
    kSleepMark,
    kStunMark,
    kMark9,
    kMsg10,
    kMsg11,
    kEmotion34,
    kCursorMark,
    kAttachSlots
  };

  CGameActor();
  ~CGameActor() override;
  MsgArg SendMsg(CGameObject* sender, int message, MsgArg a = 0, MsgArg b = 0, MsgArg c = 0, MsgArg d = 0) override;
  int Get8Dir(float rotation) const override;
  void AddPickRect(const Rect& rect, float x, float y) override;
  void SetAction(int action, int speed, int motionType) override;

  virtual bool ProcessState();
  virtual void SetState(int state, int flag = 0);
  virtual void ReportPosition() {}
  virtual void ReportRemoval() {}
  virtual void InitLook(int /*job*/, int /*sex*/, int /*value*/) {}
  virtual void SetLook(const std::array<int, 10>& /*values*/) {}
  virtual void SetLook2(const std::array<int, 11>& /*values*/) {}
  virtual void SetJobLook(int /*job*/) {}
  virtual void SetHead(int /*value*/) {}
  virtual void SetWeapon(int /*value*/) {}
  virtual void SetWeaponItems(int /*value*/) {}
  virtual void SetAccessory1(int /*value*/) {}
  virtual void SetAccessory2(int /*value*/) {}
  virtual void SetAccessory3(int /*value*/) {}
  virtual void SetShield(int /*value*/) {}
  virtual void SetLookValue28(int /*value*/) {}
  virtual void UpdateImf() {}
  virtual void ApplyHeadPalette() {}
  virtual void ApplyBodyPalette() {}
  virtual void SetBodyPalette(int /*value*/) {}
  virtual void SetHeadPalette(int /*value*/) {}
  virtual int GetWeapon() const { return -1; }
  virtual void SetRandomStartFrame();
  virtual int FindAttackAction();
  virtual void MakeCorpse() {}
  virtual void SetMotionSpeed(float value);
  virtual void SetLookValue39(int /*value*/) {}
  virtual void SetLookValue40(int /*value*/) {}
  virtual void SetLookValue41(int /*value*/) {}
  virtual int GetNpcLocationRadius() { return 0; }
  virtual void SetLookIds(int guildId, int emblemVersion) { m_lookId1 = guildId, m_lookId2 = emblemVersion; }
  virtual int GetLookId1() const { return m_lookId1; }
  virtual int GetLookId2() const { return m_lookId2; }
  virtual std::array<int, 6>* GetIntArray(int kind) { return kind == 0 || kind == 1 ? &m_intArrays[kind] : nullptr; }
  virtual void SetIntArray(const std::array<int, 6>& values, int kind) {
    if (std::array<int, 6>* array = GetIntArray(kind)) *array = values;
  }
  virtual std::array<int, 6>* GetIntArray2(int kind) { return kind == 0 || kind == 1 ? &m_intArrays2[kind] : nullptr; }
  virtual void SetIntArray2(const std::array<int, 6>& values, int kind) {
    if (std::array<int, 6>* array = GetIntArray2(kind)) *array = values;
  }

  // Plans m_path from m_moveStartTime. Cells, the place within the first in sixteenths, milliseconds a cell.
  bool FindPath(int sourceX, int sourceY, int subX, int subY, int destX, int destY, int speed);
  void SetSex(int value) { m_sex = value & 1; }
  void SetEntryValue(int value) { m_entryValue = value; }
  void SetPetActKind(int value) { m_petActKind = value; }

  std::array<int, 6> m_orbKinds{};
  int m_moveDestX = 0, m_moveDestY = 0;
  int m_speed = 0;  // ms a cell
  int m_isCastPoseSet = 0, m_isStateLocked = 0, m_playEventSound = 0, m_isPoseMove = 0;
  UIWindow* m_emblemWnd = nullptr;
  UIWindow* m_wordDisplayWnd = nullptr;
  std::string m_eventSoundName;
  std::int16_t m_level = 0;
  Vec3 m_velocity;
  CPathInfo m_path;
  std::uint32_t m_moveStartTime = 0;
  std::uint8_t m_isLockRotation = 0;
  int m_pathIndex = -1;
  float m_walkDistance = 0;
  std::uint32_t m_lastProcessTick = 0, m_lastServerTime = 0, m_balloonTick = 0;
  int m_targetGid = 0;
  float m_attackMotion = -1;  // where the attack hits; -1 none
  int m_gid = -1;
  int m_job = 0, m_sex = 0;
  UIWindow* m_balloon = nullptr;
  UIWindow* m_chatTitle = nullptr;
  UIWindow* m_shopTitle = nullptr;
  UIWindow* m_castGage = nullptr;
  UIWindow* m_buyingShopTitle = nullptr;
  std::uint32_t m_freezeEndTick = 0, m_standStartTick = 0, m_castEndTick = 0, m_castStartTick = 0;
  int m_balloonWidth = 0, m_balloonHeight = 0;
  int m_xSize = 0, m_ySize = 0;
  int m_clevel = 0;
  std::list<DelayedMsg> m_delayedMsgs;
  int m_isDeathPending = 0;
  int m_hasLevelAura = 0;
  std::uint8_t m_auraKind = 0;
  int m_bodyState = 0, m_effectState = 0;
  std::uint32_t m_healthState = 0;
  int m_petActKind = 0;
  int m_isRiding = 0;
  float m_slideToX = 0, m_slideToZ = 0;
  int m_statusFxTimer = 3600;
  std::uint32_t m_vanishTick = 0;
  int m_entryValue = 0;
  int m_lookId1 = 0, m_lookId2 = 0;  // guild, emblem version
  int m_missMarkCount = 0, m_lastPlayerDamage = 0, m_isStatus672 = 0, m_cartType = 0;
  UIWindow* m_monsterGage = nullptr;
  int m_monsterGageSize = 0;
  CMercenaryAI* m_homunAI = nullptr;
  CMercenaryAI* m_mercAI = nullptr;
  std::uint8_t m_objectType = 4;  // 5 monster, 7 pet, 8 homunculus, 9 mercenary
  std::array<std::array<int, 6>, 2> m_intArrays{}, m_intArrays2{};
  std::array<CRenderObject*, kAttachSlots> m_attached{};
  std::list<CRenderObject*> m_attachedObjects;
  std::array<int, 3> m_jobOverride{-1, -1, -1};
  int m_jobOverrideTop = -1;
  int m_nameHeight = 0;
  int m_auraOrbKind = 0, m_auraOrbLevel = 0;

 private:
  void Walk(std::uint32_t serverTime);
};
