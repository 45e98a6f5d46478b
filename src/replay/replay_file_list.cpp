#include "replay/replay_file_list.h"

CReplayFileList& CReplayFileList::GetInstance() {
  static CReplayFileList instance;
  return instance;
}
