#include "base/tagged_chunk.h"
#include "replay/replay_mgr.h"
#include "ui/control_id.h"
#include "ui/window.h"
#include "ui/window_mgr.h"

// A replay's snapshot holds what the windows showed when it began.
namespace {

enum Tag : std::uint16_t {
  kWindows = 20000,
  kFirstWindow = 20100,  // and the window's id
  kLastWindow = 20449,
  kOptions = 25000,
  kDragAll = 25010,
  kReserved = 26000,  // always empty
};
constexpr std::uint16_t kOpenedWindow = 909, kOpenedWindowSize = 10;

}  // namespace

Bytes UIWindowMgr::MakeWindowStateChunks() const {
  ChunkWriter section(kWindows);
  for (UIWindow* window : m_windowList) {
    if (!GetReplayPolicy(kRecordsState, window->m_id)) continue;
    section.Span(kFirstWindow + window->m_id, window->GetWndState());
  }
  return section.Take();
}

int UIWindowMgr::RestoreWindowStates(ByteSpan bytes) {
  return WalkSection(bytes, kWindows, [this](const TaggedChunk& chunk) {
    if (chunk.tag < kFirstWindow || chunk.tag > kLastWindow) return;
    if (!GetReplayPolicy(kRecordsState, chunk.tag - kFirstWindow)) return;
    UIWindow* window = MakeWindow(chunk.tag - kFirstWindow);
    if (!window || chunk.data.empty()) return;
    window->SendMsg(nullptr, UM_SETWNDSTATE, ToMsgArg(chunk.data.data()), static_cast<MsgArg>(chunk.data.size()));
  });
}

Bytes UIWindowMgr::MakeDragAllChunks() const { return ChunkWriter(kOptions).I32(kDragAll, m_isDragAll).Take(); }

int UIWindowMgr::ReadDragAllChunks(ByteSpan bytes) {
  return WalkSection(bytes, kOptions, [this](const TaggedChunk& chunk) {
    if (chunk.tag == kDragAll && !chunk.data.empty()) m_isDragAll = chunk.Reader().I32();
  });
}

Bytes UIWindowMgr::MakeEmptyChunks26000() const { return ChunkWriter(kReserved).Take(); }

int UIWindowMgr::SkipChunks26000(ByteSpan bytes) {
  return WalkSection(bytes, kReserved, [](const TaggedChunk&) {});
}

void UIWindowMgr::RecordWindowOpen(int id) {
  if (CReplayMgr::GetInstance().GetState() != CReplayMgr::kRecording) return;
  ByteWriter record;
  record.U16(CReplayMgr::kEventRecord).U16(kOpenedWindow).U16(kOpenedWindowSize).I32(id);
  CReplayMgr::GetInstance().AppendReplayRecord(record.Data(), CReplayMgr::kStamped);
}

// The others tell a replay which of their buttons the player has pressed.
void UIWindowMgr::RecordClose(const UIWindow& window) const {
  const auto& policy = m_replayPolicy[window.m_id];
  if (policy[kWorksInReplay] && !policy[kRecordsItems]) window.RecordUIAction(kBtnClose, 0, 0, 0);
}
