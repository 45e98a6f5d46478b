#include <sys/wait.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <string>
#include <thread>

#include "actors/register_objects.h"
#include "app/client_info.h"
#include "bench/rows.h"
#include "data/client_context.h"
#include "fs/archive_set.h"
#include "platform/window/window.h"
#include "render/d3d_device.h"
#include "render/renderer.h"
#include "res/register_types.h"
#include "res/resource.h"
#include "world/ground.h"
#include "world/view.h"
#include "world/world.h"

namespace {

constexpr double kMegabyte = 1 << 20, kAllowance = 250;

double ResidentMegabytes() {
  std::size_t all, resident;
  std::ifstream("/proc/self/statm") >> all >> resident;
  return static_cast<double>(resident) * static_cast<double>(sysconf(_SC_PAGESIZE)) / kMegabyte;
}

// What the client holds while it shows the sample village, by what an empty window of the same size holds and the
// allowance.
double ShowVillage() {
  setenv("SDL_VIDEODRIVER", "offscreen", 1);
  constexpr int kWidth = 1024, kHeight = 768;
  platform::OpenWindow({"", -1, -1, kWidth, kHeight, false});
  platform::SwapBuffers(false);
  const double bare = ResidentMegabytes();

  CD3DDevice::GetInstance().CreateBuffers(kWidth, kHeight);
  CreateRenderer(CD3DDevice::GetInstance());
  InitDegreeTables();
  RegisterResourceTypes();
  RegisterWorldObjects();
  CArchiveSet::GetInstance().AddArchive("data.nmp");
  CArchiveSet::GetInstance().AddArchive("rdata.nmp");
  ReadClientInfo("clientinfo.xml");
  CClientContext& context = CClientContext::GetInstance();
  context.Init();
  CResourceCache::GetInstance().LoadResNameTable("resNameTable.txt");
  CWorld world;
  if (!world.LoadWorld("pondvillage.rsw")) std::_Exit(1);
  CView view;
  view.m_world = &world;
  view.Reset();
  for (int frame = 0; frame < 120; ++frame) {
    world.Process();
    world.m_ground->AnimateWater();
    view.AddLongitude(3);
    view.Update();
    view.Render();
    CRenderer::GetInstance()->DrawScene();
    CRenderer::GetInstance()->Flip(false);
  }
  return ResidentMegabytes() / (bare + kAllowance);
}

}  // namespace

// In a process of its own, started before the other rows have used any memory.
double HoldSampleWorld() {
  const std::filesystem::path folder = std::filesystem::temp_directory_path() / "quorvane_world";
  const auto maker = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "make_sample";
  int results[2];
  if (pipe(results) != 0) std::abort();
  if (fork() == 0) {
    execl(maker.c_str(), maker.c_str(), folder.c_str(), nullptr);
    std::_Exit(1);
  }
  wait(nullptr);
  if (fork() == 0) {
    std::filesystem::current_path(folder);
    const double ratio = ShowVillage();
    std::_Exit(write(results[1], &ratio, sizeof ratio) != sizeof ratio);
  }
  close(results[1]);
  double ratio = 99;  // when the village can't be shown
  if (read(results[0], &ratio, sizeof ratio) != sizeof ratio) ratio = 99;
  close(results[0]);
  wait(nullptr);
  std::filesystem::remove_all(folder);
  return ratio;
}
