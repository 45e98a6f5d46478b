#include "replay/replay_file_list.h"

#include <algorithm>
#include <cstdlib>

#include "app/client_info.h"
#include "app/home_text.h"
#include "base/text.h"
#include "platform/file_name.h"
#include "platform/files.h"
#include "replay/replay_mgr.h"

namespace {

constexpr char kReplayEnding[] = ".qrf";

std::string GetReplayPath(std::string_view name) { return "Replay\\" + std::string(name); }

}  // namespace

ReplayFileEntry::ReplayFileEntry(std::string_view fileName) : name(fileName) {
  constexpr std::size_t kNumberedLength = 23, kNumberPlace = 15, kDigits = 4;
  if (name.size() == kNumberedLength) number = std::atoi(name.substr(kNumberPlace, kDigits).c_str());
}

CReplayFileList& CReplayFileList::GetInstance() {
  static CReplayFileList instance;
  return instance;
}

bool CReplayFileList::SetReplayMgr(CReplayMgr* manager) {
  if (manager) m_manager = manager;
  return manager != nullptr;
}

bool CReplayFileList::Refresh() {
  m_entries.clear();
  m_selected = -1;
  for (const std::string& name : platform::ListFolder("Replay")) {
    if (name.ends_with(kReplayEnding) && !platform::IsFolder(GetReplayPath(name))) m_entries.emplace_back(name);
  }
  std::ranges::sort(m_entries, {}, &ReplayFileEntry::name);
  return true;
}

const char* CReplayFileList::GetEntryName(int index) const {
  return index >= 0 && index < std::ssize(m_entries) ? m_entries[index].name.c_str() : nullptr;
}

bool CReplayFileList::Select(int index) {
  if (index < 0) return false;
  m_selected = std::min(index, static_cast<int>(m_entries.size()) - 1);
  return true;
}

const char* CReplayFileList::SetUserFileName(std::string_view name) {
  constexpr std::size_t kLongestName = 259;
  if (!m_isUserNameOn) return nullptr;
  m_path = name.substr(0, kLongestName);
  return m_path.c_str();
}

bool CReplayFileList::NameExists() const {
  return std::ranges::count(m_entries, m_path + kReplayEnding, &ReplayFileEntry::name) != 0;
}

// Files are found in any letter case, so the list alone doesn't tell what a name would replace.
int CReplayFileList::MakeWriteName() {
  Refresh();
  if (!m_isUserNameOn) {
    for (int number = 1;; ++number) {
      m_path = GetReplayPath(FormatToString("QuorvaneReplay_%04d.qrf", number));
      const bool isListed = std::ranges::count(m_entries, number, &ReplayFileEntry::number) != 0;
      if (!isListed && !platform::FileExists(m_path)) return kDone;
    }
  }
  m_path = SanitizeFileName(m_path);
  if (m_path.empty()) return kFailed;
  const std::string path = GetReplayPath(m_path + kReplayEnding);
  const bool isRefused = m_isDuplicateCheckOn && (NameExists() || platform::FileExists(path));
  m_path = isRefused ? "" : path;
  return isRefused ? kNameExists : kDone;
}

int CReplayFileList::OpenFile(char command) {
  if (!m_manager) return kFailed;
  if (command == kOpenSelected) {
    const char* name = GetEntryName(m_selected);
    if (!name) return kFailed;
    m_path = GetReplayPath(name);
  }
  if (command == kOpenSelected || command == kOpenPath) {
    return m_manager->OpenFile(m_path, CReplayMgr::kReading) && m_manager->ReadFileHeader();
  }
  const int result = MakeWriteName();
  return result == kDone ? m_manager->OpenFile(m_path, CReplayMgr::kWriting) : result;
}

bool CReplayFileList::IsOfOwnServer() const {
  return g_serverType == kServerLocal || (m_manager && g_serverType == m_manager->m_serverType);
}

std::string CReplayFileList::ExplainOpenFailure(std::string_view message) const {
  if (!platform::FileExists(m_path)) return std::string(message);
  return FormatToString("%s %s", message,
                        HomeText("녹화가 끝나지 않았거나 파일이 손상되었습니다.",
                                 "Its recording was never finished, or the file is damaged."));
}
