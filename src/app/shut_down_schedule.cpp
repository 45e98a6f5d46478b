#include "app/shut_down_schedule.h"

#include <algorithm>
#include <iterator>

#include "app/messages.h"
#include "app/modes/mode.h"
#include "base/chat_colors.h"
#include "ui/window_mgr.h"

namespace {

constexpr int kNoticeTimes[] = {1800, 900, 600, 300, 180, 60};  // seconds before the end
constexpr int kNoticeCount = std::size(kNoticeTimes);
constexpr int kNightMessage = 2020, kTimeLeftMessage = 2349;

void Say(const std::string& text) { UIWindowMgr::GetInstance().AddChatLine(text, ColorRef(kChatYellow)); }

}  // namespace

void CShutDownCountdown::SetNextNotice(int least) {
  for (; m_noticeCount < kNoticeCount; ++m_noticeCount) {
    const int seconds = m_remaining - kNoticeTimes[m_noticeCount];
    if (seconds < least) continue;
    m_interval = std::max(seconds, 1);  // 0 would never fall due
    return;
  }
}

void CPartialShutDownSchedule::Init(const CTimeValue& end, const CTimeValue& start) {
  m_start = start;
  m_end = end;
  if (end.Get() <= start.Get()) return;
  m_remaining = static_cast<int>(end.Get() - start.Get());
  if (m_remaining < 3600) {
    SetNextNotice(1);
  } else if (m_remaining < 7200) {
    m_interval = m_remaining - 3000;
  }
}

void CPartialShutDownSchedule::Run(std::time_t now) {
  CSchedule::Run(now);
  m_remaining = static_cast<int>(m_end.Get() - now);
  if (m_remaining >= 3600) {
    Say(FormatMsg(kTimeLeftMessage, m_remaining / 3600, m_remaining % 3600 / 60));
  } else if (m_noticeCount >= kNoticeCount) {
    m_active = false;
  } else if (CModeController::GetInstance().GetGameMode()) {
    Say(FormatMsg(kTextGameWillCloseAt, m_end.GetYear(), m_end.GetMonth(), m_end.GetDay(), m_end.GetHour(),
                  m_end.GetMinute(), m_end.GetSecond()));
    ++m_noticeCount;
    SetNextNotice(1);
  }
}

void CShutDownSchedule::Init(const CTimeValue& start) {
  m_start = start;
  if (start.GetHour() < 6) return;
  m_end.SetDateHour(start.GetYear(), start.GetMonth(), start.GetDay() + 1, 0);
  m_remaining = static_cast<int>(m_end.Get() - start.Get());
  SetNextNotice(0);
}

void CShutDownSchedule::Run(std::time_t now) {
  CSchedule::Run(now);
  m_remaining = static_cast<int>(m_end.Get() - now);
  if (m_noticeCount >= kNoticeCount) {
    m_active = false;
  } else if (CModeController::GetInstance().GetGameMode()) {
    Say(GetMsgString(kNightMessage));
    ++m_noticeCount;
    SetNextNotice(0);
  }
}
