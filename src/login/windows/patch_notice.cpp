#include "login/windows/patch_notice.h"

#include <algorithm>

#include "platform/files.h"

namespace {

constexpr char kNoticeFile[] = "notice_patch.txt";
constexpr char kCheckFile[] = "notice_check.txt";  // the notice as it was last shown
constexpr char kReadFile[] = "notice_read.txt";    // one byte: a line, or
constexpr int kReadToEnd = 255;
constexpr char kNoNotice[] = "공지사항파일없음";
constexpr char kNothingShown[] = "없으니만들자";
constexpr std::size_t kMostPages = 10;

std::string ReadOrMake(const char* name, const std::string& preset) {
  if (const auto file = platform::ReadFile(name)) return {file->begin(), file->end()};
  platform::WriteFile(name, preset);
  return preset;
}

}  // namespace

bool PatchNotice::Load() {
  const std::string text = ReadOrMake(kNoticeFile, kNoNotice);
  const std::string shown = ReadOrMake(kCheckFile, kNothingShown);
  const std::string position = ReadOrMake(kReadFile, std::string(1, '\0'));
  if (text == kNoNotice) return false;

  Split(text);
  m_topLine = 0;
  if (text != shown) {
    platform::WriteFile(kReadFile, std::string(1, '\0'));
    platform::WriteFile(kCheckFile, text);
    return true;
  }
  const int line = position.empty() ? 0 : static_cast<unsigned char>(position[0]);
  m_topLine = std::clamp(line, 0, std::max(m_pages[0].end - kShownLines, 0));
  return line != kReadToEnd;
}

// A line that holds "^" parts two pages.
void PatchNotice::Split(const std::string& text) {
  m_lines.clear();
  m_pages.assign(1, {});
  for (std::size_t begin = 0; begin < text.size();) {
    const std::size_t end = std::min(text.find('\n', begin), text.size());
    std::string line = text.substr(begin, end - begin);
    begin = end + 1;
    std::erase(line, '\r');
    const int number = static_cast<int>(m_lines.size());
    if (line.find('^') != line.npos) {
      line.clear();
      if (m_pages.size() < kMostPages) {
        m_pages.back().end = number;
        m_pages.push_back({number + 1, 0});
      }
    }
    m_lines.push_back(line);
  }
  m_pages.back().end = static_cast<int>(m_lines.size());
}

// A notice that isn't longer than the window is shown at every start.
void PatchNotice::SaveReadPosition(int page, int topLine) const {
  const int last = m_pages[0].end - kShownLines;
  const int next = std::max(std::min(topLine + kShownLines, last), 0);
  const bool isRead = page > 0 || topLine == last || topLine >= kReadToEnd || next >= kReadToEnd;
  platform::WriteFile(kReadFile, std::string(1, static_cast<char>(isRead ? kReadToEnd : next)));
}
