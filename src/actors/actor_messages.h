#pragma once

// What objects of the world are told by CGameObject::SendMsg.
enum ActorMessage : int {
  AM_INIT = 14,
  AM_EFFECT_ENDED = 23,
};
