#include <algorithm>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "app/home_text.h"
#include "app/playback.h"
#include "data/client_context.h"
#include "data/tables/move_map_service_info.h"
#include "game/chat/chat_line.h"
#include "game/game_mode.h"
#include "render/dc/dc.h"
#include "res/bitmap_res.h"
#include "ui/frame_window.h"
#include "ui/interface_bitmap.h"
#include "ui/window_mgr.h"
#include "windows/hud/windows.h"
#include "world/world.h"

namespace {

// The picture of the world over the whole screen, with its maps and who is on them.
class UIQvMapWnd : public UIFrameWnd {
  static constexpr ColorRef kInk = Rgb(50, 35, 20), kLight = Rgb(255, 255, 255), kLit = Rgb(255, 214, 70),
                            kOwn = Rgb(225, 60, 50);
  static constexpr int kLine = 15;

  static Rect ToRect(const MapPosRect& rect) { return {rect.left, rect.top, rect.right, rect.bottom}; }

  // Where maps lie on each other, the smallest.
  static std::string FindMapAt(int x, int y) {
    const CClientContext& context = CClientContext::GetInstance();
    std::string found;
    int foundWidth = 0;
    for (const auto& [group, box] : context.m_mapPosGroupBoxes) {
      if (!ToRect(box).Contains(x, y)) continue;
      for (const auto& [name, place] : context.m_mapPosGroups[group]) {
        const Rect rect = ToRect(place);
        if (rect.Contains(x, y) && (found.empty() || rect.Width() < foundWidth)) {
          found = name;
          foundWidth = rect.Width();
        }
      }
    }
    return found;
  }

  struct Person {
    std::string name;
    ColorRef color;
    Point at;
    bool isPlaced;
    bool operator==(const Person&) const = default;
  };

  void OnCreate(int /*cx*/, int /*cy*/) override { MakeCloseButton(); }

  void OnProcess() override {
    if (m_people != FindPeople()) Invalidate();
  }

  // ---- Drawing ----

  void OnDraw() override {
    const CClientContext& context = CClientContext::GetInstance();
    const std::string_view keys = HomeText("Tab: 지역 이름   Alt: 파티원", "Tab: names   Alt: party");
    DrawWorld();
    DrawTitleBar(true, HomeText("세계 지도", "World Map"));
    TextOut(m_w - 30 - GetTextWidth(keys), 3, keys);
    for (const auto& group : context.m_mapPosGroups) {
      for (const auto& [name, place] : group) DrawMap(name, ToRect(place));
    }
    DrawPeople();
    DrawServices();
  }

  // Scaling takes long, and each map under the mouse has the window drawn again.
  void DrawWorld() {
    const int height = m_h - kTitleBarHeight;
    if (!m_picture) {
      m_picture = std::make_unique<CDCBitmap>(m_w, height);
      m_picture->Fill(nullptr, Rgb(110, 165, 205));
      if (const CBitmapRes* world = GetInterfaceBitmap(GetPicturePath("map\\world"))) {
        m_picture->PutPixelsScaled(0, 0, world->m_width, world->m_height, m_w, height, world->m_pixels.data(), false);
      }
    }
    m_dc->CopyFrom(0, kTitleBarHeight, m_w, height, *m_picture);
  }

  void DrawLabel(int x, int y, std::string_view text, ColorRef color) {
    TextOutWithOutline(x, y, text, 0, color, kInk, 0, 12);
  }

  void DrawMap(const std::string& name, const Rect& rect) {
    const bool isLit = name == m_hovered;
    DrawBoxOutline(rect.left, rect.top, rect.Width(), rect.Height(), isLit ? kLit : kInk);
    if (isLit) DrawBoxOutline(rect.left - 1, rect.top - 1, rect.Width() + 2, rect.Height() + 2, kLit);
    if (!isLit && !m_showsNames) return;
    const std::string shown = CClientContext::GetInstance().GetMapDisplayName(name);
    DrawLabel((rect.left + rect.right - GetTextWidth(shown)) / 2, rect.top + 3, shown, isLit ? kLit : kLight);
  }

  // Where a cell of the player's map lies on the picture.
  static Point PlaceCell(const CGameMode& game, Point cell, const Rect& map) {
    const C3dAttr& grid = *game.m_world->m_attr;
    return {map.left + map.Width() * cell.x / std::max(grid.m_width, 1),
            map.bottom - map.Height() * cell.y / std::max(grid.m_height, 1)};
  }

  // Those on the player's map are marked where they stand. Of the others only the map is known: their names stand below
  // its own.
  std::vector<Person> FindPeople() const {
    const CClientContext& context = CClientContext::GetInstance();
    const CGameMode* game = GetGameMode();
    std::vector<Person> people;
    if (!game || !game->HasPlayer()) return people;
    std::map<std::string, int> rows;
    const auto add = [&](const std::string& name, ColorRef color, const std::string& map, const Point* cell) {
      const auto known = context.m_mapPosByName.find(map);
      if (known == context.m_mapPosByName.end()) return;
      MapPosRect scaled = known->second;
      CClientContext::ScaleMapRect(scaled);
      const Rect rect = ToRect(scaled);
      const Point at = cell ? PlaceCell(*game, *cell, rect)
                            : Point{(rect.left + rect.right) / 2, rect.top + 3 + kLine * ++rows[map]};
      people.push_back({name, color, at, cell != nullptr});
    };
    const Point own = game->GetPlayerCellPos();
    add(context.GetCharName(), kOwn, game->m_rswName, &own);
    for (const FriendInfo& member : context.m_partyList) {
      if (!m_showsParty || member.m_state != 0 || member.m_accountId == context.m_accountId) continue;
      const ColorRef color = Rgb(member.m_color.R(), member.m_color.G(), member.m_color.B());
      const auto near = game->m_partyMarks.find(member.m_accountId);
      if (near != game->m_partyMarks.end()) {
        add(member.m_name, color, game->m_rswName, &near->second.cell);
      } else {
        add(member.m_name, color, CClientContext::GetRswName(member.m_mapName), nullptr);
      }
    }
    return people;
  }

  void DrawPeople() {
    m_people = FindPeople();
    for (const auto& [name, color, at, isPlaced] : m_people) {
      if (isPlaced) {
        DrawBox(at.x - 4, at.y - 4, 9, 9, color);
        DrawRoundBoxOutline(at.x - 5, at.y - 5, 11, 11, kLight);
        DrawLabel(at.x + 9, at.y - 6, name, kLight);
      } else {
        TextOutWithOutline(at.x - GetTextWidth(name) / 2, at.y, name, 0, color, kLight, 0, 12);
      }
    }
  }

  // Where the moving service goes from the map under the mouse.
  void DrawServices() {
    const auto& services = CVuruvMoveMapServiceInfo::GetInstance().m_serviceMaps;
    const auto found = services.find(m_hovered);
    if (found == services.end()) return;
    int y = kTitleBarHeight + 8;
    DrawLabel(10, y, HomeText("이동 서비스", "Moving service"), kLit);
    for (const std::string& text : found->second) DrawLabel(18, y += kLine, text, kLight);
  }

  // ---- The player ----

  void OnLBtnDown(int /*x*/, int /*y*/) override {}  // it stays where it is

  void OnMouseMove(int x, int y) override {
    if (const std::string map = FindMapAt(x, y); map != m_hovered) {
      m_hovered = map;
      Invalidate();
    }
  }

  void OnLBtnDblClk(int x, int y) override {
    constexpr std::size_t kEnding = 4;
    const std::string map = FindMapAt(x, y);
    if (map.size() <= kEnding || g_isReplayPlayback) return;
    RunChatCommand(ReadChatLine("/mm " + map.substr(0, map.size() - kEnding) + ".gat"));
  }

  MsgArg OnMessage(const Message& message) override {
    if (message.id == UM_REFRESH) Invalidate();
    return UIFrameWnd::OnMessage(message);
  }

  void OnCommand(const Command& command) override {
    if (command.id == kCmdMapTab) m_showsNames = !m_showsNames;
    if (command.id == kCmdMapAlt) m_showsParty = !m_showsParty;
    Invalidate();
    UIFrameWnd::OnCommand(command);
  }

  std::unique_ptr<CDCBitmap> m_picture;
  std::string m_hovered;
  std::vector<Person> m_people;
  bool m_showsNames = true, m_showsParty = true;
};

// BringToFront moves nothing while the map is open.
void RaiseWorldMap(UIWindow* map) {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  windows.m_windowList.remove(map);
  windows.AddWindow(map);
}

}  // namespace

void AddQvMapWnd() {
  AddWindowSpec({.id = kWndQvMap,
                 .make = New<UIQvMapWnd>,
                 .chooseSize = [](Size screen) { return screen; },
                 .afterMake = RaiseWorldMap});
}
