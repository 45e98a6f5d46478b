#include "login/windows/char_preview.h"

#include "base/rect.h"
#include "data/client_context.h"
#include "login/login_records.h"
#include "platform/files.h"
#include "render/dc/dc.h"
#include "render/screen.h"
#include "res/register_types.h"
#include "sample/formats/sprite_file.h"
#include "temp_folder.h"
#include "ui/frame_window.h"

namespace {

constexpr art::Color kBody = 0xFFF80000, kHead = 0xFF00F800, kHat = 0xFF0000F8;

// A plain square whose middle lies at a place counted from the feet, and the point that it hangs on or bears others by.
void WriteSquare(CharPreviewInfo& preview, int layer, art::Color color, Point middle, ActAttachPoint point) {
  constexpr int kSize = 4;
  const SpriteFile sprite = MakeSprite(std::vector<art::Canvas>{art::Canvas(kSize, kSize, color)});
  CActMotion motion;
  motion.attachPoints = {point};
  if (layer == CharPreviewInfo::kHead) motion.layers.emplace_back().image = -1;
  CActLayer& picture = motion.layers.emplace_back();
  picture.x = middle.x, picture.y = middle.y;
  motion.layerCount = static_cast<int>(motion.layers.size());
  const std::string name = "part" + std::to_string(layer);
  platform::MakeFolder("data\\sprite");
  platform::WriteFile("data\\sprite\\" + name + ".act", WriteActions({{{motion}}, {}, {4}}, sprite));
  platform::WriteFile("data\\sprite\\" + name + ".spr", WriteSprite(sprite));
  preview.m_actName[layer] = name + ".act", preview.m_sprName[layer] = name + ".spr";
}

Point FindFirst(const UIWindow& window, art::Color color) {
  for (int i = 0; i < window.m_w * window.m_h; ++i) {
    if ((window.m_dc->GetBits()[i] & 0xF8F8F8) == (color & 0xF8F8F8)) return {i % window.m_w, i / window.m_w};
  }
  return {-1, -1};
}

using CharPreview = ScreenTest;

}  // namespace

TEST_F(CharPreview, PartsHangOnEachOther) {
  const TempFolder folder;
  RegisterResourceTypes();
  CharPreviewInfo preview;
  preview.m_x = 30, preview.m_y = 50;
  WriteSquare(preview, CharPreviewInfo::kBody, kBody, {0, -8}, {.x = 1, .y = -20});
  WriteSquare(preview, CharPreviewInfo::kHead, kHead, {0, 0}, {.x = 0, .y = 2});
  WriteSquare(preview, CharPreviewInfo::kAccessory2, kHat, {0, 0}, {.x = 3, .y = 0});
  UIFrameWnd window;
  window.Create(60, 60);
  preview.Draw(window, false, 0);
  const Point body = FindFirst(window, kBody), head = FindFirst(window, kHead), hat = FindFirst(window, kHat);
  EXPECT_EQ(body, Point(28, 40));
  EXPECT_EQ(head, Point(28 + 1, 48 - 22));
  EXPECT_EQ(hat, Point(head.x - 3, head.y + 2));

  window.ClearDC(ColorRef());
  preview.m_accessory[CharPreviewInfo::kAccessory2] = 181;
  preview.Draw(window, false, 0);
  EXPECT_EQ(FindFirst(window, kHat), Point(hat.x, hat.y - 7)) << "a tall one";
}

TEST_F(CharPreview, SomeHeadgearHasASecondPicture) {
  const TempFolder folder;
  RegisterResourceTypes();
  CClientContext::GetInstance().LoadJobSpriteNames();
  CClientContext::GetInstance().SetSex(1);
  CharPreviewInfo preview;
  WriteSquare(preview, CharPreviewInfo::kBody, kHat, {}, {});
  platform::MakeFolder("data\\sprite\\악세사리\\남");
  for (const std::string name : {"_헬름", "_요정의귀", "_눈가리개"}) {
    for (const std::string kind : {".act", ".spr"}) {
      platform::WriteFile("data\\sprite\\악세사리\\남\\남" + name + kind,
                          *platform::ReadFile("data\\sprite\\part0" + kind));
    }
  }
  const auto describe = [&](std::int16_t first, std::int16_t second, std::int16_t third) {
    CHARACTER_INFO character;
    character.accessory1 = first, character.accessory2 = second, character.accessory3 = third;
    preview.FillFromCharInfo(character);
    std::string text;
    for (const auto& extra : preview.m_extraPictures) {
      text += std::to_string(extra.layer) + extra.sprName.substr(extra.sprName.rfind('_')) + ' ';
    }
    return text;
  };
  EXPECT_EQ(describe(288, 0, 0), "4_요정의귀.spr ");
  EXPECT_EQ(describe(293, 290, 0), "4_눈가리개.spr 3_헬름.spr ");
  EXPECT_EQ(describe(290, 288, 292), "");
}
