#pragma once

struct lua_State;

// Runs the script that drives a homunculus or a mercenary.
class CMercenaryAI {
 public:
  bool IsOpen() const { return m_state != nullptr; }
  void CloseState();

 private:
  lua_State* m_state = nullptr;
};
