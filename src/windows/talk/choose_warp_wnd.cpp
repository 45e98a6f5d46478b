#include <cstdint>
#include <string>
#include <vector>

#include "app/messages.h"
#include "app/modes/mode_messages.h"
#include "base/tagged_chunk.h"
#include "data/client_context.h"
#include "ui/ask_mode.h"
#include "ui/frame_window.h"
#include "ui/make_controls.h"
#include "ui/window_spec.h"
#include "windows/talk/answering.h"
#include "windows/talk/windows.h"

namespace {

// Where a skill can take the player.
class UIChooseWarpWnd : public UIFrameWnd {
  static constexpr int kAnywhere = 212, kCaption = 213, kNowhere = 218;  // texts
  static constexpr const char* kCancelled = "cancel";
  enum Tag : std::uint16_t { kState = 21950, kMap = 21953 };

  void OnCreate(int cx, int /*cy*/) override {
    MakeLabel(*this, GetMsgString(kCaption), 12, 9, cx - 30);
    m_listBox = MakeAnswerList(*this);
  }

  void OnDraw() override { DrawSysBox(); }

  MsgArg OnMessage(const Message& message) override {
    switch (message.id) {
      case UM_ARROWUP:
      case UM_ARROWDOWN:
        return PassTo(m_listBox, message);
      case UM_ADDCHOICE:
        if (message.a) AddMap(FromMsgArg<const char>(message.a));
        return 0;
      case UM_CLEAR:
        m_listBox->ClearItems();
        m_mapNames.clear();
        return 0;
      case UM_SETSKILLID:
        m_skillId = static_cast<int>(message.a);
        return 0;
      default:
        return UIFrameWnd::OnMessage(message);
    }
  }

  void OnCommand(const Command& command) override {
    RecordCommand(command);
    const auto row = static_cast<std::size_t>(m_listBox->m_curSel);
    if (command.id == kBtnOk && row < m_mapNames.size()) Answer(m_mapNames[row].c_str());
    if (command.id == kBtnCancel) Answer(kCancelled);
  }

  Bytes GetWndState() override {
    ChunkWriter state(kState);
    for (const std::string& map : m_mapNames) state.Text(kMap, map);
    return state.Take();
  }

  void RestoreWndState(ByteSpan state) override {
    for (ChunkReader reader(state, kState); const auto chunk = reader.Next();) {
      if (chunk->tag == kMap) AddMap(chunk->Text());
    }
  }

  void AddMap(const std::string& map) {
    const CClientContext& context = CClientContext::GetInstance();
    m_listBox->AddItem(map == "Random"     ? GetMsgString(kAnywhere)
                       : map == kCancelled ? GetMsgString(kNowhere)
                                           : context.GetMapDisplayName(context.GetRswName(map)));
    m_mapNames.push_back(map);
    Invalidate();
  }

  void Answer(const char* map) {
    AskMode(MM_WARP_CHOICE, ToMsgArg(map), m_skillId);
    Close();
  }

  UIListBox* m_listBox = nullptr;
  std::vector<std::string> m_mapNames;  // as the server knows them
  int m_skillId = 0;
};

}  // namespace

void AddChooseWarpWnd() {
  AddWindowSpec({.id = kWndChooseWarp, .make = New<UIChooseWarpWnd>, .place = PlaceScaled(200, 300)});
}
