#include <string>

#include "base/text.h"
#include "game/game_run.h"
#include "ui/window.h"

namespace {

using FirstPlaces = GameRun;

TEST_F(FirstPlaces, LieOnScreensOfEverySize) {
  Context().m_petClass = Context().m_homunActorValue = Context().m_merActorValue = 1002;
  Context().m_memorialDungeon.name = "Old Well";
  for (const auto [width, height] : {Size{640, 480}, Size{1024, 768}, Size{1920, 1080}}) {
    Windows().RemoveAllWindows();
    Windows().SetScreenSize(width, height);
    Windows().ResetAllWndInfo();
    std::string beyond;
    for (int id = 0; id < kWindowIds; ++id) {
      if (id == kWndSubChatMini) continue;  // a dot that nothing opens or places
      UIWindow* window = Windows().MakeWindow(id);
      if (!window) continue;
      if (id == kWndQuestDisplay) window->OnDraw();  // it takes the size of its lines
      const int x = window->m_x, y = window->m_y;
      if (window->IsShow() && (x < 0 || y < 0 || x + window->m_w > width || y + window->m_h > height)) {
        beyond += FormatToString("%d: %d x %d at %d, %d\n", id, window->m_w, window->m_h, x, y);
      }
      Windows().DeleteWindow(id);
    }
    EXPECT_EQ(beyond, "") << width << " x " << height;
  }
}

// Where the screen has no room for what hangs below it, the equipment makes some by itself.
TEST_F(FirstPlaces, ComeBackAfterASmallerScreen) {
  const auto start = [](Size screen) {
    Windows().RemoveAllWindows();
    Windows().SaveUIRectInfo();
    Windows().SetScreenSize(screen.width, screen.height);
    Windows().LoadUIRectInfo();
    return Windows().MakeWindow(kWndEquip);
  };
  start({1024, 768})->Move(700, 450);
  for (const auto& [screen, y] : {std::pair(Size{1024, 768}, 450), {{800, 600}, 310}, {{1024, 768}, 450}}) {
    EXPECT_EQ(start(screen)->m_y, y) << screen.width << " x " << screen.height;
  }
}

}  // namespace
