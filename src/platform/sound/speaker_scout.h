#pragma once

#include <sys/types.h>

namespace platform {

// The sound library chooses its sound server once in a process, and stays for a minute with one that doesn't answer. So
// another process goes ahead: this program, started again.
class SpeakerScout {
 public:
  SpeakerScout();
  ~SpeakerScout();  // recalls him
  SpeakerScout(const SpeakerScout&) = delete;
  SpeakerScout& operator=(const SpeakerScout&) = delete;

  bool IsBack();
  bool HasFound() const { return status_ == 0; }

  // The first call of main, which doesn't return in the scout. A program without it opens its speakers blindly.
  static void Serve(int argc, char** argv);

 private:
  pid_t id_ = 0;  // 0: he is back
  int status_ = 0;
};

}  // namespace platform
