#pragma once

namespace platform {

// The desktop's end, a closed terminal or a shell asks the program to end by a
// signal. From here on that is a wish: the game hears it as an event, and every
// box gives way. Where nothing hears it, the program ends ten seconds later. A
// log that has lost its reader ends nothing.
void HearEndSignals();
bool IsEndAsked();

}  // namespace platform
