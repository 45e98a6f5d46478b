#pragma once

#include <string_view>

#include "data/scripts/script_rights.h"

struct lua_State;

// The standard libraries. Files that scripts name are found as the game finds them and lie below its folder; no script
// starts programs, loads libraries, looks behind a function, is called while memory is cleared up, or ends the client.
void OpenScriptLibraries(lua_State* state, ScriptAuthor author);

// As long as it lives, scripts that name the file get its draft.
class ScriptDraft {
 public:
  ScriptDraft(std::string_view file, std::string_view draft);
  ~ScriptDraft();
  ScriptDraft(const ScriptDraft&) = delete;
};
