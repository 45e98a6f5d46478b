#include <algorithm>
#include <string>
#include <vector>

#include "base/text.h"
#include "data/client_context.h"
#include "data/items/item_table.h"
#include "quest/quest_mgr.h"
#include "ui/frame_window.h"
#include "ui/interface_bitmap.h"
#include "ui/make_controls.h"
#include "ui/text/text_viewer.h"
#include "ui/window_spec.h"
#include "windows/info/windows.h"

namespace {

// A quest of the older quest list: its story, the monsters to hunt and the time limit.
class UIQuestDetailWnd : public UIFrameWnd {
  static constexpr int kTargetsButton = 185, kLineLength = 50;

  void OnCreate(int cx, int /*cy*/) override {
    m_description = MakeTextViewer(*this, 21, 131, 307, 122);
    m_summary = MakeTextViewer(*this, 21, 281, 307, 42);
    for (UITextViewer* viewer : {m_description, m_summary}) viewer->SetBackColor(Rgb(250, 250, 250));
    MakeButton(*this, {"basic_interface\\que_close", kOffOn}, kBtnClose, cx - 16, 3, "ESC");
    MakeButton(*this, {"basic_interface\\que_btn", kEndingsAbc}, kTargetsButton, 164, 340);
    m_targetText = MakeLabel(*this, {}, 40, 343, 100, 14);
    m_targetText->m_useBackColor = 1;
    std::ranges::fill(m_targetText->m_backColor, 242);
  }

  void OnDraw() override {
    const auto print = [this](int x, int y, std::string_view text) {
      TextOutWithShadow(x, y, text, 0, {}, Rgb(150, 150, 150), 0, 12);
    };
    DrawPicture(0, 0, "basic_interface\\quest_window");
    if (!m_entry.m_imageName.empty()) {
      DrawBitmap(20, 20, GetInterfaceBitmap(CClientContext::GetItemBitmapPath(m_entry.m_imageName)), true);
    }
    print(120, 60, GetEllipsisText(m_entry.m_title, m_w - 128));
    if (!m_targetNames.empty()) print(230, 344, std::to_string(m_quest.hunts[m_selectedTarget].count));
    if (const DateRecord& end = m_quest.end; end.hour > 0 || end.minute > 0) {
      print(264, 344, FormatToString("%d/%d %2d:%02d", end.month, end.day, end.hour, end.minute));
    }
  }

  void ShowQuest(int id) {
    m_questId = id;
    m_entry = GetQuestDisplayInfo(id);
    // Only the Korean service has that table; the others have the catalogue.
    if (CQuestMgr* catalogue = CQuestMgr::GetInstance(); catalogue && m_entry.m_title.empty()) {
      catalogue->MeetShownQuests();
      const QuestDetail detail = catalogue->GetQuestDetail(id);
      m_entry.m_title = detail.m_title;
      m_entry.m_description = detail.m_summary;
      m_entry.m_summary = detail.m_requiredItems;
    }
    m_description->ClearItems();
    m_description->AddText(m_entry.m_description, kLineLength);
    m_summary->ClearItems();
    m_summary->AddText(m_entry.m_summary, kLineLength);
    ReadProgress();
    m_targetNames.clear();
    for (const PlayerQuest::Hunt& hunt : m_quest.hunts) {
      if (std::ssize(m_targetNames) < m_quest.huntCount) m_targetNames.push_back(hunt.monsterName);
    }
    m_targetText->SetText({});
    SelectTarget(0);
  }

  void ReadProgress() {
    const auto& quests = CClientContext::GetInstance().m_questList;
    const auto quest = std::ranges::find(quests, static_cast<std::uint32_t>(m_questId), &PlayerQuest::id);
    m_quest = quest != quests.end() ? *quest : PlayerQuest();
    Invalidate();
  }

  void SelectTarget(MsgArg index) {
    if (index < 0 || index >= std::ssize(m_targetNames)) return;
    m_selectedTarget = static_cast<int>(index);
    m_targetText->SetTextWithEllipsis(m_targetNames[m_selectedTarget]);
    Invalidate();
  }

  MsgArg OnMessage(const Message& message) override {
    switch (message.id) {
      case UM_SHOWQUEST:
        ShowQuest(static_cast<int>(message.a));
        return 0;
      case UM_REFRESHITEM:
        ReadProgress();
        return 0;
      case UM_COMBOBOX_SELECTED:
        SelectTarget(message.a);
        return 0;
      default:
        return UIFrameWnd::OnMessage(message);
    }
  }

  void OnCommand(const Command& command) override {
    if (command.id == kTargetsButton) {
      OpenDropList(m_targetNames, 21, 340, 140, 48);
    } else {
      UIFrameWnd::OnCommand(command);
    }
  }

  int m_questId = 0, m_selectedTarget = 0;
  QuestDisplayEntry m_entry;
  PlayerQuest m_quest;
  std::vector<std::string> m_targetNames;
  UITextViewer *m_description = nullptr, *m_summary = nullptr;
  UIStaticText* m_targetText = nullptr;
};

}  // namespace

void AddQuestDetailWnd() {
  AddWindowSpec({.id = kWndQuestDetail, .make = New<UIQuestDetailWnd>, .size = {350, 375}, .place = PlaceCentre});
}
