#pragma once

#include <cstdint>

// Mixes the ids of the packets that leave: the server draws the same numbers, one a packet. All zeros mix nothing.
class CPacketIdScrambler {
 public:
  static bool CreateInstance();  // false when there is one already
  static void DestroyInstance();
  static CPacketIdScrambler* GetInstance();

  void Seed(std::uint32_t state, std::uint32_t multiplier, std::uint32_t increment);
  int Next();  // 0 to 32767

 private:
  std::uint32_t m_state = 0, m_multiplier = 0, m_increment = 0;
};

// Owns the scrambler.
class CReassemblyPacketMgr {
 public:
  static bool CreateInstance();  // false when there is one already
  static void DestroyInstance();
  static CReassemblyPacketMgr* GetInstance();

  CReassemblyPacketMgr() : m_isValid(CPacketIdScrambler::CreateInstance()) {}
  ~CReassemblyPacketMgr() { CPacketIdScrambler::DestroyInstance(); }
  bool IsValid() const { return m_isValid; }

 private:
  bool m_isValid;
};
