#include "base/tokenizer.h"

#include "base/errors.h"
#include "base/text.h"

void CTokenizer::Tokenize(std::string_view line) {
  constexpr std::string_view kSpace = "\t\n\v\f\r ";
  tokens_.clear();
  line = line.substr(0, line.find("//"));
  for (std::size_t start = 0; (start = line.find_first_not_of(kSpace, start)) != line.npos;) {
    const std::size_t end = std::min(line.find_first_of(kSpace, start), line.size());
    tokens_.emplace_back(line.substr(start, end - start));
    start = end;
  }
}

bool CTokenizer::ReadLine(std::istream& lines) {
  std::string line;
  const bool isRead = static_cast<bool>(std::getline(lines, line));
  Tokenize(line);
  return isRead;
}

const std::string& CTokenizer::operator[](int index) const {
  if (index >= 0 && index < GetCount()) return tokens_[index];
  ShowErrorMessage("Error in CTokenizer :: operator []");
  for (const std::string& token : tokens_) ShowErrorMessage(token);
  static const std::string kEmpty;
  return kEmpty;
}

void CTokenizer::MakeLower() {
  for (std::string& token : tokens_) MakeLowerString(token);
}

void CTokenizer::MakeUpper() {
  for (std::string& token : tokens_) {
    for (std::size_t i = 0; i < token.size(); ++i) {
      if (token[i] & 0x80) {
        ++i;
      } else if (token[i] >= 'a' && token[i] <= 'z') {
        token[i] += 'A' - 'a';
      }
    }
  }
}
