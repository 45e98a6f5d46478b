// How a party shares, the name of a new one, and whom to invite.
#include <array>
#include <string>

#include "app/client_info.h"
#include "app/messages.h"
#include "app/modes/mode_messages.h"
#include "data/client_context.h"
#include "game/notices.h"
#include "ui/ask_mode.h"
#include "ui/frame_window.h"
#include "ui/make_controls.h"
#include "ui/window_mgr.h"
#include "windows/social/placing.h"
#include "windows/social/windows.h"

namespace {

bool HasParty() { return CClientContext::GetInstance().GetPartyMemberCount() > 0; }

class UIPartySettingWnd : public UIFrameWnd {
 public:
  // The window's height tells what it is for.
  enum Form { kNoParty = 180, kNaming = 220, kInParty = 245 };

 protected:
  static constexpr int kTallBar = 2;

  void OnLBtnDown(int x, int y) override {
    if (y < kTitleBarHeight) UIFrameWnd::OnLBtnDown(x, y);
  }

  void MakeNameEdit(int y, int width) {
    m_nameEdit = MakeEdit(*this, 20, y, width, 20, 23, 230);
    m_enterId = kBtnOk;
    UIWindowMgr::GetInstance().SetFocusEdit(m_nameEdit);
  }

  UIEditCtrl* m_nameEdit = nullptr;

 private:
  static constexpr int kSettings = 291, kLeaderOnly = 294, kFormParty = 2054, kPartyName = 2057, kNameMissing = 2073;
  enum Rule { kExperience, kPickUp, kDistribution, kRules };  // as in CClientContext::m_partyOptions
  static constexpr struct {
    int heading, choices[2];
  } kRuleTexts[kRules] = {{292, {287, 288}}, {293, {289, 290}}, {738, {739, 740}}};

  static bool MayChoose() { return !HasParty() || CClientContext::GetInstance().m_isPartyLeader; }
  int GetFirstRule() const { return m_h == kInParty ? kExperience : kPickUp; }
  int GetHeadingY(int rule) const {
    const int offset = m_h == kInParty ? 70 : m_h == kNaming ? 50 : 5;
    return rule == kExperience ? 22 : offset + (rule == kPickUp ? 17 : 82);
  }

  void OnCreate(int /*cx*/, int cy) override {
    constexpr int kCannotShare = 2;
    m_options = CClientContext::GetInstance().m_partyOptions;
    if (m_options[kExperience] == kCannotShare) m_options[kExperience] = 0;
    for (int rule = GetFirstRule(); rule < kRules; ++rule) {
      for (int choice : {0, 1}) {
        UIRadioBtn* radio = MakeRadio(*this, GetMsgString(kRuleTexts[rule].choices[choice]), 20,
                                      GetHeadingY(rule) + 20 + 20 * choice, 160, m_options[rule] == choice);
        if (g_serviceType == kServiceBrazil) radio->Resize(160, 17);
        m_radios[rule][choice] = radio;
      }
    }
    MakeOkCancel(*this);
    MakeCloseButton("Alt+P");
    if (cy == kNaming) MakeNameEdit(38, 100);
  }

  // The lead may pass on while the window is open.
  void OnProcess() override {
    const int mayChoose = MayChoose();
    for (const auto& rule : m_radios) {
      for (UIRadioBtn* radio : rule) {
        if (!radio || radio->m_enabled == mayChoose) continue;
        radio->m_enabled = mayChoose;
        radio->Invalidate();
      }
    }
  }

  void OnTakeLayout(const WndInfo& /*info*/) override { MoveOnScreen(*this, m_x, m_y); }

  void OnDraw() override {
    DrawBody(DrawTitleBar(true, GetMsgString(m_h == kNaming ? kFormParty : kSettings)));
    DrawButtonBar(kTallBar);
    if (m_h == kNaming) TextOut(10, 22, GetMsgString(kPartyName));
    for (int rule = GetFirstRule(); rule < kRules; ++rule) {
      TextOut(10, GetHeadingY(rule), GetMsgString(kRuleTexts[rule].heading));
    }
  }

  MsgArg OnMessage(const Message& message) override {
    if (message.id != UM_REFRESH) return UIFrameWnd::OnMessage(message);
    if (m_h == kNoParty) {
      Close();
    } else {
      ShowPartyOptions();
    }
    return 0;
  }

  // What the leader has chosen and not yet sent stays.
  void ShowPartyOptions() {
    for (int rule = 0; rule < kRules; ++rule) {
      if (!m_isChosen[rule] || !MayChoose()) m_options[rule] = CClientContext::GetInstance().m_partyOptions[rule];
    }
    for (int rule = GetFirstRule(); rule < kRules; ++rule) {
      for (int choice : {0, 1}) m_radios[rule][choice]->SetState(m_options[rule] == choice);
    }
    Invalidate();
  }

  void OnCommand(const Command& command) override {
    if (command.id == kBtnOk) Confirm();
    if (command.id == kBtnCancel || command.id == kBtnClose) Close();
    if (command.id == kRadioButton) Choose(command.sender);
  }

  void Choose(const UIWindow* radio) {
    if (!MayChoose()) return ChatRaised(GetMsgString(kLeaderOnly), kChatPaleCyan, kChatPartyStatus);
    for (int rule = GetFirstRule(); rule < kRules; ++rule) {
      const int choice = ChooseRadio(m_radios[rule], radio);
      if (choice < 0) continue;
      m_options[rule] = choice;
      m_isChosen[rule] = true;
    }
  }

  void Confirm() {
    const CClientContext& context = CClientContext::GetInstance();
    if (m_nameEdit && !HasParty()) {
      const std::string name = m_nameEdit->GetText();
      if (name.empty()) return Chat(GetMsgString(kNameMissing), kChatRed);
      AskMode(MM_SET_PARTY_NAME, ToMsgArg(name.c_str()));
    }
    Close();
    if (!HasParty()) {
      AskMode(MM_CREATE_PARTY, 0, m_options[kPickUp], m_options[kDistribution]);
    } else if (context.m_isPartyLeader && m_options != context.m_partyOptions) {
      AskMode(MM_PARTY_OPTIONS, m_options[kExperience], m_options[kPickUp], m_options[kDistribution]);
    }
  }

  std::array<int, kRules> m_options{};
  std::array<bool, kRules> m_isChosen{};
  UIRadioBtn* m_radios[kRules][2] = {};
};

// It stays open for the next name.
class UIPartyInvitationToWnd : public UIPartySettingWnd {
  static constexpr int kTitle = 2056, kPrompt = 2058, kNobodyNamed = 2072;

  void OnCreate(int /*cx*/, int /*cy*/) override {
    MakeNameEdit(42, 120);
    MakeOkCancel(*this);
  }

  void OnDraw() override {
    DrawBody(DrawTitleBar(true, GetMsgString(kTitle)));
    DrawButtonBar(kTallBar);
    TextOut(10, 22, GetMsgString(kPrompt));
  }

  MsgArg OnMessage(const Message& message) override { return UIFrameWnd::OnMessage(message); }

  void OnCommand(const Command& command) override {
    if (command.id == kBtnCancel) Close();
    if (command.id != kBtnOk) return;
    const std::string name = m_nameEdit->GetText();
    m_nameEdit->SelectAll();
    if (name.empty()) return Chat(GetMsgString(kNobodyNamed), kChatRed);
    AskMode(MM_PARTY_INVITE, ToMsgArg(name.c_str()));
  }
};

}  // namespace

void AddPartyWnds() {
  for (const WindowId id : {kWndPartySetting, kWndPartySetting2}) {
    AddWindowSpec({.id = id,
                   .make = New<UIPartySettingWnd>,
                   .chooseSize =
                       [id](Size) {
                         using enum UIPartySettingWnd::Form;
                         return Size{130, id == kWndPartySetting2 ? kNaming : HasParty() ? kInParty : kNoParty};
                       },
                   .place = PlaceScaled(200, 120),
                   .info = kPartySettingInfo,
                   // One window answers to both ids, in the form in which it was opened.
                   .afterMake =
                       [](UIWindow* window) {
                         auto& byId = UIWindowMgr::GetInstance().m_windowById;
                         byId[kWndPartySetting] = byId[kWndPartySetting2] = window;
                       }});
  }
  AddWindowSpec({.id = kWndPartyInvitationTo,
                 .make = New<UIPartyInvitationToWnd>,
                 .size = {150, 100},
                 .place = PlaceScaled(200, 120)});
}
