#include "windows/hud/slot_bar_wnd.h"

#include <algorithm>
#include <span>
#include <string>

#include "app/messages.h"
#include "app/playback.h"
#include "base/text.h"
#include "data/client_context.h"
#include "game/game_mode.h"
#include "render/dc/dc.h"
#include "render/screen_draw.h"
#include "replay/replay_mgr.h"
#include "ui/ask_mode.h"
#include "ui/controls/control_mouse.h"
#include "ui/interface_bitmap.h"
#include "ui/manager/skin_mgr.h"
#include "ui/window_mgr.h"
#include "windows/hud/cooltimer_mgr.h"
#include "windows/info/show_info.h"
#include "windows/items/use_item.h"

namespace {

constexpr int kBarColumns = CClientContext::kSlotsOfPage, kSlotPitch = 29, kSlotIconSide = 24, kSlotMargin = 5;

std::span<const SHORTCUT_SLOT> GetBarSlots(int bar) {
  const CClientContext& context = CClientContext::GetInstance();
  if (bar == kDragShortcut) return context.m_shortcutSlot;
  if (bar == kDragQuickSlot) return context.m_extraShortcutSlot;
  return {};
}

bool IsBarSlot(int bar, MsgArg slot) { return slot >= 0 && slot < std::ssize(GetBarSlots(bar)); }

// The server hears of it.
void FillBarSlot(int bar, int slot, SHORTCUT_SLOT thing) {
  CClientContext& context = CClientContext::GetInstance();
  if (!IsBarSlot(bar, slot) || GetBarSlots(bar)[slot] == thing) return;
  if (bar == kDragQuickSlot) return context.SetExtraShortcutSlot(thing.kind, thing.id, thing.count, slot);
  context.m_shortcutPage = static_cast<std::uint8_t>(slot / kBarColumns);
  context.SetShortcutSlot(thing.kind, thing.id, thing.count, slot);
}

// Of one that is used up only the id is left, and the index is 0.
ITEM_INFO GetSlotItem(const SHORTCUT_SLOT& thing) {
  const CClientContext& context = CClientContext::GetInstance();
  for (const bool onlyIdentified : {true, false}) {
    ITEM_INFO item = context.GetItemByIdText(std::to_string(thing.id), onlyIdentified);
    if (item.m_itemIndex != 0) return item;
  }
  ITEM_INFO gone;
  gone.SetItemId(static_cast<int>(thing.id));
  gone.m_isIdentified = 1;
  return gone;
}

// The record of a skill that the player doesn't have is not valid.
struct SlotSkill {
  explicit SlotSkill(const SHORTCUT_SLOT& thing)
      : id(static_cast<int>(thing.id)),
        record(CClientContext::GetInstance().GetSkillById(id)),
        level(thing.count != 0 ? std::min<int>(thing.count, record.m_level) : record.m_level) {}
  bool IsUsable() const { return record.m_isValid && level > 0; }
  std::string GetIdName() const { return record.m_isValid ? record.GetIdName() : GetSkillIdName(id); }

  int id;
  SKILL_INFO record;
  int level;
};

// A delay of unknown length isn't shown.
const SkillDelay* FindRunningDelay(int skillId) {
  for (const SkillDelay& delay : CClientContext::GetInstance().m_skillDelayList) {
    const bool isRunning = static_cast<std::int32_t>(delay.endTime - GameNow()) > 0;
    if (isRunning && delay.skillId == skillId && delay.duration != 0) return &delay;
  }
  return nullptr;
}

}  // namespace

// ---- Places ----

Rect UISlotBarWnd::GetIconRect(int slot) const {
  const int x = kSlotMargin + slot % kBarColumns * kSlotPitch, y = kSlotMargin + slot / kBarColumns * kRowHeight;
  return {x, y, x + kSlotIconSide, y + kSlotIconSide};
}

int UISlotBarWnd::CountShownSlots() const {
  return std::min(m_h / kRowHeight * kBarColumns, static_cast<int>(GetBarSlots(m_bar).size()));
}

std::optional<int> UISlotBarWnd::FindSlotAt(int x, int y) const {
  constexpr int kRim = 2;
  for (int slot = 0; slot < CountShownSlots(); ++slot) {
    const auto [left, top, right, bottom] = GetIconRect(slot);
    if (Rect{left - kRim, top - kRim, right + kRim + 1, bottom + kRim + 1}.Contains(x, y)) return slot;
  }
  return std::nullopt;
}

std::optional<int> UISlotBarWnd::FindFilledSlotAt(int x, int y) const {
  const std::optional<int> slot = FindSlotAt(x, y);
  return slot && GetBarSlots(m_bar)[*slot].id != 0 ? slot : std::nullopt;
}

// ---- Using ----

MsgArg UISlotBarWnd::OnMessage(const Message& message) {
  if (message.id == UM_REFRESHITEM) Invalidate();
  if (message.id != UM_USESLOT) return UIFrameWnd::OnMessage(message);
  if (message.a >= 0 && message.a < kBarColumns) UseSlot(message.b * kBarColumns + message.a);
  return 0;
}

void UISlotBarWnd::UseSlot(MsgArg slot) const {
  if (!IsBarSlot(m_bar, slot) || g_isReplayPlayback) return;
  const SHORTCUT_SLOT thing = GetBarSlots(m_bar)[slot];
  if (thing.id == 0) return;
  if (thing.kind == kItemSlot) return UseInventoryItem(GetSlotItem(thing));
  if (const SlotSkill skill(thing); skill.IsUsable()) AskMode(MM_START_SKILL, ToMsgArg(&skill.record), skill.level);
}

void UISlotBarWnd::OnLBtnDblClk(int x, int y) {
  if (const auto slot = FindSlotAt(x, y)) UseSlot(*slot);
}

void UISlotBarWnd::OnRBtnDown(int x, int y) {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  const auto slot = FindFilledSlotAt(x, y);
  if (!slot) return;
  const SHORTCUT_SLOT thing = GetBarSlots(m_bar)[*slot];
  if (thing.kind == kItemSlot) {
    ShowItemInfo(GetSlotItem(thing));
  } else if (UIWindow* about = windows.MakeWindow(kWndSkillDescribe)) {
    about->SendMsg(nullptr, UM_SHOWSKILLINFO, thing.id);
    about->Move(std::max(std::min(m_x + x + kSlotIconSide, windows.m_screenWidth - about->m_w), 0),
                std::max(std::min(m_y + y, windows.m_screenHeight - about->m_h), 0));
  }
}

void UISlotBarWnd::OnMouseHover(int x, int y) {
  constexpr int kAbove = 24;
  const auto slot = FindFilledSlotAt(x, y);
  if (!slot) return;
  const SHORTCUT_SLOT thing = GetBarSlots(m_bar)[*slot];
  std::string text;
  if (thing.kind == kItemSlot) {
    const ITEM_INFO item = GetSlotItem(thing);
    text = item.m_itemIndex != 0 ? FormatMsg(kTextNameAndCount, item.GetDisplayName(), item.m_count)
                                 : item.GetDisplayName();
  } else if (const SlotSkill skill(thing); skill.IsUsable()) {
    text = FormatToString("%s Use Lv %d (Sp : %d%s)", skill.record.GetName(), skill.level,
                          skill.record.GetLevelUseSpAmount(skill.level),
                          CClientContext::IsPercentSpSkill(skill.id) ? "%" : "");
  } else {
    text = GetSkillName(skill.id);
  }
  const Rect icon = GetIconRect(*slot);
  ShowHoverText(*this, text, icon.left, m_y + icon.top >= kAbove ? icon.top - kAbove : icon.bottom + kSlotMargin);
}

// ---- Dragging ----

// Also what the player no longer has can be moved, or it could never be taken off.
void UISlotBarWnd::OnLBtnDown(int x, int y) {
  constexpr int kNotInInventory = -1;
  CGameMode* game = GetGameMode();
  const auto slot = FindFilledSlotAt(x, y);
  if (!slot || !game || g_isReplayPlayback) return UIFrameWnd::OnLBtnDown(x, y);
  const SHORTCUT_SLOT thing = GetBarSlots(m_bar)[*slot];
  if (thing.kind == kItemSlot) {
    ITEM_INFO item = GetSlotItem(thing);
    if (item.m_itemIndex == 0) item.m_itemIndex = kNotInInventory;
    game->BeginItemDrag(m_bar, item, item.m_count, *slot);
  } else {
    const SlotSkill skill(thing);
    game->BeginSkillDrag(m_bar, skill.id, skill.GetIdName(), skill.level, *slot);
  }
}

// A skill that was let go over the world comes back here without a target.
void UISlotBarWnd::DragAndDrop(int x, int y, DragInfo* drag) {
  if (!drag->targetWnd) {
    EmptySlotOf(*drag);
  } else if (const auto slot = FindSlotAt(x, y)) {
    TakeDrop(*slot, *drag);
  }
  UIFrameWnd::DragAndDrop(x, y, drag);
}

void UISlotBarWnd::EmptySlotOf(const DragInfo& drag) { FillBarSlot(drag.kind, drag.extra, {}); }

void UISlotBarWnd::TakeDrop(int slot, const DragInfo& drag) const {
  const CClientContext& context = CClientContext::GetInstance();
  if (IsBarSlot(drag.kind, drag.extra)) {
    const SHORTCUT_SLOT replaced = GetBarSlots(m_bar)[slot];
    FillBarSlot(m_bar, slot, GetBarSlots(drag.kind)[drag.extra]);
    FillBarSlot(drag.kind, drag.extra, replaced);
  } else if (drag.isSkill) {
    const SlotSkill skill({kSkillSlot, static_cast<std::uint32_t>(drag.id), static_cast<std::uint16_t>(drag.level)});
    if (!skill.IsUsable() || skill.record.m_targetType == 0) return;
    FillBarSlot(m_bar, slot,
                {kSkillSlot, static_cast<std::uint32_t>(skill.id), static_cast<std::uint16_t>(skill.level)});
  } else if (drag.kind == kDragInventory && context.HasItemIndex(drag.id)) {
    FillBarSlot(m_bar, slot, {kItemSlot, static_cast<std::uint32_t>(context.GetItemByIndex(drag.id).GetItemId()), 0});
  }
}

// ---- Drawing ----

// Slots are filled from many sides, the server among them.
void UISlotBarWnd::OnProcess() {
  const std::span<const SHORTCUT_SLOT> slots = GetBarSlots(m_bar);
  if (std::ranges::equal(slots, m_drawnSlots)) return;
  m_drawnSlots.assign(slots.begin(), slots.end());
  Invalidate();
}

void UISlotBarWnd::OnDraw() {
  const CSkinMgr& skin = CSkinMgr::GetInstance();
  ClearDC(ToColorRef(kColorKey));
  DrawBox(1, 1, m_w - 2, m_h - 2, skin.GetColorChip(2, 2));
  DrawRoundBoxOutline(0, 0, m_w, m_h, skin.GetColorChip(14, 6));
  for (int slot = 0; slot < CountShownSlots(); ++slot) DrawSlot(slot);
}

void UISlotBarWnd::DrawSlot(int slot) {
  constexpr int kGrey = 0, kFontSize = 11;
  const Rect icon = GetIconRect(slot);
  DrawRoundBoxOutline(icon.left - 2, icon.top - 2, kSlotIconSide + 4, kSlotIconSide + 4,
                      CSkinMgr::GetInstance().GetColorChip(14, 6));
  const SHORTCUT_SLOT thing = GetBarSlots(m_bar)[slot];
  if (thing.id == 0) return;
  std::string picture;
  int number = 0;  // 0: the player doesn't have it
  if (thing.kind == kItemSlot) {
    const ITEM_INFO item = GetSlotItem(thing);
    picture = CClientContext::GetItemIconPath(item.m_itemName, item.m_isIdentified);
    number = item.m_count;
  } else {
    const SlotSkill skill(thing);
    picture = CClientContext::GetItemBitmapPath(skill.GetIdName());
    number = skill.IsUsable() ? skill.level : 0;
  }
  if (number == 0) return DrawBitmapTinted(kGrey, icon.left, icon.top, GetInterfaceBitmap(picture), true, true);
  DrawBitmap(icon.left, icon.top, GetInterfaceBitmap(picture), true);
  const std::string text = number < 1000 ? std::to_string(number) : std::to_string(number / 1000) + 'k';
  TextOutWithOutline(icon.right - GetTextWidth(text, 0, 0, kFontSize), icon.bottom - kFontSize, text, 0, ColorRef(0),
                     ColorRef(0xFFFFFF), 0, kFontSize);
}

// A skill that rests is dark, and grows light again as the hand of a clock goes round.
bool UISlotBarWnd::DrawWithCooldowns(UIWindow* window) {
  constexpr float kHalf = kSlotIconSide / 2;
  auto& bar = static_cast<UISlotBarWnd&>(*window);
  CCooltimerMgr& sweeps = *CCooltimerMgr::GetInstance();
  bar.m_dc->Present(bar.m_x, bar.m_y, bar.m_w, bar.m_h, bar.GetColor());
  for (int slot = 0; slot < bar.CountShownSlots(); ++slot) {
    const SHORTCUT_SLOT thing = GetBarSlots(bar.m_bar)[slot];
    const SkillDelay* delay =
        thing.id != 0 && thing.kind != kItemSlot ? FindRunningDelay(static_cast<int>(thing.id)) : nullptr;
    if (!delay) continue;
    const Rect icon = bar.GetIconRect(slot);
    const Point at{bar.m_x + icon.left, bar.m_y + icon.top};
    CoolTimer timer{delay->endTime - delay->duration, delay->duration};
    DrawScreenBox(at.x, at.y, kSlotIconSide, kSlotIconSide, Argb(0x90000000));
    sweeps.DrawSweep(timer, static_cast<float>(at.x) + kHalf, static_cast<float>(at.y) + kHalf, kHalf, kHalf,
                     Argb(0x80FFFFFF));
  }
  sweeps.Flush();
  return true;
}
