#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>

#include "app/modes/mode.h"
#include "game/drag_info.h"

class CView;
class CWorld;

// The mode in which the player walks about: one object for every map.
class CGameMode : public CMode {
 public:
  CGameMode();
  ~CGameMode() override;
  int OnRun() override;
  void OnInit(const std::string& name) override;
  void OnExit() override;
  void OnUpdate() override;
  MsgArg SendMsg(int message, MsgArg a = 0, MsgArg b = 0, MsgArg c = 0, MsgArg d = 0) override;

  Point GetWorldPosCell(float x, float z) const;
  void GetWorldPos(int cellX, int cellY, float& x, float& z) const;  // the cell's middle
  // A character's name; empty while the server hasn't told it.
  std::string GetNameOrRequest(std::uint32_t charId);
  void RequestName(std::uint32_t charId);  // at most every 2.5 seconds

  std::unique_ptr<CWorld> m_world;
  std::unique_ptr<CView> m_view;
  std::string m_mapName;  // with ".rsw"
  int m_groundBounds[4] = {};
  DragInfo m_dragInfo;
  std::map<std::uint32_t, std::string> m_charNames;
  std::map<std::uint32_t, std::uint32_t> m_charNameRequestTimes;

 private:
  void InitCamera();
  void PlacePlayer();
  void PlayMapBgm();

  void AdvanceWorld();
  void Draw();

  void ProcessInput();
  void ProcessCameraButton();
  void ProcessMouseWheel();
  void ProcessGround();
  bool PickGroundCell(int& x, int& y) const;
  void WalkTo(int x, int y);

  static constexpr float kIndoorLongitude = 45;
  int m_isOutdoor = 1;
  int m_lastMouseX = 0, m_lastMouseY = 0;
  std::uint32_t m_lastOrderTime = 0, m_nextPurgeTime = 0;
};
