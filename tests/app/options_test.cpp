#include "app/options.h"

#include <gtest/gtest.h>

#include <fstream>
#include <iterator>

#include "app/app_window.h"
#include "app/client_info.h"
#include "app/movie.h"
#include "app/sound.h"
#include "data/client_context.h"
#include "platform/files.h"
#include "render/texture_mgr.h"
#include "res/spr_res.h"
#include "temp_folder.h"
#include "ui/manager/skin_mgr.h"

namespace {

// The data's option scripts, as short as they may be: they write their own part of the file first.
constexpr char kScripts[] = R"(
OptionInfoList = {}
function l_GetOptionValue(key) local value = OptionInfoList[key]; if value == nil then return -1 end; return value end
function SetCmdOnOffList() end
function SaveToFileCmdOnOffValueEx() local f = io.open("SaveData\\OptionInfo.lua", "w"); f:write("-- theirs\n"); f:close() end
)";

struct OptionsFile : testing::Test {
  OptionsFile() {
    CClientContext::GetInstance().m_luaHost = &host;
    platform::MakeFolder("SaveData");
    platform::WriteFile("SaveData\\scripts.lua", std::string_view(kScripts));
  }
  ~OptionsFile() override { CClientContext::GetInstance().m_luaHost = nullptr; }
  // As a start of the program does it.
  void Start(std::string_view file = {}) {
    if (!file.empty()) platform::WriteFile("SaveData\\OptionInfo.lua", file);
    host.Reset();
    ASSERT_TRUE(host.LoadFile("SaveData\\scripts", false, true));
    host.LoadFile("SaveData\\OptionInfo", false, true);
    LoadOptions();
  }
  TempFolder folder;
  CLuaHost host;
};

TEST_F(OptionsFile, TheOpeningMovieIsOpenedWhereItExists) {
  CMovie movie;
  EXPECT_FALSE(movie.Open());
  platform::WriteFile("openning.bik", "frames");
  EXPECT_TRUE(movie.Open());
  movie.Close();
  EXPECT_FALSE(movie.m_file);
}

TEST_F(OptionsFile, KeepsValuesWithinTheirLimits) {
  Start(
      "OptionInfoList[\"Outdoor_ViewLatitude\"] = -10.0\nOptionInfoList[\"Indoor_ViewDistance\"] = 350.0\n"
      "OptionInfoList[\"WIDTH\"] = -1\nOptionInfoList[\"HEIGHT\"] = 600\nOptionInfoList[\"SPRITEMODE\"] = 1\n"
      "OptionInfoList[\"TEXTUREMODE\"] = 0\n");
  EXPECT_EQ(g_options.outdoorLatitude, -25);
  EXPECT_EQ(g_options.indoorDistance, 300);
  EXPECT_EQ(g_windowWidth, 640);
  EXPECT_EQ(g_windowHeight, 600);
  EXPECT_FALSE(g_sprHalfWidth);
  EXPECT_TRUE(g_sprHalfHeight);
  EXPECT_EQ(CTextureMgr::s_detailDivisor, 4);
  EXPECT_EQ(CSkinMgr::GetInstance().m_curSkinName, CSkinMgr::kBasicSkin);
}

TEST_F(OptionsFile, LastsFromRunToRunWithoutGrowing) {
  Start();
  CSkinMgr::GetInstance().m_curSkinName = "night \"blue\"\\";
  SetEffectVolume(33);
  g_options.outdoorDistance = 321.5f;
  CClientContext::GetInstance().m_bLockMouse = 1;
  std::string first;
  for (int run = 0; run < 2; ++run) {
    SaveOptions();
    std::ifstream stream("SaveData/OptionInfo.lua", std::ios::binary);
    const std::string file(std::istreambuf_iterator<char>(stream), {});
    EXPECT_TRUE(file.starts_with("-- theirs\nOptionInfoList[\"Trilinear\"] = 0\r\n")) << file;
    if (run == 0) first = file;
    EXPECT_EQ(file, first);

    CSkinMgr::GetInstance().m_curSkinName = "";
    SetEffectVolume(0);
    g_options.outdoorDistance = 0;
    CClientContext::GetInstance().m_bLockMouse = 0;
    Start();
    EXPECT_EQ(CSkinMgr::GetInstance().m_curSkinName, "night \"blue\"\\");
    EXPECT_EQ(GetEffectVolume(), 33);
    EXPECT_EQ(g_options.outdoorDistance, 321.5f);
    EXPECT_EQ(CClientContext::GetInstance().m_bLockMouse, 1);
  }
}

TEST_F(OptionsFile, KeepsTheScriptsLinesAtTheFirstExit) {
  Start();
  platform::RemoveTree("SaveData");
  SaveOptions();
  EXPECT_EQ(platform::ReadFile("SaveData\\OptionInfo.lua").value().front(), '-');
  EXPECT_EQ(platform::ListFolder("SaveData"), std::vector<std::string>{"OptionInfo.lua"});
}

TEST_F(OptionsFile, IsNeverEmptiedInPlace) {
  Start("OptionInfoList[\"WIDTH\"] = 800\n");
  // A second name for the same bytes: it shows what a kill in the middle would leave.
  std::filesystem::create_hard_link("SaveData/OptionInfo.lua", "witness");
  const std::optional<Bytes> before = platform::ReadFile("witness");
  SaveOptions();
  EXPECT_EQ(platform::ReadFile("witness"), before);
  EXPECT_NE(platform::ReadFile("SaveData\\OptionInfo.lua"), before);
}

}  // namespace
