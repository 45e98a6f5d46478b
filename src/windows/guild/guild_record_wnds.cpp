// Two pages that are only read: who was expelled, and all guilds.
#include <iterator>

#include "base/text.h"
#include "ui/window_spec.h"
#include "windows/guild/guild_list_wnd.h"
#include "windows/guild/windows.h"

namespace {

class UIGuildBanishedMemberWnd : public UIGuildListWnd {
  static constexpr Column kColumns[] = {{82, 407}, {292, 462}};

  int GetTabIndex() const override { return kExpelledTab; }
  int CountEntries() const override { return static_cast<int>(Guild().m_expelList.size()); }

  void OnCreate(int /*cx*/, int cy) override {
    MakeTabs();
    RequestPage(kExpelledPage);
    MakeRows({.top = 65,
              .pitch = 19,
              .visibleLines = 11,
              .barTop = 63,
              .barLength = cy - 87,
              .columns = kColumns,
              .gridRows = 12,
              .gridHeight = cy - 88},
             0);
  }

  void DrawEntry(int index, int y) override {
    const GuildExpelRecord& record = *std::next(Guild().m_expelList.begin(), index);
    DrawSelection(index, y);
    DrawCutText(8, y + 3, 78, record.m_name);
    DrawCutText(91, y + 3, 288, record.m_reason);
  }
};

// It has no tab, and no packet fills its list.
class UIGuildTotalInfoWnd : public UIGuildListWnd {
  static constexpr Column kColumns[] = {{151, 517}, {82, 518}, {70, 519}, {70, 520}};

  int GetTabIndex() const override { return kAllGuildsTab; }
  int CountEntries() const override { return static_cast<int>(Guild().m_spareList.size()); }

  void OnCreate(int /*cx*/, int cy) override {
    MakeTabs();
    RequestPage(kAllGuildsPage);
    MakeRows({.top = 65,
              .pitch = 19,
              .visibleLines = 12,
              .barTop = 63,
              .barLength = cy - 87,
              .columns = kColumns,
              .gridRows = 12,
              .gridHeight = cy - 69},
             0);
  }

  void DrawEntry(int index, int y) override {
    const GuildSummary& guild = *std::next(Guild().m_spareList.begin(), index);
    DrawSelection(index, y);
    DrawCutText(8, y + 3, 78, guild.m_name);
    TextOut(160, y + 3, std::to_string(guild.m_level));
    TextOut(243, y + 3, FormatToString("%d/%d", guild.m_memberCount, guild.m_maxMemberCount));
    TextOut(314, y + 3, std::to_string(guild.m_ranking));
  }
};

}  // namespace

void AddGuildBanishedMemberWnd() { AddGuildPage(kWndGuildBanishedMember, New<UIGuildBanishedMemberWnd>); }
void AddGuildTotalInfoWnd() { AddGuildPage(kWndGuildTotalInfo, New<UIGuildTotalInfoWnd>); }
