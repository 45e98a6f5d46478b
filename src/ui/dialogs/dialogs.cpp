#include "ui/dialogs/dialogs.h"

#include "ui/dialogs/esc_option_wnd.h"
#include "ui/dialogs/loading_wnd.h"
#include "ui/dialogs/notice_confirm_wnd.h"
#include "ui/dialogs/quit_wnd.h"
#include "ui/dialogs/restart_wnd.h"
#include "ui/dialogs/tip_of_the_day_wnd.h"
#include "ui/dialogs/tool_tip_wnd.h"
#include "ui/dialogs/wait_wnd.h"
#include "ui/lists/combo_box_wnd.h"

void AddDialogs() {
  UIWindowMgr::GetInstance().AddWindowSpecs(
      {UIComboBoxWnd::GetSpec(), UIEscOptionWnd::GetSpec(), UILoadingWnd::GetSpec(), UINoticeConfirmWnd::GetSpec(),
       UIQuitWnd::GetSpec(), UIRebirthWnd::GetSpec(), UIRestartWnd::GetSpec(), UITipOfTheDayWnd::GetSpec(),
       UIToolTipWnd::GetSpec(), UIWaitWnd::GetSpec()});
}
