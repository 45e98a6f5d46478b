#include "ui/dialogs.h"

#include "ui/combo_box_wnd.h"
#include "ui/esc_option_wnd.h"
#include "ui/loading_wnd.h"
#include "ui/notice_confirm_wnd.h"
#include "ui/quit_wnd.h"
#include "ui/restart_wnd.h"
#include "ui/tip_of_the_day_wnd.h"
#include "ui/tool_tip_wnd.h"
#include "ui/wait_wnd.h"

void AddDialogs() {
  UIWindowMgr::GetInstance().AddWindowSpecs(
      {UIComboBoxWnd::GetSpec(), UIEscOptionWnd::GetSpec(), UILoadingWnd::GetSpec(), UINoticeConfirmWnd::GetSpec(),
       UIQuitWnd::GetSpec(), UIRebirthWnd::GetSpec(), UIRestartWnd::GetSpec(), UITipOfTheDayWnd::GetSpec(),
       UIToolTipWnd::GetSpec(), UIWaitWnd::GetSpec()});
}
