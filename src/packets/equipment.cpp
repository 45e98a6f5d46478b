// What the player could wear and wears, his ammunition, and what another player wears.
#include <cstdint>

#include "base/clock.h"
#include "data/client_context.h"
#include "data/jobs/job_rules.h"
#include "packets/item_layouts.h"
#include "packets/result_lines.h"
#include "packets/routes.h"
#include "ui/window_mgr.h"

namespace {

// The older lists know of no costumes.
template <const ItemLayout& kLayout, bool kHasCostumes>
void OnCarriedGear(CGameMode&, Packet packet) {
  CClientContext& context = CClientContext::GetInstance();
  context.RemoveInvenEquipItems();
  context.ClearEquipItems();
  if (kHasCostumes) context.ClearCostumeEquipItems();
  for (const Packet record : packet.Records(4, kLayout.size)) {
    const ITEM_INFO item = kLayout.Read(record);
    const bool isHatched = CClientContext::IsPetEggId(item.GetItemId()) && item.m_isDamaged;
    if (isHatched) context.m_petEggIndex = item.m_itemIndex;
    if (item.m_wearState == 0) {
      context.AddItemCount(item);
      context.AddOrRemoveItem(item);
    } else if (kHasCostumes && CClientContext::IsCostumeLocation(item.m_wearState)) {
      context.WearCostumeItem(item);
    } else {
      context.EquipItem(item);
    }
  }
}

// An answer lets the next request go out at once.
void EndEquipWait(std::uint32_t& requestTime) { requestTime = NowMs() - 2000; }

constexpr ResultLine kOldWearRefusals[] = {{0, kTextCantEquip, kChatRed, false, kChatEquipment},
                                           {2, kTextCantEquip, kChatRed, false, kChatEquipment}};
constexpr ResultLine kEquipRefusals[] = {{1, kTextEquipmentIsFixed, kChatRed, false, kChatEquipment}};

void PutOnAsAnswered(Packet packet) {
  CClientContext& context = CClientContext::GetInstance();
  if (!context.HasItemIndex(packet.U16(2))) return;
  ITEM_INFO item = context.GetItemByIndex(packet.U16(2));
  item.m_wearState = packet.U16(4);
  item.m_lookId = packet.U16(6);
  context.WearInvenItem(item);
}

void OnOldWearAnswer(CGameMode& mode, Packet packet) {
  EndEquipWait(mode.m_itemActionTime);
  if (packet.U8(8) == 1) PutOnAsAnswered(packet);
  ShowResult(kOldWearRefusals, packet.U8(8));
}

void OnWearAnswer(CGameMode& mode, Packet packet) {
  EndEquipWait(mode.m_itemActionTime);
  if (packet.U8(8) == 0) PutOnAsAnswered(packet);
  ShowResult(kEquipRefusals, packet.U8(8));
}

void TakeOffAsAnswered(int location) {
  if (CClientContext::IsCostumeLocation(location)) {
    CClientContext::GetInstance().TakeOffCostume(location);
  } else if (location != 0) {
    CClientContext::GetInstance().TakeOffEquip(location);
  }
}

void OnOldTakeOffAnswer(CGameMode& mode, Packet packet) {
  EndEquipWait(mode.m_unequipTime);
  if (packet.U8(6) != 0) TakeOffAsAnswered(packet.U16(4));
}

void OnTakeOffAnswer(CGameMode& mode, Packet packet) {
  EndEquipWait(mode.m_unequipTime);
  if (packet.U8(6) == 0) TakeOffAsAnswered(packet.U16(4));
  ShowResult(kEquipRefusals, packet.U8(6));
}

void OnAmmoChosen(CGameMode& mode, Packet packet) {
  CClientContext::GetInstance().SetAmmoIndex(packet.U16(2));
  EndEquipWait(mode.m_itemActionTime);
}

void OnAmmoNotice(CGameMode&, Packet packet) {
  constexpr int kReady = 3, kGunner = 24, kShadow = 25, kThrown = 1040, kBullets = 1175, kArrows = 245;
  constexpr ResultLine kLines[] = {{0, kTextNoAmmunition, kChatRed, ResultLine::kRaised},
                                   {1, kTextCantAttackNow, kChatPaleCyan, ResultLine::kRaised},
                                   {2, kTextCantUseSkillsNow, kChatPaleCyan, ResultLine::kRaised}};
  ShowResult(kLines, packet.I16(2));
  const int job = CClientContext::GetInstance().GetEffectiveJob();
  if (packet.I16(2) != kReady || job == kShadow) return;
  const bool throwsThings = HoldsTwoWeapons(job);
  Chat(GetMsgString(throwsThings ? kThrown : job == kGunner ? kBullets : kArrows), kChatPaleCyan);
}

// Asking again closes the window.
template <const ItemLayout& kLayout>
void OnOthersGear(CGameMode&, Packet packet) {
  CClientContext& context = CClientContext::GetInstance();
  context.ClearOtherEquipItems();
  context.ClearOtherCostumeEquipItems();
  for (const Packet record : packet.Records(45, kLayout.size)) {
    const ITEM_INFO item = kLayout.Read(record);
    if (CClientContext::IsCostumeLocation(item.m_wearState)) {
      context.SetOtherCostumeItem(item);
    } else if (item.m_wearState != 0) {
      context.SetOtherEquipItem(item);
    }
  }
  context.m_otherPlayer = {.name = packet.Text(4, 24),
                           .job = packet.I16(28),
                           .sex = packet.U8(44),
                           .headStyle = packet.I16(30),
                           .accessory1 = packet.I16(32),
                           .accessory2 = packet.I16(36),
                           .accessory3 = packet.I16(34),
                           .bodyPalette = packet.I16(42),
                           .headPalette = packet.I16(40),
                           .robe = packet.I16(38)};
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  if (windows.GetWindow(kWndEquipOther)) {
    windows.DeleteWindow(kWndEquipOther);
  } else {
    windows.MakeWindow(kWndEquipOther);
  }
}

constexpr Route kEquipmentRoutes[] = {
    {0x00A4, OnCarriedGear<item_layout::kGear, false>},
    {0x0295, OnCarriedGear<item_layout::kGearWithExpiry, false>},
    {0x02D0, OnCarriedGear<item_layout::kGearWithLook, true>},
    {0x0901, OnCarriedGear<item_layout::kGearWithFlags, true>},
    {0x00AA, OnOldWearAnswer},
    {0x08D0, OnWearAnswer},
    {0x00AC, OnOldTakeOffAnswer},
    {0x08D1, OnTakeOffAnswer},
    {0x013B, OnAmmoNotice},
    {0x013C, OnAmmoChosen},
    {0x02D7, OnOthersGear<item_layout::kGearWithLook>},
    {0x0859, OnOthersGear<item_layout::kGearWithLook>},
    {0x0906, OnOthersGear<item_layout::kGearWithFlags>},
};

}  // namespace

Routes GetEquipmentRoutes() { return kEquipmentRoutes; }
