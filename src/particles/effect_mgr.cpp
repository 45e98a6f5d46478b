#include "particles/effect_mgr.h"

#include <memory>

namespace {

std::unique_ptr<CEffectMgr> instance;

}  // namespace

bool CEffectMgr::CreateInstance() {
  if (instance) return false;
  instance = std::make_unique<CEffectMgr>();
  return true;
}

void CEffectMgr::DestroyInstance() { instance.reset(); }

CEffectMgr* CEffectMgr::GetInstance() { return instance.get(); }
