#include "sample/village/village_map.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "sample/formats/picture_file.h"
#include "sample/formats/world_file.h"
#include "sample/village/village.h"
#include "sample/village/village_models.h"
#include "sample/village/village_textures.h"

namespace {

using village::Place;

std::map<std::string, SampleModel> MakeModels() {
  std::map<std::string, SampleModel> models;
  int number = 0;
  for (const village::House& house : village::Houses()) {
    models["house" + std::to_string(number)] = MakeHouse(house, number % 3);
    ++number;
  }
  models["windmill"] = MakeWindmill();
  models["bridge"] = MakeFootbridge();
  models["well"] = MakeWell();
  models["lamp"] = MakeLamp(false);
  models["lamp_blue"] = MakeLamp(true);
  models["fence"] = MakeFencePanel();
  models["tree0"] = MakeBroadTree(0);
  models["tree1"] = MakeBroadTree(1);
  models["conifer"] = MakeConifer();
  return models;
}

struct Bounds {
  Vec3 low{1e6f, 1e6f, 1e6f}, high{-1e6f, -1e6f, -1e6f};
};

Bounds GetBounds(const SampleModel& model) {
  std::map<std::string, Vec3> places;
  Bounds bounds;
  for (const SampleNode& node : model.nodes) {
    const Vec3 place = places[node.name] = places[node.parent] + node.position;
    for (const Vec3& vertex : node.vertices) {
      const Vec3 v = vertex + place;
      bounds.low = {std::min(bounds.low.x, v.x), std::min(bounds.low.y, v.y), std::min(bounds.low.z, v.z)};
      bounds.high = {std::max(bounds.high.x, v.x), std::max(bounds.high.y, v.y), std::max(bounds.high.z, v.z)};
    }
  }
  return bounds;
}

class Placer {
 public:
  explicit Placer(C3dWorldRes& world) : world_(world) {
    for (const auto& [name, model] : MakeModels()) bounds_[name] = GetBounds(model);
  }

  // The model's own middle comes to the place and its height 0 onto the ground; the client goes by its bounds.
  RswModel& Put(const std::string& name, Place at, float turn, const Vec3& scale = {1, 1, 1}) {
    const Bounds& bounds = bounds_.at(name);
    const float sine = std::sin(turn * 0.017453293f), cosine = std::cos(turn * 0.017453293f);
    const float x = (bounds.low.x + bounds.high.x) / 2 * scale.x, z = (bounds.low.z + bounds.high.z) / 2 * scale.z;
    RswModel& model = world_.m_models.emplace_back();
    model.name = name + "-" + std::to_string(world_.m_models.size());
    model.modelFile = "sample\\" + name + ".rsm";
    model.position = {at.x + x * cosine + z * sine, village::GetHeight(at.x, at.z) + bounds.high.y * scale.y,
                      at.z - x * sine + z * cosine};
    model.rotation = {0, turn, 0};
    model.scale = scale;
    return model;
  }

 private:
  C3dWorldRes& world_;
  std::map<std::string, Bounds> bounds_;
};

// Panels of equal length between the posts, each leaning with the ground.
void PutFence(Placer& placer, Place from, Place to) {
  const float dx = to.x - from.x, dz = to.z - from.z, length = std::hypot(dx, dz);
  const int panels = std::max(1, static_cast<int>(std::lround(length / 10)));
  const float step = length / static_cast<float>(panels);
  for (int i = 0; i < panels; ++i) {
    const auto along = [&](float part) {
      const float way = (static_cast<float>(i) + part) / static_cast<float>(panels);
      return Place{from.x + dx * way, from.z + dz * way};
    };
    const Place start = along(0), end = along(1);
    const float fall = std::asin(
        std::clamp((village::GetHeight(end.x, end.z) - village::GetHeight(start.x, start.z)) / step, -1.0f, 1.0f));
    RswModel& panel = placer.Put("fence", along(0.5f), std::atan2(-dz, dx) * 57.29578f, {step / 10, 1, 1});
    panel.rotation.z = fall * dx / length * 57.29578f;
    panel.rotation.x = -fall * dz / length * 57.29578f;
  }
}

}  // namespace

void AddVillageModels(SampleFiles& files) {
  for (const art::ModelTexture& texture : art::ModelTextures()) {
    const std::string name = texture.name;
    files.Add("texture\\" + name, name.ends_with(".tga") ? WriteTga(texture.paint()) : WriteBmp(texture.paint()));
  }
  for (const auto& [name, model] : MakeModels()) files.Add("model\\sample\\" + name + ".rsm", WriteModel(model));
}

void AddVillageWorld(SampleFiles& files) {
  C3dWorldRes world;
  world.m_groundFile = "pondvillage.gnd";
  world.m_attrFile = "pondvillage.gat";
  world.m_waterLevel = village::kWaterLevel;
  world.m_waveHeight = 0.6f;
  world.m_waveSpeed = 2;
  world.m_wavePitch = 50;
  world.m_waterAnimSpeed = 5;
  world.m_lightLongitude = village::kLightLongitude;
  world.m_lightLatitude = village::kLightLatitude;
  world.m_diffuse = {0.84f, 0.8f, 0.7f};
  world.m_ambient = {0.42f, 0.45f, 0.52f};
  for (int i = 0; i < 4; ++i) world.m_groundBounds[i] = i % 2 ? 500 : -500;

  Placer placer(world);
  int number = 0;
  for (const village::House& house : village::Houses()) {
    const RswModel& model = placer.Put("house" + std::to_string(number++), house.at, house.turn);
    world.m_effects.push_back({"smoke-" + std::to_string(number),
                               {model.position.x, model.position.y - house.height - 8, model.position.z},
                               44,
                               90,
                               {}});
  }
  placer.Put("well", village::kWell, 20);
  placer.Put("windmill", village::kWindmill, 30);
  const auto& [from, to, width, deck, ramp] = village::kBridge;
  const Place middle{(from.x + to.x) / 2, from.z};
  placer.Put("bridge", middle, 0).position.y -= village::GetHeight(middle.x, middle.z);
  for (const village::Lamp& lamp : village::Lamps()) placer.Put(lamp.isBlue ? "lamp_blue" : "lamp", lamp.at, 0);
  for (const std::vector<Place>& fence : village::Fences()) {
    for (std::size_t i = 1; i < fence.size(); ++i) PutFence(placer, fence[i - 1], fence[i]);
  }
  for (const village::Tree& tree : village::Trees()) {
    const float up = tree.height / kTreeHeight,
                wide = tree.crown / (tree.kind == 1 ? kConiferRadius : kBroadTreeRadius);
    const char* name = tree.kind == 1 ? "conifer" : static_cast<int>(tree.turn) % 4 == 0 ? "tree1" : "tree0";
    placer.Put(name, tree.at, tree.turn, {wide, up, wide});
  }

  const auto sound = [&](const std::string& name, Place at, int size, float range, float cycle) {
    world.m_sounds.push_back({name,
                              "sample\\" + name + ".wav",
                              {at.x, village::GetHeight(at.x, at.z), at.z},
                              0.6f,
                              size,
                              size,
                              range,
                              cycle});
  };
  sound("pond", village::kPond, 150, 60, 2.8f);
  sound("mill", village::kWindmill, 20, 90, 2);
  sound("birds", {-60, 180}, 60, 120, 7);
  sound("birds", {-240, -150}, 80, 120, 9);
  files.Add("pondvillage.rsw", WriteWorld(world, 2, 0));
}
