#include "app/client_info.h"
#include "app/modes/mode.h"
#include "app/mouse_device.h"
#include "base/text.h"
#include "render/d3d_device.h"
#include "render/dc/dc.h"
#include "render/screen_draw.h"
#include "render/texture_mgr.h"
#include "res/bitmap_res.h"
#include "ui/window_mgr.h"

namespace {

enum Part : std::int8_t { kNothing, kPanels, kBadge, kGradeMark, kTapes, kSpare };
constexpr int kMarkGap = 10;

// The places of the parts are told in cells: a quarter of the screen wide, a third high.
struct Grid {
  explicit Grid(const UIWindowMgr& windows) : width(windows.m_screenWidth / 4), height(windows.m_screenHeight / 3) {}
  int X(int origin, double cells) const { return static_cast<int>(origin + cells * width); }
  int Y(int origin, double cells) const { return static_cast<int>(origin + cells * height); }
  bool IsInside(Point at, Point origin, double left, double top, double right, double bottom) const {
    return at.x > origin.x + left * width && at.x < origin.x + right * width && at.y > origin.y + top * height &&
           at.y < origin.y + bottom * height;
  }
  int width, height;
};

Point GetPanelOrigin(const UIWindowMgr& windows) {
  return {windows.m_loginPanelX, windows.m_loginPanelY - (g_serviceType == kServiceKorea ? 25 : 0)};
}

bool HasSpare() { return g_serviceType != kServiceKorea && g_backgroundVariant > 0; }

// The later ones lie on top.
Part FindPart(const UIWindowMgr& windows, Point at) {
  const Grid grid(windows);
  const int markX = windows.m_gradeMarkX, markY = windows.m_gradeMarkY;
  Part part = kNothing;
  if (at.x > markX && at.x < markX + windows.m_gradeMarkWidth && at.y > markY &&
      at.y < markY + windows.m_gradeMarkHeight) {
    part = kGradeMark;
  }
  if (grid.IsInside(at, {windows.m_loginBadgeX, windows.m_loginBadgeY}, 3.3, 2.4, 3.9, 2.8)) part = kBadge;
  if (grid.IsInside(at, GetPanelOrigin(windows), 0.1, 0.3, 1.8, 1.2)) part = kPanels;
  if (HasSpare() && grid.IsInside(at, {windows.m_loginSpareX, windows.m_loginSpareY}, 2.2, 0, 3.5, 3)) part = kSpare;
  if (grid.IsInside({1, at.y}, {0, windows.m_loginTapeY}, 0, 2.7, 1, 3)) part = kTapes;
  return part;
}

void MovePart(UIWindowMgr& windows, int dx, int dy) {
  const auto move = [](std::int16_t& place, int by) { place = static_cast<std::int16_t>(place + by); };
  switch (windows.m_loginDragPart) {
    case kPanels:
      move(windows.m_loginPanelX, dx);
      move(windows.m_loginPanelY, dy);
      break;
    case kBadge:
      move(windows.m_loginBadgeX, dx);
      move(windows.m_loginBadgeY, dy);
      break;
    case kGradeMark:
      windows.m_gradeMarkX += dx;
      windows.m_gradeMarkY += dy;
      break;
    case kTapes:
      if (windows.m_loginTapeY + dy >= 0) move(windows.m_loginTapeY, dy);
      break;
    case kSpare:
      move(windows.m_loginSpareX, dx);
      break;
    default:
      break;
  }
}

void DrawPart(CMode& mode, const std::string& name, const Rect& rect) {
  CTexture* texture = CTextureMgr::GetInstance().GetTexture("유저인터페이스\\" + name);
  mode.DrawTexture(rect, 0, 0.0999f, Argb(0xFFFFFFFF), texture, 0, 0, 1, 1);
}

}  // namespace

void UIWindowMgr::DrawLoginBackground() {
  if (m_gradeMarkX == 0) m_gradeMarkX = m_screenWidth - m_gradeMarkWidth - kMarkGap;
  if (m_gradeMarkY == 0) m_gradeMarkY = kMarkGap;
  const CMouseDevice& mouse = CMouseDevice::GetInstance();
  if (mouse.m_leftState == CMouseDevice::kPressed) m_loginDragPart = FindPart(*this, {mouse.m_x, mouse.m_y});
  if (mouse.m_leftState == CMouseDevice::kHeld) MovePart(*this, mouse.m_dx, mouse.m_dy);

  const Grid grid(*this);
  m_loginTapeTop = static_cast<std::int16_t>(grid.Y(m_loginTapeY, 2.5));
  CMode* mode = CModeController::GetInstance().GetMode();
  if (!mode) return;
  const char* tile =
      g_serviceType != kServiceKorea && g_backgroundVariant == 0 ? "T2_배경%d-%d.bmp" : "T_배경%d-%d.bmp";
  for (int column = 0; column < 4; ++column) {
    const int left = column * grid.width;
    for (int row = 0; row < 3; ++row) {
      const int top = row * grid.height;
      DrawPart(*mode, FormatToString(tile, row + 1, column + 1), {left, top, left + grid.width, top + grid.height});
    }
  }
  for (int column = 0; column < 4; ++column) {
    const int left = column * grid.width;
    DrawPart(*mode, FormatToString("T_테입%d.tga", column + 1),
             {left, m_loginTapeTop, left + grid.width, grid.Y(m_loginTapeY, 3)});
  }
  DrawPart(*mode, "T_GameGrade.tga",
           {m_gradeMarkX, m_gradeMarkY, m_gradeMarkX + m_gradeMarkWidth, m_gradeMarkY + m_gradeMarkHeight});
  const Point badge{grid.X(m_loginBadgeX, 3.1), grid.Y(m_loginBadgeY, 2.4)};
  DrawPart(*mode, "T_네모리스성인.tga", {badge.x, badge.y, badge.x + grid.width, grid.Y(badge.y, 0.5)});
  const Point panels = GetPanelOrigin(*this);
  for (int i = 0; i < 4; ++i) {
    const int left = grid.X(panels.x + i % 2 * grid.width, 0.2), top = grid.Y(panels.y, 0.1) + i / 2 * grid.height;
    DrawPart(*mode, FormatToString("T_R%d.tga", i + 1), {left, top, left + grid.width, grid.Y(top, i < 2 ? 1 : 0.5)});
  }
}

// Seen while the tapes lie low enough.
void UIWindowMgr::DrawBuildMark() {
  constexpr char kBuild[] = "W2MB6NQ-P4JD9VE-K7SA2HL-C8RU5FY-N6GT3XB";
  constexpr ColorRef kBlack(0), kWhite(0xFFFFFF);
  if (m_loginTapeTop + 80 < m_screenHeight) return;
  const int x = m_screenWidth - MeasureScreenText(kBuild).width - 60, y = m_screenHeight - 16;
  for (const Point& by : {Point{1, 0}, Point{-1, 0}, Point{0, 1}, Point{0, -1}}) {
    DrawScreenText(x + by.x, y + by.y, kBuild, kBlack);
  }
  DrawScreenText(x, y, kBuild, kWhite);
}

void UIWindowMgr::DrawBitmapAt(int x, int y, const CBitmapRes* bitmap) {
  if (!bitmap) return;
  const int width = bitmap->m_width, height = bitmap->m_height;
  const auto picture = CreateDCBitmap(width, height);
  picture->PutPixels(0, 0, width, height, bitmap->m_pixels.data(), false);
  picture->Present(x, y, width, height, Argb(0xFFFFFFFF));
}
