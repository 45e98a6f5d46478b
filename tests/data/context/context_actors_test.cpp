#include <gtest/gtest.h>

#include "data/client_context.h"

TEST(MapProperties, TakeOnlyWhatTheTableHolds) {
  CClientContext context;
  context.SetMapProperty(3, Bytes{1, 0, 255, 0, 1});
  EXPECT_EQ(context.m_mapPropertyIndex, 3);
  EXPECT_EQ(context.GetMapPropertyWord(2), -1);
  EXPECT_EQ(context.GetMapPropertyWord(4), 1);
  context.SetMapProperty(0, Bytes(100, 7));
  EXPECT_EQ(context.GetMapPropertyFlag19(), 7);
  EXPECT_EQ(context.m_mapProperty[1][0], 0);
  context.SetMapProperty(30, Bytes{1});
  EXPECT_EQ(context.GetMapPropertyWord(0), 0);
  context.SetMapPropertyIndex(-1);
  EXPECT_EQ(context.GetMapPropertyFlag19(), 0);
}

TEST(Companions, AreNobodysWhileThereIsNone) {
  CClientContext context;
  EXPECT_FALSE(context.IsMyCompanionId(-1));
  context.m_merId = 2000;
  EXPECT_TRUE(context.IsMyCompanionId(2000));
}
