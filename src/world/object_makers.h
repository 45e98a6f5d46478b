#pragma once

#include <functional>
#include <memory>

class CGameObject;

// What the world puts onto a map without knowing its class. The room of the actors fills this in at start-up.
struct ObjectMakers {
  using Maker = std::function<std::unique_ptr<CGameObject>()>;
  Maker player, effectMaker, soundMaker;
};
inline ObjectMakers g_objectMakers;
