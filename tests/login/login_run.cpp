#include "login/login_run.h"

#include "app/client_info.h"
#include "app/messages.h"
#include "app/mouse_device.h"
#include "base/clock.h"
#include "data/client_context.h"
#include "login/windows/windows.h"
#include "net/connection.h"
#include "net/packet_id_scrambler.h"
#include "platform/files.h"
#include "res/register_types.h"
#include "res/resource.h"
#include "sample/formats/picture_file.h"
#include "sample/site_conf.h"
#include "ui/control_id.h"
#include "ui/dialogs/dialogs.h"
#include "ui/window.h"
#include "ui/window_mgr.h"
#include "windows/info/windows.h"
#include "windows/talk/windows.h"

// The real login, with the servers and the player between its frames.
class LoginRun::Mode : public CLoginMode {
 public:
  explicit Mode(LoginRun& run) : run_(run), start_(NowMs()) { run_.mode_ = this; }
  ~Mode() override { run_.mode_ = nullptr; }
  void OnUpdate() override {
    constexpr std::uint32_t kMostTime = 30000;
    run_.server->Step();
    CLoginMode::OnUpdate();
    if (ElapsedMs(start_) > kMostTime) {
      ADD_FAILURE() << "nothing happens any more in state " << m_state << ", box: " << GetBoxText();
      UIWindowMgr::GetInstance().m_modalResult = kBtnOk;
      CModeController::GetInstance().Quit();
    } else {
      run_.script_->Advance();
    }
  }

 private:
  LoginRun& run_;
  std::uint32_t start_;
};

class LoginRun::Game : public CMode {
 public:
  explicit Game(LoginRun& run) : run_(run) {}
  void OnInit(const std::string& name) override { run_.enteredMap = name; }
  int OnRun() override {
    CModeController::GetInstance().Quit();
    return 1;
  }

 private:
  LoginRun& run_;
};

void LoginRun::SetUp() {
  ScreenTest::SetUp();
  RegisterResourceTypes();
  SampleFiles files;
  AddSiteConf(files);
  AddPictures(files);
  for (const auto& [path, data] : files.loose) platform::WriteFile(path, data);
  for (const auto& [path, data] : files.archived) {
    const std::string name = "data\\" + path;
    platform::MakeFolder(name.substr(0, name.rfind('\\')));
    platform::WriteFile(name, data);
  }
  // Each message is its own number.
  std::string messages;
  for (int i = 0; i < kMessageCount; ++i) messages += std::to_string(i) + "#\r\n";
  platform::WriteFile("data\\msgStringTable.txt", messages);
  LoadMsgStringTable();
  SetupLanguage();
  CReassemblyPacketMgr::CreateInstance();
  CMouseDevice::GetInstance().Create();
  UIWindowMgr::GetInstance().SetScreenSize(kWidth, kHeight);
  UIWindowMgr::GetInstance().LoadUIRectInfo();
  AddDialogs();
  AddLoginWindows();
  AddInfoWindows();
  AddTalkWindows();
  CClientContext::GetInstance().m_ticket = {.isGiven = true, .text = "TICKET", .name = "Narae", .extra = ""};
}

// Buttons are as large as their pictures.
void LoginRun::AddPictures(SampleFiles& files) {
  const Bytes button = WriteBmp(art::Canvas(42, 20));
  for (const char* name : {"btn_ok", "btn_cancel", "btn_agree", "btn_disagree", "btn_del"})
    files.Add(std::string("texture\\유저인터페이스\\") + name + ".bmp", button);
}

void LoginRun::TearDown() {
  CQrvConnection::GetInstance().Disconnect();
  UIWindowMgr::GetInstance().RemoveAllWindows();
  UIWindowMgr::GetInstance().ReleaseWallpaper();
  CResourceCache::GetInstance().UnloadAll();
  CReassemblyPacketMgr::DestroyInstance();
  ScreenTest::TearDown();
}

void LoginRun::AddChar(const std::string& name, int slot) {
  if (!server) server = SampleServer::Open(options);
  CHARACTER_INFO info;
  info.charId = 5001 + slot;
  info.name = name;
  info.slot = static_cast<std::uint8_t>(slot);
  info.level = 7;
  info.attr = {9, 8, 7, 6, 5, 4};
  server->accounts.Get("Narae").chars.push_back(info);
}

void LoginRun::Run(Script script) {
  if (!server) server = SampleServer::Open(options);
  ASSERT_TRUE(server);
  GetClientInfo().address = "127.0.0.1";
  GetClientInfo().port = std::to_string(server->GetAccountPort());
  script_.emplace(std::move(script));
  CModeController& modes = CModeController::GetInstance();
  modes.m_isRunning = 1;
  modes.SetMaker(kLoginMode, [this] { return std::make_unique<Mode>(*this); });
  modes.SetMaker(kGameMode, [this] { return std::make_unique<Game>(*this); });
  CLoginMode::s_startState = firstState;
  modes.Run(kLoginMode, "login.rsw");
  EXPECT_TRUE(script_->IsDone()) << "the player had more to do; boxes said " << testing::PrintToString(said);
  script_.reset();
}

Script::Condition LoginRun::UntilState(int state) {
  return [this, state] { return GetState() == state; };
}

Script::Condition LoginRun::AnswerBox() {
  return [this, answered = std::make_shared<UIWindow*>(nullptr)] {
    UIWindow* box = UIWindowMgr::GetInstance().m_modalWnd;
    if (*answered) return box != *answered;
    if (GetBoxText().empty()) return false;
    said.push_back(GetBoxText());
    for (const UIWindow* button : box->m_children) {
      if (button->m_id == kBtnOk || button->m_id == kBtnYes) Click(*button);
    }
    *answered = box;
    return false;
  };
}
