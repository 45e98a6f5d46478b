#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "actors/game_actor.h"
#include "actors/npc/posed_model.h"

// An actor who is a model with bones instead of a sprite.
class C3dGrannyGameActor : public CGameActor {
 public:
  explicit C3dGrannyGameActor(std::string_view modelName);
  ~C3dGrannyGameActor() override;
  bool OnProcess() override;
  void Render(const Matrix& view) override;
  void SetAction(int action, int speed, int motionType) override;
  void ProcessMotion() override;
  void InitLook(int job, int sex, int value) override;
  void SetRandomStartFrame() override {}
  int FindAttackAction() override { return 0; }
  void MakeCorpse() override;

  std::string m_modelName;
  PosedModel m_model;
  std::unique_ptr<CTexture> m_emblemTexture;
  float m_modelYaw = 0;
  int m_alpha = 255, m_animIndex = 0;
  bool m_isFirstFrame = true;

 private:
  bool Animate(float speed);  // true when an attack has just ended
  void TurnModel();
  void RenderFigure(const Matrix& placement, const Matrix& view);
  void RenderFlag(const Matrix& placement, const Matrix& view);
  CTexture* GetEmblemTexture();
};

// What is left of one: it falls, lies for ten seconds and fades.
class CGrannyCorpse3d : public CGameObject {
 public:
  explicit CGrannyCorpse3d(std::string_view modelName);
  bool OnProcess() override;
  void Render(const Matrix& view) override;

  Vec3 m_pos;
  PosedModel m_model;
  int m_frameCount = 0;
  float m_modelYaw = 0;
  std::uint8_t m_alpha = 255;
};
