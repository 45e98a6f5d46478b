#pragma once

#include <string>

#include "app/mode.h"

// The way in. The first one of a run goes straight on to the sample village; after that, and when the village can't be
// shown, a click on its picture leads there.
class CLoginMode : public CMode {
 public:
  // The state in which the next login mode begins; start-up chooses it.
  static inline int s_startState = 3;

  int OnRun() override;
  void OnInit(const std::string& name) override;
  void OnExit() override;
  void OnUpdate() override;

 private:
  void EnterVillage();
  void Draw();
};
