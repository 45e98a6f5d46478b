#include <chrono>
#include <ctime>

#include "app/app_window.h"
#include "app/client_info.h"
#include "app/modes/mode.h"
#include "base/chat_colors.h"
#include "base/text.h"
#include "data/client_context.h"
#include "platform/file_name.h"
#include "platform/files.h"
#include "platform/window/window.h"
#include "render/renderer.h"
#include "render/screen_draw.h"
#include "res/bitmap_res.h"
#include "ui/window_mgr.h"

namespace {

constexpr int kCtrl = 17;
constexpr const char* kWeekdays[] = {"Sunday", "Monday", "Tuesday", "Wednesday", "Thursday", "Friday", "Saturday"};

int shotCount = 0;  // numbers aren't used twice in a run

// The first service doesn't show ids: each digit has its letter.
std::string HideId(std::uint32_t id) {
  std::string letters = std::to_string(id % 1000000000);
  for (char& letter : letters) letter = "QRVNEMOSIT"[letter - '0'];
  return letters;
}

// The time in the picture's corner.
std::string MakeStamp() {
  const std::time_t now = std::time(nullptr);
  std::tm t{};
  localtime_r(&now, &t);
  std::string stamp = FormatToString("%d/%02d/%02d/%s  %02d: %02d: %02d", t.tm_year + 1900, t.tm_mon + 1, t.tm_mday,
                                     kWeekdays[t.tm_wday], t.tm_hour, t.tm_min, t.tm_sec);
  if (g_serviceType != kServiceKorea) return stamp;
  const std::uint32_t id = CClientContext::GetInstance().m_charId;
  return id ? stamp + "     " + HideId(id) : "";
}

void DrawStamp(int screenHeight) {
  const std::string stamp = MakeStamp();
  const int x = 4, y = screenHeight - 16;
  const Point outline[] = {{x + 1, y}, {x - 1, y}, {x, y + 1}, {x, y - 1}};
  for (const Point& place : outline) DrawScreenText(place.x, place.y, stamp, ColorRef(0));
  DrawScreenText(x, y, stamp, ColorRef(0xFFFFFF));
}

}  // namespace

void CMode::TakeScreenShot() {
  if (!m_screenShotReq) return;
  m_screenShotReq = 0;
  CRenderer& screen = *CRenderer::GetInstance();
  DrawStamp(screen.m_height);

  const std::string folder = g_programFolder + "\\ScreenShot";
  const bool hasFolder = platform::MakeFolder(folder);
  const bool isVietnam = g_serviceType == kServiceVietnam;
  const bool isBmp = platform::IsKeyDown(kCtrl) && !isVietnam;
  std::string start = folder + "\\" + SanitizeFileName(m_screenShotName) + "screen";
  if (!isVietnam) start += SanitizeFileName(CClientContext::GetInstance().m_serverName);
  std::string path;
  do {
    path = FormatToString("%s%03d%s", start, shotCount++, isBmp ? ".bmp" : ".jpg");
  } while (platform::FileExists(path));

  const auto* logo = CResourceCache::GetInstance().Get<CBitmapRes>("scr_logo.bmp");
  const bool isSaved = hasFolder && (isBmp ? screen.SaveBMP(path, logo) : screen.SaveJPG(path, logo));
  UIWindowMgr::GetInstance().AddChatLine(platform::ShownPath(path) + (isSaved ? " is Saved." : " can't be written."),
                                         ColorRef(isSaved ? kChatGreen : kChatRed));
  m_screenShotName.clear();
}
