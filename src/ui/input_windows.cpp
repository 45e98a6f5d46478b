#include "ui/input_windows.h"

#include "ui/candidate_wnd.h"
#include "ui/composition_wnd.h"
#include "ui/illust_wnd.h"
#include "ui/key_stroke_wnd.h"
#include "ui/window_mgr.h"

void AddInputWindows() {
  UIWindowMgr::GetInstance().AddWindowSpecs(
      {UICandidateWnd::GetSpec(), UICompositionWnd::GetSpec(), UIKeyStrokeWnd::GetSpec(), UIIllustWnd::GetSpec()});
}
