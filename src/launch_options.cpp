#include "launch_options.h"

#include <algorithm>

#include "base/code_page.h"
#include "platform/files.h"

namespace {

constexpr std::string_view kTicket = "-t:", kAccount = "/account:", kReplay = "Replay";
constexpr std::size_t kTicketLength = 499, kFieldLength = 23;

bool Contains(std::string_view line, std::string_view text) { return line.find(text) != line.npos; }

std::string_view After(std::string_view line, std::string_view text) {
  const std::size_t found = line.find(text);
  return found == line.npos ? std::string_view() : line.substr(found + text.size());
}

// Takes the text up to the next of these characters, and the character too.
std::string_view TakeField(std::string_view& line, std::string_view ends) {
  const std::size_t end = std::min(line.find_first_of(ends), line.size());
  const std::string_view field = line.substr(0, end);
  line.remove_prefix(std::min(end + 1, line.size()));
  return field;
}

// The options may stand anywhere but in the ticket and the player's name, which hold any letters.
std::string DropTicketAndName(std::string_view line) {
  const std::size_t start = std::min(line.find(kTicket), line.size());
  std::string_view rest = line.substr(start);
  TakeField(rest, " ");
  TakeField(rest, " ");
  return std::string(line.substr(0, start)).append(rest);
}

CClientContext::Ticket ParseTicket(std::string_view text) {
  CClientContext::Ticket ticket;
  ticket.isGiven = true;
  ticket.text = TakeField(text, " ").substr(0, kTicketLength);
  ticket.name = TakeField(text, " ").substr(0, kFieldLength);
  if (!text.empty()) ticket.mark = text[0];
  if (text.size() > 2) ticket.extra = text.substr(2, kFieldLength);
  return ticket;
}

}  // namespace

LaunchOptions ParseCommandLine(std::string_view line) {
  const std::string words = DropTicketAndName(line);
  LaunchOptions options;
  options.isReplayViewer = Contains(words, kReplay);
  options.isPc = Contains(words, "pc");
  if (options.isReplayViewer) {
    std::string_view rest = After(words, kReplay);
    TakeField(rest, " ");
    if (Contains(words, ".qrf")) options.replayFile = platform::GamePath(rest);
  } else if (Contains(line, kTicket)) {
    options.ticket = ParseTicket(FromUtf8(After(line, kTicket)));
  }
  if (Contains(words, kAccount)) {
    std::string_view rest = After(words, kAccount);
    options.clientInfoFile = platform::GamePath(TakeField(rest, " \t"));
  }
  return options;
}
