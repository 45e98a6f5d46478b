#include "ui/manager/input_windows.h"

#include "ui/dialogs/illust_wnd.h"
#include "ui/edits/candidate_wnd.h"
#include "ui/edits/composition_wnd.h"
#include "ui/edits/key_stroke_wnd.h"
#include "ui/window_mgr.h"

void AddInputWindows() {
  UIWindowMgr::GetInstance().AddWindowSpecs(
      {UICandidateWnd::GetSpec(), UICompositionWnd::GetSpec(), UIKeyStrokeWnd::GetSpec(), UIIllustWnd::GetSpec()});
}
