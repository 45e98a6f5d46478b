#include "windows/quests/entry_queue_wnd.h"

#include <algorithm>

#include "app/messages.h"
#include "data/client_context.h"
#include "data/guild_info.h"
#include "data/tables/entry_queue_info.h"
#include "game/game_mode.h"
#include "game/notices.h"
#include "ui/interface_bitmap.h"
#include "ui/make_controls.h"
#include "ui/window_mgr.h"
#include "windows/quests/windows.h"

namespace {

std::string DescribeLevels(const EntryQueueInfo& battle) {
  constexpr int kUpTo = 2151, kFrom = 2152, kFromTo = 2153, kNoBounds = 2154;
  switch (battle.m_levelRule) {
    case 1:
      return FormatMsg(kUpTo, battle.m_levelBound1);
    case 2:
      return FormatMsg(kFrom, battle.m_levelBound1);
    case 3:
      return FormatMsg(kFromTo, battle.m_levelBound1, battle.m_levelBound2);
    default:
      return std::string(GetMsgString(kNoBounds));
  }
}

// The text that says why the player can't apply; 0 when he can.
int FindObstacle(const EntryQueueInfo& battle, CEntryQueueMgr::Applicant kind) {
  enum Obstacle {
    kNotOnThisMap = 2155,
    kTooSoon,
    kHasNoParty,
    kNotPartyLeader,
    kPartyTooLarge,
    kHasNoGuild,
    kNotGuildMaster,
    kGuildTooLarge,
  };
  constexpr int kAppliedLately = 668;  // a status
  const CClientContext& context = CClientContext::GetInstance();
  const CGuildInfo& guild = CGuildInfo::GetInstance();
  const CGameMode* mode = GetGameMode();
  if (context.GetMapPropertyFlag19() == 1) return kNotOnThisMap;
  if (mode && mode->IsStatusActive(kAppliedLately)) return kTooSoon;
  if (kind == CEntryQueueMgr::kParty) {
    if (context.GetPartyMemberCount() == 0) return kHasNoParty;
    if (!context.m_isPartyLeader) return kNotPartyLeader;
    if (battle.m_teamSize < context.GetConnectedPartyMemberCount()) return kPartyTooLarge;
  }
  if (kind == CEntryQueueMgr::kGuild) {
    const unsigned online = guild.m_infoWords1[CGuildInfo::kMembersOnline];
    if (guild.m_guildId < 1) return kHasNoGuild;
    if (!guild.m_isMaster) return kNotGuildMaster;
    if (static_cast<unsigned>(battle.m_teamSize) < online) return kGuildTooLarge;
  }
  return 0;
}

}  // namespace

// ---- The list ----

void UIEntryQueueListBox::OnLBtnUp(int /*x*/, int /*y*/) {
  if (m_curSel != -1) m_parent->SendMsg(this, UM_LINESELECTED, m_id, m_curSel);
}

void UIEntryQueueListBox::AddItem(std::string_view text, int id) {
  if (m_ids.emplace(text, id).second) AddItem(text);
}

int UIEntryQueueListBox::GetItemId(int line) const {
  return line >= 0 && line < GetCount() ? m_ids.at(m_items[line]) : -1;
}

// ---- The window ----

void UIEntryQueueWnd::OnCreate(int cx, int cy) {
  constexpr int kFirstCaption = 2139, kMargin = 4;
  MakeSysButton();
  MakeCloseButton();
  m_listBox = MakeList<UIEntryQueueListBox>(*this, 10, 40, 130, 270, kNoControl, 240);
  for (const auto& [id, battle] : GetEntryQueues()) m_listBox->AddItem(battle.m_displayName, id);
  for (int i = 0; i < kFacts; ++i) {
    const std::string_view caption = GetMsgString(kFirstCaption + i);
    const UIStaticText* label = MakeLabel(*this, caption, 157, 165 + 20 * i, GetTextWidth(caption), 20);
    const int x = label->m_x + label->m_w + 5;
    m_values[i] = MakeLabel(*this, "", x, label->m_y, std::max(cx - kMargin - x, 1), 20);
  }
  CEntryQueueMgr::GetInstance()->m_current = nullptr;
  if (!GetEntryQueues().empty()) ShowEntry(GetEntryQueues().begin()->second);
  MakeButton(*this, "battle_field\\apply_individual", kBtnAlone, 8, cy - 24);
  MakeButton(*this, "battle_field\\apply_party", kBtnWithParty, 101, cy - 24);
  MakeButton(*this, "battle_field\\apply_guild", kBtnWithGuild, 194, cy - 24);
  MakeButton(*this, "battle_field\\btn_help", kBtnHelp, cx - 62, cy - 24);
}

void UIEntryQueueWnd::ShowEntry(const EntryQueueInfo& battle) {
  constexpr int kVersus = 2150;
  CEntryQueueMgr::GetInstance()->m_current = m_shown = &battle;
  const std::string facts[kFacts] = {
      battle.m_displayName,   battle.m_goal,      FormatMsg(kVersus, battle.m_teamSize, battle.m_otherTeamSize),
      DescribeLevels(battle), battle.m_rewardWin, battle.m_rewardDraw,
      battle.m_rewardLoss};
  for (int i = 0; i < kFacts; ++i) m_values[i]->SetTextWithEllipsis(facts[i]);
  Invalidate();
}

void UIEntryQueueWnd::OnDraw() {
  constexpr int kTitle = 1539, kBattles = 2149;
  DrawBody(DrawTitleBar(true, GetMsgString(kTitle)));
  DrawButtonBar(2);
  if (m_shown) DrawBitmap(157, 25, GetInterfaceBitmap("유저인터페이스\\battle_field\\" + m_shown->m_imageName), true);
  TextOutWithShadow(10, 23, GetMsgString(kBattles), 0, ColorRef(0), ColorRef(0xC0C0C0), 0, 12);
}

MsgArg UIEntryQueueWnd::OnMessage(const Message& message) {
  if (message.id != UM_LINESELECTED) return UIFrameWnd::OnMessage(message);
  const int line = static_cast<int>(message.b);
  if (const auto battle = GetEntryQueues().find(m_listBox->GetItemId(line)); battle != GetEntryQueues().end()) {
    m_listBox->SendMsg(this, UM_SETCURSEL, line);  // a replay chooses without the mouse
    ShowEntry(battle->second);
  }
  return 0;
}

void UIEntryQueueWnd::OnCommand(const Command& command) {
  constexpr int kApplyAlone = 2146, kApplyWithParty = 2147, kApplyWithGuild = 2148;  // questions
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  switch (command.id) {
    case kBtnAlone:
      return Apply(CEntryQueueMgr::kAlone, kApplyAlone);
    case kBtnWithParty:
      return Apply(CEntryQueueMgr::kParty, kApplyWithParty);
    case kBtnWithGuild:
      return Apply(CEntryQueueMgr::kGuild, kApplyWithGuild);
    case kBtnHelp:
      if (!windows.DeleteWindow(kWndEntryQueueHelp)) windows.MakeWindow(kWndEntryQueueHelp);
      return;
    case kBtnDone:
    case kBtnClose:
      RecordCommand(command);
      return Close();
  }
}

// The server may have made the manager forget the battle that is shown here.
void UIEntryQueueWnd::Apply(CEntryQueueMgr::Applicant kind, int question) {
  constexpr int kYesOrNo = 2;
  if (!m_shown) return;
  const EntryQueueInfo& battle = *m_shown;
  if (const int obstacle = FindObstacle(battle, kind)) {
    NoticeBox(GetMsgString(obstacle));
  } else if (NoticeBox(FormatToString("%s %s", battle.m_displayName, GetMsgString(question)), kYesOrNo) == kBtnYes) {
    CEntryQueueMgr& queue = *CEntryQueueMgr::GetInstance();
    queue.m_current = &battle;
    queue.RequestApply(kind, battle.m_name);
  }
}

void AddEntryQueueWnd() {
  // Its record is that of a smaller window.
  const auto moveOntoScreen = [](UIWindow* window) {
    const UIWindowMgr& windows = UIWindowMgr::GetInstance();
    window->Move(std::min(window->m_x, windows.m_screenWidth - window->m_w),
                 std::min(window->m_y, windows.m_screenHeight - window->m_h));
  };
  AddWindowSpec({.id = kWndEntryQueue,
                 .make = New<UIEntryQueueWnd>,
                 .size = {350, 350},
                 .info = kEntryQueueInfo,
                 .afterMake = moveOntoScreen});
}
