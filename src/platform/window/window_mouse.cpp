#include <deque>
#include <utility>

#include "platform/window/sdl_window.h"
#include "platform/window/window.h"

namespace platform {

namespace {

class Button {
 public:
  void Change(bool isDown) {
    if (isDown == (changes_.empty() ? isDown_ : changes_.back())) return;
    // A double click waits for slow frames; of more clicks the last state counts.
    if (changes_.size() < 4)
      changes_.push_back(isDown);
    else
      changes_.pop_back();
  }
  bool Next() {
    if (!changes_.empty()) {
      isDown_ = changes_.front();
      changes_.pop_front();
    }
    return isDown_;
  }

 private:
  bool isDown_ = false;
  std::deque<bool> changes_;
};

Button left, right;
MouseSample now;
std::deque<MouseSample> pushed;
bool isLeftHeld = false, isRightHeld = false;

}  // namespace

void OnMouseEvent(const SDL_Event& event) {
  if (event.type == SDL_MOUSEMOTION) {
    const Point point = ToClient(event.motion.x, event.motion.y);
    now.x = point.x;
    now.y = point.y;
    now.dx += event.motion.xrel;
    now.dy += event.motion.yrel;
  } else if (event.type == SDL_MOUSEWHEEL) {
    now.wheel += event.wheel.y * 120;
  } else if (event.button.button == SDL_BUTTON_LEFT) {
    left.Change(event.type == SDL_MOUSEBUTTONDOWN);
  } else if (event.button.button == SDL_BUTTON_RIGHT) {
    right.Change(event.type == SDL_MOUSEBUTTONDOWN);
  }
}

void TakeMouseAway() {
  left = right = {};
  now.isTakenAway = true;
}

MouseSample PollMouse() {
  if (!pushed.empty()) {
    const MouseSample sample = pushed.front();
    pushed.pop_front();
    return sample;
  }
  PumpDesktopEvents();
  now.isLeftDown = left.Next() || isLeftHeld;
  now.isRightDown = right.Next() || isRightHeld;
  const MouseSample sample = now;
  now.dx = now.dy = now.wheel = 0;
  now.isTakenAway = false;
  return sample;
}

void HoldMouseButtons(bool isLeftDown, bool isRightDown) {
  isLeftHeld = isLeftDown;
  isRightHeld = isRightDown;
}

void PushMouse(const MouseSample& sample) { pushed.push_back(sample); }

void SetMouseGrab(bool isRelative) {
  if (GetSdlWindow()) SDL_SetRelativeMouseMode(isRelative ? SDL_TRUE : SDL_FALSE);
}

}  // namespace platform
