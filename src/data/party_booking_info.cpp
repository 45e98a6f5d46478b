#include "data/party_booking_info.h"

#include "data/scripts/lua_host.h"

CPartyBookingInfo& CPartyBookingInfo::GetInstance() {
  static CPartyBookingInfo info;
  return info;
}

void CPartyBookingInfo::ReadSettings(CLuaHost& host) {
  constexpr int kMostJobs = 256;
  m_jobs.clear();
  for (int place = 1; place <= kMostJobs; ++place) {
    const int job = host.GetTableInt("PartyBookingJobs", place);
    if (job < 0 || job > INT16_MAX) return;
    m_jobs.push_back(static_cast<std::int16_t>(job));
  }
}
