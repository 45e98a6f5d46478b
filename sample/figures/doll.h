#pragma once

#include <array>
#include <cstdint>
#include <utility>
#include <vector>

#include "sample/formats/sprite_file.h"

// Figures of sprites, put together from balls and seen from any side. Lengths are pixels: y points up, the face looks
// along z, the feet stand at 0. Colours come in rows of 16, dark to light, so that a palette file can change one row;
// what is hidden only covers what lies behind it.
namespace art {

enum class Row : std::uint8_t { Hidden, Skin, Hair, Cloth, Trim, Leather, Metal, Dark, Light, Extra, Blush };

// Turns first about x, then about y, then about z (degrees), then moves.
struct Joint {
  Vec3 place, right{1, 0, 0}, up{0, 1, 0}, front{0, 0, 1};

  static Joint Turned(const Vec3& place, float x, float y = 0, float z = 0);
  Vec3 ToOuter(const Vec3& v) const { return place + TurnOnly(v); }
  Vec3 TurnOnly(const Vec3& v) const { return right * v.x + up * v.y + front * v.z; }
  Joint operator*(const Joint& inner) const {
    return {ToOuter(inner.place), TurnOnly(inner.right), TurnOnly(inner.up), TurnOnly(inner.front)};
  }
};

struct DollPicture {
  IndexedPicture picture;  // width and height are even
  int x = 0, y = 0;        // of its middle, from the doll's feet
};

// Where a place of the doll lies in the picture of a direction: 0 looks at us, 2 to the left, 4 away.
Vec3 ToView(const Vec3& place, int direction);

class Doll {
 public:
  explicit Doll(const Joint& joint = {}) : joint_(joint) {}

  Doll& Within(const Joint& joint) {  // for what is added next
    joint_ = joint;
    return *this;
  }
  Doll& Ball(Row row, const Vec3& center, const Vec3& radii);
  Doll& Ball(Row row, const Vec3& center, float radius) { return Ball(row, center, Vec3{radius, radius, radius}); }
  Doll& Limb(Row row, const Vec3& from, const Vec3& to, float radius, float endRadius);
  // A single ball drawn out between two places: a limb shows the balls that it is made of.
  Doll& Strand(Row row, const Vec3& from, const Vec3& to, float radius);
  Doll& Add(const Doll& other);
  Doll& Hide(const Doll& other);  // what lies behind the other is not drawn
  DollPicture Draw(int direction) const;

 private:
  struct Part {
    Vec3 center, axes[3];
    Row row;
  };
  std::vector<Part> parts_;
  Joint joint_;
};

// Directions 5 to 7 are 3 to 1 seen in a mirror, so that five pictures serve all eight.
using Views = std::array<int, 5>;
inline bool IsMirrored(int direction) { return direction > 4; }
inline int DrawnDirection(int direction) { return IsMirrored(direction) ? 8 - direction : direction; }

class DollSprite {
 public:
  explicit DollSprite(const ColorTable& colors) { sprite_.colors = colors; }

  int Add(DollPicture picture);  // its number; -1 when nothing is to be seen
  Views Add(const Doll& doll);
  CActMotion Show(const Views& views, int direction) const;
  const SpriteFile& GetSprite() const { return sprite_; }

 private:
  SpriteFile sprite_;
  std::vector<Point> places_;
};

// Each row from the colour that it has in plain light.
ColorTable MakeRows(const std::vector<std::pair<Row, Color>>& rows);

}  // namespace art
