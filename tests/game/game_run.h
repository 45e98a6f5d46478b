#pragma once

#include <gtest/gtest.h>

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/errors.h"
#include "data/client_context.h"
#include "game/game_mode.h"
#include "game/server_packet.h"
#include "temp_folder.h"
#include "ui/control_id.h"
#include "ui/window_finder.h"

class Peer;
class SampleServer;
namespace platform {
class TcpListener;
}

// The whole client, started as the program starts it, with "Robin" standing in the sample's village. The screen has
// 1024 x 768 pixels and the clock moves only with the frames. The test speaks for the zone server.
class GameRun : public testing::Test, public WindowFinder {
 public:
  static constexpr std::uint32_t kAccountId = 1000101, kCharId = 5001, kLoginId = 77;
  static constexpr int kFrameMs = 16;

  struct ChatLine {
    std::string text;
    std::uint32_t color = 0;
    int category = 0;
    bool isSecond = false;  // for the second history
    bool operator==(const ChatLine&) const = default;
  };
  struct Sound {
    std::string name;
    float x = 0, z = 0;  // from the listener
  };

  GameRun();
  ~GameRun() override;

  static CGameMode& Mode() { return *GetGameMode(); }
  static CClientContext& Context() { return CClientContext::GetInstance(); }
  static UIWindowMgr& Windows() { return UIWindowMgr::GetInstance(); }

  // ---- Time. A mode that has ended gives way to the next one at the next step ----
  void Step(int frames = 1);
  void Wait(std::uint32_t milliseconds);         // in frames
  static void Skip(std::uint32_t milliseconds);  // without any; the world doesn't catch up
  bool StepUntil(const std::function<bool()>& isMet, int mostFrames = 2000);
  void ChangeMap();                    // to the meadow
  void RestoreSnapshot(int windowId);  // the window goes and comes back, as when a replay jumps

  // ---- The server's side ----
  void Receive(const Bytes& packet);  // through socket and dispatcher; no frame runs
  std::vector<Bytes> Sent();          // since the last call, with plain ids
  // The same as "00BB 0D0001|007D|", without signs of life and questions for the names under the mouse.
  std::string SentHex();
  void HangUp();
  std::uint16_t GetPort() const;  // where a change of zone finds the test again

  // ---- The player's side; each runs the frames that it takes ----
  void MoveMouse(Point to);
  void HoldButtons(bool isLeftDown, bool isRightDown = false);
  void Click(Point at, bool isRight = false);
  void DoubleClick(Point at);
  void Drag(Point from, Point to, bool isRight = false);
  void Wheel(int notches);
  void Press(int key);
  void PressWith(int modifier, int key);
  void Type(std::string_view letters);
  static Point ToScreen(const Vec3& place);
  static Point CellOnScreen(int x, int y) { return ToScreen(Mode().GetWorldPos(x, y)); }

  // ---- In his windows. A pause before each keeps it from being the second half of a double click ----
  void Click(const UIWindow& control, bool isRight = false);               // its middle
  void Click(const UIWindow& window, int x, int y, bool isRight = false);  // counted from its corner
  void DoubleClick(const UIWindow& window, int x, int y) { DoubleClick(At(window, x, y)); }
  void Push(int windowId, int controlId);
  void Fill(int windowId, int field, std::string_view text);  // fields count from 0

  // ---- The picture: Step only queues it, these two draw a frame ----
  std::vector<std::uint32_t> DrawFrame();  // 0x00RRGGBB, row by row
  // Where the environment has WINDOW_PICTURES=folder, it is saved there as name.jpg, to be looked at.
  void Look(const std::string& name, std::uint32_t after = 400);

  std::string TakeChat();  // the texts of `chat` as "one|two|"; empties it

  // What has happened since the map was entered.
  std::vector<ChatLine> chat;
  std::vector<Sound> sounds;
  std::vector<std::string> boxes;  // the game's and the desktop's
  std::vector<Bytes> sentOnEntering;
  // Since the start: boxes of the desktop, and the log's complaints of files, message texts, scripts and packets.
  std::vector<std::string> flaws;
  // Asked in each frame that a box waits; 0 lets it wait on.
  std::function<int()> answerBox = [] { return kBtnOk; };
  bool isRasterising = false;

 protected:
  void SetUp() override;
  void TearDown() override;
  virtual void Prepare() {}  // the client has started and knows its character, but no map yet
  virtual void Connect();
  virtual void Serve();  // before each frame

  bool isEnglish = false;  // for a constructor to set

 private:
  template <class Base>
  class SteppedMode;
  class SteppedGame;

  void WatchBox();
  void FollowModeChange();
  void TakeClient();

  TempFolder folder_;
  BoxHook boxHookBefore_;
  bool isStarted_ = false;
  std::function<void()> runFrame_;  // of the current mode
  std::unique_ptr<platform::TcpListener> listener_;
  std::unique_ptr<Peer> peer_;
  std::vector<Bytes> sent_;
  std::uint64_t takenBytes_ = 0, givenBytes_ = 0;
  WindowRef<> seenBox_;
  int boxFrames_ = 0;
};

// The same against the sample's own servers, with their people and monsters. Sent and Receive have no part in it: see
// the server's `zoneRequests` and `SendToZone`, and wait with StepUntil. Between the sample's own parts nothing may go
// wrong: the test fails when it ends with `flaws`.
class ServedGameRun : public GameRun {
 public:
  ServedGameRun();
  ~ServedGameRun() override;

  std::unique_ptr<SampleServer> server;

 protected:
  void TearDown() override;
  void Connect() override;
  void Serve() override;
};

void PrintTo(const GameRun::ChatLine& line, std::ostream* out);
