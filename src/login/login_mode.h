#pragma once

#include <string>

#include "app/mode.h"

// The way in: from the first picture to a character on its map.
class CLoginMode : public CMode {
 public:
  // The state in which the next login mode begins; start-up chooses it.
  static inline int s_startState = 3;

  int OnRun() override;
  void OnInit(const std::string& name) override;
  void OnExit() override;
  void OnUpdate() override;
  void OnChangeState(int state) override;
};
