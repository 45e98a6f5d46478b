#pragma once

#include <stdexcept>

#include "game/game_run.h"
#include "platform/window/window.h"
#include "ui/window.h"

// The running game in English, for windows that outlast a map or speak to the server.
template <class Run>
class WithWindows : public Run {
 protected:
  WithWindows() { this->isEnglish = true; }

  static UIWindow& Open(int windowId) {
    Run::Windows().MakeWindow(windowId);
    return Get(windowId);
  }
  static UIWindow& Get(int windowId) {
    if (!Run::IsOpen(windowId)) throw std::runtime_error("window " + std::to_string(windowId) + " isn't open");
    return *Run::Windows().GetWindow(windowId);
  }
  static UIWindow& Control(int windowId, int controlId) {
    for (UIWindow* control : Get(windowId).m_children) {
      if (control->m_id == controlId) return *control;
      for (UIWindow* part : control->m_children) {
        if (part->m_id == controlId) return *part;
      }
    }
    throw std::runtime_error("no control " + std::to_string(controlId));
  }
  template <class T>
  static T& Find(int windowId, int index = 0) {
    for (UIWindow* control : Get(windowId).m_children) {
      if (auto* found = dynamic_cast<T*>(control); found && index-- == 0) return *found;
    }
    throw std::runtime_error("no such control");
  }
  static Point At(const UIWindow& window, int x, int y) {
    window.GetGlobalPos(x, y);
    return {x, y};
  }

  void DoubleClick(Point at) {
    Run::Skip(1000);
    this->Click(at);
    this->Click(at);
  }
  void PressWith(int modifier, int key) {
    platform::HoldKey(modifier, true);
    this->Press(key);
    platform::HoldKey(modifier, false);
  }
  void ChangeMap() {
    CModeController::GetInstance().ChangeMode(kGameMode, "meadow.rsw");
    this->Step(3);
  }
};

using WindowRun = WithWindows<GameRun>;
using ServedWindowRun = WithWindows<ServedGameRun>;
