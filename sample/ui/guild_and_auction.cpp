// Emblems to choose from, and the auction's menu.
#include <iterator>
#include <string>

#include "sample/formats/picture_file.h"
#include "sample/ui/makers.h"
#include "sample/ui/theme.h"

namespace art {
namespace {

Canvas MakeRoundEmblem(Color field, Color heart) {
  Canvas emblem(24, 24);
  emblem.Fill(Circle(12, 12, 20), field).Fill(Circle(12, 12, 9), kPaper).Fill(Circle(12, 12, 6), heart);
  return emblem;
}

constexpr Words kAuctionKinds[] = {{"전체", "All"},    {"무기", "Weapons"}, {"방어구", "Armour"},
                                   {"기타", "Others"}, {"이름", "Name"},    {"경매 번호", "Number"}};

Canvas MakeAuctionKinds(int first, int count, Color back, Tongue tongue) {
  constexpr int kWidth = 93, kHeight = 18;
  Canvas strip(kWidth, count * kHeight, back);
  for (int i = 0; i < count; ++i) strip.Text(4, i * kHeight + 3, Say(kAuctionKinds[first + i], tongue), kText);
  return strip;
}

}  // namespace

void AddGuildAndAuctionPictures(SampleFiles& files) {
  files.loose["emblem\\pond.bmp"] = WriteBmp(MakeRoundEmblem(kLeaf, kSky));
  files.loose["emblem\\sun.bmp"] = WriteBmp(MakeRoundEmblem(kRose, kHoney));

  constexpr int kCount = std::ssize(kAuctionKinds);
  AddWordedPicture(files, "mail\\kinds", [](Tongue tongue) { return MakeAuctionKinds(0, kCount, kPaper, tongue); });
  for (int i = 0; i < kCount; ++i) {
    AddWordedPicture(files, "mail\\kinds_" + std::to_string(i),
                     [=](Tongue tongue) { return MakeAuctionKinds(i, 1, kChosen, tongue); });
  }
}

}  // namespace art
