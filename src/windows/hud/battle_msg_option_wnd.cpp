#include <map>

#include "app/home_text.h"
#include "base/text.h"
#include "game/notices.h"
#include "ui/make_controls.h"
#include "ui/window_mgr.h"
#include "windows/hud/chat_tabs.h"
#include "windows/hud/new_chat_wnd.h"
#include "windows/hud/windows.h"

namespace {

// Which lines the current tab of the chat window shows.
class UIBattleMsgOptionWnd : public UIFrameWnd {
  static constexpr int kRows = 9;
  static constexpr struct {
    ChatCategory category;
    std::string_view korean, english;
  } kChoices[] = {
      {kChatSystem, "알림", "Notices"},
      {kChatPublic, "일반 대화", "Public talk"},
      {kChatWhisper, "귓속말", "Whispers"},
      {kChatParty, "파티 대화", "Party talk"},
      {kChatGuild, "길드 대화", "Guild talk"},
      {kChatBroadcast, "방송", "Broadcasts"},
      {kChatQuest, "퀘스트", "Quests"},
      {kChatExperience, "경험치", "Experience"},
      {kChatPartySettings, "파티 설정", "Party settings"},
      {kChatItems, "내 아이템", "Your items"},
      {kChatEquipment, "장비 착용", "Equipment"},
      {kChatDamagedEquipment, "장비 손상", "Damaged gear"},
      {kChatStatus, "내 상태", "Your status"},
      {kChatSkillFailure, "스킬 실패", "Failed skills"},
      {kChatBattle, "내 전투", "Your fights"},
      {kChatPartyItems, "파티원 아이템", "Party's items"},
      {kChatPartyStatus, "파티원 상태", "Party's status"},
      {kChatPartyBattle, "파티원 전투", "Party's fights"},
  };

  static SubChatWndInfo* FindTab() {
    const auto* chat = UIWindowMgr::GetInstance().Get<UINewChatWnd>(kWndNewChat);
    return chat ? &chat->GetCurrentTab() : nullptr;
  }

  void OnCreate(int cx, int /*cy*/) override {
    MakeCloseButton();
    for (int i = 0; const auto& [category, korean, english] : kChoices) {
      const Point at{12 + i / kRows * (cx / 2 - 4), 26 + i % kRows * 19};
      m_boxes[category] = MakeCheckBox(*this, HomeText(korean, english), kCheckBox, at.x, at.y);
      ++i;
    }
    ReadTab();
  }

  void ReadTab() {
    const SubChatWndInfo* tab = FindTab();
    for (const auto& [category, box] : m_boxes) box->SetState(tab && tab->options[category]);
    m_title = FormatToString(HomeText("%s 탭에 보일 내용", "Shown in \"%s\""), tab ? tab->tabName : "");
    Invalidate();
  }

  void OnDraw() override { DrawBody(DrawTitleBar(true, GetEllipsisText(m_title, m_w - 40))); }

  MsgArg OnMessage(const Message& message) override {
    if (message.id == UM_REFRESH) ReadTab();
    return UIFrameWnd::OnMessage(message);
  }

  void OnCommand(const Command& command) override {
    SubChatWndInfo* tab = FindTab();
    if (command.id != kCheckBox || !tab) return UIFrameWnd::OnCommand(command);
    for (const auto& [category, box] : m_boxes) tab->options[category] = box->m_state != 0;
    SaveChatTabs();
  }

  std::map<int, UICheckBox*> m_boxes;  // by category
  std::string m_title;
};

}  // namespace

void AddBattleMsgOptionWnd() {
  AddWindowSpec(
      {.id = kWndBattleMsgOption, .make = New<UIBattleMsgOptionWnd>, .size = {280, 200}, .place = PlaceLowDialog});
}
