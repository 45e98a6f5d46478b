#pragma once

struct lua_State;

// Gives string.find, match, gmatch and gsub a matcher that knows an end. The language's own may try ways to match for
// years, and nothing can stop it.
void OpenBoundedPatterns(lua_State* state);
