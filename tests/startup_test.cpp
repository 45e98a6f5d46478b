#include "startup.h"

#include <gtest/gtest.h>
#include <sanitizer/lsan_interface.h>

#include <cstdlib>

#include "particles/effect_mgr.h"
#include "platform/files.h"
#include "platform/jpeg.h"
#include "platform/window/window.h"
#include "render/renderer.h"
#include "res/resource.h"
#include "shown_boxes.h"
#include "temp_folder.h"
#include "test_world.h"

namespace {

// Tells what was left of the client when it was unloaded.
struct Witness : CRes {
  std::unique_ptr<CRes> Clone() const override { return std::make_unique<Witness>(); }
  bool Load(const std::string&) override { return Lock(); }
  void Reset() override { managersAtUnload = CEffectMgr::GetInstance() != nullptr; }
  static inline std::optional<bool> managersAtUnload;
};

struct Client : testing::Test {
  TempFolder folder;
  ShownBoxes boxes;
};

void Push(platform::Event::Kind kind, int key = 0) {
  platform::Event event;
  event.kind = kind;
  event.key = key;
  platform::PushEvent(event);
}

}  // namespace

TEST_F(Client, StartsTakesAScreenShotAndQuits) {
  constexpr int kPrintScreen = 0x2C;
#if defined(__SANITIZE_ADDRESS__)
  const __lsan::ScopedDisabler driverLeaks;  // it goes with the window, and then has no name to be excused by
#endif
  LinkTestWorld();
  CResourceCache& cache = CResourceCache::GetInstance();
  cache.RegisterType("witness", "", std::make_unique<Witness>());
  ASSERT_TRUE(cache.GetRes("a.witness"));
  Push(platform::Event::Kind::KeyUp, kPrintScreen);
  Push(platform::Event::Kind::Close);

  EXPECT_EQ(RunClient(""), 0);
  EXPECT_EQ(boxes.Texts(), "");
  EXPECT_EQ(Witness::managersAtUnload, false) << "they may hold resources";
  EXPECT_FALSE(platform::HasWindow() || CRenderer::GetInstance());
  EXPECT_TRUE(platform::IsFolder("Replay"));
  const Bytes saved = platform::ReadFile("SaveData\\OptionInfo.lua").value();
  const std::string options(saved.begin(), saved.end());
  EXPECT_TRUE(options.starts_with("CmdOnOffList[")) << options;
  EXPECT_NE(options.find("OptionInfoList[\"WIDTH\"]"), options.npos);
  const std::vector<std::string> shots = platform::ListFolder("ScreenShot", "*000.jpg");
  ASSERT_EQ(shots.size(), 1u);
  EXPECT_TRUE(platform::ReadJpeg(platform::ReadFile("ScreenShot\\" + shots[0]).value()));
}

TEST_F(Client, UndoesEachStartThatFails) {
#if defined(__SANITIZE_ADDRESS__)
  const __lsan::ScopedDisabler driverLeaks;
#endif
  const auto fail = [] {
    ShownBoxes shown;
    shown.answer = BoxResult::No;
    EXPECT_EQ(RunClient(""), 1) << shown.Texts();
    EXPECT_FALSE(platform::HasWindow() || CRenderer::GetInstance() || CEffectMgr::GetInstance());
    return shown.Texts();
  };
  const std::string here = folder.Path();
  EXPECT_EQ(fail(), "There is no game data in " + here + "/|");

  LinkTestWorld();
  const std::string question = here + "/rdata.nmp can't be read. Go on without it?|";
  std::filesystem::rename("rdata.nmp", "whole");
  EXPECT_EQ(fail(), question);
  platform::WriteFile("rdata.nmp", "damaged");
  EXPECT_EQ(fail(), question);
  std::filesystem::rename("whole", "rdata.nmp");

  CEffectMgr::CreateInstance();
  EXPECT_EQ(fail(), "CEffectMgr::CreateInstance()|");

  platform::MakeFolder("SaveData");
  platform::WriteFile("SaveData\\OptionInfo.lua",
                      "OptionInfoList = {ISFULLSCREENMODE = 1, WIDTH = 10240, HEIGHT = 0}\r\n");
  EXPECT_EQ(fail(), "Cannot init d3d OR nmp file has problem.|");
  platform::RemoveFile("SaveData\\OptionInfo.lua");

  Push(platform::Event::Kind::Close);
  EXPECT_EQ(RunClient(""), 0) << boxes.Texts();

  for (const char* name : {"SDL_VIDEODRIVER", "DISPLAY", "WAYLAND_DISPLAY", "XDG_RUNTIME_DIR"}) unsetenv(name);
  EXPECT_TRUE(fail().starts_with("Window Creation Failed\nNo "));
}
