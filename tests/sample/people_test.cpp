#include "sample/figures/people.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <optional>

#include "data/client_context.h"
#include "platform/files.h"
#include "res/act_res.h"
#include "res/imf_res.h"
#include "res/register_types.h"
#include "res/ui_resource_mgr.h"
#include "temp_folder.h"

namespace {

// Where the head lies in a frame, from the feet: none if it isn't shown.
std::optional<Point> FindHead(const CActMotion& body, const CActMotion& head) {
  if (body.attachPoints.empty() || head.attachPoints.empty() || head.GetLayer(1).image < 0) return std::nullopt;
  return Point{body.attachPoints[0].x - head.attachPoints[0].x, body.attachPoints[0].y - head.attachPoints[0].y};
}

}  // namespace

TEST(SamplePeople, KeepTheirHeadsInEveryFrame) {
  const TempFolder folder;
  SampleFiles files;
  art::AddPeople(files);
  for (const auto& [path, data] : files.archived) {
    platform::MakeFolder("data\\" + path.substr(0, path.rfind('\\')));
    platform::WriteFile("data\\" + path, data);
  }
  RegisterResourceTypes();
  CResourceCache& cache = CResourceCache::GetInstance();
  CClientContext::GetInstance().LoadJobSpriteNames();
  for (int sex = 0; sex < 2; ++sex) {
    for (int style = 0; style < 28; ++style) {
      int head = style;
      EXPECT_TRUE(cache.IsExist(CUIResourceMgr::GetHeadPath(CUIResourceMgr::kSpr, 0, sex, head)));
      EXPECT_TRUE(cache.IsExist(CUIResourceMgr::GetHeadPalettePath(style, 0, sex, 1)));
    }
    int style = 1;
    const CActRes* head = cache.Get<CActRes>(CUIResourceMgr::GetHeadPath(CUIResourceMgr::kAct, 0, sex, style));
    for (int job = 0; job < 7; ++job) {
      SCOPED_TRACE(testing::Message() << "job " << job << ", sex " << sex);
      EXPECT_TRUE(cache.IsExist(CUIResourceMgr::GetBodyPath(CUIResourceMgr::kSpr, job, sex)));
      EXPECT_TRUE(cache.IsExist(CUIResourceMgr::GetBodyPalettePath(job, sex, 2)));
      const CActRes* body = cache.Get<CActRes>(CUIResourceMgr::GetBodyPath(CUIResourceMgr::kAct, job, sex));
      const CImfRes* layers = cache.Get<CImfRes>(CUIResourceMgr::GetImfPath(job, sex));
      ASSERT_TRUE(head && body && layers);
      ASSERT_EQ(body->GetActionCount(), CImfRes::kMaxActions);
      for (int action = 0; action < body->GetActionCount(); ++action) {
        ASSERT_EQ(body->GetMotionCount(action), head->GetMotionCount(action));
        ASSERT_EQ(body->GetMotionCount(action), layers->GetFrameCount(1, action));
        for (int motion = 0; motion < body->GetMotionCount(action); ++motion) {
          const auto place = FindHead(body->GetMotion(action, motion), head->GetMotion(action, motion));
          ASSERT_TRUE(place);
          // Upright in the middle, far above the feet; those who lie have it anywhere near.
          const bool isLying = action / 8 == 8 || action / 8 == 9;
          EXPECT_LE(std::abs(place->x), isLying ? 45 : 22) << action;
          EXPECT_LE(place->y, isLying ? 40 : -15) << action;
        }
      }
    }
  }
  cache.UnloadAll();
}
