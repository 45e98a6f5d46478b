#pragma once

#include <array>
#include <memory>
#include <string>
#include <string_view>

#include "actors/game_actor.h"
#include "res/imf_res.h"

class CMsgEffect;
class FigureScripts;
class UIPcGage;

enum PcLayer : int {
  kLayerBody,
  kLayerHead,
  kLayerAccessory1,
  kLayerAccessory2,
  kLayerAccessory3,
  kLayerWeapon,
  kLayerWeaponLight,
  kLayerShield,
  kPcLayers
};

// A player's character: a figure of eight sprites.
class CPc : public CGameActor {
 public:
  static constexpr int kFarSightedJob = 4047;  // while he sits, the camera may go further away

  using LayerNames = std::array<std::string, kPcLayers>;

  CPc();
  ~CPc() override;
  bool OnProcess() override;
  MsgArg SendMsg(CGameObject* sender, int message, MsgArg a = 0, MsgArg b = 0, MsgArg c = 0, MsgArg d = 0) override;
  void Render(const Matrix& view) override;

  // ---- What he wears ----
  void SetLook(const ActorLook& look) override;
  void SetLook2(const ActorLook& look) override;
  void SetJobLook(int job) override;
  void SetHead(int head) override;
  void SetWeapon(int type) override;
  void SetWeaponItems(int items) override;  // the right hand's in the low half, the left hand's in the high one
  void SetAccessory1(int accessory) override;
  void SetAccessory2(int accessory) override;
  void SetAccessory3(int accessory) override;
  void SetShield(int typeOrItem) override;
  void SetLookValue28(int value) override { m_lookValue28 = value; }
  void UpdateImf() override;
  void ApplyHeadPalette() override;
  void ApplyBodyPalette() override;
  void SetBodyPalette(int palette) override;
  void SetHeadPalette(int palette) override;
  void SetLookValue39(int value) override;
  void SetLookValue40(int first, int second) override;
  void SetLookValue41(int robe, int keep) override;
  int GetWeapon() const override { return m_weapon; }
  int GetWeaponDrawType(int type) const;

  // Operators wear their costume whatever the name is. An empty layer has an empty name.
  void SetLayerSpr(int layer, std::string_view name);
  void SetLayerAct(int layer, std::string_view name);
  std::string GetLayerSprName(int layer) const;
  std::string GetLayerActName(int layer) const;
  CSprRes* GetLayerSprRes(int layer) const { return m_layerSprRes[layer].get(); }
  CActRes* GetLayerActRes(int layer) const { return m_layerActRes[layer].get(); }
  LayerNames GetSprNames() const;
  LayerNames GetActNames() const;
  void SetSprNames(const LayerNames& names);
  void SetActNames(const LayerNames& names);

  std::array<ResRef<CSprRes>, kPcLayers> m_layerSprRes;
  std::array<ResRef<CActRes>, kPcLayers> m_layerActRes;
  std::string m_imfName, m_headPaletteName;
  int m_head = 0, m_headDir = 0, m_headPalette = 0;
  int m_weapon = 0, m_shield = 0, m_accessory1 = 0, m_accessory2 = 0, m_accessory3 = 0, m_robe = -1;
  int m_lookValue28 = 0, m_lookValue39 = 0, m_lookValue40 = 0;

  // ---- States ----
  bool ProcessState() override;
  void SetState(int state, int endsPush = 1) override;
  void SetMotionSpeed(int attackMotionTime) override;
  int GetPcStateAction(int state) const;

  // ---- What hangs on him ----
  void UpdateGaugePos();
  void HideHpGauge();
  void UpdateCostumeSprite(bool isOverridden);

  ObjectRef<CMsgEffect> m_costumeSprite;
  WindowRef<UIPcGage> m_hpGauge;
  int m_counterKind = 0, m_counter = 0;  // on maps with a ranking: how many play, and his rank

  // ---- Drawing ----
  void RenderLayers(const Matrix& view, bool isWeaponGlowing);
  void RenderSingleLayer(const Matrix& view);
  void LeaveFootprints(int kind);
  int GetLayerAtSlot(int slot) const;  // slot 7 is drawn first; -1 when the order isn't known
  const CActMotion& GetLayerMotion(int layer, const CActRes& actions) const;
  bool IsRobeOnTop() const;
  static bool IsWeaponAction(int action) { return (action >= 32 && action <= 39) || (action >= 80 && action <= 95); }

  int m_bodyRenderMode = -1, m_bodyClipX = -1, m_bodyClipY = -1;  // as the body was drawn last
  int m_footstepCount = 0;
  Vec3 m_footstepPos;

  // ---- The client doesn't use these ----
  CSprRes* GetBaseClassBodySprRes() const;
  CActRes* GetBaseClassBodyActRes() const;
  bool IsRiding() const { return m_isRiding != 0; }
  void SetAuraOrbLevel(int level) { m_auraOrbLevel = level; }

 protected:
  void CopyLookOf(const CPc& source);
  bool ProcessFigure();  // the state, its sounds and the costume

 private:
  struct Figure;  // one drawing of him
  struct Robe {
    std::array<int, 4> choice{};  // robe, job, sex, riding
    SpriteFiles files;
  };

  void SetLayer(int layer, std::string_view actName, std::string_view sprName);
  void SetAccessory(int layer, int accessory);
  void SetWeaponLayer(int jobIndex, int type, int itemId);
  void SetWeaponLightLayer(int jobIndex, int type, int itemId, int variant = 0);
  void SetOneWeapon(int jobIndex, int items);
  int GetBodyJob(int job, int option) const;
  void StoreBodyPalette(int palette, int job);
  bool HasHandsFree(int option) const;

  void WearRecord(ActorLook& look, bool hasItemIds);
  void StandAt(ActorInfo& info, bool hasItemIds);
  void Appear(ActorInfo& info, bool hasItemIds, MsgArg appearKind);
  void MoveTo(ActorMoveInfo& info, bool hasItemIds, bool isNew);
  void ShowHpGauge(int hp, int maxHp);
  void RefreshJobLook();

  void EnterStand(int action, int endsPush);
  void EnterAttack(int state, int endsPush);
  void EnterSkill(int action);
  void ThawUnlessPetrified();

  void RenderPart(Figure& figure, int layer);
  Point PlaceBodyOrHead(const Figure& figure, int layer, const CActMotion& motion);
  void RenderRobe(Figure& figure, int pass);
  void RenderJobOverride(Figure& figure);
  void ApplyLayerDepth(const Figure& figure, int layer, SpriteLayer& drawn) const;
  void RenderLayerFlagEffects(Figure& figure, int layer, SpriteLayer& drawn);
  void RenderGlow(const SpriteLayer& drawn);
  void RenderDoubles(const Figure& figure, const SpriteLayer& drawn) const;

  // Drawing looks nothing up by name.
  ResRef<CImfRes> m_imfRes;
  ResRef<CPaletteRes> m_headPaletteRes;
  Robe m_shownRobe;
  int m_scaledJob = 0;
  float m_jobScale = 1;
  std::shared_ptr<FigureScripts> m_scripts;
  Point m_lastHeadOffset;  // what he wears on his head follows it
};
