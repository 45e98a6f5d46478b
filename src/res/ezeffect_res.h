#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "res/resource.h"

class CTexture;

struct StrKey {
  int frame = 0;
  int kind = 0;  // 0 replaces the layer's values, any other is added to them
  // Twenty-nine drawing values in file order. The one at file offset 84 and the last three are integers.
  std::array<std::uint32_t, 29> values{};
  float F(int index) const;
  int I(int index) const { return static_cast<int>(values[index]); }
};

struct AniClipLayer {
  std::vector<std::string> textureNames;
  std::vector<CTexture*> textures;  // filled on first use
  std::vector<StrKey> keys;

  CTexture* GetTexture(int index);  // the dummy texture beyond the names
};

class CEZeffectRes : public CRes {
 public:
  ~CEZeffectRes() override { Reset(); }
  std::unique_ptr<CRes> Clone() const override { return std::make_unique<CEZeffectRes>(); }
  bool Load(const std::string& fullName) override;
  void Reset() override;

  int m_headerA = 0, m_headerB = 0;
  std::vector<AniClipLayer> m_layers;
};
