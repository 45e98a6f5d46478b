#include "login/player.h"

#include <algorithm>
#include <memory>
#include <ranges>

#include "platform/window/window.h"
#include "ui/dialogs/countdown_box.h"
#include "ui/text/text_viewer.h"
#include "ui/window_mgr.h"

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

Script::Condition ClickControl(int window, int control, bool isRight) {
  const UIWindow* target = FindControl(window, control);
  if (!target) throw std::runtime_error("window " + std::to_string(window) + " has no " + std::to_string(control));
  return Click(*target, isRight);
}

UIWindow* FindControl(int window, int control) {
  UIWindow* owner = UIWindowMgr::GetInstance().GetWindow(window);
  if (!owner) return nullptr;
  const auto found = std::ranges::find(std::views::reverse(owner->m_children), control, &UIWindow::m_id);
  return found == owner->m_children.rend() ? nullptr : *found;
}

std::string GetBoxText() {
  const auto* box = dynamic_cast<UICountdownBox*>(UIWindowMgr::GetInstance().m_modalWnd);
  return box ? box->m_viewer->GetAllText() : std::string();
}
