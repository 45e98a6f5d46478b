#pragma once

#include <cstdint>
#include <deque>
#include <utility>

#include "base/clock.h"

// Requests on their way to the server, which answers them in their order and doesn't say which one it means. One that
// it passes over is given up when the next one was sent long after it.
template <class Request>
class Unanswered {
 public:
  void Add(Request request) { m_requests.emplace_back(NowMs(), std::move(request)); }
  void Clear() { m_requests.clear(); }

  // What the answer that has just come is to. An empty request: nobody asked.
  Request Take() {
    constexpr std::uint32_t kPatience = 10000;
    while (m_requests.size() > 1 && m_requests[1].first - m_requests[0].first > kPatience) m_requests.pop_front();
    if (m_requests.empty()) return {};
    Request request = std::move(m_requests.front().second);
    m_requests.pop_front();
    return request;
  }

 private:
  std::deque<std::pair<std::uint32_t, Request>> m_requests;  // since when they wait
};
