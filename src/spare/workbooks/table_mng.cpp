#include "spare/workbooks/table_mng.h"

#include "base/byte_reader.h"
#include "base/code_page.h"
#include "base/errors.h"
#include "base/text.h"
#include "platform/files.h"
#include "spare/workbooks/workbook.h"

namespace {

constexpr char kBex[] = "Data\\Table\\EntryQueue.bex", kXls[] = "Data\\Table\\EntryQueue.xls";
constexpr std::size_t kHeaderRows = 3;

// The fields in the order of both files.
template <class Info, class Work>
void ForEachField(Info& info, Work work) {
  work(info.m_id);
  work(info.m_name);
  work(info.m_displayName);
  work(info.m_teamSize);
  work(info.m_otherTeamSize);
  for (auto& value : info.m_values) work(value);
  work(info.m_levelRule);
  work(info.m_levelBound1);
  work(info.m_levelBound2);
  work(info.m_rewardWin);
  work(info.m_rewardDraw);
  work(info.m_rewardLoss);
  work(info.m_goal);
  work(info.m_imageName);
}

struct BexReader {
  ByteReader& in;
  void operator()(int& value) const { value = in.I32(); }
  void operator()(std::uint8_t& value) const { value = in.U8(); }
  void operator()(std::string& text) const { text = in.Text(EntryQueueInfo::kTextSize); }
};

struct ToNumber {
  int operator()(int value) const { return value; }
  int operator()(double value) const { return static_cast<int>(static_cast<std::int64_t>(value)); }
  template <class T>
  int operator()(const T&) const {
    return 0;
  }
};

struct ToText {
  std::string operator()(std::monostate) const { return {}; }
  std::string operator()(int value) const { return std::to_string(value); }
  std::string operator()(double value) const { return FormatToString("%g", value); }
  std::string operator()(const NarrowText& text) const { return text.text; }
  std::string operator()(const WideText& text) const { return FromUtf8(text.utf8, kKoreanCodePage); }
};

// Takes a row's cells one by one; false once one was missing.
class RowReader {
 public:
  explicit RowReader(const std::vector<Cell>& row) : row_(row) {}
  bool IsComplete() const { return isComplete_; }

  template <class T>
  void operator()(T& value) {
    const Cell cell = next_ < row_.size() ? row_[next_++] : Cell();
    isComplete_ &= !std::holds_alternative<std::monostate>(cell);
    if constexpr (std::is_same_v<T, std::string>) {
      value = CutText(std::visit(ToText(), cell), EntryQueueInfo::kTextSize - 1, kKoreanCodePage);
    } else {
      value = static_cast<T>(std::visit(ToNumber(), cell));
    }
  }

 private:
  const std::vector<Cell>& row_;
  std::size_t next_ = 0;
  bool isComplete_ = true;
};

struct RowWriter {
  std::vector<Cell>& row;
  void operator()(int value) const { row.emplace_back(value); }
  void operator()(const std::string& text) const { row.emplace_back(WideText{ToUtf8(text, kKoreanCodePage)}); }
};

void ShowLoadFailure() { ShowBox(std::string(kXls) + " Load Fail", "Load Failed"); }

}  // namespace

bool CTableMng::CreateInstance() {
  s_instance = std::make_unique<CTableMng>();
  Reload();
  return true;
}

bool CTableMng::Reload() {
  if (!s_instance) return false;
  return s_isBexUsed ? s_instance->LoadFromBex() : s_instance->LoadFromXls();
}

const EntryQueueInfo* CTableMng::Find(int queueId) {
  if (!s_instance) return nullptr;
  const auto record = s_instance->m_records.find(queueId);
  return record != s_instance->m_records.end() ? &record->second : nullptr;
}

bool CTableMng::Insert(int queueId, EntryQueueInfo record) {
  return s_instance && s_instance->m_records.emplace(queueId, std::move(record)).second;
}

bool CTableMng::LoadFromBex() {
  Clear();
  const std::optional<Bytes> file = platform::ReadFile(kBex);
  if (!file) {
    ShowBox(kBex, "Load Failed");
    return false;
  }
  ByteReader in(*file);
  for (std::uint32_t count = in.U32(); count > 0 && in.Left() > 0 && in.Ok(); --count) {
    EntryQueueInfo record;
    ForEachField(record, BexReader{in});
    m_records.emplace(record.m_id, std::move(record));
  }
  return true;
}

bool CTableMng::LoadFromXls() {
  Clear();
  const std::optional<Sheet> sheet = ReadWorkbook(kXls);
  if (!sheet) {
    ShowLoadFailure();
    return false;
  }
  for (std::size_t row = kHeaderRows; row < sheet->size(); ++row) {
    EntryQueueInfo record;
    RowReader reader((*sheet)[row]);
    ForEachField(record, std::ref(reader));
    if (record.m_id == 0) continue;
    if (!reader.IsComplete()) {
      ShowLoadFailure();
    } else if (!m_records.emplace(record.m_id, std::move(record)).second) {
      ShowBox("EntryQueue Map Key is already Exist!!!", FormatToString("Row [%d]", row + 1));
      ShowLoadFailure();
    }
  }
  return true;
}

bool CTableMng::SaveXls() {
  std::optional<Sheet> sheet = s_instance ? ReadWorkbook(kXls) : std::nullopt;
  if (!sheet) return false;
  sheet->resize(kHeaderRows);
  for (const auto& [id, record] : s_instance->m_records) ForEachField(record, RowWriter{sheet->emplace_back()});
  return WriteWorkbook(kXls, *sheet);
}
