#include <algorithm>
#include <string>
#include <utility>
#include <vector>

#include "app/home_text.h"
#include "data/tables/town_info_mgr.h"
#include "game/game_mode.h"
#include "game/minimap.h"
#include "quest/navi_mgr.h"
#include "res/bitmap_res.h"
#include "ui/controls/control_mouse.h"
#include "ui/frame_window.h"
#include "ui/interface_bitmap.h"
#include "ui/make_controls.h"
#include "ui/window_mgr.h"
#include "windows/hud/windows.h"

namespace {

// The game mode draws the map and its marks below this window, which adds the buttons and a town's places.
class UIMinimapZoomWnd : public UIFrameWnd {
 public:
  // The mode has just told where the places are in this frame.
  static bool ShowPlaces(UIWindow* window) {
    auto& minimap = static_cast<UIMinimapZoomWnd&>(*window);
    if (minimap.m_toldPlaces != minimap.m_places) {
      std::swap(minimap.m_toldPlaces, minimap.m_places);
      minimap.Invalidate();
      minimap.DrawChildren(false);
    }
    minimap.m_toldPlaces.clear();
    return false;
  }

 private:
  enum Button { kBtnPlus = 1000, kBtnMinus, kBtnInfo, kBtnView };
  static constexpr int kPlaceSide = 12;

  struct Place {
    int index;
    Point at;  // in the window
    bool isBeyond;
    bool operator==(const Place&) const = default;
  };

  static TOWN_INFO Describe(const Place& place) {
    const CGameMode* game = GetGameMode();
    return game ? CTownInfoMgr::GetInstance()->GetTownInfo(game->m_rswName, place.index) : TOWN_INFO();
  }

  void OnCreate(int cx, int cy) override {
    const int x = cx - 14;
    MakeButton(*this, "map\\map_plus", kBtnPlus, x, 0, HomeText("확대", "Nearer"));
    MakeButton(*this, "map\\map_minus", kBtnMinus, x, 15, HomeText("축소", "Farther"));
    MakeButton(*this, "map\\map_info", kBtnInfo, x, cy - 29, HomeText("마을 안내", "Places in town"));
    MakeButton(*this, "map\\map_viewon", kBtnView, x, cy - 14, HomeText("세계 지도", "World map"));
  }

  void OnDraw() override {
    ClearDC(ToColorRef(kColorKey));
    for (const Place& place : m_places) {
      const std::string path = place.isBeyond ? "" : Describe(place).m_picturePath;
      const CBitmapRes* sign = path.empty() ? nullptr : GetInterfaceBitmap(path);
      if (!sign) continue;
      DrawBitmap(place.at.x + (kPlaceSide - sign->m_width) / 2, place.at.y + (kPlaceSide - sign->m_height) / 2, sign,
                 true);
    }
  }

  void OnMouseHover(int x, int y) override {
    for (const Place& place : m_places) {
      const auto [left, top] = place.at;
      if (!Rect{left, top, left + kPlaceSide, top + kPlaceSide}.Contains(x, y)) continue;
      return ShowHoverText(*this, Describe(place).m_name, left, top - 22);
    }
  }

  // It is never dragged: a click asks for the way there.
  void OnLBtnDown(int x, int y) override {
    constexpr int kOptions = 5, kPlaceOnMinimap = 1002;
    const CGameMode* game = GetGameMode();
    const auto cell = game && game->HasPlayer() ? PickMinimapCell(*game, {m_x + x, m_y + y}) : std::nullopt;
    if (!cell) return;
    CNaviMgr::GetInstance().NavigateTo(
        {game->m_rswName.substr(0, game->m_rswName.rfind('.')), 0, kOptions, 1, cell->x, cell->y, kPlaceOnMinimap});
  }

  void OnCommand(const Command& command) override {
    UIWindowMgr& windows = UIWindowMgr::GetInstance();
    switch (command.id) {
      case kCmdTownPlace:
      case kCmdTownPlaceBeyond:
        if (!m_show) break;
        m_toldPlaces.push_back({static_cast<int>(command.value),
                                {static_cast<int>(command.c) - m_x, static_cast<int>(command.d) - m_y},
                                command.id == kCmdTownPlaceBeyond});
        break;
      case kBtnPlus:
      case kBtnMinus:
        windows.m_minimapZoom = std::clamp(windows.m_minimapZoom * (command.id == kBtnPlus ? 2 : 0.5f), 1.0f, 8.0f);
        break;
      case kBtnInfo:
        windows.m_isTownInfoOn = !windows.m_isTownInfoOn;
        break;
      case kBtnView:
        if (!windows.DeleteWindow(kWndQvMap)) windows.MakeWindow(kWndQvMap);
        break;
      default:
        break;
    }
  }

  std::vector<Place> m_places, m_toldPlaces;
};

}  // namespace

void AddMinimapZoomWnd() {
  AddWindowSpec({.id = kWndMinimapZoom,
                 .make = New<UIMinimapZoomWnd>,
                 .size = {145, 128},
                 .place = PlaceFromRight(145, 17),
                 .drawOnFrame = UIMinimapZoomWnd::ShowPlaces});
}
