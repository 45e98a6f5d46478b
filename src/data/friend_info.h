#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "base/byte_reader.h"
#include "base/color.h"

// A member of the party or a friend.
struct FriendInfo {
  int m_recordKind = 0;  // 0 in an empty record
  std::uint32_t m_accountId = 0, m_charId = 0;
  std::string m_name, m_mapName;
  int m_role = 0;
  int m_state = 0;  // 0 while connected
  Argb m_color;     // of its marks on the map

  Bytes WriteReplayTags() const;
  int ReadReplayTags(ByteSpan bytes);  // how many bytes it took, or -1
};

bool IsFriendName(std::string_view name);
