#include "app/options.h"
#include "base/text.h"

// The options file is a script: each option is one assignment.
void WriteOptionInt(std::string& file, std::string_view key, int value) {
  file += FormatToString("OptionInfoList[\"%s\"] = %d\r\n", key, value);
}

void WriteOptionFloat(std::string& file, std::string_view key, float value) {
  file += FormatToString("OptionInfoList[\"%s\"] = %f\r\n", key, value);
}

void WriteOptionString(std::string& file, std::string_view key, std::string_view value) {
  file += FormatToString("OptionInfoList[\"%s\"] = %s\r\n", key, QuoteLuaString(value));
}

// Bytes that could end the literal are written by their numbers: letters of some code pages have a back-slash in them.
std::string QuoteLuaString(std::string_view text) {
  std::string literal = "\"";
  for (const char c : text) {
    const auto byte = static_cast<unsigned char>(c);
    literal += byte < 32 || c == '"' || c == '\\' ? FormatToString("\\%03d", int{byte}) : std::string(1, c);
  }
  return literal + '"';
}
