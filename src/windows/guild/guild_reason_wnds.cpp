// Why the player leaves his guild, or expels a member.
#include <string>

#include "app/messages.h"
#include "app/modes/mode_messages.h"
#include "ui/ask_mode.h"
#include "ui/frame_window.h"
#include "ui/make_controls.h"
#include "ui/window_mgr.h"
#include "windows/guild/windows.h"

namespace {

class UIGuildLeaveReasonDescWnd : public UIFrameWnd {
 protected:
  static constexpr int kWhyLeave = 523, kWhyExpel = 524;  // texts

  virtual int GetPrompt() const { return kWhyLeave; }
  virtual void SendReason(const std::string& reason) { AskMode(MM_GUILD_LEAVE, ToMsgArg(reason.c_str())); }

 private:
  void OnCreate(int cx, int cy) override {
    m_reasonEdit = MakeEdit(*this, 15, 22, cx - 32, 16, 39, 232);
    MakeLabel(*this, GetMsgString(GetPrompt()), 15, 6, cx - 30);
    MakeButton(*this, "btn_ok", kBtnOk, cx - 101, cy - 32);
    MakeButton(*this, "btn_cancel", kBtnCancel, cx - 55, cy - 32);
    m_enterId = kBtnOk;
    UIWindowMgr::GetInstance().SetFocusEdit(m_reasonEdit);
  }

  void OnDraw() override { DrawSysBox(); }

  void OnCommand(const Command& command) override {
    if (command.id != kBtnOk && command.id != kBtnCancel) return;
    RecordCommand(command);
    if (command.id == kBtnOk) SendReason(m_reasonEdit->GetText());
    Close();
  }

  UIEditCtrl* m_reasonEdit = nullptr;
};

class UIGuildBanReasonDescWnd : public UIGuildLeaveReasonDescWnd {
  int GetPrompt() const override { return kWhyExpel; }

  void SendReason(const std::string& reason) override {
    AskMode(MM_GUILD_EXPEL, ToMsgArg(&m_target), ToMsgArg(reason.c_str()));
  }

  MsgArg OnMessage(const Message& message) override {
    if (message.id != UM_SETINFO) return UIFrameWnd::OnMessage(message);
    if (message.a) m_target = *FromMsgArg<const GuildMemberKey>(message.a);
    return 0;
  }

  GuildMemberKey m_target;
};

}  // namespace

void AddGuildReasonWnds() {
  const auto place = PlaceScaled(200, 120);
  AddWindowSpec(
      {.id = kWndGuildLeaveReasonDesc, .make = New<UIGuildLeaveReasonDescWnd>, .size = {280, 80}, .place = place});
  AddWindowSpec(
      {.id = kWndGuildBanReasonDesc, .make = New<UIGuildBanReasonDescWnd>, .size = {280, 80}, .place = place});
}
