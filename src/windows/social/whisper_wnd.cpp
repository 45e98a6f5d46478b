#include "windows/social/whisper_wnd.h"

#include <string_view>
#include <vector>

#include "app/client_info.h"
#include "app/messages.h"
#include "app/modes/mode_messages.h"
#include "base/chat_colors.h"
#include "data/client_context.h"
#include "game/chat/chat_command.h"
#include "game/chat/chat_line.h"
#include "game/game_mode.h"
#include "render/screen_draw.h"
#include "ui/ask_mode.h"
#include "ui/edits/chat_edit_ctrl.h"
#include "ui/text/chat_his_box2.h"
#include "ui/text/save_log.h"
#include "ui/window_mgr.h"
#include "windows/info/menu_wnd.h"
#include "windows/social/conversation_wnd.h"
#include "windows/social/windows.h"

namespace {

// What the player and one other have whispered. It has no id: the window manager knows it by the partner's name.
class UIWhisperWnd : public ConversationWnd {
 public:
  UIWhisperWnd(std::string_view partnerName, std::string_view title) : m_partnerName(partnerName), m_title(title) {}

 private:
  void OnCreate(int cx, int /*cy*/) override {
    MakeConversation(cx - 2);
    UIWindowMgr::GetInstance().OfferFocus(m_inputEdit);
    m_inputEdit->SetBackColor(255, 0, 255);
    m_inputEdit->SetTextColor(255, 255, 255);
    m_historyBox->m_fillG = 0;
    m_historyBox->m_pins = kWidens | kLengthens;
  }

  void Resize(int cx, int cy) override {
    const bool isRewrapped = cx != m_w;
    ConversationWnd::Resize(cx, cy);
    if (isRewrapped) m_historyBox->Rewrap();
  }

  bool HasTransBox(TransBox& /*box*/) override { return true; }

  void DrawTransBox() override {
    DrawScreenBox(m_x + 1, m_y + 1, m_w - 2, m_h, Argb(0x66000000));
    DrawScreenBox(m_x + 1, m_y + 1, m_w - 2, kTitleBarHeight, Argb(0x449EB6E4));
  }

  void OnDraw() override {
    constexpr ColorRef kLine(0xC0C0C0);
    ClearDC(ToColorRef(kColorKey));
    DrawBoxOutline(0, 0, m_w, m_h, kLine);
    DrawBox(1, m_h - 20, m_w - 2, 1, kLine);
    TextOut(10, 3, GetEllipsisText("With  " + m_title, m_w - 26), 0, 0, 12, ColorRef(0xFFFFFF));
  }

  void OnRBtnUp(int /*x*/, int /*y*/) override { SendMsg(this, UM_RIGHTCLICK); }

  MsgArg OnMessage(const Message& message) override {
    switch (message.id) {
      case UM_ADDCHATLINE:
        AddLine(TextFromMsgArg(message.a), message.b);
        return 0;
      case UM_SAVELOG:
        if (message.a == 0) SaveChatLog();
        return 0;
      case UM_RIGHTCLICK:
        OpenPartnerMenu();
        return 0;
      default:
        return ConversationWnd::OnMessage(message);
    }
  }

  void OnCommand(const Command& command) override {
    if (command.id == kBtnOk) SubmitLine();
    if (command.id == kBtnClose) Close();
  }

  void Undo() override {
    if (CGameMode* mode = GetGameMode()) mode->RecordWhisperForReplay(m_partnerName, "");
  }

  // The colours that come are meant for white paper.
  void AddLine(std::string_view text, MsgArg paperColor) {
    const ColorRef color(paperColor == kRoomOwnWordsColor ? kChatYellow : 0xE8DDB6);
    m_historyBox->AddText(text, color);
    m_historyBox->AddLine(text, color);
  }

  void SubmitLine() {
    const std::string line = m_inputEdit->GetText();
    m_inputEdit->StoreHistory();
    UIWindowMgr::GetInstance().SetFocusEdit(m_inputEdit);
    if (line.empty() || RefuseForeignLetters(line)) return;
    if (!m_partnerName.empty() && !line.starts_with('/')) return WhisperLine(m_partnerName, line);
    if (CClientContext::GetInstance().TryChatEmotion(line)) return;
    switch (const TypedCommand command = ReadChatLine(line); command.id) {
      case kCommandLeaveChatRoom:
        return Close();
      case kCommandSaveChat:
        return SaveChatLog();
      case kCommandReport:
        return SaveReportLog();
      default:
        return RunChatCommand(command);
    }
  }

  // A menu can't answer a window without an id. It tells the mode, which knows the same two entries.
  void OpenPartnerMenu() {
    constexpr int kSaveToFile = 312;
    std::vector<std::string> entries{GetMsgString(kSaveToFile)};
    if (!IsFriendName(m_partnerName) && g_serverType != kServerGuild)
      entries.push_back(GetMsgString(kTextAddToFriends));
    AskMode(MM_SET_WHISPER_MENU, ToMsgArg(m_partnerName.c_str()));
    OpenMenu(entries);
    UIWindowMgr::GetInstance().Tell(kWndMenu, UM_SETOWNERID, UIMenuWnd::kModeIsOwner);
  }

  void SaveChatLog() override { SaveLog(*m_historyBox, "Whisper", m_partnerName); }

  std::string m_partnerName, m_title;
};

}  // namespace

void OpenWhisperWith(const std::string& name) {
  const CClientContext& context = CClientContext::GetInstance();
  const char* tag = context.IsFriend(name)       ? GetMsgString(kTextFriends)
                    : context.IsNameInList(name) ? "GuildMember"
                                                 : nullptr;
  UIWindowMgr::GetInstance().SendMsg(kOpenWhisper, ToMsgArg(name.c_str()), ToMsgArg(tag));
}

void AddWhisperWnd() {
  UIWindowMgr::GetInstance().m_makeWhisperWnd = [](std::string_view name, std::string_view title) {
    return new UIWhisperWnd(name, title);
  };
}
