#include "platform/window/message_box.h"

#include <SDL.h>

#include <algorithm>

#include "base/code_page.h"
#include "base/rect.h"
#include "platform/text/glyphs.h"
#include "platform/window/sdl_window.h"

namespace platform {

namespace {

constexpr int kMaxTextWidth = 520, kMargin = 20, kLineHeight = 19, kButtonHeight = 26, kMinButtonWidth = 84, kGap = 10;
constexpr std::uint32_t kBack = 0xFFF4F1EA, kInk = 0xFF2B2B33, kButton = 0xFFE3DDCF, kButtonLit = 0xFFF9E9BE,
                        kEdge = 0xFF8C8577;

// A small window with a text and buttons. SDL's own boxes draw no letters beyond those of old X fonts, or nothing.
class Box {
 public:
  Box(const std::string& text, const std::string& caption, const std::vector<std::string>& buttons)
      : font_({.faces = {"Liberation Sans", "NanumGothic"},
               .language = "ko",
               .emSize = 14,
               .cellHeight = 17,
               .codePage = g_codePage}) {
    WrapText(FromUtf8(text));
    LayOutButtons(buttons);
    window_ = SDL_CreateWindow(caption.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width_, height_,
                               SDL_WINDOW_ALWAYS_ON_TOP);
  }
  ~Box() {
    if (window_) SDL_DestroyWindow(window_);
  }
  Box(const Box&) = delete;

  int Run() {
    const int last = static_cast<int>(buttons_.size()) - 1;
    SDL_ShowCursor(SDL_ENABLE);
    while (window_ && pressed_ < 0) {
      Draw();
      SDL_Event event;
      if (SDL_WaitEvent(&event)) OnEvent(event);
    }
    SDL_Event quit{.type = SDL_QUIT};
    if (isQuitting_) SDL_PushEvent(&quit);
    return pressed_ < 0 ? last : pressed_;
  }

 private:
  struct Button {
    std::string label;
    Rect rect;
  };

  void WrapText(std::string_view text) {
    while (!text.empty()) {
      const std::string_view paragraph = text.substr(0, text.find('\n'));
      text.remove_prefix(std::min(paragraph.size() + 1, text.size()));
      WrapParagraph(paragraph.substr(0, paragraph.find('\r')));
    }
  }

  void WrapParagraph(std::string_view text) {
    do {
      std::size_t length =
          std::min<std::size_t>(std::max(font_.LayOut(text).GetFittingLength(kMaxTextWidth), 1), text.size());
      if (length < text.size()) {
        const std::size_t blank = text.substr(0, length).rfind(' ');
        if (blank != text.npos && blank > 0) length = blank + 1;
      }
      lines_.emplace_back(text.substr(0, length));
      width_ = std::max(width_, font_.LayOut(lines_.back()).GetWidth() + 2 * kMargin);
      text.remove_prefix(length);
    } while (!text.empty());
  }

  void LayOutButtons(const std::vector<std::string>& labels) {
    int total = -kGap;
    for (const std::string& label : labels) {
      buttons_.push_back({FromUtf8(label), {}});
      total += GetButtonWidth(buttons_.back()) + kGap;
    }
    width_ = std::max(width_, total + 2 * kMargin);
    const int top = kMargin + static_cast<int>(lines_.size()) * kLineHeight + kMargin;
    int left = (width_ - total) / 2;
    for (Button& button : buttons_) {
      button.rect = {left, top, left + GetButtonWidth(button), top + kButtonHeight};
      left = button.rect.right + kGap;
    }
    height_ = top + kButtonHeight + kMargin;
  }

  int GetButtonWidth(const Button& button) {
    return std::max(font_.LayOut(button.label).GetWidth() + 2 * kGap, kMinButtonWidth);
  }

  void OnEvent(const SDL_Event& event) {
    // The game waits: what its own window hears meanwhile is gone.
    const Uint32 id = SDL_GetWindowID(window_);
    if (event.type == SDL_QUIT) {  // from the session's end: the game hears it next
      pressed_ = static_cast<int>(buttons_.size()) - 1;
      isQuitting_ = true;
    } else if (event.type == SDL_WINDOWEVENT && event.window.windowID == id &&
               event.window.event == SDL_WINDOWEVENT_CLOSE) {
      pressed_ = static_cast<int>(buttons_.size()) - 1;
    } else if (event.type == SDL_KEYDOWN && event.key.windowID == id) {
      OnKey(event.key.keysym.sym);
    } else if (event.type == SDL_MOUSEMOTION && event.motion.windowID == id) {
      const int under = FindButton(event.motion.x, event.motion.y);
      if (under >= 0) lit_ = under;
    } else if (event.type == SDL_MOUSEBUTTONUP && event.button.windowID == id) {
      pressed_ = FindButton(event.button.x, event.button.y);
    }
  }

  void OnKey(SDL_Keycode key) {
    const int count = static_cast<int>(buttons_.size());
    if (key == SDLK_ESCAPE) pressed_ = count - 1;
    if (key == SDLK_RETURN || key == SDLK_KP_ENTER || key == SDLK_SPACE) pressed_ = lit_;
    if (key == SDLK_TAB || key == SDLK_RIGHT) lit_ = (lit_ + 1) % count;
    if (key == SDLK_LEFT) lit_ = (lit_ + count - 1) % count;
  }

  int FindButton(int x, int y) const {
    const auto found = std::find_if(buttons_.begin(), buttons_.end(),
                                    [=](const Button& button) { return button.rect.Contains(x, y); });
    return found == buttons_.end() ? -1 : static_cast<int>(found - buttons_.begin());
  }

  void Fill(const Rect& rect, std::uint32_t color) {
    for (int y = rect.top; y < rect.bottom; ++y) {
      std::fill_n(pixels_.begin() + y * width_ + rect.left, rect.Width(), color);
    }
  }

  void Draw() {
    pixels_.assign(static_cast<std::size_t>(width_) * height_, kBack);
    const PixelCanvas canvas{pixels_.data(), width_, height_};
    int y = kMargin;
    for (const std::string& line : lines_) {
      font_.LayOut(line).Draw(canvas, kMargin, y, kInk);
      y += kLineHeight;
    }
    for (const Button& button : buttons_) {
      const Rect& rect = button.rect;
      Fill(rect, kEdge);
      Fill({rect.left + 1, rect.top + 1, rect.right - 1, rect.bottom - 1},
           &button == &buttons_[lit_] ? kButtonLit : kButton);
      const TextRun& label = font_.LayOut(button.label);
      label.Draw(canvas, rect.left + (rect.Width() - label.GetWidth()) / 2,
                 rect.top + (kButtonHeight - font_.GetHeight()) / 2, kInk);
    }
    SDL_Surface* screen = SDL_GetWindowSurface(window_);
    SDL_Surface* picture =
        SDL_CreateRGBSurfaceWithFormatFrom(pixels_.data(), width_, height_, 32, width_ * 4, SDL_PIXELFORMAT_XRGB8888);
    if (screen && picture) SDL_BlitSurface(picture, nullptr, screen, nullptr);
    SDL_FreeSurface(picture);
    SDL_UpdateWindowSurface(window_);
  }

  Font font_;
  std::vector<std::string> lines_;  // in the service's code page
  std::vector<Button> buttons_;
  std::vector<std::uint32_t> pixels_;
  SDL_Window* window_ = nullptr;
  int width_ = 240, height_ = 0;
  int lit_ = 0, pressed_ = -1;
  bool isQuitting_ = false;
};

}  // namespace

int ShowMessageBox(const std::string& text, const std::string& caption, const std::vector<std::string>& buttons) {
  int pressed = static_cast<int>(buttons.size()) - 1;
  SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");  // the game's own OpenGL stays as it is
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return pressed;
  if (HasScreen()) {
    const int cursor = SDL_ShowCursor(SDL_QUERY);
    const SDL_bool isGrabbed = SDL_GetRelativeMouseMode();
    SDL_SetRelativeMouseMode(SDL_FALSE);
    pressed = Box(text, caption, buttons).Run();
    SDL_SetRelativeMouseMode(isGrabbed);
    SDL_ShowCursor(cursor);
  }
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
  return pressed;
}

}  // namespace platform
