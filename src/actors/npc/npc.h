#pragma once

#include <cstdint>

#include "actors/game_actor.h"
#include "actors/objects/attach_kind.h"
#include "data/jobs/job_rules.h"

class UIPcGage;
class UIPlayerGage;

// People, monsters and companions that are drawn from one sprite, and the unseen areas of a map.
class CNpc : public CGameActor {
 public:
  CNpc();
  ~CNpc() override;
  bool OnProcess() override;
  MsgArg SendMsg(CGameObject* sender, int message, MsgArg a = 0, MsgArg b = 0, MsgArg c = 0, MsgArg d = 0) override;
  void Render(const Matrix& view) override;
  void SetState(int state, int endsPush = 1) override;
  void ReportPosition() override;
  void ReportRemoval() override;
  void InitLook(int job, int sex, int value) override;
  void SetJobLook(int job) override;

  std::uint32_t m_lastEffectTick;
  int m_isAreaEffectOn = 0;
  WindowRef<UIPlayerGage> m_companionGage;  // under the player's own companions
  WindowRef<UIPcGage> m_pcGage;             // under the others
  ObjectRef<CMsgEffect> m_markObject;       // he has a quest
  int m_markKind = kNoNpcMark, m_markType = 0;

 private:
  // Jobs without a sprite.
  static constexpr int kLauncherJob = 104, kClickAreaJob = 111, kInertJob = 139;
  static bool IsArea(int job) {
    return job == kPortalJob || job == kLauncherJob || job == kClickAreaJob || job == kInertJob;
  }
  static bool IsHuman(int job) { return job >= 6017 && job <= 6046; }

  void FitArea();
  void LightPortal();
  bool EnterCreatureState(int state, int job);  // false: he stays in his state
  void StartStanding(int job);
  void StartAttack(int job);
  void PerformAsPet(int job);
  void BreakIce();

  bool ProcessByJob(int job);
  void RunScript(std::shared_ptr<CMercenaryAI>& host, int kind);
  void ShowGauge(int hp, int maxHp);
  void MakeCompanionGauge();
  void PlaceGauges(float scale);
  void UpdateQuestMark();

  void RenderArea(const Matrix& view, int job);
};
