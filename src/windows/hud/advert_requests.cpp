#include "windows/hud/advert_requests.h"

#include <set>
#include <string_view>

#include "app/playback.h"
#include "data/client_context.h"
#include "data/party_booking_info.h"
#include "data/party_booking_list.h"
#include "net/packet_builder.h"

namespace {

void SendAdvertJobs(std::uint16_t packetId, std::span<const std::int16_t> jobs) {
  constexpr int kNone = -1;
  PacketBuilder packet(packetId);
  for (std::size_t i = 0; i < BookingEntry::Jobs().size(); ++i) packet.U16(i < jobs.size() ? jobs[i] : kNone);
  if (!g_isReplayPlayback) packet.Send();
}

}  // namespace

void RegisterAdvert(std::span<const std::int16_t> jobs) {
  CPartyBookingList::GetInstance().m_tickedJobs.assign(jobs.begin(), jobs.end());
  SendAdvertJobs(PACKET_CZ_ADVERT, jobs);
}

void SearchAdverts(std::span<const std::int16_t> jobs) {
  CPartyBookingList::GetInstance().m_hasResult = 0;
  SendAdvertJobs(PACKET_CZ_ADVERT_SEARCH, jobs);
}

void WithdrawAdvert() {
  if (!g_isReplayPlayback) PacketBuilder(PACKET_CZ_ADVERT_WITHDRAW).Send();
}

std::vector<std::int16_t> ListAdvertJobs() {
  if (const auto& settled = CPartyBookingInfo::GetInstance().m_jobs; !settled.empty()) return settled;
  const CClientContext& context = CClientContext::GetInstance();
  std::set<std::string_view> names{context.GetJobName(-1)};  // that of numbers without a job
  std::vector<std::int16_t> jobs;
  for (int job = 0; job < std::ssize(context.m_jobNameTable); ++job) {
    if (context.IsPlayerJob(job) && names.insert(context.GetJobName(job)).second) jobs.push_back(job);
  }
  return jobs;
}
