#pragma once

#include <span>
#include <string>

// The animation that belongs to an effect.
struct EffectFile {
  int id;
  const char* name;
  const char* minimal = nullptr;  // with small effects
  int variants = 0;               // the name takes a number from 1 to this
};
std::span<const EffectFile> GetEffectFiles();

std::string GetEffectStrName(int effectId);  // empty: it has none. A variant is drawn at each call
