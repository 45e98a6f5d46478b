#include "sample/ui/makers.h"
#include "sample/ui/theme.h"

namespace art {
namespace {

Canvas MakeTick(int size, bool isSet) {
  static const Sign kTick = {"......#", ".....##", "#...##.", "##.##..", ".###...", "..#...."};
  Canvas box(size, size);
  DrawWell(box, {0, 0, size, size});
  if (isSet) DrawSignCentered(box, kTick, 0xFF2F7A2A);
  return box;
}

Canvas MakeBullet(Color dot) {
  Canvas bullet(12, 12);
  bullet.Fill(Circle(6, 6, 5.6f), kBrown).Fill(Circle(6, 6, 4.6f), kWhite);
  if (dot != kClear) bullet.Fill(Circle(6, 6, 2.9f), Shade(dot, -0.25f)).Fill(Circle(5.7f, 5.7f, 2.1f), dot);
  return bullet;
}

}  // namespace

void AddSmallControls(SampleFiles& files) {
  AddPicture(files, "checkbox_0", MakeTick(10, false));
  AddPicture(files, "checkbox_1", MakeTick(10, true));
  AddPicture(files, "radiobtn_off", MakeBullet(kClear));
  AddPicture(files, "radiobtn_on", MakeBullet(kSky));
  AddPicture(files, "radiobtn_on1", MakeBullet(kHoney));

  constexpr const char* kSmallButtons[] = {"sml_button_up", "sml_button_act", "sml_button_down"};
  constexpr const char* kDropButtons[] = {"txtbox_btn_a", "txtbox_btn_b", "txtbox_btn_c"};
  constexpr const char* kQuestButtons[] = {"que_btn_a", "que_btn_b", "que_btn_c"};
  for (int i = 0; i < 3; ++i) {
    const Push push = static_cast<Push>(i);
    AddPicture(files, kSmallButtons[i], DrawPlate(40, 14, push, 3));
    Canvas drop = DrawPlate(20, 20, push);
    DrawSignCentered(drop, GetArrow('v'), kText, 1 + GetSink(push));
    AddPicture(files, std::string("basic_interface\\") + kDropButtons[i], drop);
    AddPicture(files, std::string("basic_interface\\") + kQuestButtons[i], drop);
  }
}

}  // namespace art
