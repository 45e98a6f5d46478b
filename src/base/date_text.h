#pragma once

#include <ctime>
#include <string>

// A moment in local time, in strftime's manner. The format may come from data; a text too long for a line is empty.
inline std::string FormatDate(const std::string& format, std::time_t time) {
  std::tm fields{};
  localtime_r(&time, &fields);
  std::string text(256, '\0');
  text.resize(std::strftime(text.data(), text.size(), format.c_str(), &fields));
  return text;
}
