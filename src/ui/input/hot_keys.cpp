#include <algorithm>
#include <functional>

#include "actors/game_actor.h"
#include "app/modes/mode.h"
#include "app/modes/mode_messages.h"
#include "app/playback.h"
#include "data/client_context.h"
#include "data/guild_info.h"
#include "game/chat/chat_command.h"
#include "replay/replay_mgr.h"
#include "ui/chat_wnd.h"
#include "ui/control_id.h"
#include "ui/edits/edit_ctrl.h"
#include "ui/input/keys.h"
#include "ui/window_mgr.h"

namespace {

constexpr int kFirstMacro = 200;

UIWindowMgr& Windows() { return UIWindowMgr::GetInstance(); }
bool IsInGame() { return Windows().GetWindow(kWndBasicInfo) != nullptr; }

// ---- What hot keys do, each with a number of its own ----

void PressBasicButton(int button) { Windows().Tell(kWndBasicInfo, UM_COMMAND, button); }

void Toggle(int id) {
  if (IsInGame() && !Windows().DeleteWindow(id)) Windows().MakeWindow(id);
}

void TellMode(int message) {
  if (CMode* mode = CModeController::GetInstance().GetMode()) mode->SendMsg(message);
}

void RunCommand(int command) {
  if (CMode* mode = CModeController::GetInstance().GetMode()) mode->SendMsg(MM_CHAT_COMMAND, command);
}

void Make(int id) { Windows().MakeWindow(id); }

// The window has a side for the party and one for friends: the same key closes it, the other one turns it over.
void ToggleMessenger(int side) {
  if (!IsInGame()) return;
  int& shown = Windows().GetWndInfo(kMessengerGroupInfo).radio;
  const bool isTurned = std::exchange(shown, side) != side;
  if (!Windows().DeleteWindow(kWndMessenger) || isTurned) Windows().MakeWindow(kWndMessenger);
}

void ToggleGuild(int) { Toggle(CGuildInfo::GetInstance().m_guildId > 0 ? kWndGuild : kWndGuildHelper); }

// Closed, opaque, translucent, closed.
void TurnMinimap(int) {
  UIWindowMgr& windows = Windows();
  if (windows.GetWindow(kWndQvMap) || !windows.HasMinimap()) return;
  if (windows.m_minimapArgb == UIWindowMgr::kOpaqueMinimap) {
    windows.m_minimapArgb = UIWindowMgr::kTranslucentMinimap;
  } else if (!windows.DeleteWindow(kWndMinimapZoom)) {
    windows.MakeWindow(kWndMinimapZoom);
    windows.m_minimapArgb = UIWindowMgr::kOpaqueMinimap;
  }
}

void HideInterface(int) { Windows().ToggleInterface(); }

void TurnShortcutBar(int) { Windows().Tell(kWndShortCut, UM_RESIZE, 3, Windows().GetWndInfo(kShortcutInfo).show); }

void ToggleChat(int) {
  if (IsInGame()) Windows().ShowWindow(kWndNewChat, 1 - Windows().m_chatWndShow);
}

// The chat window grows step by step, then it goes.
void TurnChat(int) {
  auto* chat = Windows().Get<UIChatWnd>(kWndNewChat);
  if (!chat) return;
  if (chat->m_show) {
    chat->SendMsg(nullptr, UM_CHATNEXTSIZE);
    if (chat->m_state == 0) Windows().ShowWindow(kWndNewChat, 0);
  } else {
    Windows().ShowWindow(kWndNewChat, 1);
    chat->LayOutInputLine();
  }
}

void ToggleMemorialDungeon(int) {
  UIWindow* window = Windows().GetWindow(kWndMemorialDun);
  if (window) {
    window->SetShow(!window->m_show);
  } else {
    Windows().MakeWindow(kWndMemorialDun);
  }
}

void ToggleHomun(int) {
  if (CClientContext::GetInstance().m_homunId != -1) Toggle(kWndHomunInfo);
}

void ToggleMer(int) {
  if (CClientContext::GetInstance().m_merId != -1) Toggle(kWndMerInfo);
}

// Companion 0 is the homunculus, 1 the mercenary.
void HoldCompanion(int companion) {
  CClientContext& context = CClientContext::GetInstance();
  const int id = companion == 0 ? context.m_homunId : context.m_merId;
  if (id == -1) return;
  (companion == 0 ? context.m_homunChoice : context.m_merChoice) = {};
  CGameActor* actor = context.FindActor(id);
  if (actor && (companion == 0 ? actor->HasHomunAI() : actor->HasMercAI())) actor->SetIntArray({kOrderHold}, companion);
}

void TogglePartySetting(int) {
  if (!IsInGame() || Windows().DeleteWindow(kWndPartySetting)) return;
  if (CClientContext::GetInstance().GetPartyMemberCount() > 0) Windows().MakeWindow(kWndPartySetting);
}

// Enter closes the input line as well, and what was typed goes out.
void ToggleInputLine(int) {
  UIWindowMgr& windows = Windows();
  auto* chat = windows.Get<UIChatWnd>(kWndNewChat);
  if (!windows.m_inputLineToggle || !chat) return;
  if (windows.GetFocusEdit() && !windows.IsChatInputFocused()) {  // a command has opened a window, say
    if (windows.m_chatInputShown) chat->ToggleInputLine();
    return;
  }
  if (windows.m_chatInputShown && !windows.GetFocusEdit()) return windows.FocusChatEdit();  // the line is open still
  chat->ToggleInputLine();
  if (UIWindow* edit = windows.GetFocusEdit()) edit->SendMsg(nullptr, UM_ENTER);
}

void TurnBasicInfo(int) { Windows().Tell(kWndBasicInfo, UM_TOGGLEBUTTONS); }

void ToggleCellOverlay(int) { CClientContext::GetInstance().m_isCellOverlayOn ^= 1; }

void PressRecordButton(int button) { Windows().Tell(kWndButtonsOfBasic, UM_COMMAND, button); }

void PressReplayButton(int button) {
  if (g_isReplayPlayback) Windows().Tell(kWndReplayControl, UM_COMMAND, button);
}

void PlayOrPause(int) {
  PressReplayButton(CReplayMgr::GetInstance().GetState() == CReplayMgr::kPaused ? kBtnReplayPlay : kBtnReplayPause);
  if (g_isReplayPlayback) Windows().Tell(kWndReplayControl, UM_REPLAYREFRESH);
}

void ToggleNavigation(int) {
  UIWindow* window = Windows().GetWindow(kWndNavigation);
  if (window) {
    window->SendMsg(nullptr, UM_COMMAND, kBtnClose);
  } else {
    Windows().MakeWindow(kWndNavigation);
  }
}

// In a replay a key works when the replay shows what it is about: a CReplayMgr::Option.
constexpr int kNever = -2, kAlways = -1;

constexpr struct Behavior {
  int id;
  void (*run)(int number);
  int number = 0;
  int replayOption = kNever;
} kBehaviors[] = {
    {100, PressBasicButton, kBtnMini, CReplayMgr::kBasicInfoOption},
    {101, PressBasicButton, kBtnEquip, CReplayMgr::kEquipOption},
    {102, PressBasicButton, kBtnSkills, CReplayMgr::kSkillOption},
    {103, PressBasicButton, kBtnQuests, kAlways},
    {104, ToggleMessenger, 0, CReplayMgr::kPartyOption},
    {105, ToggleMessenger, 1, CReplayMgr::kPartyOption},
    {106, PressBasicButton, kBtnChatRoom},
    {107, PressBasicButton, kBtnCart, CReplayMgr::kItemOption},
    {108, Toggle, kWndQvMap, kAlways},
    {109, PressBasicButton, kBtnItems, CReplayMgr::kItemOption},
    {110, ToggleGuild},
    {111, Toggle, kWndEmotionList},
    {112, RunCommand, kCommandSit},
    {113, TurnMinimap, 0, kAlways},
    {114, Toggle, kWndEmotion},
    {115, Toggle, kWndCommandList, kAlways},
    {116, HideInterface},
    {117, TurnShortcutBar, 0, CReplayMgr::kShortcutOption},
    {118, ToggleChat, 0, CReplayMgr::kChattingOption},
    {119, TurnChat, 0, CReplayMgr::kChattingOption},
    {120, TellMode, MM_TOGGLE_PLAYER_GAUGE, kAlways},
    {121, TellMode, MM_SCREENSHOT},
    {122, ToggleMemorialDungeon, 0, CReplayMgr::kEquipOption},
    {123, Toggle, kWndPetInfo, CReplayMgr::kEquipOption},
    {124, ToggleHomun, 0, CReplayMgr::kEquipOption},
    {125, ToggleMer},
    {126, HoldCompanion, 0},
    {127, HoldCompanion, 1},
    {128, Toggle, kWndFriendOption},
    {129, TogglePartySetting},
    {131, ToggleInputLine},
    {132, TurnBasicInfo},
    {133, Make, kWndSeekPartyMB},
    {134, Make, kWndSeekPartyList},
    {135, ToggleCellOverlay},
    {138, PressRecordButton, kBtnRecord},
    {139, PlayOrPause, 0, kAlways},
    {140, PressReplayButton, kBtnReplayFaster, kAlways},
    {141, PressReplayButton, kBtnReplaySlower, kAlways},
    {142, ToggleNavigation},
};

const Behavior* FindBehavior(int id) {
  const auto found = std::ranges::find(kBehaviors, id, &Behavior::id);
  return found != std::end(kBehaviors) ? found : nullptr;
}

}  // namespace

bool UIWindowMgr::IsHotKeyAllowedInReplay(int behavior) const {
  const Behavior* row = FindBehavior(behavior);
  if (!row || row->replayOption == kNever) return false;
  return row->replayOption == kAlways || CReplayMgr::GetInstance().m_options[row->replayOption];
}

// What the scripts have bound to the last key; with Shift also a place of the shortcut bar.
int UIWindowMgr::GetHotKeyBehavior() {
  CClientContext& context = CClientContext::GetInstance();
  int behavior = -1;
  if (context.m_luaHost) {
    context.m_luaHost->CallFunc("GetBehaviorOfHotKey", "dd>d", m_lastKey, m_lastModifier, &behavior);
  }
  if (behavior != -1 || m_lastModifier != kKeyShift || m_chatInputShown || IsWindowEditFocused()) return behavior;
  const int count = context.GetHotKeyCount(0);
  for (int i = 0; i < count; ++i) {
    const auto& [key, isEnabled, keyText, text] = context.GetHotKeyInfo(0, i);
    if (key == m_lastKey && isEnabled) return i;
  }
  return -1;
}

// Numbers from 0: places of the shortcut bar; from 100: the interface; from 200: what the player says.
bool UIWindowMgr::RunHotKeyBehavior(KeyState keyState) {
  const int behavior = keyState == kMayBeHotKey ? GetHotKeyBehavior() : -1;
  if (behavior < 0 || (g_isReplayPlayback && !IsHotKeyAllowedInReplay(behavior))) return false;
  TurnTo(nullptr);  // whatever it opens may have the caret
  const bool wasCut = IsWordCut();
  if (behavior < CClientContext::kShortcutSlots) {
    Tell(kWndShortCut, UM_USESLOT, behavior % CClientContext::kSlotsOfPage, behavior / CClientContext::kSlotsOfPage);
  } else if (behavior >= kFirstMacro && behavior < kFirstEmotionKey) {
    RunChatMacroIfMode(behavior - kFirstMacro);
  } else if (behavior >= kFirstEmotionKey && behavior < kFirstEmotionKey + kEmotionKeys) {
    UseEmotionHotKey(behavior);
  } else if (const Behavior* row = FindBehavior(behavior)) {
    row->run(row->number);
  } else {
    return false;
  }
  KeepCaret();
  if (!wasCut && IsWordCut()) m_word.window = nullptr;  // he has moved the caret himself
  return true;
}
