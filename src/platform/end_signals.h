#pragma once

namespace platform {

// The desktop's end, a closed terminal or a shell asks the program to end by a
// signal. From here on that is a wish: the game hears it as an event, and every
// box gives way. Where no frame hears it within ten seconds, the program ends. A
// log that has lost its reader ends nothing.
void HearEndSignals();
bool IsEndAsked();
bool TakeEndWish();  // true once, for the frame that hears it: now there is a minute to save and to clean up

}  // namespace platform
