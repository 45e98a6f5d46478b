// The server offers what can be identified, combined, made, repaired, refined or cast, and later tells how it went.
#include <algorithm>
#include <cstdint>
#include <vector>

#include "actors/pc/player.h"
#include "data/client_context.h"
#include "effects/effect_id.h"
#include "packets/item_steps.h"
#include "packets/result_lines.h"
#include "packets/routes.h"
#include "ui/window_mgr.h"

namespace {

constexpr std::uint32_t kWorkColor = kChatCyan;

// ---- The offers ----

void OpenEmptyChoiceList(int windowId) {
  UIWindowMgr::GetInstance().MakeWindow(windowId);
  UIWindowMgr::GetInstance().Tell(windowId, UM_CLEAR);
}

void ListCarriedChoices(int windowId, Packet packet) {
  const CClientContext& context = CClientContext::GetInstance();
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  for (const Packet record : packet.Records(4, 2)) {
    const int index = record.U16(0);
    if (!context.HasItemIndex(index)) continue;
    windows.Tell(windowId, UM_ADDITEM, ToMsgArg(context.GetItemByIndex(index).m_itemName.c_str()), index);
  }
  windows.Tell(windowId, UM_REFRESH);
}

void OnItemsToIdentify(CGameMode&, Packet packet) {
  OpenEmptyChoiceList(kWndItemIdentify);
  ListCarriedChoices(kWndItemIdentify, packet);
}

void OnItemsForCard(CGameMode& mode, Packet packet) {
  OpenEmptyChoiceList(kWndItemComposition);
  UIWindowMgr::GetInstance().Tell(kWndItemComposition, UM_SETCARDINDEX, mode.m_cardTargetIndex);
  ListCarriedChoices(kWndItemComposition, packet);
}

// Gives the records for the fresh window; without any, a box says so instead.
std::vector<Packet> OpenWorkList(int windowId, Packet packet, std::size_t recordSize) {
  constexpr int kNothingToMake = 424;
  std::vector<Packet> records = packet.Records(4, recordSize);
  if (records.empty()) {
    NoticeBox(GetMsgString(kNothingToMake));
  } else {
    MakeWindowAnew(windowId);
  }
  return records;
}

void OnItemsToMake(CGameMode&, Packet packet) {
  for (const Packet record : OpenWorkList(kWndMakeTargetList, packet, 8)) {
    UIWindowMgr::GetInstance().Tell(kWndMakeTargetList, UM_ADDITEM, record.U16(0));
  }
}

void OnItemsToRepair(CGameMode&, Packet packet) {
  for (const Packet record : OpenWorkList(kWndItemRepair, packet, 13)) {
    const RepairEntry entry{{record.U32(0), record.U32(4), record.U32(8)}, record.U8(12)};
    UIWindowMgr::GetInstance().Tell(kWndItemRepair, UM_ADDITEM, ToMsgArg(&entry));
  }
}

void OnWeaponsToRefine(CGameMode&, Packet packet) {
  for (const Packet record : OpenWorkList(kWndWeaponRefine, packet, 13)) {
    UIWindowMgr::GetInstance().Tell(kWndWeaponRefine, UM_ADDITEM, record.U16(2), record.I16(0));
  }
}

void ListRecipes(Packet itemIds) {
  for (const Packet record : itemIds.Records(0, 2)) {
    const std::uint16_t itemId = record.U16(0);
    UIWindowMgr::GetInstance().Tell(kWndMakingArrowList, UM_ADDITEM, ToMsgArg(&itemId));
  }
}

void OnArrowRecipes(CGameMode&, Packet packet) {
  constexpr int kArrows = 2;
  OpenEmptyChoiceList(kWndMakingArrowList);
  ListRecipes(packet.Slice(4));
  UIWindowMgr::GetInstance().Tell(kWndMakingArrowList, UM_SETINFO, kArrows);
}

void OnRecipes(CGameMode&, Packet packet) {
  OpenEmptyChoiceList(kWndMakingArrowList);
  if (packet.Size() >= 6) UIWindowMgr::GetInstance().Tell(kWndMakingArrowList, UM_SETINFO, packet.U16(4));
  ListRecipes(packet.Slice(6));
}

void OnOldSpellChoices(CGameMode&, Packet packet) {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  std::vector<Packet> skills = packet.Records(2, 4);
  std::erase_if(skills, [](Packet skill) { return skill.U32(0) == 0; });
  if (skills.empty()) return;
  windows.MakeWindow(kWndSpellList);
  for (const Packet skill : skills) windows.Tell(kWndSpellList, UM_ADDITEM, skill.I32(0));
}

void OnSpellChoices(CGameMode&, Packet packet) {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  const std::vector<Packet> skills = packet.Records(8, 2);
  if (skills.empty() || !windows.MakeWindow(kWndSpellList)) return;
  windows.Tell(kWndSpellList, UM_SETLISTKIND, packet.I32(4));
  for (const Packet skill : skills) windows.Tell(kWndSpellList, UM_ADDITEM, skill.U16(0));
}

// ---- The results; 0 is success ----

template <class Change>
void ChangeCarriedItem(int index, Change change) {
  CClientContext& context = CClientContext::GetInstance();
  if (!context.HasItemIndex(index)) return;
  ITEM_INFO item = context.GetItemByIndex(index);
  change(item);
  context.AddOrRemoveItem(item);
}

void OnIdentifyResult(CGameMode&, Packet packet) {
  constexpr ResultLine kLines[] = {{0, kTextItemIdentified, kWorkColor}, {1, kTextItemNotIdentified}};
  ShowResult(kLines, packet.U8(4));
  if (packet.U8(4) == 0) ChangeCarriedItem(packet.U16(2), [](ITEM_INFO& item) { item.m_isIdentified = 1; });
}

void OnCardResult(CGameMode&, Packet packet) {
  constexpr ResultLine kLines[] = {{0, kTextItemsCombined, kWorkColor}, {1, kTextItemsNotCombined}};
  CClientContext& context = CClientContext::GetInstance();
  const int cardIndex = packet.U16(4);
  ShowResult(kLines, packet.U8(6));
  if (packet.U8(6) != 0 || !context.HasItemIndex(cardIndex)) return;
  ChangeCarriedItem(packet.U16(2), [&](ITEM_INFO& gear) {
    const auto slot = std::ranges::find(gear.m_cards, 0);
    if (slot != gear.m_cards.end()) *slot = context.GetItemByIndex(cardIndex).GetItemId();
    context.DecreaseItemCount(cardIndex, 1);
  });
}

void OnRefineResult(CGameMode& mode, Packet packet) {
  constexpr ResultLine kLines[] = {{0, kTextRefiningSucceeded, kWorkColor},
                                   {1, kTextRefiningFailed, kWorkColor},
                                   {2, kTextRefineLevelsLost, kWorkColor}};
  const int result = packet.I16(2);
  if (ShowResult(kLines, result))
    mode.GetPlayer().LaunchEffect(result == 0 ? kEffectRefiningDone : kEffectRefiningFailed);
  ChangeCarriedItem(packet.U16(4), [=](ITEM_INFO& item) { item.m_refine = packet.U16(6); });
}

void OnMakeResult(CGameMode& mode, Packet packet) {
  constexpr int kFailed = 1, kBrewed = 2;
  CPlayer& player = mode.GetPlayer();
  const int result = packet.I16(2);
  if (result == 0 || result == kFailed) {
    player.LaunchEffect(result == 0 ? kEffectRefiningDone : kEffectRefiningFailed);
  } else {
    const int effect = result == kBrewed ? kEffectBrewed : kEffectBrewSpoilt;
    player.StopEffect(effect);
    player.LaunchEffect(effect);
  }
}

void OnRepairResult(CGameMode&, Packet packet) {
  constexpr ResultLine kLines[] = {{0, kTextItemRepaired, kWorkColor}, {1, kTextItemNotRepaired}};
  ShowResult(kLines, packet.U8(4));
}

void OnWeaponRefineResult(CGameMode&, Packet packet) {
  constexpr ResultLine kLines[] = {{0, kTextRefinedWeapon, kWorkColor},
                                   {1, 912, 0xCDCD00},  // the same text, darker
                                   {2, kTextRefiningSkillTooLow, kChatPink},
                                   {3, kTextNoItemToRefineWith, kChatPink}};
  ShowResult(kLines, packet.I32(2), GetIdentifiedItemName(packet.U16(6)));
}

constexpr Route kCraftingRoutes[] = {
    {0x0177, OnItemsToIdentify}, {0x017B, OnItemsForCard},    {0x018D, OnItemsToMake},
    {0x01FC, OnItemsToRepair},   {0x0221, OnWeaponsToRefine}, {0x01AD, OnArrowRecipes},
    {0x025A, OnRecipes},         {0x01CD, OnOldSpellChoices}, {0x0442, OnSpellChoices},

    {0x0179, OnIdentifyResult},  {0x017D, OnCardResult},      {0x0188, OnRefineResult},
    {0x018F, OnMakeResult},      {0x01FE, OnRepairResult},    {0x0223, OnWeaponRefineResult},
};

}  // namespace

Routes GetCraftingRoutes() { return kCraftingRoutes; }
