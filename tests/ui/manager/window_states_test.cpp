#include <gtest/gtest.h>

#include "base/tagged_chunk.h"
#include "replay/replay_mgr.h"
#include "ui/test_wnd.h"

namespace {

class SavedWnd : public TestWnd {
 public:
  Bytes GetWndState() override { return m_state; }
  MsgArg SendMsg(UIWindow*, int message, MsgArg a, MsgArg b, MsgArg, MsgArg) override {
    const auto* bytes = FromMsgArg<const std::uint8_t>(a);
    if (message == UM_SETWNDSTATE) m_state.assign(bytes, bytes + b);
    return 0;
  }
  Bytes m_state;
};

class WindowStates : public testing::Test, public WindowMgrFixture {
 protected:
  WindowStates() {
    for (const WindowId id : {kWndItem, kWndSayDialog, kWndChoose}) {
      windows.AddWindowSpecs({{.id = id, .make = New<SavedWnd>}});
    }
  }
};

}  // namespace

TEST_F(WindowStates, ComeBackFromARecording) {
  static_cast<SavedWnd*>(windows.MakeWindow(kWndSayDialog))->m_state = {1, 2, 3};
  windows.MakeWindow(kWndItem);  // not recorded
  Bytes bytes = windows.MakeWindowStateChunks();
  EXPECT_EQ(bytes.size(), 6u + 9 + 6);
  windows.RemoveAllWindows();
  bytes.push_back(99);  // another section's
  EXPECT_EQ(windows.RestoreWindowStates(bytes), 21);
  EXPECT_EQ(windows.m_windowList.size(), 1u);
  EXPECT_EQ(static_cast<SavedWnd*>(windows.GetWindow(kWndSayDialog))->m_state, (Bytes{1, 2, 3}));

  windows.m_isDragAll = 1;
  const Bytes options = windows.MakeDragAllChunks();
  windows.m_isDragAll = 0;
  EXPECT_EQ(windows.ReadDragAllChunks(options), static_cast<int>(options.size()));
  EXPECT_EQ(windows.m_isDragAll, 1);
  EXPECT_EQ(windows.SkipChunks26000(windows.MakeEmptyChunks26000()), 12);
}

TEST_F(WindowStates, DamagedOnesOpenWhatTheyCan) {
  EXPECT_EQ(windows.RestoreWindowStates({}), -1);
  EXPECT_EQ(windows.RestoreWindowStates(windows.MakeDragAllChunks()), -1);
  constexpr int kWindows = 20000, kFirstWindow = 20100, kUnknown = 54;
  Bytes bytes = MakeTaggedChunk(kWindows);
  for (const Bytes& chunk : {MakeTaggedChunkFromBuf(kFirstWindow + kUnknown, {7}),
                             MakeTaggedChunkFromBuf(kFirstWindow + kWndChoose, {8}), Bytes{1, 2, 3}}) {
    bytes.insert(bytes.end(), chunk.begin(), chunk.end());
  }
  EXPECT_EQ(windows.RestoreWindowStates(bytes), static_cast<int>(bytes.size())) << "without an end";
  EXPECT_EQ(windows.m_windowList.size(), 1u);
  bytes[15] = 200;  // claims more than there is
  windows.RemoveAllWindows();
  EXPECT_EQ(windows.RestoreWindowStates(bytes), static_cast<int>(bytes.size()));
  EXPECT_TRUE(windows.m_windowList.empty());
}

TEST_F(WindowStates, AReplayLeavesOnlySomeWindowsToThePlayer) {
  constexpr auto kWorks = UIWindowMgr::kWorksInReplay;
  const struct {
    int flag, id, outside, inside;
  } kCases[] = {{kWorks, kWndItemShop, 1, 0},
                {kWorks, kWndItem, 1, 1},
                {kWorks, 300, 1, 0},
                {kWorks, -1, 1, 0},
                {UIWindowMgr::kRecordsItems, kWndItem, 1, 1},
                {UIWindowMgr::kRecordsState, kWndItem, 0, 0},
                {UIWindowMgr::kReplayPolicies, kWndItem, 0, 0}};
  for (const auto& c : kCases) {
    EXPECT_EQ(windows.GetReplayPolicy(c.flag, c.id), c.outside) << c.flag << " " << c.id;
    g_isReplayPlayback = 1;
    EXPECT_EQ(windows.GetReplayPolicy(c.flag, c.id), c.inside) << c.flag << " " << c.id;
    g_isReplayPlayback = 0;
  }
}
