#pragma once

#include <array>

#include "actors/npc/posed_model.h"
#include "actors/pc/pc.h"

// A player's character put together from models with bones.
class CGrannyPc : public CPc {
 public:
  bool OnProcess() override;
  MsgArg SendMsg(CGameObject* sender, int message, MsgArg a = 0, MsgArg b = 0, MsgArg c = 0, MsgArg d = 0) override;
  void Render(const Matrix& view) override;
  void SetAction(int action, int speed, int motionType) override;
  void ProcessMotion() override;
  bool ProcessState() override;
  void SetState(int state, int endsPush = 1) override;

  void SetLook(const ActorLook& look) override;
  void SetLook2(const ActorLook& look) override { SetLook(look); }
  void SetJobLook(int job) override;
  void SetHead(int head) override { m_head = head; }
  void SetWeapon(int type) override { m_weapon = type; }
  void SetWeaponItems(int /*items*/) override {}
  void SetAccessory1(int accessory) override { m_accessory1 = accessory; }
  void SetAccessory2(int accessory) override { m_accessory2 = accessory; }
  void SetAccessory3(int accessory) override { m_accessory3 = accessory; }
  void SetShield(int /*typeOrItem*/) override {}
  void CleanUp();

  std::array<PosedModel, 5> m_parts;  // the head comes first: its bones move all
  float m_modelYaw = 0;
  bool m_isFirstFrame = true;
  int m_animIndex = 0, m_frameCounter = 0;
};
