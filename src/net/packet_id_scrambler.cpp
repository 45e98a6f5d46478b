#include "net/packet_id_scrambler.h"

#include <memory>

namespace {
std::unique_ptr<CPacketIdScrambler> scrambler;
std::unique_ptr<CReassemblyPacketMgr> manager;
}  // namespace

bool CPacketIdScrambler::CreateInstance() {
  if (scrambler) return false;
  scrambler = std::make_unique<CPacketIdScrambler>();
  return true;
}

void CPacketIdScrambler::DestroyInstance() { scrambler.reset(); }

CPacketIdScrambler* CPacketIdScrambler::GetInstance() { return scrambler.get(); }

void CPacketIdScrambler::Seed(std::uint32_t state, std::uint32_t multiplier, std::uint32_t increment) {
  m_state = state;
  m_multiplier = multiplier;
  m_increment = increment;
}

int CPacketIdScrambler::Next() {
  m_state = m_state * m_multiplier + m_increment;
  return m_state >> 16 & 0x7FFF;
}

bool CReassemblyPacketMgr::CreateInstance() {
  if (manager) return false;
  manager = std::make_unique<CReassemblyPacketMgr>();
  if (manager->IsValid()) return true;
  manager.reset();
  return false;
}

void CReassemblyPacketMgr::DestroyInstance() { manager.reset(); }

CReassemblyPacketMgr* CReassemblyPacketMgr::GetInstance() { return manager.get(); }
