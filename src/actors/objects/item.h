#pragma once

#include <cstdint>
#include <string>

#include "actors/render_object.h"

struct GroundItemInfo;

// An item that lies on the ground. AM_APPEAR brings its GroundItemInfo.
class CItem : public CRenderObject {
 public:
  static constexpr int kPickCode = 25018;  // where an actor's entry has his job

  CItem();
  bool OnProcess() override;
  MsgArg SendMsg(CGameObject* sender, int message, MsgArg a = 0, MsgArg b = 0, MsgArg c = 0, MsgArg d = 0) override;
  void Render(const Matrix& view) override;
  void AddPickRect(const PickRect& rect, float x, float y) override;

  std::string m_itemText;  // its name and amount
  std::uint16_t m_itemId16 = 0;
  std::uint8_t m_isIdentified = 0;
  int m_itemId = 0, m_amount = 0;
  std::uint32_t m_objectId = 0;
  int m_isFalling = 0;
  float m_fallSpeed = 0, m_fallStartY = 0;
  std::int16_t m_itemExtra = 0;

 private:
  void Appear(const GroundItemInfo& record);
};
