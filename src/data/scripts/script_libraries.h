#pragma once

#include <string_view>

struct lua_State;

// The standard libraries. Files that scripts name are found as the game finds them and lie below its folder; no script
// starts or changes programs, loads libraries, looks behind a function or ends the client.
void OpenScriptLibraries(lua_State* state);

// Whether a script may write, rename or remove the file.
bool MayScriptChange(std::string_view path);

// As long as it lives, scripts that name the file get its draft.
class ScriptDraft {
 public:
  ScriptDraft(std::string_view file, std::string_view draft);
  ~ScriptDraft();
  ScriptDraft(const ScriptDraft&) = delete;
};
