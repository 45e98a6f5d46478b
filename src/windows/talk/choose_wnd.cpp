#include <cctype>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "app/messages.h"
#include "app/modes/mode_messages.h"
#include "base/debug_trace.h"
#include "base/tagged_chunk.h"
#include "data/items/item_info.h"
#include "ui/ask_mode.h"
#include "ui/frame_window.h"
#include "ui/lists/list_box.h"
#include "ui/window_mgr.h"
#include "windows/talk/answering.h"
#include "windows/talk/windows.h"

namespace {

// The menu of a conversation. The answer counts the entries as the server sent them, also those that aren't shown.
class UIChooseWnd : public UIFrameWnd {
  static constexpr int kNotEquipped = 666;  // text
  static constexpr int kCancelled = -1;
  enum Tag : std::uint16_t { kState = 21900, kRow = 21903 };

  void OnCreate(int /*cx*/, int /*cy*/) override { m_listBox = MakeAnswerList(*this); }
  void OnDraw() override { DrawSysBox(); }

  MsgArg OnMessage(const Message& message) override {
    switch (message.id) {
      case UM_ARROWUP:
      case UM_ARROWDOWN:
        return PassTo(m_listBox, message);
      case UM_ADDCHOICE:
        if (message.a) AddChoice(TextFromMsgArg(message.a));
        return 0;
      case UM_CLEAR:
        m_listBox->ClearItems();
        m_listBox->m_curSel = 0;
        m_rowIndex.clear();
        m_itemCount = -1;
        Invalidate();
        return 0;
      case UM_SETNAID: {
        static int count = 0;
        DebugTrace("UM_SETNAID %d\n", count++);
        m_npcId = static_cast<std::uint32_t>(message.a);
        return 0;
      }
      default:
        return UIFrameWnd::OnMessage(message);
    }
  }

  void OnCommand(const Command& command) override {
    RecordCommand(command);
    if (command.id == kBtnCancel) return Close();
    if (command.id != kBtnOk || !MayAnswerNow()) return;
    if (m_rowIndex.empty()) return Close();
    const auto row = static_cast<std::size_t>(m_listBox->m_curSel);
    if (row >= m_rowIndex.size()) return;
    m_isAnswered = true;
    AskMode(MM_NPC_MENU_ANSWER, m_rowIndex[row] + 1, m_npcId);
    Close();
  }

  Bytes GetWndState() override {
    ChunkWriter state(kState);
    for (const std::string& row : m_listBox->m_items) state.Text(kRow, row);
    return state.Take();
  }

  void RestoreWndState(ByteSpan state) override {
    ChunkReader reader(state, kState);
    if (!reader.IsSection()) return;
    while (const auto chunk = reader.Next()) {
      if (chunk->tag == kRow) AddChoice(chunk->Text());
    }
    UIWindowMgr::GetInstance().Tell(kWndSayDialog, UM_HIDEBUTTON);
  }

  void Undo() override {
    AskMode(MM_NPC_MENU_ANSWER, kCancelled, m_npcId);
    AskMode(MM_CLOSE_NPC_WINDOWS);
  }

  void AddChoice(std::string_view text) {
    ++m_itemCount;
    const std::string_view hidingMark = GetMsgString(kNotEquipped);
    if (!hidingMark.empty() && text.find(hidingMark) != text.npos) return;
    m_listBox->AddItem(GetRowText(text));
    m_rowIndex.push_back(m_itemCount);
    Invalidate();
  }

  // The server may leave an item's name to the client, which knows it in the player's language.
  static std::string GetRowText(std::string_view text) {
    constexpr std::string_view kItemMark = "^nItemID^";
    const std::string id(text.starts_with(kItemMark) ? text.substr(kItemMark.size()) : "");
    if (!std::isdigit(static_cast<unsigned char>(id[0]))) return std::string(text);
    ITEM_INFO item;
    item.SetItemId(ReadLeadingNumber(id));
    item.m_isIdentified = 1;
    return item.GetItemId() != 0 ? item.GetBaseName() : "";
  }

  UIListBox* m_listBox = nullptr;
  int m_itemCount = -1;
  std::vector<int> m_rowIndex;
  std::uint32_t m_npcId = 0;
};

}  // namespace

void AddChooseWnd() {
  AddWindowSpec({.id = kWndChoose, .make = New<UIChooseWnd>, .place = PlaceScaled(200, 300), .info = kChooseInfo});
}
