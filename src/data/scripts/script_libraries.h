#pragma once

struct lua_State;

// The standard libraries. Files that scripts name are found as the game finds them and lie below its folder; no script
// starts programs or loads libraries.
void OpenScriptLibraries(lua_State* state);
