#pragma once

#include "res/resource.h"
#include "res/spr_res.h"

class CPaletteRes : public CRes {
 public:
  std::unique_ptr<CRes> Clone() const override { return std::make_unique<CPaletteRes>(); }
  bool Load(const std::string& fullName) override;

  Palette m_palette{};
  std::uint32_t m_serial = 0;
};
