#pragma once

#include <algorithm>
#include <cstdint>
#include <span>
#include <string>

#include "app/messages.h"
#include "game/notices.h"

// The chat line that tells the player a result code of the server.
struct ResultLine {
  static constexpr bool kRaised = true;

  int code = 0, message = 0;
  std::uint32_t color = kChatRed;
  bool isRaised = false;  // a hidden chat window comes up first
  int category = kChatSystem;
};

// Shows the line of that code; false when there is none. The values fill its message, as far as it has places for them.
template <class... Values>
bool ShowResult(std::span<const ResultLine> lines, int code, const Values&... values) {
  const auto line = std::ranges::find(lines, code, &ResultLine::code);
  if (line == lines.end()) return false;
  const std::string text = sizeof...(values) == 0 ? GetMsgString(line->message) : FormatMsg(line->message, values...);
  if (line->isRaised) {
    ChatRaised(text, line->color, line->category);
  } else {
    Chat(text, line->color, line->category);
  }
  return true;
}
