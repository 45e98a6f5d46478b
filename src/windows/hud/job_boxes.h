#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "windows/hud/advert_requests.h"

class UIFrameWnd;
class UIScrollBar;
class UIWindow;

// A check box for each job that an advert can ask for, in rows that scroll. The window owns the controls.
class JobBoxes {
 public:
  struct Grid {
    int top, columns, rows;
  };

  UIScrollBar* Make(UIFrameWnd& window, Grid grid);
  void Scroll(int firstRow);
  std::vector<std::int16_t> GetTicked() const;
  std::string GetCountText() const;
  bool UntickIfTooMany(UIWindow* box) const;  // true: it was one too many

 private:
  const std::vector<std::int16_t> jobs_ = ListAdvertJobs();
  std::vector<UIWindow*> boxes_;
  Grid grid_{};
};
