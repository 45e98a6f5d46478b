#pragma once

#include <array>
#include <cstdint>
#include <optional>

#include "login/windows/char_preview.h"
#include "ui/frame_window.h"
#include "ui/window_ref.h"

class UICharInfoBalloonText;
class UICheckBox;
struct CHARACTER_INFO;

// After servers have become one: which characters the account keeps.
class UISelCharForUServerWnd : public UIFrameWnd {
 public:
  static constexpr int kMostShown = 18, kMostKept = 9;

  static WindowSpec GetSpec();
  UISelCharForUServerWnd();
  ~UISelCharForUServerWnd() override;
  void OnCreate(int cx, int cy) override;
  void OnDraw() override;
  void OnMouseMove(int x, int y) override;
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg val1 = 0, MsgArg val2 = 0, MsgArg val3 = 0,
                 MsgArg val4 = 0) override;

  const CHARACTER_INFO* CharAt(int x, int y) const;
  void UpdateBalloon(int x, int y, std::uint32_t color);

 private:
  struct Place {
    UICheckBox* check = nullptr;
    CharPreviewInfo figure;
  };

  static int CountPlaces();
  void CountCheck(UICheckBox& box, bool isChecked);
  void Keep();

  std::array<std::optional<Place>, kMostShown> m_places;  // by slot
  std::uint32_t m_openTime;
  WindowRef<UICharInfoBalloonText> m_balloon;
  int m_checkedCount = 0, m_perRow;
};
