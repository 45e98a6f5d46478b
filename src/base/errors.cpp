#include "base/errors.h"

#include <mutex>
#include <thread>
#include <vector>

#include "base/code_page.h"
#include "base/log.h"
#include "platform/window/message_box.h"

namespace {

const std::thread::id mainThread = std::this_thread::get_id();
BoxHook hook;
std::mutex queueMutex;
std::vector<std::string> queue;

struct Buttons {
  std::vector<std::string> labels;
  std::vector<BoxResult> results;
};

Buttons ButtonsOf(BoxButtons buttons) {
  switch (buttons) {
    case BoxButtons::OkCancel:
      return {{"OK", "Cancel"}, {BoxResult::Ok, BoxResult::Cancel}};
    case BoxButtons::YesNo:
      return {{"Yes", "No"}, {BoxResult::Yes, BoxResult::No}};
    default:
      return {{"OK"}, {BoxResult::Ok}};
  }
}

}  // namespace

int ShowErrorMessage(std::string_view text) {
  if (std::this_thread::get_id() != mainThread) {
    const std::lock_guard lock(queueMutex);
    queue.emplace_back(text);
    return 0;
  }
  ShowBox(text, "Error");
  return 1;
}

int ShowNumberMessage(int number) { return ShowErrorMessage(std::to_string(number) + "\n"); }

BoxResult ShowBox(std::string_view text, std::string_view caption, BoxButtons buttons) {
  if (hook) return hook(std::string(text), std::string(caption), buttons);
  LogLine(ToUtf8(caption) + ": " + ToUtf8(text));
  const Buttons rows = ButtonsOf(buttons);
  return rows.results[platform::ShowMessageBox(ToUtf8(text), ToUtf8(caption), rows.labels)];
}

BoxHook SetBoxHook(BoxHook newHook) {
  std::swap(hook, newHook);
  return newHook;
}

void ShowQueuedBoxes() {
  std::vector<std::string> texts;
  {
    const std::lock_guard lock(queueMutex);
    texts.swap(queue);
  }
  for (const std::string& text : texts) ShowErrorMessage(text);
}
