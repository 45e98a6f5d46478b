#include "game/game_run.h"

#include <dlfcn.h>
#include <link.h>

#include <cctype>
#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <utility>

#include "app/modes/frame_timer.h"
#include "app/mouse_device.h"
#include "app/setup_settings.h"
#include "app/site_config.h"
#include "base/clock.h"
#include "base/code_page.h"
#include "base/keys.h"
#include "base/log.h"
#include "base/random.h"
#include "base/text.h"
#include "login/login_mode.h"
#include "login/login_records.h"
#include "login/zone_entry.h"
#include "net/packed_pos.h"
#include "platform/files.h"
#include "platform/gpu/gpu.h"
#include "platform/socket.h"
#include "platform/window/window.h"
#include "render/renderer.h"
#include "res/wave.h"
#include "sample/server/server.h"
#include "sample/village/places.h"
#include "startup.h"
#include "test_world.h"
#include "ui/chat_wnd.h"
#include "ui/dialogs/countdown_box.h"
#include "ui/edits/edit_ctrl.h"
#include "world/view.h"

namespace {

constexpr char kLoopback[] = "127.0.0.1";
constexpr std::uint32_t kPause = 600;  // longer than a double click takes

GameRun* currentRun = nullptr;

// The graphics driver would go with the window, and then have no name for its leaks to be excused by.
void KeepLibrariesLoaded() {
  std::vector<std::string> names;
  const auto note = [](dl_phdr_info* library, std::size_t, void* list) {
    static_cast<std::vector<std::string>*>(list)->emplace_back(library->dlpi_name);
    return 0;
  };
  dl_iterate_phdr(note, &names);
  for (const std::string& name : names) dlopen(name.c_str(), RTLD_LAZY | RTLD_NOLOAD);
}

// The sockets go by the real clock.
bool Await(const std::function<bool()>& isMet) {
  const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
  while (!isMet()) {
    if (std::chrono::steady_clock::now() > end) return false;
  }
  return true;
}

void PushKeyStroke(int key, char letter) {
  platform::Event event;
  event.key = key;
  event.character = static_cast<std::uint8_t>(letter);
  for (const auto kind : {platform::Event::Kind::KeyDown, platform::Event::Kind::Char, platform::Event::Kind::KeyUp}) {
    event.kind = kind;
    if (letter || kind != platform::Event::Kind::Char) platform::PushEvent(event);
  }
}

}  // namespace

// A real mode whose loop is the test's.
template <class Base>
class GameRun::SteppedMode : public Base {
 public:
  SteppedMode() {
    currentRun->runFrame_ = [this] {
      if (this->BeginFrame()) OnUpdate();
    };
  }
  void OnUpdate() override {
    currentRun->Serve();
    currentRun->WatchBox();
    Base::OnUpdate();
  }
};

class GameRun::SteppedGame : public SteppedMode<CGameMode> {
  void PresentFrame() override {
    if (currentRun->isRasterising) return CGameMode::PresentFrame();
    CRenderer::GetInstance()->ResetDrawLists();
    ++CRenderer::GetInstance()->m_frameCount;
  }
};

GameRun::GameRun() { currentRun = this; }

GameRun::~GameRun() { currentRun = nullptr; }

void GameRun::SetUp() {
  LinkTestWorld();
  FreezeClock(0x01000000, true);
  boxHookBefore_ = SetBoxHook([this](const std::string& text, const std::string&, BoxButtons) {
    boxes.push_back(text);
    LogLine("A box of the desktop: " + ToUtf8(text));
    return BoxResult::Ok;
  });
  SetLogHook([this](std::string_view line) {
    // The game's own boxes ask and tell, and the sample brings no fonts.
    if (!line.starts_with("windowMgr.ErrorMsg") && !line.starts_with("Decorative fonts")) flaws.emplace_back(line);
  });
  g_chatLineHook = [](int kind, const char* text, ColorRef color, int category) {
    currentRun->chat.push_back({text, color.value, category, kind == kChatLine2});
  };
  g_waveHook = [](std::string_view name, float x, float z) { currentRun->sounds.push_back({std::string(name), x, z}); };
  isStarted_ = !StartClient(isEnglish ? "/account:clientinfo_english.xml" : "");
  ASSERT_TRUE(isStarted_) << testing::PrintToString(boxes);
  KeepLibrariesLoaded();
  SeedGameRand(1);  // start-up has seeded it by chance
  g_showTipsAtStartup = 0;
  CModeController& modes = CModeController::GetInstance();
  modes.SetMaker(kLoginMode, [] { return std::make_unique<SteppedMode<CLoginMode>>(); });
  modes.SetMaker(kGameMode, [] { return std::make_unique<SteppedGame>(); });

  CClientContext& context = Context();
  context.m_accountId = kAccountId;
  context.m_charId = kCharId;
  context.m_loginId1 = kLoginId;
  context.m_loginTime = NowMs();
  context.m_serverName = context.m_fileServerName = "Quorvane";
  context.SetCharName("Robin");
  context.SetSex(1);
  context.SetJob(0);
  context.m_headStyle = 1;
  context.m_hp = context.m_maxHp = context.m_sp = context.m_maxSp = 100;
  context.m_mapName = places::kVillage;
  context.SetPlayerPosition(places::kStart.x, places::kStart.y, 0);
  context.SetServerTime(NowMs());
  context.LockCommonSprites();
  Prepare();
  Connect();
  if (HasFatalFailure()) return;

  modes.EnterMode(kGameMode, context.m_mapName + ".rsw");
  Step();
  if (peer_) sentOnEntering = Sent();
  EXPECT_EQ(boxes, std::vector<std::string>());
  chat.clear();
  sounds.clear();
}

void GameRun::TearDown() {
  if (CModeController::GetInstance().GetMode()) CModeController::GetInstance().LeaveMode();
  if (isStarted_) ShutDownClient();
  g_chatLineHook = nullptr;
  g_waveHook = nullptr;
  SetLogHook(nullptr);
  SetBoxHook(boxHookBefore_);
  ResumeClock();
}

// ---- Time ----

void GameRun::Step(int frames) {
  for (int i = 0; i < frames; ++i) {
    FollowModeChange();
    if (!CModeController::GetInstance().GetMode()) return;
    FreezeClock(NowMs() + kFrameMs, true);
    runFrame_();
  }
}

void GameRun::FollowModeChange() {
  CModeController& modes = CModeController::GetInstance();
  while (modes.GetMode() && !modes.GetMode()->m_loopCond) {
    modes.LeaveMode();
    if (modes.m_isRunning) modes.EnterNextMode();
  }
}

void GameRun::Wait(std::uint32_t milliseconds) { Step(static_cast<int>(milliseconds + kFrameMs - 1) / kFrameMs); }

void GameRun::Skip(std::uint32_t milliseconds) {
  FreezeClock(NowMs() + milliseconds, true);
  ResetFrameTimer();
}

bool GameRun::StepUntil(const std::function<bool()>& isMet, int mostFrames) {
  for (int i = 0; i < mostFrames && !isMet(); ++i) Step();
  return isMet();
}

void GameRun::ChangeMap() {
  CModeController::GetInstance().ChangeMode(kGameMode, "meadow.rsw");
  Step(3);
}

void GameRun::RestoreSnapshot(int windowId) {
  const Bytes snapshot = Windows().MakeWindowStateChunks();
  Windows().DismissWindow(windowId);
  Step();
  Windows().RestoreWindowStates(snapshot);
}

void GameRun::WatchBox() {
  constexpr int kMostBoxFrames = 2000;
  auto* box = dynamic_cast<UICountdownBox*>(Windows().m_modalWnd);
  if (!box) return;
  if (seenBox_ != box || boxes.empty() || boxes.back() != box->m_shownText) {
    boxes.push_back(box->m_shownText);
    seenBox_ = box;
    boxFrames_ = 0;
  }
  if (++boxFrames_ > kMostBoxFrames) {
    ADD_FAILURE() << "a box is never answered: " << ToUtf8(box->m_shownText);
    Windows().m_modalResult = kBtnCancel;
  } else if (const int answer = answerBox()) {
    Windows().m_modalResult = answer;
  }
}

// ---- The server's side ----

void GameRun::Connect() {
  listener_ = platform::TcpListener::Open(kLoopback, 0);
  ASSERT_TRUE(listener_);
  CQrvConnection& connection = CQrvConnection::GetInstance();
  ASSERT_TRUE(connection.Connect({kLoopback, GetPort()}));
  ASSERT_TRUE(Await([this] { return TakeClient(), peer_ != nullptr; }));
  RequestZoneEntry();
  connection.SetHold(false);
}

std::uint16_t GameRun::GetPort() const { return listener_->GetPort(); }

void GameRun::TakeClient() {
  std::unique_ptr<platform::TcpSocket> socket = listener_->Accept();
  if (!socket) return;
  const std::vector<std::uint32_t> seeds = SiteConfig::GetInstance().GetNumbers("zone_seeds");
  peer_ = std::make_unique<Peer>(std::move(socket));
  peer_->mixer.Seed(seeds.at(0), seeds.at(1), seeds.at(2));
  takenBytes_ = givenBytes_ = 0;
}

void GameRun::Serve() {
  TakeClient();
  if (!peer_) return;
  peer_->Pump();
  while (std::optional<Bytes> packet = peer_->TakePacket()) {
    takenBytes_ += packet->size();
    sent_.push_back(std::move(*packet));
  }
}

void GameRun::Receive(const Bytes& packet) {
  const CQrvConnection& connection = CQrvConnection::GetInstance();
  Serve();
  ASSERT_TRUE(peer_ && connection.IsOpen() && GetGameMode()) << "nobody listens";
  peer_->Send(packet);
  givenBytes_ += packet.size();
  const auto zoneChange = Mode().m_zoneChangeTime;
  const auto isHandled = [&] {
    Serve();
    Mode().ProcessPackets();
    Serve();
    return connection.m_receivedBytes >= givenBytes_ || !connection.IsOpen() || !Mode().m_loopCond ||
           Mode().m_zoneChangeTime != zoneChange;
  };
  EXPECT_TRUE(Await(isHandled));
}

std::vector<Bytes> GameRun::Sent() {
  const auto hasAllCome = [this] {
    Serve();
    return !peer_ || takenBytes_ >= CQrvConnection::GetInstance().m_sentBytes;
  };
  EXPECT_TRUE(Await(hasAllCome)) << "a request is shorter than it says";
  return std::exchange(sent_, {});
}

std::string GameRun::SentHex() {
  std::string text;
  for (const Bytes& packet : Sent()) {
    const int id = Packet(packet).Id();
    if (id == 0x0364 || id == 0x094A) continue;
    text += FormatToString(packet.size() > 2 ? "%04X " : "%04X", id);
    for (std::size_t i = 2; i < packet.size(); ++i) text += FormatToString("%02X", packet[i]);
    text += '|';
  }
  return text;
}

void GameRun::HangUp() {
  Serve();
  peer_.reset();
}

// ---- The player's side ----

void GameRun::MoveMouse(Point to) {
  platform::Event event;
  event.kind = platform::Event::Kind::PointerMoved;
  event.x = to.x, event.y = to.y;
  platform::PushEvent(event);
  Step();
}

void GameRun::HoldButtons(bool isLeftDown, bool isRightDown) {
  platform::HoldMouseButtons(isLeftDown, isRightDown);
  Step();
}

// Two clicks at one place within half a second are a double one.
void GameRun::Click(Point at, bool isRight) { Drag(at, at, isRight); }

void GameRun::DoubleClick(Point at) {
  Skip(kPause);
  Click(at);
  Click(at);
}

void GameRun::Drag(Point from, Point to, bool isRight) {
  CMouseDevice& mouse = CMouseDevice::GetInstance();
  if (from.x != mouse.m_x || from.y != mouse.m_y) mouse.ClearButtons();
  MoveMouse(from);
  HoldButtons(!isRight, isRight);
  if (from.x != to.x || from.y != to.y) MoveMouse(to);
  HoldButtons(false, false);
}

void GameRun::Wheel(int notches) {
  platform::PushMouse({.wheel = 120 * notches});
  Step();
}

void GameRun::Press(int key) {
  const bool isLetterToo = key == kKeyEnter || key == kKeyEsc || key == kKeyTab || key == kKeyBackspace;
  PushKeyStroke(key, isLetterToo ? static_cast<char>(key) : '\0');
  Step();
}

void GameRun::PressWith(int modifier, int key) {
  platform::HoldKey(modifier, true);
  Press(key);
  platform::HoldKey(modifier, false);
}

void GameRun::Type(std::string_view letters) {
  constexpr int kOtherKey = 0xBF;
  for (const char letter : letters) {
    const bool hasOwnKey = std::isalnum(static_cast<unsigned char>(letter)) || letter == ' ';
    PushKeyStroke(hasOwnKey ? std::toupper(letter) : kOtherKey, letter);
  }
  Step();
}

Point GameRun::ToScreen(const Vec3& place) {
  float x = 0, y = 0, nearness = 0;
  CRenderer::GetInstance()->ProjectPoint(place, Mode().m_view->m_viewMatrix, x, y, nearness);
  return {static_cast<int>(x), static_cast<int>(y)};
}

void GameRun::Click(const UIWindow& control, bool isRight) {
  Click(control, control.m_w / 2, control.m_h / 2, isRight);
}

void GameRun::Click(const UIWindow& window, int x, int y, bool isRight) {
  const Point place = At(window, x, y);
  Skip(kPause);
  Click(place, isRight);
}

void GameRun::Push(int windowId, int controlId) { Click(Control(windowId, controlId)); }

void GameRun::Fill(int windowId, int field, std::string_view text) {
  Click(Find<UIEditCtrl>(windowId, field));
  Type(text);
}

// ---- What is seen ----

std::vector<std::uint32_t> GameRun::DrawFrame() {
  const bool before = std::exchange(isRasterising, true);
  Step();
  isRasterising = before;
  const CRenderer& screen = *CRenderer::GetInstance();
  std::vector<std::uint32_t> pixels(static_cast<std::size_t>(screen.m_width) * screen.m_height);
  platform::ReadFrame(pixels.data());
  for (std::uint32_t& pixel : pixels) pixel &= 0xFFFFFF;
  return pixels;
}

void GameRun::Look(const std::string& name, std::uint32_t after) {
  const char* folder = std::getenv("WINDOW_PICTURES");
  if (!folder) return;
  Wait(after);
  DrawFrame();
  EXPECT_TRUE(CRenderer::GetInstance()->SaveJPG(platform::GamePath(folder + ("/" + name + ".jpg")), nullptr));
}

std::string GameRun::TakeChat() {
  std::string texts;
  for (const ChatLine& line : std::exchange(chat, {})) texts += line.text + '|';
  return texts;
}

void PrintTo(const GameRun::ChatLine& line, std::ostream* out) {
  *out << ToUtf8(
      FormatToString("{\"%s\", 0x%06X, %d%s}", line.text, line.color, line.category, line.isSecond ? ", second" : ""));
}

// ---- With the sample's servers ----

ServedGameRun::ServedGameRun() = default;

ServedGameRun::~ServedGameRun() = default;

void ServedGameRun::TearDown() {
  GameRun::TearDown();
  EXPECT_EQ(flaws, std::vector<std::string>());
}

void ServedGameRun::Connect() {
  server = SampleServer::Open({.accountPort = 0, .charPort = 0, .zonePort = 0, .keepsRequests = true});
  ASSERT_TRUE(server);
  CClientContext& context = Context();
  const SampleServer::Ticket ticket = server->Admit(context.GetCharName(), !isEnglish);
  context.m_accountId = ticket.accountId;
  context.m_charId = ticket.charId;
  context.m_loginId1 = ticket.loginId1;
  context.m_charSelectData.isFirstMap = true;
  g_charServer = {kLoopback, server->options.charPort};
  g_zoneServer = {kLoopback, server->options.zonePort};
  CQrvConnection& connection = CQrvConnection::GetInstance();
  ASSERT_TRUE(connection.Connect(g_zoneServer));
  RequestZoneEntry();

  // The login would take the welcome.
  Bytes packet(CQrvConnection::kMaxPacket);
  const auto isWelcome = [&] {
    server->Step();
    connection.Poll();
    if (!connection.RecvPacket(packet.data(), nullptr)) return false;
    return Packet(packet).Id() == 0x0073 || Packet(packet).Id() == 0x02EB;
  };
  ASSERT_TRUE(Await(isWelcome));
  const CellPos cell = DecodeCellPos(Packet(packet).ReadAt(6));
  context.SetServerTime(Packet(packet).U32(2));
  context.SetPlayerPosition(cell.x, cell.y, cell.dir);
  connection.SetHold(false);
}

void ServedGameRun::Serve() { server->Step(); }
