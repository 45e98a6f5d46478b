#pragma once

#include <functional>
#include <string>
#include <string_view>

// A modal box with the caption "Error" and an OK button. Texts are in the service's code page; the name of a file,
// which is in that of all names, follows the text. What another thread wants to show, here or below, is queued, and the
// main thread shows it with its next messages.
int ShowErrorMessage(std::string_view text, std::string_view fileName = {});

// The same box with a number.
int ShowNumberMessage(int number);

enum class BoxButtons { Ok, OkCancel, YesNo };
enum class BoxResult { Ok, Cancel, Yes, No };

// A modal box of the desktop. Under a hook nothing is shown: the hook answers.
BoxResult ShowBox(std::string_view text, std::string_view caption, BoxButtons buttons = BoxButtons::Ok);

using BoxHook = std::function<BoxResult(const std::string& text, const std::string& caption, BoxButtons buttons)>;
BoxHook SetBoxHook(BoxHook hook);  // returns the hook that was set before

// Shows what other threads have asked for; the message pump calls it.
void ShowQueuedBoxes();
