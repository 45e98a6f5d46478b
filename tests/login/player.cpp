#include "login/player.h"

#include <memory>

#include "platform/window/window.h"
#include "ui/dialogs/countdown_box.h"
#include "ui/text/text_viewer.h"
#include "ui/window_finder.h"

namespace {

using Kind = platform::Event::Kind;

void PushKey(int key, char letter) {
  platform::Event event;
  event.kind = Kind::KeyDown;
  event.key = key;
  platform::PushEvent(event);
  event.kind = Kind::Char;
  event.character = static_cast<std::uint8_t>(letter);
  if (letter) platform::PushEvent(event);
  event.kind = Kind::KeyUp;
  platform::PushEvent(event);
}

}  // namespace

Script::Condition Frames(int count) {
  return [left = std::make_shared<int>(count)] { return --*left <= 0; };
}

Script::Condition Press(int key) {
  PushKey(key, key == kEnter || key == kEscape ? static_cast<char>(key) : '\0');
  return Frames(3);
}

Script::Condition Type(std::string_view letters) {
  for (const char letter : letters) {
    const bool isSmall = letter >= 'a' && letter <= 'z';
    PushKey(isSmall ? letter - 'a' + 'A' : letter, letter);
  }
  return Frames(2);
}

Script::Condition Click(int x, int y, bool isRight) {
  platform::Event event;
  event.kind = Kind::PointerMoved;
  event.x = x, event.y = y;
  platform::PushEvent(event);
  platform::MouseSample sample{.x = x, .y = y, .dx = 1};
  platform::PushMouse(sample);
  sample.dx = 0;
  (isRight ? sample.isRightDown : sample.isLeftDown) = true;
  platform::PushMouse(sample);
  sample.isRightDown = sample.isLeftDown = false;
  platform::PushMouse(sample);
  return Frames(6);
}

Script::Condition Click(const UIWindow& control, bool isRight) {
  int x = control.m_w / 2, y = control.m_h / 2;
  control.GetGlobalPos(x, y);
  return Click(x, y, isRight);
}

Script::Condition Push(int windowId, int controlId) { return Click(WindowFinder::Control(windowId, controlId)); }

std::string GetBoxText() {
  const auto* box = dynamic_cast<UICountdownBox*>(UIWindowMgr::GetInstance().m_modalWnd);
  return box ? box->m_viewer->GetAllText() : std::string();
}
