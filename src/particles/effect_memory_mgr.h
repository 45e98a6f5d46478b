#pragma once

#include "base/single.h"

// Keeps particles that have ended, for the next ones.
class CEffectMemoryMgr : public Single<CEffectMemoryMgr> {};
