#include "sample/formats/picture_file.h"
#include "sample/ui/icons.h"
#include "sample/ui/makers.h"
#include "sample/ui/theme.h"

namespace art {
namespace {

Canvas MakeDot(Color color) {
  Canvas dot(9, 9);
  return dot.Fill(Circle(4.5f, 4.5f, 4.4f), Shade(color, -0.45f))
      .Fill(Circle(4.5f, 4.5f, 3.4f), color)
      .Fill(Circle(3.6f, 3.4f, 1.2f), Shade(color, 0.6f));
}

Canvas MakeCrown() {
  Canvas crown(12, 11);
  const Shape shape = Polygon({{1.5f, 3}, {4, 6}, {6, 1.5f}, {8, 6}, {10.5f, 3}, {9.5f, 9.5f}, {2.5f, 9.5f}});
  return crown.Fill(shape.Grown(0.9f), 0xFF8A5A1C).Fill(shape, 0xFFFFCB45);
}

// ---- The arms of a battlefield's two sides, beside their scores ----

constexpr Color kArmsInk = 0xFF3A2414;

Canvas MakeArms(Color field) {
  Canvas arms(48, 48);
  const Shape shield = Block(2, 1, 44, 28, 4) + Ellipse(24, 25, 22, 22);
  return arms.Fill(shield, kArmsInk).Fill(shield.Grown(-1.5f), field);
}

Canvas MakeLionArms() {
  Canvas arms = MakeArms(0xFFC8402E);
  arms.Fill(Star(24, 23, 19, 14, 12), 0xFF8A4A14).Fill(Ellipse(24, 23, 10.5f, 12), 0xFFFFCB45);
  for (const float side : {-1.0f, 1.0f}) {
    arms.Fill(Circle(24 + 9 * side, 13, 3.2f), 0xFFFFCB45).Fill(Circle(24 + 3 * side, 29, 3.6f), 0xFFFFF2D0);
    arms.Fill(Circle(24 + 4.5f * side, 20, 1.5f), kArmsInk);
  }
  return arms.Fill(Polygon({{21, 24}, {27, 24}, {24, 28.5f}}), kArmsInk);
}

Canvas MakeEagleArms() {
  Canvas arms = MakeArms(0xFF3566BE);
  arms.Fill(Circle(22, 19, 11) + Polygon({{11, 19}, {31, 22}, {33, 38}, {27, 35}, {23, 41}, {18, 35}, {11, 38}}),
            kWhite);
  arms.Fill(Polygon({{30, 15}, {38, 17}, {42, 22}, {41, 28}, {37, 24}, {28, 25}}), 0xFFFFCB45);
  return arms.Fill(Circle(25, 17.5f, 1.7f) + Line({21, 13.5f}, {29, 16.5f}, 1.4f), kArmsInk);
}

}  // namespace

// What hovers over people, and who they are in lists.
void AddActorSigns(SampleFiles& files) {
  // Below the board of a chat room; it joins the board's lower edge.
  Canvas pointer(14, 7);
  pointer.Fill(Polygon({{0, 0}, {14, 0}, {7, 7}}), kRim).Fill(Polygon({{2, 0}, {12, 0}, {7, 5}}), kPaper);
  AddPicture(files, "sysbox_arr_l", pointer);

  const Canvas speech = DrawIcon(*FindIcon("speech"), 22);
  AddPicture(files, "chat_open", Canvas(24, 22).Draw(speech, 1, 0));
  AddPicture(files, "chat_close", Canvas(24, 22).Draw(speech, 1, 0).Draw(DrawIcon(*FindIcon("lock"), 14), 10, 8));
  AddPicture(files, "shop", Canvas(24, 22).Draw(DrawIcon(*FindIcon("box"), 22), 1, 0));
  AddPicture(files, "buyingshop", Canvas(24, 22).Draw(DrawIcon(*FindIcon("coin"), 22), 1, 0));

  Canvas fighter(24, 24);
  const Canvas sword = DrawIcon(*FindIcon("sword"), 22);
  AddPicture(files, "전장적표시", fighter.Draw(sword, 1, 1).Draw(sword.Mirrored(), 1, 1));
  files.Add("texture\\effect\\사자(A).bmp", WriteBmp(MakeLionArms()));
  files.Add("texture\\effect\\독수리(B).bmp", WriteBmp(MakeEagleArms()));

  AddPicture(files, "basic_interface\\grp_online", MakeDot(0xFF6CCB4E));
  AddPicture(files, "basic_interface\\grp_stun", MakeDot(0xFFB9B2A6));
  AddPicture(files, "basic_interface\\grp_leader", MakeCrown());
}

}  // namespace art
