#include "platform/message_box.h"

#include <SDL.h>

namespace platform {

int ShowMessageBox(const std::string& text, const std::string& caption, const std::vector<std::string>& buttons) {
  std::vector<SDL_MessageBoxButtonData> rows;
  const int last = static_cast<int>(buttons.size()) - 1;
  for (int i = 0; i <= last; ++i) {
    Uint32 keys = 0;
    if (i == 0) keys |= SDL_MESSAGEBOX_BUTTON_RETURNKEY_DEFAULT;
    if (i == last) keys |= SDL_MESSAGEBOX_BUTTON_ESCAPEKEY_DEFAULT;
    rows.push_back({keys, i, buttons[i].c_str()});
  }
  const SDL_MessageBoxData box{SDL_MESSAGEBOX_INFORMATION,
                               SDL_GL_GetCurrentWindow(),
                               caption.c_str(),
                               text.c_str(),
                               static_cast<int>(rows.size()),
                               rows.data(),
                               nullptr};
  int pressed = last;
  if (SDL_ShowMessageBox(&box, &pressed) != 0 || pressed < 0) pressed = last;
  return pressed;
}

}  // namespace platform
