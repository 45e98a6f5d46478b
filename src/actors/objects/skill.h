#pragma once

#include <cstdint>
#include <memory>

#include "actors/game_actor.h"
#include "res/models/model_res.h"

class C3dModelInstance;

// What a skill leaves on a cell: a trap, a piece of a wall, a portal, a song. Its job is its kind. It has no sprite,
// and stays until the server takes it away.
class CSkill : public CGameActor {
 public:
  explicit CSkill(std::uint32_t unitGid = 0);
  ~CSkill() override;
  bool OnProcess() override;
  MsgArg SendMsg(CGameObject* sender, int message, MsgArg a = 0, MsgArg b = 0, MsgArg c = 0, MsgArg d = 0) override;
  void Render(const Matrix& view) override;
  void AddPickRect(const PickRect& rect, float x, float y) override;
  static bool IsBreakable(int kind);  // it can be struck like a monster

  static constexpr int kOpenPortalKind = 128, kGraffitiKind = 176;
  static constexpr std::uint32_t kLongAgo = 36000;
  std::uint32_t m_creatorGid = 0, m_unitGid;
  std::uint32_t m_effectCounter = kLongAgo;  // ticks since its effect was launched
  std::unique_ptr<C3dModelInstance> m_trapModel;
  ObjectRef<CQrvEffect> m_loopEffect;
  int m_triggerEffectId = -1, m_unitRange = 0;
  bool m_isEffectMissing = false;  // the player had switched effects off

 private:
  void Place(const SkillUnitInfo& info);
  void ChangeKind(int kind);
  void Hide();
  void Reveal();
  void Say(std::string_view text);
  void Hit(const SkillHitInfo& hit);
  void CopyCreator() const;
  void ShowShockWave();
  void LoadTrapModel();
  void RemoveTrapModel();
  void SpringTrapModel();

  void KeepEffect(int effectId);
  bool IsDue(int effectId, int margin);
  void Rain(int effectId);

  ResRef<C3dModelRes> m_trapModelRes;  // the model points into it
};
