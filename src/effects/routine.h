#pragma once

#include <concepts>

namespace fx {

// A script or a step. One that answers can end what it runs for, with false; most don't answer.
template <class Subject>
class Routine {
 public:
  constexpr Routine() = default;
  template <std::invocable<Subject&> Function>
  constexpr Routine(Function function) {
    if constexpr (std::same_as<std::invoke_result_t<Function, Subject&>, bool>) {
      m_withVerdict = function;
    } else {
      m_plain = function;
    }
  }

  bool operator()(Subject& subject) const {
    if (m_plain) m_plain(subject);
    return !m_withVerdict || m_withVerdict(subject);
  }

 private:
  void (*m_plain)(Subject&) = nullptr;
  bool (*m_withVerdict)(Subject&) = nullptr;
};

}  // namespace fx
