#pragma once

// Hands over the rows of the input method's windows and of the picture window.
void AddInputWindows();
