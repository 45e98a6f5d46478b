#include "windows/hud/web_browser.h"

#include <string>

#include "platform/process.h"

// Players type addresses as a browser's own bar takes them, without their scheme.
void CWebBrowser::Navigate(std::string_view address) {
  const bool hasScheme = address.find("://") != address.npos;
  if (!address.empty()) platform::OpenWebPage((hasScheme ? "" : "https://") + std::string(address));
}
