// The server offers things with an icon, and the player picks one: to identify, to put a card into, to hatch, to make
// or to cast.
#include <algorithm>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "app/messages.h"
#include "app/modes/mode_messages.h"
#include "app/playback.h"
#include "base/tagged_chunk.h"
#include "data/client_context.h"
#include "data/items/item_info.h"
#include "data/skills/skill_info.h"
#include "game/game_mode.h"
#include "game/gone_items.h"
#include "net/packet.h"
#include "net/packet_names.h"
#include "ui/ask_mode.h"
#include "ui/frame_window.h"
#include "ui/interface_bitmap.h"
#include "ui/make_controls.h"
#include "ui/manager/skin_mgr.h"
#include "ui/window_mgr.h"
#include "windows/companions/pet_egg.h"
#include "windows/talk/windows.h"

namespace {

// ---- The answers. The detail is what the list was told beside its entries: a card's index, a kind of work ----

using Chosen = std::optional<int>;  // none: cancelled

void AnswerIdentify(Chosen index, int /*detail*/) { AskMode(MM_IDENTIFY_CHOICE, index.value_or(-1)); }

void AnswerComposition(Chosen index, int card) {
  AskMode(MM_CARD_TARGET_CHOICE, index.value_or(-1), index ? card : -1);
}

void AnswerEgg(Chosen index, int /*detail*/) {
  if (!index) return;
  HatchEgg(*index);
  AskMode(MM_PET_EGG_CHOICE, *index);
}

void AnswerRecipe(Chosen itemId, int kind) {
  constexpr int kArrows = 2;
  AskMode(kind == kArrows ? MM_ARROW_RECIPE_CHOICE : MM_CRAFT_CHOICE, itemId.value_or(-1), kind);
}

void AnswerSpell(Chosen skillId, int kind) {
  AskMode(kind == 0 ? MM_SPELL_CHOICE : MM_SPELL_CHOICE2, skillId.value_or(0), kind);
}

// ---- The lists ----

struct ChoiceList {
  enum Entries { kCarried, kRecipes, kSpells };  // chosen by index, by item id, by skill id
  static constexpr int kNone = -1;

  WindowId id;
  int title;  // text
  Entries entries;
  void (*answer)(Chosen chosen, int detail);
  int detailMessage;
  WndInfoId info;  // the lists that keep their place also take Enter
  std::uint16_t stateTag, packetId;
};

// clang-format off
constexpr ChoiceList kChoiceLists[] = {
    {kWndItemIdentify,    521,               ChoiceList::kCarried, AnswerIdentify,    ChoiceList::kNone, kItemIdentifyInfo,    22300, PACKET_ZC_IDENTIFY_CANDIDATES},
    {kWndItemComposition, 522,               ChoiceList::kCarried, AnswerComposition, UM_SETCARDINDEX,   kItemCompositionInfo, 22350, PACKET_ZC_CARD_TARGETS},
    {kWndPetEggList,      599,               ChoiceList::kCarried, AnswerEgg,         ChoiceList::kNone, kNoWndInfo,           22300, PACKET_ZC_IDENTIFY_CANDIDATES},
    {kWndMakingArrowList, ChoiceList::kNone, ChoiceList::kRecipes, AnswerRecipe,      UM_SETINFO,        kNoWndInfo,           22100, 0},
    {kWndSpellList,       697,               ChoiceList::kSpells,  AnswerSpell,       UM_SETLISTKIND,    kNoWndInfo,           22300, PACKET_ZC_IDENTIFY_CANDIDATES},
};
// clang-format on

class UIChoiceListWnd : public UIFrameWnd {
 public:
  explicit UIChoiceListWnd(const ChoiceList& list) : m_list(list) {}

 private:
  static constexpr int kTop = 34, kRowHeight = 32, kVisibleRows = 4;
  static constexpr int kDetailTag = 2, kEntriesTag = 3;  // after the list's own

  struct Entry {
    int value;
    ITEM_INFO item;  // empty for a spell
  };

  void OnCreate(int cx, int /*cy*/) override {
    m_scrollBar = MakeScrollBar(*this, cx - 15, kTop, kVisibleRows * kRowHeight);
    MakeOkCancel(*this);
    if (m_list.info != kNoWndInfo) m_enterId = kBtnOk;
    CountRows();
  }

  // ---- The picture ----

  void OnDraw() override {
    const int end = std::min(m_scrollBar->GetPos() + kVisibleRows, static_cast<int>(m_entries.size()));
    DrawBody(DrawTitleBar(m_list.entries == ChoiceList::kSpells, GetEllipsisText(GetTitle(), m_w - 24)));
    DrawButtonBar(2);
    for (int i = m_scrollBar->GetPos(), y = kTop; i < end; ++i, y += kRowHeight) {
      if (i == m_selected) DrawBox(5, y - 3, m_w - 24, 30, CSkinMgr::GetInstance().GetColorChip(6, 2));
      if (m_list.entries == ChoiceList::kSpells) {
        DrawSpell(y, m_entries[i].value);
      } else {
        DrawItem(y, m_entries[i].item);
      }
    }
  }

  std::string GetTitle() const {
    if (m_list.title == ChoiceList::kNone) return "LIST";
    const char* title = GetMsgString(m_list.title);
    return m_card.m_itemIndex == 0 ? title : FormatToString("%s (%s)", title, m_card.GetDisplayName());
  }

  void DrawItem(int y, const ITEM_INFO& item) {
    const int width = m_w - 70;
    DrawItemIcon(8, y, item, false);
    if (item.m_isDamaged || GetTextWidth(item.GetDisplayName()) < width) {
      DrawItemNameText(40, y, item);  // only a single line marks the damage
    } else {
      DrawItemNameText(40, y + 5, width, item);
    }
  }

  void DrawSpell(int y, int skillId) {
    DrawBitmap(8, y, GetInterfaceBitmap(CClientContext::GetItemBitmapPath(GetSkillIdName(skillId))), true);
    TextOut(40, y + 4, GetSkillName(skillId));
  }

  // ---- The mouse ----

  int HitTestEntry(int x, int y) const {
    if (x <= 3 || x > m_w - 14 || y < kTop || y >= kTop + kVisibleRows * kRowHeight) return -1;
    const int entry = m_scrollBar->GetPos() + (y - kTop) / kRowHeight;
    return entry < std::ssize(m_entries) ? entry : -1;
  }

  void Select(MsgArg entry) {
    m_selected = entry >= 0 && entry < std::ssize(m_entries) ? static_cast<int>(entry) : -1;
    Invalidate();
  }

  void OnLBtnDown(int x, int y) override {
    if (y < kTitleBarHeight) return UIFrameWnd::OnLBtnDown(x, y);
    if (!g_isReplayPlayback) Select(HitTestEntry(x, y));
  }

  void OnLBtnDblClk(int x, int y) override {
    if (g_isReplayPlayback) return;
    Select(HitTestEntry(x, y));
    SendMsg(this, UM_COMMAND, kBtnOk);
  }

  // ---- Messages ----

  MsgArg OnMessage(const Message& message) override {
    if (message.id == m_list.detailMessage) {
      m_detail = static_cast<int>(message.a);
      if (m_list.id == kWndItemComposition) m_card = GetOneOf(m_detail);
    } else if (message.id == UM_ADDITEM) {
      AddEntry(message);
    } else if (message.id == UM_CLEAR) {
      m_entries.clear();
      m_selected = -1;
    } else if (message.id != UM_REFRESH) {
      return UIFrameWnd::OnMessage(message);
    }
    CountRows();
    return 0;
  }

  static ITEM_INFO GetOneOf(int index) {
    ITEM_INFO item = CClientContext::GetInstance().GetItemByIndex(index);
    item.m_count = std::min(item.m_count, 1);
    return item;
  }

  void AddEntry(const Message& message) {
    switch (m_list.entries) {
      case ChoiceList::kCarried: {
        const int index = static_cast<int>(message.b);
        return m_entries.push_back({index, GetOneOf(index)});
      }
      case ChoiceList::kRecipes:
        return AddRecipe(*FromMsgArg<const std::uint16_t>(message.a));
      case ChoiceList::kSpells:
        return m_entries.push_back({static_cast<int>(message.a), {}});
    }
  }

  void AddRecipe(int itemId) {
    ITEM_INFO item;
    item.SetItemId(itemId);
    item.m_isIdentified = 1;
    m_entries.push_back({itemId, item});
  }

  void CountRows() {
    m_scrollBar->SetRows(static_cast<int>(m_entries.size()), kVisibleRows);
    Invalidate();
  }

  void OnCommand(const Command& command) override {
    RecordWithSelection(command);
    if (command.id != kBtnCancel && (command.id != kBtnOk || m_selected == -1)) return;
    const bool isChosen = command.id == kBtnOk && !IsSomethingGone(m_entries[m_selected].item);
    m_list.answer(isChosen ? Chosen(m_entries[m_selected].value) : std::nullopt, m_detail);
    Close();
  }

  bool IsSomethingGone(const ITEM_INFO& chosen) const {
    const ItemList& carried = CClientContext::GetInstance().m_invenItemList;
    if (m_list.entries != ChoiceList::kCarried) return false;
    return RefuseGoneItem(carried, chosen) || (m_card.m_itemIndex != 0 && RefuseGoneItem(carried, m_card));
  }

  // ---- Replays ----

  // Clicks on the entries aren't recorded, so a command carries what was selected.
  void RecordWithSelection(Command command) {
    MsgArg& selection = m_list.entries == ChoiceList::kRecipes ? command.d : command.c;
    if (g_isReplayPlayback) Select(selection);
    selection = m_selected;
    RecordCommand(command);
  }

  // What is carried is saved as the packet that offers it.
  Bytes GetWndState() override {
    ChunkWriter state(m_list.stateTag);
    if (m_list.entries == ChoiceList::kRecipes) {
      for (const Entry& entry : m_entries) state.I32(m_list.stateTag + kEntriesTag, entry.value);
      return state.U16(m_list.stateTag + kDetailTag, m_detail).Take();
    }
    ByteWriter offer;
    offer.U16(m_list.packetId).U16(4 + 2 * m_entries.size());
    for (const Entry& entry : m_entries) offer.U16(entry.item.m_itemIndex);
    return state.Span(m_list.stateTag + kEntriesTag, offer.Data()).Take();
  }

  void RestoreWndState(ByteSpan state) override {
    for (ChunkReader reader(state, m_list.stateTag); const auto chunk = reader.Next();) {
      const int tag = chunk->tag - m_list.stateTag;
      if (m_list.entries == ChoiceList::kRecipes) {
        if (tag == kEntriesTag) AddRecipe(chunk->Reader().U16());
        if (tag == kDetailTag) m_detail = chunk->Reader().U16();
      } else if (tag == kEntriesTag && m_list.info != kNoWndInfo) {
        const Packet offer(chunk->data);
        if (CGameMode* mode = GetGameMode(); mode && offer.Id() == m_list.packetId) mode->DispatchPacket(offer);
      }
    }
    CountRows();
  }

  const ChoiceList& m_list;
  std::vector<Entry> m_entries;
  int m_selected = -1;
  int m_detail = 0;
  ITEM_INFO m_card;  // that is to be put in
};

}  // namespace

void AddChoiceListWnds() {
  for (const ChoiceList& list : kChoiceLists) {
    WindowSpec spec{.id = list.id,
                    .make = [&list] { return new UIChoiceListWnd(list); },
                    .size = {200, 200},
                    .place = PlaceLowDialog,
                    .info = list.info};
    // Nobody empties the list of spells.
    if (list.entries == ChoiceList::kSpells) {
      spec.flags = WindowSpec::kAlwaysNew;
      spec.closeWhenMade = {list.id};
    }
    AddWindowSpec(spec);
  }
}
