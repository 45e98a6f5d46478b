#include "ui/buttons/button.h"

#include "app/modes/mode.h"
#include "data/client_context.h"
#include "data/scripts/lua_host.h"
#include "ui/buttons/press_end.h"
#include "ui/controls/control_mouse.h"
#include "ui/interface_bitmap.h"
#include "ui/manager/skin_mgr.h"
#include "ui/window_mgr.h"

namespace {

enum State { kNormal, kHover, kPressed };

}  // namespace

void UIButton::OnDraw() {
  constexpr const char* kPictures[] = {"유저인터페이스\\sml_button_up.bmp", "유저인터페이스\\sml_button_act.bmp",
                                       "유저인터페이스\\sml_button_down.bmp"};
  if (m_state < kNormal || m_state > kPressed) return;
  DrawBitmap(0, 0, GetInterfaceBitmap(kPictures[m_state]), false);
  TextOut(0, 0, m_text);
}

void UIButton::ChangeState(int state) {
  if (state != m_state) SetState(state);
}

void UIButton::OnLBtnDown(int /*x*/, int /*y*/) {
  if (m_disabled) return;
  UIWindowMgr::GetInstance().SetCapture(this);
  SetState(kPressed);
}

void UIButton::OnMouseMove(int x, int y) {
  if (m_disabled) return;
  const bool isInside = Rect{0, 0, m_w, m_h}.Contains(x, y);
  const bool isHeld = UIWindowMgr::GetInstance().GetCapture() == this;
  ChangeState(!isInside ? kNormal : isHeld ? kPressed : kHover);
  // The basic information window opens its row of buttons under the mouse.
  if (m_parent && (m_parent->m_id == kWndBasicInfo || m_parent->m_id == kWndButtonsOfBasic)) {
    m_parent->SendMsg(this, UM_COMMAND, kCmdButtonTouched, m_state != kNormal);
  }
}

void UIButton::OnGlobalMouseMove(int x, int y) {
  if (!Rect{m_x, m_y, m_x + m_w + 1, m_y + m_h + 1}.Contains(x, y)) ChangeState(kNormal);
}

void UIButton::OnLBtnUp(int x, int y) {
  if (EndPress(*this, x, y)) Click();  // last: the click may close the window
}

void UIButton::Click() {
  constexpr int kConfirm = 277;
  if (!m_parent) {
    constexpr int kButtonClicked = 0;
    if (CMode* mode = CModeController::GetInstance().GetMode()) mode->SendMsg(kButtonClicked, m_id, m_value);
    return;
  }
  if (!UIWindowMgr::GetInstance().GetReplayPolicy(UIWindowMgr::kWorksInReplay, m_parent->m_id)) return;
  if (m_id == kBtnOk || m_id == kConfirm) m_parent->RecordEditTexts();
  m_parent->SendMsg(this, UM_COMMAND, m_id, m_value);
}

void UIButton::OnSetCursor(int /*x*/, int /*y*/) { SetHandCursor(!m_disabled); }

// What closing and folding a window does, with its key, is known to the scripts.
void UIButton::TakeToolTipFromScripts() {
  if (!m_parent || m_parent->m_id == kWndNavigation || (m_id != kBtnClose && m_id != kBtnMini)) return;
  if (m_id == kBtnMini && m_parent->m_id != kWndBasicInfo) {
    m_toolTip.clear();
  } else if (CLuaHost* host = CClientContext::GetInstance().m_luaHost) {
    host->CallFunc("GetBeHaviorOfWindow", "d>s", m_parent->m_id, &m_toolTip);
  }
}

void UIButton::OnMouseHover(int x, int y) {
  TakeToolTipFromScripts();
  if (m_disabled) return;
  ShowHoverText(*this, m_toolTip, 0, -20);
  OnMouseMove(x, y);
}

void UIButton::SetDisable(std::uint8_t isDisabled) {
  m_disabled = isDisabled;
  Invalidate();
}

void UIButton::SetEnable(std::uint8_t isEnabled) {
  SetDisable(!isEnabled);
  m_show = isEnabled;
}

UIColorButton::UIColorButton()
    : m_hotColor(CSkinMgr::GetInstance().GetColorChip(6, 2)),
      m_normalColor(CSkinMgr::GetInstance().GetColorChip(18, 2)) {}

void UIColorButton::OnDraw() {
  constexpr int kFontSize = 12, kPressed = 2;
  constexpr ColorRef kWhite(0xFFFFFF), kBlack(0);
  ClearDC(CSkinMgr::GetInstance().GetColorChip(22, 2));
  DrawBox(1, 1, m_w - 2, m_h - 2, m_state == 0 ? m_normalColor : m_hotColor);
  const int down = m_state == kPressed;
  const int x = (m_w - GetTextWidth(m_text)) / 2 + down, y = (m_h - kFontSize) / 2 + down;
  TextOut(x + 1, y + 1, m_text, 0, 0, kFontSize, kWhite);
  TextOut(x, y, m_text, 0, 0, kFontSize, kBlack);
}
