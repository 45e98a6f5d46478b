#include "windows/items/item_drop_cnt_wnd.h"

#include <utility>

#include "game/game_mode.h"
#include "ui/make_controls.h"
#include "ui/window_mgr.h"
#include "windows/items/item_base_wnd.h"
#include "windows/items/item_drops.h"
#include "windows/items/windows.h"

void UIItemDropCntWnd::Ask(int greatest, std::function<void(int)> answer, int first, std::function<bool()> mayGo) {
  auto* window = dynamic_cast<UIItemDropCntWnd*>(UIWindowMgr::GetInstance().MakeWindow(kWndItemDropCnt));
  if (window) {
    window->Begin(greatest, first > 0 ? first : greatest, std::move(answer));
    window->m_mayGo = std::move(mayGo);
  } else {
    EndItemDrag();
  }
}

void UIItemDropCntWnd::OnCreate(int cx, int /*cy*/) {
  constexpr int kDigits = 10;
  m_countEdit = MakeEdit(*this, 8, 23, 76, 16, kDigits, 232);
  MakeButton(*this, "btn_ok", kBtnOk, cx - 92, 21);
  MakeButton(*this, "btn_cancel", kBtnCancel, cx - 48, 21);
  m_enterId = kBtnOk;
  m_escId = kBtnCancel;
}

void UIItemDropCntWnd::OnDraw() {
  DrawSysBox();
  const CGameMode* mode = GetGameMode();
  ITEM_INFO item;
  if (const auto idText = mode ? mode->GetDragItemIdText() : std::nullopt) {
    item.m_itemName = *idText;
    item.m_isIdentified = mode->m_dragInfo.identified;
  }
  const std::string name = m_replayedName.empty() && !item.m_itemName.empty() ? item.GetDisplayName() : m_replayedName;
  TextOut(8, 6, GetEllipsisText(name, m_w - 16));
}

void UIItemDropCntWnd::OnProcess() {
  if (m_mayGo && !m_mayGo()) Answer(0);
}

void UIItemDropCntWnd::SetShow(int show) {
  UIFrameWnd::SetShow(show);
  if (show) return;
  m_answer = nullptr;
  m_mayGo = nullptr;
  m_replayedName.clear();
}

void UIItemDropCntWnd::Begin(int greatest, int first, std::function<void(int)> answer) {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  windows.ShowWindow(kWndItemDropCnt, 1);
  m_greatest = greatest;
  m_answer = std::move(answer);
  m_countEdit->SetText(std::to_string(first));
  windows.SetFocusEdit(m_countEdit);
  m_countEdit->SelectAll();
  Invalidate();
}

void UIItemDropCntWnd::Answer(int count) {
  const WindowRef self(this);
  if (const auto answer = std::exchange(m_answer, nullptr); answer && count > 0) answer(count);
  if (self) SetShow(0);
  EndItemDrag();
}

MsgArg UIItemDropCntWnd::SendMsg(UIWindow* sender, int message, MsgArg val1, MsgArg val2, MsgArg val3, MsgArg val4) {
  const bool isOk = message == UM_ENTER || (message == UM_COMMAND && val1 == kBtnOk);
  if (isOk || (message == UM_COMMAND && val1 == kBtnCancel)) {
    if (!IsShow()) return 0;
    RecordEditTexts();
    RecordUIAction(isOk ? kBtnOk : kBtnCancel, 0, 0, 0);
    Answer(isOk ? ReadTypedNumber(m_countEdit->GetText(), m_greatest) : 0);
  } else if (const CGameMode* mode = GetGameMode(); mode && message == UM_SETSTATE) {
    Begin(mode->m_dragInfo.count, mode->m_dragInfo.count, [](int count) { AskServer(MM_DROP_DRAGGED_COUNT, count); });
  } else if (message == UM_REFRESHTEXT) {
    m_replayedName = TextFromMsgArg(val2);
    Invalidate();
  } else {
    return UIFrameWnd::SendMsg(sender, message, val1, val2, val3, val4);
  }
  return 0;
}

void AddItemDropCntWnd() {
  AddWindowSpec({.id = kWndItemDropCnt,
                 .make = New<UIItemDropCntWnd>,
                 .size = {182, 46},
                 .place = PlaceLowDialog,
                 .flags = WindowSpec::kHidden | WindowSpec::kKeepsShow});
}
