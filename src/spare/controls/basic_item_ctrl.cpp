#include "spare/controls/basic_item_ctrl.h"

#include "app/messages.h"
#include "data/client_context.h"
#include "data/drag_info.h"
#include "ui/controls/control_mouse.h"
#include "ui/interface_bitmap.h"
#include "ui/window_mgr.h"

namespace {

constexpr ColorRef kBlack(0), kWhite(0xFFFFFF);

bool PassesFilter(int type, int filter) {
  switch (filter) {
    case UIBasicItemCtrl::kAll:
      return true;
    case UIBasicItemCtrl::kUsable:
      return CClientContext::IsItemTypeUse(type);
    case UIBasicItemCtrl::kWorn:
      return CClientContext::IsItemTypeEquip(type);
    case UIBasicItemCtrl::kOthers:
      return CClientContext::IsItemTypeEtc(type);
    default:
      return type == filter;
  }
}

}  // namespace

void UIBasicItemCtrl::Create(std::uint8_t source) {
  m_source = source;
  UIWindow::Create(36, 32);
}

void UIBasicItemCtrl::SetItem(const ITEM_INFO& item) {
  m_item = item;
  Invalidate();
}

void UIBasicItemCtrl::SetItemById(int id, bool isIdentified) {
  ITEM_INFO item = CClientContext::GetInstance().GetItemByIdText(std::to_string(id), false);
  if (item.m_itemIndex == 0) item.SetItemId(id);
  item.m_isIdentified = isIdentified;
  SetItem(item);
}

void UIBasicItemCtrl::SetItemByIndex(int index, bool isIdentified) {
  ITEM_INFO item = CClientContext::GetInstance().GetItemByIndex(index);
  item.m_isIdentified = isIdentified;
  SetItem(item);
}

bool UIBasicItemCtrl::IsAccepted(const ITEM_INFO& item) const {
  return item.m_itemIndex != 0 && PassesFilter(item.m_itemType, m_typeFilter) &&
         (m_locationMask == -1 || (item.m_location & static_cast<std::uint32_t>(m_locationMask)));
}

void UIBasicItemCtrl::DragAndDrop(int x, int y, DragInfo* drag) {
  if (!drag->isSkill && drag->kind == m_source) {
    const ITEM_INFO item = CClientContext::GetInstance().GetItemByIndex(drag->id);
    if (IsAccepted(item)) SetItem(item);
  }
  UIWindow::DragAndDrop(x, y, drag);
}

void UIBasicItemCtrl::OnLBtnDblClk(int /*x*/, int /*y*/) { SetItem({}); }

void UIBasicItemCtrl::OnRBtnDown(int /*x*/, int /*y*/) {
  if (m_item.m_itemName.empty()) return;
  UIWindow* description = UIWindowMgr::GetInstance().MakeWindow(kWndItemCollection);
  if (description) description->SendMsg(nullptr, UM_SHOWITEMINFO, ToMsgArg(&m_item));
}

void UIBasicItemCtrl::OnMouseHover(int /*x*/, int /*y*/) {
  if (m_item.m_itemIndex != 0) {
    ShowHoverText(*this, FormatMsg(kTextNameAndCount, m_item.GetDisplayName(), m_item.m_count), 0, 0);
  } else {
    ShowHoverText(*this, m_item.m_itemName.empty() ? m_emptyText : m_item.GetDisplayName(), 0, 0);
  }
}

void UIBasicItemCtrl::OnDraw() {
  const bool isSet = !m_item.m_itemName.empty(), isOwned = m_item.m_itemIndex != 0;
  ClearDC(ToColorRef(kColorKey));
  DrawBitmap(0, 0,
             GetInterfaceBitmap(isSet && !isOwned ? "유저인터페이스\\ExMacro\\no_item.bmp"
                                                  : "유저인터페이스\\basic_interface\\itemwin_mid.bmp"),
             false);
  if (!isSet) return;
  const std::string icon = CClientContext::GetItemIconPath(m_item.m_itemName, m_item.m_isIdentified);
  DrawBitmap(4, 0, GetInterfaceBitmap(icon), true);
  if (!isOwned || m_item.m_count == 0) return;
  TextOutWithOutline(m_item.m_count < 1000 ? 18 : 4, 15, std::to_string(m_item.m_count), 0, kBlack, kWhite, 0, 11);
}
