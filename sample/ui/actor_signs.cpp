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

  AddPicture(files, "basic_interface\\grp_online", MakeDot(0xFF6CCB4E));
  AddPicture(files, "basic_interface\\grp_stun", MakeDot(0xFFB9B2A6));
  AddPicture(files, "basic_interface\\grp_leader", MakeCrown());
}

}  // namespace art
