#pragma once

#include <functional>
#include <string>
#include <typeinfo>

#include "base/rect.h"
#include "ui/edits/edit_ctrl.h"
#include "ui/lists/list_box.h"
#include "ui/window.h"
#include "ui/window_mgr.h"

// Words for windows and their controls, the same in all tests. What isn't there ends the test.
class WindowFinder {
 public:
  static bool IsOpen(int windowId) { return UIWindowMgr::GetInstance().GetWindow(windowId) != nullptr; }
  static UIWindow& Open(int windowId);
  static UIWindow& Window(int windowId);

  // The first control with that id, at any depth: those of the window itself come before the parts of controls. Lists
  // and fields are found by their class: where a double click or Enter in them is an OK, they have that button's id.
  static UIWindow& Control(int windowId, int controlId) {
    return Search(windowId, 0, std::to_string(controlId), [=](auto* control) {
      return control->m_id == controlId && !dynamic_cast<UIListBox*>(control) && !dynamic_cast<UIEditCtrl*>(control);
    });
  }
  // The first of a class, or a later one.
  template <class T>
  static T& Find(int windowId, int index = 0) {
    return static_cast<T&>(
        Search(windowId, index, typeid(T).name(), [](auto* control) { return dynamic_cast<T*>(control) != nullptr; }));
  }

  // A place on the screen, counted from the window's corner.
  static Point At(const UIWindow& window, int x, int y) {
    window.GetGlobalPos(x, y);
    return {x, y};
  }

 private:
  static UIWindow& Search(int windowId, int index, const std::string& wanted,
                          const std::function<bool(UIWindow*)>& isWanted);
};
