#include "data/scripts/script_rights.h"

#include <algorithm>

#include "base/text.h"
#include "platform/files.h"
#include "platform/process.h"
#include "platform/same_file.h"

namespace {

// By the first part of a path, in the game's folder.
constexpr const char* kServiceFolders[] = {"data", "System"};
constexpr const char* kServiceFiles[] = {"site.conf",           "etcinfo.txt",     "notice_patch.txt",
                                         "notice_check.txt",    "notice_read.txt", "tipoftheday.txt",
                                         "tipoftheday_eng.txt", "guildtip.txt",    "licence.txt"};
constexpr std::string_view kServiceEndings[] = {".nmp", ".xml"};
constexpr std::string_view kCompanionFolders[] = {"ai", "ai_lumvek"};
constexpr std::string_view kLogEndings[] = {".txt", ".log"};

std::string g_serverFile = "clientinfo.xml";

struct Place {
  std::string top;  // in lower case
  bool isBelow;     // rather than the first part itself
};

Place FindPlace(std::string_view path) {
  const std::string native = LowerAscii(platform::NativePath(path));
  const std::size_t end = native.find('/');
  return {native.substr(0, end), end != native.npos};
}

template <class Endings>
bool EndsWithOneOf(std::string_view name, const Endings& endings) {
  return std::ranges::any_of(endings, [=](std::string_view ending) { return name.ends_with(ending); });
}

bool IsOfService(std::string_view top) {
  const auto isTop = [=](std::string_view name) { return platform::IsSameFile(top, name); };
  return std::ranges::any_of(kServiceFolders, isTop) || std::ranges::any_of(kServiceFiles, isTop) ||
         isTop(g_serverFile) || isTop(FindPlace(g_serverFile).top) || EndsWithOneOf(top, kServiceEndings);
}

bool IsOfCompanions(const Place& place) {
  return place.isBelow ? std::ranges::count(kCompanionFolders, place.top) > 0 : EndsWithOneOf(place.top, kLogEndings);
}

}  // namespace

bool MayScriptChange(std::string_view path, ScriptAuthor author) {
  if (!platform::StaysInside(path) || platform::IsProgramPath(path) || platform::LeadsThroughLink(path)) return false;
  const Place place = FindPlace(path);
  return !IsOfService(place.top) && (author == ScriptAuthor::kService || IsOfCompanions(place));
}

void KeepFromScripts(std::string_view file) { g_serverFile = file; }

ScriptForm GetAllowedForm(std::string_view path) {
  const Place place = FindPlace(path);
  const bool isOfService = std::ranges::any_of(
      kServiceFolders, [&](std::string_view folder) { return EqualsIgnoreCase(place.top, folder); });
  return isOfService ? ScriptForm::kSourceOrCompiled : ScriptForm::kSource;
}
