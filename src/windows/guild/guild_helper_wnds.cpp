// What a player without a guild gets in place of its window: tips, and the question for a name. The same question comes
// before a guild is disbanded.
#include <string>

#include "app/messages.h"
#include "app/modes/mode_messages.h"
#include "base/clock.h"
#include "data/tables/tip_table.h"
#include "game/notices.h"
#include "ui/ask_mode.h"
#include "ui/frame_window.h"
#include "ui/make_controls.h"
#include "ui/text/text_viewer.h"
#include "ui/window_mgr.h"
#include "windows/guild/windows.h"

namespace {

void DrawHelperFrame(UIFrameWnd& window, int title) {
  window.DrawBody(window.DrawTitleBar(true, GetMsgString(title)));
  window.DrawButtonBar(2);
}

class UIGuildHelperWnd : public UIFrameWnd {
  static constexpr int kBtnHelp = 299, kBtnCreate = 403;
  static constexpr int kTitle = 2074, kNoGuild = 2075;

  void OnCreate(int cx, int cy) override {
    MakeButton(*this, "guild_helper\\btn_help", kBtnHelp, 8, 76);
    MakeButton(*this, "guild_helper\\create_guild", kBtnCreate, 70, 76);
    MakeButton(*this, "guild_helper\\btn_ok", kBtnOk, cx - 52, cy - 24);
  }

  void OnDraw() override {
    DrawHelperFrame(*this, kTitle);
    TextOut(15, 32, GetMsgString(kNoGuild));
  }

  void OnStoreLayout(WndInfo& info) override {
    info.w = m_w;
    info.h = m_h;
  }

  void OnCommand(const Command& command) override {
    UIWindowMgr& windows = UIWindowMgr::GetInstance();
    RecordCommand(command);
    if (command.id == kBtnOk) {
      for (const WindowId id : {kWndGuildTip, kWndCreateGuild, kWndGuildHelper}) windows.DeleteWindow(id);
    } else if (command.id == kBtnHelp || command.id == kBtnCreate) {
      const WindowId id = command.id == kBtnHelp ? kWndGuildTip : kWndCreateGuild;
      if (!windows.DeleteWindow(id)) windows.MakeWindow(id);
      CarryQuestion();
    }
  }

  // ---- The question hangs at the right edge ----

  void OnLBtnDown(int x, int y) override {
    if (y >= kTitleBarHeight) return;
    UIFrameWnd::OnLBtnDown(x, y);
    FadeQuestion();
  }

  void OnMouseMove(int x, int y) override {
    UIFrameWnd::OnMouseMove(x, y);
    CarryQuestion();
  }

  void OnLBtnUp(int x, int y) override {
    UIFrameWnd::OnLBtnUp(x, y);
    FadeQuestion();
  }

  void CarryQuestion() const {
    UIWindow* question = UIWindowMgr::GetInstance().GetWindow(kWndCreateGuild);
    if (question) question->UIWindow::Move(m_x + m_w + 2, m_y);
  }

  void FadeQuestion() const {
    UIWindow* question = UIWindowMgr::GetInstance().GetWindow(kWndCreateGuild);
    if (question) {
      question->m_targetAlpha = m_targetAlpha;
      question->m_fadeStartTime = NowMs();
    }
  }
};

class UICreateGuildWnd : public UIFrameWnd {
 public:
  explicit UICreateGuildWnd(int mode) : m_disbands(mode != 0) {}

 private:
  static constexpr int kFoundTitle = 2076, kFoundPrompt = 2077, kNameMissing = 2080, kDisbandTitle = 2088,
                       kDisbandPrompt = 2089;  // texts

  void OnCreate(int /*cx*/, int /*cy*/) override {
    m_nameEdit = MakeEdit(*this, 20, 42, 120, 20, 23, 230);
    MakeOkCancel(*this);
    m_enterId = kBtnOk;
    UIWindowMgr::GetInstance().SetFocusEdit(m_nameEdit);
  }

  void OnDraw() override {
    DrawHelperFrame(*this, m_disbands ? kDisbandTitle : kFoundTitle);
    TextOut(10, 22, GetMsgString(m_disbands ? kDisbandPrompt : kFoundPrompt));
  }

  void OnLBtnDown(int /*x*/, int /*y*/) override {}  // it can't be dragged

  void OnCommand(const Command& command) override {
    if (command.id != kBtnOk && command.id != kBtnCancel) return;
    RecordCommand(command);
    if (command.id == kBtnCancel) return Close();
    const std::string name = m_nameEdit->GetText();
    m_nameEdit->SelectAll();
    if (name.empty()) return Chat(GetMsgString(kNameMissing), kChatRed);
    const ModeMessage request = m_disbands ? MM_GUILD_DISBAND : MM_GUILD_CREATE;
    if (m_disbands) Close();
    AskMode(request, ToMsgArg(name.c_str()));
  }

  const bool m_disbands;
  UIEditCtrl* m_nameEdit = nullptr;
};

class UIGuildTipWnd : public UIFrameWnd {
  static constexpr int kTitle = 2078, kLineBytes = 50;

  void OnCreate(int cx, int cy) override {
    UITextViewer* viewer = MakeTextViewer(*this, 10, 22, cx - 15, cy - 55);
    for (const CTipTable::Tip& tip : CTipTable::GetGuildTips().GetAllTips()) {
      for (const std::string& line : tip) viewer->AddText(line, kLineBytes);
    }
    MakeButton(*this, "btn_close", kBtnClose, cx - 50, cy - 24);
  }

  void OnDraw() override { DrawHelperFrame(*this, kTitle); }
};

}  // namespace

void AddGuildHelperWnds() {
  AddWindowSpec({.id = kWndGuildHelper,
                 .make = New<UIGuildHelperWnd>,
                 .size = {200, 100},
                 .place = PlaceShifted(220, 120),
                 .info = kGuildHelperInfo});
  const auto place = PlaceShifted(200, 120);
  AddWindowSpec({.id = kWndCreateGuild, .make = New<UICreateGuildWnd, 0>, .size = {150, 100}, .place = place});
  AddWindowSpec({.id = kWndCreateGuild2, .make = New<UICreateGuildWnd, 1>, .size = {150, 100}, .place = place});
  AddWindowSpec({.id = kWndGuildTip, .make = New<UIGuildTipWnd>, .size = {330, 230}});
}
