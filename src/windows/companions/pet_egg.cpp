#include "windows/companions/pet_egg.h"

#include "data/client_context.h"
#include "data/items/item_info.h"
#include "ui/window.h"
#include "ui/window_mgr.h"

namespace {

// An egg counts as damaged while it is empty.
void MarkEgg(int index, bool isHatched) {
  CClientContext& context = CClientContext::GetInstance();
  if (!context.HasItemIndex(index)) return;
  ITEM_INFO egg = context.GetItemByIndex(index);
  egg.m_isDamaged = isHatched;
  context.AddOrRemoveItem(egg);
  if (UIWindow* inventory = UIWindowMgr::GetInstance().GetWindow(kWndItem)) inventory->Invalidate();
}

}  // namespace

void HatchEgg(int index) {
  MarkEgg(index, true);
  CClientContext::GetInstance().m_petEggIndex = index;
}

void ForgetHatchedPet() {
  CClientContext& context = CClientContext::GetInstance();
  MarkEgg(context.m_petEggIndex, false);
  context.m_petEggIndex = context.m_petId = context.m_petClass = -1;
  UIWindowMgr::GetInstance().DeleteWindow(kWndPetInfo);
}
