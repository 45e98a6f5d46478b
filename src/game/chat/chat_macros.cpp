// The ten lines on Alt+0 to Alt+9.
#include <string>

#include "app/messages.h"
#include "data/client_context.h"
#include "ui/manager/player_settings.h"

namespace {

// The home service's words were stored on other services too, where they mean nothing.
constexpr struct {
  int message;
  std::string_view homeText;
} kDefaultMacros[] = {{544, "/!"},    {545, "/?"},    {546, "/기쁨"}, {547, "/하트"}, {549, "/땀"},
                      {550, "/아하"}, {551, "/짜증"}, {552, "/화"},   {553, "/돈"},   {554, "/..."}};

}  // namespace

void CClientContext::LoadChatMacros() {
  const PlayerSettings settings("ShortCutList");
  m_chatMacros.clear();
  for (const auto& [message, homeText] : kDefaultMacros) {
    const std::string stored = settings.GetText(std::to_string(m_chatMacros.size()), kLongestMacro).value_or("");
    m_chatMacros.push_back(stored.empty() || stored == homeText ? GetMsgString(message) : stored);
  }
}
