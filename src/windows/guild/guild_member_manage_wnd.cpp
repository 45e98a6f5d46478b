// The members. The master's changes of their positions are collected until OK.
#include <algorithm>
#include <array>
#include <iterator>
#include <utility>

#include "app/client_info.h"
#include "app/messages.h"
#include "app/modes/mode_messages.h"
#include "data/client_context.h"
#include "res/act_res.h"
#include "res/palette_res.h"
#include "ui/ask_mode.h"
#include "ui/make_controls.h"
#include "ui/sprite_layer.h"
#include "ui/window_mgr.h"
#include "windows/guild/guild_list_wnd.h"
#include "windows/guild/windows.h"

namespace {

// The context's names fit the player's own sex; three services have words for either.
std::string GetMemberJobText(int job, bool isMale) {
  struct Jobs {
    int first, last;
    int male, female;  // texts of the first one, the others' follow; 0: that sex has no such job
  };
  constexpr Jobs kJobs[] = {
      {0, 12, 861, 874},        {14, 18, 958, 964},       {19, 19, 963, 0},         {20, 20, 0, 969},
      {23, 23, 1115, 1116},     {4001, 4007, 970, 977},   {4008, 4013, 984, 990},   {4015, 4019, 996, 1002},
      {4020, 4020, 1001, 0},    {4021, 4021, 0, 1007},    {4046, 4046, 1117, 1118}, {4047, 4047, 1119, 1120},
      {4048, 4048, 1119, 1120}, {4049, 4049, 1121, 1122},
  };
  const CClientContext& context = CClientContext::GetInstance();
  const std::string& name = context.GetJobName(job);
  if (g_serviceType != kServiceThai && g_serviceType != kServiceIndonesia && g_serviceType != kServiceBrazil) {
    return name;
  }
  for (const Jobs& row : kJobs) {
    const int text = isMale ? row.male : row.female;
    for (int listed = row.first; text != 0 && listed <= row.last; ++listed) {
      if (context.GetJobName(listed) == name) return GetMsgString(text + listed - row.first);
    }
  }
  return name;
}

class UIGuildMemberManageWnd : public UIGuildListWnd {
  static constexpr int kRows = 5, kPitch = 35, kTop = 81;
  static constexpr Column kColumns[] = {{85, 407}, {68, 503}, {43, 504}, {30, 408}, {40, 505}, {42, 506}, {62, 507}};
  static constexpr int kViewInfo = 129, kLeave = 508, kExpel = 509, kInviteToParty = 1330;
  static constexpr int kMasterPosition = 0;

  int GetTabIndex() const override { return kMembersTab; }
  int CountEntries() const override { return static_cast<int>(m_members.size()); }

  void OnCreate(int cx, int cy) override {
    MakeTabs();
    RequestPage(kMembersPage);
    for (int row = 0; row < kRows; ++row) {
      m_positionButtons[row] =
          MakeButton(*this, {"basic_interface\\txtbox_btn", kEndingsAbc}, kDropButton, 142, kTop + kPitch * row);
    }
    m_okButton = MakeButton(*this, "btn_ok", kBtnOk, cx - 61, cy - 23);
    m_enterId = kBtnOk;
    MakeRows({.top = kTop,
              .pitch = kPitch,
              .visibleLines = kRows,
              .barTop = 63,
              .barLength = cy - 87,
              .columns = kColumns,
              .gridRows = kRows + 1,
              .gridHeight = cy - 106},
             10);
  }

  // Members come and go while the master chooses. His choices are made again among those who are there now.
  void Reload() override {
    const auto chosen = std::exchange(m_pendingPositions, {});
    m_members.assign(Guild().m_memberList.begin(), Guild().m_memberList.end());
    for (const auto& [charId, change] : chosen) GivePosition(charId, change.m_positionId);
    UIGuildListWnd::Reload();
  }

  void PlaceControls() override {
    for (int row = 0; row < kRows; ++row) {
      ShowControl(m_positionButtons[row], IsMaster() && GetMember(GetTopLine() + row));
    }
    ShowControl(m_okButton, IsMaster() && !m_pendingPositions.empty());
  }

  const GuildMember* GetMember(int index) const {
    return index >= 0 && index < CountEntries() ? &m_members[index] : nullptr;
  }

  void OnCommand(const Command& command) override {
    if (command.id == kDropButton) {
      const auto button = std::ranges::find(m_positionButtons, command.sender);
      OfferPositions(button == m_positionButtons.end() ? 0 : static_cast<int>(button - m_positionButtons.begin()));
    } else if (command.id == kBtnOk) {
      SendPositions();
    } else {
      UIGuildListWnd::OnCommand(command);
    }
  }

  MsgArg OnMessage(const Message& message) override {
    if (message.id != UM_COMBOBOX_SELECTED) return UIGuildListWnd::OnMessage(message);
    if (message.a >= 0 && message.a < std::ssize(Guild().m_positionNames)) {
      GivePosition(m_promotedCharId, static_cast<int>(message.a));
      PlaceControls();
    }
    return 0;
  }

  // ---- Positions ----

  static std::string GetPositionName(int id) {
    const auto name = Guild().m_positionNames.find(id);
    return name != Guild().m_positionNames.end() ? name->second : std::string();
  }

  void OfferPositions(int row) {
    Select(GetTopLine() + row);
    if (!GetMember(m_selected)) return;
    m_promotedCharId = GetMember(m_selected)->m_charId;
    std::vector<std::string> names(Guild().m_positionNames.size());
    for (int id = 0; id < std::ssize(names); ++id) names[id] = GetPositionName(id);
    OpenDropList(names, 89, 101 + kPitch * row, 150, 80);
  }

  void GivePosition(std::uint32_t charId, int id) {
    const auto member = std::ranges::find(m_members, charId, &GuildMember::m_charId);
    if (member == m_members.end() || id == kMasterPosition) return;
    if (member->m_positionId == kMasterPosition || member->m_positionId == id) return;
    member->m_positionId = id;
    member->m_positionName = GetPositionName(id);
    m_pendingPositions[charId] = {member->m_accountId, charId, id};
  }

  void SendPositions() {
    if (m_pendingPositions.empty()) return;
    Guild().m_memberChanges = std::exchange(m_pendingPositions, {});
    AskMode(MM_GUILD_MEMBER_POSITIONS);
    PlaceControls();
  }

  // ---- The menu. Its entries keep their member: the list may change while it is open ----

  std::vector<MenuItem> ListMenuItems() override {
    if (!GetMember(m_selected)) return {};
    const GuildMember member = *GetMember(m_selected);
    const CClientContext& context = CClientContext::GetInstance();
    const bool leadsGuild = context.GetCharName() == Guild().m_masterName;
    std::vector<MenuItem> items{
        {GetMsgString(kViewInfo), [=] { AskMode(MM_GUILD_MEMBER_INFO_REQ, member.m_accountId); }}};
    if (member.m_charId == context.m_charId) {
      if (!leadsGuild) items.push_back({GetMsgString(kLeave), [=] { AskWhyLeaving(member); }});
      return items;
    }
    if (leadsGuild || (Guild().m_rightFlag2 && member.m_name != Guild().m_masterName)) {
      items.push_back({GetMsgString(kExpel), [=] { AskWhyExpelling(member); }});
    }
    if (member.m_state && context.GetPartyMemberCount() > 0 &&
        !context.GetPartyMemberByName(member.m_name).m_recordKind) {
      items.push_back({FormatMsg(kInviteToParty, member.m_name),
                       [=] { AskMode(MM_PARTY_INVITE, ToMsgArg(member.m_name.c_str())); }});
    }
    return items;
  }

  static void AskWhyLeaving(const GuildMember& member) {
    if (member.m_accountId != CClientContext::GetInstance().m_accountId) return;
    UIWindowMgr::GetInstance().MakeWindow(kWndGuildLeaveReasonDesc);
  }

  static void AskWhyExpelling(const GuildMember& member) {
    const GuildMemberKey key{static_cast<std::uint32_t>(Guild().m_guildId), member.m_accountId, member.m_charId};
    UIWindow* question = UIWindowMgr::GetInstance().MakeWindow(kWndGuildBanReasonDesc);
    if (question) question->SendMsg(nullptr, UM_SETINFO, ToMsgArg(&key));
  }

  // ---- Drawing ----

  void DrawEntry(int index, int top) override {
    constexpr ColorRef kOnline(0xE4FFE2);
    const GuildMember& member = m_members[index];
    const int y = top + 3;
    if (member.m_state) DrawRowBar(top, kOnline);
    DrawSelection(index, top);
    if (member.m_state) DrawHead(member, 8, y);
    DrawCutText(44, y, 44, member.m_name);
    DrawCutText(94, y, IsMaster() ? 48 : 52, member.m_positionName);
    DrawCutText(163, y, 39, GetMemberJobText(member.m_memberWord3, member.m_memberWord4 != 0));
    TextOut(207, y, std::to_string(member.m_memberWord5));
    DrawCutText(238, y, 39, member.m_memo);
    DrawCutText(279, y, 39, FormatToString("%0.0f %s", member.m_expShare, "%"));
    DrawCutText(322, y, 59, std::to_string(member.m_exp));
  }

  // Somebody else's look that this client lacks is no reason for a box.
  template <class T>
  static const T* Find(const std::string& name) {
    CResourceCache& files = CResourceCache::GetInstance();
    return files.IsExist(name) ? files.Get<T>(name) : nullptr;
  }

  // By its upper left corner.
  void DrawHead(const GuildMember& member, int x, int y) {
    const CClientContext& context = CClientContext::GetInstance();
    const int job = member.m_memberWord3, sex = member.m_memberWord4 != 0, color = member.m_memberWord2;
    int head = member.m_memberWord1;
    const auto* actions = Find<CActRes>(context.GetHeadActName(job, sex, head));
    const auto* pictures = Find<CSprRes>(context.GetHeadSprName(job, sex, head));
    if (!actions || !pictures) return;
    const CActLayer& layer = actions->GetMotion(0, 0).GetLayer(1);
    const std::string palette = context.GetHeadPaletteName(head, job, sex, color);
    DrawSpriteLayer(*this, x - layer.x, y - layer.y, *pictures, layer, 0,
                    color != 0 ? Find<CPaletteRes>(palette) : nullptr);
  }

  std::array<UIBitmapButton*, kRows> m_positionButtons{};
  UIBitmapButton* m_okButton = nullptr;
  std::vector<GuildMember> m_members;
  std::map<std::uint32_t, GuildMemberChange> m_pendingPositions;  // by character
  std::uint32_t m_promotedCharId = 0;                             // for whom the positions are offered
};

}  // namespace

void AddGuildMemberManageWnd() { AddGuildPage(kWndGuildMemberManage, New<UIGuildMemberManageWnd>); }
