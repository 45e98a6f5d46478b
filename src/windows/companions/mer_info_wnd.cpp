#include <algorithm>
#include <string>

#include "app/home_text.h"
#include "app/messages.h"
#include "app/modes/mode_messages.h"
#include "base/date_text.h"
#include "data/client_context.h"
#include "game/notices.h"
#include "ui/ask_mode.h"
#include "ui/dialogs/message_box.h"
#include "ui/frame_window.h"
#include "ui/make_controls.h"
#include "ui/window_mgr.h"
#include "windows/companions/sheet.h"
#include "windows/companions/windows.h"

namespace {

class UIMerInfoWnd : public UIFrameWnd {
  static constexpr int kUntil = 1184, kLoyalty = 1185, kSummons = 1186, kKills = 1187, kPlainTitle = 1367,
                       kDismissHim = 1370;  // texts
  static constexpr int kBtnSkillList = 305, kBtnDismiss = 306;
  static constexpr struct {
    int firstJob, lastJob, text;
  } kTitles[] = {{6017, 6026, 1181}, {6037, 6046, 1182}, {6027, 6036, 1183}};

  void OnCreate(int /*cx*/, int /*cy*/) override {
    const CClientContext& own = CClientContext::GetInstance();
    MakeCloseButton();
    MakeButton(*this, "btn_fired", kBtnDismiss, 187, 44);
    MakeButton(*this, "btn_skill", kBtnSkillList, 232, 44);
    MakeFighterBars(*this, own.m_merHp, own.m_merMaxHp, own.m_merSp, own.m_merMaxSp);
  }

  void OnDraw() override {
    const CClientContext& own = CClientContext::GetInstance();
    const std::string name =
        GetEllipsisText(own.m_merName.empty() ? HomeText("용병", "Mercenary") : own.m_merName, m_w - 140);
    DrawFighterSheet(*this, GetTitle(own.m_merActorValue), own.m_merStats, own.m_merLevel);
    DrawSheet(*this, {{100, 111, GetMsgString(kUntil)},
                      {100, 135, GetMsgString(kLoyalty)},
                      {100, 159, GetMsgString(kSummons)},
                      {230, 133, GetMsgString(kKills)}});
    TextOut(136, 24, name, 0, 0, 12, Rgb(100, 100, 100));
    TextOut(135, 24, name);
    if (own.m_merActorValue == -1) return;

    DrawFighterPoints(*this, own.m_merHp, own.m_merMaxHp, own.m_merSp, own.m_merMaxSp);
    TextOut(155, 111, FormatDate(GetMsgString(kTextDateFormat), own.m_merExpireTime), 0, 0, 12, Rgb(255, 0, 0));
    const std::string kills = std::to_string(own.m_merKills);
    DrawSheet(*this, {{170, 133, std::to_string(own.m_merLoyalty), SheetText::kNumber},
                      {170, 157, std::to_string(own.m_merSummons), SheetText::kNumber},
                      {std::min(245, m_w - 4 - GetTextWidth(kills, 0, 1, 14)), 157, kills, SheetText::kNumber}});
  }

  static int GetTitle(int job) {
    for (const auto& [firstJob, lastJob, text] : kTitles) {
      if (job >= firstJob && job <= lastJob) return text;
    }
    return kPlainTitle;
  }

  void OnCommand(const Command& command) override {
    UIWindowMgr& windows = UIWindowMgr::GetInstance();
    switch (command.id) {
      case kBtnOk:
        return Invalidate();
      case kBtnClose:
        return Close();
      case kBtnSkillList:
        if (!windows.DeleteWindow(kWndSkillListMer)) windows.MakeWindow(kWndSkillListMer);
        return;
      case kBtnDismiss:
        return Dismiss();
    }
  }

  // The window may go while the box waits.
  static void Dismiss() {
    constexpr int kDismiss = 2;
    if (NoticeBox(GetMsgString(kDismissHim), UIMessageBox::kOkCancel) != kBtnYes) return;
    AskMode(MM_MERC_COMMAND, kDismiss);
    for (const WindowId id : {kWndMerInfo, kWndSkillListMer}) UIWindowMgr::GetInstance().DeleteWindow(id);
    CClientContext::GetInstance().ClearMerInfo();
    CClientContext::GetInstance().m_merKnown = 0;
  }
};

}  // namespace

void AddMerInfoWnd() {
  AddWindowSpec({.id = kWndMerInfo,
                 .make = New<UIMerInfoWnd>,
                 .size = {280, 180},
                 .place = PlaceScaled(185, 400, -60),
                 .info = kMerInfoInfo,
                 .mayOpen = [] { return CClientContext::GetInstance().m_merActorValue != -1; }});
}
