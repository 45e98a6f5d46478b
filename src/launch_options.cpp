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
  LaunchOptions options;
  options.isReplayViewer = Contains(line, kReplay);
  options.isPc = Contains(line, "pc");
  if (options.isReplayViewer) {
    std::string_view rest = After(line, kReplay);
    TakeField(rest, " ");
    if (Contains(line, ".qrf")) options.replayFile = platform::GamePath(rest);
  } else if (Contains(line, kTicket)) {
    options.ticket = ParseTicket(FromUtf8(After(line, kTicket)));
  }
  if (Contains(line, kAccount)) {
    std::string_view rest = After(line, kAccount);
    options.clientInfoFile = platform::GamePath(TakeField(rest, " \t"));
  }
  return options;
}
