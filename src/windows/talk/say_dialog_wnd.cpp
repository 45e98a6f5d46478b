#include <algorithm>
#include <cstdint>
#include <vector>

#include "app/modes/mode_messages.h"
#include "app/playback.h"
#include "base/tagged_chunk.h"
#include "ui/ask_mode.h"
#include "ui/frame_window.h"
#include "ui/make_controls.h"
#include "ui/text/text_viewer.h"
#include "ui/window_spec.h"
#include "windows/talk/answering.h"
#include "windows/talk/windows.h"

namespace {

// Somebody speaks; in the login screens it holds the licence. The mode is told which button was pressed.
class UISayDialogWnd : public UIFrameWnd {
  enum Tag : std::uint16_t { kState = 22500, kLine = 22503, kClearOnText = 22504 };

  void OnCreate(int cx, int cy) override {
    m_textViewer = Pinned(MakeList<UITextViewer>(*this, 10, 10, cx - 20, cy - 40), kWidens | kLengthens);
  }

  void OnDraw() override { DrawSysBox(); }

  // The licence is too large for the record, so its place isn't kept for conversations.
  void OnStoreLayout(WndInfo& info) override {
    info.w = m_w;
    info.h = m_h;
  }

  MsgArg OnMessage(const Message& message) override {
    switch (message.id) {
      case UM_ARROWUP:
      case UM_ARROWDOWN:
        return PassTo(m_textViewer, message);
      case UM_SAY:
        if (message.a) Say(FromMsgArg<const char>(message.a), message.c);
        m_npcId = static_cast<std::uint32_t>(message.b);
        break;
      case UM_CLEAR:
        m_textViewer->ClearItems();
        break;
      case UM_SHOWNEXT:
        ShowAnswer("btn_next", MM_NPC_NEXT, kBtnNext);
        break;
      case UM_SHOWCLOSE:
        ShowAnswer("btn_close", MM_NPC_END, kBtnClose);
        break;
      case UM_HIDEBUTTON:
        m_enterId = kNoControl;
        RemoveButton(kBtnNext);
        break;
      case UM_SETOKMSG:
        m_modeMsg = static_cast<int>(message.a);
        break;
      case UM_ADDBUTTON:
        AddButton(static_cast<int>(message.a), TextFromMsgArg(message.b));
        break;
      case UM_REMOVEBUTTON:
        RemoveButton(static_cast<int>(message.a));
        break;
      default:
        return UIFrameWnd::OnMessage(message);
    }
    Invalidate();
    return 0;
  }

  // The mode may close the window in answer, so it's told last.
  void OnCommand(const Command& command) override {
    RecordCommand({command.sender, command.id, command.value, command.c, m_modeMsg});
    if (g_isReplayPlayback) {
      if (command.d != MM_NPC_NEXT && command.d != MM_NPC_END) return;  // a file may name any message
      m_modeMsg = static_cast<int>(command.d);
    }
    if (command.id == kNoControl) return;
    if (command.id == kBtnNext) {
      if (!MayAnswerNow()) return;
      m_clearOnText = true;
      SendMsg(this, UM_HIDEBUTTON);
    }
    AskMode(m_modeMsg, m_npcId, command.id);
  }

  // Beside a menu it has no button, and the menu tells the speaker.
  void Undo() override {
    if (m_enterId != kNoControl) AskMode(MM_NPC_END, m_npcId);
  }

  Bytes GetWndState() override {
    ChunkWriter state(kState);
    for (const std::string& line : m_textViewer->m_items) state.Text(kLine, line);
    return state.I32(kClearOnText, m_clearOnText).Take();
  }

  void RestoreWndState(ByteSpan state) override {
    for (ChunkReader reader(state, kState); const auto chunk = reader.Next();) {
      if (chunk->tag == kLine) Say(chunk->Text().c_str(), 0);
      if (chunk->tag == kClearOnText) m_clearOnText = chunk->Reader().I32() != 0;
    }
  }

  void Say(const char* text, MsgArg lineLength) {
    if (m_clearOnText) m_textViewer->ClearItems();
    m_clearOnText = false;
    m_textViewer->SendMsg(this, UM_ADDTEXT, ToMsgArg(text), lineLength, 1);
  }

  void ShowAnswer(std::string_view picture, int modeMessage, int enterId) {
    m_enterId = enterId;
    m_modeMsg = modeMessage;
    AddButton(kBtnNext, picture);
  }

  void AddButton(int id, std::string_view picture) {
    constexpr int kGap = 4;
    UIBitmapButton* button = MakeButton(*this, picture, id, 0, m_h - 24);
    int x = m_w - kGap - button->m_w;
    for (const UIBitmapButton* other : m_buttons) x -= other->m_w + kGap;
    button->Move(x, button->m_y);
    m_buttons.push_back(button);
  }

  void RemoveButton(int id) {
    const auto button = std::ranges::find(m_buttons, id, &UIBitmapButton::m_id);
    if (button == m_buttons.end()) return;
    RemoveChild(*button);
    m_buttons.erase(button);
  }

  UITextViewer* m_textViewer = nullptr;
  std::vector<UIBitmapButton*> m_buttons;  // from the right
  int m_modeMsg = 0;
  std::uint32_t m_npcId = 0;
  bool m_clearOnText = false;  // the next text begins anew
};

}  // namespace

void AddSayDialogWnd() {
  AddWindowSpec({.id = kWndSayDialog,
                 .make = New<UISayDialogWnd>,
                 .size = {280, 180},
                 .place = PlaceScaled(200, 100),
                 .info = kSayDialogInfo});
}
