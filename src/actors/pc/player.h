#pragma once

#include "actors/pc/pc.h"
#include "res/palette_res.h"

// The actor of the signed-in character.
class CPlayer : public CPc {
 public:
  CPlayer();
  bool OnProcess() override;
  void Render(const Matrix& view) override;
  void ApplyStatusEffects();
  void LaunchHideModeEffect();
  void WearCharacterLook();  // body, head and their colours, as the client context knows them

  ObjectRef<CQrvEffect> m_selfEffect;  // draws the icons of his statuses

  int m_proceedType = 0;
  int m_reqMoveX = -1, m_reqMoveY = -1;  // where an order has asked to walk

 private:
  ResRef<CSprRes> m_headSprRes;
  ResRef<CActRes> m_headActRes;
  ResRef<CPaletteRes> m_headPaletteRes;
};
