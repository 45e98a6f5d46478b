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
  static constexpr int kRefused = -1;
  static constexpr struct Button {
    int id;
    const char* picture;
    int replayOption;  // in a replay each button needs this one and that of the basic information
  } kButtons[] = {
      {kBtnStatus, "menu\\btn_equip", CReplayMgr::kEquipOption},
      {kBtnItems, "menu\\btn_items", CReplayMgr::kItemOption},
      {kBtnSkills, "menu\\btn_skills", CReplayMgr::kSkillOption},
      {kBtnQuests, "menu\\btn_quests", CReplayMgr::kBasicInfoOption},
      {kBtnWorldMap, "menu\\btn_map", CReplayMgr::kBasicInfoOption},
      {kBtnFriends, "menu\\btn_party", CReplayMgr::kPartyOption},
      {kBtnGuild, "menu\\btn_guild", kRefused},
      {kBtnEntryQueue, "menu\\btn_battle", kRefused},
      {kBtnRecord, "menu\\btn_record", kRefused},
      {kBtnEscMenu, "menu\\btn_menu", kRefused},
  };

  static bool IsAllowed(const Button& button) {
    const auto& options = CReplayMgr::GetInstance().m_options;
    return !g_isReplayPlayback ||
           (button.replayOption != kRefused && options[CReplayMgr::kBasicInfoOption] && options[button.replayOption]);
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
