#include "ui/text/save_log.h"

#include <gtest/gtest.h>

TEST(SaveLog, NamesHoldNothingThatAFileNameCannot) { EXPECT_EQ(SanitizeFileName("a:b\r\n\\c?"), "a_b___c_"); }
