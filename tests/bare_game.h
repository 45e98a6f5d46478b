#pragma once

#include <memory>
#include <string>

#include "game/game_mode.h"

// While it lives, the current mode is a game without a map.
class BareGame {
 public:
  BareGame() {
    CModeController& modes = CModeController::GetInstance();
    modes.SetMaker(kGameMode, [] { return std::make_unique<Mode>(); });
    modes.EnterMode(kGameMode, "bare.rsw");
  }
  ~BareGame() { CModeController::GetInstance().LeaveMode(); }
  BareGame(const BareGame&) = delete;
  BareGame& operator=(const BareGame&) = delete;

  CGameMode* operator->() const { return GetGameMode(); }

 private:
  struct Mode : CGameMode {
    void OnInit(const std::string&) override {}
    void OnExit() override {}
  };
};
