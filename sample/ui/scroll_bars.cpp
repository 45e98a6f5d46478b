#include "sample/ui/makers.h"
#include "sample/ui/theme.h"

namespace art {
namespace {

constexpr int kThick = 13;
constexpr Color kTrack = 0xFFEFE1C6, kTrackEdge = 0xFFD3B586;

Canvas MakeTrack(bool isLying) {
  Canvas track(kThick, kThick, kTrack);
  for (int i = 0; i < kThick; ++i) {
    for (int edge : {0, kThick - 1}) {
      if (isLying) {
        track.Set(i, edge, kTrackEdge);
      } else {
        track.Set(edge, i, kTrackEdge);
      }
    }
    if (isLying) {
      track.Set(i, 1, Mix(kTrack, kTrackEdge, 0.4f));
    } else {
      track.Set(1, i, Mix(kTrack, kTrackEdge, 0.4f));
    }
  }
  return track;
}

Canvas MakeButton(char direction) {
  Canvas button = DrawPlate(kThick, kThick, Push::kIdle, 3);
  DrawSignCentered(button, GetArrow(direction), 0xFF8A5F2B);
  return button;
}

// The whole thumb, from which its pieces are cut.
Canvas MakeThumb(bool isLying) {
  constexpr int kLength = 12;
  Canvas thumb(isLying ? kLength : kThick, isLying ? kThick : kLength);
  const auto w = static_cast<float>(thumb.Width()), h = static_cast<float>(thumb.Height());
  thumb.Fill(Block(0, 0, w, h, 3), 0xFF4F7DB8)
      .Fill(Block(1, 1, w - 2, h - 2, 2),
            Linear({1, 1}, 0xFFCFE3FB, isLying ? Vec2{1, h - 1} : Vec2{w - 1, 1}, 0xFF86B0E4));
  return thumb;
}

Canvas MakeNarrowButton(int width, int height, char direction, bool isDark) {
  Canvas button(width, height, isDark ? 0xFF3D3A36 : 0xFFF1F1F1);
  DrawSignCentered(button, GetArrow(direction, true), isDark ? 0xFFE4E0D6 : 0xFF77706A);
  return button;
}

}  // namespace

void AddScrollBars(SampleFiles& files) {
  AddPicture(files, "scroll0up", MakeButton('^'));
  AddPicture(files, "scroll0mid", MakeTrack(false));
  AddPicture(files, "scroll0down", MakeButton('v'));
  AddPicture(files, "scroll1left", MakeButton('<'));
  AddPicture(files, "scroll1mid", MakeTrack(true));
  AddPicture(files, "scroll1right", MakeButton('>'));

  const Canvas standing = MakeThumb(false), lying = MakeThumb(true);
  constexpr const char* kStanding[] = {"scroll0bar_up", "scroll0bar_mid", "scroll0bar_down"};
  constexpr const char* kLying[] = {"scroll1bar_left", "scroll1bar_mid", "scroll1bar_right"};
  for (int i = 0; i < 3; ++i) {
    AddPicture(files, kStanding[i], standing.Part({0, 4 * i, kThick, 4 * i + 4}));
    AddPicture(files, kLying[i], lying.Part({4 * i, 0, 4 * i + 4, kThick}));
  }

  AddPicture(files, "basic_interface\\dialscr_up", MakeNarrowButton(10, 11, '^', true));
  AddPicture(files, "basic_interface\\dialscr_down", MakeNarrowButton(10, 11, 'v', true));
  AddPicture(files, "basic_interface\\dialscr_up1", MakeNarrowButton(9, 9, '^', false));
  AddPicture(files, "basic_interface\\dialscr_down1", MakeNarrowButton(9, 9, 'v', false));
}

}  // namespace art
