#include "res/act_res.h"

#include <algorithm>
#include <cmath>

#include "base/errors.h"
#include "fs/data_file.h"
#include "res/spr_res.h"

namespace {

constexpr float kUsualDelay = 4;
constexpr std::uint32_t kMaxLayers = 1000;

// Far beyond any screen, and small enough that whoever draws may add and multiply them.
constexpr int kFarthest = 1 << 16;
constexpr float kLargestScale = 256;
constexpr float kLongestDelay = 1 << 16;  // of a frame, half an hour; its milliseconds fit any integer

// A layer is stored by the middle of its image; drawing wants its corner.
int ToCorner(int middle, int size, float scale) {
  const float half = static_cast<float>(size / 2 + size % 2);
  const float corner = (static_cast<float>(middle) - half * scale) / scale;
  return std::abs(corner) <= kFarthest ? static_cast<int>(corner) : middle;  // a scale of 0 has no corner
}

class Reader {
 public:
  Reader(ByteReader& in, int version, const std::string& spriteName)
      : in_(in), version_(version), spriteName_(spriteName) {}

  float Delay() {
    const float delay = in_.F32();
    return std::isnan(delay) ? kUsualDelay : std::clamp(delay, 0.0f, kLongestDelay);
  }

  CActMotion Motion() {
    CActMotion motion;
    for (int& value : motion.rect1) value = in_.I32();
    for (int& value : motion.rect2) value = in_.I32();
    const std::uint32_t layerCount = in_.U32();
    const std::size_t layerSize = version_ < 0x200 ? 16 : version_ < 0x204 ? 32 : version_ < 0x205 ? 36 : 44;
    in_.Count(layerCount, layerSize);
    motion.layerCount = static_cast<int>(layerCount);
    motion.event = -1;
    motion.layers.reserve(std::min<std::size_t>(layerCount, in_.Ok() ? kMaxLayers : 0));
    for (std::uint32_t i = 0; i < layerCount && in_.Ok(); ++i) {
      const CActLayer layer = Layer();
      if (i < kMaxLayers) motion.layers.push_back(layer);
    }
    if (version_ >= 0x200) motion.event = in_.I32();
    if (version_ == 0x200) motion.event = -1;
    if (version_ >= 0x203) {
      motion.attachPoints.resize(in_.Count(in_.U32(), 16));
      for (ActAttachPoint& point : motion.attachPoints) {
        in_.Skip(4);
        point.x = Distance();
        point.y = Distance();
        point.attribute = in_.I32();
      }
    }
    return motion;
  }

 private:
  int Distance() { return std::clamp(in_.I32(), -kFarthest, kFarthest); }

  float Scale() {
    const float scale = in_.F32();
    return std::isnan(scale) ? 0 : std::clamp(scale, -kLargestScale, kLargestScale);
  }

  CActLayer Layer() {
    CActLayer layer;
    layer.x = Distance();
    layer.y = Distance();
    layer.image = in_.I32();
    layer.isMirrored = in_.I32();
    if (version_ < 0x200) return layer;
    for (std::uint8_t& channel : layer.color) channel = in_.U8();
    layer.scaleX = Scale();
    layer.scaleY = version_ >= 0x204 ? Scale() : layer.scaleX;
    layer.angle = in_.I32();
    if (layer.angle < -kFarthest || layer.angle > kFarthest) layer.angle %= 360;
    layer.imageType = in_.I32();
    int width = 0, height = 0;
    if (version_ >= 0x205) {
      width = Distance();
      height = Distance();
    } else if (layer.image != -1 && !FindImageSize(layer, width, height)) {
      return layer;
    }
    if (layer.image == -1) return layer;
    layer.x = ToCorner(layer.x, width, layer.scaleX);
    layer.y = ToCorner(layer.y, height, layer.scaleY);
    return layer;
  }

  bool FindImageSize(const CActLayer& layer, int& width, int& height) {
    if (!isSpriteLoaded_) sprite_ = CResourceCache::GetInstance().Get<CSprRes>(spriteName_);
    isSpriteLoaded_ = true;
    const SprImage* image = sprite_ ? sprite_->GetImage(layer.imageType, layer.image) : nullptr;
    if (!image) return false;
    width = image->width * (image->isHalfWidth ? 2 : 1);
    height = image->height * (image->isHalfHeight ? 2 : 1);
    return true;
  }

  ByteReader& in_;
  const int version_;
  const std::string spriteName_;
  const CSprRes* sprite_ = nullptr;
  bool isSpriteLoaded_ = false;
};

template <class T>
const T* Find(const std::vector<T>& list, int index) {
  return index >= 0 && index < static_cast<int>(list.size()) ? &list[index] : nullptr;
}

}  // namespace

bool CActRes::Load(const std::string& fullName) {
  Reset();
  CDataFile file;
  if (!file.Open(fullName)) {
    ShowErrorMessage("Cannot find File : ", fullName);
    return false;
  }
  ByteReader in = file.Reader();
  if (!in.Magic("AC")) {
    ShowErrorMessage("Illegal file format");
    ShowErrorMessage("", fullName);
    return false;
  }
  const int version = in.U16();
  if (version > 0x205) {
    ShowErrorMessage("Unsupported Version. Content may be corrupted");
    return false;
  }
  const int actionCount = in.U16();
  in.Skip(10);

  Reader reader(in, version, fullName.substr(0, fullName.size() - std::min<std::size_t>(fullName.size(), 4)) + ".spr");
  m_actions.resize(actionCount);
  m_delays.assign(actionCount, kUsualDelay);
  for (CActAction& action : m_actions) {
    constexpr std::size_t kSmallestMotion = 36;
    action.resize(in.Count(in.U32(), kSmallestMotion));
    for (CActMotion& motion : action) {
      motion = reader.Motion();
      m_maxLayerCount = std::max(m_maxLayerCount, static_cast<std::uint32_t>(motion.layerCount));
    }
  }
  if (version >= 0x201) {
    m_events.resize(in.Count(in.U32(), 40));
    for (std::string& name : m_events) name = in.Text(40);
  }
  if (version >= 0x202) {
    for (float& delay : m_delays) delay = reader.Delay();
  }
  if (!in.Ok()) Reset();
  return in.Ok();
}

void CActRes::Reset() {
  m_actions.clear();
  m_events.clear();
  m_delays.clear();
  m_maxLayerCount = 0;
}

const CActAction& CActRes::GetAction(int action) const {
  static const CActAction kNone;
  const CActAction* found = Find(m_actions, action);
  return found ? *found : kNone;
}

const CActMotion& CActRes::GetMotion(int action, int motion) const {
  static const CActMotion kNone;
  const CActMotion* found = Find(GetAction(action), motion);
  return found ? *found : kNone;
}

int CActRes::GetMotionCount(int action) const { return std::max(1, static_cast<int>(GetAction(action).size())); }

const std::string& CActRes::GetEventName(int event) const {
  static const std::string kNone;
  const std::string* found = Find(m_events, event);
  return found ? *found : kNone;
}

float CActRes::GetDelay(int action) const {
  const float* found = Find(m_delays, action);
  return found ? *found : kUsualDelay;
}

const CActLayer& CActMotion::GetLayer(int layer) const {
  static const CActLayer kUsual;
  const CActLayer* found = Find(layers, layer);
  return found ? *found : kUsual;
}

Point GetAttachShift(const CActMotion* bearer, const CActMotion* motion) {
  if (!bearer || !motion || bearer->attachPoints.empty() || motion->attachPoints.empty()) return {};
  const ActAttachPoint &to = bearer->attachPoints[0], &from = motion->attachPoints[0];
  return to.attribute == from.attribute ? Point{to.x - from.x, to.y - from.y} : Point{};
}
