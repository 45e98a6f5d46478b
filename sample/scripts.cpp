#include "sample/scripts.h"

#include <filesystem>
#include <fstream>
#include <iterator>

#include "base/code_page.h"
#include "platform/files.h"
#include "sample/texts/skill_scripts.h"

namespace {

constexpr int kCodePage = 949;  // of the home service, in which scripts are written

std::string ReadScript(const std::filesystem::path& path) {
  std::ifstream file(path, std::ios::binary);
  return FromUtf8(std::string(std::istreambuf_iterator<char>(file), {}), kCodePage);
}

}  // namespace

void AddScripts(SampleFiles& files) {
  AddSkillList(files);
  const std::filesystem::path folder = SCRIPT_FOLDER;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
    if (!entry.is_regular_file()) continue;
    const std::string text = ReadScript(entry.path());
    std::string path = platform::GamePath(entry.path().lexically_relative(folder).native());
    if (path.starts_with("AI_lumvek\\")) {
      files.AddLooseText(path, text);
      continue;
    }
    path.resize(path.size() - std::string_view(".lua").size());
    if (path.starts_with("System\\")) {
      files.AddLooseText(path + ".lub", text);
      continue;
    }
    path = "LuaFiles514\\Lua Files\\" + path;
    if (path.find("\\Navigation\\") == path.npos) {
      files.AddText(path + ".lua", text);
    } else {  // each kind of server has a route guide of its own
      for (const char* server : {"_krpri", "_krLmv", "_krLoc"}) files.AddText(path + server + ".lua", text);
    }
  }
}
