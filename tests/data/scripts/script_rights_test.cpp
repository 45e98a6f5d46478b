#include "data/scripts/script_rights.h"

#include <filesystem>
#include <lua.hpp>

#include "data/script_run.h"
#include "data/scripts/lua_state.h"
#include "data/scripts/script_libraries.h"

namespace {

// Runs scripts of both kinds in a folder of their own.
struct ScriptRights : ScriptRun {
  ~ScriptRights() override { KeepFromScripts("clientinfo.xml"); }

  // What a companion's script gives back.
  static std::string RunAsAnybody(const std::string& script) {
    const NLuaState state;
    OpenScriptLibraries(state.m_state, ScriptAuthor::kAnybody);
    platform::WriteFile("AI_lumvek\\AI.lua", script);
    lua_getglobal(state.m_state, "dofile");
    lua_pushliteral(state.m_state, "AI_lumvek\\AI.lua");
    lua_pcall(state.m_state, 1, 1, 0);
    const char* text = lua_tostring(state.m_state, -1);
    return text ? text : "";
  }
  std::string RunAsService(const std::string& script) {
    std::string answer;
    if (Run("function Try() " + script + " end")) host.CallFunc("Try", ">s", &answer);
    return answer;
  }
};

// A letter for each way that changes the file. None empties it.
constexpr char kWays[] = R"(
  local path, done = [[%]], ""
  local file = io.open(path, "a+")
  if file then file:close() done = done .. "o" end
  if pcall(io.output, path) then io.close() io.output(io.stdout) done = done .. "w" end
  if os.rename(path, "taken.log") then done = done .. "f" end
  if os.rename("other.log", path) then done = done .. "t" end
  if os.remove(path) then done = done .. "r" end
  return done)";

std::string MakeWays(std::string_view path) {
  std::string script = kWays;
  return script.replace(script.find('%'), 1, path);
}

}  // namespace

TEST_F(ScriptRights, NoneChangesWhatTheClientReadsOfItsService) {
  KeepFromScripts("servers.cfg");
  const struct {
    const char* path;
    bool isServices, isAnybodys;  // who may change it
  } kCases[] = {
      {"SaveData\\Keys.lua", true, false},
      {"savedata/Deeper\\..\\KEYS.lua", true, false},
      {"Chat\\log.txt", true, false},
      {"module.lua", true, false},
      {"AI_lumvek\\USER_AI\\own.lua", true, true},
      {"AI\\own.dat", true, true},
      {"TraceAI.txt", true, true},
      {"data.nmp", false, false},
      {"Event.NMP", false, false},
      {"data\\texture\\a.bmp", false, false},
      {"SaveData\\..\\DATA\\a.bmp", false, false},
      {".\\system/iteminfo.lub", false, false},
      {"clientinfo_english.xml", false, false},
      {"Servers.cfg", false, false},
      {"site.conf", false, false},
      {"ETCINFO.txt", false, false},
      {"tipOfTheday.txt", false, false},
      {"licence.txt", false, false},
      {"AI\\Quorvane_XW.exe\\x.txt", false, false},
  };
  for (const auto& [path, isServices, isAnybodys] : kCases) {
    for (const bool isService : {true, false}) {
      SCOPED_TRACE(std::string(path) + (isService ? " by the service" : " by anybody"));
      const std::string folder = std::string(path).substr(0, std::string(path).find_last_of("\\/") + 1);
      if (!folder.empty()) platform::MakeFolder(folder);
      platform::MakeFolder("AI_lumvek");
      platform::WriteFile(path, "kept");
      platform::WriteFile("other.log", "other");
      const bool isAllowed = isService ? isServices : isAnybodys;
      EXPECT_EQ(isService ? RunAsService(MakeWays(path)) : RunAsAnybody(MakeWays(path)), isAllowed ? "owftr" : "");
      EXPECT_EQ(platform::ReadFile(path).has_value(), !isAllowed);
      platform::RemoveFile(path);
    }
  }
}

// Another folder could take the place of the one that it lies in.
TEST_F(ScriptRights, TheServersFileIsKeptWithItsFolder) {
  KeepFromScripts("conf/servers.cfg");
  platform::MakeFolder("conf");
  platform::WriteFile("conf\\Servers.cfg", "kept");
  platform::WriteFile("other.log", "other");
  for (const char* path : {"conf\\Servers.cfg", "CONF"}) EXPECT_EQ(RunAsService(MakeWays(path)), "") << path;
}

// Nor does it make what isn't there yet.
TEST_F(ScriptRights, FilesDontMoveIntoTheData) {
  platform::WriteFile("Chat.txt", "");
  platform::MakeFolder("SaveData");
  platform::WriteFile("SaveData\\Keys.txt", "");
  EXPECT_TRUE(Run(R"(
    c_ChangeDirectoryOfDatas("Chat.txt", ".", "Data\\texture")
    c_ChangeDirectoryOfDatas("..\\Keys.txt", "SaveData\\Logs", "System")
    assert(not io.open("Site.conf", "w")))"))
      << boxes.Texts();
  for (const char* path : {"data", "System", "site.conf"}) EXPECT_FALSE(platform::FileExists(path)) << path;
}

// An archive of scripts may bring links along, and a file system may know a file by a second name.
TEST_F(ScriptRights, LinksLeadAroundNoGuard) {
  platform::MakeFolder("AI_lumvek\\USER_AI");
  platform::MakeFolder("SaveData");
  platform::WriteFile("SaveData\\Keys.lua", "kept");
  platform::WriteFile("site.conf", "kept");
  std::filesystem::create_directory_symlink("../SaveData", "AI_lumvek/saved");
  std::filesystem::create_symlink("../../site.conf", "AI_lumvek/USER_AI/site.txt");
  std::filesystem::create_symlink("site.conf", "linked.log");
  std::filesystem::create_hard_link("site.conf", "SITE~1.log");
  std::filesystem::create_symlink("../../missing.xml", "AI_lumvek/USER_AI/new.txt");
  for (const char* path : {"AI_lumvek\\saved\\Keys.lua", "AI_lumvek\\USER_AI\\site.txt", "linked.log", "SITE~1.log",
                           "AI_lumvek\\USER_AI\\new.txt"}) {
    platform::WriteFile("other.log", "other");
    EXPECT_EQ(RunAsAnybody(MakeWays(path)), "") << path;
    EXPECT_EQ(RunAsService(MakeWays(path)), "") << path;
  }
  EXPECT_FALSE(platform::FileExists("missing.xml"));

  // Where the player keeps a whole folder is his affair.
  std::filesystem::rename("SaveData", "elsewhere");
  std::filesystem::create_directory_symlink("elsewhere", "SaveData");
  platform::WriteFile("other.log", "other");
  EXPECT_EQ(RunAsService(MakeWays("SaveData\\Keys.lua")), "owftr");
}

TEST_F(ScriptRights, OnlyTheDataBringsCompiledScripts) {
  platform::MakeFolder("SaveData");
  platform::MakeFolder("AI_lumvek");
  ASSERT_TRUE(Run(R"(
    local file = assert(io.open("SaveData\\code.lub", "wb"))
    file:write(string.dump(function() return 7 end))
    file:close())"))
      << boxes.Texts();
  const Bytes code = *platform::ReadFile("SaveData\\code.lub");
  for (const char* folder : {"data", "System", "AI_lumvek"}) {
    platform::MakeFolder(folder);
    platform::WriteFile(std::string(folder) + "\\code.lub", code);
  }
  constexpr char kLoaders[] = R"(
    local function pieces(text)  -- one sign after the other
      local at = 0
      return function() at = at + 1 return text:sub(at, at) end
    end
    local code = string.dump(function() return 7 end)
    assert(not loadstring(code) and not loadstring(code, "=code") and not load(pieces(code)))
    assert(not load(function() return code end))
    for _, folder in ipairs {"SaveData", "AI_lumvek", "data\\..\\SaveData"} do
      assert(not loadfile(folder .. "\\code.lub"))
      assert(not pcall(dofile, folder .. "\\code.lub"))
      assert(not pcall(require, folder .. ".code"))
    end
    assert(loadstring("return 7")() == 7 and load(pieces("return 7"))() == 7)
    assert(select(2, loadstring("x x", "=source")):find("^source:1:"))
    assert(dofile("data\\code.lub") == 7 and loadfile("SYSTEM/code.lub")() == 7 and require("data.code") == 7)
    return "all")";
  EXPECT_EQ(RunAsService(kLoaders), "all") << boxes.Texts();
  EXPECT_EQ(RunAsAnybody(kLoaders), "all");
  EXPECT_TRUE(host.LoadFile("System\\code", false, true));
  EXPECT_FALSE(host.LoadFile("SaveData\\code", false, true));
}
