#include "sample/formats/imf_file.h"

Bytes WriteImf(const std::vector<std::vector<std::vector<LayerFrame>>>& layers, float version) {
  ByteWriter file;
  file.F32(version).U32(0).I32(static_cast<int>(layers.size()) - 1);
  for (const auto& actions : layers) {
    file.I32(static_cast<int>(actions.size()));
    for (const auto& frames : actions) {
      file.I32(static_cast<int>(frames.size()));
      for (const LayerFrame& frame : frames) file.I32(frame.position).I32(frame.x).I32(frame.y);
    }
  }
  return file.Take();
}
