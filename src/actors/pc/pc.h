#pragma once

#include <array>
#include <string>

#include "actors/game_actor.h"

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
  std::string m_imfName, m_headPaletteName;
  int m_head = 0, m_headDir = 0, m_headPalette = 0;
  int m_weapon = 0, m_shield = 0, m_accessory1 = 0, m_accessory2 = 0, m_accessory3 = 0, m_robe = -1;
  int m_lookValue28 = 0, m_lookValue39 = 0, m_lookValue40 = 0;
  int m_counterKind = 0, m_counter = 0;  // on maps with a ranking: how many play, and his rank
  WindowRef<UIPcGage> m_hpGauge;
};
