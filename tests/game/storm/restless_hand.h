#pragma once

#include <deque>
#include <functional>
#include <string>
#include <vector>

#include "base/rect.h"
#include "game/storm/dice.h"

class UIWindow;

// A player who does anything that mouse and keyboard allow, mostly where it has an effect. A gesture is planned as one
// move a frame, so that it goes on in the frames that a box runs.
class RestlessHand {
 public:
  explicit RestlessHand(Dice& dice) : dice_(dice) {}
  ~RestlessHand() { LetGo(); }

  bool IsIdle() const { return moves_.empty(); }
  void Move();  // before a frame

  std::string PlanAnything();  // tells what
  void PlanWayIn();            // what leads on through the login's screens
  void PlanRest();             // buttons and keys are let go

 private:
  using Gesture = std::string (RestlessHand::*)();
  std::string ClickControl();
  std::string ClickWorld();
  std::string DragBetweenWindows();
  std::string HandleGoods();
  std::string DragInWorld();
  std::string TurnWheel();
  std::string PressAnyKey();
  std::string PressHotKey();
  std::string PressWayOut();
  std::string FillEdit();
  std::string Chat();
  std::string MashButtons();
  std::string LeaveWindow();
  std::string OpenById();
  std::string TidyUp();
  std::string Linger();

  UIWindow* PickWindow();
  Point PickPoint(const UIWindow* window);
  UIWindow* PickGoodsWindow();
  Point PickCell(const UIWindow& window);
  Point PickInWorld();
  std::string PickText();
  std::string PickCommand();

  void Then(std::function<void()> move);
  void BeforeNext(std::function<void()> move) { beforeNext_.push_back(std::move(move)); }  // takes no frame of its own
  void Pause(int frames);
  void PointAt(Point at);
  void Hold(bool isLeftDown, bool isRightDown);
  void Click(Point at);
  void Drag(Point from, Point to, bool isRight);
  void Press(int key, int modifier = 0);
  void Type(std::string utf8);
  void MaybeHoldModifier();
  static void LetGoOfKeys();
  static void LetGo();

  Dice& dice_;
  std::deque<std::function<void()>> moves_;
  std::vector<std::function<void()>> beforeNext_;
};
