#pragma once

#include "platform/gpu.h"

namespace platform {

// The shader program of a stage set-up: one source, compiled with the set-up's operations as constants, so that
// drawing never asks for them. Made on first use.
struct GpuProgram {
  unsigned name = 0;
  int frameSize = -1, alphaRef = -1, fogColor = -1;  // places of the uniforms
};

const GpuProgram& GetGpuProgram(const StageSetup& setup);
void DeleteGpuPrograms();

}  // namespace platform
