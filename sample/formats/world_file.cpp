#include "sample/formats/world_file.h"

#include "sample/formats/put_vec3.h"

namespace {}  // namespace

Bytes WriteWorld(const C3dWorldRes& world, int major, int minor) {
  const auto since = [=](int wanted) { return major == 2 || (major == 1 && minor >= wanted); };
  ByteWriter file;
  file.Raw("NMSW").U8(static_cast<std::uint8_t>(major)).U8(static_cast<std::uint8_t>(minor));
  file.Text("", 40).Text(world.m_groundFile, 40);
  if (since(4)) file.Text(world.m_attrFile, 40);
  file.Text(world.m_sourceFile, 40);
  if (since(3)) file.F32(world.m_waterLevel);
  if (since(8)) file.I32(world.m_waterType).F32(world.m_waveHeight).F32(world.m_waveSpeed).F32(world.m_wavePitch);
  if (since(9)) file.I32(world.m_waterAnimSpeed);
  if (since(5)) {
    file.I32(world.m_lightLongitude).I32(world.m_lightLatitude);
    PutVec3(file, world.m_diffuse);
    PutVec3(file, world.m_ambient);
  }
  if (since(7)) file.F32(0.5f);
  if (since(6)) {
    for (const int bound : world.m_groundBounds) file.I32(bound);
  }
  file.I32(static_cast<int>(1 + world.m_models.size() + world.m_sounds.size() + world.m_effects.size()));
  file.I32(2).Text("light", 108);
  for (const RswModel& model : world.m_models) {
    file.I32(1);
    if (since(3)) file.Text(model.name, 40).I32(model.animType).F32(model.animSpeed).I32(model.blockType);
    file.Text(model.modelFile, 80).Text(model.nodeName, 80);
    PutVec3(file, model.position);
    PutVec3(file, model.rotation);
    PutVec3(file, model.scale);
  }
  for (const RswSound& sound : world.m_sounds) {
    file.I32(3).Text(sound.name, 80).Text(sound.waveFile, 80);
    PutVec3(file, sound.position);
    file.F32(sound.volume).I32(sound.width).I32(sound.height).F32(sound.range);
    if (major == 2) file.F32(sound.cycle);
  }
  for (const RswEffect& effect : world.m_effects) {
    file.I32(4).Text(effect.name, 80);
    PutVec3(file, effect.position);
    file.I32(effect.effectId).F32(effect.interval);
    for (const float value : effect.param) file.F32(value);
  }
  if (major == 2 && minor == 1) {
    for (const RswTreeNode& node : world.m_quadTree) {
      PutVec3(file, node.max);
      PutVec3(file, node.min);
      PutVec3(file, node.half);
      PutVec3(file, node.center);
    }
  }
  return file.Take();
}
