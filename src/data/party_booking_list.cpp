#include "data/party_booking_list.h"

#include <algorithm>

CPartyBookingList& CPartyBookingList::GetInstance() {
  static CPartyBookingList list;
  return list;
}

void CPartyBookingList::SetBookingEntries(std::span<const BookingEntry> entries, int kind) {
  m_entries.clear();
  for (const BookingEntry& entry : entries) AddBookingEntry(entry);
  m_kind = kind;
}

void CPartyBookingList::AddBookingEntry(const BookingEntry& entry) {
  const auto known = std::ranges::find(m_entries, entry.id, &BookingEntry::id);
  if (known == m_entries.end()) {
    m_entries.push_back(entry);
  } else {
    *known = entry;
  }
}

void CPartyBookingList::ChangeBookingEntry(std::uint32_t id, const BookingEntry::Jobs& jobs) {
  const auto entry = std::ranges::find(m_entries, id, &BookingEntry::id);
  if (entry != m_entries.end()) entry->jobs = jobs;
}

void CPartyBookingList::RemoveBookingEntry(std::uint32_t id) {
  std::erase_if(m_entries, [=](const BookingEntry& entry) { return entry.id == id; });
}

void CPartyBookingList::TakeWantedJobs(std::span<const std::int16_t> jobs) {
  m_wantedJobs.clear();
  for (const std::int16_t job : jobs) {
    if (job >= 0 && m_wantedJobs.size() < BookingEntry::Jobs().size()) m_wantedJobs.push_back(job);
  }
}
