#pragma once

#include <string_view>

// Pages open in the desktop's own browser: there is none inside the game's window.
class CWebBrowser {
 public:
  bool Open(int /*width*/, int /*height*/) { return true; }
  void Navigate(std::string_view address);
  void ShowWindow(bool /*isShown*/) {}
  void ShowAddressBar(bool /*isShown*/) {}
  bool IsAddressBarShown() const { return true; }
  bool IsVisible() const { return false; }
  void Update() {}
  void Close() {}
};
