#pragma once

#include <array>
#include <cstddef>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/byte_reader.h"
#include "base/rect.h"
#include "quest/navi/navi_map.h"
#include "render/texture_ref.h"
#include "res/act_res.h"
#include "res/spr_res.h"
#include "world/path.h"

class C3dGround15;
class CLuaHost;
class UINavigationWnd;
struct Matrix;

// Where somebody wants to be led: a command, a link in a text, a click on the small map, the server.
struct NaviRequest {
  std::string mapName;
  int kind = 0;     // of NaviEntry
  int options = 0;  // 1 services, 2 scrolls, 4 the airship
  int noWindow = 0;
  int x = 0, y = 0;
  int targetId = 0;  // the monster's job
};

struct NaviSearchNode {
  int m_parent;  // -1 at the start
  CNavi_Link* m_link;
  int m_cost;  // with this link
};

struct NaviInfoLine {
  int m_style;   // the preview mode in which it is seen
  int m_x, m_y;  // in the window
  std::string m_text;
};

// The route guide: it knows maps, people, monsters and the links between the maps, finds the way to one of them and
// lays arrows on the ground. Its sources are in navi/, one for each section below.
class CNaviMgr {
 public:
  enum Result : int {
    kUnclearGoal = -100,
    kOnOtherMap,
    kNoStart,
    kNoGoal,
    kNoRoute,
    kNoPlayer,
    kNotInTables,
    kUnknownMap,
    kChooseGoal,
    kArrived = 0,
    kStarted,
    kMonsterIsHere,
    kMapIsHere,
    kUseScroll,
    kGoToLink,
    kMapReached,
    kGoToNpc,
    kMonsterMapReached,
    kGoToCell,
    kSameGoal,
    kGoalIsHere,
  };
  enum Output : int { kChatAndBox, kChatOnly, kBoxOnly };
  enum DisplayMode : int { kIdle, kShowing, kGuiding };
  enum PreviewMode : int { kNoPreview, kPicture, kSprite };
  enum SearchMode : int { kBadKeyword, kPlainWords, kListAll, kListLevels };
  static constexpr int kPictureSize = 126;
  static constexpr int kNoCost = 50000;  // no route is that long

  static CNaviMgr& GetInstance();

  // ---- Tables ----
  bool LoadTables(CLuaHost& host);
  void ClearTables();
  CNaviMap& AddMap(CNaviMap map);
  CNaviMap* FindMapByName(std::string_view name) const;
  CNaviMap* FindMapByNameOrAlias(std::string_view name) const;
  CNaviMap* FindCurrentMap() const;
  CNavi_Link* FindScrollLink(int key, bool isId) const { return FindNaviObjectByKey(m_scrollLinks, key, isId); }
  int GetMapCount() const { return static_cast<int>(m_maps.size()); }

  std::vector<std::unique_ptr<CNaviMap>> m_maps;
  std::vector<std::unique_ptr<CNavi_Link>> m_scrollLinks;

  // ---- Route search ----
  bool PrepareGoal(int x, int y);
  bool PrepareStart();
  // The cheapest of the routes with the fewest links. Answers its cost, or 0 and leaves the route alone.
  int FindRoute(std::vector<CNavi_Link*>& route, bool arrivesAnywhere, bool byService, bool byScroll, bool byPlane,
                int serviceMode);
  bool TestGoal(int node, int& bestNode, bool arrivesAnywhere);
  bool CollectLinksInto(const CNaviMap* map, std::vector<CNavi_Link*>& links) const;
  void ResetVisitDepths();
  bool SetGoal(CNaviMap* map, int x, int y);
  CNaviMap* GetGoalMap() const { return m_goalMap; }
  Point GetGoalPos() const { return {m_goalX, m_goalY}; }
  bool AttachCurrentMapGrid();  // without a world it lets go of the last one

  std::vector<NaviDistance> m_startLinks, m_goalLinks;
  bool m_optService = false, m_optScroll = false, m_optPlane = false;
  int m_serviceMode = 0;

  // ---- Guidance on the ground ----
  int UpdateGuide();
  bool LocateRouteStep(const CNaviMap* map, int x, int y);
  bool PlanWalkPath(int fromX, int fromY, int toX, int toY, bool withPoints);
  void DrawPathMarkers(const Matrix& view);
  void OnPlayerCellChanged(int x, int y);
  void ResumeGuide();  // on a new map
  void LoadMarkerTextures();
  static Point CellToMapPicture(const CNaviMap* map, int x, int y, int size);

  CPathInfo m_path;
  std::vector<Point> m_pathPoints;  // on the map's picture
  bool m_showPath = false;
  int m_displayMode = kIdle;

  // ---- Requests ----
  bool NavigateTo(const NaviRequest& request);
  int PlanRoute(int x, int y);
  bool IsAtTarget(int x, int y) const;
  int PlanOnCurrentMap(int x, int y);
  void ShowResultMessage(int code, int outputKind);
  void ClearRoute();
  void EndGuide();
  void SetOptionBits(int options);
  int CommitSelection();  // 0: what is shown has become the target
  NaviEntry GetTarget() const { return m_shown; }
  NaviEntry GetRouteTarget() const { return m_target; }
  bool SetDisplayMode(int mode);
  static Point ParseCellPair(std::string_view text);  // "x/y"; -1, -1 for anything else
  static bool ParseOptionFlags(std::string_view text, bool& first, bool& second, bool& third);  // "1/0/1"
  static void RecordRequestForReplay(const NaviRequest& request);

  bool m_noWindow = false;
  int m_guiding = 0;

  // ---- Name search ----
  void RunSearch();
  bool SearchNames(std::string_view text, int filter, std::vector<NaviSearchResult>& results) const;
  static int ClassifyKeywords(std::vector<std::string>& words);  // for levels it leaves the two bounds
  NaviSearchResult GetSearchResult(int index) const;
  int GetSearchResultCount() const { return static_cast<int>(m_searchResults.size()); }
  bool SelectSearchResult(int index);

  std::string m_queryText;
  int m_searchKind = CNaviMap::kEverything;

  // ---- The window's panel ----
  bool BuildTargetInfo();
  bool BuildInfoLines(const NaviEntry& entry);
  int AddNameLines(int style, int x, int y, std::string_view text);
  bool SelectRouteStep(int index);
  NaviEntry GetRouteStepEntry(int index) const;  // outside the route: its target
  int GetRouteLength() const { return static_cast<int>(m_route.size()); }
  CNavi_Link* GetRouteLink(int index) const;
  bool FormatTargetText(std::string& text, std::size_t size) const;  // it stays shorter than the size
  bool IsTargetOnMap(std::string_view mapName) const;                // what is shown
  Point CellToMapPictureByName(std::string_view mapName, int x, int y, int size) const;
  int GetRouteCost() const { return m_routeCost; }
  int GetRouteStep() const { return m_routeStep; }  // -1 on the last stretch
  bool IsArriveWatched() const { return m_arriveWatch; }

  std::vector<NaviInfoLine> m_infoLines;
  int m_previewMode = kNoPreview;
  TextureRef m_pictureTex;
  int m_markX = -1, m_markY = -1;
  ResRef<CSprRes> m_previewSpr;
  ResRef<CActRes> m_previewAct;

  // ---- Saved state, for replays ----
  Bytes SaveState() const;
  int RestoreState(ByteSpan state);  // how many bytes it took, -1 when they are something else
  static Bytes BuildObjectRecord(const CNavi_Object& object);
  static Bytes BuildLinkRecord(const CNavi_Link& link);
  static Bytes BuildPairRecord(const NaviEntry& entry);
  NaviEntry ReadPairRecord(ByteSpan record) const;
  CNavi_Object* FindObjectByRecord(ByteSpan record) const;
  CNavi_Link* FindLinkByRecord(ByteSpan record) const;
  bool RestoreGoal(int x, int y);

  int m_wndX = -1, m_wndY = -1;
  bool m_wndCompact = false;

 private:
  static constexpr int kNear = 7;  // cells in both directions: then the player has arrived

  static UINavigationWnd* GetWindow();
  static void ShowWindow();                 // made, or brought up to date
  Point GetTargetCell(int x, int y) const;  // a request's cell counts only where the target is a cell
  bool SetGoalToTarget(int x, int y);
  bool IsWalkable(Point cell) const;
  bool PlanWalkToTarget(Point from, Point at, bool withPoints);
  Point FindFooting(Point from, Point at);
  int MeasureWalk(Point from, Point to);  // 0: there is none
  void ForgetWay();
  void ClearPicture();
  void AddMonsterLines(const CNavi_Object& monster);
  void AddStepLines(const CNavi_Link& link);
  void AddInfoLine(int style, int x, int y, std::string_view text);
  void LoadPreview();
  void RestoreChunk(int tag, ByteSpan data);
  CNavi_Object ReadObjectRecord(ByteReader& record) const;

  std::map<std::string, CNaviMap*, std::less<>> m_mapsByName;
  NaviEntry m_target, m_shown;
  std::vector<NaviSearchResult> m_searchResults;

  CNaviMap* m_goalMap = nullptr;
  int m_goalX = 0, m_goalY = 0;  // -1, -1: anywhere on it
  int m_bestCost = kNoCost;
  std::vector<NaviSearchNode> m_nodes;
  CPathPlanner m_planner{true};
  std::vector<CNavi_Link*> m_route;
  int m_routeCost = 0, m_routeStep = -1;
  bool m_arriveWatch = false;
  std::array<TextureRef, 8> m_markerTex;  // by direction
  C3dGround15* m_ground = nullptr;
};

// Fits a map into the middle of a square of pixels; answers the pixels for a cell.
float ComputeMinimapScale(int& offsetX, int& offsetY, int width, int height, int size);
bool QueryPlayerCellPos(int& x, int& y);  // false outside the game
