#include "data/tables/text_table_reader.h"

#include "app/client_info.h"
#include "app/language/language.h"
#include "fs/data_file.h"

bool CTextTableReader::LoadFile(std::vector<std::string>& tokens, std::string_view path, int mode) {
  tokens.clear();
  const CLanguage* language = GetLanguage();
  CDataFile file;
  if (!file.Open(language ? language->LocalizePath(path) : std::string(path))) return false;
  tokens = Split(file.Text(), mode);
  return true;
}

std::vector<std::string> CTextTableReader::Split(std::string_view text, int mode) {
  std::vector<std::string> tokens;
  std::size_t start = 0;
  for (std::size_t i = 0; i < text.size(); ++i) {
    const std::string_view token = text.substr(start, i - start);
    const bool isComment = token.starts_with("//");
    switch (text[i]) {
      case '#':
        if (isComment) continue;
        tokens.emplace_back(token);
        if (mode == 2) tokens.emplace_back(kGroupEnd);
        break;
      case '\r':
        if (mode != 0 && !isComment && !token.empty()) tokens.emplace_back(token);
        break;
      case '\n':
        break;
      default:
        continue;
    }
    start = i + 1;
  }
  return tokens;
}
