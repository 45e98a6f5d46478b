#pragma once

#include <array>
#include <cstdint>

// How long each packet is, by its id.
class CPacketLengthTable {
 public:
  struct Length {
    int kind;   // 1 fixed, 0 variable, -1 unknown id
    int value;  // of variable packets the least, of unknown ones 4
  };
  static const CPacketLengthTable& GetInstance() { return s_instance; }
  constexpr CPacketLengthTable();
  Length GetLength(int id) const {
    const Entry entry = Find(id);
    if (entry.minimum == 0) return {-1, 4};
    return entry.length == kVariable ? Length{0, entry.minimum} : Length{1, entry.length};
  }
  int GetFlag(int id) const { return Find(id).isRecorded; }  // 1: replays may record the packet

 private:
  static constexpr int kIds = 0x098B;
  static constexpr std::int16_t kVariable = -1;
  struct Entry {
    std::int16_t length = 0, minimum = 0;  // all 0: not in the table
    bool isRecorded = false;
  };
  Entry Find(int id) const { return id >= 0 && id < kIds ? m_entries[id] : Entry{}; }
  constexpr void BuildPacketLengthTable();

  static const CPacketLengthTable s_instance;
  std::array<Entry, kIds> m_entries{};  // by id: every packet that comes is looked up
};
