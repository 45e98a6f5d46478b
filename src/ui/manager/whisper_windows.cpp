#include <algorithm>
#include <iterator>
#include <string>

#include "ui/chat_wnd.h"
#include "ui/window_mgr.h"

namespace {

constexpr int kCascadeStep = 17;

}  // namespace

// Windows that are open already push the next one down and to the right, as long as it stays on the screen.
int UIWindowMgr::OpenWhisperWnd(std::string_view name, std::string_view tag) {
  if (m_whisperWnds.contains(name) || !m_makeWhisperWnd) return 0;
  std::string title(name);
  if (!tag.empty()) title += "  (" + std::string(tag) + ")  *^_^*";
  UIWindow* window = m_makeWhisperWnd(name, title);
  window->Create(280, 120);
  AddWindow(window);
  const WndInfo& record = m_wndInfo[kWhisperInfo];
  window->SendMsg(nullptr, UM_SETINFO, ToMsgArg(&record));
  window->SetShow(1);

  const auto fits = [&](int x, int y) {
    return x > 0 && x + record.w < m_screenWidth - kCascadeStep && y > 0 &&
           y + record.h < m_screenHeight - kCascadeStep;
  };
  const auto choosePlace = [&](int shift) {
    return fits(record.x + shift, record.y + shift) ? Point{record.x + shift, record.y + shift} : Point{shift, shift};
  };
  int shift = kCascadeStep * static_cast<int>(m_whisperWnds.size());
  const auto isTaken = [&](const auto& other) {
    return Point{other.second->m_x, other.second->m_y} == choosePlace(shift);
  };
  while (std::ranges::any_of(m_whisperWnds, isTaken)) shift += kCascadeStep;  // an earlier one has closed
  if (const auto [x, y] = choosePlace(shift); shift > 0 && fits(x, y)) window->Move(x, y);
  PutWithinReach(*window);
  AddWhisperWnd(name, window);
  AddWhisperNameIfNew(name);
  return 1;
}

void UIWindowMgr::AddWhisperWnd(std::string_view name, UIWindow* window) { m_whisperWnds.emplace(name, window); }

void UIWindowMgr::NotifyWhisperWnd(std::string_view name) {
  const auto window = m_whisperWnds.find(name);
  if (window != m_whisperWnds.end()) window->second->SendMsg(nullptr, UM_SAVELOG);
}

void UIWindowMgr::RemoveWhisperWnd(std::string_view name) {
  const auto window = m_whisperWnds.find(name);
  if (window != m_whisperWnds.end()) m_whisperWnds.erase(window);
}

// ---- The names that the chat window offers ----

void UIWindowMgr::AddWhisperNameIfNew(std::string_view name) {
  auto* chat = Get<UIChatWnd>(kWndNewChat);
  if (!chat || std::ranges::find(chat->m_whisperNames, name) != chat->m_whisperNames.end()) return;
  const bool isNoneChosen = chat->m_whisperNameIndex >= chat->m_whisperNames.size();
  chat->m_whisperNames.emplace_back(name);
  if (isNoneChosen) chat->m_whisperNameIndex = chat->m_whisperNames.size();
}

void UIWindowMgr::AddWhisperName(std::string_view name) {
  auto* chat = Get<UIChatWnd>(kWndNewChat);
  if (!chat) return;
  auto& names = chat->m_whisperNames;
  if (std::ranges::find(names, name) == names.end()) names.emplace_back(name);
  chat->m_whisperNameIndex = std::distance(names.begin(), std::ranges::find(names, name));
  chat->SendMsg(nullptr, UM_COMBOBOX_SELECTED, static_cast<MsgArg>(chat->m_whisperNameIndex));
}
