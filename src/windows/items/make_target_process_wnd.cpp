#include <algorithm>
#include <array>

#include "app/home_text.h"
#include "app/modes/mode_messages.h"
#include "base/tagged_chunk.h"
#include "data/client_context.h"
#include "ui/make_controls.h"
#include "ui/window_spec.h"
#include "windows/items/item_base_wnd.h"
#include "windows/items/item_drops.h"
#include "windows/items/windows.h"

namespace {

// The item that is to be made, and up to three stones that go into it.
class UIMakeTargetProcessWnd : public UIFrameWnd {
 public:
  void OnCreate(int /*cx*/, int /*cy*/) override {
    MakeOkCancel(*this);
    m_enterId = kBtnOk;
  }

  void OnDraw() override {
    DrawBody(DrawTitleBar(true, HomeText("만들기", "Make")));
    DrawButtonBar();
    DrawItemIcon(12, 24, m_target, true);
    DrawItemNameText(44, 30, m_w - 66, m_target);
    TextOut(12, kSlotsY + 10, HomeText("함께 넣을 돌", "Stones to add"));
    for (int slot = 0; slot < kSlots; ++slot) {
      const Rect place = GetSlotRect(slot);
      DrawItemSlotBack(place.left, place.top);
      if (m_materials[slot].m_itemIndex != 0) DrawItemIcon(place.left + 4, place.top + 4, m_materials[slot], true);
    }
  }

  void DragAndDrop(int /*x*/, int /*y*/, DragInfo* drag) override {
    if (drag->kind == kDragInventory) AddMaterial(CClientContext::GetInstance().GetItemByIndex(drag->id));
    EndItemDrag();
  }

  void OnLBtnDblClk(int x, int y) override {
    for (int slot = 0; slot < kSlots; ++slot) {
      if (GetSlotRect(slot).Contains(x, y)) m_materials[slot] = {};
    }
    Invalidate();
  }

  Bytes GetWndState() override { return ChunkWriter(kState).I32(kItemTag, m_target.GetItemId()).Take(); }

 private:
  static constexpr int kSlots = 3, kSlotsY = 55;
  static constexpr std::uint16_t kState = 22000, kItemTag = 22002;

  static Rect GetSlotRect(int slot) { return {110 + 36 * slot, kSlotsY, 142 + 36 * slot, kSlotsY + 32}; }

  void SetTarget(int itemId) {
    m_target.SetItemId(itemId);
    m_target.m_isIdentified = 1;
    m_materials = {};
    Invalidate();
  }

  // A weapon takes only one element.
  void AddMaterial(const ITEM_INFO& item) {
    const auto slot = std::ranges::find(m_materials, 0, &ITEM_INFO::m_itemIndex);
    if (slot == m_materials.end() || !item.IsId994To997Or1000()) return;
    if (item.IsId994To997() && std::ranges::any_of(m_materials, &ITEM_INFO::IsId994To997)) return;
    if (std::ranges::count(m_materials, item.m_itemIndex, &ITEM_INFO::m_itemIndex) >= item.m_count) return;
    *slot = item;
    Invalidate();
  }

  void RestoreWndState(ByteSpan state) override {
    for (ChunkReader reader(state, kState); const auto chunk = reader.Next();) {
      if (chunk->tag == kItemTag) SetTarget(chunk->Reader().I32());
    }
  }

  MsgArg OnMessage(const Message& message) override {
    if (message.id == UM_ADDITEM) SetTarget(static_cast<int>(message.a));
    return UIFrameWnd::OnMessage(message);
  }

  void OnCommand(const Command& command) override {
    if (command.id != kBtnOk && command.id != kBtnCancel) return;
    RecordCommand(command);
    if (command.id == kBtnCancel) m_materials = {};
    AskServer(MM_MAKE_ITEM, command.id == kBtnOk ? m_target.GetItemId() : -1, ToMsgArg(m_materials.data()));
    Close();
  }

  ITEM_INFO m_target;
  std::array<ITEM_INFO, kSlots> m_materials;
};

}  // namespace

void AddMakeTargetProcessWnd() {
  AddWindowSpec({.id = kWndMakeTargetProcess, .make = New<UIMakeTargetProcessWnd>, .place = PlaceLowDialog});
}
