#include <algorithm>
#include <string>
#include <vector>

#include "app/home_text.h"
#include "base/date_text.h"
#include "data/client_context.h"
#include "ui/frame_window.h"
#include "ui/make_controls.h"
#include "ui/window_mgr.h"
#include "windows/hud/windows.h"

namespace {

CClientContext::MemorialDungeon& GetReservedDungeon() { return CClientContext::GetInstance().m_memorialDungeon; }

// How the party's reserved dungeon stands. Closing the window forgets the dungeon, so the player only hides it.
class UIMemorialDunWnd : public UIFrameWnd {
 public:
  static Point Place(Size screen, Size own) {
    const auto& dungeon = GetReservedDungeon();
    if (dungeon.wndX == -1 && dungeon.wndY == -1) return {0, 310};
    return {std::max(std::min(dungeon.wndX, screen.width - own.width), 0),
            std::max(std::min(dungeon.wndY, screen.height - own.height), 0)};
  }

  static void Forget(UIWindow* /*window*/) {
    auto& dungeon = GetReservedDungeon();
    dungeon.name.clear();
    dungeon.firstTime = dungeon.secondTime = 0;
    dungeon.state = dungeon.isWndShown = 0;
  }

 private:
  enum State { kWaiting, kReady, kEntered };

  void OnCreate(int cx, int cy) override {
    MakeCloseButton();
    MakeButton(*this, "btn_close", kBtnClose, cx - 46, cy - 24);
  }

  void StoreInfo() override {
    GetReservedDungeon().wndX = m_x;
    GetReservedDungeon().wndY = m_y;
  }

  // Esc takes it only while it is seen.
  void SetShow(int show) override {
    UIWindowMgr& windows = UIWindowMgr::GetInstance();
    UIFrameWnd::SetShow(show);
    if (show) {
      windows.PushRecentWindow(m_id);
    } else {
      windows.RemoveRecentId(m_id);
    }
  }

  void OnDraw() override {
    const auto& dungeon = GetReservedDungeon();
    DrawBody(DrawTitleBar(true, HomeText("메모리얼 던전", "Memorial Dungeon")));
    std::vector<std::string> name;
    SplitColorText(dungeon.name, name, m_w - 20);
    for (int i = 0; i < 3 && i < std::ssize(name); ++i) TextOut(10, 26 + 15 * i, name[i], 0, 0, 12, Rgb(30, 80, 160));
    const auto tell = [this](std::string_view what, const std::string& value) {
      TextOut(10, 78, what);
      TextOut(10, 96, value, 0, 0, 14);
    };
    const auto date = [](std::uint32_t time) { return FormatDate("%Y-%m-%d %H:%M", time); };
    if (dungeon.state == kWaiting)
      tell(HomeText("대기 순번", "Your place in line:"), std::to_string(dungeon.waitingNumber));
    if (dungeon.state == kReady) tell(HomeText("입장 기한", "Enter it before:"), date(dungeon.secondTime));
    if (dungeon.state == kEntered) tell(HomeText("유지 기한", "It lasts until:"), date(dungeon.firstTime));
  }

  MsgArg OnMessage(const Message& message) override {
    if (message.id == UM_REFRESH) Invalidate();
    return UIFrameWnd::OnMessage(message);
  }

  void OnCommand(const Command& command) override {
    if (command.id == kBtnClose) SetShow(0);
  }
};

}  // namespace

void AddMemorialDunWnd() {
  AddWindowSpec({.id = kWndMemorialDun,
                 .make = New<UIMemorialDunWnd>,
                 .size = {200, 150},
                 .place = UIMemorialDunWnd::Place,
                 .mayOpen = [] { return !GetReservedDungeon().name.empty(); },
                 .afterMake = [](UIWindow*) { GetReservedDungeon().isWndShown = 1; },
                 .beforeClose = UIMemorialDunWnd::Forget});
}
