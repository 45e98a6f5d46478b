// The server's lists of what can be made, repaired or refined. Each waits for one answer.
#include <algorithm>
#include <array>
#include <vector>

#include "app/home_text.h"
#include "app/modes/mode_messages.h"
#include "app/playback.h"
#include "base/tagged_chunk.h"
#include "data/client_context.h"
#include "game/gone_items.h"
#include "ui/make_controls.h"
#include "ui/window_mgr.h"
#include "windows/items/item_base_wnd.h"
#include "windows/items/item_drops.h"
#include "windows/items/windows.h"

namespace {

class WorkListWnd : public UIItemBaseWnd {
 public:
  WorkListWnd(std::string_view title, std::uint16_t stateTag) : m_stateTag(stateTag) { m_title = title; }

  void OnCreate(int /*cx*/, int /*cy*/) override {
    MakeFooterButtons();
    ShowItems(m_rows, {.form = kRows});
  }

  Bytes GetWndState() override {
    ByteWriter entries;
    for (int row = 0; row < m_rows.Count(); ++row) WriteEntry(entries, row);
    return ChunkWriter(m_stateTag).Span(m_stateTag + 2, entries.Data()).Take();
  }

 protected:
  virtual void AddEntry(MsgArg first, MsgArg second) = 0;
  virtual void Answer(int row) = 0;  // -1: none of them
  virtual void WriteEntry(ByteWriter& out, int row) const = 0;
  virtual void ReadEntry(ByteReader& in) = 0;

  // What the player carries is shown with its refinement and cards. The list may be of another player's things.
  void AddRow(int itemId, int index = 0) {
    ITEM_INFO item = CClientContext::GetInstance().GetItemByIndex(index);
    if (item.GetItemId() != itemId) item = {};
    m_carried.resize(m_rows.Count());
    m_carried.push_back(item);
    if (item.m_itemIndex == 0) item.m_isIdentified = 1;
    item.SetItemId(itemId);
    item.m_itemIndex = m_rows.Count() + 1;
    item.m_count = 0;
    m_rows.Add(item);
    RefreshItems();
    if (m_rows.Count() == 1) Select(0);
  }

  ItemList m_rows;

 private:
  void RestoreWndState(ByteSpan state) override {
    m_rows.Clear();
    for (ChunkReader reader(state, m_stateTag); const auto chunk = reader.Next();) {
      for (ByteReader in = chunk->Reader(); chunk->tag == m_stateTag + 2 && in.Ok() && in.Left() > 0;) ReadEntry(in);
    }
  }

  void OnItemChosen(const ITEM_INFO& /*item*/, int /*number*/) override { SendMsg(this, UM_COMMAND, kBtnOk); }

  MsgArg OnMessage(const Message& message) override {
    if (message.id == UM_ADDITEM) AddEntry(message.a, message.b);
    if (message.id == UM_ARROWUP) Select(GetSelectedNumber() - 1);
    if (message.id == UM_ARROWDOWN) Select(GetSelectedNumber() + 1);
    if (message.id == UM_CLEAR) {
      m_rows.Clear();
      RefreshItems();
    }
    // The row goes with the command, so that a replay chooses the same.
    Message passed = message;
    if (message.id == UM_COMMAND && !g_isReplayPlayback) passed.b = GetSelectedNumber();
    return UIItemBaseWnd::OnMessage(passed);
  }

  void OnCommand(const Command& command) override {
    const bool isChosen = command.id == kBtnOk && command.value >= 0 && command.value < m_rows.Count();
    if (!isChosen && command.id != kBtnCancel) return;
    Answer(isChosen && !IsGone(command.value) ? static_cast<int>(command.value) : -1);
    Close();
  }

  bool IsGone(MsgArg row) const {
    const ITEM_INFO& item = m_carried[row];
    return item.m_itemIndex != 0 && RefuseGoneItem(CClientContext::GetInstance().m_invenItemList, item);
  }

  const std::uint16_t m_stateTag;
  std::vector<ITEM_INFO> m_carried;  // of each row; empty for another player's things
};

class UIMakeTargetListWnd : public WorkListWnd {
 public:
  UIMakeTargetListWnd() : WorkListWnd(HomeText("만들 물건", "What to make"), 22050) { m_enterId = kBtnOk; }

 private:
  void AddEntry(MsgArg itemId, MsgArg /*second*/) override { AddRow(static_cast<int>(itemId)); }
  void WriteEntry(ByteWriter& out, int row) const override { out.I32(m_rows.ByPos(row).GetItemId()); }
  void ReadEntry(ByteReader& in) override { AddRow(in.I32()); }

  void Answer(int row) override {
    UIWindowMgr& windows = UIWindowMgr::GetInstance();
    if (row < 0) return AskServer(MM_MAKE_ITEM, -1, ToMsgArg(std::array<ITEM_INFO, 3>().data()));
    windows.MakeWindow(kWndMakeTargetProcess);
    windows.Tell(kWndMakeTargetProcess, UM_ADDITEM, m_rows.ByPos(row).GetItemId());
  }
};

class UIItemRepairWnd : public WorkListWnd {
 public:
  UIItemRepairWnd() : WorkListWnd(HomeText("고칠 물건", "What to repair"), 22150) {}

 private:
  void Add(const RepairEntry& entry) {
    m_entries.resize(m_rows.Count());
    m_entries.push_back(entry);
    AddRow(static_cast<int>(entry.words[0] >> 16), static_cast<int>(entry.words[0] & 0xFFFF));
  }

  void AddEntry(MsgArg entry, MsgArg /*second*/) override { Add(*FromMsgArg<const RepairEntry>(entry)); }
  void ReadEntry(ByteReader& in) override { Add({{in.U32(), in.U32(), in.U32()}, in.U8()}); }
  void Answer(int row) override { AskServer(MM_REPAIR_ITEM, row < 0 ? -1 : ToMsgArg(&m_entries[row])); }

  void WriteEntry(ByteWriter& out, int row) const override {
    for (const std::uint32_t word : m_entries[row].words) out.U32(word);
    out.U8(m_entries[row].last);
  }

  std::vector<RepairEntry> m_entries;
};

class UIWeaponRefineWnd : public WorkListWnd {
 public:
  UIWeaponRefineWnd() : WorkListWnd(HomeText("제련할 무기", "What to refine"), 22200) {}

 private:
  void AddEntry(MsgArg itemId, MsgArg index) override {
    m_indexes.resize(m_rows.Count());
    m_indexes.push_back(static_cast<int>(index));
    AddRow(static_cast<int>(itemId), m_indexes.back());
  }

  void ReadEntry(ByteReader& in) override {
    const int itemId = in.I32();
    AddEntry(itemId, in.I32());
  }

  void WriteEntry(ByteWriter& out, int row) const override {
    out.I32(m_rows.ByPos(row).GetItemId()).I32(m_indexes[row]);
  }
  void Answer(int row) override { AskServer(MM_REFINE_WEAPON, row < 0 ? -1 : m_rows.ByPos(row).GetItemId()); }

  std::vector<int> m_indexes;
};

}  // namespace

void AddWorkListWnds() {
  constexpr Size kSize{200, 200};
  AddWindowSpec({.id = kWndMakeTargetList, .make = New<UIMakeTargetListWnd>, .size = kSize, .place = PlaceLowDialog});
  AddWindowSpec({.id = kWndItemRepair, .make = New<UIItemRepairWnd>, .size = kSize, .place = PlaceLowDialog});
  AddWindowSpec({.id = kWndWeaponRefine, .make = New<UIWeaponRefineWnd>, .size = kSize, .place = PlaceLowDialog});
}
