#include "windows/info/say_dialog_wnd.h"

#include <algorithm>
#include <string>

#include "app/modes/mode.h"
#include "base/clock.h"
#include "base/tagged_chunk.h"
#include "replay/replay_mgr.h"
#include "ui/controls/button.h"
#include "ui/text/text_viewer.h"

namespace {

constexpr int kNextWanted = 22, kEndWanted = 89;  // messages of the game mode
enum Tag : std::uint16_t { kState = 22500, kLine = 22503, kClearOnText = 22504 };
constexpr std::size_t kLongestLine = 259;

}  // namespace

WindowSpec UISayDialogWnd::GetSpec() {
  return {.id = kWndSayDialog,
          .make = New<UISayDialogWnd>,
          .size = {280, 180},
          .place =
              [](Size screen, Size) {
                return Point{200 + (screen.width - 640) / 2, 100 * screen.height / 480};
              },
          .info = kSayDialogInfo};
}

void UISayDialogWnd::OnCreate(int cx, int cy) {
  m_textViewer = new UITextViewer;
  m_textViewer->Create(10, 10, cx - 20, cy - 40, false);
  AddChild(m_textViewer);
}

void UISayDialogWnd::Resize(int cx, int cy) {
  UIFrameWnd::Resize(cx, cy);
  if (m_textViewer) m_textViewer->Resize(cx - 20, cy - 40);
}

void UISayDialogWnd::StoreInfo() {
  if (m_wndInfo) m_wndInfo->x = m_x, m_wndInfo->y = m_y, m_wndInfo->w = m_w, m_wndInfo->h = m_h;
}

MsgArg UISayDialogWnd::SendMsg(UIWindow* sender, int message, MsgArg val1, MsgArg val2, MsgArg val3, MsgArg val4) {
  switch (message) {
    case UM_COMMAND:
      Answer(val1, val2, val3, val4);
      return 0;
    case UM_ARROWUP:
    case UM_ARROWDOWN:
      return m_textViewer->SendMsg(sender, message, val1, val2, val3, val4);
    case UM_SHOWNEXT:
      ShowAnswer("btn_next", kNextWanted, kAnswer);
      break;
    case UM_SHOWCLOSE:
      ShowAnswer("btn_close", kEndWanted, kBtnClose);
      break;
    case UM_HIDEBUTTON:
      m_enterId = kNoControl;
      RemoveButton(kAnswer);
      break;
    case UM_SAY:
      Say(FromMsgArg<const char>(val1), val3);
      m_npcId = static_cast<std::uint32_t>(val2);
      return 0;
    case UM_SETINFO:
      m_wndInfo = FromMsgArg<WndInfo>(val1);
      if (!m_wndInfo->IsValid()) m_wndInfo->SetDefault();
      Move(m_wndInfo->x, m_wndInfo->y);
      return 0;
    case UM_CLEARTEXT:
      m_textViewer->ClearItems();
      return 0;
    case UM_SETOKMSG:
      m_modeMsg = static_cast<int>(val1);
      return 0;
    case UM_ADDBUTTON:
      AddButton(static_cast<int>(val1), FromMsgArg<const char>(val2));
      return 0;
    case UM_REMOVEBUTTON:
      RemoveButton(static_cast<int>(val1));
      return 0;
    case UM_SETWNDSTATE:
      Restore({FromMsgArg<const std::uint8_t>(val1), static_cast<std::size_t>(val2)});
      return 0;
    default:
      return UIFrameWnd::SendMsg(sender, message, val1, val2, val3, val4);
  }
  Invalidate();
  return 0;
}

void UISayDialogWnd::Say(const char* text, MsgArg lineLength) {
  if (!text) return;
  if (m_clearOnText) m_textViewer->ClearItems();
  m_clearOnText = false;
  m_textViewer->SendMsg(this, UM_ADDTEXT, ToMsgArg(text), lineLength, 1);
}

// ---- Buttons ----

void UISayDialogWnd::ShowAnswer(const char* picture, int modeMessage, int enterId) {
  m_enterId = enterId;
  m_modeMsg = modeMessage;
  AddButton(kAnswer, picture);
}

void UISayDialogWnd::AddButton(int id, std::string_view picture) {
  constexpr int kGap = 4, kBottom = 24;
  UIBitmapButton* button = MakeBitmapButton(*this, "유저인터페이스\\" + std::string(picture), id, 0, m_h - kBottom);
  int x = m_w - kGap - button->m_w;
  for (const UIBitmapButton* other : m_buttons) x -= other->m_w + kGap;
  button->Move(x, button->m_y);
  m_buttons.push_back(button);
}

void UISayDialogWnd::RemoveButton(int id) {
  const auto button = std::ranges::find(m_buttons, id, &UIBitmapButton::m_id);
  if (button == m_buttons.end()) return;
  RemoveChild(*button);
  m_buttons.erase(button);
}

// The mode may close the window in answer, so it's told last.
void UISayDialogWnd::Answer(MsgArg id, MsgArg val2, MsgArg val3, MsgArg val4) {
  RecordUIAction(static_cast<int>(id), static_cast<int>(val2), static_cast<int>(val3), m_modeMsg);
  if (g_isReplayPlayback) m_modeMsg = static_cast<int>(val4);
  if (id == kNoControl) return;
  if (id == kAnswer) {
    if (ElapsedMs(g_lastAnswerTime) < kAnswerInterval) return;
    g_lastAnswerTime = NowMs();
    m_clearOnText = true;
    SendMsg(this, UM_HIDEBUTTON);
  }
  if (CMode* mode = CModeController::GetInstance().GetMode()) mode->SendMsg(m_modeMsg, m_npcId, id);
}

// ---- Replays ----

Bytes UISayDialogWnd::GetWndState() {
  Bytes state = MakeTaggedChunk(kState);
  const auto add = [&](const Bytes& chunk) { state.insert(state.end(), chunk.begin(), chunk.end()); };
  for (const std::string& line : m_textViewer->m_items) add(MakeTaggedChunk(kLine, line.data(), line.size()));
  add(MakeTaggedValue(kClearOnText, std::int32_t{m_clearOnText}));
  add(MakeTaggedChunk(kState + 1));
  return state;
}

void UISayDialogWnd::Restore(ByteSpan state) {
  ChunkReader reader(state, kState);
  while (const auto chunk = reader.Next()) {
    if (chunk->tag == kLine) {
      const std::string line = chunk->Reader().Text(std::min(chunk->data.size(), kLongestLine));
      SendMsg(this, UM_SAY, ToMsgArg(line.c_str()));
    }
    if (chunk->tag == kClearOnText) m_clearOnText = chunk->Reader().I32() != 0;
  }
}
