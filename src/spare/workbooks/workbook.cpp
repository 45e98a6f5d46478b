#include "spare/workbooks/workbook.h"

#include <cmath>
#include <cstring>

#include "platform/files.h"
#include "spare/workbooks/compound_file.h"

namespace {

// Records of a workbook: kind, length, data. Long ones go on in "continue" records.
enum Record : std::uint16_t {
  kFormula = 0x06,
  kEof = 0x0A,
  kContinue = 0x3C,
  kBoundSheet = 0x85,
  kMulRk = 0xBD,
  kSharedTexts = 0xFC,
  kLabelShared = 0xFD,
  kDimensions = 0x200,
  kNumber = 0x203,
  kLabel = 0x204,
  kRk = 0x27E,
  kBof = 0x809,
};
constexpr char kStream[] = "Workbook";
constexpr std::size_t kMaxRows = 65536, kMaxColumns = 256;
constexpr std::uint16_t kGlobals = 5, kWorksheet = 16;                // parts of a workbook
constexpr std::uint8_t kIsWide = 1, kHasExtras = 4, kHasFormats = 8;  // flags of a text

void AppendUtf8(std::string& out, std::uint32_t letter) {
  if (letter < 0x80) {
    out += static_cast<char>(letter);
    return;
  }
  const int more = letter < 0x800 ? 1 : letter < 0x10000 ? 2 : 3;
  constexpr std::uint8_t kFirst[] = {0, 0xC0, 0xE0, 0xF0};
  out += static_cast<char>(kFirst[more] | letter >> 6 * more);
  for (int i = more - 1; i >= 0; --i) out += static_cast<char>(0x80 | (letter >> 6 * i & 0x3F));
}

std::string Utf16ToUtf8(const std::vector<std::uint16_t>& text) {
  std::string utf8;
  for (std::size_t i = 0; i < text.size(); ++i) {
    std::uint32_t letter = text[i];
    if ((letter & 0xFC00) == 0xD800 && i + 1 < text.size())
      letter = 0x10000 + ((letter & 0x3FF) << 10 | (text[++i] & 0x3FF));
    AppendUtf8(utf8, letter);
  }
  return utf8;
}

std::vector<std::uint16_t> Utf8ToUtf16(std::string_view utf8) {
  std::vector<std::uint16_t> text;
  for (std::size_t i = 0; i < utf8.size();) {
    const auto first = static_cast<std::uint8_t>(utf8[i++]);
    std::uint32_t letter = first < 0x80 ? first : first < 0xE0 ? first & 0x1F : first < 0xF0 ? first & 0x0F : first & 7;
    while (i < utf8.size() && (utf8[i] & 0xC0) == 0x80) letter = letter << 6 | (utf8[i++] & 0x3F);
    if (letter >= 0x10000) {
      text.push_back(static_cast<std::uint16_t>(0xD800 + ((letter - 0x10000) >> 10)));
      letter = 0xDC00 | (letter & 0x3FF);
    }
    text.push_back(static_cast<std::uint16_t>(letter));
  }
  return text;
}

// ---- Reading ----

class WorkbookReader {
 public:
  explicit WorkbookReader(ByteSpan stream) : in_(stream) {}

  std::optional<Sheet> Read() {
    std::optional<std::uint32_t> sheetStart;
    while (Next() && kind_ != kEof) {
      if (kind_ == kBoundSheet && !sheetStart) sheetStart = data_.U32();
      if (kind_ == kSharedTexts) ReadSharedTexts();
    }
    if (!sheetStart) return std::nullopt;
    in_.Seek(*sheetStart);
    while (Next() && kind_ != kEof) ReadCells();
    return sheet_;
  }

 private:
  bool Next() {
    kind_ = in_.U16();
    const std::uint16_t length = in_.U16();
    data_ = ByteReader(in_.Span(length));
    return in_.Ok();
  }

  // Letters that go on in the next record begin there with flags of their own.
  Cell ReadText(std::size_t length) {
    std::uint8_t flags = data_.U8();
    const std::size_t formats = flags & kHasFormats ? data_.U16() : 0;
    const std::size_t extras = flags & kHasExtras ? data_.U32() : 0;
    bool isWide = false;
    std::vector<std::uint16_t> text;
    while (text.size() < length && data_.Ok()) {
      if (data_.Left() == 0) {
        if (!Next() || kind_ != kContinue) break;
        flags = data_.U8();
      }
      isWide |= flags & kIsWide;
      text.push_back(flags & kIsWide ? data_.U16() : data_.U8());
    }
    for (std::size_t skip = formats * 4 + extras; skip > 0;) {
      const std::size_t here = std::min(skip, data_.Left());
      data_.Skip(here);
      skip -= here;
      if (skip > 0 && (!Next() || kind_ != kContinue)) break;
    }
    if (isWide) return WideText{Utf16ToUtf8(text)};
    return NarrowText{std::string(text.begin(), text.end())};
  }

  void ReadSharedTexts() {
    data_.Skip(4);
    for (std::uint32_t count = data_.U32(); count > 0 && in_.Ok(); --count) {
      if (data_.Left() == 0 && (!Next() || kind_ != kContinue)) break;
      const std::uint16_t length = data_.U16();
      texts_.push_back(ReadText(length));
      if (!data_.Ok()) break;
    }
  }

  Cell ReadRk() {
    const std::uint32_t value = data_.U32();
    const bool isHundredfold = value & 1, isInteger = value & 2;
    if (isInteger && !isHundredfold) return static_cast<std::int32_t>(value) >> 2;
    double number = 0;
    const std::uint64_t bits = std::uint64_t{value & ~3u} << 32;
    if (isInteger) {
      number = static_cast<std::int32_t>(value) >> 2;
    } else {
      std::memcpy(&number, &bits, sizeof(number));
    }
    return isHundredfold ? number / 100 : number;
  }

  void Set(std::size_t row, std::size_t column, Cell cell) {
    if (column >= kMaxColumns || !data_.Ok()) return;
    if (row >= sheet_.size()) sheet_.resize(row + 1);
    if (column >= sheet_[row].size()) sheet_[row].resize(column + 1);
    sheet_[row][column] = std::move(cell);
  }

  void ReadCells() {
    const std::uint16_t kind = kind_;
    const std::uint16_t row = data_.U16(), column = data_.U16();
    if (kind == kMulRk) {
      for (int i = 0; data_.Ok() && data_.Left() > 2; ++i) {
        data_.Skip(2);
        Set(row, column + i, ReadRk());
      }
      return;
    }
    data_.Skip(2);
    if (kind == kRk) Set(row, column, ReadRk());
    if (kind == kNumber || kind == kFormula) Set(row, column, data_.Get<double>());
    if (kind == kLabel) {
      const std::uint16_t length = data_.U16();
      Set(row, column, ReadText(length));
    }
    if (kind == kLabelShared) {
      const std::uint32_t text = data_.U32();
      if (text < texts_.size()) Set(row, column, texts_[text]);
    }
  }

  ByteReader in_, data_;
  std::uint16_t kind_ = 0;
  std::vector<Cell> texts_;
  Sheet sheet_;
};

// ---- Writing ----

void WriteRecord(ByteWriter& out, std::uint16_t kind, const ByteWriter& data) {
  out.U16(kind).U16(static_cast<std::uint16_t>(data.Size())).Span(data.Data());
}

void WriteStart(ByteWriter& out, std::uint16_t part) {
  WriteRecord(out, kBof, ByteWriter().U16(0x600).U16(part).U16(0x0DBB).U16(1996).U32(0).U32(6));
}

struct CellWriter {
  ByteWriter& out;
  std::uint16_t row, column;

  ByteWriter Start() const { return ByteWriter().U16(row).U16(column).U16(0); }
  void operator()(std::monostate) const {}
  void operator()(int value) const {
    const bool isSmall = value >= -(1 << 29) && value < 1 << 29;
    if (!isSmall) return operator()(double(value));
    WriteRecord(out, kRk, Start().U32(static_cast<std::uint32_t>(value) << 2 | 2));
  }
  void operator()(double value) const { WriteRecord(out, kNumber, Start().Put(value)); }
  void operator()(const NarrowText& text) const {
    WriteRecord(out, kLabel, Start().U16(static_cast<std::uint16_t>(text.text.size())).U8(0).Raw(text.text));
  }
  void operator()(const WideText& text) const {
    const std::vector<std::uint16_t> letters = Utf8ToUtf16(text.utf8);
    ByteWriter data = Start().U16(static_cast<std::uint16_t>(letters.size())).U8(kIsWide);
    for (const std::uint16_t letter : letters) data.U16(letter);
    WriteRecord(out, kLabel, data);
  }
};

Bytes MakeSheet(const Sheet& sheet) {
  ByteWriter out;
  WriteStart(out, kWorksheet);
  const auto rows = static_cast<std::uint32_t>(sheet.size());
  WriteRecord(out, kDimensions, ByteWriter().U32(0).U32(rows).U16(0).U16(kMaxColumns).U16(0));
  for (std::size_t row = 0; row < sheet.size(); ++row) {
    for (std::size_t column = 0; column < sheet[row].size(); ++column) {
      std::visit(CellWriter{out, static_cast<std::uint16_t>(row), static_cast<std::uint16_t>(column)},
                 sheet[row][column]);
    }
  }
  WriteRecord(out, kEof, {});
  return out.Take();
}

}  // namespace

std::optional<Sheet> ReadWorkbook(std::string_view path) {
  const std::optional<Bytes> file = platform::ReadFile(path);
  const std::optional<Bytes> stream = file ? ReadCompoundStream(*file, kStream) : std::nullopt;
  return stream ? WorkbookReader(*stream).Read() : std::nullopt;
}

bool WriteWorkbook(std::string_view path, const Sheet& sheet) {
  constexpr std::string_view kName = "Sheet1";
  if (sheet.size() > kMaxRows) return false;
  ByteWriter out;
  WriteStart(out, kGlobals);
  const std::size_t place = out.Size() + 4;
  WriteRecord(out, kBoundSheet, ByteWriter().U32(0).U16(0).U8(kName.size()).U8(0).Raw(kName));
  WriteRecord(out, kEof, {});
  out.PutAt(place, static_cast<std::uint32_t>(out.Size()));
  out.Span(MakeSheet(sheet));
  return platform::WriteFile(path, WriteCompoundFile(kStream, out.Take()));
}
