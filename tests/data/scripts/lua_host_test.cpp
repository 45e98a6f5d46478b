#include <cstdlib>
#include <filesystem>
#include <lua.hpp>

#include "data/script_run.h"
#include "data/scripts/script_chunk.h"
#include "platform/process.h"
#include "source_dir.h"

namespace {

struct LuaHostTest : ScriptRun {};

TEST_F(LuaHostTest, PassesEachKindBothWays) {
  ASSERT_TRUE(
      Run("function All(...) return ... end\n"
          "function Other() return -3.9, nil, nil, 12, {} end"));
  bool flag = false;
  int number = 0;
  double real = 0;
  std::string text;
  EXPECT_TRUE(host.CallFunc("All", "bdls>bdls", true, -7, 0.5, std::string("a\0b", 3), &flag, &number, &real, &text));
  EXPECT_TRUE(flag);
  EXPECT_EQ(number, -7);
  EXPECT_EQ(real, 0.5);
  EXPECT_EQ(text.size(), 3u);
  int missing = 5;
  std::string none = "kept", digits;
  EXPECT_TRUE(host.CallFunc("Other", ">ddss", &number, &missing, &none, &digits));
  EXPECT_EQ(number, -3);
  EXPECT_EQ(missing, 0);
  EXPECT_EQ(none, "kept");
  EXPECT_EQ(digits, "12");
  EXPECT_EQ(boxes.Texts(), "");
}

TEST_F(LuaHostTest, AFailingFunctionIsToldOnceAndKeepsTheCallersDefault) {
  ASSERT_TRUE(
      Run("function Fail(id) error('no ' .. id) end\n"
          "function Fine() return 1 end"));
  int value = 42;
  for (int id = 0; id < 1000; ++id) {
    EXPECT_FALSE(host.CallFunc("Fail", "d>d", id, &value));
    EXPECT_FALSE(host.CallFunc("Missing", "d>d", id, &value));
  }
  EXPECT_EQ(value, 42);
  EXPECT_EQ(boxes.Texts(), "[string \"buf\"]:1: no 0\n|attempt to call a nil value\n|");
  EXPECT_TRUE(host.CallFunc("Fine", ">d", &value));
  EXPECT_EQ(value, 1);
}

TEST_F(LuaHostTest, GlobalsThatRefuseUnknownNamesStopNothing) {
  ASSERT_TRUE(
      Run("Known = {3.5, x = 8}\n"
          "setmetatable(_G, {__index = function(_, name) error('unknown ' .. name) end})"));
  EXPECT_EQ(host.GetTableInt("Known", 1), 3);
  EXPECT_EQ(host.GetTableInt("Known", "x"), 8);
  EXPECT_EQ(host.GetTableInt("Known", 7), -1);
  EXPECT_EQ(host.GetTableInt("Other", 7), -1);
  EXPECT_EQ(host.GetGlobalInt("Other"), -1);
  EXPECT_FALSE(host.IsGlobalTable("Other"));
  EXPECT_TRUE(host.IsGlobalTable("Known"));
  EXPECT_FALSE(host.CallFunc("Other", ""));
}

TEST_F(LuaHostTest, WithoutAStateNothingHappens) {
  host.Close();
  int value = 6;
  EXPECT_FALSE(host.LoadFile("script"));
  EXPECT_FALSE(host.CallFunc("Any", ">d", &value));
  EXPECT_EQ(host.GetGlobalInt("Any"), 0);
  EXPECT_EQ(host.GetTableInt("Any", 1), -1);
  EXPECT_EQ(value, 6);
  EXPECT_EQ(boxes.Texts(), "");
}

TEST_F(LuaHostTest, RunsCompiledScriptsOf32BitMachines) {
  const std::filesystem::path fixture = SourceDir() + "/tests/data/greeting_32bit.lub";
  platform::MakeFolder("System");
  platform::WriteFile("System\\script.lua", "error('the compiled script comes first')");
  std::filesystem::copy_file(fixture, "System/script.lub");
  ASSERT_TRUE(host.LoadFile("System\\script", false, true)) << boxes.Texts();
  std::string greeting;
  EXPECT_TRUE(host.CallFunc("Greet", "s>s", "Mina", &greeting));
  EXPECT_EQ(greeting, "Hello, Mina!");
  EXPECT_EQ(host.GetTableInt("Numbers", "half"), 0);
  EXPECT_EQ(host.GetTableInt("Numbers", 3), 30);

  const Bytes whole = *platform::ReadFile("System\\script.lub");
  for (std::size_t length = 1; length < whole.size(); length += 7) {
    platform::WriteFile("System\\script.lub", ByteSpan(whole).first(length));
    EXPECT_FALSE(host.LoadFile("System\\script", false, true)) << length;
  }
}

// Lua makes room for what a length claims before it looks whether that much follows.
TEST(ScriptChunk, AsksForNoMoreMemoryThanItHas) {
  std::size_t most = 0;
  const auto allocate = [](void* most, void* block, std::size_t, std::size_t size) -> void* {
    *static_cast<std::size_t*>(most) = std::max(*static_cast<std::size_t*>(most), size);
    if (size != 0) return std::realloc(block, size);
    std::free(block);
    return nullptr;
  };
  lua_State* state = lua_newstate(allocate, &most);
  for (const int lengthSize : {4, 8, 0, 7}) {
    std::string script("\x1BLua\x51\x00\x01\x04\x00\x04\x08\x00", 12);
    script[8] = static_cast<char>(lengthSize);
    script.append("\x00\x00\x00\x04\x00\x00\x00\x00", 8).resize(40);
    EXPECT_NE(LoadChunk(state, script, "damaged", ScriptForm::kSourceOrCompiled), 0) << lengthSize;
  }
  EXPECT_LT(most, 1u << 20);
  lua_close(state);
}

TEST_F(LuaHostTest, ScriptsStayInTheGamesFolder) {
  // The game's folder is one below the test's own, where the file lies that no script may reach.
  const std::filesystem::path secret = std::filesystem::current_path() / "secret.lua";
  platform::WriteFile("secret.lua", "leaked = true");
  std::filesystem::create_directory("game");
  std::filesystem::current_path("game");
  platform::MakeFolder("SaveData");
  platform::WriteFile("SaveData\\Module.lua", "loaded = true");
  EXPECT_TRUE(Run("secret = '" + secret.string() + "'" + R"(
    local file = assert(io.open("SaveData\\Keys.lua", "w"))
    file:write("x = 5")
    file:close()
    dofile("savedata\\keys.lua")
    assert(x == 5)
    assert(os.rename("SaveData\\Keys.lua", "SaveData\\Old.lua"))
    require "SaveData.Module"
    assert(loaded)
    for line in io.lines("SaveData/Old.lua") do assert(line == "x = 5") end
    assert(os.remove("SaveData\\Old.lua"))
    for _, outside in ipairs {secret, "C:" .. secret, "..\\secret.lua", "SaveData\\..\\..\\secret.lua"} do
      assert(not io.open(outside))
      assert(not loadfile(outside))
      assert(not pcall(dofile, outside))
      assert(not pcall(io.lines, outside))
      assert(not pcall(io.input, outside))
      assert(not os.remove(outside))
      assert(not os.rename("script.lua", outside))
    end
    package.path = secret .. ";../?.lua"
    assert(not pcall(require, "secret"))
    assert(not (os.execute or io.popen or package.loadlib or os.tmpname or os.exit))
    for name in pairs(require "debug") do assert(name == "traceback", name) end
    assert(debug.traceback())
    assert(#package.loaders == 2)
    assert(not io.stdin and io.read() == nil)
    assert(not os.setlocale)
  )")) << boxes.Texts();
  EXPECT_EQ(std::filesystem::file_size(secret), 13u);
}

TEST_F(LuaHostTest, ScriptsChangeNoProgram) {
  platform::WriteFile("Quorvane_XW.exe", "launcher");
  platform::WriteFile("Keys.txt", "old");
  EXPECT_TRUE(Run(R"(
    for _, program in ipairs {"Quorvane_XW.exe", "Patchup_XW.exe", "patchup_xw.EXE\\.", "Patchup_XW.exe\0.txt",
                              "nospam.dll"} do
      for _, mode in ipairs {"w", "ab", "r+"} do assert(not io.open(program, mode)) end
      assert(not pcall(io.output, program))
      assert(not os.rename("script.lua", program))
      assert(not os.rename(program, "harmless.txt"))
      assert(not os.remove(program))
    end
    assert(io.open("Quorvane_XW.exe")):close()
    c_ChangeDirectoryOfDatas("Keys.txt", ".", "Patchup_XW.exe")
  )")) << boxes.Texts();
  EXPECT_FALSE(platform::FileExists("Patchup_XW.exe"));
  EXPECT_TRUE(platform::IsProgramPath(platform::ProgramFile()));
  EXPECT_TRUE(platform::IsProgramPath(platform::ProgramFile() + "\\.."));
}

}  // namespace
