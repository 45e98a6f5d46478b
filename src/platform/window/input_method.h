#pragma once

#include <SDL.h>

// The desktop's input method under X11, over the bus that ibus and fcitx5 both serve. SDL's own clients hand out a key
// before the text that it finished, and lose the keys that an engine gives back.
namespace platform {

void ConnectInputMethod();                             // also to one that starts later
void OfferToInputMethod(const SDL_SysWMmsg& message);  // SDL shows each key so before it makes its own events of it
bool HasInputMethodTakenKey();                         // the last one that was offered
void PumpInputMethod();
void FocusInputMethod(bool hasFocus);
void PlaceInputMethod(const SDL_Rect& onScreen);  // it puts its list there
void ResetInputMethod();                          // drops what is being composed

}  // namespace platform
