#include "data/records.h"

#include "data/tables/text_table_reader.h"

Records ReadRecords(std::string_view text, std::size_t valueCount) {
  Records records;
  std::string name;
  std::vector<std::string> values;
  for (std::string& token : CTextTableReader::Split(text, 0)) {
    if (name.empty()) {
      name = std::move(token);
      continue;
    }
    values.push_back(std::move(token));
    if (values.size() == valueCount) records.emplace_back(std::exchange(name, {}), std::exchange(values, {}));
  }
  return records;
}
