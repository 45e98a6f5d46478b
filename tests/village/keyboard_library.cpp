// A keyboard for a client that has no display: loaded before SDL, it presses the keys that come on standard input.
// A zero is no key: it gets the frame stuck for ever. Neither is a one: the machine is busy when the game cleans up.
#include <SDL.h>
#include <dlfcn.h>
#include <poll.h>
#include <sys/time.h>
#include <unistd.h>

#include <csignal>

static bool isStuck = false, isBusy = false;
static unsigned patience = 0;  // of the client with itself, in seconds

static void GetStuck() {
  isStuck = write(STDERR_FILENO, "stuck", 5) == 5;
  while (isStuck) pause();
}

static void PressKey(char letter) {
  if (letter == 0) GetStuck();
  if (letter == 1) {
    isBusy = write(STDERR_FILENO, "busy", 4) == 4;
    return;
  }
  SDL_Event key{}, text{};
  key.key.keysym.sym = SDL_tolower(letter);
  key.key.keysym.scancode = SDL_GetScancodeFromKey(key.key.keysym.sym);
  key.type = SDL_KEYDOWN;
  SDL_PushEvent(&key);
  text.type = SDL_TEXTINPUT;
  text.text.text[0] = letter;
  if (letter >= ' ') SDL_PushEvent(&text);
  key.type = SDL_KEYUP;
  SDL_PushEvent(&key);
}

extern "C" int SDL_PollEvent(SDL_Event* event) {
  static const auto pollEvent = reinterpret_cast<int (*)(SDL_Event*)>(dlsym(RTLD_NEXT, "SDL_PollEvent"));
  pollfd input{STDIN_FILENO, POLLIN, 0};
  if (char letter; poll(&input, 1, 0) > 0 && read(STDIN_FILENO, &letter, 1) == 1) PressKey(letter);
  return pollEvent(event);
}

// It rings only for a frame that is stuck: the test's machine may really be busy.
extern "C" unsigned alarm(unsigned seconds) {
  patience = seconds;
  const itimerval timer{{}, {isStuck ? seconds : 0, 0}};
  return setitimer(ITIMER_REAL, &timer, nullptr);
}

extern "C" void SDL_GL_DeleteContext(SDL_GLContext context) {
  constexpr unsigned kBusyTime = 12;
  static const auto deleteContext = reinterpret_cast<void (*)(SDL_GLContext)>(dlsym(RTLD_NEXT, "SDL_GL_DeleteContext"));
  if (isBusy && patience <= kBusyTime) raise(SIGALRM);
  deleteContext(context);
}
