#pragma once

#include "platform/gpu/gpu.h"

namespace platform {

// The shader for a way of drawing: one source, compiled with the way's choices as constants, so that no pixel pays for
// what it doesn't use. Made on first use.
struct GpuProgram {
  unsigned name = 0;
  int frameSize = -1, alphaRef = -1, fogColor = -1;  // places of the uniforms
};

const GpuProgram& GetGpuProgram(const StageSetup& setup, bool hasFog);
const GpuProgram& GetShowingProgram();  // fills the viewport with the first texture: a strip of four vertices
void DeleteGpuPrograms();

}  // namespace platform
