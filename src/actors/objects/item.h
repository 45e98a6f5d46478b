#pragma once

#include <cstdint>
#include <string>

#include "actors/render_object.h"

// An item that lies on the ground.
class CItem : public CRenderObject {
 public:
  CItem();
  bool OnProcess() override;
  void AddPickRect(const PickRect& rect, float x, float y) override;

  std::string m_itemText;
  std::uint16_t m_itemId16 = 0;
  std::uint8_t m_isIdentified = 0;
  int m_itemId = 0;
  std::uint32_t m_objectId = 0;
  int m_isFalling = 0;
  float m_fallSpeed = 0, m_fallStartY = 0;
  std::int16_t m_itemExtra = 0;
};
