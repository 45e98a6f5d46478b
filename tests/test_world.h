#pragma once

// Painting the sample takes seconds, so the build has left it beside the program. Both work in the current folder.

void LinkTestWorld();  // its files, as the client finds them when it starts
void OpenTestWorld();  // and its archives opened, for tests that don't start the client
