#include "data/party_booking_list.h"

CPartyBookingList& CPartyBookingList::GetInstance() {
  static CPartyBookingList list;
  return list;
}

void CPartyBookingList::SetBookingEntries(std::span<const BookingEntry> entries, int kind) {
  m_entries.clear();
  for (const BookingEntry& entry : entries) AddBookingEntry(entry);
  m_kind = kind;
}

void CPartyBookingList::ChangeBookingEntry(std::uint32_t id, const BookingEntry::Jobs& jobs) {
  if (const auto entry = m_entries.find(id); entry != m_entries.end()) entry->second.jobs = jobs;
}

void CPartyBookingList::TakeWantedJobs(std::span<const std::int16_t> jobs) {
  m_wantedJobs.clear();
  for (const std::int16_t job : jobs) {
    if (job >= 0 && m_wantedJobs.size() < BookingEntry::Jobs().size()) m_wantedJobs.push_back(job);
  }
}
