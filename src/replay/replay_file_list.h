#pragma once

#include <string>
#include <string_view>

// The files of the folder "Replay", and which of them is wanted.
class CReplayFileList {
 public:
  static CReplayFileList& GetInstance();

  // A name that the player has typed, or the file that the program was started with.
  const std::string& SetUserFileName(std::string_view name) { return m_path = name; }

  std::string m_path;
};
