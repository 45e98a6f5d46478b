#include "ui/plain_pictures.h"

#include <string>

#include "platform/files.h"
#include "sample/formats/picture_file.h"

namespace {

using art::Block, art::Canvas, art::Color;

struct Picture {
  const char* name;
  int width, height;
  Color color;
  const char* sign = "";
};

constexpr Color kLight = 0xFFF4F1E8, kLit = 0xFFFFE9B0, kDark = 0xFFD8CDB4, kBlue = 0xFF6F8FD0, kRed = 0xFFD06A5A;

constexpr Picture kPictures[] = {
    {"btn_ok", 42, 20, kLight, "확인"},
    {"btn_ok_a", 42, 20, kLit, "확인"},
    {"btn_ok_b", 42, 20, kDark, "확인"},
    {"sml_button_up", 42, 14, kLight},
    {"sml_button_act", 42, 14, kLit},
    {"sml_button_down", 42, 14, kDark},
    {"box_off", 12, 12, kLight},
    {"box_on", 12, 12, kLight, "v"},
    {"radiobtn_off", 12, 12, kLight},
    {"radiobtn_on", 12, 12, kBlue},
    {"scroll0up", 13, 13, kLight, "^"},
    {"scroll0mid", 13, 13, kDark},
    {"scroll0down", 13, 13, kLight, "v"},
    {"scroll0bar_up", 13, 4, kBlue},
    {"scroll0bar_mid", 13, 4, kBlue},
    {"scroll0bar_down", 13, 4, kBlue},
    {"scroll1left", 13, 13, kLight, "<"},
    {"scroll1mid", 13, 13, kDark},
    {"scroll1right", 13, 13, kLight, ">"},
    {"scroll1bar_left", 4, 13, kBlue},
    {"scroll1bar_mid", 4, 13, kBlue},
    {"scroll1bar_right", 4, 13, kBlue},
    {"basic_interface\\dialscr_up", 10, 11, kDark, "^"},
    {"basic_interface\\dialscr_down", 10, 11, kDark, "v"},
    {"basic_interface\\dialscr_up1", 9, 9, kLight, "^"},
    {"basic_interface\\dialscr_down1", 9, 9, kLight, "v"},
    {"basic_interface\\txtbox_btn_a", 20, 20, kLight, "v"},
    {"basic_interface\\txtbox_btn_b", 20, 20, kLit, "v"},
    {"basic_interface\\txtbox_btn_c", 20, 20, kDark, "v"},
    {"basic_interface\\titlebar_left", 12, 17, kBlue},
    {"basic_interface\\titlebar_mid", 12, 17, kBlue},
    {"basic_interface\\titlebar_right", 12, 17, kBlue},
    {"basic_interface\\sys_close_off", 11, 11, kLight, "x"},
    {"basic_interface\\sys_close_on", 11, 11, kLit, "x"},
    {"basic_interface\\gze_bg", 80, 9, kDark},
    {"basic_interface\\gzeblue_left", 4, 9, kBlue},
    {"basic_interface\\gzeblue_mid", 1, 9, kBlue},
    {"basic_interface\\gzeblue_right", 4, 9, kBlue},
    {"basic_interface\\gzered_left", 4, 9, kRed},
    {"basic_interface\\gzered_mid", 1, 9, kRed},
    {"basic_interface\\gzered_right", 4, 9, kRed},
};

// Colours by column and row.
struct Chip {
  int column, row;
  Color color;
};
constexpr Chip kChips[] = {{2, 2, 0xFFFBFAF5},  {6, 2, 0xFFBFD0F0},  {18, 2, 0xFFF0EDE0},
                           {22, 2, 0xFF8A8270}, {26, 2, 0xFF8A8270}, {30, 2, kDark},
                           {2, 6, kBlue},       {6, 6, 0xFF8A8270},  {14, 6, 0xFFA9A08A}};

void Write(const std::string& name, const Canvas& canvas) {
  platform::WriteFile("data\\texture\\유저인터페이스\\" + name + ".bmp", WriteBmp(canvas));
}

}  // namespace

void WritePlainPictures() {
  platform::MakeFolder("data\\texture\\유저인터페이스\\basic_interface");
  for (const Picture& picture : kPictures) {
    Canvas canvas(picture.width, picture.height, picture.color);
    if (picture.width > 4 && picture.height > 4) {
      canvas.Stroke(Block(0.5f, 0.5f, static_cast<float>(picture.width - 1), static_cast<float>(picture.height - 1)),
                    art::Shade(picture.color, -0.4f));
    }
    canvas.TextCentered(0, picture.width, (picture.height - 14) / 2, picture.sign, art::kBlack);
    Write(picture.name, canvas);
  }
  Canvas chips(32, 8);
  for (const Chip& chip : kChips) chips.Set(chip.column, chip.row, chip.color);
  Write("colorchip", chips);
}
