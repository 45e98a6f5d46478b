#include <gtest/gtest.h>

#include <climits>

#include "ui/window_mgr.h"

TEST(FormatNumber, PadsAndGroupsDigits) {
  EXPECT_EQ(FormatNumberPadded(42, 3), "042");
  EXPECT_EQ(FormatNumberPadded(42, 12), "0000000042");
  EXPECT_EQ(FormatNumberPadded(1234567, 4), "4567");
  EXPECT_EQ(FormatNumberPadded(-42, 3), "042");
  EXPECT_EQ(FormatNumberPadded(-42, 0), "-42");
  EXPECT_EQ(FormatNumberPadded(-42, 20), "-0000000042");
  EXPECT_EQ(FormatNumberWithCommas(1234567, true, false), "1,234,567");
  EXPECT_EQ(FormatNumberWithCommas(-1000, true, true), "-1,000");
  EXPECT_EQ(FormatNumberWithCommas(999, true, true), "+999");
  EXPECT_EQ(FormatNumberWithCommas(0, true, true), "0");
  EXPECT_EQ(FormatNumberWithCommas(1000, false, true), "1000");
  EXPECT_EQ(FormatNumberWithCommas64(LLONG_MIN, false), "-9,223,372,036,854,775,808");
}
