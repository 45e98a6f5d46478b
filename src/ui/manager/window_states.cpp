#include "base/tagged_chunk.h"
#include "replay/replay_mgr.h"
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
constexpr int kRecordsStateFlag = 7;
constexpr std::size_t kHeaderSize = 6;
constexpr std::uint16_t kOpenedWindow = 909, kOpenedWindowSize = 10;

// The place behind the section, all of the bytes when its end is missing, or -1 when they hold another one.
template <class Visit>
int ReadSection(ByteSpan bytes, Tag start, Visit visit) {
  ChunkReader reader(bytes, start);
  if (!reader.IsSection()) return -1;
  std::size_t end = kHeaderSize;
  while (const auto chunk = reader.Next()) {
    end += kHeaderSize + chunk->data.size();
    visit(*chunk);
  }
  ByteReader rest(bytes.subspan(end));
  const bool hasEnd = rest.U16() == start + 1 && rest.U32() == 0 && rest.Ok();
  return static_cast<int>(hasEnd ? end + kHeaderSize : bytes.size());
}

}  // namespace

Bytes UIWindowMgr::MakeWindowStateChunks() const {
  ChunkWriter section(kWindows);
  for (UIWindow* window : m_windowList) {
    if (!GetReplayPolicy(kRecordsStateFlag, window->m_id)) continue;
    section.Span(kFirstWindow + window->m_id, window->GetWndState());
  }
  return section.Take();
}

int UIWindowMgr::RestoreWindowStates(ByteSpan bytes) {
  return ReadSection(bytes, kWindows, [this](const TaggedChunk& chunk) {
    if (chunk.tag < kFirstWindow || chunk.tag > kLastWindow) return;
    UIWindow* window = MakeWindow(chunk.tag - kFirstWindow);
    if (!window || chunk.data.empty()) return;
    window->SendMsg(nullptr, UM_SETWNDSTATE, ToMsgArg(chunk.data.data()), static_cast<MsgArg>(chunk.data.size()));
  });
}

Bytes UIWindowMgr::MakeDragAllChunks() const { return ChunkWriter(kOptions).I32(kDragAll, m_isDragAll).Take(); }

int UIWindowMgr::ReadDragAllChunks(ByteSpan bytes) {
  return ReadSection(bytes, kOptions, [this](const TaggedChunk& chunk) {
    if (chunk.tag == kDragAll && !chunk.data.empty()) m_isDragAll = chunk.Reader().I32();
  });
}

Bytes UIWindowMgr::MakeEmptyChunks26000() const { return ChunkWriter(kReserved).Take(); }

int UIWindowMgr::SkipChunks26000(ByteSpan bytes) {
  return ReadSection(bytes, kReserved, [](const TaggedChunk&) {});
}

void UIWindowMgr::RecordWindowOpen(int id) {
  if (CReplayMgr::GetInstance().GetState() != CReplayMgr::kRecording) return;
  ByteWriter record;
  record.U16(CReplayMgr::kEventRecord).U16(kOpenedWindow).U16(kOpenedWindowSize).I32(id);
  CReplayMgr::GetInstance().AppendReplayRecord(record.Data(), CReplayMgr::kStamped);
}
