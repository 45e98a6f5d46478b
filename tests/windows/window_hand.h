#pragma once

#include <cstdlib>
#include <ranges>
#include <stdexcept>
#include <string>

#include "game/game_run.h"
#include "ui/buttons/button.h"

// The running game with a hand for its windows.
template <class Run>
class WindowHand : public Run {
 protected:
  // Where the environment has WINDOW_PICTURES=folder, the screen is saved there to be looked at.
  void Look(const std::string& name) {
    if (const char* folder = std::getenv("WINDOW_PICTURES"))
      this->Wait(400), this->SaveFrame(folder + ("/" + name + ".jpg"));
  }

  static UIWindow& Window(int windowId) {
    UIWindow* window = Run::Windows().GetWindow(windowId);
    if (!window) throw std::runtime_error("no window " + std::to_string(windowId));
    return *window;
  }

  // The last control of that class, with that id if one is given.
  template <class T>
  static T& Control(int windowId, int controlId = -1) {
    for (auto& children = Window(windowId).m_children; UIWindow * child : children | std::views::reverse) {
      if (auto* control = dynamic_cast<T*>(child); control && (controlId == -1 || child->m_id == controlId)) {
        return *control;
      }
    }
    throw std::runtime_error("no such control in window " + std::to_string(windowId));
  }

  // Slowly enough not to be a double click.
  void Push(int windowId, int buttonId) {
    Run::Skip(600);
    this->Click(Control<UIButton>(windowId, buttonId));
  }

  void ClickIn(int windowId, int x, int y, int clicks = 1) {
    Window(windowId).GetGlobalPos(x, y);
    Run::Skip(600);
    while (clicks-- > 0) this->Click(Point{x, y});
  }

  void RestoreSnapshot(int windowId) {
    const Bytes snapshot = Run::Windows().MakeWindowStateChunks();
    Run::Windows().DismissWindow(windowId);
    this->Step();
    Run::Windows().RestoreWindowStates(snapshot);
  }

  // Without the client's signs of life, and its questions for the names under the mouse.
  std::string Answers() {
    std::string sent = this->SentHex();
    for (const char* id : {"0364 ", "094A "}) {
      for (std::size_t at; (at = sent.find(id)) != sent.npos;) sent.erase(at, sent.find('|', at) + 1 - at);
    }
    return sent;
  }
};
