#include "res/ezeffect_res.h"

#include "base/errors.h"
#include "fs/data_file.h"
#include "render/texture_mgr.h"

namespace {

constexpr int kVersion = 148;
constexpr std::size_t kNameLength = 128, kKeySize = 124;

StrKey ReadKey(ByteReader& in) {
  StrKey key;
  key.frame = in.I32();
  key.kind = in.I32();
  StrKeyState& state = key.state;
  for (float* value : {&state.x, &state.y, &state.u, &state.v, &state.uWidth, &state.vHeight}) *value = in.F32();
  for (float& value : state.unused) value = in.F32();
  for (float& value : state.cornerX) value = in.F32();
  for (float& value : state.cornerY) value = in.F32();
  state.texture = in.F32();
  state.textureMode = in.I32();
  for (float* value : {&state.textureSpeed, &state.angle, &state.red, &state.green, &state.blue, &state.alpha}) {
    *value = in.F32();
  }
  for (int* value : {&state.sourceBlend, &state.destBlend, &state.stageMode}) *value = in.I32();
  return key;
}

}  // namespace

void StrKeyState::Add(const StrKeyState& increment) {
  x += increment.x;
  y += increment.y;
  u += increment.u;
  v += increment.v;
  uWidth += increment.uWidth;
  vHeight += increment.vHeight;
  for (int i = 0; i < 4; ++i) {
    unused[i] += increment.unused[i];
    cornerX[i] += increment.cornerX[i];
    cornerY[i] += increment.cornerY[i];
  }
  angle += increment.angle;
  red += increment.red;
  green += increment.green;
  blue += increment.blue;
  alpha += increment.alpha;
}

bool CEZeffectRes::Load(const std::string& fullName) {
  Reset();
  CDataFile file;
  if (!file.Open(fullName)) {
    ShowErrorMessage("Str::Cannot find File : ", fullName);
    return false;
  }
  ByteReader in = file.Reader();
  in.Skip(4);
  if (in.I32() != kVersion) {
    ShowErrorMessage("LoadAniClip: Version is incorrect");
    return false;
  }
  m_headerA = in.I32();
  m_headerB = in.I32();
  const int layerCount = in.I32();
  in.Skip(16);
  if (layerCount < 0 || layerCount > kMaxLayers) in.Fail();
  for (int i = 0; i < layerCount && in.Ok(); ++i) {
    AniClipLayer& layer = m_layers.emplace_back();
    const int textureCount = in.I32();
    if (textureCount > kMaxTextures) in.Fail();
    for (int j = 0; j < textureCount && in.Ok(); ++j) layer.textureNames.push_back(in.Text(kNameLength));
    layer.textures.resize(layer.textureNames.size());
    const int keyCount = in.I32();
    if (keyCount > 0) layer.keys.reserve(in.Count(keyCount, kKeySize));
    for (int j = 0; j < keyCount && in.Ok(); ++j) layer.keys.push_back(ReadKey(in));
  }
  if (!in.Ok()) Reset();
  return in.Ok();
}

void CEZeffectRes::Reset() {
  for (const AniClipLayer& layer : m_layers) {
    for (CTexture* texture : layer.textures) {
      if (texture) texture->Release();
    }
  }
  m_layers.clear();
  m_headerA = m_headerB = 0;
}

CTexture* AniClipLayer::GetTexture(int index) {
  if (index < 0 || index >= static_cast<int>(textureNames.size())) return GetDummyTexture();
  CTexture*& texture = textures[index];
  if (!texture) {
    std::string name = "effect\\" + textureNames[index];
    if (textureNames[index].find('.') == std::string::npos) name += ".bmp";
    texture = CTextureMgr::GetInstance().GetTexture(name, true);
    texture->AddRef();
  }
  return texture;
}
