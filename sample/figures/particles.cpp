#include "sample/figures/particles.h"

#include <algorithm>
#include <cmath>

#include "base/text.h"
#include "sample/figures/doll_files.h"
#include "sample/formats/effect_file.h"
#include "sample/formats/picture_file.h"
#include "sample/ui/icons.h"

namespace art {
namespace {

// Pictures are 64 pixels square, around this point.
constexpr Vec2 kMiddle{32, 32};

void AddParticlePicture(SampleFiles& files, const std::string& name, const Canvas& picture) {
  files.archived.emplace("texture\\" + name, name.ends_with(".tga") ? WriteTga(picture) : WriteBmp(picture));
}

Canvas OnBlack(const Canvas& light) { return Canvas(64, 64, kBlack).Draw(light, 0, 0); }

Canvas PaintGlow(Color color) {
  return Canvas(64, 64)
      .Fill(Circle(32, 32, 31), Radial(kMiddle, 31, Fade(color, 0.8f), Fade(color, 0)))
      .Fill(Circle(32, 32, 9), Shade(color, 0.7f), 10);
}

Canvas PaintSparkle(Color color, int tips) {
  return PaintGlow(Fade(color, 0.5f)).Fill(Star(32, 32, 30, 6, tips), color, 2);
}

Canvas PaintHalo(Color color) {
  return Canvas(64, 64)
      .Fill(Circle(32, 32, 25).Outline(5), color, 7)
      .Stroke(Circle(32, 32, 25), Shade(color, 0.7f), 1.5f);
}

Canvas PaintOrb(Color color) {
  return Canvas(64, 64).Relief(Circle(32, 32, 24), color, 20).Fill(Circle(25, 24, 5), Shade(color, 0.8f), 6);
}

Canvas PaintPuff(Color color, int seed) {
  return Canvas(64, 64, [=](float x, float y) {
    const float inside = std::clamp(1 - std::hypot(x - 32, y - 32) / 31, 0.f, 1.f);
    return Fade(color, std::min(inside * (0.3f + 1.8f * Clouds(x, y, 64, 16, seed)), 1.f));
  });
}

// For bands, whose lower edge stands on the ground.
Canvas PaintCurtain(int seed) {
  return Canvas(64, 64,
                [=](float x, float y) { return Fade(kWhite, y / 64 * (0.4f + 0.6f * Clouds(x, 0, 64, 8, seed))); });
}

Canvas PaintBlossom() {
  Canvas blossom(64, 64);
  for (int i = 0; i < 5; ++i) blossom.Fill(Ellipse(32, 17, 9, 14).Turned(72.f * i, kMiddle), 0xFFFFB4CC);
  return blossom.Fill(Circle(32, 32, 6), 0xFFFFF0B0);
}

void AddParticlePictures(SampleFiles& files) {
  const auto add = [&](const std::string& name, const Canvas& picture) {
    AddParticlePicture(files, "effect\\" + name, picture);
  };
  AddParticlePicture(files, "smoke2.bmp", OnBlack(PaintPuff(0xFF282828, 1)));
  add("firefly.bmp", OnBlack(PaintGlow(kWhite)));
  add("whitelight.tga", PaintGlow(kWhite));
  add("cir0002.tga", PaintGlow(kWhite));
  add("freezing_circle.bmp", OnBlack(PaintHalo(0xFFA0D8FF)));
  add("cherry_circle.bmp", OnBlack(PaintBlossom()));
  add("pikapika2.bmp", OnBlack(PaintSparkle(0xFF90B0FF, 8)));
  add("emp shock.tga", PaintHalo(kWhite));
  add("fog1.tga", PaintPuff(0x60E0E4EC, 3));
  add("cloud11.tga", PaintPuff(kWhite, 4));
  add("WaterOrb.bmp", PaintOrb(0xFF3A8CE8));
  add("StoneOrb.bmp", PaintOrb(0xFF8A6A3C));
  add("FireOrb.bmp", PaintOrb(0xFFE8542A));
  add("LightningOrb.bmp", PaintOrb(0xFFB8A828));
  add("coin_a.bmp", DrawIcon(*FindIcon("coin"), 32));
  add("makibishi.bmp", Canvas(64, 64).Relief(Star(32, 36, 26, 6, 3), 0xFF8890A0, 4));
  add("SquareRange.tga", Canvas(64, 64, 0x70FFFFFF).Stroke(Block(2, 2, 60, 60), kWhite, 3));
  add("번개3.bmp",
      Canvas(64, 64, kBlack).Fill(Curve({{30, 4}, {40, 20}, {24, 30}, {38, 46}, {30, 62}}, 2, 6), kWhite, 5));
  for (int frame = 0; frame < 27; ++frame) {
    Canvas bubbles(64, 64);
    for (int i = 0; i < 8; ++i) {
      const float risen = static_cast<float>((frame + i * 10) % 27) / 27;
      bubbles.Fill(Ellipse(4 + 8.f * i, 62 - 58 * risen, 1.5f, 3), Fade(kWhite, 1 - risen), 2);
    }
    add(FormatToString("W_bubble%02d.tga", frame + 1), bubbles.Draw(PaintCurtain(5), 0, 0, 0.4f));
  }
}

void AddFallingStar(SampleFiles& files) {
  SpriteFile sprite;
  ActionFile actions;
  CActAction& action = actions.actions.emplace_back();
  for (int i = 0; i < 6; ++i) {
    sprite.trueColor.push_back(Canvas(64, 64).Relief(Star(32, 32, 14, 6, 5).Turned(12.f * i, kMiddle), 0xFFFFC93C, 3));
    action.push_back({.layers = {{.y = -96, .image = i, .imageType = 1}}, .event = -1, .attachPoints = {}});
  }
  AddSprite(files, "이팩트\\m_ef03", sprite, actions);
}

enum Emblem { kSparkEmblem, kHaloEmblem, kCrossEmblem, kSlashEmblem, kMoonEmblem };

struct EmblemAnimation {
  const char* name;
  Emblem emblem;
  Color color;
  bool stays = false;
};
constexpr EmblemAnimation kEmblemAnimations[] = {
    {"술식전개2", kHaloEmblem, 0xFF3A8CE8},      {"술식전개3", kHaloEmblem, 0xFFE8542A},
    {"술식전개4", kHaloEmblem, 0xFFE8D848},      {"술식전개5", kHaloEmblem, 0xFFB08848},
    {"술식해방", kSparkEmblem, 0xFFE0C0FF},      {"jyumonjikiri", kCrossEmblem, 0xFFE0F0FF},
    {"setsudan", kSlashEmblem, 0xFFE0F0FF},      {"red_cross", kCrossEmblem, 0xFFFF3030, true},
    {"ez_cure", kCrossEmblem, 0xFF80FFB0},       {"허무의그림자", kHaloEmblem, 0xFF7040B0},
    {"불길한붉은달빛", kMoonEmblem, 0xFFFF4030}, {"초승달2", kMoonEmblem, 0xFFFFF0A0},
    {"흐린달빛환상2", kMoonEmblem, 0xFF90A0D0},
};

// An emblem that grows and fades in 32 frames, or grows and stays.
void AddParticleAnimations(SampleFiles& files) {
  const Shape slash = Ellipse(32, 32, 3, 30).Turned(45, kMiddle);
  const Canvas emblems[] = {
      PaintSparkle(kWhite, 6), PaintHalo(kWhite), Canvas(64, 64).Fill(slash + slash.Mirrored(32), kWhite, 3),
      Canvas(64, 64).Fill(slash, kWhite, 3), Canvas(64, 64).Fill(Circle(32, 32, 26) - Circle(42, 26, 22), kWhite, 3)};
  const auto getPicture = [](int emblem) { return FormatToString("emblem%d.tga", emblem); };
  for (int i = 0; i < std::ssize(emblems); ++i) AddParticlePicture(files, "effect\\" + getPicture(i), emblems[i]);

  const auto makeSquare = [](float r) { return StrKeyState{.cornerX = {-r, r, r, -r}, .cornerY = {-r, -r, r, r}}; };
  for (const auto& [name, emblem, color, stays] : kEmblemAnimations) {
    StrKeyState first = makeSquare(16), step = makeSquare(stays ? 0.5f : 1.2f);
    first.x = 320;
    first.y = 270;
    first.destBlend = 2;
    first.red = color >> 16 & 0xFF;
    first.green = color >> 8 & 0xFF;
    first.blue = color & 0xFF;
    step.uWidth = step.vHeight = step.red = step.green = step.blue = 0;
    step.alpha = stays ? 0 : -7.9f;
    const EffectLayer layer{{getPicture(emblem)}, {{0, 0, first}, {0, 1, step}, {32, 1, step}}};
    files.archived.emplace(FormatToString("texture\\effect\\%s.str", name), WriteEffect({{}, layer}));
  }
}

}  // namespace

void AddParticles(SampleFiles& files) {
  AddParticlePictures(files);
  AddFallingStar(files);
  AddParticleAnimations(files);
}

}  // namespace art
