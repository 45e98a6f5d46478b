#include "sample/figures/signs.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <string_view>

#include "sample/figures/doll_files.h"
#include "sample/formats/picture_file.h"
#include "sample/ui/icons.h"

namespace art {
namespace {

constexpr Color kSignInk = 0xFF33283F, kSignGold = 0xFFFFC93C, kSignRed = 0xFFE8484F, kBlue = 0xFF5AA8E8;

// Writing is shown up to five times its size, so it is painted finer than other sprites.
constexpr int kWritingFineness = 3;
constexpr float kWritingScale = 1.0f / kWritingFineness;

// Bright letters in a dark rim, so that they can be read over any ground, and tinted.
Canvas Write(std::string_view text, Color top, Color bottom) {
  constexpr int kUnit = 2 * kWritingFineness;  // halved at the end, which smooths the edges
  const int width = (static_cast<int>(text.size()) * 7 + 5) * kUnit, height = 16 * kUnit;
  Canvas letters(width, height);
  letters.TextCentered(0, width, 0, text, kWhite, 13 * kUnit, true);
  // Blurred and made solid again, the letters grow by about the radius.
  const auto grow = [&](int radius, const Paint& paint) {
    const Canvas blurred = Canvas(letters).Blur(radius);
    return Canvas(width, height, [&](float x, float y) {
      const auto cover = static_cast<float>(blurred.Get(static_cast<int>(x), static_cast<int>(y)) >> 24);
      return Fade(paint(x, y), std::min(cover / 24, 1.0f));
    });
  };
  return grow(kUnit + 1, kSignInk)
      .Draw(grow(1, Linear({0, 0}, top, {0, static_cast<float>(height)}, bottom)), 0, 0)
      .Resized(width / 2, height / 2);
}

CActMotion Show(int image, float scale = 1, int y = 0) {
  CActMotion motion;
  CActLayer& layer = motion.layers.emplace_back();
  layer.image = image;
  layer.imageType = 1;
  layer.scaleX = layer.scaleY = scale;
  layer.y = y;
  motion.event = -1;
  return motion;
}

void AddNumbers(SampleFiles& files) {
  SpriteFile sprite;
  ActionFile actions;
  CActAction& digits = actions.actions.emplace_back();
  for (char digit = '0'; digit <= '9'; ++digit) {
    sprite.trueColor.push_back(Write({&digit, 1}, kWhite, 0xFFE4E4F0));
    digits.push_back(Show(digit - '0', kWritingScale));
  }
  AddSprite(files, "이팩트\\숫자", sprite, actions);
}

Canvas MakeBurst(Color inner, Color outer) {
  Canvas burst(64, 48);
  const Shape star = Star(32, 24, 23, 14, 11);
  return burst.Fill(star, Radial({32, 24}, 24, inner, outer)).Stroke(star, Fade(kWhite, 0.8f), 1.5f);
}

Canvas MakeGuard() {
  Canvas guard(48, 48);
  return guard.Fill(Circle(24, 24, 22), Radial({24, 24}, 22, 0x10FFFFFF, 0xB080D0FF), 2)
      .Stroke(Circle(24, 24, 21), 0xE0FFFFFF, 2);
}

// A missed blow, a shield of light, a great blow, a lucky escape.
void AddWords(SampleFiles& files) {
  SpriteFile sprite;
  sprite.trueColor = {Write("miss", 0xFFFFF0F0, 0xFFFF9A8A), MakeGuard(), MakeBurst(0xFFFFE27A, 0xFFE8543A),
                      Write("lucky", 0xFFFFFFE0, 0xFF9BE07A)};
  ActionFile actions;
  actions.actions = {CActAction(3, Show(0, kWritingScale)), CActAction(3, Show(1)), CActAction(3, Show(2)),
                     CActAction(12, Show(3, kWritingScale))};
  for (int i = 0; i < 3; ++i) actions.actions[1][i] = Show(1, 0.7f + 0.2f * static_cast<float>(i), -20);
  AddSprite(files, "이팩트\\msg", sprite, actions);
  sprite.trueColor[2] = MakeBurst(0xFFC8F0FF, 0xFF3A78D8);
  files.Add("sprite\\이팩트\\bluemsg.spr", WriteSprite(sprite));
}

using Draw = void (*)(Canvas& canvas);

void DrawMark(Canvas& canvas, Color color, bool isQuestion) {
  if (isQuestion) {
    canvas.Fill(Curve({{13, 11}, {16, 7.5f}, {20, 10}, {17.5f, 13.5f}, {16, 16}}, 3.2f), color);
  } else {
    canvas.Fill(Line({16, 8}, {16, 15.5f}, 4.4f, 2.6f), color);
  }
  canvas.Fill(Circle(16, 20.5f, 2), color);
}

const Shape& Heart() {
  static const Shape heart = Blob({{16, 11}, {19.5f, 8}, {23, 11.5f}, {16, 21.5f}, {9, 11.5f}, {12.5f, 8}});
  return heart;
}

enum Eyes { kOpen, kShut, kGlad };
enum Mouth { kSmile, kFrown, kGape };

template <Eyes kEyes, Mouth kMouth, Color kColor = kSignGold>
void DrawFace(Canvas& canvas) {
  canvas.Relief(Circle(16, 14, 9), kColor, 4, 0.3f);
  for (const float x : {12.5f, 19.5f}) {
    const float bend = kEyes == kGlad ? -1.6f : 1.2f;
    canvas.Fill(
        kEyes == kOpen ? Ellipse(x, 11.5f, 1.2f, 1.8f) : Curve({{x - 2, 12}, {x, 12 + bend}, {x + 2, 12}}, 1.3f),
        kSignInk);
  }
  const float corner = kMouth == kSmile ? 16.5f : 19, middle = kMouth == kSmile ? 19 : 16.8f;
  canvas.Fill(
      kMouth == kGape ? Ellipse(16, 18, 2.6f, 2.8f) : Curve({{12.5f, corner}, {16, middle}, {19.5f, corner}}, 1.4f),
      0xFF8A3A2C);
}

void DrawCross(Canvas& canvas) { canvas.Fill(Line({11, 9}, {21, 19}, 3) + Line({21, 9}, {11, 19}, 3), kSignRed); }

// By number, as the script of emotions has them; what nobody has drawn is a thoughtful silence.
struct Mood {
  int action;
  Draw draw;
};
const Mood kMoods[] = {
    {0, [](Canvas& canvas) { DrawMark(canvas, kSignRed, false); }},
    {1, [](Canvas& canvas) { DrawMark(canvas, kBlue, true); }},
    {2,
     [](Canvas& canvas) {
       canvas.Fill(Ellipse(12, 19, 3, 2.3f), 0xFF6FB84E).Fill(Ellipse(20, 17.5f, 3, 2.3f), 0xFF6FB84E);
       canvas.Fill(Line({14.3f, 19}, {14.3f, 9.5f}, 1.7f) + Line({22.3f, 17}, {22.3f, 8}, 1.7f), 0xFF6FB84E);
       canvas.Fill(Line({14.3f, 9.5f}, {22.3f, 8}, 2.8f), 0xFF6FB84E);
     }},
    {3, [](Canvas& canvas) { canvas.Relief(Heart(), 0xFFF0607A, 4); }},
    {4,
     [](Canvas& canvas) {
       canvas.Relief(Blob({{16, 6}, {21, 16}, {16, 21.5f}, {11, 16}}), kBlue, 4).Fill(Circle(14, 16.5f, 1.3f), kWhite);
     }},
    {5,
     [](Canvas& canvas) {
       canvas.Relief(Circle(16, 12, 5.4f), kSignGold, 4).Fill(Block(13.6f, 17, 4.8f, 4, 1), 0xFF8A8AA0);
       for (const float x : {7.5f, 24.5f})
         canvas.Fill(Line({x, 12}, {x + (x < 16 ? 1.5f : -1.5f), 12}, 1.4f), kSignGold);
     }},
    {6,
     [](Canvas& canvas) {
       canvas.Fill(Curve({{8, 12}, {12, 8}, {15, 13}, {11, 17}, {16, 20}, {19, 12}, {23, 9}, {22, 17}}, 1.9f),
                   kSignInk);
     }},
    {7,
     [](Canvas& canvas) {
       for (const float x : {-1.0f, 1.0f}) {
         for (const float y : {-1.0f, 1.0f}) {
           canvas.Fill(
               Curve({{16 + x * 2, 14 + y * 7}, {16 + x * 2.4f, 14 + y * 2.4f}, {16 + x * 7, 14 + y * 2}}, 2.2f),
               kSignRed);
         }
       }
     }},
    {8,
     [](Canvas& canvas) {
       canvas.Relief(Circle(16, 14, 7), kSignGold, 3)
           .Stroke(Circle(16, 14, 4.6f), 0xFFB87F1E)
           .Fill(Line({16, 11.5f}, {16, 16.5f}, 1.8f), 0xFFB87F1E);
     }},
    {11, DrawFace<kGlad, kSmile>},
    {12, DrawFace<kGlad, kGape>},
    {13, DrawFace<kOpen, kGape>},
    {14, DrawFace<kShut, kFrown, 0xFF9CCBF0>},
    {15, DrawFace<kOpen, kFrown, 0xFFF0906A>},
    {16, DrawFace<kShut, kSmile, 0xFFF8B0B8>},
    {17, DrawFace<kShut, kGape>},
    {18, DrawFace<kOpen, kSmile>},
    {19, DrawCross},
    {20,
     [](Canvas& canvas) {
       canvas.Fill(Line({10, 14}, {14, 19}, 3) + Line({14, 19}, {22, 9}, 3), 0xFF6FB84E);
     }},
    {21, [](Canvas& canvas) { canvas.Relief(Star(16, 14.5f, 9, 4.2f, 5), kSignGold, 3); }},
    {58,
     [](Canvas& canvas) {
       canvas.Relief(Block(9.5f, 7.5f, 13, 13, 3), 0xFFFDFDFF, 3).Stroke(Block(9.5f, 7.5f, 13, 13, 3), kSignInk);
       for (const Vec2 dot : {Vec2{13, 11}, {19, 11}, {16, 14}, {13, 17}, {19, 17}})
         canvas.Fill(Circle(dot.x, dot.y, 1.4f), kSignRed);
     }},
    {80, [](Canvas& canvas) { DrawMark(canvas, kSignGold, false); }},
    {81, [](Canvas& canvas) { DrawMark(canvas, kSignGold, true); }},
    {82, [](Canvas& canvas) { DrawMark(canvas, 0xFF6FB84E, false); }},
    {83, [](Canvas& canvas) { DrawMark(canvas, 0xFF6FB84E, true); }},
    {84, [](Canvas& canvas) { DrawMark(canvas, 0xFF9A78C8, false); }},
    {85, [](Canvas& canvas) { DrawMark(canvas, 0xFF9A78C8, true); }},
};
constexpr int kMoodActions = 86;

// The others up to 67 are things to think of.
constexpr std::string_view kThoughts[] = {
    "hand",  "apple",     "bread",      "cake",   "honey", "herb",  "flower", "wreath", "feather", "pine cone",
    "egg",   "acorn cap", "red bottle", "box",    "card",  "book",  "scroll", "sword",  "staff",   "bow",
    "spear", "axe",       "shield",     "mallet", "hat",   "coat",  "boots",  "ring",   "glasses", "scarf",
    "cart",  "call",      "flame",      "snow",   "spark", "cross", "eye",    "wing",   "sleep",   "house",
    "lock",  "speech",    "weight",     "ingot",  "stone", "cape"};

void AddMoods(SampleFiles& files) {
  const auto makeBubble = [](const auto& draw) {
    Canvas bubble(32, 32);
    const Shape shape = Melt(Ellipse(16, 14, 14, 12), Polygon({{12, 23}, {20, 23}, {15, 30}}), 2);
    bubble.Fill(shape, Linear({0, 0}, kWhite, {0, 30}, 0xFFE6EAF6)).Stroke(shape, kSignInk, 1.3f);
    draw(bubble);
    return bubble;
  };
  SpriteFile sprite;
  sprite.trueColor.push_back(makeBubble([](Canvas& canvas) {
    for (const float x : {10.0f, 16.0f, 22.0f}) canvas.Fill(Circle(x, 14.5f, 1.9f), kSignInk);
  }));
  std::array<int, kMoodActions> images{};
  for (const Mood& mood : kMoods) {
    images[mood.action] = static_cast<int>(sprite.trueColor.size());
    sprite.trueColor.push_back(makeBubble(mood.draw));
  }
  for (int action = 10; const std::string_view thing : kThoughts) {
    while (images[action] != 0) ++action;
    images[action] = static_cast<int>(sprite.trueColor.size());
    sprite.trueColor.push_back(makeBubble([=](Canvas& canvas) { canvas.Draw(DrawIcon(*FindIcon(thing), 18), 7, 5); }));
  }
  ActionFile actions;
  for (const int image : images) {
    CActAction& action = actions.actions.emplace_back();
    // It pops up, and stays for a while.
    for (const float scale : {0.45f, 0.9f, 1.15f}) action.push_back(Show(image, scale, -static_cast<int>(14 * scale)));
    action.resize(20, Show(image, 1, -14));
  }
  AddSprite(files, "이팩트\\emotion", sprite, actions);
}

// Eight actions alike, since some marks turn with their owner.
void AddMark(SampleFiles& files, const std::string& name, int frames, void (*draw)(Canvas& canvas, float moment),
             float scale = 1, int y = 0) {
  SpriteFile sprite;
  CActAction action;
  for (int i = 0; i < frames; ++i) {
    draw(sprite.trueColor.emplace_back(48, 48), static_cast<float>(i) / static_cast<float>(frames));
    action.push_back(Show(i, scale, y));
  }
  ActionFile actions;
  actions.actions.assign(8, action);
  AddSprite(files, "이팩트\\" + name, sprite, actions);
}

void AddAilments(SampleFiles& files) {
  constexpr float kRound = 6.2832f;
  AddMark(files, "Status-stun", 8, [](Canvas& canvas, float moment) {
    for (int i = 0; i < 3; ++i) {
      const float angle = (moment / 3 + static_cast<float>(i) / 3) * kRound;
      const Shape star = Star(24 + std::cos(angle) * 14, 26 + std::sin(angle) * 5, 5, 2.3f, 5);
      canvas.Fill(star, kSignGold).Stroke(star, 0xFFB8761E, 0.8f);
    }
  });
  AddMark(files, "Status-sleep", 8, [](Canvas& canvas, float moment) {
    static const Canvas letter = Write("z", kWhite, 0xFFA8C8F8);
    for (int i = 0; i < 3; ++i) {
      const float age = std::fmod(moment + static_cast<float>(i) / 3, 1.0f);
      canvas.DrawTurned(letter, {14 + age * 22, 38 - age * 30}, 0, (0.9f + age) * kWritingScale);
    }
  });
  AddMark(files, "Status-curse", 8, [](Canvas& canvas, float moment) {
    for (int i = 0; i < 5; ++i) {
      const float angle = (moment + static_cast<float>(i) / 5) * kRound;
      canvas.Fill(Circle(24 + std::cos(angle) * 9, 26 + std::sin(angle) * 4, 7), 0x90402060, 6);
    }
    for (const float x : {20.0f, 28.0f}) canvas.Fill(Ellipse(x, 25, 1.8f, 2.4f), kSignRed);
  });
  AddMark(files, "smoke", 8, [](Canvas& canvas, float moment) {
    for (int i = 0; i < 6; ++i) {
      const float angle = static_cast<float>(i) / 6 * kRound, away = 4 + moment * 13;
      canvas.Fill(Circle(24 + std::cos(angle) * away, 28 + std::sin(angle) * away * 0.6f - moment * 6, 7 - moment * 3),
                  Fade(0xFFE8E4DC, 0.85f * (1 - moment)), 4);
    }
  });
  AddMark(files, "mvp", 16, [](Canvas& canvas, float moment) {
    const Shape crown = Polygon({{10, 32}, {7, 16}, {16, 23}, {24, 11}, {32, 23}, {41, 16}, {38, 32}});
    canvas.Relief(crown, kSignGold, 4).Stroke(crown, 0xFFB8761E, 1.2f);
    canvas.Fill(Circle(24, 27, 2.6f), kSignRed).Fill(Star(10 + moment * 28, 22, 6, 1.2f, 4), Fade(kWhite, 0.9f));
  });
  AddMark(files, "shield", 1, [](Canvas& canvas, float) {
    const Shape shield = Blob({{24, 8}, {37, 12}, {34, 30}, {24, 40}, {14, 30}, {11, 12}});
    canvas.Relief(shield, kBlue, 5).Stroke(shield, kWhite, 1.6f);
  });
  AddMark(
      files, "얼음땡", 4,
      [](Canvas& canvas, float moment) {
        const Shape ice = Polygon({{12, 44}, {8, 22}, {18, 6}, {32, 4}, {41, 20}, {37, 44}}).Grown(1);
        canvas.Fill(ice, Linear({8, 4}, 0xC0F0FCFF, {40, 44}, 0x9070B8E8)).Stroke(ice, 0xE0FFFFFF, 1.4f);
        canvas.Fill(Line({18, 12 + moment * 4}, {15, 30 + moment * 4}, 2.4f, 0.6f), 0xD0FFFFFF);
      },
      1.9f, -34);
  AddMark(files, "costumebody", 8, [](Canvas& canvas, float moment) {
    canvas.Fill(Star(24, 24, 9, 3, 4).Turned(moment * 90, {24, 24}), kSignGold);
  });
  AddMark(files, "이팩트", 4, [](Canvas& canvas, float moment) {
    canvas.Fill(Star(24, 24, 12 + moment * 14, 4, 7), Fade(kWhite, 1 - moment));
  });
}

// Arrows point down, as when they fly towards the camera; the game turns them along their flight.
void AddShots(SampleFiles& files) {
  SpriteFile sprite;
  Canvas& arrow = sprite.trueColor.emplace_back(12, 40);
  const Shape feathers = Polygon({{6, 13}, {2, 7}, {2, 2}, {6, 5}, {10, 2}, {10, 7}}),
              tip = Polygon({{6, 39}, {2.5f, 30}, {9.5f, 30}});
  arrow.Fill((Line({6, 5}, {6, 32}, 2) + feathers + tip).Grown(0.9f), kSignInk).Fill(feathers, 0xFFF0E6D2);
  arrow.Fill(Line({6, 5}, {6, 32}, 2), 0xFFC8965A).Fill(tip, 0xFFD3DCE8);
  ActionFile actions;
  actions.actions.assign(8, {Show(0)});
  AddSprite(files, "몬스터\\skel_archer_arrow", sprite, actions);

  // Roots shoot out of the ground and sink back.
  sprite.trueColor.clear();
  CActAction action;
  for (const float height : {0.3f, 0.75f, 1.0f, 0.8f, 0.4f}) {
    action.push_back(Show(static_cast<int>(sprite.trueColor.size()), 1, -24));
    Canvas& roots = sprite.trueColor.emplace_back(56, 60);
    for (const float side : {-1.0f, 1.0f, 0.1f}) {
      const float x = 28 + side * 16, reach = height * (50 - std::abs(side) * 14);
      const Shape root = Curve({{x, 55}, {x + side * 5, 55 - reach / 2}, {x - side * 4, 55 - reach}}, 7, 1.5f);
      roots.Fill(root.Grown(1), kSignInk).Relief(root, 0xFF6FA848, 3);
    }
  }
  actions.actions.assign(8, action);
  AddSprite(files, "몬스터\\mandragora_atk", sprite, actions);
}

Canvas MakeLargeText(std::string_view text, int width, int size, Color color) {
  const int height = size * 3 / 2;
  Canvas large(width * 2, height * 2);
  for (int i = 0; i < 25; ++i)
    large.TextCentered(i % 5 * 2 - 4, width * 2 + i % 5 * 2 - 4, size / 3 + i / 5 * 2 - 4, text, kSignInk, size * 2,
                       true);
  return large.TextCentered(0, width * 2, size / 3, text, color, size * 2, true).Resized(width, height);
}

// An action a glyph: the digits, then what parts them.
void AddFont(SampleFiles& files, const std::string& name, std::string_view glyphs, int size, Color color) {
  SpriteFile sprite;
  ActionFile actions;
  for (const char& glyph : glyphs) {
    actions.actions.push_back({Show(static_cast<int>(sprite.trueColor.size()))});
    sprite.trueColor.push_back(MakeLargeText({&glyph, 1}, size, size, color));
  }
  AddSprite(files, "이팩트\\" + name, sprite, actions);
}

void AddScores(SampleFiles& files) {
  AddFont(files, "RankFont", "0123456789/", 40, kSignGold);
  AddFont(files, "TimeFont", "0123456789:", 52, kWhite);
  SpriteFile sprite;
  sprite.trueColor = {MakeLargeText("No. 1", 160, 52, kSignGold)};
  ActionFile actions;
  actions.actions = {{Show(0, 0.4f), Show(0, 0.8f), Show(0, 1.2f)}};
  actions.actions[0].resize(40, Show(0));
  AddSprite(files, "이팩트\\TimeAttack", sprite, actions);
}

// What is drawn on the ground: chalk letters, and the ring in which a spell will fall.
void AddGroundSigns(SampleFiles& files) {
  constexpr std::string_view kLetters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz ?0123456789";
  Canvas sheet(256, 256);
  for (int i = 0; i < 64; ++i)
    sheet.TextCentered(i % 8 * 32, i % 8 * 32 + 32, i / 8 * 32, kLetters.substr(i, 1), 0xFFFFF6DE, 28, true);
  files.Add("texture\\effect\\alpabet.bmp", WriteBmp(sheet.Keyed()));

  // The corners of the turning square reach past the texture's edge, so that stays clear.
  Canvas ring(256, 256);
  ring.Fill(Circle(128, 128, 100), 0x30FFE9A0)
      .Stroke(Circle(128, 128, 100), kWhite, 6)
      .Stroke(Circle(128, 128, 80), 0xFFFFE9A0, 3);
  for (int i = 0; i < 12; ++i) ring.Fill(Circle(128, 38, 4.5f).Turned(static_cast<float>(i) * 30, {128, 128}), kWhite);
  files.Add("texture\\effect\\magic_target.tga",
            WriteTga(ring.Stroke(Star(128, 128, 76, 32, 4), 0xFFFFE9A0, 3), 32, true));
}

}  // namespace

void AddSigns(SampleFiles& files) {
  AddNumbers(files);
  AddWords(files);
  AddMoods(files);
  AddAilments(files);
  AddShots(files);
  AddScores(files);
  AddGroundSigns(files);
}

}  // namespace art
