#include "windows/window_desk.h"

#include <cctype>
#include <cstdlib>

#include "app/client_info.h"
#include "app/mouse_device.h"
#include "app/window_input.h"
#include "base/clock.h"
#include "fs/archive_set.h"
#include "game/game_mode.h"
#include "managers.h"
#include "platform/files.h"
#include "platform/window/window.h"
#include "render/renderer.h"
#include "render/texture_mgr.h"
#include "res/resource.h"
#include "startup.h"
#include "test_world.h"
#include "ui/dialogs/message_box.h"
#include "ui/text/text_viewer.h"

class WindowDesk::Mode : public CGameMode {
 public:
  explicit Mode(WindowDesk& desk) : desk_(desk) {}
  void OnInit(const std::string& name) override { m_rswName = name; }
  void OnExit() override {}

  void OnUpdate() override {  // a box waits
    if (const auto* box = dynamic_cast<UIMessageBox*>(desk_.windows.m_modalWnd)) {
      desk_.boxTexts_ += box->m_shownText + '|';
      desk_.windows.m_modalResult = box->m_escId != kBtnNo ? box->m_enterId : desk_.refusesBoxes ? kBtnNo : kBtnYes;
    } else {
      desk_.windows.m_modalResult = desk_.refusesBoxes ? kBtnCancel : kBtnOk;
    }
  }

  MsgArg SendMsg(int message, MsgArg a, MsgArg b, MsgArg c, MsgArg d) override {
    const MsgArg values[] = {a, b, c, d};
    int count = 4;
    while (count > 0 && values[count - 1] == 0) --count;
    desk_.asked_ += std::to_string(message);
    for (int i = 0; i < count; ++i) {
      const bool isText = desk_.textValues_[message] & 1 << i;
      desk_.asked_ += ' ' + (isText ? std::string(TextFromMsgArg(values[i])) : std::to_string(values[i]));
    }
    desk_.asked_ += '|';
    return desk_.onAsk ? desk_.onAsk(message, a, b, c, d) : 0;
  }

 private:
  WindowDesk& desk_;
};

void WindowDesk::SetUp() {
  OpenTestWorld();
  FreezeClock(NowMs());
  ConnectRooms();
  ReadClientInfo("clientinfo_english.xml");
  g_readFolderFirst = true;  // a test may write files that stand in for the sample's
  context.Init();
  ASSERT_EQ(CreateManagers(), nullptr);
  ScreenTest::SetUp();
  windows.SetScreenSize(kWidth, kHeight);
  windows.LoadUIRectInfo();
  CModeController& modes = CModeController::GetInstance();
  modes.SetMaker(kGameMode, [this] { return std::make_unique<Mode>(*this); });
  modes.EnterMode(kGameMode, "desk.rsw");
}

void WindowDesk::TearDown() {
  EXPECT_EQ(complaints_.Texts(), "");
  windows.RemoveAllWindows();
  CModeController::GetInstance().LeaveMode();
  DestroyManagers();
  CResourceCache::GetInstance().UnloadAll();
  CTextureMgr::GetInstance().Clear();
  ScreenTest::TearDown();
  context.Shutdown();
  ResumeClock();
}

void WindowDesk::AddFile(const std::string& path, const Bytes& data) {
  const std::string name = "data\\" + path;
  platform::MakeFolder(name.substr(0, name.rfind('\\')));
  platform::WriteFile(name, data);
}

// ---- The player ----

void WindowDesk::Wait(int milliseconds) { FreezeClock(NowMs() + milliseconds); }

void WindowDesk::PassInput(int left, int right, int wheel) {
  CMouseDevice& mouse = CMouseDevice::GetInstance();
  mouse.m_leftState = left, mouse.m_rightState = right, mouse.m_wheel = wheel;
  windows.ProcessInput();
}

void WindowDesk::Hover(const UIWindow& window, int x, int y) {
  Wait(1000);
  window.GetGlobalPos(x, y);
  CMouseDevice& mouse = CMouseDevice::GetInstance();
  mouse.m_x = x, mouse.m_y = y;
  PassInput();  // it moves,
  PassInput();  // and rests
}

void WindowDesk::Click(const UIWindow& window, int x, int y) {
  Hover(window, x, y);
  PassInput(CMouseDevice::kPressed);
  PassInput(CMouseDevice::kReleased);
}

void WindowDesk::DoubleClick(const UIWindow& window, int x, int y) {
  Click(window, x, y);
  PassInput(CMouseDevice::kDoubleClick);
  PassInput(CMouseDevice::kReleased);
}

void WindowDesk::RightClick(const UIWindow& window, int x, int y) {
  Hover(window, x, y);
  PassInput(CMouseDevice::kUp, CMouseDevice::kPressed);
  PassInput(CMouseDevice::kUp, CMouseDevice::kReleased);
}

void WindowDesk::Drag(const UIWindow& window, int x, int y, int dx, int dy) {
  Hover(window, x, y);
  PassInput(CMouseDevice::kPressed);
  CMouseDevice& mouse = CMouseDevice::GetInstance();
  mouse.m_x += dx, mouse.m_y += dy;
  PassInput(CMouseDevice::kHeld);
  PassInput(CMouseDevice::kReleased);
}

void WindowDesk::Wheel(const UIWindow& window, int delta) {
  Hover(window, window.m_w / 2, window.m_h / 2);
  PassInput(CMouseDevice::kUp, CMouseDevice::kUp, delta);
}

void WindowDesk::Press(int key) {
  windows.Render();
  Wait(1000);
  PassInput();
  windows.Render();
  platform::Event event;
  event.kind = platform::Event::Kind::KeyDown;
  event.key = key;
  ProcessInputEvent(event);
}

void WindowDesk::Type(std::string_view text) {
  for (const unsigned char letter : text) {
    Press(std::isalnum(letter) ? std::toupper(letter) : ' ');
    platform::Event event;
    event.kind = platform::Event::Kind::Char;
    event.character = letter;
    ProcessInputEvent(event);
  }
}

// ---- The screen ----

void WindowDesk::DrawFrame() {
  PassInput();
  CModeController::GetInstance().GetMode()->UpdateBalloonText();
  windows.ProcessWindows();
  renderer->Clear(true);
  windows.Render();
  renderer->DrawScene();
  ReadScreen();
}

void WindowDesk::Look(const std::string& name) {
  DrawFrame();
  const char* folder = std::getenv("WINDOW_PICTURES");
  if (!folder) return;
  EXPECT_TRUE(renderer->SaveJPG(platform::GamePath(folder + ("/" + name + ".jpg")), nullptr));
}
