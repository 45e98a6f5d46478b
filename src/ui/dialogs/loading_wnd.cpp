#include "ui/dialogs/loading_wnd.h"

#include "app/client_info.h"
#include "base/random.h"
#include "data/client_context.h"
#include "ui/controls/bar_graph.h"
#include "ui/interface_bitmap.h"
#include "ui/manager/skin_mgr.h"

namespace {

// At random, or one after the other with the first of all between two rounds.
std::string ChoosePicture() {
  static std::size_t turn = 0;
  const std::vector<std::string>& pictures = GetClientInfo().loadingScreens;
  const bool isRandom = CClientContext::GetInstance().m_isRandomLoadingScreen;
  if (isRandom && !pictures.empty()) return pictures[GameRand() % pictures.size()];
  if (!isRandom && turn < pictures.size()) return pictures[turn++];
  if (!isRandom) turn = 0;
  return "유저인터페이스\\loading00.jpg";
}

}  // namespace

WindowSpec UILoadingWnd::GetSpec() {
  return {.id = kWndLoading,
          .make = New<UILoadingWnd>,
          .size = {240, 15},
          .place =
              [](Size screen, Size) {
                return Point{screen.width / 2 - 100, screen.height / 2 + 160};
              },
          .flags = WindowSpec::kClosesItself};
}

void UILoadingWnd::OnCreate(int /*cx*/, int /*cy*/) {
  m_progressBar = MakeChild<UIBarGraph2>(0, 0, 240, 15);
  m_progressBar->SetFillColor(CSkinMgr::GetInstance().GetColorChip(22, 2));
  UIWindowMgr::GetInstance().SetWallpaper(GetInterfaceBitmap(ChoosePicture()));
}

MsgArg UILoadingWnd::SendMsg(UIWindow* /*sender*/, int message, MsgArg val1, MsgArg /*val2*/, MsgArg /*val3*/,
                             MsgArg /*val4*/) {
  if (message == UM_SETPROGRESS) m_progressBar->SetPercent(static_cast<float>(val1));
  return 0;
}
