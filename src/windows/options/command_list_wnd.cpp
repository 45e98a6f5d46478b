#include <utility>

#include "app/home_text.h"
#include "app/modes/mode_messages.h"
#include "app/playback.h"
#include "base/keys.h"
#include "data/client_context.h"
#include "ui/controls/tab_control.h"
#include "ui/frame_window.h"
#include "ui/make_controls.h"
#include "ui/window_mgr.h"
#include "windows/items/item_drops.h"
#include "windows/options/windows.h"

namespace {

// Chat commands and the keys of windows, for those who would rather click.
class UICommandListWnd : public UIFrameWnd {
  static constexpr int kBtnCommand = 1000, kBtnWindow = 1001, kTop = 40, kListHeight = 160;

  void OnCreate(int cx, int /*cy*/) override {
    const CClientContext& context = CClientContext::GetInstance();
    MakeCloseButton();
    auto* tabs = new UITabControl;
    tabs->CreateInSkinColors(UITabControl::kTop, 18, 16, false);
    tabs->Move(6, kTop - 19);
    tabs->AddTab(HomeText("명령어", "Commands"));
    tabs->AddTab(HomeText("창", "Windows"));
    AddChild(tabs);
    m_commands = MakeList(*this, 6, kTop, cx - 12, kListHeight, kBtnCommand);
    m_windows = MakeList(*this, 6, kTop, cx - 12, kListHeight, kBtnWindow);
    m_windows->SetShow(0);
    for (const SlashCommandEntry& command : context.m_commandList) m_commands->AddItem(command.text);
    for (std::size_t i = 0; i < context.m_windowShortcutList.size(); ++i) {
      m_windows->AddItem(context.m_windowShortcutList[i].text + "  (" + context.m_altTexts[i] + ')');
    }
  }

  void OnDraw() override {
    DrawBody(DrawTitleBar(true, HomeText("명령어 목록", "Commands")));
    TextOut(8, kTop + kListHeight + 3, HomeText("두 번 누르면 실행합니다.", "A double click runs it."), 0, 0, 11,
            Rgb(120, 120, 120));
  }

  MsgArg OnMessage(const Message& message) override {
    if (message.id != UM_TABCHANGED) return UIFrameWnd::OnMessage(message);
    m_commands->SetShow(message.a == 0);
    m_windows->SetShow(message.a != 0);
    return 0;
  }

  void OnCommand(const Command& command) override {
    const CClientContext& context = CClientContext::GetInstance();
    const auto& entries = command.id == kBtnCommand ? context.m_commandList : context.m_windowShortcutList;
    if (command.id != kBtnCommand && command.id != kBtnWindow) return UIFrameWnd::OnCommand(command);
    if (command.value < 0 || command.value >= std::ssize(entries)) return;
    const int id = entries[command.value].id;
    if (command.id == kBtnCommand) {
      AskServer(MM_CHAT_COMMAND, id);
    } else {
      PressWithAlt(id);
    }
  }

  static void PressWithAlt(int letter) {
    // No behaviour stands for these, so no key can open them.
    constexpr std::pair<int, WindowId> kKeyless[] = {{'A', kWndStatus}, {'D', kWndDetailLevel}, {'O', kWndOption}};
    UIWindowMgr& windows = UIWindowMgr::GetInstance();
    windows.m_lastKey = letter;
    windows.m_lastModifier = kKeyAlt;
    if (windows.RunHotKeyBehavior(UIWindowMgr::kMayBeHotKey) || g_isReplayPlayback) return;
    for (const auto& [key, id] : kKeyless) {
      if (key == letter && !windows.DeleteWindow(id)) windows.MakeWindow(id);
    }
  }

  UIListBox *m_commands = nullptr, *m_windows = nullptr;
};

}  // namespace

void AddCommandListWnd() {
  AddWindowSpec({.id = kWndCommandList, .make = New<UICommandListWnd>, .size = {280, 220}, .place = PlaceLowDialog});
}
