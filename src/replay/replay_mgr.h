#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>

#include "app/playback.h"
#include "base/byte_reader.h"
#include "platform/files.h"

// What a recording says about itself.
struct ReplayHeader {
  // The two words are also the key with which the file's contents are scrambled.
  std::uint32_t m_dateWord = 0;  // from the low bits up: year (16), month, day
  std::uint32_t m_timeWord = 0;  // nothing (8), hour, minute, second
  int m_serviceType = 0, m_serverType = 0, m_sex = 0;
  std::string m_charName, m_mapName;
  int m_mapType = 0, m_cellX = 0, m_cellY = 0, m_startDir = 0;
  int m_totalTime = 0;  // milliseconds
  std::uint32_t m_recordCount = 0, m_endOffset = 0, m_tag = 0, m_tagCopy = 0;
};

// Records a running game and plays it back. State and clock are in replay_mgr.cpp, the file is in replay_file.cpp.
class CReplayMgr : public ReplayHeader {
 public:
  enum State : int { kIdle = 1, kRecording, kRecordingMapChange, kPaused = 6, kPlaying, kPlayingMapChange };
  // What a recording shows again, besides the world.
  enum Option : int {
    kBasicInfoOption,
    kEquipOption,
    kItemOption,
    kSkillOption,
    kPartyOption = 5,
    kChattingOption,
    kShortcutOption,
    kOptions = 30
  };
  static constexpr int kEventRecord = 2222;  // the recorder's own records, beside the server's packets

  enum Stamp : int { kUnstamped = 41, kStamped = 42 };  // whether a record carries the time since the beginning
  enum OpenMode : int { kClosed = -1, kWriting = 31, kReading = 32 };
  enum HeaderKind : int { kFirstHeader = 11, kRunningHeader = 12, kLastHeader = 13 };
  enum ChunkMode : int { kNewChunk = 14, kSameChunk = 15 };
  enum Chunk : int {
    kRecords = 1,
    kHeader,
    kStatus,
    kStatusExtra,
    kQuests = 6,
    kParty,
    kItems,
    kCompanions,
    kMemorialDungeon,
    kEmpty,
    kEntryQueue,
    kShortcuts,
    kActors,
    kGroundItems,
    kSkillUnits,
    kActiveStatuses,
    kWindowStates,
    kDragAll,
    kSection26000,
    kSection13000,
    kNpcState,
    kNavigation,
    kChunks = 25
  };

  static CReplayMgr& GetInstance();
  CReplayMgr();

  bool SetState(int state);
  int GetState() const { return m_state; }
  void SetOptions(ByteSpan options);
  bool FilterPacket(int id) const;  // true: recordings keep it

  // ---- The clock ----
  void RestartClock();
  void StopClock();
  int AdvanceClock();  // 0: playback has just reached its end
  void ResetPlayback();
  void SetSeekTarget(int time);
  void ApplySeek();
  std::uint32_t GetTotalTimeHms() const;  // from the low bits up: hours (16), minutes, seconds
  void SpeedUp();
  void SpeedDown();
  int GetSpeedIndex() const;  // 1 to 7 for a quarter to sixteen times, else 0
  // How much longer a walk takes in playback. Walks go by the replay's clock, so nobody has to reckon with it.
  float GetTimeScale() const;
  float GetMotionDelayScale() const;  // and a motion

  // ---- The file ----
  bool OpenFile(std::string_view path, OpenMode mode);
  bool CloseFile();  // false: something of a recording could not be written
  void ResetHeader();
  bool SetHeaderInfo(const ReplayHeader& facts);
  bool ScrambleWords(std::span<std::uint8_t> bytes) const;  // and back

  bool WriteChunk(int type, ByteSpan data, ChunkMode mode);
  void WriteChunkVector(int type, const Bytes& data, ChunkMode mode = kNewChunk) { WriteChunk(type, data, mode); }
  int WriteFileHeader(int kind);
  void MarkRecordStart();
  bool AppendReplayRecord(ByteSpan record, Stamp stamp);
  void AppendRecordVector(const Bytes& record, Stamp stamp) { AppendReplayRecord(record, stamp); }
  bool FinishRecording();  // also in the middle of a change of map; false as for CloseFile

  bool ReadFileHeader();
  Bytes ReadChunk(int type) const;
  bool ReadNextRecord(Bytes& packet);  // false: none is due
  void RewindRecords();
  std::uint32_t Seek(int time);  // to the last change of map before it; that record's offset, or 0

  std::uint32_t m_startTime = 0, m_lastTime;
  int m_startFrame = 0, m_frameCount = 0;
  int m_playTime = 0;              // milliseconds
  std::uint32_t m_recordTime = 0;  // at which the record that is played now was written
  float m_speed = 1;
  std::array<std::uint8_t, kOptions> m_options;
  bool m_seekPending = false;
  int m_seekTarget = 0;
  int m_recWndX = 0, m_recWndY = 0;  // of the recording window, across a change of map
  bool m_hasWriteFailed = false;
  bool m_isCutShort = false;  // playback has met a record that can't be read

 private:
  struct DirEntry {
    std::uint16_t type = 0;
    std::uint32_t size = 0, offset = 0;
  };
  struct RecordHead {
    std::uint32_t time = 0;
    std::uint16_t length = 0;
  };

  bool IsChangingMap() const { return m_state == kRecordingMapChange || m_state == kPlayingMapChange; }
  bool WriteAt(std::uint32_t offset, ByteSpan bytes);
  Bytes ReadAt(std::uint32_t offset, std::size_t length) const;  // empty when the file is shorter
  bool ReadRecordHead(std::uint32_t offset, RecordHead& head) const;
  Bytes ReadPayload(std::uint32_t offset, const RecordHead& head) const;
  bool ParseFileHeader();

  int m_state = kIdle;
  std::array<DirEntry, kChunks> m_dir{};
  int m_openMode = kClosed;
  platform::File m_file;
  std::uint32_t m_offset = 0, m_recordIndex = 0;
  int m_stepsSinceRewrite = 0;
};

// The chunks that belong to nobody else. Readers give the place behind their section, or -1.
Bytes WriteReplayEmpty();
int ReadReplayEmpty(ByteSpan chunk);
Bytes WriteReplayEntryQueue();
int ReadReplayEntryQueue(ByteSpan chunk);
Bytes MakeMapPropertyRecord();

// The clock of everything that a replay shows again.
std::uint32_t GameNow();
