#include "login/windows/login_wnd.h"

#include <algorithm>
#include <iterator>

#include "app/client_info.h"
#include "app/messages.h"
#include "app/modes/mode_messages.h"
#include "app/movie.h"
#include "app/site_config.h"
#include "login/ask_login.h"
#include "login/login_boxes.h"
#include "login/registration_page.h"
#include "platform/files.h"
#include "platform/process.h"
#include "res/wave.h"
#include "ui/buttons/check_box.h"
#include "ui/controls/static_text.h"
#include "ui/edits/edit_ctrl.h"
#include "ui/interface_bitmap.h"
#include "ui/make_controls.h"
#include "ui/manager/player_settings.h"
#include "ui/window_ref.h"

namespace {

enum Control { kConnect = 142, kSaveId = 169, kExit = 177, kPortalList = 185, kRequest = 223, kIntro = 241 };
constexpr int kNoPortal = 315, kOtherPortal = 316;  // buttons

constexpr char kIdValue[] = "ID", kSaveValue[] = "CHECKSAVE", kBitwise[] = "BITWISE";
constexpr int kLongestId = 50, kLongestPassword = 24, kShortest = 4;

// Where players can sign up from here.
constexpr int kServicesWithRequest[] = {kServiceKorea, kServiceChina,     kServiceGermany,
                                        kServiceIndia, kServiceAustralia, kServiceRussia};

}  // namespace

WindowSpec UILoginWnd::GetSpec() {
  return {.id = kWndLogin,
          .make = New<UILoginWnd>,
          .place = PlaceDialog,
          .flags = WindowSpec::kAlwaysNew | WindowSpec::kClosesItself};
}

void UILoginWnd::OnCreate(int /*cx*/, int /*cy*/) {
  constexpr int kRequestTip = 314, kBack = 242;
  MakeButton(*this, "login_interface\\btn_connect", kConnect, 189, 96);
  MakeButton(*this, "login_interface\\btn_exit", kExit, 234, 96);
  m_cancelButton = MakeButton(*this, "btn_cancel", kBtnCancel, 434, 96);
  if (std::ranges::find(kServicesWithRequest, g_serviceType) != std::end(kServicesWithRequest)) {
    MakeButton(*this, "login_interface\\btn_request", kRequest, 4, 96, GetMsgString(kRequestTip));
    if (platform::FileExists("..\\openning.bik")) {
      MakeButton(*this, "login_interface\\btn_intro", kIntro, 137, 96);
    }
  }
  m_enterId = kConnect;

  const auto makeEdit = [this](int y, int limit) {
    auto* edit = MakeChild<UIEditCtrl>(92, y, 100, 16);
    edit->SetLimit(limit);
    edit->SetBackColor(kBack, kBack, kBack);
    return edit;
  };
  m_passwordEdit = makeEdit(62, kLongestPassword);
  m_passwordEdit->m_maskChar = '*';
  m_idEdit = makeEdit(30, kLongestId);
  LoadSaved();

  auto* check = new UICheckBox;
  check->SetBitmap("유저인터페이스\\login_interface\\chk_saveon.bmp",
                   "유저인터페이스\\login_interface\\chk_saveoff.bmp");
  check->Create(check->m_w, check->m_h);
  check->Move(232, 33);
  check->m_state = m_saveId;
  AddChild(check);
  UIWindowMgr::GetInstance().SetFocusEdit(m_idEdit->GetText().empty() ? m_idEdit : m_passwordEdit);
}

void UILoginWnd::OnDraw() {
  DrawBitmap(0, 0, GetInterfaceBitmap("유저인터페이스\\login_interface\\win_login.bmp"), false);
}

// ---- What lasts ----

void UILoginWnd::SaveValues() {
  PlayerSettings settings;
  settings.SetText(kIdValue, m_saveId ? m_idEdit->GetText() : std::string());
  settings.SetNumber(kSaveValue, m_saveId != 0);
  settings.SetNumber(kBitwise, 1);
}

void UILoginWnd::LoadSaved() {
  const PlayerSettings settings;
  m_saveId = settings.GetNumber(kSaveValue) == 1;
  m_idEdit->SetText(m_saveId ? settings.GetText(kIdValue, kLongestId).value_or("") : std::string());
  m_passwordEdit->SetText("");
}

// ---- Commands ----

MsgArg UILoginWnd::SendMsg(UIWindow* sender, int message, MsgArg val1, MsgArg val2, MsgArg val3, MsgArg val4) {
  switch (message) {
    case UM_COMMAND:
      RunCommand(static_cast<int>(val1), static_cast<int>(val2));
      return 0;
    case UM_COMBOBOX_SELECTED:
      ChoosePortal(static_cast<int>(val1));
      return 0;
    case UM_LAYOUT:
      m_cancelButton->Move(234, 96);
      return 0;
    default:
      return UIFrameWnd::SendMsg(sender, message, val1, val2, val3, val4);
  }
}

void UILoginWnd::RunCommand(int id, int value) {
  switch (id) {
    case kBtnCancel:
      AskLogin(LM_AGREEMENT);
      break;
    case kConnect:
      Connect();
      break;
    case kSaveId:
      m_saveId = value;
      SaveValues();
      break;
    case kExit:
      Exit();
      break;
    case kPortalList:
      OpenPortalList();
      break;
    case kRequest:
      Register();
      break;
    case kIntro:
      PlayOpeningMovie(false);
      break;
    case kNoPortal:
    case kOtherPortal:
      g_portalChoice = id == kNoPortal ? 0 : 2;
      Invalidate();
      break;
  }
}

void UILoginWnd::Connect() {
  constexpr int kTooShort = 18;
  PlayWave("버튼소리.wav");
  const std::string id = m_idEdit->GetText(), password = m_passwordEdit->GetText();
  if (id.size() < kShortest || password.size() < kShortest) return ShowNotice(GetMsgString(kTooShort));
  AskLogin(LM_SET_PASSWORD, ToMsgArg(password.c_str()));
  AskLogin(LM_SET_ACCOUNT_ID, ToMsgArg(id.c_str()));
  AskLogin(LM_CONNECT_ACCOUNT);
  UIWindowMgr::GetInstance().DeferDelete(this);
  SaveValues();
}

void UILoginWnd::Exit() {
  const WindowRef self(this);
  SaveValues();
  if (!AskYesNo(GetMsgString(kTextReallyQuit))) return;
  AskLogin(MM_QUIT);
  if (self) UIWindowMgr::GetInstance().DeferDelete(this);
}

// ---- Signing up ----

void UILoginWnd::Register() {
  constexpr int kLeaveForPage = 662;
  if (g_serviceType == kServiceKorea && g_portalChoice == 1) {
    AskLogin(MM_QUIT);
    platform::OpenWebPage(SiteConfig::GetInstance().GetText("join_page"));
    return;
  }
  if (g_serviceType == kServiceKorea && !AskYesNo(GetMsgString(kLeaveForPage))) return;
  AskLogin(MM_QUIT);
  OpenRegistration();
}

void UILoginWnd::OpenRegistration() { platform::OpenWebPage(GetClientInfo().registrationWeb); }

void UILoginWnd::AddPortalButtons() {
  constexpr char kInvisible[] = "login_interface\\win_transbtn";
  MakeButton(*this, {kInvisible, kOnePicture}, kNoPortal, 1, 1);
  MakeButton(*this, {kInvisible, kOnePicture}, kOtherPortal, 141, 1);
}

void UILoginWnd::OpenPortalList() {
  constexpr int kLineHeight = 16, kMostLines = 3;
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  windows.DeleteWindow(kWndComboBox);
  UIWindow* list = windows.MakeWindow(kWndComboBox);
  if (!list) return;
  m_portalListOpen = 1;
  for (const std::string& name : m_portalNames) list->SendMsg(this, UM_ADDITEM, ToMsgArg(name.c_str()));
  list->SendMsg(this, UM_SETCURSEL);
  list->Resize(74, kLineHeight * std::min(static_cast<int>(m_portalNames.size()), kMostLines));
  list->SendMsg(this, UM_SETOWNERID, kWndLogin);
  int x = 60, y = 96;
  GetGlobalPos(x, y);
  list->Move(x + 1, y);
}

void UILoginWnd::ChoosePortal(int line) {
  if (!m_portalListOpen || line < 0 || line >= static_cast<int>(m_portalNames.size())) return;
  if (m_portalText) m_portalText->SetText(m_portalNames[line]);
  g_portalChoice = line;
  Invalidate();
}
