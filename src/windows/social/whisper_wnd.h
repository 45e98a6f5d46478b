#pragma once

#include <string>

// Opens a whisper window, unless there is one for that name. Its title tells a friend or a member of the guild.
void OpenWhisperWith(const std::string& name);
