#pragma once

#include <cstdint>
#include <string>

#include "ui/window.h"

class CGameActor;

// A small picture that floats above an actor wherever it goes.
class UIActorMarkWnd : public UIWindow {
 public:
  UIActorMarkWnd();
  bool CanHitTest() const override { return false; }
  void OnProcess() override;

  Point m_lastPos;
  int m_actorId = 0;

 protected:
  virtual const CGameActor* FindActor() const;
};

// The emblem of its guild, where players fight each other.
class UIEmblemWnd : public UIActorMarkWnd {
 public:
  void OnDraw() override;
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;

  std::string m_emblemName;
};

// The mark of battlefields.
class UIWordDisplayWnd : public UIActorMarkWnd {
 public:
  void OnDraw() override;
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;

 protected:
  const CGameActor* FindActor() const override;
};
