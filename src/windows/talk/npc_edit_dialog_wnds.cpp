#include <cstdint>
#include <string>
#include <string_view>

#include "app/client_info.h"
#include "app/home_text.h"
#include "app/messages.h"
#include "app/modes/mode_messages.h"
#include "app/playback.h"
#include "base/code_page.h"
#include "data/tables/word_filter.h"
#include "game/notices.h"
#include "replay/replay_mgr.h"
#include "ui/ask_mode.h"
#include "ui/edits/edit_ctrl.h"
#include "ui/frame_window.h"
#include "ui/window_mgr.h"
#include "windows/talk/answering.h"
#include "windows/talk/windows.h"

namespace {

// As players write numbers: blanks and commas may part the digits, and an input method makes all signs wide.
std::string TidyNumber(std::string_view typed) {
  constexpr std::string_view kWide = "\xEF\xBC";
  constexpr int kWideToPlain = 0x60;
  std::string text = ToUtf8(typed);
  for (std::size_t at = 0; (at = text.find(kWide, at)) != text.npos; ++at) {
    text.replace(at, 3, 1, static_cast<char>(text[at + 2] - kWideToPlain));
  }
  std::erase_if(text, [](char c) { return c == ' ' || c == ','; });
  return text;
}

// Somebody asks for a number.
class UINpcEditDialogWnd : public UIFrameWnd {
 protected:
  void OnCreate(int /*cx*/, int /*cy*/) override { MakeLine(12, "0"); }

  void OnDraw() override {
    constexpr int kTypeNumber = 928;
    DrawSysBox();
    TextOut(15, 6,
            g_serviceType == kServiceBrazil    ? "Insira o Numero"
            : g_serviceType == kServiceVietnam ? GetMsgString(kTypeNumber)
                                               : "Input number ");
  }

  MsgArg OnMessage(const Message& message) override {
    if (message.id == UM_SETNAID) m_npcId = static_cast<std::uint32_t>(message.a);
    return UIFrameWnd::OnMessage(message);
  }

  void OnCommand(const Command& command) override {
    RecordCommand(command);
    const std::string text = TidyNumber(m_edit->GetText());
    if (command.id != kBtnOk || text.empty()) return;
    // Of "1.000" only the 1 would go.
    constexpr std::string_view kDigits = "0123456789";
    const std::size_t end = text.find_first_not_of(kDigits);
    if (text.find_first_of(kDigits, end) != text.npos && !g_isReplayPlayback) {
      return ChatRaised(HomeText("숫자만 적어 주세요.", "Please write digits only."), kChatRed);
    }
    AskMode(MM_NPC_NUMBER_ANSWER, m_npcId, ReadLeadingNumber(text));
    Close();
  }

  void MakeLine(int maxBytes, std::string_view text) {
    m_edit = MakeAnswerLine(*this, maxBytes);
    m_edit->SetText(text);
    UIWindowMgr::GetInstance().SetFocusEdit(m_edit);
  }

  UIEditCtrl* m_edit = nullptr;
  std::uint32_t m_npcId = UINT32_MAX;
};

// Somebody asks for words.
class UINpcTextEditDialogWnd : public UINpcEditDialogWnd {
  static constexpr int kBadWord = 14;  // text

  void OnCreate(int /*cx*/, int /*cy*/) override { MakeLine(70, ""); }
  void OnDraw() override { DrawSysBox(); }

  void OnCommand(const Command& command) override {
    RecordCommand(command);
    // A recording may lack what was typed, and an empty line would never close.
    if (CReplayMgr::GetInstance().GetState() == CReplayMgr::kPlaying) m_edit->SetText(HomeText("임시", "..."));
    const std::string text = m_edit->GetText();
    if (command.id != kBtnOk || text.empty()) return;
    if (!CWordFilter::GetInstance().IsAllowedText(text)) {
      m_edit->SetTextColor(255, 0, 0);
      m_edit->Invalidate();
      return Chat(GetMsgString(kBadWord), kChatRed);
    }
    AskMode(MM_NPC_TEXT_ANSWER, m_npcId, ToMsgArg(text.c_str()));
    Close();
  }
};

}  // namespace

void AddNpcEditDialogWnds() {
  AddWindowSpec({.id = kWndNpcEditDialog, .make = New<UINpcEditDialogWnd>, .size = {176, 46}, .place = PlaceLowDialog});
  AddWindowSpec(
      {.id = kWndNpcTextEditDialog, .make = New<UINpcTextEditDialogWnd>, .size = {346, 46}, .place = PlaceLowDialog});
}
