#include "platform/text/glyphs.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <fstream>
#include <memory>
#include <numeric>

#include "base/code_page.h"
#include "platform/files.h"
#include "platform/text/run_store.h"
#include "temp_folder.h"

namespace {

using platform::Font;
using platform::FontRequest;
using platform::PixelCanvas;
using platform::TextRun;

struct Script {
  const char* language;
  const char* face;
  int codePage;
  std::string text;
};

std::string FromUnicode(const char8_t* text, int codePage) {
  return FromUtf8(reinterpret_cast<const char*>(text), codePage);
}

const std::vector<Script>& Scripts() {
  static const std::vector<Script> scripts = {
      {"ko", "NanumGothic", 949, "포링 카드 99"},
      {"ja", "Mona", 932, FromUnicode(u8"ポリンカード 手に", 932)},
      {"zh-cn", "AR PL UMing CN", 936, FromUnicode(u8"你得到了卡片", 936)},
      {"zh-tw", "AR PL UMing TW", 950, FromUnicode(u8"你得到了卡片體", 950)},
      {"th", "Loma", 874, FromUnicode(u8"คุณได้รับที่นี้ทำ", 874)},
      {"ar", "DejaVu Sans", 1256, FromUnicode(u8"مرحبا بكم", 1256)},
      {"vi", "Liberation Sans", 1258,
       "B\xE1\xF2n nh\xE2\xF2n \xF0\xFD\xF2"
       "c"},
      {"ru", "Liberation Sans", 1251, FromUnicode(u8"Вы получили Ёж", 1251)},
      {"en", "Liberation Sans", 1252, "AVATAR fi \xC9 gjy"},
  };
  return scripts;
}

Font MakeFont(const Script& script, int size = 13, bool isBold = false) {
  return Font({{script.face}, script.language, size, size + 3, isBold, script.codePage});
}

int WidthOf(Font& font, std::string_view text) { return font.LayOut(text).GetWidth(); }

}  // namespace

TEST(Glyphs, MeasuringAndDrawingAgree) {
  constexpr std::uint32_t kPaper = 0xFFFF00FF, kInk = 0xFF010203;
  constexpr int kX = 20, kY = 10, kWidth = 300, kHeight = 50;
  for (const Script& script : Scripts()) {
    for (const bool isBold : {false, true}) {
      SCOPED_TRACE(script.language);
      Font font = MakeFont(script, 13, isBold);
      const TextRun& run = font.LayOut(script.text);
      std::vector<std::uint32_t> pixels(kWidth * kHeight, kPaper);
      run.Draw({pixels.data(), kWidth, kHeight}, kX, kY, kInk);
      int left = kWidth, right = 0, top = kHeight, bottom = 0, count = 0;
      for (int i = 0; i < kWidth * kHeight; ++i) {
        if (pixels[i] == kPaper) continue;
        ASSERT_EQ(pixels[i], kInk) << "no smooth edges";
        ++count;
        left = std::min(left, i % kWidth), right = std::max(right, i % kWidth + 1);
        top = std::min(top, i / kWidth), bottom = std::max(bottom, i / kWidth + 1);
      }
      EXPECT_GT(count, 60);
      EXPECT_NEAR(left, kX, 2);
      EXPECT_NEAR(right, kX + run.GetWidth(), 3);
      EXPECT_GE(top, kY - 3);
      EXPECT_LE(bottom, kY + font.GetHeight() + 1);
    }
  }
}

TEST(Glyphs, LettersStandSideBySide) {
  for (const Script& script : Scripts()) {
    SCOPED_TRACE(script.language);
    const int length = static_cast<int>(script.text.size());
    Font font = MakeFont(script);
    const TextRun& run = font.LayOut(script.text);
    const bool isFromRight = script.codePage == 1256;
    int width = 0, byte = 0;
    for (const platform::Letter& letter : run.GetLetters()) {
      EXPECT_EQ(letter.byte, byte) << "a mark belongs to its letter";
      EXPECT_EQ(isFromRight ? run.GetWidth() - letter.right : letter.left, width);
      EXPECT_TRUE(letter.isJoined || run.GetFittingLength(width) == byte);
      width += letter.right - letter.left;
      byte += LetterLength(std::string_view(script.text).substr(byte), script.codePage);
    }
    EXPECT_EQ(byte, length);
    EXPECT_EQ(width, run.GetWidth());
    EXPECT_EQ(run.GetFittingLength(width), length);
    EXPECT_LT(run.GetFittingLength(width - 1), length);
  }
}

TEST(Glyphs, LettersThatJoinAreNarrowerThanAlone) {
  for (const Script& script : Scripts()) {
    if (script.codePage != 874 && script.codePage != 1256) continue;
    Font font = MakeFont(script);
    const int alone = std::accumulate(script.text.begin(), script.text.end(), 0, [&](int sum, char letter) {
      return sum + WidthOf(font, {&letter, 1});
    });
    EXPECT_LT(WidthOf(font, script.text), alone) << script.language;
  }
  // An accent stands over its letter and takes no room.
  Font thai = MakeFont(Scripts()[4]);
  EXPECT_EQ(WidthOf(thai, FromUnicode(u8"ที่", 874)), WidthOf(thai, FromUnicode(u8"ท", 874)));
  // Nothing moves together or melts, so that a text may be cut anywhere.
  Font latin = MakeFont(Scripts().back());
  EXPECT_EQ(WidthOf(latin, "AVfi"),
            WidthOf(latin, "A") + WidthOf(latin, "V") + WidthOf(latin, "f") + WidthOf(latin, "i"));
}

TEST(Glyphs, DrawingStopsAtTheEdges) {
  Font font = MakeFont(Scripts()[0]);
  std::vector<std::uint32_t> whole(100 * 40), part(30 * 9);
  font.LayOut("한글 ABC").Draw({whole.data(), 100, 40}, 20, 20, 1);
  font.LayOut("한글 ABC").Draw({part.data(), 30, 9}, -10, -3, 1);
  for (int i = 0; i < 30 * 9; ++i) EXPECT_EQ(part[i], whole[(i / 30 + 23) * 100 + i % 30 + 30]) << i;
  font.LayOut("한글").Draw({nullptr, 0, 0}, 0, 0, 1);
}

TEST(Glyphs, ControlCharactersTakeNoRoom) {
  Font font = MakeFont(Scripts()[0]);
  EXPECT_EQ(WidthOf(font, "\r\nab\r\n"), WidthOf(font, "ab"));
  EXPECT_EQ(WidthOf(font, ""), 0);
  EXPECT_EQ(WidthOf(font, "\n"), 0);
  EXPECT_EQ(font.LayOut("ab\r\n").GetFittingLength(1000), 4);
}

TEST(Glyphs, AllFontsForgetOldTextsAndLayThemOutAnew) {
  Font font = MakeFont(Scripts().back());
  const int width = WidthOf(font, "first");
  std::vector<std::unique_ptr<Font>> others;
  for (int size = 10; size < 20; ++size) {
    others.push_back(std::make_unique<Font>(FontRequest{{"Mona"}, "ja", size, size, false, 932}));
    for (int i = 0; i < 50; ++i) others.back()->LayOut(std::string(250, 'm') + std::to_string(i));
    EXPECT_LE(platform::RunStore::GetInstance().CountSpans(), 2 * platform::RunStore::kSpansKept);
  }
  EXPECT_EQ(WidthOf(font, "first"), width);
}

namespace {

// An embedded font that holds its data as they are.
Bytes EmbedFont(const Bytes& trueType) {
  ByteWriter out;
  const auto name = [&](std::string_view text) {
    out.U16(static_cast<std::uint16_t>(text.size() * 2));
    for (char letter : text) out.U16(static_cast<std::uint8_t>(letter));
  };
  out.U32(0).U32(static_cast<std::uint32_t>(trueType.size())).U32(0x00020001).U32(0);
  for (int i = 0; i < 10; ++i) out.U8(0);
  out.U8(1).U8(0).U32(400).U16(0).U16(0x504C);
  for (int i = 0; i < 11; ++i) out.U32(0);
  out.U16(0);
  for (const char* text : {"Family", "Regular", "1", "Family"}) {
    name(text);
    out.U16(0);
  }
  out.U16(0).Span(trueType);
  out.PutAt(0, static_cast<std::uint32_t>(out.Size()));
  return out.Take();
}

}  // namespace

TEST(EmbeddedFont, IsKnownByTheNameItWasGiven) {
  std::ifstream in("/usr/share/fonts/truetype/dejavu/DejaVuSans-Bold.ttf", std::ios::binary);
  const Bytes trueType{std::istreambuf_iterator<char>(in), {}};
  ASSERT_FALSE(trueType.empty());
  TempFolder folder;
  const Bytes file = EmbedFont(trueType);
  platform::WriteFile("a.eot", file);
  const Script usual{"en", "Liberation Sans", 1252, ""}, embedded{"en", "Deco_10.eot", 1252, ""};
  Font plain = MakeFont(usual);
  {
    Font missing = MakeFont(embedded);
    EXPECT_GT(WidthOf(missing, "Wide"), 0) << "the usual face takes its place";
  }
  ASSERT_TRUE(platform::AddEmbeddedFont("Deco_10.eot", "a.eot"));
  Font font = MakeFont(embedded);
  EXPECT_GT(WidthOf(font, "Wide mmm"), WidthOf(plain, "Wide mmm"));

  platform::WriteFile("b.eot", ByteSpan(file).first(file.size() / 2));
  EXPECT_FALSE(platform::AddEmbeddedFont("b", "b.eot"));
  Bytes noise = file;
  for (std::size_t i = 0; i < noise.size(); i += 3) noise[i] ^= 0x5A;
  platform::WriteFile("b.eot", noise);
  EXPECT_FALSE(platform::AddEmbeddedFont("b", "b.eot"));
  EXPECT_FALSE(platform::AddEmbeddedFont("b", "missing.eot"));
}
