// The menu that the secondary button opens on an actor.
#include <span>
#include <string>

#include "actors/pc/player.h"
#include "app/client_info.h"
#include "app/messages.h"
#include "app/playback.h"
#include "data/client_context.h"
#include "data/guild_info.h"
#include "data/jobs/job_rules.h"
#include "game/game_mode.h"
#include "game/input/controls.h"
#include "game/input/menu_entries.h"
#include "game/input/targets.h"
#include "ui/window.h"
#include "world/actor_pick.h"
#include "world/world.h"

namespace {

class ActorMenu {
 public:
  ActorMenu(CGameMode& mode, std::uint32_t targetId) : m_entries(mode.m_menuEntries) {
    m_windows.DeleteWindow(kWndMenu);
    m_entries.clear();
    m_windows.MakeWindow(kWndMenu);
    mode.m_menuTargetId = targetId;
  }

  void Add(MenuEntry entry, const std::string& text) {
    m_entries.push_back(entry);
    m_windows.Tell(kWndMenu, UM_ADDITEM, ToMsgArg(text.c_str()));
  }
  void AddSeparator() { m_windows.Tell(kWndMenu, UM_ADDSEPARATOR); }
  void ShowAtCursor() {
    const CMouseDevice& mouse = CMouseDevice::GetInstance();
    m_windows.Tell(kWndMenu, UM_FITMENU);
    if (UIWindow* window = m_windows.GetWindow(kWndMenu)) window->Move(mouse.m_x + 1, mouse.m_y + 1);
  }

 private:
  std::vector<int>& m_entries;
  UIWindowMgr& m_windows = UIWindowMgr::GetInstance();
};

struct CareLine {
  MenuEntry entry;
  int text;
};
constexpr CareLine kHomunCare[] = {{kMenuHomunStatus, 1112}, {kMenuFeedHomun, 1113}, {kMenuHomunStandsBy, 1114}};
constexpr CareLine kMercenaryCare[] = {{kMenuMercenaryStatus, 1112}, {kMenuMercenaryStandsBy, 1114}};
constexpr CareLine kPetCare[] = {{kMenuPetStatus, 596},
                                 {kMenuFeedPet, 592},
                                 {kMenuPetPerforms, 593},
                                 {kMenuPetAccessoryOff, 595},
                                 {kMenuPetToEgg, 594}};

// None for whoever isn't the player's own companion.
std::span<const CareLine> GetCareLines(const PickEntry& entry, const CGameActor* actor) {
  const CClientContext& context = CClientContext::GetInstance();
  const bool isCreature =
      IsNpcOrMonsterJob(entry.code) || CClientContext::IsHomunJob(entry.code) || entry.kind == kPickCompanion;
  if (!isCreature || !actor) return {};
  if (context.IsHomunId(entry.id)) return kHomunCare;
  if (context.IsMerId(entry.id)) return kMercenaryCare;
  if (context.IsPetId(entry.id) && actor->m_clevel == CGameActor::kPetLevel) return kPetCare;
  return {};
}

constexpr bool IsChildJob(int job) { return job >= 4023 && job <= 4045; }

bool MayAdopt(int childJob) {
  const CClientContext& context = CClientContext::GetInstance();
  const int job = context.GetEffectiveJob();
  return context.m_baseLevel >= 70 && !IsChildJob(job) && context.m_canAdopt && (childJob < 7 || childJob == 23);
}

void AddPlayerLines(ActorMenu& menu, const CGameMode& mode, const PickEntry& entry, const CGameActor* actor) {
  CClientContext& context = CClientContext::GetInstance();
  const CGuildInfo& guild = CGuildInfo::GetInstance();
  const std::string name = mode.GetCachedName(entry.id), shown = IsNameHidden(mode, actor) ? kHiddenName : name;
  const std::uint32_t option = mode.GetPlayer().m_effectState;
  const bool isAdmin = IsAdminAccount(context.m_accountId), isInParty = context.GetPartyMemberIdByName(name) != 0;
  const bool isGuildServer = g_serverType == kServerGuild;

  if (isAdmin) menu.Add(kMenuKick, FormatMsg(kTextDisconnect, shown));
  if (!IsBodyOptionBit1(option) && !IsBodyOptionBit2(option)) {
    menu.Add(kMenuViewEquipment, FormatMsg(kTextViewEquipment, shown));
    menu.Add(kMenuTrade, FormatMsg(kTextTradeWith, shown));
  }
  if (context.m_isPartyLeader && !isInParty) menu.Add(kMenuInviteToParty, FormatMsg(kTextInviteToParty, shown));
  if (isInParty && MayAdopt(entry.code)) menu.Add(kMenuAdopt, FormatMsg(kTextAdopt, shown));
  if (guild.m_guildId != 0 && actor) {
    if (guild.m_rightFlag1 && actor->GetLookId1() == 0)
      menu.Add(kMenuInviteToGuild, FormatMsg(kTextInviteToGuild, shown));
    if (guild.m_isMaster && actor->GetLookId1() != guild.m_guildId) {
      menu.AddSeparator();
      menu.Add(kMenuAlliance, GetMsgString(kTextAskForAlliance));
      menu.Add(kMenuHostility, GetMsgString(kTextDeclareHostility));
    }
  }
  menu.AddSeparator();
  menu.Add(kMenuWhisper, GetMsgString(kTextOpenWhisperWindow));
  if (!IsAdminAccount(entry.id) && !context.IsFriend(name) && !isGuildServer)
    menu.Add(kMenuAddFriend, GetMsgString(kTextAddToFriends));
  menu.AddSeparator();
  if (context.IsNameInStringList(name)) {
    menu.Add(kMenuAcceptWhispers, GetMsgString(kTextAcceptWhispers));
  } else {
    menu.Add(kMenuRefuseWhispers, GetMsgString(kTextRefuseWhispers));
  }
  if (!isAdmin) return;
  menu.AddSeparator();
  menu.Add(kMenuStripEquipment, GetMsgString(kTextStripEquipment));
  if (!isGuildServer) {
    menu.Add(kMenuShortenChatBan, GetMsgString(kShortenChatBanText));
    menu.Add(kMenuLengthenChatBan, GetMsgString(kLengthenChatBanText));
    menu.Add(kMenuChatBanLog, FormatMsg(kTextChatBansOnRecord, context.CountProhibitionsForActor(entry.id)));
  }
  menu.Add(kMenuCopyId, FormatToString("%s : %d (GID) : %s", context.m_serverName, entry.id, shown));
}

}  // namespace

void CGameMode::OpenActorMenu(const PickEntry* entry, Handled handled) {
  const CClientContext& context = CClientContext::GetInstance();
  const CMouseDevice& mouse = CMouseDevice::GetInstance();
  if (!entry || handled != kMouseFree || GetSecondaryButton() != CMouseDevice::kReleased) return;
  if (g_isReplayPlayback || IsPrimaryHeld() || IsShiftHeld() || UIWindowMgr::GetInstance().GetWindow(kWndItemStore))
    return;
  const auto id = static_cast<std::uint32_t>(entry->id);
  const CGameActor* actor = m_world->FindActorById(id);

  if (const std::span<const CareLine> lines = GetCareLines(*entry, actor); !lines.empty()) {
    ActorMenu menu(*this, id);
    for (const CareLine& line : lines) menu.Add(line.entry, GetMsgString(line.text));
    return menu.ShowAtCursor();
  }

  const bool isKnownPlayer =
      CClientContext::IsPlayerJob(entry->code) && m_nameRecords.contains(id) && !GetCachedName(id).empty();
  if (id == context.m_accountId || (!isKnownPlayer && !IsAdminAccount(context.m_accountId))) return;
  if (mouse.m_x != m_secondaryPressX || mouse.m_y != m_secondaryPressY) return;  // the camera was turned
  ActorMenu menu(*this, id);
  AddPlayerLines(menu, *this, *entry, actor);
  menu.ShowAtCursor();
}
