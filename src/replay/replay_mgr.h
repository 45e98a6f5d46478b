#pragma once

#include <array>
#include <cstdint>

#include "base/byte_reader.h"

// 1 while a replay is played back: what the player does then stays in the client, and time is the replay's.
inline int g_isReplayPlayback = 0;

// Records a running game and plays it back.
class CReplayMgr {
 public:
  enum State : int { kIdle = 1, kRecording, kRecordingMapChange, kPaused = 6, kPlaying, kPlayingMapChange };
  static constexpr int kOptions = 30, kChattingOption = 6;
  static constexpr int kEventRecord = 2222;  // the recorder's own records, beside the server's packets

  // Whether a record carries the time since the recording began.
  enum Stamp : int { kUnstamped = 41, kStamped = 42 };

  static CReplayMgr& GetInstance();
  CReplayMgr() { m_options.fill(1); }

  bool SetState(int state);
  int GetState() const { return m_state; }
  float GetTimeScale() const { return 1 / m_speed; }  // how much longer everything takes in playback
  float GetMotionDelayScale() const { return GetTimeScale(); }
  bool FilterPacket(int id) const;                                  // true: recordings keep it
  void AppendReplayRecord(ByteSpan /*record*/, Stamp /*stamp*/) {}  // does nothing while no game is recorded

  void RestartClock();
  void StopClock();
  int AdvanceClock();  // 0: playback has just reached its end
  void ResetPlayback();
  void ApplySeek();

  enum HeaderKind : int { kFirstHeader = 11, kRunningHeader = 12, kLastHeader = 13 };
  int WriteFileHeader(int kind);
  void CloseFile();
  Bytes ReadChunk(int type);
  bool ReadNextRecord(Bytes& packet);  // false: none is due
  void RewindRecords();

  bool m_seekPending = false;
  int m_recWndX = 0, m_recWndY = 0;  // of the recording window, across a change of map
  float m_speed = 1;
  int m_playTime = 0;  // milliseconds
  std::array<std::uint8_t, kOptions> m_options;

 private:
  int m_state = kIdle;
};

void ReadReplayEmpty(ByteSpan chunk);
void ReadReplayEntryQueue(ByteSpan chunk);

// The clock of everything that a replay shows again.
std::uint32_t GameNow();
