#pragma once

#include <cstdint>
#include <string_view>

// Programs beside the game. Nothing here goes through a shell.
namespace platform {

// Starts a program: its path, then its arguments; quotes keep blanks together. Returns its id, 0 when it can't be
// started.
int RunProgram(std::string_view commandLine);
void WaitForProgram(int id);

// In the player's browser. Only addresses that begin with http: or https: are opened.
bool OpenWebPage(std::string_view address);

void MakeRunnable(std::string_view path);  // a downloaded file lacks that right
// True for every name under which the client may start a program, and for the folders that its own lies in.
bool IsProgramPath(std::string_view path);

std::uint64_t GetMemorySize();  // of the machine, in bytes
void ReturnFreeMemory();        // to the machine: by itself the heap keeps the holes between what is in use
bool HasFilesToSpare();         // false when so many are open that the program itself might soon lack one

}  // namespace platform
