#pragma once

// The single objects that live as long as the main window. Null, or the step that failed.
const char* CreateManagers();
void DestroyManagers();
