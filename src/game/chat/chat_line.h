#pragma once

#include <array>
#include <string>
#include <string_view>

// The road of a typed line, for the windows that take one. Those that whisper, or read some commands in their own way,
// put its steps together themselves: CClientContext::TryChatEmotion, ReadChatLine, RunChatCommand.

struct TypedCommand {
  int id = 0;  // a ChatCommand
  std::array<std::string, 3> args;
};

// What the line has to say becomes the window manager's pending chat text.
TypedCommand ReadChatLine(std::string_view line);
void RunChatCommand(const TypedCommand& command);

// The whole road: an emotion, a command, or words for whom the chat window is set to.
void SubmitChatLine(std::string_view line);
