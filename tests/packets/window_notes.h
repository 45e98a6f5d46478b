#pragma once

#include <sstream>
#include <string>

#include "ui/messages.h"
#include "ui/window_id.h"

// How the tests of packets note that a window was told something, or that something else was done to it.
template <class What, class... Values>
std::string To(WindowId window, const What& what, const Values&... values) {
  std::ostringstream note;
  note << window << ':' << what;
  ((note << ' ' << values), ...);
  note << '|';
  return note.str();
}
