#pragma once

#include <cstdint>

// What the new pixel and the frame's are multiplied by before they are added. Effect files write these numbers.
enum BlendFactor : std::uint8_t {
  kBlendZero = 1,
  kBlendOne,
  kBlendSrcColor,
  kBlendInvSrcColor,
  kBlendSrcAlpha,
  kBlendInvSrcAlpha,
  kBlendDestAlpha,  // always 1 here
  kBlendInvDestAlpha,
  kBlendDestColor,
  kBlendInvDestColor,
  kBlendSrcAlphaSat,
};
