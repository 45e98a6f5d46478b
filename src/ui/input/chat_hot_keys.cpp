#include <array>

#include "app/client_info.h"
#include "app/modes/mode.h"
#include "app/modes/mode_messages.h"
#include "data/client_context.h"
#include "ui/input/keys.h"
#include "ui/window_mgr.h"

namespace {

// Each service has its own; 0: none.
constexpr struct {
  int service;
  std::array<int, kEmotionKeys> emotions;
} kServiceEmotions[] = {
    {kServiceKorea, {13, 35, 48, 49, 50, 51, 64, 66, 67}},
    {kServiceTaiwan, {0, 0, 0, 0, 0, 0, 64}},
    {kServiceIndonesia, {13, 35}},
    {kServicePhilippine, {0, 0, 48}},
    {kServiceMalaysia, {0, 0, 0, 49, 50}},
    {kServiceIndia, {64}},
    {kServiceBrazil, {51}},
    {kServiceRussia, {66, 67, 13, 35, 48, 49, 50, 51, 64}},
};

}  // namespace

void UIWindowMgr::UseEmotionHotKey(int behavior) {
  CMode* mode = CModeController::GetInstance().GetMode();
  const int key = behavior - kFirstEmotionKey;
  if (!mode || key < 0 || key >= kEmotionKeys) return;
  for (const auto& [service, emotions] : kServiceEmotions) {
    if (service == g_serviceType && emotions[key]) mode->SendMsg(MM_EMOTION, emotions[key]);
  }
}

void UIWindowMgr::RunChatMacroIfMode(int number) {
  if (CModeController::GetInstance().GetMode()) RunChatMacro(number);
}

// A command does what it does when typed. Other texts go to whom the chat window is set to.
void UIWindowMgr::RunChatMacro(int number) {
  const CClientContext& context = CClientContext::GetInstance();
  if (number < 0 || number >= static_cast<int>(context.m_chatMacros.size())) return;
  const std::string text = context.m_chatMacros[number];
  if (text.starts_with('/')) {
    if (m_runChatCommand) m_runChatCommand(text);
    return;
  }
  m_chatText = text;
  constexpr int kMessages[] = {MM_CHAT, MM_PARTY_CHAT, MM_GUILD_CHAT};
  if (CMode* mode = CModeController::GetInstance().GetMode()) mode->SendMsg(kMessages[context.GetHearers()]);
}
