#pragma once

#include <coroutine>
#include <functional>
#include <string>
#include <string_view>
#include <utility>

class UIWindow;

// What somebody does at mouse and keyboard, told as a coroutine that goes on while the client's frames run:
//
//   Script LogIn() {
//     co_await Until([] { return IsOpen(kWndSelectServer); });
//     co_await Press(kEnter);
//   }
class Script {
 public:
  using Condition = std::function<bool()>;

  struct promise_type {
    Script get_return_object() { return Script(std::coroutine_handle<promise_type>::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { throw; }
    std::suspend_always await_transform(Condition condition) {
      isMet = std::move(condition);
      return {};
    }
    Condition isMet;
  };

  explicit Script(std::coroutine_handle<promise_type> handle) : handle_(handle) {}
  Script(Script&& other) noexcept : handle_(std::exchange(other.handle_, nullptr)) {}
  ~Script() {
    if (handle_) handle_.destroy();
  }
  bool IsDone() const { return handle_.done(); }
  void Advance() {  // after each frame
    const Condition& isMet = handle_.promise().isMet;
    if (!IsDone() && (!isMet || isMet())) handle_.resume();
  }

 private:
  std::coroutine_handle<promise_type> handle_;
};

enum Key : int { kEnter = 13, kEscape = 27, kArrowUp = 38, kArrowRight = 39 };

inline Script::Condition Until(Script::Condition isMet) { return isMet; }
Script::Condition Frames(int count);
Script::Condition Press(int key);
Script::Condition Type(std::string_view letters);
Script::Condition Click(int x, int y, bool isRight = false);
Script::Condition Click(const UIWindow& control, bool isRight = false);  // its middle
Script::Condition Push(int windowId, int controlId);

std::string GetBoxText();  // of the box that waits for an answer; empty when there is none
