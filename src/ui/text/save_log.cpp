#include "ui/text/save_log.h"

#include "base/text.h"
#include "game/notices.h"
#include "platform/file_name.h"
#include "platform/files.h"
#include "ui/lists/list_box.h"

void SaveLog(const UIListBox& history, std::string_view folder, std::string_view name, bool hasDigest) {
  const bool hasFolder = platform::MakeFolder(folder);
  const std::string stem = FormatToString("%s\\%s", folder, SanitizeFileName(name));
  std::string path = stem + ".txt";
  for (int number = 1; platform::FileExists(path); ++number) path = FormatToString("%s%03d.txt", stem, number);
  if (hasFolder && (hasDigest ? history.SaveToFileWithDigest(path) : history.SaveToFile(path))) {
    ChatRaised(platform::ShownPath(path) + " is Saved.", kChatGreen);
  } else {
    ChatRaised(platform::ShownPath(path) + " can't be written.", kChatRed);
  }
}
