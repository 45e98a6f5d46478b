// A chat filter for the tests, built as a shared library of its own.
#include <cstdint>
#include <string_view>

static bool g_isConfigured = false;

extern "C" void LoadConfig() { g_isConfigured = true; }

extern "C" int OnRecv(char** text, std::uint32_t* length, int packet) {
  return g_isConfigured && std::string_view(*text, *length) == "cheap gold" ? packet : -1;
}
