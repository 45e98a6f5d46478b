#include "windows/hud/new_chat_wnd.h"

#include <algorithm>

#include "app/home_text.h"
#include "app/modes/mode_messages.h"
#include "app/playback.h"
#include "base/text.h"
#include "data/client_context.h"
#include "game/chat/chat_line.h"
#include "net/packet.h"
#include "replay/replay_mgr.h"
#include "ui/ask_mode.h"
#include "ui/controls/resizer.h"
#include "ui/controls/tab_control.h"
#include "ui/edits/chat_edit_ctrl.h"
#include "ui/edits/whisper_edit_ctrl.h"
#include "ui/interface_bitmap.h"
#include "ui/make_controls.h"
#include "ui/manager/skin_mgr.h"
#include "ui/text/chat_his_box.h"
#include "ui/text/save_log.h"
#include "ui/window_mgr.h"
#include "windows/hud/chat_tabs.h"
#include "windows/hud/sub_chat_his_wnd.h"
#include "windows/hud/windows.h"

namespace {

constexpr int kInputLineHeight = 21, kChatTabsRoom = 510, kChatTabPadding = 16;
constexpr int kChatHeights[] = {98, 154, 210};  // of the states 1 to 3; 0 is hidden

// In whole lines.
int FitChatHeight(int wanted) {
  constexpr int kLine = 14, kLeast = kChatHeights[0];
  const int greatest = std::max(UIWindowMgr::GetInstance().m_screenHeight, kLeast);
  return kLeast + (std::clamp(wanted, kLeast, greatest) - kLeast) / kLine * kLine;
}

Point PlaceChat(Size screen, Size window) {
  const UIWindowMgr& windows = UIWindowMgr::GetInstance();
  return {std::clamp(windows.m_chatWndX, 0, std::max(screen.width - window.width, 0)),
          std::clamp(windows.m_chatWndY, 0, std::max(screen.height - window.height, 0))};
}

std::map<int, SubChatWndInfo>& GetDockedTabs() { return CClientContext::GetInstance().m_subChatWndOn; }

// Of those that he has.
void ChooseNextHearers() {
  constexpr int kModes = 3;
  CClientContext& context = CClientContext::GetInstance();
  context.m_chatMode = context.GetHearers();
  do {
    context.m_chatMode = (context.m_chatMode + 1) % kModes;
  } while (context.GetHearers() != context.m_chatMode);
}

SubChatWndInfo MakeTabForAll(std::string_view name) {
  SubChatWndInfo tab{.tabName = std::string(name)};
  tab.options.fill(1);
  return tab;
}

}  // namespace

void AddNewChatWnd() {
  AddWindowSpec({
      .id = kWndNewChat,
      .make = New<UINewChatWnd>,
      .chooseSize =
          [](Size) {
            return Size{UIWindowMgr::kChatWndWidth, FitChatHeight(UIWindowMgr::GetInstance().m_chatWndHeight)};
          },
      .place = PlaceChat,
      .flags = WindowSpec::kHidden | WindowSpec::kKeepsShow,
      .closeFirst = {kWndComboBox},
      .closeAfter = {kWndBattleMsgOption},
      .afterMake = [](UIWindow* window) { window->SendMsg(nullptr, UM_SETINFO); },
      .afterClose = [] { UIWindowMgr::GetInstance().m_chatWndShow = 0; },
  });
}

// ---- The window ----

void UINewChatWnd::OnCreate(int /*cx*/, int /*cy*/) {
  MakeTabRow();
  MakeInputLine();
  if (GetDockedTabs().empty()) GetDockedTabs()[0] = MakeTabForAll(HomeText("전체", "All"));
  for (std::size_t i = 0; i < GetDockedTabs().size(); ++i) MakeHistory();
  ListTabs(0);
  m_state = UIWindowMgr::GetInstance().m_chatWndStatus;
  LayOutInputLine();
}

void UINewChatWnd::MakeTabRow() {
  constexpr int kSide = 13, kTop = 2;
  const CSkinMgr& skin = CSkinMgr::GetInstance();
  m_tabs = new UITabControl;
  m_tabs->Create(UITabControl::kTop, kChatTabRowHeight - 1, kChatTabPadding, false, false, true,
                 skin.GetColorChip(2, 2), Rgb(72, 66, 58), skin.GetColorChip(14, 6), Rgb(128, 118, 104), {},
                 Rgb(232, 226, 214));
  AddChild(m_tabs);

  int x = m_w - kSide - kTop;
  auto* resizer = MakeChild<UIResizer>(x, kTop, kSide, kSide);
  resizer->SetType(UIResizer::kTop);
  resizer->SetBitmap(GetPicturePath("chat\\height"));
  const auto addButton = [&](const char* picture, int id, std::string_view toolTip) {
    UIWindow* button = MakeButton(*this, picture, id, 0, kTop, toolTip);
    button->Move(x -= button->m_w + 2, kTop);
  };
  addButton("chat\\btn_second", kBtnSecondHistory, HomeText("둘째 기록 창", "Second history"));
  addButton("chat\\btn_filter", kBtnFilter, HomeText("이 탭에 보일 내용", "What this tab shows"));
  addButton("chat\\btn_remove", kBtnRemoveTab, HomeText("이 탭 지우기", "Remove this tab"));
  addButton("chat\\btn_add", kBtnAddTab, HomeText("새 탭", "New tab"));
}

// The line is made before the name: Tab brings the caret into the first edit.
void UINewChatWnd::MakeInputLine() {
  constexpr int kHeight = 17, kNameWidth = 96, kModeWidth = 44, kLongestName = kNameField - 1, kLongestLine = 200;
  const int y = m_h - kInputLineHeight + 2, modeX = m_w - kModeWidth - 3;
  m_namesButton = Pinned(MakeButton(*this, "chat\\btn_names", kBtnNames, kNameWidth + 3, y), kMovesDown);
  const int x = m_namesButton->m_x + m_namesButton->m_w + 3;
  m_input = MakeEdit<UIChatEditCtrl>(*this, x, y, modeX - x - 3, kHeight, kLongestLine);
  m_nameBox = MakeEdit<UIWhisperEditCtrl>(*this, 3, y, kNameWidth, kHeight, kLongestName);
  m_nameBox->m_toolTip = HomeText("귓속말을 받을 사람", "Whom to whisper to");
  for (UIEditCtrl* edit : {GetWhisperNameBox(), GetInputEdit()}) {
    edit->m_pins = kMovesDown;
    edit->m_noFrame = 0;
    edit->SetFrameColor(176, 160, 136);
  }
  int mode = 0;
  for (const char* picture : {"chat\\btn_all", "chat\\btn_party", "chat\\btn_guild"}) {
    m_modeButtons[mode++] =
        Pinned(MakeButton(*this, picture, kBtnChatMode, modeX, y, HomeText("듣는 사람", "Who hears you")), kMovesDown);
  }
}

// The second history and the tabs that stand alone.
void UINewChatWnd::OpenCompanions() {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  if (UIWindow* second = windows.MakeWindow(kWndSubChatHisLower)) second->SetShow(windows.m_onBattleSubChat);
  for (const auto& [index, tab] : CClientContext::GetInstance().m_subChatWndOff) {
    const Point place = windows.GetShownPlace({tab.x, tab.y}, {tab.width, tab.height});
    windows.MakeSubChatHisWnd(index, place.x, place.y, tab.width, tab.height);
  }
}

void UINewChatWnd::OnDestroy() { UIWindowMgr::GetInstance().m_chatInputShown = 0; }

// The hot key window and chat commands change these settings without a word.
void UINewChatWnd::OnProcess() {
  const UIWindowMgr& windows = UIWindowMgr::GetInstance();
  const UIWindow* modeButton = m_modeButtons[CClientContext::GetInstance().GetHearers()];
  if (windows.m_chatInputShown ? !modeButton->m_show : !windows.m_inputLineToggle) LayOutInputLine();
}

void UINewChatWnd::OnDraw() {
  ClearDC(ToColorRef(kColorKey));
  if (m_input->m_show) DrawButtonBar();
}

bool UINewChatWnd::GetTransBox(TransBox& box) {
  box = GetChatBackdrop(*this);
  return true;
}

void UINewChatWnd::OnMove() {
  UIChatWnd::OnMove();
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  windows.m_chatWndX = m_x;
  windows.m_chatWndY = m_y;
  windows.m_chatWndHeight = m_h;
}

void UINewChatWnd::SetShow(int show) {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  m_show = show;
  if (!show && windows.m_inputLineToggle && windows.m_chatInputShown) ToggleInputLine();
}

// The input line stays where it is, as long as the screen has room above it.
void UINewChatWnd::SetHeight(int height) {
  const int bottom = m_y + m_h;
  height = FitChatHeight(height);
  if (height == m_h) return;
  Resize(m_w, height);
  Move(m_x, std::max(bottom - height, 0));
}

void UINewChatWnd::SetSizeState(int state) { m_state = UIWindowMgr::GetInstance().m_chatWndStatus = state; }

// After the largest it goes, and comes back small.
void UINewChatWnd::TakeNextSize() {
  const int* next = std::ranges::upper_bound(kChatHeights, m_h);
  const bool goes = next == std::end(kChatHeights);
  SetHeight(goes ? kChatHeights[0] : *next);
  SetSizeState(goes ? 0 : static_cast<int>(next - kChatHeights) + 1);
}

void UINewChatWnd::ToggleSecondHistory() {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  UIWindow* second = windows.MakeWindow(kWndSubChatHisLower);
  if (!second) return;
  windows.m_onBattleSubChat = !windows.m_onBattleSubChat;
  second->SetShow(windows.m_onBattleSubChat);
  const bool isCovering = second->m_x < m_x + m_w && m_x < second->m_x + second->m_w && second->m_y < m_y + m_h &&
                          m_y < second->m_y + second->m_h;
  if (isCovering) second->Move(second->m_x, m_y >= second->m_h ? m_y - second->m_h : m_y + m_h);
}

// ---- Messages ----

MsgArg UINewChatWnd::OnMessage(const Message& message) {
  if (g_isReplayPlayback && !CReplayMgr::GetInstance().m_options[CReplayMgr::kChattingOption]) return 0;
  switch (message.id) {
    case UM_ADDCHATLINE:
      AddLine(ChatTabLine(message));
      break;
    case UM_ADDCHATLINE2:
      UIWindowMgr::GetInstance().Tell(kWndSubChatHisLower, UM_ADDCHATLINE, message.a, message.b, message.c, message.d);
      break;
    case UM_ENTER:
      OnEnter(message);
      break;
    case UM_CHATTEXT:
      m_input->SetText(TextFromMsgArg(message.a));
      break;
    case UM_CHATRAISE:
      if (m_state == 0) SetSizeState(1);
      break;
    case UM_CHATNEXTSIZE:
      TakeNextSize();
      break;
    case UM_KEYPAGEUP:
    case UM_KEYPAGEDOWN:
      GetHistory(m_tabs->m_curTab).SendMsg(this, message.id == UM_KEYPAGEUP ? UM_PAGEUP : UM_PAGEDOWN);
      break;
    case UM_COMBOBOX_SELECTED:
      if (message.sender) {
        ChooseWhisperName(message.a);
      } else {
        ShowWhisperName(message.a);
      }
      break;
    case UM_RESIZE:
      SetHeight(static_cast<int>(std::min<MsgArg>(message.c, std::max(m_y + m_h, m_h))));
      break;
    case UM_SETINFO:
      OpenCompanions();
      break;
    case UM_TABCHANGED:
      ShowCurrentTab();
      break;
    case UM_TABDRAG:
      m_isTabDragged = true;
      break;
    case UM_PAINTBACK:
      if (message.sender == m_tabs && message.a) {  // the tab's new name
        GetCurrentTab().tabName = TextFromMsgArg(message.a);
        ListTabs(m_tabs->m_curTab);
        SaveChatTabs();
      } else if (message.sender) {
        ClearBehind(*this, *message.sender);
      }
      break;
    default:
      return UIChatWnd::OnMessage(message);
  }
  return 0;
}

void UINewChatWnd::OnCommand(const Command& command) {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  switch (command.id) {
    case kCmdLineDblClk:
      if (command.sender) windows.AddWhisperName(TextFromMsgArg(command.value));
      break;
    case kBtnAddTab:
      AddNewTab();
      break;
    case kBtnRemoveTab:
      RemoveCurrentTab();
      break;
    case kBtnFilter:
      if (!windows.DeleteWindow(kWndBattleMsgOption)) windows.MakeWindow(kWndBattleMsgOption);
      break;
    case kBtnSecondHistory:
      ToggleSecondHistory();
      break;
    case kBtnNames:
      OpenNameList();
      break;
    case kBtnChatMode:
      if (windows.m_bCanSetChatMode) ChooseNextHearers();
      LayOutInputLine();
      break;
    default:
      break;
  }
}

void UINewChatWnd::AddLine(const ChatTabLine& line) {
  for (const auto& [index, tab] : GetDockedTabs()) {
    if (line.IsFor(tab)) line.AddTo(GetHistory(index));
  }
  for (const auto& [index, window] : UIWindowMgr::GetInstance().m_subChatWnds) {
    static_cast<UISubChatHisWnd*>(window)->AddLine(line);
  }
}

void UINewChatWnd::SaveChatLog() {
  for (const auto& [index, tab] : GetDockedTabs()) SaveLog(GetHistory(index), "Chat", tab.tabName);
  for (const auto& [index, window] : UIWindowMgr::GetInstance().m_subChatWnds) {
    const auto* alone = static_cast<UISubChatHisWnd*>(window);
    SaveLog(alone->GetHistory(), "Chat", alone->GetTitle());
  }
}

// ---- The input line ----

UIEditCtrl* UINewChatWnd::GetInputEdit() const { return m_input; }
UIEditCtrl* UINewChatWnd::GetWhisperNameBox() const { return m_nameBox; }

void UINewChatWnd::ToggleInputLine() {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  windows.m_chatInputShown = !windows.m_chatInputShown;
  LayOutInputLine();
  if (!windows.m_chatInputShown) return;
  if (!m_show) windows.ShowWindow(kWndNewChat, 1);
  windows.SetFocusEdit(m_input);
}

// A line that is put away forgets its text: the key that opens it again would send that.
void UINewChatWnd::LayOutInputLine() {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  if (m_state == 0) SetSizeState(1);
  if (!windows.m_inputLineToggle) windows.m_chatInputShown = 1;
  const bool isShown = windows.m_chatInputShown;
  if (!isShown) {
    if (windows.IsChatInputFocused()) windows.SetFocusEdit(nullptr);
    m_input->SetText("");
  }
  for (UIEditCtrl* edit : {GetWhisperNameBox(), GetInputEdit()}) {
    edit->SetShow(isShown);
    edit->m_disabled = !isShown;
  }
  m_namesButton->SetShow(isShown);
  for (int mode = 0; UIBitmapButton * button : m_modeButtons) {
    button->SetShow(mode++ == CClientContext::GetInstance().GetHearers() && isShown);
    button->SetDisable(!windows.m_bCanSetChatMode);
  }
  Invalidate();
}

void UINewChatWnd::OnEnter(const Message& message) {
  constexpr MsgArg kEscaped = 1;
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  if (message.b == kEscaped) return windows.SetFocusEdit(nullptr);
  if (message.sender == m_nameBox) windows.SetFocusEdit(m_input);
  if (message.sender == m_nameBox || message.sender == m_input) return SendLine();
  if (windows.GetFocusEdit() || windows.m_inputLineToggle) return;  // the hot key opens the line then
  if (!m_show) windows.ShowWindow(kWndNewChat, 1);
  windows.SetFocusEdit(m_input);
}

// A command may end the game, and this window with it.
void UINewChatWnd::SendLine() {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  const std::string line = m_input->GetText(), name = m_nameBox->GetText();
  if (line.empty()) return;
  m_input->StoreHistory();
  if (CClientContext::GetInstance().TryChatEmotion(line)) return;
  if (name.empty() || line.starts_with('/')) return RunChatCommand(ReadChatLine(line));
  windows.AddWhisperNameIfNew(name);
  windows.m_chatText = line;
  AskMode(MM_WHISPER, ToMsgArg(name.c_str()));
}

// The last entry stands for no name. Until the player chooses another one, the name stays as it is.
void UINewChatWnd::OpenNameList() {
  constexpr int kRow = 16, kMostRows = 8;
  const std::string name = m_nameBox->GetText();
  if (!name.empty()) UIWindowMgr::GetInstance().AddWhisperNameIfNew(name);
  m_offeredNames = std::ssize(m_whisperNames);
  std::vector<std::string> entries = m_whisperNames;
  entries.emplace_back(HomeText("(모두에게)", "(To all)"));
  const int height = kRow * std::min(static_cast<int>(entries.size()), kMostRows);
  const int y = m_y + m_nameBox->m_y >= height ? m_nameBox->m_y - height : m_h;
  OpenDropList(entries, m_nameBox->m_x, y, m_nameBox->m_w + m_namesButton->m_w, height);
  const auto current = std::ranges::find(m_whisperNames, name) - m_whisperNames.begin();
  UIWindowMgr::GetInstance().Tell(kWndComboBox, UM_SETCURSEL, current);
}

// Others may have whispered since the list was opened.
void UINewChatWnd::ChooseWhisperName(MsgArg entry) {
  if (entry >= 0) ShowWhisperName(entry < m_offeredNames ? entry : std::ssize(m_whisperNames));
}

void UINewChatWnd::ShowWhisperName(MsgArg index) {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  const bool isName = index >= 0 && index < std::ssize(m_whisperNames);
  m_whisperNameIndex = isName ? static_cast<std::size_t>(index) : m_whisperNames.size();
  m_nameBox->SetText(isName ? m_whisperNames[m_whisperNameIndex] : "");
  if (m_show && m_input->m_show && !m_input->IsFocused()) windows.SetFocusEdit(m_input);
}

// ---- Tabs ----

SubChatWndInfo& UINewChatWnd::GetCurrentTab() const { return GetDockedTabs()[m_tabs->m_curTab]; }

UIChatHisBox& UINewChatWnd::MakeHistory() {
  auto* history =
      MakeList<UIChatHisBox>(*this, 2, kChatTabRowHeight, m_w - 2, m_h - kChatTabRowHeight - kInputLineHeight);
  return *m_histories.emplace_back(Pinned(history, kLengthens));
}

UIChatHisBox& UINewChatWnd::AppendTab(const SubChatWndInfo& tab) {
  const int index = static_cast<int>(m_histories.size());
  GetDockedTabs()[index] = tab;
  UIChatHisBox& history = MakeHistory();
  ListTabs(index);
  return history;
}

void UINewChatWnd::AddNewTab() {
  constexpr std::size_t kMostTabs = 10;
  const std::size_t count = m_histories.size() + CClientContext::GetInstance().m_subChatWndOff.size();
  if (count >= kMostTabs) return;
  AppendTab(MakeTabForAll(FormatToString(HomeText("탭 %d", "Tab %d"), count + 1)));
  SaveChatTabs();
}

void UINewChatWnd::TakeTabBack(int index, const UIChatHisBox& lines) {
  const auto tab = CClientContext::GetInstance().m_subChatWndOff.extract(index);
  if (!tab) return;
  AppendTab(tab.mapped()).CopyLinesFrom(lines);
  SaveChatTabs();
}

void UINewChatWnd::RemoveCurrentTab() {
  const int index = m_tabs->m_curTab, last = static_cast<int>(m_histories.size()) - 1;
  if (last == 0) return;
  for (int i = index; i < last; ++i) GetDockedTabs()[i] = GetDockedTabs()[i + 1];
  GetDockedTabs().erase(last);
  RemoveChild(m_histories[index]);
  m_histories.erase(m_histories.begin() + index);
  ListTabs(std::max(index - 1, 0));
  SaveChatTabs();
}

void UINewChatWnd::OnGlobalMouseMove(int x, int y) {
  if (UIWindowMgr::GetInstance().GetCapture() != m_tabs) m_isTabDragged = false;
  if (m_isTabDragged && !Rect{m_x, m_y, m_x + m_w, m_y + m_h}.Contains(x, y)) DetachCurrentTab({x, y});
}

// The mouse goes on to drag the tab's new window.
void UINewChatWnd::DetachCurrentTab(Point mouse) {
  constexpr Point kGrip{20, 8};
  CClientContext& context = CClientContext::GetInstance();
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  if (!context.m_canDragChatWnd || m_histories.size() == 1) return;
  int index = 0;
  while (context.m_subChatWndOff.contains(index)) ++index;
  const SubChatWndInfo& tab = context.m_subChatWndOff[index] = GetCurrentTab();
  auto* window = static_cast<UISubChatHisWnd*>(
      windows.MakeSubChatHisWnd(index, mouse.x - kGrip.x, mouse.y - kGrip.y, tab.width, tab.height));
  window->GetHistory().CopyLinesFrom(GetHistory(m_tabs->m_curTab));
  RemoveCurrentTab();
  window->OnLBtnDown(mouse.x - window->m_x, mouse.y - window->m_y);
}

// Names are cut when together they would reach the buttons.
void UINewChatWnd::ListTabs(int chosen) {
  const auto list = [this](int room) {
    m_tabs->ClearTabs();
    for (const auto& [index, tab] : GetDockedTabs())
      m_tabs->AddTab(GetEllipsisText(tab.tabName, room - kChatTabPadding));
  };
  list(kChatTabsRoom);
  if (m_tabs->m_w > kChatTabsRoom) list(kChatTabsRoom / m_tabs->GetTabCount());
  m_tabs->m_curTab = chosen;
  ShowCurrentTab();
}

void UINewChatWnd::ShowCurrentTab() {
  for (int index = 0; UIChatHisBox * history : m_histories) history->SetShow(index++ == m_tabs->m_curTab);
  Invalidate();
  UIWindowMgr::GetInstance().Tell(kWndBattleMsgOption, UM_REFRESH);
}
