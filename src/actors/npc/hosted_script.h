#pragma once

#include <atomic>
#include <cstddef>
#include <functional>
#include <mutex>
#include <string>
#include <vector>

struct lua_State;
struct lua_Debug;

// A companion's script: what its thread and the frame that waits for it share. The frame may go on without it.
struct HostedScript {
  using Work = std::function<void(lua_State*)>;

  explicit HostedScript(int kind);
  ~HostedScript();
  HostedScript(const HostedScript&) = delete;
  HostedScript& operator=(const HostedScript&) = delete;
  static HostedScript& Of(lua_State* state);

  void Run(Work work);  // on its thread
  void Forget();        // the frame goes on: from here on the script doesn't reach the client

  const int kind;
  std::string error;                                 // of the last work; empty when it went well
  std::vector<std::function<void()>> orders, lines;  // for the frame to carry out when the script has returned
  std::mutex clientLock;                             // held while the script is in the client's functions
  std::atomic<bool> isOver = false;                  // it has had its time, and shall end
  lua_State* state = nullptr;

 private:
  static void* Allocate(void* host, void* block, std::size_t oldSize, std::size_t newSize);
  static void CountStep(lua_State* state, lua_Debug* where);

  int m_stepsLeft = 0;
  std::size_t m_memory = 0;  // in bytes
};

// What a script may ask and order.
void RegisterCompanionFunctions(lua_State* state);
