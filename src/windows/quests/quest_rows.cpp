#include "windows/quests/quest_rows.h"

#include <algorithm>
#include <utility>

#include "base/text.h"
#include "quest/player_quests.h"
#include "quest/quest_mgr.h"
#include "ui/interface_bitmap.h"
#include "ui/make_controls.h"
#include "windows/quests/new_quest_wnd.h"

namespace {

std::string WithQuestCount(const std::string& title, int count) {
  return count > 0 ? FormatToString("%s(%d)", title, count) : title;
}

// What is wider is cut, and told whole under the mouse.
void SetRowText(UITextButton& button, std::string_view text, int greatestWidth, bool isEmphasised) {
  constexpr int kSize = 12;
  const auto measure = [&](std::string_view words) { return button.GetTextWidth(words, 0, 0, kSize, isEmphasised); };
  const bool isCut = measure(text) > greatestWidth;
  const std::string shown =
      isCut ? button.GetEllipsisText(text, greatestWidth, 0, kSize, isEmphasised) : std::string(text);
  button.SetText(shown, ColorRef(0), 0, kSize, isEmphasised, false);
  button.SetToolTip(isCut ? text : "");
  button.Resize(measure(shown) + 2, kSize + 3);
}

struct UIEpisodeButton : UIBitmapButton {
  void OnWheel(int delta) override { m_parent->OnWheel(delta); }
};

}  // namespace

// ---- Quests ----

UIQuestLine::UIQuestLine(std::string_view title, int questId) : m_title(title) {
  m_id = questId;
  m_clickValue = kOpens;
  m_show = 0;
}

void UIQuestLine::SetLook(Look look) {
  m_look = look;
  m_clickValue = look == kMasked ? 0 : kOpens;
  m_isWritten = false;
  SetShow(m_show);
}

void UIQuestLine::SetShow(int show) {
  UITextButton::SetShow(show);
  if (!show || std::exchange(m_isWritten, true)) return;
  SetRowText(*this, m_look == kMasked ? "????????????" : m_title, 150, m_look == kTaken);
}

void UIQuestRow::RefreshList() {
  Invalidate();
  static_cast<UINewQuestWnd*>(GetRoot())->RefreshCurrentList();
}

// ---- Chapters ----

void UIQuestItem::Init(int width, int height, int listNo, int episode, int chapter) {
  m_w = width;
  m_h = height;
  m_show = 0;
  m_listNo = listNo;
  m_episode = episode;
  m_chapter = chapter;
  m_title = CQuestMgr::GetInstance()->GetChapterTitle(listNo, episode, chapter).m_title;
  BuildQuests();
}

void UIQuestItem::SetShow(int show) {
  UIQuestRow::SetShow(show);
  if (!show || m_textBtn) return;
  Create(m_w, m_h);
  m_expandBox = MakeChild<UICheckBox>(0, 2, 18, 9);
  m_expandBox->SetBitmapAndText(GetPicturePath("basic_interface\\txtdown_btn_a"),
                                GetPicturePath("basic_interface\\txtup_btn_a"), {});
  m_textBtn = MakeChild<UITextButton>(15, 0, 1, 1);
  m_textBtn->m_id = kBtnOk;
  WriteTitle();
}

void UIQuestItem::WriteTitle() {
  if (!m_textBtn) return;
  SetRowText(*m_textBtn, WithQuestCount(m_title, m_playerCount), m_w - m_textBtn->m_x - 10, m_playerCount > 0);
}

void UIQuestItem::BuildQuests() {
  CQuestMgr& catalogue = *CQuestMgr::GetInstance();
  const int count = catalogue.GetQuestCount(m_listNo, m_episode, m_chapter) - 1;
  for (int quest = 0; quest < count; ++quest) {
    const QuestEntry entry = catalogue.GetQuest(m_listNo, m_episode, m_chapter, quest);
    if (entry.m_title == kQuestError) continue;
    m_lines.push_back(new UIQuestLine(entry.m_title, entry.m_questId));
    m_parent->AddChild(m_lines.back());
  }
  CountPlayerQuests();
}

// Of the quests that he hasn't taken, the player may read only a chapter's first.
void UIQuestItem::CountPlayerQuests() {
  m_playerCount = 0;
  for (UIQuestLine* line : m_lines) {
    const bool isTaken = IsPlayerQuest(line->m_id);
    line->SetLook(isTaken ? UIQuestLine::kTaken : line == m_lines.front() ? UIQuestLine::kPlain : UIQuestLine::kMasked);
    m_playerCount += isTaken;
  }
  WriteTitle();
}

void UIQuestItem::SetExpanded(bool isExpanded) {
  m_expanded = isExpanded;
  if (m_expandBox) m_expandBox->SetState(isExpanded);
  CountPlayerQuests();
  RefreshList();
}

MsgArg UIQuestItem::SendMsg(UIWindow* sender, int message, MsgArg val1, MsgArg val2, MsgArg val3, MsgArg val4) {
  if ((message == UM_COMMAND && val1 == kCheckBox) || (message == UM_BTNCLICK && val1 == kBtnOk)) {
    SetExpanded(!m_expanded);
  }
  return UIWindow::SendMsg(sender, message, val1, val2, val3, val4);
}

// ---- Episodes ----

void UIQuestFild::Init(int width, int height, int listNo, int episode) {
  const CQuestMgr& catalogue = *CQuestMgr::GetInstance();
  const QuestEntry entry = catalogue.GetEpisode(listNo, episode);
  Create(width, height);
  int playerCount = 0;
  for (int chapter = 0; chapter < catalogue.GetChapterCount(listNo, episode); ++chapter) {
    UIQuestItem* row = m_chapters.emplace_back(new UIQuestItem);
    m_parent->AddChild(row);
    row->Init(178, 15, listNo, episode, chapter);
    playerCount += row->m_playerCount;
  }

  // It fills the row, so that an episode without a picture can be read and unfolded too.
  auto* picture = MakeChild<UIEpisodeButton>(0, 0, width, height);
  picture->m_id = kBtnOk;
  for (const int kind : {UIBitmapButton::kNormal, UIBitmapButton::kHover, UIBitmapButton::kPressed}) {
    picture->SetBitmapName("유저인터페이스\\questitem\\" + entry.m_extra, kind);
  }
  const std::string title = WithQuestCount(entry.m_title, playerCount);
  const int left = std::max((width - GetTextWidth(title)) / 2, 0);
  MakeLabel(*picture, "", left, 5, width - left)->SetTextWithEllipsis(title);
}

void UIQuestFild::SetExpanded(bool isExpanded) {
  m_expanded = isExpanded;
  for (UIQuestItem* chapter : m_chapters) {
    if (!isExpanded) chapter->SetExpanded(false);
  }
  RefreshList();
}

MsgArg UIQuestFild::SendMsg(UIWindow* sender, int message, MsgArg val1, MsgArg val2, MsgArg val3, MsgArg val4) {
  if (message == UM_COMMAND && val1 == kBtnOk) SetExpanded(!m_expanded);
  return UIWindow::SendMsg(sender, message, val1, val2, val3, val4);
}
