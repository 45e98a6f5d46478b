#pragma once

#include "platform/files.h"

// The opening movie. Its pictures were never drawn: at start-up the file is opened, the window's events are handled,
// and the file is closed again. What lasts is the choice to skip it.
class CMovie {
 public:
  static CMovie& GetInstance();

  void Play(bool isSkippable);
  bool Open();
  void Close() { m_file = {}; }
  int OnKeyDown(int key);  // 1: nothing plays, the key is for others
  void ReadSkipValue();
  void WriteSkipValue() const;

  platform::File m_file;
  bool m_isPlaying = false;
  int m_skipValue = 0;  // 1: skipped
};

inline void PlayOpeningMovie(bool isSkippable) { CMovie::GetInstance().Play(isSkippable); }

// Sleeps in whole milliseconds: shorter waits are collected, and what was overslept is taken off the next. The client
// doesn't use it, since it decodes no frame to wait for.
void PreciseWait(int microseconds);
