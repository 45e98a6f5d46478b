#include "spare/controls/basic_skill_ctrl.h"

#include "base/text.h"
#include "data/client_context.h"
#include "data/drag_info.h"
#include "data/skills/skill_info.h"
#include "ui/controls/control_mouse.h"
#include "ui/interface_bitmap.h"
#include "ui/window_mgr.h"

void UIBasicSkillCtrl::DragAndDrop(int x, int y, DragInfo* drag) {
  if (drag->isSkill) {
    const SKILL_INFO skill = CClientContext::GetInstance().GetSkillById(drag->id);
    if (skill.m_isValid && skill.m_level != 0 && skill.m_targetType != 0) {
      m_skillId = skill.m_skillId;
      m_useLevel = drag->level;
      Invalidate();
    }
  }
  UIWindow::DragAndDrop(x, y, drag);
}

void UIBasicSkillCtrl::OnLBtnDblClk(int /*x*/, int /*y*/) {
  m_skillId = -1;
  Invalidate();
}

void UIBasicSkillCtrl::OnRBtnDown(int x, int y) {
  if (m_skillId == -1) return;
  UIWindow* description = UIWindowMgr::GetInstance().MakeWindow(kWndSkillDescribe);
  if (!description) return;
  description->SendMsg(nullptr, UM_SHOWSKILLINFO, m_skillId);
  Point at{x + 24, y};
  GetGlobalPos(at.x, at.y);
  description->Move(at.x, at.y);
}

void UIBasicSkillCtrl::OnMouseHover(int /*x*/, int /*y*/) {
  const SKILL_INFO skill = CClientContext::GetInstance().GetSkillById(m_skillId);
  if (!skill.m_isValid) return;
  const bool isPercent = CClientContext::IsPercentSpSkill(m_skillId);
  ShowHoverText(*this,
                FormatToString(isPercent ? "%s Use Lv %d (Sp : %d%%)" : "%s Use Lv %d (Sp : %d)", skill.GetName(),
                               skill.m_level, skill.GetLevelUseSpAmount(skill.m_level)),
                0, 0);
}

void UIBasicSkillCtrl::OnDraw() {
  constexpr ColorRef kBlack(0), kWhite(0xFFFFFF);
  ClearDC(ToColorRef(kColorKey));
  const SKILL_INFO skill = CClientContext::GetInstance().GetSkillById(m_skillId);
  if (!skill.m_isValid) {
    DrawBitmap(0, 0, GetInterfaceBitmap("유저인터페이스\\basic_interface\\no_skill.bmp"), false);
    return;
  }
  DrawBitmap(0, 0, GetInterfaceBitmap(CClientContext::GetItemBitmapPath(skill.GetIdName())), true);
  const int level = m_useLevel > 0 ? m_useLevel : skill.m_level;
  if (level == 0) return;
  const std::string text = std::to_string(level);
  TextOutWithOutline(m_w - GetTextWidth(text, 0, 0, 11), 12, text, 0, kBlack, kWhite, 0, 11);
}
