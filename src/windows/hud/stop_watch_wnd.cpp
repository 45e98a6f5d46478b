#include <cstdint>
#include <optional>
#include <utility>

#include "app/home_text.h"
#include "base/clock.h"
#include "base/text.h"
#include "data/client_context.h"
#include "ui/frame_window.h"
#include "ui/make_controls.h"
#include "ui/window_spec.h"
#include "windows/hud/windows.h"

namespace {

// The window goes with each map; what it has counted lies in the context, and it counts the way to the next map too.
class UIStopWatchWnd : public UIFrameWnd {
 public:
  static void OnClosed() {
    CClientContext& context = CClientContext::GetInstance();
    s_countedUntil.reset();
    context.m_isStopWatchShown = 0;
    context.m_stopWatchTime = 0;
  }

 private:
  static constexpr int kBtnStart = 1000, kBtnStop = 1001, kBtnReset = 1002, kTenth = 100;

  void OnCreate(int cx, int cy) override {
    MakeCloseButton();
    m_start = MakeButton(*this, "btn_start", kBtnStart, cx / 2 - 46, cy - 26);
    m_stop = MakeButton(*this, "btn_stop", kBtnStop, cx / 2 - 46, cy - 26);
    MakeButton(*this, "btn_reset", kBtnReset, cx / 2 + 4, cy - 26);
    ShowState();
  }

  void ShowState() {
    m_start->SetEnable(!s_countedUntil);
    m_stop->SetEnable(s_countedUntil.has_value());
    Invalidate();
  }

  void Count() {
    if (!s_countedUntil) return;
    std::uint32_t& time = CClientContext::GetInstance().m_stopWatchTime;
    const std::uint32_t now = NowMs(), before = time;
    time += now - std::exchange(*s_countedUntil, now);
    if (time / kTenth != before / kTenth) Invalidate();
  }

  void OnDraw() override {
    constexpr int kFontSize = 28;
    const int tenths = static_cast<int>(CClientContext::GetInstance().m_stopWatchTime / kTenth);
    const std::string time = FormatToString("%02d:%02d.%d", tenths / 600, tenths / 10 % 60, tenths % 10);
    DrawBody(DrawTitleBar(true, HomeText("스톱워치", "Stopwatch")));
    TextOut((m_w - GetTextWidth(time, 0, 0, kFontSize)) / 2, 26, time, 0, 0, kFontSize);
  }

  MsgArg OnMessage(const Message& message) override {
    if (message.id == UM_REFRESH) Count();
    return UIFrameWnd::OnMessage(message);
  }

  void OnCommand(const Command& command) override {
    Count();
    if (command.id == kBtnStart) s_countedUntil = NowMs();
    if (command.id == kBtnStop) s_countedUntil.reset();
    if (command.id == kBtnReset) CClientContext::GetInstance().m_stopWatchTime = 0;
    ShowState();
    UIFrameWnd::OnCommand(command);
  }

  static inline std::optional<std::uint32_t> s_countedUntil;  // none while it stands
  UIButton *m_start = nullptr, *m_stop = nullptr;
};

}  // namespace

void AddStopWatchWnd() {
  AddWindowSpec({.id = kWndStopWatch,
                 .make = New<UIStopWatchWnd>,
                 .size = {167, 93},
                 .place =
                     [](Size screen, Size own) {
                       return Point{screen.width - own.width, screen.height - own.height};
                     },
                 .flags = WindowSpec::kRefuseIfOpen,
                 .afterClose = UIStopWatchWnd::OnClosed});
}
