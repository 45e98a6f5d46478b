#include <algorithm>

#include "app/playback.h"
#include "data/guild_info.h"
#include "game/notices.h"
#include "quest/entry_queue_mgr.h"
#include "replay/replay_mgr.h"
#include "ui/frame_window.h"
#include "ui/make_controls.h"
#include "ui/window_mgr.h"
#include "windows/hud/windows.h"

namespace {

// The buttons under the basic information, which open the other windows.
class UIButtonsOfBasicWnd : public UIFrameWnd {
 public:
  // Wherever that window has been dragged to.
  static bool FollowBasicInfo(UIWindow* window) {
    const UIWindow* basic = UIWindowMgr::GetInstance().GetWindow(kWndBasicInfo);
    if (basic) {
      window->m_x = basic->m_x;
      window->m_y = basic->m_y + basic->m_h;
    }
    return false;
  }

 private:
  // Options of a replay. Each button needs the first one and its own.
  enum Option { kRefused = -1, kBasicInfo = 0, kEquip = 1, kItem = 2, kSkill = 3, kParty = 5 };
  static constexpr struct Button {
    int id;
    const char* picture;
    Option option;
  } kButtons[] = {
      {kBtnStatus, "menu\\btn_equip", kEquip},     {kBtnItems, "menu\\btn_items", kItem},
      {kBtnSkills, "menu\\btn_skills", kSkill},    {kBtnQuests, "menu\\btn_quests", kBasicInfo},
      {kBtnWorldMap, "menu\\btn_map", kBasicInfo}, {kBtnFriends, "menu\\btn_party", kParty},
      {kBtnGuild, "menu\\btn_guild", kRefused},    {kBtnEntryQueue, "menu\\btn_battle", kRefused},
      {kBtnRecord, "menu\\btn_record", kRefused},  {kBtnEscMenu, "menu\\btn_menu", kRefused},
  };

  static bool IsAllowed(const Button& button) {
    const auto& options = CReplayMgr::GetInstance().m_options;
    return !g_isReplayPlayback || (button.option != kRefused && options[kBasicInfo] && options[button.option]);
  }

  void OnCreate(int cx, int cy) override {
    constexpr int kColumns = 5;
    for (int i = 0; const Button& button : kButtons) {
      MakeButton(*this, button.picture, button.id, i % kColumns * cx / kColumns, i / kColumns * cy / 2);
      ++i;
    }
  }

  void OnDraw() override { ClearDC(ToColorRef(kColorKey)); }
  void OnLBtnDown(int /*x*/, int /*y*/) override {}

  void OnCommand(const Command& command) override {
    UIWindowMgr& windows = UIWindowMgr::GetInstance();
    const Button* button = std::ranges::find(kButtons, command.id, &Button::id);
    if (button == std::end(kButtons) || !IsAllowed(*button)) return;
    switch (command.id) {
      case kBtnGuild:
        if (const int id = CGuildInfo::GetInstance().m_guildId > 0 ? kWndGuild : kWndGuildHelper;
            !windows.DeleteWindow(id)) {
          windows.MakeWindow(id);
        }
        break;
      case kBtnEntryQueue:
        if (CEntryQueueMgr* queue = CEntryQueueMgr::GetInstance(); queue->m_applied) {
          queue->RequestStatus();
        } else {
          windows.MakeWindow(kWndEntryQueue);
        }
        break;
      case kBtnRecord:
        if (CReplayMgr::GetInstance().GetState() == CReplayMgr::kIdle) {
          windows.MakeWindow(kWndReplayRECControl);
        } else {
          NoticeBox("REC End please");
        }
        break;
      default:
        windows.Tell(kWndBasicInfo, UM_COMMAND, command.id);
        break;
    }
  }
};

}  // namespace

void AddButtonsOfBasicWnd() {
  AddWindowSpec({.id = kWndButtonsOfBasic,
                 .make = New<UIButtonsOfBasicWnd>,
                 .flags = WindowSpec::kScripted,
                 .drawOnFrame = UIButtonsOfBasicWnd::FollowBasicInfo});
}
