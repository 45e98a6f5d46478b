#include "windows/hud/chat_tabs.h"

#include "app/playback.h"
#include "base/text.h"
#include "game/notices.h"
#include "platform/files.h"
#include "ui/text/chat_his_box.h"

namespace {

// The name is the player's, and the file is run: all but letters and digits stands as numbers.
std::string QuoteTabName(std::string_view name) {
  std::string quoted = "\"";
  for (const char letter : name) {
    const char lower = LowerAscii(letter);
    const bool isPlain = (lower >= 'a' && lower <= 'z') || (lower >= '0' && lower <= '9') || lower == ' ';
    quoted += isPlain ? std::string(1, letter) : FormatToString("\\%03d", letter & 0xFF);
  }
  return quoted + '"';
}

std::string DescribeTab(int number, std::string_view state, const SubChatWndInfo& tab) {
  std::string options;
  for (const int isShown : tab.options) options += FormatToString(options.empty() ? "%d" : ", %d", isShown);
  return FormatToString("ChatSubWnd_%d = {state = \"%s\", name = %s, x = %d, y = %d, width = %d, height = %d,\n",
                        number, state, QuoteTabName(tab.tabName), tab.x, tab.y, tab.width, tab.height) +
         "                options = {" + options + "}}\n";
}

}  // namespace

ChatTabLine::ChatTabLine(const UIFrameWnd::Message& message)
    : text(TextFromMsgArg(message.a)),
      sender(TextFromMsgArg(message.d)),
      color(static_cast<std::uint32_t>(message.b)),
      category(message.c) {
  const bool namesSpeaker = category == kChatPublic || category == kChatParty || category == kChatGuild;
  if (const std::size_t end = text.find(" :"); namesSpeaker && end != text.npos) sender = text.substr(0, end);
}

bool ChatTabLine::IsFor(const SubChatWndInfo& tab) const {
  return category < 0 || category >= std::ssize(tab.options) || tab.options[category];
}

void ChatTabLine::AddTo(UIChatHisBox& history) const {
  history.AddLine(text, color, sender);
  history.AddText(text, color, sender);
}

TransBox GetChatBackdrop(const UIWindow& window) {
  return {window.m_x, window.m_y, window.m_w, window.m_h, Argb(0x80000000)};
}

void ClearBehind(UIWindow& window, const UIWindow& control) {
  window.DrawBox(control.m_x, control.m_y, control.m_w, control.m_h, ToColorRef(kColorKey));
}

void SaveChatTabs() {
  if (g_isReplayViewer) return;
  const CClientContext& context = CClientContext::GetInstance();
  std::string script = FormatToString("CanDragWnd = %d\n", context.m_canDragChatWnd);
  int count = 0;
  for (const auto& [index, tab] : context.m_subChatWndOn) script += DescribeTab(++count, "On", tab);
  for (const auto& [index, tab] : context.m_subChatWndOff) script += DescribeTab(++count, "Off", tab);
  platform::MakeFolder("SaveData");
  platform::WriteFile("SaveData\\ChatWndInfo_U.lua", script);
}
