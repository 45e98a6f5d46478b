#include "sample/village/village_map.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "sample/alias.h"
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
  for (const village::House& house : village::Village().houses) {
    models["house" + std::to_string(number)] = MakeHouse(house, number % 3);
    ++number;
  }
  models["windmill"] = MakeWindmill();
  models["bridge"] = MakeFootbridge();
  models["well"] = MakeWell();
  models["plinth"] = MakePlinth();
  models["lamp"] = MakeLamp(false);
  models["lamp_blue"] = MakeLamp(true);
  models["fence"] = MakeFencePanel();
  models["tree0"] = MakeBroadTree(0);
  models["tree1"] = MakeBroadTree(1);
  models["conifer"] = MakeConifer();
  for (int kind = 0; kind < 3; ++kind) models["tuft" + std::to_string(kind)] = MakeTuft(kind);
  models["rock"] = MakeRock();
  models["gate"] = MakeGate();
  models["trap"] = MakeTrap();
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
  Placer(const village::Land& land, C3dWorldRes& world) : land_(land), world_(world) {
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
    model.position = {at.x + x * cosine + z * sine, land_.GetHeight(at.x, at.z) + bounds.high.y * scale.y,
                      at.z - x * sine + z * cosine};
    model.rotation = {0, turn, 0};
    model.scale = scale;
    return model;
  }

 private:
  const village::Land& land_;
  C3dWorldRes& world_;
  std::map<std::string, Bounds> bounds_;
};

// Panels of equal length between the posts, each leaning with the ground.
void PutFence(const village::Land& land, Placer& placer, Place from, Place to) {
  const float dx = to.x - from.x, dz = to.z - from.z, length = std::hypot(dx, dz);
  const int panels = std::max(1, static_cast<int>(std::lround(length / 10)));
  const float step = length / static_cast<float>(panels);
  for (int i = 0; i < panels; ++i) {
    const auto along = [&](float part) {
      const float way = (static_cast<float>(i) + part) / static_cast<float>(panels);
      return Place{from.x + dx * way, from.z + dz * way};
    };
    const Place start = along(0), end = along(1);
    const float fall =
        std::asin(std::clamp((land.GetHeight(end.x, end.z) - land.GetHeight(start.x, start.z)) / step, -1.0f, 1.0f));
    RswModel& panel = placer.Put("fence", along(0.5f), std::atan2(-dz, dx) * 57.29578f, {step / 10, 1, 1});
    panel.rotation.z = fall * dx / length * 57.29578f;
    panel.rotation.x = -fall * dz / length * 57.29578f;
  }
}

Bytes MakeWorld(const village::Land& land) {
  C3dWorldRes world;
  world.m_groundFile = land.name + ".gnd";
  world.m_attrFile = land.name + ".gat";
  world.m_waterLevel = village::kWaterLevel;
  world.m_waveHeight = 0.6f;
  world.m_waveSpeed = 2;
  world.m_wavePitch = 50;
  world.m_waterAnimSpeed = 5;
  world.m_lightLongitude = village::kLightLongitude;
  world.m_lightLatitude = village::kLightLatitude;
  world.m_diffuse = {0.84f, 0.8f, 0.7f};
  world.m_ambient = {0.42f, 0.45f, 0.52f};
  for (int i = 0; i < 4; ++i) world.m_groundBounds[i] = static_cast<int>(land.GetHalfSize()) * (i % 2 ? 1 : -1);

  Placer placer(land, world);
  int number = 0;
  for (const village::House& house : land.houses) {
    const RswModel& model = placer.Put("house" + std::to_string(number++), house.at, house.turn);
    // Puffs start nine units above their source.
    Matrix turn;
    turn.MakeYRotation(house.turn / 57.29578f);
    Vec3 chimney;
    chimney.Transform({house.width / 2 * 0.55f, 3 - house.height, house.depth / 2 * 0.35f}, turn);
    world.m_effects.push_back({"smoke-" + std::to_string(number), model.position + chimney, 44, 90, {}});
  }
  for (const auto& [x, z] : land.fireflies) {
    world.m_effects.push_back({"fireflies", {x, land.GetHeight(x, z), z}, 974, 0, {}});
  }
  if (land.well) placer.Put("well", *land.well, 20);
  if (land.flag) placer.Put("plinth", *land.flag, 0);
  if (land.windmill) placer.Put("windmill", *land.windmill, 30);
  if (land.bridge) {
    const Place middle{(land.bridge->from.x + land.bridge->to.x) / 2, land.bridge->from.z};
    placer.Put("bridge", middle, 0).position.y -= land.GetHeight(middle.x, middle.z);
  }
  for (const village::Gate& gate : land.gates) placer.Put("gate", gate.at, gate.turn);
  for (const auto& [at, radius, height] : land.rocks) {
    placer.Put("rock", at, at.x * 7, Vec3{radius, height, radius} * (1 / kRockSize));
  }
  for (const Place& at : land.tufts) {
    const int kind = static_cast<int>(village::Noise(at.x, at.z, 100, 26) * 12) % 3;
    placer.Put("tuft" + std::to_string(kind), at, at.x * 7);
  }
  for (const village::Lamp& lamp : land.lamps) placer.Put(lamp.isBlue ? "lamp_blue" : "lamp", lamp.at, 0);
  for (const std::vector<Place>& fence : land.fences) {
    for (std::size_t i = 1; i < fence.size(); ++i) PutFence(land, placer, fence[i - 1], fence[i]);
  }
  for (const village::Tree& tree : land.trees) {
    const float up = tree.height / kTreeHeight,
                wide = tree.crown / (tree.kind == 1 ? kConiferRadius : kBroadTreeRadius);
    const char* name = tree.kind == 1 ? "conifer" : static_cast<int>(tree.turn) % 4 == 0 ? "tree1" : "tree0";
    placer.Put(name, tree.at, tree.turn, {wide, up, wide});
  }

  for (const auto& [sound, at, size, range, cycle] : land.ambience) {
    const std::string name = sound;
    world.m_sounds.push_back(
        {name, "sample\\" + name + ".wav", {at.x, land.GetHeight(at.x, at.z), at.z}, 0.6f, size, size, range, cycle});
  }
  return WriteWorld(world, 2, 0);
}

}  // namespace

void AddVillageModels(SampleFiles& files) {
  for (const art::ModelTexture& texture : art::ModelTextures()) {
    const std::string name = texture.name;
    files.Add("texture\\" + name, name.ends_with(".tga") ? WriteTga(texture.paint()) : WriteBmp(texture.paint()));
  }
  for (const auto& [name, model] : MakeModels()) files.Add("model\\sample\\" + name + ".rsm", WriteModel(model));
  for (const std::string kind : {"01", "02", "03", "03_2", "03_3", "03_4", "03_5", "03_6", "04", "05"}) {
    AddAlias(files, "외부소품\\트랩" + kind + ".rsm", "sample\\trap.rsm");
  }
  for (const std::string kind : {"변화", "변수", "변지", "변풍", "화", "수", "풍", "지", "가시"}) {
    AddAlias(files, "event\\3차트랩_" + kind + "01.rsm", "sample\\trap.rsm");
  }
}

void AddWorlds(SampleFiles& files) {
  for (const village::Land* land : {&village::Village(), &village::Meadow()}) {
    files.Add(land->name + ".rsw", MakeWorld(*land));
  }
}
