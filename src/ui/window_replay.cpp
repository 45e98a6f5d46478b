#include "base/code_page.h"
#include "data/drag_info.h"
#include "replay/replay_mgr.h"
#include "ui/edits/edit_ctrl.h"
#include "ui/window.h"
#include "ui/window_mgr.h"

namespace {

enum RecordKind : std::uint16_t {
  kAction = 900,
  kItemAction = 901,
  kEditTexts = 902,
  kTextAction = 907,
  kValueTextAction = 908,
};

constexpr int kEditType = 2;
constexpr std::size_t kTextField = 100, kLongestEditText = 259, kLengthOffset = 4;

bool IsRecording() { return CReplayMgr::GetInstance().GetState() == CReplayMgr::kRecording; }

ByteWriter BeginRecord(RecordKind kind, int windowId) {
  ByteWriter record;
  record.U16(CReplayMgr::kEventRecord).U16(kind).U16(0).I32(windowId);
  return record;
}

int EndRecord(ByteWriter& record, CReplayMgr::Stamp stamp = CReplayMgr::kStamped) {
  record.PutAt(kLengthOffset, static_cast<std::uint16_t>(record.Size()));
  CReplayMgr::GetInstance().AppendReplayRecord(record.Data(), stamp);
  return static_cast<int>(record.Size());
}

std::vector<UIEditCtrl*> GetEdits(const UIWindow& window) {
  std::vector<UIEditCtrl*> edits;
  for (UIWindow* child : window.m_children) {
    if (child->GetWndType() == kEditType) edits.push_back(static_cast<UIEditCtrl*>(child));
  }
  return edits;
}

}  // namespace

void UIWindow::RecordUIAction(int val1, int val2, int val3, int val4) const {
  if (!IsRecording()) return;
  ByteWriter record = BeginRecord(kAction, m_id);
  record.I32(val1).I32(val2).I32(val3).I32(val4);
  EndRecord(record);
}

void UIWindow::RecordUITextAction(int value, std::string_view text) const {
  if (!IsRecording()) return;
  ByteWriter record = BeginRecord(kTextAction, m_id);
  record.I32(value).Text(text, kTextField);
  EndRecord(record);
}

void UIWindow::RecordUIValueTextAction(int value1, int value2, std::string_view text) const {
  if (!IsRecording()) return;
  ByteWriter record = BeginRecord(kValueTextAction, m_id);
  record.I32(value1).I32(value2).Text(text, kTextField);
  EndRecord(record);
}

void UIWindow::RecordUIItemAction(int value1, int value2, const DragInfo& drag, int windowId) const {
  const int id = windowId == -1 ? m_id : windowId;
  if (!IsRecording() || !UIWindowMgr::GetInstance().GetReplayPolicy(UIWindowMgr::kRecordsItems, id)) return;
  ByteWriter record = BeginRecord(kItemAction, id);
  record.I32(value1).I32(value2);
  for (const int value :
       {drag.kind, drag.id, drag.priceWord1, drag.priceWord2, drag.count, drag.extra, drag.itemType, drag.lastWord}) {
    record.I32(value);
  }
  record.U8(drag.identified);
  for (const std::string& text : {drag.spriteName, drag.nameText, drag.skillName}) record.Text(text, kTextField);
  record.I32(drag.level);
  for (const int card : drag.cards) record.I32(card);
  record.U8(drag.isSkill != 0);
  EndRecord(record);
}

// What is typed hidden stays out of the recording: a length of 0 leaves the edit as it is.
int UIWindow::RecordEditTexts() const {
  if (!IsRecording() || !UIWindowMgr::GetInstance().GetReplayPolicy(UIWindowMgr::kRecordsEdits, m_id)) return 0;
  if (m_id == kWndChatRoom && !CReplayMgr::GetInstance().m_options[CReplayMgr::kChattingOption]) return 0;
  const std::vector<UIEditCtrl*> edits = GetEdits(*this);
  ByteWriter record = BeginRecord(kEditTexts, m_id);
  record.U32(static_cast<std::uint32_t>(edits.size()));
  if (edits.empty()) return static_cast<int>(record.Size());
  for (UIEditCtrl* edit : edits) {
    const std::string_view text = edit->m_maskChar ? "" : CutText(edit->GetText(), kLongestEditText);
    record.U32(static_cast<std::uint32_t>(text.size())).Raw(text);
  }
  return EndRecord(record, CReplayMgr::kUnstamped);
}

int UIWindow::RestoreEditTexts(ByteSpan payload) {
  ByteReader reader(payload);
  if (reader.U32() == 0) return 0;
  for (UIEditCtrl* edit : GetEdits(*this)) {
    const ByteSpan bytes = reader.Span(reader.U32());
    const std::string_view text(reinterpret_cast<const char*>(bytes.data()), bytes.size());
    if (text.empty()) continue;
    edit->SetText(CutText(text, kLongestEditText));
    edit->Invalidate();
  }
  return static_cast<int>(reader.Position());
}
