#include "windows/quests/quest_info_wnd.h"

#include "app/messages.h"
#include "data/items/item_table.h"
#include "quest/navi_mgr.h"
#include "quest/player_quests.h"
#include "quest/quest_mgr.h"
#include "ui/buttons/press_end.h"
#include "ui/controls/control_mouse.h"
#include "ui/make_controls.h"
#include "ui/npc_figure.h"
#include "ui/text/text_view_ex.h"

namespace {

std::string ListHunts(const QuestDetail& detail, const PlayerQuest& taken) {
  std::string lines;
  for (int i = 0; i < std::ssize(taken.hunts); ++i) {
    const PlayerQuest::Hunt& hunt = taken.hunts[i];
    if (detail.m_found) {
      const std::string& monster = detail.m_huntMonsters[i];
      if (monster.empty()) break;
      lines += taken.id != 0 ? FormatToString("%s(%d) \n", monster, hunt.count) : monster + " \n";
    } else if (i < taken.huntCount) {
      lines += FormatToString("%s(%d/%d) \n", hunt.monsterName, hunt.count, hunt.goal);
    }
  }
  return lines;
}

// Nothing without a text.
std::string MakeQuestSection(std::string_view before, int heading, const std::string& text) {
  return text.empty() ? "" : FormatToString("%s[%s] \n", before, GetMsgString(heading)) + text;
}

std::string DescribeQuestTimes(const QuestDetail& detail, const PlayerQuest& taken) {
  constexpr int kTimeLimit = 2194, kDeadline = 2195;
  std::string text;
  if (const int seconds = detail.m_timeLimit / 1000; detail.m_timeLimit > 0) {
    text = FormatToString("%s[%02d:%02d:%02d] ", GetMsgString(kTimeLimit), seconds / 3600, seconds / 60 % 60,
                          seconds % 60);
  }
  if (const DateRecord& end = taken.end; end.year > 1970) {
    text += FormatToString("%s[%02d/%02d/%02d %02d:%02d]", GetMsgString(kDeadline), end.year, end.month, end.day,
                           end.hour, end.minute);
  }
  return text;
}

}  // namespace

// ---- People ----

void UIQuestInfoNpcWnd::Init(int width, int height) {
  Create(width, height);
  m_nameLabel = MakeLabel(*this, "", 0, 0, width);
  SetShow(0);
}

void UIQuestInfoNpcWnd::SetNpc(std::string_view name, std::string_view sprite) {
  m_sprite = sprite;
  m_nameLabel->Resize(m_w, m_nameLabel->m_h);
  m_nameLabel->SetTextFitted(name);
  m_nameLabel->Move((m_w - m_nameLabel->m_w) / 2, m_h - 18);
  SetShow(!name.empty());
  Invalidate();
}

void UIQuestInfoNpcWnd::OnDraw() {
  ClearDC(ToColorRef(kColorKey));
  if (!DrawNpcFigure(*this, {0, 0, 75, 125}, m_sprite)) ClearDC(ColorRef(0xFFFFFF));
}

void UIQuestInfoNpcWnd::OnSetCursor(int /*x*/, int /*y*/) { SetHandCursor(); }

void UIQuestInfoNpcWnd::OnLBtnDown(int /*x*/, int /*y*/) { UIWindowMgr::GetInstance().SetCapture(this); }

void UIQuestInfoNpcWnd::OnLBtnUp(int x, int y) {
  constexpr int kPerson = 2, kByServiceOrAirship = 5, kNoMonster = 1002;
  if (!EndPress(*this, x, y) || m_naviMap.empty()) return;
  CNaviMgr::GetInstance().NavigateTo({m_naviMap, kPerson, kByServiceOrAirship, 0, m_naviX, m_naviY, kNoMonster});
}

// ---- The quest ----

void UIQuestInfoWnd::Init(int width, int height) {
  Create(width, height);
  m_descViewer = MakeList<UITextViewEX>(*this, 87, 40, 270, 180);
  m_itemViewer = MakeList<UITextViewEX>(*this, 15, 270, 270, 60);
  m_descViewer->m_isTransparent = m_itemViewer->m_isTransparent = true;
  m_titleLabel = MakeLabel(*this, "", 90, 15, width - 96, 20);
  m_titleLabel->m_outline = 1;
  m_timeLabel = MakeLabel(*this, "", 15, 350, 320, 20);
  m_timeLabel->SetTextColor(255, 0, 0);
  AddChild(m_npc1 = new UIQuestInfoNpcWnd);
  AddChild(m_npc2 = new UIQuestInfoNpcWnd);
  m_npc1->Init(75, 145);
  m_npc1->Move(2, 70);
  m_npc2->Init(75, 145);
  m_npc2->Move(width - 90, height - 145);
}

void UIQuestInfoWnd::ShowQuest(int questId, bool isForced) {
  constexpr int kHunts = 2191, kRewards = 2192, kNeeds = 2193;
  if (questId == m_shownQuestId && !isForced) return;
  QuestDetail detail = CQuestMgr::GetInstance()->GetQuestDetail(questId);
  if (!detail.m_found) {
    const QuestDisplayEntry& entry = GetQuestDisplayInfo(questId);
    if (entry.m_title.empty()) return;
    detail.m_title = entry.m_title;
    detail.m_summary = entry.m_description;
  }
  const PlayerQuest taken = GetPlayerQuest(questId);
  m_shownQuestId = questId;
  m_hasQuest = true;
  m_titleLabel->SetTextWithEllipsis("QUEST : " + detail.m_title);
  m_description = detail.m_summary + MakeQuestSection(" \n", kHunts, ListHunts(detail, taken)) +
                  MakeQuestSection(" \n", kRewards, detail.m_rewardItems);
  m_descViewer->AddText(m_description);
  m_itemViewer->AddText(MakeQuestSection("", kNeeds, detail.m_requiredItems));
  m_npc1->SetNpc(detail.m_npc1Name, detail.m_npc1Sprite);
  m_npc1->SetNaviTarget(detail.m_npc1Map, detail.m_npc1X, detail.m_npc1Y);
  m_npc2->SetNpc(detail.m_npc2Name, detail.m_npc2Sprite);
  m_npc2->SetNaviTarget(detail.m_npc2Map, detail.m_npc2X, detail.m_npc2Y);
  m_timeLabel->SetText(DescribeQuestTimes(detail, taken));
  Invalidate();
}

void UIQuestInfoWnd::OnDraw() {
  DrawPicture(0, 0, m_hasQuest ? "basic_interface\\questInfoBackGround" : "questitem\\questInfoBackGround_NO");
}

MsgArg UIQuestInfoWnd::SendMsg(UIWindow* sender, int message, MsgArg val1, MsgArg val2, MsgArg val3, MsgArg val4) {
  if (message == UM_REFRESHITEM) ShowQuest(m_shownQuestId, true);
  return UIWindow::SendMsg(sender, message, val1, val2, val3, val4);
}
