#include "sample/figures/creature.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "sample/figures/figure.h"
#include "sample/formats/skeletal_file.h"

namespace art {

using platform::SkeletalMesh;

namespace {

constexpr Color kDown = 0xFF6FB7AE, kDownDark = 0xFF4B8F8F, kBreast = 0xFFFFF2D8, kBlush = 0xFFFF9D8F;
constexpr Color kAcorn = 0xFFB07843, kAcornDark = 0xFF7C4D2A, kBeak = 0xFFF7A83B, kBeakDark = 0xFFD97E22;

// The picture: the body's skin above, the small parts below it.
constexpr int kSkinSize = 256, kCell = 64;
constexpr Patch CellOf(int index) {  // a pixel inside the edge, so that neighbours don't shine through
  const float cell = static_cast<float>(kCell), size = static_cast<float>(kSkinSize),
              left = cell * static_cast<float>(index);
  return {(left + 1) / size, (size / 2 + 1) / size, (left + cell - 1) / size, (size / 2 + cell - 1) / size};
}
constexpr Patch kSkin{0, 0, 1, 0.5f}, kEye = CellOf(0), kWing = CellOf(1), kHat = CellOf(2), kHorn = CellOf(3);
constexpr Patch kTail{kWing.left, kWing.top, kWing.right, 0.7f};  // without the tips

Canvas PaintBody() {
  Canvas body(256, 128, Linear({0, 0}, Shade(kDown, 0.15f), {0, 128}, kDownDark));
  // Rows of down, each a little lighter at its tips.
  for (int row = 0; row < 12; ++row) {
    for (int i = -1; i < 17; ++i) {
      const float x = static_cast<float>(i * 16 + row % 2 * 8), y = static_cast<float>(14 + row * 10);
      body.Stroke(Curve({{x, y}, {x + 8, y + 6}, {x + 16, y}}, 1), Fade(kWhite, 0.18f), 1.2f);
    }
  }
  const Shape belly = Ellipse(128, 92, 36, 26);
  body.Fill(belly, kBreast, 3);
  for (int row = 0; row < 4; ++row) {
    for (int i = -2 + row % 2; i <= 2; i += 2) {
      const float x = static_cast<float>(128 + i * 8), y = static_cast<float>(80 + row * 8);
      body.Fill(Curve({{x - 3, y}, {x, y + 3}, {x + 3, y}}, 1.4f), 0xFFE4C796);
    }
  }
  // A face of two soft discs, and cheeks that blush.
  body.Fill(Melt(Circle(110, 48, 18), Circle(146, 48, 18), 8), kBreast, 2);
  body.Fill(Circle(96, 60, 6), Fade(kBlush, 0.75f), 5).Fill(Circle(160, 60, 6), Fade(kBlush, 0.75f), 5);
  return body;
}

Canvas PaintEye() {
  Canvas eye(kCell, kCell, 0xFF2B2233);
  eye.Fill(Circle(32, 32, 25), Radial({32, 40}, 26, 0xFF7A4A2B, 0xFF33202B), 2);
  eye.Fill(Circle(32, 33, 15), 0xFF1A1420, 2);
  eye.Fill(Circle(24, 22, 8), kWhite, 1.5f).Fill(Circle(41, 43, 3.5f), Fade(kWhite, 0.8f), 1.5f);
  return eye;
}

Canvas PaintWing() {
  Canvas wing(kCell, kCell, Linear({0, 0}, kDown, {0, kCell}, kDownDark));
  for (int i = 0; i < 8; ++i) {
    const float x = static_cast<float>(i * 8 + 4);
    wing.Fill(Line({x, 26}, {x, 64}, 1.6f), Fade(kDownDark, 0.8f)).Fill(Ellipse(x, 62, 3.4f, 5), Fade(kBreast, 0.8f));
  }
  return wing;
}

Canvas PaintHat() {
  Canvas hat(kCell, kCell, Linear({0, 0}, kAcorn, {0, kCell}, kAcornDark));
  for (int row = 0; row < 9; ++row) {
    for (int i = 0; i <= 8; ++i) {
      const float x = static_cast<float>(i * 8 - row % 2 * 4), y = static_cast<float>(row * 8);
      hat.Stroke(Ellipse(x, y, 4, 5), Fade(kAcornDark, 0.8f), 1).Fill(Circle(x - 1, y - 1, 1.5f), Fade(kBreast, 0.35f));
    }
  }
  return hat;
}

Canvas PaintSkin() {
  Canvas picture(kSkinSize, kSkinSize, kAcornDark);
  picture.Draw(PaintBody(), 0, 0);
  picture.Draw(PaintEye(), 0, 128).Draw(PaintWing(), kCell, 128).Draw(PaintHat(), 2 * kCell, 128);
  picture.Draw(Canvas(kCell, kCell, Linear({0, 0}, kBeak, {0, kCell}, kBeakDark)), 3 * kCell, 128);
  return picture;
}

enum Bone { kRoot, kBody, kHead, kHatBone, kLeftEye, kRightEye, kLeftWing, kRightWing, kLeftFoot, kRightFoot };

Figure MakeOwlet() {
  Figure owlet(PaintSkin(), "hootling");
  owlet.AddBone("root", -1, {});
  owlet.AddBone("body", kRoot, {0, 0.6f, 0});
  owlet.AddBone("head", kBody, {0, 3.6f, 0});
  owlet.AddBone("hat", kHead, {0, 6.1f, -0.2f});
  for (const float side : {1.0f, -1.0f})
    owlet.AddBone(side > 0 ? "eye_l" : "eye_r", kHead, {side * 1.02f, 4.45f, 2.1f});
  for (const float side : {1.0f, -1.0f}) owlet.AddBone(side > 0 ? "wing_l" : "wing_r", kBody, {side * 2.4f, 4, 0});
  for (const float side : {1.0f, -1.0f})
    owlet.AddBone(side > 0 ? "foot_l" : "foot_r", kRoot, {side * 1.1f, 0.4f, 0.4f});

  // The round body bends softly between its two bones.
  const auto pull = [](const Vec3& place) {
    const float t = std::clamp((place.y - 2.6f) / 2.2f, 0.0f, 1.0f), head = t * t * (3 - 2 * t);
    return SkeletalMesh::Weights{{kBody, kHead}, {1 - head, head}};
  };
  const int skin = owlet.AddSkin("owlet");
  const Surface egg = Lathe({}, [](float v) {
    const float down = v * std::numbers::pi_v<float>;
    return Vec2{std::pow(std::abs(std::sin(down)), 0.85f) * (2.45f + 0.45f * v), 3.55f + 3.05f * std::cos(down)};
  });
  owlet.AddSurface(skin, egg, 28, 18, kSkin, pull);
  owlet.AddSurface(skin, Ball({0, 1.6f, -2.6f}, {0.8f, 0.45f, 1.1f}, {-35, 0, 0}), 12, 8, kTail, kBody);
  owlet.AddSurface(skin, Ball({0, 3.85f, 2.75f}, {0.36f, 0.42f, 0.62f}, {25, 0, 0}), 10, 8, kHorn, kHead);
  for (const int side : {1, -1}) {
    const auto x = static_cast<float>(side);
    owlet.AddSurface(skin, Ball({x * 2.75f, 2.75f, 0.1f}, {0.42f, 1.55f, 1.05f}, {0, 0, x * 14}), 14, 10, kWing,
                     side > 0 ? kLeftWing : kRightWing);
    for (const float toe : {-1.0f, 0.0f, 1.0f}) {
      owlet.AddSurface(
          skin,
          Ball({x * 1.1f + toe * 0.36f, 0.28f, 1.15f - std::abs(toe) * 0.2f}, {0.27f, 0.28f, 0.8f}, {0, toe * 18, 0}),
          8, 6, kHorn, side > 0 ? kLeftFoot : kRightFoot);
    }
    const int eye = owlet.AddRigid(side > 0 ? "eye_l" : "eye_r", side > 0 ? kLeftEye : kRightEye);
    // Seen from the front, the eye's picture lies flat on the ball.
    owlet.AddSurface(
        eye,
        [x](float u, float v) {
          const float across = (u * 2 - 1), down = (v * 2 - 1), away = std::max(std::abs(across), std::abs(down));
          const float round = away > 0 ? away / std::hypot(across, down) : 0;
          const float px = across * round, py = down * round;
          return Vec3{x * 1.02f + px * 0.8f, 4.45f - py * 0.88f,
                      2.02f + 0.5f * std::sqrt(std::max(0.0f, 1 - px * px - py * py)) - x * px * 0.25f};
        },
        10, 10, kEye);
  }
  const int hat = owlet.AddRigid("hat", kHatBone);
  owlet.AddSurface(hat,
                   Lathe({0, 5.55f, -0.1f},
                         [](float v) {
                           constexpr Vec2 kProfile[] = {{0, 2.6f},    {0.16f, 2.55f}, {0.2f, 1.75f},
                                                        {0.9f, 1.6f}, {1.7f, 1.1f},   {2.2f, 0.35f},
                                                        {2.3f, 0},    {2.05f, -0.1f}, {1.2f, 0.2f}};
                           const float place = v * 8;
                           const int i = std::min(static_cast<int>(place), 7);
                           const float t = place - static_cast<float>(i);
                           return Vec2{kProfile[i].x + (kProfile[i + 1].x - kProfile[i].x) * t,
                                       kProfile[i].y + (kProfile[i + 1].y - kProfile[i].y) * t};
                         }),
                   20, 16, kHat);
  return owlet;
}

float Wave(float moment, float times = 1) { return std::sin(moment * times * 2 * std::numbers::pi_v<float>); }

// From 0 up to 1 and back, between two moments.
float Bump(float moment, float from, float to) {
  return moment <= from || moment >= to ? 0 : std::sin((moment - from) / (to - from) * std::numbers::pi_v<float>);
}

float Ease(float moment, float from, float to) {
  const float t = std::clamp((moment - from) / (to - from), 0.0f, 1.0f);
  return t * t * (3 - 2 * t);
}

// Squeezes a bone and lets it bulge, so that nothing is lost.
void Squash(platform::BonePlace& bone, float by) { bone.scale = {1 + by * 0.5f, 1 - by, 1 + by * 0.5f}; }

void Blink(Figure::Bones& bones, float closed) {
  for (const int eye : {kLeftEye, kRightEye}) bones[eye].scale.y = 1 - 0.92f * closed;
}

void Flap(Figure::Bones& bones, float degrees) {
  bones[kLeftWing].rotation = Turned(0, 0, degrees);
  bones[kRightWing].rotation = Turned(0, 0, -degrees);
}

// Breathes, looks about and blinks.
void Stand(float moment, Figure::Bones& bones) {
  Squash(bones[kBody], 0.025f * Wave(moment, 2));
  const float look = Ease(moment, 0.3f, 0.4f) - Ease(moment, 0.55f, 0.65f) * 2 + Ease(moment, 0.8f, 0.9f);
  bones[kHead].rotation = Turned(2 * Wave(moment, 2), look * 16, look * 7);
  Flap(bones, 4 + 3 * Wave(moment, 2));
  Blink(bones, std::max(Bump(moment, 0.1f, 0.16f), Bump(moment, 0.68f, 0.74f)));
}

// Hops from foot to foot with its wings out.
void Waddle(float moment, Figure::Bones& bones) {
  const float side = Wave(moment), hop = std::abs(side);
  bones[kRoot].position.y += hop * 0.7f;
  bones[kBody].rotation = Turned(6, 0, side * -9);
  Squash(bones[kBody], 0.09f - 0.15f * hop);
  bones[kHead].rotation = Turned(-4, 0, side * 6);
  bones[kLeftFoot].rotation = Turned(std::max(0.0f, side) * 40, 0, 0);
  bones[kRightFoot].rotation = Turned(std::max(0.0f, -side) * 40, 0, 0);
  bones[kLeftFoot].position.z += side * 0.5f;
  bones[kRightFoot].position.z -= side * 0.5f;
  bones[kHatBone].position.y += 0.25f * hop;
  Flap(bones, 28 + 22 * Wave(moment, 2));
}

// Draws back, then pecks with its whole weight.
void Attack(float moment, Figure::Bones& bones) {
  const float back = Bump(moment, 0, 0.45f), peck = Bump(moment, 0.35f, 0.8f);
  bones[kBody].rotation = Turned(peck * 34 - back * 18, 0, 0);
  bones[kHead].rotation = Turned(peck * 26 - back * 12, 0, 0);
  bones[kRoot].position.z += peck * 1.6f - back * 0.5f;
  bones[kRoot].position.y += peck * 0.5f;
  Squash(bones[kBody], back * 0.12f - peck * 0.08f);
  bones[kHatBone].rotation = Turned(peck * -14, 0, 0);
  Flap(bones, 6 + back * 30 + peck * 75);
}

// Topples on its back; the hat rolls off and the feet twitch once.
void Die(float moment, Figure::Bones& bones) {
  const float fall = Ease(moment, 0.1f, 0.5f);
  bones[kRoot].rotation = Turned(fall * -84, 0, 0);
  bones[kRoot].position.y += fall * 2.3f + Bump(moment, 0.5f, 0.62f) * 0.5f;
  bones[kHatBone].position =
      bones[kHatBone].position + Vec3{fall * 1.6f, fall * 0.9f, Ease(moment, 0.3f, 0.65f) * -1.6f};
  bones[kHatBone].rotation = Turned(fall * 20, 0, fall * -50);
  bones[kLeftFoot].rotation = Turned(fall * 25 + Bump(moment, 0.62f, 0.72f) * 40, 0, 0);
  bones[kRightFoot].rotation = Turned(fall * 15 + Bump(moment, 0.7f, 0.8f) * 40, 0, 0);
  Flap(bones, fall * 70);
  Blink(bones, Ease(moment, 0.45f, 0.55f));
}

// Shut eyes, a squeeze and a hop backwards.
void Flinch(float moment, Figure::Bones& bones) {
  const float hurt = Bump(moment, 0, 0.9f);
  Squash(bones[kBody], hurt * 0.22f);
  bones[kBody].rotation = Turned(hurt * -14, 0, 0);
  bones[kRoot].position.z -= hurt * 0.8f;
  bones[kHatBone].position.y += Bump(moment, 0.1f, 0.8f) * 1.1f;
  Flap(bones, hurt * 60);
  Blink(bones, Bump(moment, 0, 0.95f));
}

}  // namespace

void AddCreature(SampleFiles& files) {
  const Figure owlet = MakeOwlet();
  // Actors play their models twice as fast.
  const struct {
    const char *name, *path;
    float seconds;
    void (*bend)(float, Figure::Bones&);
  } animations[] = {
      {"stand", "model\\3dmob\\hootling_7.gr2", 8, Stand},
      {"move", "model\\3dmob_bone\\7_move.gr2", 1.5f, Waddle},
      {"attack", "model\\3dmob_bone\\7_attack.gr2", 1.5f, Attack},
      {"dead", "model\\3dmob_bone\\7_dead.gr2", 3, Die},
      {"damage", "model\\3dmob_bone\\7_damage.gr2", 1, Flinch},
  };
  for (const auto& [name, path, seconds, bend] : animations) {
    // The first lies in the model's own file, the others bring only the bones.
    platform::SkeletalModel model = owlet.GetModel();
    if (bend != Stand) {
      model.meshes.clear();
      model.textures.clear();
    }
    model.animations.push_back(owlet.Animate(name, seconds, bend));
    files.Add(path, MakeSkeletalFile(model));
  }
}

}  // namespace art
