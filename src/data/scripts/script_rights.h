#pragma once

#include <string_view>

#include "data/scripts/script_chunk.h"

// The service writes the scripts of its data. Those of companions pass from player to player.
enum class ScriptAuthor { kService, kAnybody };

// Whether a script may write, rename or remove the file or folder. None changes what the client reads to know its
// servers, its data or its code; a companion's changes only the files of companions, and texts beside the game.
bool MayScriptChange(std::string_view path, ScriptAuthor author);

// The file that tells the client its servers, by whichever name, and the folder beside the game that it may lie in.
void KeepFromScripts(std::string_view file);

// Compiled scripts come with the data only, where no script can put one.
ScriptForm GetAllowedForm(std::string_view path);
