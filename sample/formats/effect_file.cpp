#include "sample/formats/effect_file.h"

Bytes WriteEffect(const std::vector<EffectLayer>& layers, int version) {
  ByteWriter out;
  out.Raw("QANI").I32(version).I32(60).I32(100).I32(static_cast<int>(layers.size()));
  while (out.Size() < 36) out.U8(0);
  for (const EffectLayer& layer : layers) {
    out.I32(static_cast<int>(layer.textures.size()));
    for (const std::string& name : layer.textures) out.Text(name, 128);
    out.I32(static_cast<int>(layer.keys.size()));
    for (const StrKey& key : layer.keys) {
      const StrKeyState& state = key.state;
      out.I32(key.frame).I32(key.kind);
      out.F32(state.x).F32(state.y).F32(state.u).F32(state.v).F32(state.uWidth).F32(state.vHeight);
      for (float value : state.unused) out.F32(value);
      for (float value : state.cornerX) out.F32(value);
      for (float value : state.cornerY) out.F32(value);
      out.F32(state.texture).I32(state.textureMode).F32(state.textureSpeed).F32(state.angle);
      out.F32(state.red).F32(state.green).F32(state.blue).F32(state.alpha);
      out.I32(state.sourceBlend).I32(state.destBlend).I32(state.stageMode);
    }
  }
  return out.Take();
}
