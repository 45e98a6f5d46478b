#include "ui/window_finder.h"

#include <stdexcept>
#include <vector>

UIWindow& WindowFinder::Open(int windowId) {
  if (UIWindow* window = UIWindowMgr::GetInstance().MakeWindow(windowId)) return *window;
  throw std::runtime_error("window " + std::to_string(windowId) + " doesn't open");
}

UIWindow& WindowFinder::Window(int windowId) {
  if (UIWindow* window = UIWindowMgr::GetInstance().GetWindow(windowId)) return *window;
  throw std::runtime_error("window " + std::to_string(windowId) + " isn't open");
}

UIWindow& WindowFinder::Search(int windowId, int index, const std::string& wanted,
                               const std::function<bool(UIWindow*)>& isWanted) {
  std::vector<UIWindow*> parents{&Window(windowId)};
  for (std::size_t i = 0; i < parents.size(); ++i) {
    for (UIWindow* control : parents[i]->m_children) {
      if (isWanted(control) && index-- == 0) return *control;
      parents.push_back(control);
    }
  }
  throw std::runtime_error("window " + std::to_string(windowId) + " has no control " + wanted);
}
