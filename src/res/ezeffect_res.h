#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "res/resource.h"

class CTexture;

// How a layer of an effect animation looks at one moment: a quad in a space of 640 x 480, turned about its own origin.
struct StrKeyState {
  float x = 0, y = 0;
  float u = 0, v = 0, uWidth = 1, vHeight = 1;
  float unused[4] = {};
  float cornerX[4] = {}, cornerY[4] = {};  // top left, top right, bottom right, bottom left
  float texture = 0;                       // number in the layer's list, in fractions while it moves on
  int textureMode = 0;                     // how an increment key moves it on: 1 to 5
  float textureSpeed = 0;
  float angle = 0;  // 1024 to the full turn
  float red = 255, green = 255, blue = 255, alpha = 255;
  int sourceBlend = 5, destBlend = 6, stageMode = 0;

  // Place, corners, angle and colour grow by those of an increment key; the rest stays.
  void Add(const StrKeyState& increment);
};

struct StrKey {
  static constexpr int kReplaces = 0;  // the layer's state; any other kind is added to it

  int frame = 0;
  int kind = kReplaces;
  StrKeyState state;
};

struct AniClipLayer {
  std::vector<std::string> textureNames;
  std::vector<CTexture*> textures;  // filled on first use, one use reference each
  std::vector<StrKey> keys;

  CTexture* GetTexture(int index);  // the dummy texture beyond the names
};

class CEZeffectRes : public CRes {
 public:
  static constexpr int kMaxLayers = 60, kMaxTextures = 110;

  ~CEZeffectRes() override { Reset(); }
  std::unique_ptr<CRes> Clone() const override { return std::make_unique<CEZeffectRes>(); }
  bool Load(const std::string& fullName) override;
  void Reset() override;

  int m_headerA = 0, m_headerB = 0;
  std::vector<AniClipLayer> m_layers;
};
