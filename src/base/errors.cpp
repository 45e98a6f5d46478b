#include "base/errors.h"

#include <mutex>
#include <thread>
#include <vector>

#include "base/code_page.h"
#include "base/log.h"
#include "platform/files.h"
#include "platform/window/message_box.h"

namespace {

const std::thread::id mainThread = std::this_thread::get_id();
BoxHook hook;
std::mutex queueMutex;

struct Message {
  std::string text, fileName, caption;
};
std::vector<Message> queue;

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

BoxResult Show(std::string_view text, std::string_view fileName, std::string_view caption, BoxButtons buttons) {
  if (std::this_thread::get_id() != mainThread) {
    const std::lock_guard lock(queueMutex);
    queue.push_back({std::string(text), std::string(fileName), std::string(caption)});
    return BoxResult::Ok;
  }
  if (hook) return hook(std::string(text).append(fileName), std::string(caption), buttons);
  const std::string shown = ToUtf8(text) + ToUtf8(fileName, platform::kNameCodePage);
  LogLine(ToUtf8(caption) + ": " + shown);
  const Buttons rows = ButtonsOf(buttons);
  return rows.results[platform::ShowMessageBox(shown, ToUtf8(caption), rows.labels)];
}

}  // namespace

int ShowErrorMessage(std::string_view text, std::string_view fileName) {
  Show(text, fileName, "Error", BoxButtons::Ok);
  return 1;
}

int ShowNumberMessage(int number) { return ShowErrorMessage(std::to_string(number) + "\n"); }

BoxResult ShowBox(std::string_view text, std::string_view caption, BoxButtons buttons) {
  return Show(text, {}, caption, buttons);
}

BoxHook SetBoxHook(BoxHook newHook) {
  std::swap(hook, newHook);
  return newHook;
}

void ShowQueuedBoxes() {
  std::vector<Message> messages;
  {
    const std::lock_guard lock(queueMutex);
    messages.swap(queue);
  }
  for (const auto& [text, fileName, caption] : messages) Show(text, fileName, caption, BoxButtons::Ok);
}
