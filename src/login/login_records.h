#pragma once

#include <array>
#include <cstdint>
#include <string>

#include "net/connection.h"

class ByteReader;
class ByteWriter;

// A character as the character server tells it.
struct CHARACTER_INFO {
  static constexpr int kSize = 144;  // on the wire

  std::uint32_t charId = 0;
  std::int32_t baseExp = 0, money = 0, jobExp = 0, jobLevel = 1;
  std::uint32_t bodyState = 0, healthState = 0, option = 0;
  std::int32_t karma = 0, manner = 0;
  std::int16_t statusPoint = 0;
  std::int32_t hp = 0, maxHp = 0;
  std::uint16_t sp = 0, maxSp = 0;
  std::int16_t speed = 150, job = 0, head = 1, weapon = 0, level = 1, skillPoint = 0;
  std::int16_t accessory3 = 0, shield = 0, accessory2 = 0, accessory1 = 0;
  std::int16_t headPalette = 0, bodyPalette = 0;
  std::string name;
  std::array<std::uint8_t, 6> attr{};  // str, agi, vit, int, dex, luk
  std::uint8_t slot = 0, hairColor = 0;
  std::uint16_t unused = 0;
  std::string mapName;                                    // ends in ".rsw" once it has arrived
  std::uint32_t deletionTime = 0;                         // in seconds since 1970; 0 when it isn't to be deleted
  std::int32_t robe = 0, moveCount = 0, renameCount = 0;  // the counts: how often it may move to another slot, ...

  void Read(ByteReader& packet);
  void Write(ByteWriter& packet) const;
};

// A character server in the account server's list.
struct ServerEntry {
  static constexpr int kSize = 32;
  static constexpr std::ptrdiff_t kMost = 100;  // in a list
  enum State : int { kClosed = 3 };

  std::string ip;  // dotted decimal
  std::uint16_t port = 0;
  std::string name;
  std::uint16_t userCount = 0, state = 0, isNew = 0;

  void Read(ByteReader& packet);
};
std::string ReadIp(ByteReader& packet);  // four bytes, the first number first

struct ZONE_ENTRY {
  static constexpr int kSize = 20;
  int index = 0;  // in the character server's list, which has closed zones too
  std::string mapName;
};

// An account server, or a part of one, as the client information lists them.
struct ACCOUNT_LIST_ENTRY {
  std::string m_display, m_desc, m_balloon;
};

// What a new creation window begins with: as the last one was left.
struct MakeCharInfo {
  std::array<int, 6> attr{5, 5, 5, 5, 5, 5};
  int headPalette = 0, head = 1;
};

// What the character windows have chosen; the login mode's requests are made from it. The rest of what they share
// stands in CClientContext::m_charSelectData.
inline std::uint8_t g_selectedSlot = 0;
inline CHARACTER_INFO g_newCharInfo;

// Where the last servers said that the next ones are.
inline SERVER_ADDR g_charServer, g_zoneServer;
