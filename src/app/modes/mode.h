#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "base/color.h"
#include "base/message_arg.h"
#include "base/rect.h"

class CActRes;
class CGameMode;
class CLoginMode;
class CSprRes;
class CTexture;
class UITransBalloonText;

enum ModeType : int { kLoginMode = 0, kGameMode = 1 };

// The mouse pointer, by the actions of its sprite.
enum CursorShape : int {
  kCursorNormal = 0,
  kCursorTalk = 1,
  kCursorHand = 2,
  kCursorTurn = 4,
  kCursorAttack = 5,
  kCursorPortal = 7,
  kCursorPickUp = 9,
  kCursorAimAtNothing = 10,
  kCursorAimAtTarget = 11,
};

// What runs between two loading screens. Everybody asks the current mode for things by SendMsg.
class CMode {
 public:
  CMode();
  virtual ~CMode();
  virtual int OnRun() { return 0; }
  virtual void OnInit(const std::string& /*name*/) {}
  virtual void OnExit() {}
  virtual void OnUpdate() {}
  virtual void OnStep(int /*withPoll*/) {}
  virtual MsgArg SendMsg(int message, MsgArg a = 0, MsgArg b = 0, MsgArg c = 0, MsgArg d = 0);
  virtual void OnChangeState(int /*state*/) {}

  // u and v are fractions of the image. Without a texture the quad is plain.
  void DrawTexture(const Rect& rect, int angle, float depth, Argb color, CTexture* texture, float u0, float v0,
                   float u1, float v1);
  int DrawSprite(int x, int y, const CActRes& actions, const CSprRes& sprite, int action, int motion, float zoom,
                 float angle, Argb color);
  void DrawCursor();
  void SetCursor(int action);  // a CursorShape
  int ShowBalloonText(std::string_view text, int x, int y, Argb color);
  void UpdateBalloonText();
  void RemoveBalloonText();
  void ProcessFadeIn();
  void FadeOut(bool withLogo);
  void TakeScreenShot();
  void DrawLetterKeyIcon();

  int m_state = 0, m_stateCnt = 0, m_nextState = -1;
  int m_fadeInReq = 0;
  int m_loopCond = 1;
  int m_isConnected = 1;
  UITransBalloonText* m_balloonText = nullptr;
  std::uint32_t m_balloonTime, m_cursorTime;
  int m_screenShotReq = 0;
  float m_cursorOffsetX = 0, m_cursorOffsetY = 0;
  std::string m_screenShotName;
  int m_cursorAction = 0, m_cursorMotion = 0;

 protected:
  // Waits for the frame's time and enters the state that was asked for, unless a box is open. False: the mode is over.
  bool BeginFrame();
};

class CModeController {
 public:
  using Maker = std::function<std::unique_ptr<CMode>()>;

  static CModeController& GetInstance();

  void SetMaker(ModeType type, Maker maker) { m_makers[type] = std::move(maker); }
  void Run(int modeType, std::string_view name);
  void EnterMode(int modeType, std::string_view name);  // Run does these two around each mode's loop
  void EnterNextMode() { EnterMode(m_nextModeType, m_nextName); }
  void LeaveMode();
  void ChangeMode(int modeType, std::string_view name);
  void Quit();
  CMode* GetMode() const { return m_mode.get(); }  // null between two modes
  CGameMode* GetGameMode() const;
  CLoginMode* GetLoginMode() const;

  int m_isRunning = 1;

 private:
  std::unique_ptr<CMode> m_mode;
  std::string m_name, m_nextName;
  int m_modeType = kLoginMode, m_nextModeType = kLoginMode;
  Maker m_makers[2];
};
