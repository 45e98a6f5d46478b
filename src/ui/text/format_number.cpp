#include "base/text.h"
#include "ui/window_mgr.h"

std::string FormatNumberPadded(int value, unsigned digits) {
  if (digits == 0) return std::to_string(value);
  const std::string text = FormatToString("%.10d", value);
  return digits < text.size() ? text.substr(text.size() - digits) : text;
}

std::string FormatNumberWithCommas(int value, bool hasCommas, bool hasPlus) {
  return hasCommas ? FormatNumberWithCommas64(value, hasPlus) : std::to_string(value);
}

std::string FormatNumberWithCommas64(std::int64_t value, bool hasPlus) {
  return (hasPlus && value > 0 ? "+" : "") + FormatCommaNumber(value);
}
