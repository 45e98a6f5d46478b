#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "login/login_records.h"

class CReplayMgr;

struct ReplayFileEntry {
  explicit ReplayFileEntry(std::string_view fileName);

  int number = 0;  // of a name that the client has chosen
  std::string name;
};

// The files of the folder "Replay", and which of them is wanted.
class CReplayFileList {
 public:
  enum Command : char { kOpenSelected = ' ', kOpenPath = '!', kOpenNew = 31 };
  enum Result : int { kNameExists = -2, kFailed = 0, kDone = 1 };

  static CReplayFileList& GetInstance();

  bool SetReplayMgr(CReplayMgr* manager);
  bool Refresh();
  const char* GetEntryName(int index) const;  // null beyond the list
  bool Select(int index);
  // A name that the player has typed, or the file that the program was started with. Null: names aren't asked for.
  const char* SetUserFileName(std::string_view name);
  bool NameExists() const;
  int MakeWriteName();
  int OpenFile(char command);

  bool IsOfOwnServer() const;                                      // the open file; a local client plays all
  std::string ExplainOpenFailure(std::string_view message) const;  // adds why, when the file is there

  int m_selected = -1;
  std::vector<ReplayFileEntry> m_entries;
  std::string m_path;
  bool m_isUserNameOn = true, m_isDuplicateCheckOn = true;

  // What the login knew before the viewer was entered.
  std::uint32_t m_savedAccountId = 0;
  int m_savedSex = 0;
  std::vector<ServerEntry> m_savedServers;

 private:
  CReplayMgr* m_manager = nullptr;
};
