#include "base/time_value.h"

#include <algorithm>

std::tm CTimeValue::GetFields() const {
  std::tm fields{};
  localtime_r(&m_time, &fields);
  return fields;
}

void CTimeValue::SetDate(int year, int month, int day, int hour, int minute, int second, int isSummerTime) {
  std::tm fields{};
  fields.tm_year = year - 1900;
  fields.tm_mon = month - 1;
  fields.tm_mday = day;
  fields.tm_hour = hour;
  fields.tm_min = minute;
  fields.tm_sec = second;
  fields.tm_isdst = isSummerTime;
  m_time = std::mktime(&fields);
}

void CTimeValue::AddTime(int days, int hours, int minutes) {
  std::tm fields = GetFields();
  fields.tm_mday += days;
  fields.tm_hour += hours;
  fields.tm_min += minutes;
  m_time = std::mktime(&fields);
}

void CTimeValue::GetDateParts(std::uint16_t& year, std::uint16_t& month, std::uint16_t& day,
                              std::uint16_t& hour) const {
  DateRecord record;
  CTimeValue(m_time).GetDateRecord(record);
  year = record.year;
  month = record.month;
  day = record.day;
  hour = record.hour;
}

void CTimeValue::GetDateRecord(DateRecord& record) {
  m_time = std::max<std::time_t>(m_time, 0);
  const std::tm fields = GetFields();
  const auto word = [](int value) { return static_cast<std::uint16_t>(value); };
  record = {word(fields.tm_year + 1900), word(fields.tm_mon + 1), word(fields.tm_mday),
            word(fields.tm_hour),        word(fields.tm_min),     word(fields.tm_sec)};
}
