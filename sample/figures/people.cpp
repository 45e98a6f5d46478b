#include "sample/figures/people.h"

#include <array>
#include <cmath>
#include <string>

#include "sample/figures/doll_files.h"
#include "sample/figures/heads.h"
#include "sample/figures/person.h"
#include "sample/formats/imf_file.h"

namespace art {
namespace {

constexpr const char* kSexes[] = {"여", "남"};

struct Job {
  const char* name;
  Clothes women, men;
  Color extra;
};

// clang-format off
const Job kJobs[] = {
    {"초보자", {0xFFE8D6B0, 0xFFB5654A, 0xFF8A5A3A, Clothes::Skirt}, {0xFFE8D6B0, 0xFF6F7F9C, 0xFF8A5A3A}, 0xFFC8574A},
    {"검사", {0xFF8C3B4A, 0xFFD8CDB8, 0xFF5F4638, Clothes::Skirt, true}, {0xFF8C3B4A, 0xFF58607A, 0xFF5F4638, Clothes::Shorts, true}, 0xFF8C3B4A},
    {"마법사", {0xFF5A4A98, 0xFFE6BE58, 0xFF4A3A58, Clothes::Skirt, false, true}, {0xFF5A4A98, 0xFFE6BE58, 0xFF4A3A58, Clothes::Gown}, 0xFF3F3478},
    {"궁수", {0xFF5E9A56, 0xFFE9DDB6, 0xFF7A5230, Clothes::Skirt, false, true}, {0xFF5E9A56, 0xFF8A7350, 0xFF7A5230, Clothes::Shorts, false, true}, 0xFF3E7452},
    {"성직자", {0xFFF0EBDD, 0xFF4F86B8, 0xFF8A6A48, Clothes::Gown}, {0xFFF0EBDD, 0xFF4F86B8, 0xFF8A6A48, Clothes::Gown}, 0xFF4F86B8},
    {"상인", {0xFFD89A3C, 0xFF8A4F34, 0xFF6E4A30, Clothes::Skirt, false, false, true}, {0xFFD89A3C, 0xFF6A5644, 0xFF6E4A30, Clothes::Shorts, false, false, true}, 0xFFB85A3A},
    {"도둑", {0xFF54506A, 0xFF3E6E74, 0xFF4A3E40, Clothes::Skirt, false, false, false, true}, {0xFF54506A, 0xFF3E4658, 0xFF4A3E40, Clothes::Shorts, false, false, false, true}, 0xFFC04848},
};
// clang-format on

constexpr Color kHairDyes[] = {0xFFE9B44C, 0xFF8660B8, 0xFF9A5630, 0xFF5FA05A,
                               0xFF4878C8, 0xFFE8E4EC, 0xFF4A4458, 0xFFC4472F};
constexpr Color kClothDyes[] = {0xFF7FB0D8, 0xFFD88A8A, 0xFF8FBF7F, 0xFFB79BD8, 0xFFE8C25A, 0xFF6C6F80};

ColorTable MakeBodyColors(const Clothes& clothes, Color extra) {
  return MakeRows({{Row::Skin, kSkinColor},
                   {Row::Cloth, clothes.cloth},
                   {Row::Trim, clothes.trim},
                   {Row::Leather, clothes.leather},
                   {Row::Metal, 0xFFAEB8CC},
                   {Row::Light, 0xFFF4F0E6},
                   {Row::Extra, extra}});
}

ColorTable MakeHeadColors(Color hair, Color skin = kSkinColor) {
  return MakeRows({{Row::Skin, skin},
                   {Row::Hair, hair},
                   {Row::Dark, 0xFF3A2A3C},
                   {Row::Light, 0xFFFFFFFF},
                   {Row::Extra, 0xFFE0566A},
                   {Row::Blush, 0xFFF0A08C}});
}

ActAttachPoint ToPoint(const Vec3& place, int direction) {
  const Vec3 view = ToView(place, DrawnDirection(direction));
  const int x = static_cast<int>(std::lround(view.x));
  return {IsMirrored(direction) ? -x : x, -static_cast<int>(std::lround(view.y)), 0};
}

void AddBody(SampleFiles& files, const std::string& name, const Clothes& clothes, Color extra, bool isMale) {
  DollSprite sprite(MakeBodyColors(clothes, extra));
  ActionFile actions;
  for (const Act& act : GetPlayerActs()) {
    std::vector<Joint> necks;
    std::vector<Views> pictures;
    for (const Pose& pose : act.poses) {
      const Body body = MakeBody(pose, clothes, isMale);
      necks.push_back(body.neck);
      pictures.push_back(sprite.Add(body.doll));
    }
    for (int direction = 0; direction < 8; ++direction) {
      CActAction& action = actions.actions.emplace_back();
      for (int frame = 0; frame < act.FrameCount(); ++frame) {
        const int pose = act.PoseAt(frame);
        action.push_back(sprite.Show(pictures[pose], direction));
        action.back().attachPoints = {ToPoint(necks[pose].place, direction)};
      }
      actions.delays.push_back(act.delay);
    }
  }
  AddSprite(files, name, sprite, actions);
}

void AddHead(SampleFiles& files, const std::string& name, const ColorTable& colors, int number, bool isMale) {
  DollSprite sprite(colors);
  HeadViews views;
  for (int i = 0; i < static_cast<int>(views.size()); ++i) {
    const auto mood = static_cast<HeadMood>(i);
    // The head is drawn over the body: long hair leaves room for the shoulders that stand before it.
    Doll chest(GetNeck(mood));
    chest.Limb(Row::Skin, {0, 1, 0}, {0, -3, 0}, 2.8f, 2.8f).Ball(Row::Cloth, {0, -8.5f, 0}, {8.5f, 8.5f, 4});
    views[i] = sprite.Add(MakeHead(number, isMale, GetNeck(mood), mood != HeadMood::Awake).Hide(chest));
  }
  constexpr int kLayer = 1;  // the game shows the second layer of heads
  AddSprite(files, name, sprite, MakeHeadActions(sprite, views, kLayer));
}

// It hangs from the neck, and only what the body leaves free of it is drawn.
void AddCape(SampleFiles& files, bool isMale) {
  DollSprite sprite(MakeRows({{Row::Cloth, 0xFF3F8A8A}, {Row::Trim, 0xFFE6BE58}}));
  ActionFile actions;
  for (const Act& act : GetPlayerActs()) {
    std::vector<Views> pictures;
    for (const Pose& pose : act.poses) {
      const Body body = MakeBody(pose, {}, isMale);
      Doll cape(body.neck);
      constexpr int kRows = 12;
      for (int i = 0; i <= kRows; ++i) {
        const float t = static_cast<float>(i) / kRows;
        cape.Ball(i == kRows ? Row::Trim : Row::Cloth, {0, -2.5f - (pose.isSeated ? 19 : 24) * t, -5 - 4.5f * t},
                  {7.4f + 3.4f * t, 3.2f, 2.4f});
      }
      pictures.push_back(sprite.Add(cape.Hide(body.doll)));
    }
    for (int direction = 0; direction < 8; ++direction) {
      CActAction& action = actions.actions.emplace_back();
      for (int frame = 0; frame < act.FrameCount(); ++frame)
        action.push_back(sprite.Show(pictures[act.PoseAt(frame)], direction));
      actions.delays.push_back(act.delay);
    }
  }
  const std::string sex = kSexes[isMale];
  for (const Job& job : kJobs)
    AddSprite(files, "로브\\여행망토\\" + sex + "\\" + job.name + "_" + sex, sprite, actions);
}

// The body lies below the head, always.
Bytes MakeLayers() {
  std::vector<std::vector<std::vector<LayerFrame>>> layers(2);
  for (int layer = 0; layer < 2; ++layer) {
    for (const Act& act : GetPlayerActs()) {
      layers[layer].insert(layers[layer].end(), 8, std::vector<LayerFrame>(act.FrameCount(), {1 - layer, 0, 0}));
    }
  }
  return WriteImf(layers);
}

}  // namespace

void AddPeople(SampleFiles& files) {
  const Bytes layers = MakeLayers();
  AddHead(files, "이팩트\\orcface", MakeHeadColors(0xFF4A4458, 0xFF86B45A), 3, true);
  for (const bool isMale : {false, true}) {
    const std::string sex = kSexes[isMale];
    for (const Job& job : kJobs) {
      const Clothes& clothes = isMale ? job.men : job.women;
      AddBody(files, "인간족\\몸통\\" + sex + "\\" + job.name + "_" + sex, clothes, job.extra, isMale);
      files.Add("imf\\" + std::string(job.name) + "_" + sex + ".imf", layers);
      const std::string palette = "palette\\몸\\" + std::string(job.name) + "_" + sex + "_";
      files.Add(palette + "0.pal", WritePalette(MakeBodyColors(clothes, job.extra)));
      for (int i = 0; i < static_cast<int>(std::size(kClothDyes)); ++i) {
        Clothes dyed = clothes;
        dyed.cloth = kClothDyes[i];
        files.Add(palette + std::to_string(i + 1) + ".pal", WritePalette(MakeBodyColors(dyed, job.extra)));
      }
    }
    AddCape(files, isMale);
    for (int number = 1; number <= kHeadCount; ++number) {
      AddHead(files, "인간족\\머리통\\" + sex + "\\" + std::to_string(number) + "_" + sex,
              MakeHeadColors(GetHairColor(number, isMale)), number, isMale);
      for (int i = 0; i < static_cast<int>(std::size(kHairDyes)); ++i) {
        files.Add("palette\\머리\\머리" + std::to_string(number) + "_" + sex + "_" + std::to_string(i + 1) + ".pal",
                  WritePalette(MakeHeadColors(kHairDyes[i])));
      }
    }
  }
}

}  // namespace art
