#include "base/time_value.h"

#include <gtest/gtest.h>

#include <cstdlib>

TEST(TimeValue, FieldsRunOver) {
  setenv("TZ", "Asia/Seoul", 1);
  tzset();
  struct Case {
    int year, month, day, hour;
    std::time_t seconds;
  };
  const Case cases[] = {{1970, 1, 1, 9, 0}, {2012, 13, 1, 0, 1356966000}, {2012, 12, 32, 0, 1356966000}};
  for (const Case& test : cases) {
    CTimeValue time;
    time.SetDateHour(test.year, test.month, test.day, test.hour);
    EXPECT_EQ(time.Get(), test.seconds);
  }
  CTimeValue time(1356966000);
  time.AddTime(0, -1, 30);
  EXPECT_EQ(time.GetYear(), 2012);
  EXPECT_EQ(time.GetDay(), 31);
  EXPECT_EQ(time.GetHour(), 23);
  EXPECT_EQ(time.GetMinute(), 30);

  time.Set(-5);
  DateRecord record;
  time.GetDateRecord(record);
  EXPECT_EQ(time.Get(), 0);
  EXPECT_EQ(record.year, 1970);
  EXPECT_EQ(record.hour, 9);
}
