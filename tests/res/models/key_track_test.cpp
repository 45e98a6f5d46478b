#include "res/models/key_track.h"

#include <gtest/gtest.h>

namespace {

template <class Track>
Vec3 Move(const Track& track, int frame, const Vec3& point) {
  Matrix m;
  m.MakeTranslation(100, 0, 0);  // what the caller had
  track.GetMatrix(frame, m);
  Vec3 result;
  result.Transform(point, m);
  return result;
}

TEST(KeyTrack, PositionsRunOnBeforeTheFirstKeyAndStopAtTheLast) {
  PosKeyTrack track;
  EXPECT_EQ(Move(track, 3, {}).x, 0);
  track.AddKey(0, 0, 0, 0);
  track.AddKey(10, 10, 0, 0);
  EXPECT_FLOAT_EQ(Move(track, 5, {}).x, 5);
  EXPECT_FLOAT_EQ(Move(track, -5, {}).x, -5);
  EXPECT_FLOAT_EQ(Move(track, 10, {}).x, 100);
  track.m_keys.resize(1);
  track.m_keys[0].x = 7;
  EXPECT_FLOAT_EQ(Move(track, 99, {}).x, 7);
}

TEST(KeyTrack, TwoKeysOnOneFrameGiveTheLater) {
  PosKeyTrack track;
  track.AddKey(4, 1, 0, 0);
  track.AddKey(4, 2, 0, 0);
  EXPECT_FLOAT_EQ(Move(track, 0, {}).x, 2);
}

TEST(KeyTrack, RotationsTakeTheShorterArc) {
  RotKeyTrack track;
  track.AddAxisAngleKey(0, 0, 1, 0, 0);
  track.AddAxisAngleKey(10, 0, 1, 0, 1.5707963f);
  RotKey& last = track.m_keys[1];
  last.Set(10, -last.x, -last.y, -last.z, -last.w);  // the same rotation
  const Vec3 half = Move(track, 5, {1, 0, 0});
  EXPECT_NEAR(half.x, 0.70710678, 1e-5);
  EXPECT_NEAR(half.z, -0.70710678, 1e-5);
}

TEST(KeyTrack, ReadsItsRecordsAndNoMore) {
  ByteWriter file;
  file.I32(2);
  for (int frame : {1, 2}) file.I32(frame).F32(10).F32(20).F32(30).F32(40);
  file.I32(77);
  PosKeyTrack positions;
  RotKeyTrack rotations;
  ByteReader in(file.Data());
  positions.Read(in);
  EXPECT_EQ(in.I32(), 77);
  in.Seek(0);
  rotations.Read(in);
  EXPECT_EQ(in.I32(), 77);
  EXPECT_EQ(positions.m_keys[1].z, 30);
  EXPECT_EQ(rotations.m_keys[1].w, 40);

  ByteReader tooShort(file.Data().data(), 40);
  positions.m_keys.clear();
  positions.Read(tooShort);
  EXPECT_FALSE(tooShort.Ok());
  EXPECT_TRUE(positions.m_keys.empty());
}

}  // namespace
