#include "spare/record_text.h"

#include <gtest/gtest.h>

#include <string>

TEST(RecordText, GoesBehindTheHeadOnlyWhenItsZeroFitsToo) {
  std::string record = "head....";
  EXPECT_EQ(WriteRecordText(record, "four"), 0u);
  EXPECT_EQ(record, "head....");
  EXPECT_EQ(WriteRecordText(record, "two"), 8u);
  EXPECT_EQ(record, std::string("headtwo\0", 8));
}
