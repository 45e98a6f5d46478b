#pragma once

#include <string>

#include "base/single.h"
#include "spare/platform/library.h"

// Holds a service's own filter for chat lines, a shared library in the data folder.
class CChatFilterPlugin : public Single<CChatFilterPlugin> {
 public:
  static bool Create() { return CreateInstance(); }  // true also when there is no such library
  static void Destroy() { DestroyInstance(); }

  int FilterText(std::string text) const;  // the library's verdict, 0 without one

 private:
  platform::Library library_{"data\\nospam.dll"};
};
