#include "sample/paint/screen_pictures.h"

#include "base/text.h"
#include "sample/formats/picture_file.h"
#include "sample/paint/logo.h"
#include "sample/village/scenery.h"

namespace art {
namespace {

constexpr int kWidth = 640, kHeight = 480;
constexpr char kFolder[] = "texture\\유저인터페이스\\";

constexpr Scene kTitle{.skyTop = 0xFF27366E,
                       .skyLow = 0xFFF2A27C,
                       .light = 0xFFFFE0A0,
                       .sun = {0.72f, 0.47f},
                       .sunSize = 24,
                       .land = 0xFF2B3A4A,
                       .seed = 4,
                       .hasWindows = true};

constexpr Scene kLoading[] = {
    {0xFF3F86D6, 0xFFCFE8F7, 0xFFFFF4CF, {0.25f, 0.20f}, 18, 0xFF3E6B3A, 11},
    {0xFF0E1738, 0xFF3F5C93, 0xFFDCE8FF, {0.70f, 0.18f}, 22, 0xFF16233B, 23, true, true},
    {0xFF5A4A8A, 0xFFF6B9A6, 0xFFFFD9B0, {0.30f, 0.46f}, 26, 0xFF4A4258, 37},
    {0xFF8FB2CE, 0xFFEAF3F8, 0xFFFFFFFF, {0.60f, 0.25f}, 14, 0xFF5E7482, 41, false, true, true},
    {0xFFC4683C, 0xFFF7D18E, 0xFFFFF0B8, {0.50f, 0.40f}, 34, 0xFF7A4A2C, 53},
    {0xFF2C6E78, 0xFFBFE7C9, 0xFFF6FFD2, {0.82f, 0.30f}, 16, 0xFF24564A, 67},
    {0xFF151233, 0xFF7A3E78, 0xFFFFC6DA, {0.20f, 0.30f}, 30, 0xFF241D3C, 79, true},
};

}  // namespace

void AddScreenPictures(SampleFiles& files) {
  const Canvas logo = DrawLogo(52);
  Canvas title = PaintScenery(kTitle, kWidth, kHeight);
  title.Draw(logo, (kWidth - logo.Width()) / 2, 70);
  files.Add(std::string(kFolder) + "title.bmp", WriteBmp(title.Dithered()));
  int number = 0;
  for (const Scene& scene : kLoading) {
    files.Add(FormatToString("%sloading%02d.jpg", kFolder, number++), WriteJpg(PaintScenery(scene, kWidth, kHeight)));
  }
  files.Add("texture\\scr_logo.bmp", WriteBmp(DrawLogo(14)));
  files.Add("texture\\qrv_logo.bmp", WriteBmp(DrawLogo(22)));
}

}  // namespace art
