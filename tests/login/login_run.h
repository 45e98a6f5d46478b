#pragma once

#include <optional>
#include <string>

#include "login/login_mode.h"
#include "login/player.h"
#include "render/screen.h"
#include "sample/files.h"
#include "sample/server/server.h"
#include "temp_folder.h"

// Runs the client's modes against a sample server in the test's own thread, while a script plays.
class LoginRun : public ScreenTest {
 protected:
  void SetUp() override;
  void TearDown() override;
  virtual void AddPictures(SampleFiles& files);  // only those that the player needs
  // From the first login state until the program ends, the game begins or nothing happens any more.
  void Run(Script script);
  // A character of the account that logs in, as the server has it.
  void AddChar(const std::string& name, int slot);
  CLoginMode& Login() { return *mode_; }
  int GetState() const { return mode_ ? mode_->m_state : -1; }
  Script::Condition UntilState(int state);
  // Waits for a box, notes its text and clicks its first button.
  Script::Condition AnswerBox();

  SampleServer::Options options{.accountPort = 0, .charPort = 0, .zonePort = 0};
  std::unique_ptr<SampleServer> server;
  int firstState = kStateLogin;
  std::string enteredMap;         // by the game mode
  std::vector<std::string> said;  // by boxes, in their order
  bool isEnded = false;           // the program has

 private:
  class Mode;
  class Game;
  TempFolder folder_;
  CLoginMode* mode_ = nullptr;
  std::optional<Script> script_;
};
