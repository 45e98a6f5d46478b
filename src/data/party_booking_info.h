#pragma once

#include <cstdint>
#include <vector>

class CLuaHost;

// What the data's scripts settle about adverts for parties.
class CPartyBookingInfo {
 public:
  static CPartyBookingInfo& GetInstance();

  void ReadSettings(CLuaHost& host);

  std::vector<std::int16_t> m_jobs;  // "PartyBookingJobs": those that an advert can ask for; empty: any player's
};
