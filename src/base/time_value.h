#pragma once

#include <cstdint>
#include <ctime>

struct DateRecord {
  std::uint16_t year = 0, month = 0, day = 0, hour = 0, minute = 0, second = 0;
};

// A moment of the wall clock in seconds; its fields are those of the local time.
class CTimeValue {
 public:
  CTimeValue() = default;
  explicit CTimeValue(std::time_t value) : m_time(value) {}

  void Set(std::time_t value) { m_time = value; }
  std::time_t Get() const { return m_time; }
  void SetNow() { m_time = std::time(nullptr); }
  // Months count from 1; fields that are too large run over into the next one.
  void SetDate(int year, int month, int day, int hour, int minute, int second, int isSummerTime = 0);
  void SetDateHour(int year, int month, int day, int hour) { SetDate(year, month, day, hour, 0, 0); }
  void AddTime(int days, int hours, int minutes);

  int GetYear() const { return GetFields().tm_year + 1900; }
  int GetMonth() const { return GetFields().tm_mon + 1; }
  int GetDay() const { return GetFields().tm_mday; }
  int GetHour() const { return GetFields().tm_hour; }
  int GetMinute() const { return GetFields().tm_min; }
  int GetSecond() const { return GetFields().tm_sec; }
  void GetDateParts(std::uint16_t& year, std::uint16_t& month, std::uint16_t& day, std::uint16_t& hour) const;
  void GetDateRecord(DateRecord& record);  // a value below 0 becomes 0

  bool IsPast() const { return m_time < std::time(nullptr); }
  bool IsBefore(const CTimeValue& time) const { return m_time < time.m_time; }

 private:
  std::tm GetFields() const;

  std::time_t m_time = 0;
};
