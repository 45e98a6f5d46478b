#pragma once

#include "platform/gpu/gpu.h"

// How a primitive's one or two textures and its vertex colour make a pixel: the number is RPFace::stageMode.
inline constexpr int kStageModeCount = 16;
constexpr platform::StageSetup GetStageMode(int mode) {
  using enum platform::StageOp;
  using enum platform::TexelUse;
  constexpr platform::StageSetup kModes[kStageModeCount] = {
      // stage 0: colour, texel, alpha        stage 1
      {{{Modulate, Plain, Modulate}, {}}},
      {{{Modulate, Plain, Texel}, {}}},
      {{{Modulate, Plain, Texel}, {}}},
      {{{Add, Plain, Off}, {}}},
      {{{BlendTexelAlpha, Plain, Off}, {}}},
      {{{Modulate, Plain, Off}, {Modulate, Plain, Texel}}},
      {{{Modulate, Complement, Off}, {Modulate, Complement, Texel}}},
      {{{Texel, Plain, Texel}, {Modulate, Alpha, Texel}}},
      {{{Modulate, Plain, Texel}, {Add, Plain, Texel}}},
      {{{Modulate, Plain, Off}, {BlendTexelAlpha, Plain, Texel}}},
      {{{Modulate, Plain, Off}, {BlendVertexAlpha, Plain, Texel}}},
      {{{Modulate, Plain, Off}, {Add, Plain, Texel}}},
      {{{Modulate, Plain, Off}, {Add, Complement, Texel}}},
      {{{Add, Plain, Texel}, {Modulate, Plain, Texel}}},
      {{{Modulate, Plain, Off}, {Modulate2X, Plain, Texel}}},
      {{{Modulate, Plain, Off}, {AddSigned, Plain, Texel}}},
  };
  return kModes[mode];
}
