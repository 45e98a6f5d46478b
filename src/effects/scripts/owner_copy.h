#pragma once

#include <memory>

#include "actors/pc/pc_copies.h"
#include "effects/scripts/fx.h"
#include "world/world.h"

namespace fx {

// Leaves a copy of the owner in the world, for the caller to colour. Null: only players' characters have copies.
template <class Copy>
Copy* CopyOwner(Fx& f) {
  const auto* source = dynamic_cast<const CPc*>(&f.owner);
  if (!source) return nullptr;
  auto copy = std::make_unique<Copy>(*source);
  Copy* made = copy.get();
  CWorld::GetInstance()->AddObject(std::move(copy));
  return made;
}

}  // namespace fx
