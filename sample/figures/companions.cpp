#include "sample/figures/companions.h"

#include <cmath>
#include <numbers>

#include "sample/figures/doll_files.h"

namespace art {
namespace {

Doll MakeCart(float turn) {
  Doll cart;
  for (const float side : {-1.0f, 1.0f}) {
    for (int i = 0; i < 16; ++i) {
      const float angle = (static_cast<float>(i) / 16) * 2 * std::numbers::pi_v<float>;
      cart.Ball(Row::Leather, {side * 12, 8 + std::cos(angle) * 7, std::sin(angle) * 7 - 2}, 1.6f);
    }
    for (int i = 0; i < 4; ++i) {
      const float angle = (turn + static_cast<float>(i)) / 4 * 2 * std::numbers::pi_v<float>;
      cart.Limb(Row::Trim, {side * 12, 8, -2}, {side * 12, 8 + std::cos(angle) * 6, std::sin(angle) * 6 - 2}, 1, 1);
    }
    cart.Limb(Row::Leather, {side * 8, 11, 8}, {side * 5, 17, 24}, 1.4f, 1.1f);
    for (int board = 0; board < 3; ++board) {
      const float y = 11 + static_cast<float>(board) * 3.2f;
      cart.Limb(Row::Cloth, {side * 9.5f, y, -13}, {side * 9.5f, y, 9}, 1.8f, 1.8f);
      cart.Limb(Row::Cloth, {-9.5f, y, side * 11 - 2}, {9.5f, y, side * 11 - 2}, 1.8f, 1.8f);
    }
  }
  cart.Ball(Row::Light, {-3, 17, -6}, {6, 5.5f, 6}).Ball(Row::Extra, {4, 17, 2}, {5, 4.5f, 5});
  return cart;
}

Doll MakeFalcon(float beat) {
  Doll bird;
  bird.Ball(Row::Cloth, {0, 12, 0}, {4, 4, 7}).Ball(Row::Light, {0, 10.6f, 1.6f}, {3, 3, 5});
  bird.Ball(Row::Cloth, {0, 14.5f, 7}, 3.6f).Limb(Row::Extra, {0, 14, 10}, {0, 12.6f, 12}, 1.3f, 0.6f);
  for (const float side : {-1.0f, 1.0f}) {
    bird.Ball(Row::Dark, {side * 2.2f, 15.4f, 9.3f}, 0.9f);
    const Vec3 middle{side * 9, 13 + beat * 5, 0}, tip{side * 18, 13 + beat * 9, -4};
    bird.Limb(Row::Cloth, {side * 3, 13, 1}, middle, 2.4f, 2.2f).Limb(Row::Trim, middle, tip, 2.2f, 0.9f);
    bird.Limb(Row::Trim, {side * 4, 12.5f, -3}, middle + Vec3{0, -0.6f, -4}, 1.8f, 1.6f);
  }
  bird.Limb(Row::Trim, {0, 12, -6}, {0, 11, -13}, 2.2f, 2.8f);
  return bird;
}

void AddAll(SampleFiles& files, const std::string& name, const ColorTable& colors, int rounds,
            const std::vector<Doll>& frames) {
  DollSprite sprite(colors);
  ActionFile actions;
  std::vector<Views> pictures;
  for (const Doll& doll : frames) pictures.push_back(sprite.Add(doll));
  for (int i = 0; i < rounds * 8; ++i) {
    CActAction& action = actions.actions.emplace_back();
    for (const Views& views : pictures) action.push_back(sprite.Show(views, i % 8));
  }
  AddSprite(files, "이팩트\\" + name, sprite, actions);
}

}  // namespace

void AddCompanions(SampleFiles& files) {
  std::vector<Doll> cart, falcon;
  for (int i = 0; i < 4; ++i) cart.push_back(MakeCart(static_cast<float>(i) / 4));
  for (int i = 0; i < 10; ++i) {  // the ninth is the one with which it comes back from afar
    falcon.push_back(MakeFalcon(std::cos(static_cast<float>(i) / 5 * 2 * std::numbers::pi_v<float>)));
  }
  constexpr std::pair<Row, Color> kWood{Row::Leather, 0xFF7E5636};
  constexpr Color kPaints[] = {0xFFC8965A, 0xFF6FA858, 0xFF5A8AC8, 0xFFD8604A, 0xFFE6BE58,
                               0xFFF0A8C0, 0xFF9A78C8, 0xFF58B8B0, 0xFFECE8E0};
  for (int i = 0; const Color paint : kPaints) {
    const ColorTable colors = MakeRows(
        {kWood, {Row::Cloth, paint}, {Row::Trim, 0xFFA87848}, {Row::Light, 0xFFEDE0C4}, {Row::Extra, 0xFFD8604A}});
    AddAll(files, i == 0 ? "손수레" : "손수레" + std::to_string(i), colors, 1, cart);
    ++i;
  }
  const ColorTable falconColors = MakeRows({{Row::Cloth, 0xFF9A6A44},
                                            {Row::Trim, 0xFF6E4A36},
                                            {Row::Light, 0xFFF0E4CC},
                                            {Row::Extra, 0xFFF0B040},
                                            {Row::Dark, 0xFF2E2430}});
  AddAll(files, "매", falconColors, 2, falcon);
}

}  // namespace art
