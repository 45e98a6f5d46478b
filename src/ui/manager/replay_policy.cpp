#include <algorithm>
#include <iterator>

#include "replay/replay_mgr.h"
#include "ui/window_mgr.h"

namespace {

// Works in a replay; item actions, edit texts and the window's state are recorded.
enum Flag { kWorks = 3, kRecordsItems = 5, kRecordsEdits, kRecordsState, kFlags };

// These wait for a server that a replay doesn't have.
constexpr int kDeaf[] = {15,  16,  17,  22,  23,  24,  25,  27,  28,  31,  32,  35,  39,  41,  44,
                         45,  56,  70,  73,  74,  79,  80,  88,  90,  94,  99,  100, 105, 107, 109,
                         110, 111, 113, 119, 125, 157, 174, 176, 177, 178, 179, 203, 214, 215};
constexpr int kWithItems[] = {8, 22, 23, 24, 31, 33, 36, 40, 41, 42, 43, 44, 159, 160, 161, 174, 175, 178};
constexpr int kWithEdits[] = {1,   4,   15,  27,  28,  31,  41,  55,  56,  84,  88,  100, 101, 113,
                              116, 120, 121, 125, 128, 130, 145, 168, 169, 174, 181, 191, 203};
constexpr int kWithState[] = {16, 17, 23,  24,  25,  28,  31,  32,  33,  35,  39,  41,  43,  44,  45,  70,  73,  74, 79,
                              80, 94, 105, 107, 109, 110, 111, 119, 157, 161, 174, 176, 177, 178, 179, 203, 214, 215};

}  // namespace

void UIWindowMgr::ResetReplayPolicy() {
  for (auto& flags : m_replayPolicy) {
    flags.fill(0);
    flags[kWorks] = 1;
  }
  for (const int id : kDeaf) m_replayPolicy[id][kWorks] = 0;
  for (const int id : kWithItems) m_replayPolicy[id][kRecordsItems] = 1;
  for (const int id : kWithEdits) m_replayPolicy[id][kRecordsEdits] = 1;
  for (const int id : kWithState) m_replayPolicy[id][kRecordsState] = 1;
}

int UIWindowMgr::GetReplayPolicy(int flag, int id) const {
  if (flag == kWorks && !g_isReplayPlayback) return 1;
  if (flag < 0 || flag >= kFlags || id < 0 || id >= kWindowIds) return 0;
  return m_replayPolicy[id][flag];
}
