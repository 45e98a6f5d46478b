#include "platform/window/message_box.h"

#include <SDL_syswm.h>
#include <X11/Xutil.h>

#include <algorithm>
#include <string_view>

#include "base/code_page.h"
#include "base/rect.h"
#include "platform/end_signals.h"
#include "platform/gpu/gpu.h"
#include "platform/text/glyphs.h"
#include "platform/window/sdl_window.h"
#include "platform/window/window.h"

namespace platform {

namespace {

constexpr int kMaxTextWidth = 520, kMargin = 20, kLineHeight = 19, kButtonHeight = 26, kMinButtonWidth = 84, kGap = 10,
              kCaptionHeight = 24;
constexpr std::uint32_t kBack = 0xFFF4F1EA, kInk = 0xFF2B2B33, kButton = 0xFFE3DDCF, kButtonLit = 0xFFF9E9BE,
                        kEdge = 0xFF8C8577;

bool IsX11() { return SDL_GetCurrentVideoDriver() == std::string_view("x11"); }

// How a window of its own is drawn, as its flags. Under Wayland SDL needs OpenGL, and the window in the form that SDL's
// renderer would else make it anew for.
Uint32 ChooseDrawing() {
  if (IsX11()) return 0;
  SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "opengl");
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, 0);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 2);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 1);
  return SDL_WINDOW_OPENGL;
}

// A small window with a text and buttons. SDL's own boxes draw no letters beyond those of old X fonts, or nothing.
// Once the game has its window, the box is a picture there: a second window takes the keyboard away, which ends the
// full screen, and under Wayland SDL still hears of it when it is gone.
class Box {
 public:
  Box(const std::string& text, const std::string& caption, const std::vector<std::string>& buttons)
      : font_({.faces = {"Liberation Sans", "NanumGothic"},
               .language = "ko",
               .emSize = 14,
               .cellHeight = 17,
               .codePage = kUtf8}) {
    WrapText(text);
    if (isInGame_) MakeRoomForCaption(caption);
    LayOutButtons(buttons);
    if (isInGame_) return;
    window_ = SDL_CreateWindow(caption.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width_, height_,
                               SDL_WINDOW_ALWAYS_ON_TOP | ChooseDrawing());
  }
  ~Box() {
    if (window_) SDL_DestroyWindow(window_);
    if (!isInGame_) return;
    ShowSeenFrame(GetPictureRect());
    SwapBuffers(false);
  }
  Box(const Box&) = delete;

  int Run(const BoxAnswer& staysOpen) {
    constexpr Uint32 kRest = 10;
    constexpr int kRestsShown = 10;  // then the picture is drawn again: the desktop may have lost it
    for (int rests = 0; !IsEndAsked() && !SDL_HasEvent(SDL_QUIT); ++rests) {
      if (HearInput()) rests = 0;
      if (pressed_ >= 0 && !(staysOpen && staysOpen(pressed_))) return pressed_;
      if (rests % kRestsShown == 0 && !Draw()) break;
      SDL_Delay(kRest);
    }
    return static_cast<int>(buttons_.size()) - 1;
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

  void MakeRoomForCaption(const std::string& caption) {
    caption_ = caption;
    top_ = kCaptionHeight;
    width_ = std::max(width_, font_.LayOut(caption).GetWidth() + 2 * kGap);
    const int room = GetWindowRect().Height() - top_ - 3 * kMargin - kButtonHeight;
    lines_.resize(std::min<std::size_t>(lines_.size(), std::max(room / kLineHeight, 1)));
  }

  void LayOutButtons(const std::vector<std::string>& labels) {
    int total = -kGap;
    for (const std::string& label : labels) {
      buttons_.push_back({label, {}});
      total += GetButtonWidth(buttons_.back()) + kGap;
    }
    width_ = std::max(width_, total + 2 * kMargin);
    const int top = top_ + kMargin + static_cast<int>(lines_.size()) * kLineHeight + kMargin;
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

  // What isn't input waits for the game. False: there was none.
  bool HearInput() {
    pressed_ = -1;
    SDL_PumpEvents();  // not SDL_WaitEvent: it sends the window messages, which may find it gone
    bool isHeard = false;
    for (SDL_Event event; pressed_ < 0 && SDL_PeepEvents(&event, 1, SDL_GETEVENT, SDL_KEYDOWN, SDL_MOUSEWHEEL) > 0;) {
      OnInput(event);
      isHeard = true;
    }
    return isHeard;
  }

  void OnInput(const SDL_Event& event) {
    if (event.type == SDL_KEYDOWN && !event.key.repeat) {
      OnKey(event.key.keysym.sym);
    } else if (event.type == SDL_MOUSEMOTION) {
      const int under = FindButton(event.motion.x, event.motion.y);
      if (under >= 0) lit_ = under;
    } else if (event.type == SDL_MOUSEBUTTONDOWN) {
      held_ = FindButton(event.button.x, event.button.y);
    } else if (event.type == SDL_MOUSEBUTTONUP) {
      const int under = FindButton(event.button.x, event.button.y);
      if (under == held_) pressed_ = under;  // the press may have been meant for the game
      held_ = -1;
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
    const auto found = std::find_if(buttons_.begin(), buttons_.end(), [=, this](const Button& button) {
      return button.rect.Contains(x - place_.x, y - place_.y);
    });
    return found == buttons_.end() ? -1 : static_cast<int>(found - buttons_.begin());
  }

  void Fill(const Rect& rect, std::uint32_t color) {
    for (int y = rect.top; y < rect.bottom; ++y) {
      std::fill_n(pixels_.begin() + y * width_ + rect.left, rect.Width(), color);
    }
  }

  bool Draw() {
    pixels_.assign(static_cast<std::size_t>(width_) * height_, kBack);
    const PixelCanvas canvas{pixels_.data(), width_, height_};
    Fill({0, 0, width_, top_}, kInk);
    font_.LayOut(caption_).Draw(canvas, kGap, (top_ - font_.GetHeight()) / 2, kBack);
    int y = top_ + kMargin;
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
    return isInGame_ ? ShowInGame() : ShowInWindow();
  }

  bool ShowInGame() {
    const Rect window = GetWindowRect();
    place_ = {(window.Width() - width_) / 2, (window.Height() - height_) / 2};
    ShowSeenFrame(GetPictureRect());
    ShowPicture({place_.x, place_.y, place_.x + width_, place_.y + height_}, pixels_.data());
    SwapBuffers(false);
    return true;
  }

  // SDL can't draw without OpenGL where the desktop has 30 bits a pixel.
  bool ShowUnderX11() const {
    SDL_SysWMinfo info;
    SDL_VERSION(&info.version);
    if (!window_ || !SDL_GetWindowWMInfo(window_, &info)) return false;
    Display* const display = info.info.x11.display;
    const Window window = info.info.x11.window;
    XWindowAttributes kind{};
    XGetWindowAttributes(display, window, &kind);
    XImage* const image = XCreateImage(display, kind.visual, kind.depth, ZPixmap, 0, nullptr, width_, height_, 32, 0);
    if (!image) return false;
    std::vector<char> bytes(static_cast<std::size_t>(image->bytes_per_line) * height_);
    image->data = bytes.data();
    const auto scale = [](std::uint32_t part, unsigned long mask) {
      const unsigned long unit = mask & -mask;
      return (part & 0xFF) * (mask / unit) / 0xFF * unit;
    };
    for (int i = 0; i < width_ * height_; ++i) {
      const std::uint32_t pixel = pixels_[i];
      XPutPixel(image, i % width_, i / width_,
                scale(pixel >> 16, kind.visual->red_mask) | scale(pixel >> 8, kind.visual->green_mask) |
                    scale(pixel, kind.visual->blue_mask));
    }
    const GC context = XCreateGC(display, window, 0, nullptr);
    XPutImage(display, window, context, image, 0, 0, 0, 0, width_, height_);
    XFreeGC(display, context);
    XFlush(display);
    image->data = nullptr;
    XDestroyImage(image);
    return true;
  }

  bool ShowInWindow() {
    if (IsX11()) return ShowUnderX11();
    SDL_Surface* screen = window_ ? SDL_GetWindowSurface(window_) : nullptr;
    SDL_Surface* picture =
        SDL_CreateRGBSurfaceWithFormatFrom(pixels_.data(), width_, height_, 32, width_ * 4, SDL_PIXELFORMAT_XRGB8888);
    const bool isDrawn = screen && picture && SDL_BlitSurface(picture, nullptr, screen, nullptr) == 0;
    SDL_FreeSurface(picture);
    return isDrawn && SDL_UpdateWindowSurface(window_) == 0;
  }

  Font font_;
  std::vector<std::string> lines_;
  std::vector<Button> buttons_;
  std::vector<std::uint32_t> pixels_;
  const bool isInGame_ = GetSdlWindow() != nullptr;
  SDL_Window* window_ = nullptr;
  std::string caption_;
  Point place_;
  int width_ = 240, height_ = 0, top_ = 0;
  int lit_ = 0, held_ = -1, pressed_ = -1;
};

}  // namespace

int ShowMessageBox(const std::string& text, const std::string& caption, const std::vector<std::string>& buttons,
                   const BoxAnswer& staysOpen) {
  int pressed = static_cast<int>(buttons.size()) - 1;
  if (!StartVideo()) return pressed;
  if (HasScreen() && !IsEndAsked()) {
    const int cursor = SDL_ShowCursor(SDL_QUERY);
    const SDL_bool isGrabbed = SDL_GetRelativeMouseMode(), isTyping = SDL_IsTextInputActive();
    SDL_SetRelativeMouseMode(SDL_FALSE);
    SDL_ShowCursor(SDL_ENABLE);
    SDL_StopTextInput();
    TakeMouseAway();
    SDL_PumpEvents();
    SDL_FlushEvents(SDL_SYSWMEVENT, SDL_MOUSEWHEEL);  // nobody has seen the box yet
    pressed = Box(text, caption, buttons).Run(staysOpen);
    SDL_FlushEvents(SDL_SYSWMEVENT, SDL_MOUSEWHEEL);  // input that was meant for the box
    if (isTyping) SDL_StartTextInput();
    SDL_SetRelativeMouseMode(isGrabbed);
    SDL_ShowCursor(cursor);
  }
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
  return pressed;
}

}  // namespace platform
