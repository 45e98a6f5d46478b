#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <string>
#include <vector>

// Somebody looks for a party.
struct BookingEntry {
  using Jobs = std::array<std::int16_t, 6>;  // -1: none

  std::uint32_t id = 0;
  std::string name;
  int level = 0;
  Jobs jobs{};
};

// The adverts for parties: those of others as the server has told them, and the player's own.
class CPartyBookingList {
 public:
  static CPartyBookingList& GetInstance();

  void Reset() { *this = {}; }
  void SetBookingEntries(std::span<const BookingEntry> entries, int kind);
  void AddBookingEntry(const BookingEntry& entry);  // in place of the one with its id
  void ChangeBookingEntry(std::uint32_t id, const BookingEntry::Jobs& jobs);
  void RemoveBookingEntry(std::uint32_t id);
  void TakeWantedJobs(std::span<const std::int16_t> jobs);  // as many as an advert holds

  std::vector<BookingEntry> m_entries;  // in the server's order
  int m_hasResult = 1;                  // 0 while a search is unanswered
  int m_kind = 0, m_page = -1;

  std::vector<std::int16_t> m_tickedJobs;  // in the form for a new advert
  std::vector<std::int16_t> m_wantedJobs;  // of the advert that the server has taken
  std::uint32_t m_requestTime = 0;         // and when it did
};
