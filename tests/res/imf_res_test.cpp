#include "res/imf_res.h"

#include <gtest/gtest.h>

#include "platform/files.h"
#include "sample/formats/imf_file.h"
#include "temp_folder.h"

namespace {

bool LoadFrom(CImfRes& res, const Bytes& file) {
  platform::MakeFolder("data\\imf");
  platform::WriteFile("data\\imf\\a.imf", file);
  return res.Load("imf\\a.imf");
}

bool Loads(const Bytes& file) {
  CImfRes res;
  return LoadFrom(res, file);
}

}  // namespace

TEST(ImfRes, TellsWhichLayerLiesWhere) {
  const TempFolder folder;
  CImfRes res;
  // The first layer lies above the second, which has one frame more and lacks the second action.
  ASSERT_TRUE(LoadFrom(res, WriteImf({{{{1, 2, 3}}, {{0, 4, 5}}}, {{{0, 6, 7}, {1, 8, 9}}}, {}})));
  EXPECT_EQ(res.GetLayerCount(), 3);
  EXPECT_EQ(res.GetLayerAt(0, 0, 0), 1);
  EXPECT_EQ(res.GetLayerAt(1, 0, 0), 0);
  EXPECT_EQ(res.GetLayerAt(1, 0, 1), 1);
  EXPECT_EQ(res.GetLayerAt(0, 1, 0), 0);
  for (const auto& [position, action, frame] : std::vector<std::array<int, 3>>{
           {-1, 0, 0}, {15, 0, 0}, {2, 0, 0}, {0, 0, 1}, {1, 1, 0}, {0, 2, 0}, {0, 0, -1}}) {
    EXPECT_EQ(res.GetLayerAt(position, action, frame), -1) << position << ' ' << action << ' ' << frame;
  }
  EXPECT_EQ(res.GetOffset(1, 0, 1), (Point{8, 9}));
  EXPECT_EQ(res.GetOffset(1, 0, 2), Point());
  EXPECT_EQ(res.GetPosition(0, 0, 0), 1);
  EXPECT_EQ(res.GetMaxFrameCount(1), 2);
  EXPECT_EQ(res.GetMaxFrameCount(2), 0);
  EXPECT_EQ(res.GetActionCount(5), 0);
}

TEST(ImfRes, RefusesOldAndDamagedFiles) {
  const TempFolder folder;
  EXPECT_TRUE(Loads(WriteImf({})));
  EXPECT_FALSE(Loads(WriteImf({}, 1.0f)));
  EXPECT_FALSE(Loads(WriteImf(std::vector(16, std::vector(1, std::vector(1, LayerFrame()))))));
  const Bytes whole = WriteImf({{{{1, 2, 3}, {1, 2, 3}}}, {{{1, 2, 3}}}});
  EXPECT_FALSE(Loads(ByteWriter().Put(1.01f).U32(0).U32(0x7FFFFFFF).Take()));
  for (std::size_t size = 0; size < whole.size(); ++size) {
    EXPECT_FALSE(Loads(Bytes(whole.begin(), whole.begin() + size))) << size;
  }
}
