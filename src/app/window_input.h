#pragma once

namespace platform {
struct Event;
}

// Keys and texts on their way to the windows. True when the event was one of them.
bool ProcessInputEvent(const platform::Event& event);
