#include "spare/chat_filter_plugin.h"

#include <cstdint>

int CChatFilterPlugin::FilterText(std::string text) const {
  constexpr int kChatPacket = 141;
  const auto loadConfig = library_.Find<void()>("LoadConfig");
  const auto onRecv = library_.Find<int(char**, std::uint32_t*, int)>("OnRecv");
  if (!loadConfig || !onRecv) return 0;
  loadConfig();
  char* characters = text.data();
  auto length = static_cast<std::uint32_t>(text.size());
  return onRecv(&characters, &length, kChatPacket);
}
