#include "res/world_res.h"

#include <algorithm>
#include <cmath>

#include "base/errors.h"
#include "fs/data_file.h"
#include "res/models/model_parts.h"

namespace {

enum ObjectType : int { kModel = 1, kLight, kSound, kEffect };

// What drawing turns into integers: degrees, heights and colours.
float ReadBounded(ByteReader& file) {
  constexpr float kFarthest = 1000;
  const float value = file.F32();
  return std::isnan(value) ? 0 : std::clamp(value, -kFarthest, kFarthest);
}

Vec3 ReadColor(ByteReader& file) {
  const float red = ReadBounded(file), green = ReadBounded(file), blue = ReadBounded(file);
  return {red, green, blue};
}

RswModel ReadModel(ByteReader& file, bool hasHead) {
  RswModel model;
  if (hasHead) {
    model.name = file.Text(40);
    model.animType = file.I32();
    model.animSpeed = file.F32();
    model.blockType = file.I32();
    if (!(model.animSpeed > 0 && model.animSpeed <= 100)) model.animSpeed = 1;
  }
  model.modelFile = file.Text(80);
  model.nodeName = file.Text(80);
  model.position = ReadVec3(file);
  model.rotation = ReadVec3(file);
  model.scale = ReadVec3(file);
  return model;
}

RswSound ReadSound(ByteReader& file, bool hasCycle) {
  RswSound sound;
  sound.name = file.Text(80);
  sound.waveFile = file.Text(80);
  sound.position = ReadVec3(file);
  sound.volume = file.F32();
  constexpr int kLongestSide = 1 << 20;  // far beyond any map
  sound.width = std::clamp(file.I32(), -kLongestSide, kLongestSide);
  sound.height = std::clamp(file.I32(), -kLongestSide, kLongestSide);
  sound.range = file.F32();
  sound.cycle = hasCycle ? file.F32() : 4;
  return sound;
}

RswEffect ReadEffect(ByteReader& file) {
  RswEffect effect;
  effect.name = file.Text(80);
  effect.position = ReadVec3(file);
  effect.effectId = file.I32();
  effect.interval = file.F32();
  for (float& value : effect.param) value = file.F32();
  return effect;
}

RswTreeNode ReadBounds(ByteReader& file) {
  return {.max = ReadVec3(file), .min = ReadVec3(file), .half = ReadVec3(file), .center = ReadVec3(file)};
}

}  // namespace

bool C3dWorldRes::Load(const std::string& fullName) {
  Reset();
  CDataFile data;
  if (!data.Open(fullName)) return false;
  ByteReader file = data.Reader();
  if (!file.Magic("NMSW")) {
    ShowErrorMessage("Invalid Format");
    return false;
  }
  m_major = file.U8();
  m_minor = file.U8();
  if (m_major > 2 || (m_major == 2 && m_minor > 1)) {
    ShowErrorMessage("C3dWorldRes :: Unsupported Version");
    return false;
  }
  // Major 0 is older than every 1.N, major 2 newer.
  const auto since = [this](int minor) { return m_major == 2 || (m_major == 1 && m_minor >= minor); };
  file.Skip(40);
  m_groundFile = file.Text(40);
  m_attrFile = since(4) ? file.Text(40) : "";
  m_sourceFile = file.Text(40);
  m_waterLevel = since(3) ? file.F32() : 0;
  m_waterType = since(8) ? file.I32() : 0;
  m_waveHeight = since(8) ? ReadBounded(file) : 1;
  m_waveSpeed = since(8) ? ReadBounded(file) : 2;
  m_wavePitch = since(8) ? ReadBounded(file) : 50;
  m_waterAnimSpeed = since(9) ? file.I32() : 3;
  m_lightLongitude = since(5) ? file.I32() : 45;
  m_lightLatitude = since(5) ? file.I32() : 45;
  m_diffuse = since(5) ? ReadColor(file) : Vec3{1, 1, 1};
  m_ambient = since(5) ? ReadColor(file) : Vec3{0.3f, 0.3f, 0.3f};
  if (since(7)) file.Skip(4);
  for (int i = 0; i < 4; ++i) m_groundBounds[i] = since(6) ? file.I32() : i % 2 ? 500 : -500;
  Matrix turn;
  turn.MakeXRotation(static_cast<float>(m_lightLatitude * 3.141592 / 180));
  turn.RotateY(static_cast<float>(m_lightLongitude * 3.141592 / 180));
  m_lightDir.Transform({0, 1, 0}, turn);

  for (std::size_t left = file.Count(file.I32(), 4); left > 0 && file.Ok(); --left) {
    switch (file.I32()) {
      case kModel:
        m_models.push_back(ReadModel(file, since(3)));
        break;
      case kLight:
        file.Skip(108);
        break;
      case kSound:
        m_sounds.push_back(ReadSound(file, m_major == 2));
        break;
      case kEffect:
        m_effects.push_back(ReadEffect(file));
        break;
    }
  }
  if (m_major == 2 && m_minor == 1) m_quadTree.resize(RswTreeNode::kCount);
  for (RswTreeNode& node : m_quadTree) node = ReadBounds(file);
  return file.Ok();
}

void C3dWorldRes::Reset() {
  m_models.clear();
  m_sounds.clear();
  m_effects.clear();
  m_quadTree.clear();
}
