#include "sample/texts/message_table.h"

#include "app/messages.h"

namespace {

struct Message {
  int index;
  const char* korean;
  const char* english;
};
constexpr Message kMessages[] = {
#include "sample/texts/messages.inc"
};

std::string MakeTable(const char* Message::*language) {
  std::string table;
  int next = 0;
  for (const Message& message : kMessages) {
    for (; next < message.index; ++next) table += "NO MSG#\r\n";
    table += message.*language;
    table += "#\r\n";
    ++next;
  }
  for (; next < kMessageCount; ++next) table += "NO MSG#\r\n";
  return table;
}

}  // namespace

void AddMessageTables(SampleFiles& files) {
  files.AddText("msgStringTable.txt", MakeTable(&Message::korean));
  files.AddText("english\\msgStringTable.txt", MakeTable(&Message::english));
}
