#pragma once

#include <map>

class CPacketLengthTable {
 public:
  struct Length {
    int kind;  // 1 fixed, 0 variable, -1 unknown id
    int value;
  };
  static const CPacketLengthTable& GetInstance();
  CPacketLengthTable();
  Length GetLength(int id) const;
  int GetFlag(int id) const;  // 1: the packet may be recorded

  struct Entry {
    int length = 0, minimum = 0;  // length -1: variable
    int replay = 0;
  };
  const std::map<int, Entry>& GetEntries() const { return m_entries; }

 private:
  void BuildPacketLengthTable();
  std::map<int, Entry> m_entries;
};
