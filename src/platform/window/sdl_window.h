#pragma once

#include <SDL.h>

#include <string_view>

#include "base/rect.h"

// What the sources of window.h share.
namespace platform {

bool StartVideo();  // each start wants its SDL_QuitSubSystem
SDL_Window* GetSdlWindow();
Point ToClient(int x, int y);  // from the desktop's window, which may be larger than the picture in full screen

void PumpDesktopEvents();  // takes over all that SDL has to tell
void OnText(std::string_view text);
void OnComposition(std::string_view text, int caretLetters);
void OnMouseEvent(const SDL_Event& event);
void TakeMouseAway();  // another window has it now, and hears of the buttons
bool HasScreen();      // false: the started video draws where nobody sees it

}  // namespace platform
