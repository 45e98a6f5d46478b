#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "game/game_mode.h"
#include "net/packet.h"

// What is done with a packet of the zone server. Each source of this folder has the rows of its theme.
struct Route {
  std::uint16_t id;
  void (*handle)(CGameMode& mode, Packet packet);
};

// For the rows of handlers that are the mode's own.
template <void (CGameMode::*kHandler)(Packet)>
void ModeHandler(CGameMode& mode, Packet packet) {
  (mode.*kHandler)(packet);
}

// For what the server may send and the client has no use for.
inline void IgnorePacket(CGameMode&, Packet) {}

using Routes = std::span<const Route>;

// The rows of all themes.
std::vector<Route> GatherRoutes();

Routes GetSmallRoutes();
Routes GetReplayRoutes();  // only a replay may bring these

Routes GetAppearanceRoutes();
Routes GetMovementRoutes();
Routes GetGroundRoutes();

Routes GetMapChangeRoutes();
Routes GetMapPropertyRoutes();
Routes GetRefusalRoutes();
Routes GetCompassRoutes();

Routes GetPlayerStatusRoutes();
Routes GetInventoryRoutes();
Routes GetEquipmentRoutes();
Routes GetNpcRoutes();
Routes GetShopRoutes();
Routes GetExchangeRoutes();
Routes GetStorageRoutes();
Routes GetStallRoutes();
Routes GetCraftingRoutes();
Routes GetMailRoutes();

Routes GetActorLookRoutes();
Routes GetActorActionRoutes();
Routes GetSkillRoutes();
Routes GetSkillShowRoutes();
Routes GetStatusChangeRoutes();
Routes GetActorEffectRoutes();

Routes GetChatRoutes();
Routes GetChatRoomRoutes();

Routes GetPartyRoutes();
Routes GetAdvertRoutes();
Routes GetFriendRoutes();
Routes GetGuildRoutes();
Routes GetGuildListRoutes();
Routes GetPetRoutes();
Routes GetCompanionRoutes();

Routes GetNoticeRoutes();
Routes GetBalloonRoutes();
Routes GetRankingRoutes();
Routes GetBillingRoutes();
Routes GetCueRoutes();

Routes GetQuestRoutes();
Routes GetSkillListRoutes();
Routes GetSettingRoutes();
Routes GetDungeonRoutes();
Routes GetListRoutes();
