#pragma once

#include <functional>
#include <string>

#include "render/screen.h"
#include "res/world_res.h"
#include "temp_folder.h"
#include "world/world.h"

// A small flat map on a screen without a display. The ground lies at the height 0.
class MapTest : public ScreenTest {
 protected:
  static constexpr int kCells = 60;  // ground cells a side

  void SetUp() override;
  void TearDown() override;

  void AddModel(const std::string& name, const Vec3& low, const Vec3& high);  // a box, heights growing upwards
  void Place(const std::string& name, const Vec3& position);
  void WriteMap();
  // Loads the map and does something there.
  bool Load(const std::function<void(CWorld&)>& visit = {});
  void WaitForModels(CWorld& world);

  C3dWorldRes m_file;

 private:
  TempFolder m_folder;
};
