#include <algorithm>
#include <sstream>
#include <string>
#include <vector>

#include "app/home_text.h"
#include "base/text.h"
#include "data/client_context.h"
#include "platform/files.h"
#include "ui/controls/tab_control.h"
#include "ui/frame_window.h"
#include "ui/make_controls.h"
#include "ui/manager/skin_mgr.h"
#include "ui/window_mgr.h"
#include "windows/options/windows.h"

namespace {

constexpr int kBehaviorsOfList = 100;

// The file is run at each start. It gets nothing but numbers from here, a line for each behaviour that was changed.
void StoreUserKey(int behavior, int key, int modifier) {
  constexpr char kFile[] = "SaveData\\UserKeys_s.lua";
  const std::string call = FormatToString("ResetTheHotKey(%d, %d, ", behavior / kBehaviorsOfList, behavior);
  const Bytes old = platform::ReadFile(kFile).value_or(Bytes());
  std::istringstream lines(std::string(old.begin(), old.end()));
  std::string script;
  for (std::string line; std::getline(lines, line);) {
    if (!line.starts_with(call)) script += line + '\n';
  }
  platform::MakeFolder("SaveData");
  platform::WriteFile(kFile, script + call + FormatToString("%d, %d)\n", key, modifier));
}

void BindUserKey(CLuaHost& scripts, int behavior, int key, int modifier) {
  if (scripts.CallFunc("ResetTheHotKey", "dddd", behavior / kBehaviorsOfList, behavior, key, modifier)) {
    StoreUserKey(behavior, key, modifier);
  }
}

// Which key does what. While it is open it gets all keys; the next one goes to the chosen row.
class UIHotKeyWnd : public UIFrameWnd {
  static constexpr int kTop = 42, kRowHeight = 18, kFooter = 46, kKeyWidth = 110, kNone = -1;

  struct Row {
    int behavior;
    HotKeyInfo info;
  };

  // Each start sets these again.
  static bool IsFixed(int behavior) { return behavior == 132 || behavior == 135; }

  void OnCreate(int cx, int cy) override {
    MakeCloseButton();
    m_tabs = new UITabControl;
    m_tabs->CreateInSkinColors(UITabControl::kTop, 18, 16, false);
    m_tabs->Move(6, kTop - 21);
    m_tabs->AddTab(HomeText("단축 창", "Shortcut bar"));
    m_tabs->AddTab(HomeText("인터페이스", "Interface"));
    m_tabs->AddTab(HomeText("매크로", "Macros"));
    AddChild(m_tabs);
    m_scrollBar = MakeScrollBar(*this, cx - 17, kTop, CountVisibleRows() * kRowHeight);
    MakeCheckBox(*this, HomeText("Enter 키로 입력 줄 열고 닫기", "Enter opens and closes the chat line"), kCheckBox, 8,
                 cy - 22, UIWindowMgr::GetInstance().m_inputLineToggle);
    ReadRows();
  }

  int CountVisibleRows() const { return std::max((m_h - kTop - kFooter) / kRowHeight, 1); }

  void ReadRows() {
    CClientContext& context = CClientContext::GetInstance();
    const int list = m_tabs->m_curTab;
    m_rows.clear();
    for (int position = 0, count = context.GetHotKeyCount(list); position < count; ++position) {
      const int index = context.GetHotKeyIndex(list, position);
      m_rows.push_back({list * kBehaviorsOfList + index, context.GetHotKeyInfo(list, index)});
    }
    m_scrollBar->SetRows(static_cast<int>(m_rows.size()), CountVisibleRows());
    Choose(kNone);
  }

  void Choose(int behavior) {
    m_chosen = behavior;
    m_hint = behavior == kNone
                 ? HomeText("키를 바꿀 줄을 누르세요.", "Click a row to give it another key.")
                 : HomeText("새 키를 누르세요. Esc: 그대로 두기", "Press the new key. Esc keeps the old one.");
    Invalidate();
  }

  void Refuse() {
    m_hint = HomeText("이 키는 바꿀 수 없습니다.", "This key can't be changed.");
    Invalidate();
  }

  void OnDraw() override {
    const CSkinMgr& skin = CSkinMgr::GetInstance();
    const int keyX = m_w - 20 - kKeyWidth, top = m_scrollBar->GetPos();
    DrawBody(DrawTitleBar(true, HomeText("단축키 설정", "Hot Keys")));
    for (int i = 0; i < CountVisibleRows() && top + i < std::ssize(m_rows); ++i) {
      const auto& [behavior, info] = m_rows[top + i];
      const int y = kTop + i * kRowHeight;
      const ColorRef color = IsFixed(behavior) ? Rgb(140, 140, 140) : ColorRef();
      if (behavior == m_chosen) DrawBox(6, y, m_w - 26, kRowHeight - 1, ColorRef(0xFBDFCA));
      DrawBoxOutline(keyX, y, kKeyWidth, kRowHeight - 1, skin.GetColorChip(14, 6));
      TextOut(9, y + 2, GetEllipsisText(info.secondText, keyX - 12), 0, 0, 12, color);
      TextOut(keyX + 4, y + 2, GetEllipsisText(info.firstText, kKeyWidth - 8), 0, 0, 12, color);
    }
    TextOut(8, m_h - kFooter + 5, m_hint, 0, 0, 12, Rgb(30, 80, 160));
  }

  void OnLBtnDown(int x, int y) override {
    const int shown = (y - kTop) / kRowHeight, row = shown + m_scrollBar->GetPos();
    if (y < kTop || shown >= CountVisibleRows() || row >= std::ssize(m_rows)) return UIFrameWnd::OnLBtnDown(x, y);
    const int behavior = m_rows[row].behavior;
    Choose(IsFixed(behavior) ? kNone : behavior);
    if (IsFixed(behavior)) Refuse();
  }

  void OnLBtnDblClk(int x, int y) override { OnLBtnDown(x, y); }

  MsgArg OnMessage(const Message& message) override {
    if (message.id == UM_TABCHANGED) {
      m_scrollBar->SetPos(0);
      ReadRows();
    } else if (message.id == UM_HOTKEY && message.a == UIWindowMgr::kEscape) {
      if (m_chosen != kNone) {
        Choose(kNone);
      } else {
        Close();
      }
    } else if (message.id == UM_HOTKEY && message.a == UIWindowMgr::kMayBeHotKey && m_chosen != kNone) {
      TakeKey();
    }
    return UIFrameWnd::OnMessage(message);
  }

  // A key does one thing: who had it loses it.
  void TakeKey() {
    const UIWindowMgr& windows = UIWindowMgr::GetInstance();
    CLuaHost* scripts = CClientContext::GetInstance().m_luaHost;
    if (!scripts) return;
    int holder = kNone;
    scripts->CallFunc("GetBehaviorOfHotKey", "dd>d", windows.m_lastKey, windows.m_lastModifier, &holder);
    if (IsFixed(holder)) return Refuse();
    if (holder >= 0) BindUserKey(*scripts, holder, 0, 0);
    BindUserKey(*scripts, m_chosen, windows.m_lastKey, windows.m_lastModifier);
    const bool isTaken = holder >= 0 && holder != m_chosen;
    ReadRows();
    if (!isTaken) return;
    const HotKeyInfo loser =
        CClientContext::GetInstance().GetHotKeyInfo(holder / kBehaviorsOfList, holder % kBehaviorsOfList);
    m_hint = GetEllipsisText(
        FormatToString(HomeText("키가 없어졌습니다: %s", "Now without a key: %s"), loser.secondText), m_w - 16);
  }

  void OnCommand(const Command& command) override {
    if (command.id != kCheckBox) return UIFrameWnd::OnCommand(command);
    UIWindowMgr::GetInstance().m_inputLineToggle = command.value != 0;
  }

  UITabControl* m_tabs = nullptr;
  std::vector<Row> m_rows;
  int m_chosen = kNone;  // a behaviour
  std::string m_hint;
};

}  // namespace

void AddHotKeyWnd() { AddWindowSpec({.id = kWndHotKey, .make = New<UIHotKeyWnd>, .flags = WindowSpec::kScripted}); }
