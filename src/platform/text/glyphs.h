#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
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

// A letter with its marks, where it is drawn.
struct Letter {
  int byte;  // where it begins in the text
  int left, right;
  bool isFromRight;  // the next one stands to its left
  bool isJoined;     // one shape with the letter before it: no line ends between them
};

// A text laid out and made into pixels. Measuring and drawing go by the same places, so they agree to the pixel.
class TextRun {
 public:
  int GetWidth() const { return width_; }
  const std::vector<Letter>& GetLetters() const { return letters_; }  // in the text's order
  // How many bytes of whole characters fit into the width.
  int GetFittingLength(int width) const;
  std::size_t CountSpans() const { return spans_.size(); }
  void Draw(const PixelCanvas& canvas, int x, int y, std::uint32_t color) const;

 private:
  friend class Font;
  struct Span {
    std::int32_t x;
    std::int16_t y, length;
  };
  void AddSpan(int x, int y, int length);

  std::vector<Span> spans_;
  std::vector<Letter> letters_;
  int length_ = 0, width_ = 0;
  int left_ = 0, top_ = 0, right_ = 0, bottom_ = 0;  // all spans lie in here
};

// Letters are pure: a pixel belongs to one or not. Smooth edges would mix with the colour key of window pictures.
class Font {
 public:
  explicit Font(const FontRequest& request);
  ~Font();

  // Kept, so that the same text again costs only a look-up. Valid until the next call for any font.
  const TextRun& LayOut(std::string_view text);
  int GetHeight() const { return height_; }

 private:
  struct Machine;
  TextRun Make(std::string_view text) const;

  std::unique_ptr<Machine> machine_;
  int id_, codePage_, height_;
};

// Makes the face in an embedded-font file known under a name of its own. False: damaged, or no font.
bool AddEmbeddedFont(const std::string& name, std::string_view path);
void RemoveEmbeddedFont(const std::string& name);

}  // namespace platform
