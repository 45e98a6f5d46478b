#include <string>

#include "app/messages.h"
#include "data/client_context.h"
#include "ui/ask_mode.h"
#include "ui/controls/bar_graph.h"
#include "ui/make_controls.h"
#include "ui/window_mgr.h"
#include "windows/companions/named_companion_wnd.h"
#include "windows/companions/sheet.h"
#include "windows/companions/windows.h"

namespace {

class UIHomunInfoWnd : public UINamedCompanionWnd {
 public:
  explicit UIHomunInfoWnd(CClientContext& context = CClientContext::GetInstance())
      : UINamedCompanionWnd({context.m_homunActorValue, context.m_homunName, context.m_homunRenamed, 1, MM_HOMUN_RENAME,
                             kNameTooLong, kRenameIt}),
        m_context(context) {}

 private:
  static constexpr int kWearsNone = 600, kTitle = 936, kNameTooLong = 938, kRenameIt = 939, kDeleteIt = 955,
                       kExperience = 1019;  // texts
  static constexpr int kBtnSkillList = 245, kBtnFeed = 246, kBtnDelete = 247;
  enum HomunCommand { kFeed = 1, kDelete };

  void OnCreate(int /*cx*/, int /*cy*/) override {
    const CClientContext& own = m_context;
    MakeCloseButton();
    MakeNameControls(22, 232);
    MakeButton(*this, "btn_del", kBtnDelete, 187, 44);
    MakeButton(*this, "btn_skill", kBtnSkillList, 232, 44);
    MakeButton(*this, "btn_feed", kBtnFeed, 210, 155);
    MakeFighterBars(*this, own.m_homunHp, own.m_homunMaxHp, own.m_homunSp, own.m_homunMaxSp);
    auto* experience = MakeChild<UIBarGraph4>(101, 119, 102, 6);
    experience->SetValue(&own.m_homunExp, &own.m_homunNextExp);
    experience->m_noWarning = true;
    MakeChild<UIBarGraph4>(101, 145, 102, 6)->SetValue(&own.m_homunHunger, &own.m_homunMaxHunger);
  }

  void OnDraw() override {
    const CClientContext& own = m_context;
    DrawFighterSheet(*this, kTitle, own.m_homunStats, own.m_homunLevel);
    DrawSheet(*this, {{100, 105, GetMsgString(kExperience)},
                      {100, 131, GetMsgString(kTextHunger)},
                      {100, 159, GetMsgString(kTextIntimacy)},
                      {140, 159, ":"},
                      {216, 105, GetMsgString(kTextAccessory)}});
    DrawGivenName();
    if (own.m_homunActorValue == -1) return;

    DrawFighterPoints(*this, own.m_homunHp, own.m_homunMaxHp, own.m_homunSp, own.m_homunMaxSp);
    const char* intimacy = GetLadderWord(
        {{3, 1022}, {10, 1021}, {100, 672}, {250, 673}, {750, 669}, {910, 674}, {1000, 675}}, own.m_homunIntimacy);
    DrawSheet(*this, {{200, 104, std::to_string(own.m_homunNextExp), SheetText::kRightNumber},
                      {200, 130, FormatToString("%d / 100", own.m_homunHunger), SheetText::kRightNumber},
                      {150, 159, intimacy}});
    if (own.m_homunAccessory == 0) return TextOut(220, 130, GetMsgString(kWearsNone));
    DrawItemBitmap(235, 122, std::to_string(own.m_homunAccessory), true);
  }

  void OnCommand(const Command& command) override {
    UIWindowMgr& windows = UIWindowMgr::GetInstance();
    RecordCommand(command);
    switch (command.id) {
      case kBtnOk:
        return Rename();
      case kBtnClose:
        return Close();
      case kBtnSkillList:
        if (!windows.DeleteWindow(kWndSkillListHomun)) windows.MakeWindow(kWndSkillListHomun);
        return;
      case kBtnFeed:
        if (Confirm(GetMsgString(kTextFeedItNow))) AskMode(MM_HOMUN_COMMAND, kFeed);
        return;
      case kBtnDelete:
        if (!Confirm(GetMsgString(kDeleteIt))) return;
        AskMode(MM_HOMUN_COMMAND, kDelete);
        Close();
        windows.DeleteWindow(kWndSkillListHomun);
        m_context.ClearHomunInfo();
        m_context.m_homunKnown = 0;
    }
  }

  CClientContext& m_context;
};

}  // namespace

void AddHomunInfoWnd() {
  AddWindowSpec({.id = kWndHomunInfo,
                 .make = New<UIHomunInfoWnd>,
                 .size = {280, 180},
                 .place = PlaceScaled(185, 400, -60),
                 .info = kHomunInfoInfo,
                 .mayOpen = [] { return CClientContext::GetInstance().m_homunActorValue != -1; }});
}
