// The file and the clock, without a game.
#include <gtest/gtest.h>

#include "base/clock.h"
#include "base/text.h"
#include "net/packet.h"
#include "replay/replay_file_list.h"
#include "replay/replay_mgr.h"
#include "temp_folder.h"

namespace {

class ReplayFile : public testing::Test {
 protected:
  static constexpr char kPath[] = "a.qrf";

  ReplayFile() { FreezeClock(5000); }
  ~ReplayFile() override {
    ResumeClock();
    g_isReplayPlayback = 0;
  }

  void Begin(const char* path = kPath) {
    recorder.ResetHeader();
    ReplayHeader facts;
    facts.m_dateWord = 0x1A0C07EA, facts.m_timeWord = 0x051E0D00;
    facts.m_charName = "Robin", facts.m_mapName = "meadow", facts.m_cellX = 7;
    ASSERT_TRUE(recorder.SetHeaderInfo(facts) && recorder.OpenFile(path, CReplayMgr::kWriting));
    recorder.SetState(CReplayMgr::kRecording);
    recorder.WriteChunkVector(CReplayMgr::kStatus, {1, 2, 3, 4, 5, 6, 7});
    recorder.WriteChunkVector(CReplayMgr::kEmpty, {});
    recorder.WriteFileHeader(CReplayMgr::kFirstHeader);
    recorder.MarkRecordStart();
    recorder.RestartClock();
  }

  bool Append(std::uint32_t time, std::uint16_t id) {
    FreezeClock(5000 + time);
    return recorder.AppendReplayRecord(ByteWriter().U16(id).U32(time).Data(), CReplayMgr::kStamped);
  }

  bool Open() {
    if (!player.OpenFile(kPath, CReplayMgr::kReading) || !player.ReadFileHeader()) return false;
    player.RewindRecords();
    return player.SetState(CReplayMgr::kPlaying);
  }

  std::vector<int> TakeDueTimes() {
    std::vector<int> times;
    for (Bytes record; player.ReadNextRecord(record);) times.push_back(Packet(record).I32(2));
    return times;
  }

  TempFolder folder;
  CReplayMgr recorder, player;
};

TEST_F(ReplayFile, HasItsLayout) {
  Begin();
  recorder.AdvanceClock();
  EXPECT_TRUE(Append(40, 0x0080));
  EXPECT_FALSE(Append(41, 0x0081)) << "the server's farewell";
  recorder.m_options[CReplayMgr::kChattingOption] = 0;
  EXPECT_FALSE(Append(42, 0x008D)) << "chat";
  ASSERT_TRUE(recorder.FinishRecording());

  const Bytes bytes = *platform::ReadFile(kPath);
  const Packet file(bytes);
  const auto textAt = [&](int place, int length) { return ReadField(&bytes[place], length); };
  EXPECT_EQ(textAt(0, 95), "<< Quorvane Replay File Version 0.05 >>\r\n \xA1\xD8 Do not modify file! ");
  EXPECT_EQ(textAt(95, 5), "\r\n");
  EXPECT_EQ((std::array{file.U32(100), file.U32(104), file.U32(108)}),
            (std::array{0x51525605u, 0x1A0C07EAu, 0x051E0D00u}));
  using Entry = std::array<std::uint32_t, 3>;
  const std::pair<int, Entry> entries[] = {{0, {}},          {1, {1, 0, 623}}, {2, {2, 254, 369}},
                                           {3, {3, 7, 362}}, {11, {}},         {24, {111, 0, 0}}};
  for (const auto& [place, entry] : entries) {
    const Packet row = file.Slice(112 + 10 * place);
    EXPECT_EQ((Entry{row.U16(0), row.U32(2), row.U32(6)}), entry) << place;
  }
  EXPECT_NE(file.U32(362), 0x04030201u);
  EXPECT_EQ(textAt(366, 3), "\5\6\7") << "only whole words are scrambled";
  EXPECT_EQ((Entry{file.U32(623), file.U32(627), file.U16(631)}), (Entry{1, 40, 6}));
  EXPECT_EQ(file.Size(), 639u);

  ASSERT_TRUE(Open());
  EXPECT_EQ(player.m_charName + player.m_mapName, "Robinmeadow");
  EXPECT_EQ((std::array{player.m_cellX, player.m_totalTime, int{player.m_options[6]}}), (std::array{7, 42, 0}));
  EXPECT_EQ(player.ReadChunk(CReplayMgr::kStatus), (Bytes{1, 2, 3, 4, 5, 6, 7}));
}

TEST_F(ReplayFile, OpensOnlyOnceItIsClosed) {
  Begin();
  Append(1, 0x0080);
  EXPECT_FALSE(Open()) << "no directory yet";
  int rewrites = 0;
  for (int frame = 0; frame < 2400; ++frame) rewrites += recorder.WriteFileHeader(CReplayMgr::kRunningHeader);
  EXPECT_EQ(rewrites, 2);
  EXPECT_FALSE(Open());
  recorder.FinishRecording();
  EXPECT_TRUE(Open());
}

TEST_F(ReplayFile, IsPlayedByItsClockAndSought) {
  Begin();
  for (const auto& [time, id] : {std::pair{100, 0x0080}, {200, 0x0091}, {300, 0x0080}, {400, 0x0091}, {500, 0x0080}}) {
    Append(time, id);
  }
  Append(700, 0x0091);
  Append(1000, 0x0080);
  recorder.FinishRecording();
  ASSERT_TRUE(Open());
  player.RestartClock();
  const auto advance = [&](int time) { return FreezeClock(NowMs() + time), player.AdvanceClock(); };
  for (int i = 0; i < 5; ++i) player.SpeedDown();
  advance(399);
  EXPECT_EQ(player.m_playTime, 99);
  EXPECT_EQ(TakeDueTimes(), std::vector<int>());
  for (int i = 0; i < 9; ++i) player.SpeedUp();
  advance(1);
  EXPECT_EQ(player.m_playTime, 103);
  EXPECT_EQ(TakeDueTimes(), std::vector{100});

  player.Seek(600);
  player.SetSeekTarget(600);
  EXPECT_EQ(TakeDueTimes(), (std::vector{400, 500})) << "from the last change of map before it";
  player.ApplySeek();
  player.SetState(CReplayMgr::kPlayingMapChange);
  EXPECT_EQ(advance(500), 1) << "it doesn't end between two maps";
  player.SetState(CReplayMgr::kPlaying);
  EXPECT_EQ(advance(1), 0);
  EXPECT_EQ(player.m_playTime, 1000);
  EXPECT_EQ(player.GetState(), CReplayMgr::kPaused);
}

TEST_F(ReplayFile, GetsANameOfItsOwn) {
  CReplayFileList files;
  platform::MakeFolder("Replay");
  for (const char* name : {"QuorvaneReplay_0002.qrf", "QuorvaneReplay_0001.qrf", "Hunt.qrf", "loud.QRF"}) {
    platform::WriteFile(std::string("Replay\\") + name, "x");
  }
  const struct {
    const char* typed;
    bool isChecked;
    const char* path;
  } kCases[] = {{"Hunt", true, ""},
                {"hunt", true, ""},
                {"Hunt", false, "Replay\\Hunt.qrf"},
                {"..\\up/x", true, "Replay\\.._up_x.qrf"},
                {nullptr, true, "Replay\\QuorvaneReplay_0003.qrf"}};
  for (const auto& [typed, isChecked, path] : kCases) {
    files.m_isUserNameOn = typed, files.m_isDuplicateCheckOn = isChecked;
    if (typed) files.SetUserFileName(typed);
    EXPECT_EQ(files.MakeWriteName(), *path ? 1 : -2) << path;
    EXPECT_EQ(files.m_path, path);
  }
  EXPECT_EQ(files.m_entries.size(), 3u);
}

}  // namespace
