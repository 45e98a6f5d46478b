#pragma once

#include <string>
#include <string_view>

#include "ui/frame_window.h"

struct WindowSpec;

// A picture of a person who talks, or of a card: bare, or in a window that can be dragged and closed.
class UIIllustWnd : public UIFrameWnd {
 public:
  static constexpr MsgArg kReset = -1, kWithTitle = -2;  // of UM_SETINFO; other values give it a close button

  static WindowSpec GetSpec();
  ~UIIllustWnd() override;
  bool CanHitTest() const override { return m_hasTitleBar || m_frameMode; }
  void OnDraw() override;
  void OnMouseMove(int x, int y) override;
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;

  int m_hasTitleBar = 0, m_frameMode = 0;
  std::string m_picturePath;

 private:
  void SetPicture(std::string_view name);
  void SetForm(MsgArg form);
};
