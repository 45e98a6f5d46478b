#include <gtest/gtest.h>

#include "data/client_context.h"
#include "platform/files.h"
#include "temp_folder.h"

TEST(StatusIcons, TheScriptsKnowFirst) {
  TempFolder folder;
  platform::WriteFile("icons.lua", R"(
function GetEFSTImgFileName(status, group)
  return status == 28 and group == 4 and "effect\\falcon.tga" or ""
end)");
  CLuaHost host;
  host.Reset();
  host.LoadFile("icons", false, true);
  CClientContext& context = CClientContext::GetInstance();
  context.m_luaHost = &host;

  struct Case {
    int status, group;
    const char *icon, *ofStarGladiator;
  };
  const Case cases[] = {{8, 0, "effect\\콰그마이어.tga", "effect\\콰그마이어.tga"},
                        {8, 1, "", ""},
                        {28, 2, "effect\\팔콘.tga", "effect\\팔콘.tga"},
                        {28, 4, "effect\\falcon.tga", "effect\\falcon.tga"},
                        {90, 0, "effect\\프레임런쳐.tga", "effect\\i_p_FIRE.tga"},
                        {64, 3, "effect\\아스페르시오.tga", "effect\\i_p_SAINT.tga"},
                        {8, -1, "", ""}};
  for (const Case& test : cases) {
    context.m_job = 0;
    EXPECT_EQ(context.GetEFSTImgFileName(test.status, test.group), test.icon) << test.status;
    context.m_job = 4047;
    EXPECT_EQ(context.GetEFSTImgFileName(test.status, test.group), test.ofStarGladiator) << test.status;
  }
  context.m_luaHost = nullptr;
}
