#pragma once

#include <functional>
#include <memory>
#include <string>
#include <utility>

#include "app/app_window.h"
#include "app/modes/mode.h"
#include "game/game_mode.h"

// What the mode was told, e.g. "31 13|".
inline std::string g_toldMode;

template <class Base>
class ScriptedMode : public Base {
 public:
  ScriptedMode(const std::function<void()>& run, const std::function<void()>& frame) : m_run(run), m_frame(frame) {}
  void OnInit(const std::string&) override {}
  int OnRun() override {
    m_run();
    CModeController::GetInstance().m_isRunning = 0;
    return 1;
  }
  void OnExit() override {}
  void OnUpdate() override { m_frame(); }
  MsgArg SendMsg(int message, MsgArg a, MsgArg, MsgArg, MsgArg) override {
    g_toldMode += std::to_string(message) + " " + std::to_string(a) + "|";
    return 0;
  }

 private:
  const std::function<void()>&m_run, &m_frame;
};

// Runs a function as a mode's loop. `frame` is called for each of the mode's frames, those of a waiting box too.
inline void RunInMode(
    ModeType type, const std::function<void()>& run, const std::function<void()>& frame = [] {}) {
  CModeController& modes = CModeController::GetInstance();
  modes.SetMaker(type, [&]() -> std::unique_ptr<CMode> {
    if (type == kGameMode) return std::make_unique<ScriptedMode<CGameMode>>(run, frame);
    return std::make_unique<ScriptedMode<CMode>>(run, frame);
  });
  modes.m_isRunning = 1;
  modes.Run(type, "");
}
