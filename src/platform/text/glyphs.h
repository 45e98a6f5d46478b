#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace platform {

// Where texts are drawn: 32-bit pixels, top row first.
struct PixelCanvas {
  std::uint32_t* pixels = nullptr;
  int width = 0, height = 0;
};

inline constexpr int kUtf8 = 65001;  // the code page of texts that need no service's

struct FontRequest {
  std::vector<std::string> faces;  // names in UTF-8; the first one that this machine has is taken
  std::string language;            // as in "ko" or "zh-tw": Han characters look different in each
  int emSize = 12, cellHeight = 12;
  bool isBold = false;
  int codePage = 949;  // of the texts to come
};

// A text laid out and made into pixels. Measuring and drawing go by the same places, so they agree to the pixel.
class TextRun {
 public:
  int GetWidth() const { return width_; }
  // Width of what stands before this byte, within the whole text: letters that join look different alone.
  int GetPlace(int byte) const;
  // How many bytes of whole characters fit into the width.
  int GetFittingLength(int width) const;
  void Draw(const PixelCanvas& canvas, int x, int y, std::uint32_t color) const;

 private:
  friend class Font;
  struct Span {
    std::int32_t x;
    std::int16_t y, length;
  };
  struct Place {
    int byte, x;
  };
  void AddSpan(int x, int y, int length);

  std::vector<Span> spans_;
  std::vector<Place> places_;  // where each cluster of characters begins, in the text's order; the end last
  int width_ = 0;
  int left_ = 0, top_ = 0, right_ = 0, bottom_ = 0;  // all spans lie in here
};

// Letters are pure: a pixel belongs to one or not. Smooth edges would mix with the colour key of window pictures.
class Font {
 public:
  explicit Font(const FontRequest& request);
  ~Font();

  // Kept, so that the same text again costs only a look-up. Valid until the next call.
  const TextRun& LayOut(std::string_view text);
  int GetHeight() const { return height_; }

 private:
  struct Machine;
  struct Hash {
    using is_transparent = void;
    std::size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
  };
  using Runs = std::unordered_map<std::string, TextRun, Hash, std::equal_to<>>;

  TextRun Make(std::string_view text) const;

  std::unique_ptr<Machine> machine_;
  int codePage_, height_;
  Runs recent_, older_;  // texts that were not asked for in a while are forgotten
};

// Makes the face in an embedded-font file known under a name of its own. False: damaged, or no font.
bool AddEmbeddedFont(const std::string& name, std::string_view path);
void RemoveEmbeddedFont(const std::string& name);

}  // namespace platform
