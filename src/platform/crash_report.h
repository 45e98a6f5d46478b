#pragma once

#include <string>

// When the program fails, a file beside it tells where, and a new process shows the player a report.
namespace platform {

// False when it is installed already. The hook runs in the failing program, after the file is written; it may only
// do what a signal handler may.
bool InstallCrashHandler(void (*hook)(const char* reportFile) = nullptr);
void RemoveCrashHandler();  // crashes are still reported: the static objects have yet to end

// Each thread that reads outside data calls it first, so that an overflow of its stack is reported too.
void AddSpareStack();

// What the report begins with, in UTF-8: whom to send it to.
void SetCrashNote(const std::string& note);

// A hook: starts this program again to show the file.
void StartCrashViewer(const char* reportFile);
// True when the program was started for that and has done it.
bool RunCrashViewer(int argc, char** argv);

}  // namespace platform
