#pragma once

#include <array>
#include <string_view>

#include "sample/files.h"
#include "sample/paint/canvas.h"

// The look of all windows: cream paper, honey-coloured edges, rounded corners, blue for what is chosen.
namespace art {

inline constexpr Color kPaper = 0xFFFFFCF4;  // what texts lie on
inline constexpr Color kShade = 0xFFF6EBD3;  // paper in the shade: bars, wells
inline constexpr Color kEdge = 0xFFD9BC8C;   // around windows
inline constexpr Color kRim = 0xFFC79F63;    // around title bars
inline constexpr Color kMenuEdge = 0xFFCBA873;
inline constexpr Color kHollow = 0xFFFBF5E9;  // in slots
inline constexpr Color kBrown = 0xFFAF8450;   // around buttons
inline constexpr Color kText = 0xFF4B341C;    // captions
inline constexpr Color kLabel = 0xFF7A5A30;   // what a value means
inline constexpr Color kHoney = 0xFFF0B04A;   // what is lit
inline constexpr Color kChosen = 0xFFD5E5FA;  // behind what is chosen
inline constexpr Color kSky = 0xFF6E9FDC;     // signs and gauges
inline constexpr Color kLeaf = 0xFF7DB65F;
inline constexpr Color kRose = 0xFFE0705E;

enum class Push { kIdle, kLit, kPressed, kDim };

// The body of a button; what lies on a pressed one moves down by GetSink.
Canvas DrawPlate(int width, int height, Push push, float round = 4);
constexpr int GetSink(Push push) { return push == Push::kPressed ? 1 : 0; }

// A frame around paper, and a hollow in the paper.
void DrawPanel(Canvas& canvas, const Rect& rect, const Paint& inside = kPaper, Color edge = kEdge, float round = 3);
void DrawWell(Canvas& canvas, const Rect& rect, Color inside = kWhite);
void DrawTickBox(Canvas& canvas, int x, int y, bool isTicked);  // 10 pixels wide and high

// The parts of a window that are always alike. The title bar is 17 pixels high, the bar with the buttons 21.
inline constexpr int kTitleHeight = 17, kButtonBarHeight = 21;
Canvas DrawTitleMark(bool isLit = false);  // a drop of amber, 3 pixels from the window's corner
Canvas DrawTitleBar(int width, std::string_view title = {});
Canvas DrawButtonBar(int width);
Canvas DrawWindow(int width, int height, std::string_view title = {});

// Small signs, pixel by pixel: every row is a text in which '#' is drawn.
using Sign = std::vector<std::string_view>;
void DrawSign(Canvas& canvas, int x, int y, const Sign& sign, Color color);
void DrawSignCentered(Canvas& canvas, const Sign& sign, Color color, int dy = 0);
const Sign& GetArrow(char direction, bool isSmall = false);  // '^', 'v', '<' or '>'

// Letters with smooth edges, for pictures that are stretched and have nothing see-through behind them.
Canvas MakeSmoothText(std::string_view text, int size, Color color);

// Words in pictures: Korean at home, English for everybody else.
struct Words {
  std::string_view korean, english;
};
enum class Tongue { kKorean, kEnglish };
constexpr std::string_view Say(const Words& words, Tongue tongue) {
  return tongue == Tongue::kKorean ? words.korean : words.english;
}

// Names leave out the interface's folder and, unless it isn't a bitmap, the ending.
void AddPicture(SampleFiles& files, std::string_view name, const Canvas& picture, Tongue tongue = Tongue::kKorean);

// Calls draw(tongue) for each language.
template <class Draw>
void AddWordedPicture(SampleFiles& files, std::string_view name, const Draw& draw) {
  for (Tongue tongue : {Tongue::kKorean, Tongue::kEnglish}) AddPicture(files, name, draw(tongue), tongue);
}

}  // namespace art
