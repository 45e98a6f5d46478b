#include "windows/companions/sheet.h"

#include <algorithm>

#include "app/messages.h"
#include "data/client_context.h"
#include "render/dc/dc.h"
#include "res/act_res.h"
#include "res/spr_res.h"
#include "ui/controls/bar_graph.h"
#include "ui/window.h"

void DrawSheet(UIWindow& window, std::initializer_list<SheetText> texts) {
  constexpr int kNumberFont = 1, kNumberSize = 14;
  for (const auto& [x, y, text, style] : texts) {
    if (style == SheetText::kWords) window.TextOut(x, y, text);
    if (style == SheetText::kNumber) window.TextOut(x, y, text, 0, kNumberFont, kNumberSize);
    if (style == SheetText::kRightNumber) window.TextOutRight(x, y, text, 0, kNumberFont, kNumberSize, {});
  }
}

const char* GetLadderWord(std::initializer_list<LadderRung> ladder, int value) {
  constexpr int kUnknown = 676;
  const auto rung = std::ranges::lower_bound(ladder, value, {}, &LadderRung::upTo);
  return GetMsgString(value >= 0 && rung != ladder.end() ? rung->message : kUnknown);
}

// ---- Homunculus and mercenary ----

void MakeFighterBars(UIWindow& window, const int& hp, const int& maxHp, const int& sp, const int& maxSp) {
  window.MakeChild<UIBarGraphPlayerHp>(117, 73, 85, 9)->SetHp(&hp, &maxHp);
  window.MakeChild<UIBarGraphPlayerSp>(117, 88, 85, 9)->SetSp(&sp, &maxSp);
}

void DrawFighterSheet(UIWindow& window, int title, const std::array<int, 8>& stats, int level) {
  constexpr int kAttackDelay = 7;
  window.DrawPicture(0, 0, "basic_interface\\homuninfo_bg");
  DrawSheet(window, {{5, 2, GetMsgString(title)},
                     {100, 24, GetMsgString(kTextName)},
                     {100, 47, GetMsgString(kTextLevel)},
                     {135, 47, std::to_string(level)}});
  for (int i = 0; i < std::ssize(stats); ++i) {
    const long shown = i == kAttackDelay ? (2000L - stats[i]) / 10 : stats[i];
    DrawSheet(window, {{79, 24 + 18 * i, std::to_string(shown), SheetText::kRightNumber}});
  }
}

void DrawFighterPoints(UIWindow& window, int hp, int maxHp, int sp, int maxSp) {
  // Large numbers move left rather than out of the window, and then drop their blanks.
  const auto draw = [&window](int y, int value, int most) {
    constexpr int kLeft = 218, kBarsEnd = 203, kRight = 277;
    std::string text = FormatToString("%d / %d", value, most);
    const auto getLeft = [&] { return std::min(kLeft, kRight - window.GetTextWidth(text, 0, 1, 14)); };
    if (getLeft() < kBarsEnd) std::erase(text, ' ');
    if (getLeft() < kBarsEnd) text = std::to_string(value);  // the bar tells the rest
    DrawSheet(window, {{getLeft(), y, text, SheetText::kNumber}});
  };
  draw(70, hp, maxHp);
  draw(85, sp, maxSp);
}

// ---- Pictures ----

void DrawMonster(UIWindow& window, int job, Rect area, PlaceFigure place) {
  const CClientContext& context = CClientContext::GetInstance();
  const std::string actName = context.GetMonsterActName(job), sprName = context.GetMonsterSprName(job);
  if (actName.empty() || sprName.empty()) return;
  const auto* actions = CResourceCache::GetInstance().Get<CActRes>(actName);
  const auto* sprite = CResourceCache::GetInstance().Get<CSprRes>(sprName);
  if (!actions || !sprite) return;

  CActMotion motion = actions->GetMotion(0, 0);
  std::erase_if(motion.layers, [=](const CActLayer& layer) { return !sprite->GetImage(layer.imageType, layer.image); });
  if (motion.layers.empty()) return;
  const Point feet = place(*sprite, motion);
  for (CActLayer& layer : motion.layers) {
    layer.x = std::max(layer.x + feet.x, 0);
    layer.y = std::max(layer.y + feet.y, 0);
    layer.scaleX = layer.scaleY = 1;
  }
  area.bottom = std::min(area.bottom, window.m_h);
  window.m_dc->DrawActTextured(area, *sprite, motion, 0, 0, 1);
}
