#include "sample/ui/makers.h"
#include "sample/ui/theme.h"

namespace art {
namespace {

Canvas MakeTick(bool isSet) {
  Canvas box(10, 10);
  DrawTickBox(box, 0, 0, isSet);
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
  AddPicture(files, "checkbox_0", MakeTick(false));
  AddPicture(files, "checkbox_1", MakeTick(true));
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
