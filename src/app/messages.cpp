#include "app/messages.h"

#include <array>
#include <vector>

#include "app/client_info.h"
#include "app/language/language.h"
#include "data/tables/text_table_reader.h"

namespace {

constexpr char kNoMessage[] = "NO MSG";

std::vector<std::string> g_messages(kMessageCount, kNoMessage);
std::array<std::string, kMessageCount> g_taggedMessages;  // with the tag of their script, made when asked for

bool IsKnown(int index) { return index >= 0 && index < kMessageCount; }

}  // namespace

void LoadMsgStringTable() {
  CTextTableReader::LoadFile(g_messages, "msgStringTable.txt");
  g_messages.resize(kMessageCount, kNoMessage);
  g_taggedMessages.fill({});
}

const char* GetMsgTableEntry(int index) { return IsKnown(index) ? g_messages[index].c_str() : kNoMessage; }

const char* GetMsgString(int index) {
  if (!IsKnown(index)) {
    static std::string unknown;
    unknown = FormatToString("NO MSG : %d", index);
    return unknown.c_str();
  }
  const std::string& message = g_messages[index];
  if (!g_charsetTagMode || message.starts_with('/') || message == kNoMessage) return message.c_str();
  std::string& tagged = g_taggedMessages[index];
  // One service lets the player change the language.
  if (tagged.empty() || g_serviceType == kServiceUae) tagged = GetLanguage()->GetCharsetTag(1) + message;
  return tagged.c_str();
}
