#pragma once

#include <functional>
#include <string_view>

// One line a call, with the time, to standard error. Texts are UTF-8.
// Never hand it passwords, tickets or keys.
void LogLine(std::string_view text);

// The same text only once a run: for what every frame would say again.
void LogOnce(std::string_view text);

// Hears every line too, from whichever thread, one at a time.
void SetLogHook(std::function<void(std::string_view)> hook);
