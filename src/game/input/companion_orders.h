#pragma once

#include <cstdint>

#include "app/mouse_device.h"
#include "base/rect.h"

class CGameMode;

// With Alt, the secondary button leads the homunculus and the primary one the mercenary. A second click on an enemy
// attacks him; Shift puts an order behind the running one. Their skills are aimed like the player's.

// True when the click was a companion's skill, which the player then doesn't use himself.
bool OrderCompanionsAt(CGameMode& mode, std::uint32_t targetId, bool mayAttack, bool isEnemy);
// True when the click is used up.
bool OrderCompanionsTo(CGameMode& mode, Point cell, Handled& handled);

enum CompanionKind : int { kHomunculus = 0, kMercenary = 1 };
void DismissCompanionOrder(CompanionKind kind);
