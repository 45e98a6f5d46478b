// Taming and collecting are games of luck: a machine spins until the player clicks it, and stops on the picture that
// the server has chosen.
#include <algorithm>
#include <cstdint>
#include <optional>
#include <string>
#include <utility>

#include "app/modes/mode_messages.h"
#include "app/playback.h"
#include "base/clock.h"
#include "res/act_res.h"
#include "res/spr_res.h"
#include "ui/ask_mode.h"
#include "ui/frame_window.h"
#include "ui/sprite_layer.h"
#include "ui/window_spec.h"
#include "windows/companions/windows.h"

namespace {

class UISlotMachineWnd : public UIFrameWnd {
 protected:
  enum Action { kIdle, kRunning };
  static constexpr int kNoFrame = -1;
  static constexpr std::uint32_t kStandTime = 2000;

  explicit UISlotMachineWnd(std::string spriteName) : m_spriteName(std::move(spriteName)) {}
  virtual void OnResult() = 0;

  void Ask(ModeMessage request) {
    m_action = kRunning;
    m_askTime = NowMs();
    AskMode(request, m_targetId);
  }

  void OnProcess() override {
    constexpr std::uint32_t kPatience = 30000;
    Invalidate();
    if (m_action == kRunning && m_stopFrame == kNoFrame && ElapsedMs(m_askTime) > kPatience) Close();
  }

  MsgArg OnMessage(const Message& message) override {
    if (message.id != UM_SETRESULT) return 0;
    if (message.a == 0) {
      m_targetId = static_cast<std::uint32_t>(message.b);
    } else {
      m_stopFrame = static_cast<int>(message.b);
      OnResult();
    }
    return 0;
  }

  // Only stopping closes the window, so it gets there also when the sprite is short or missing.
  int GetFrameCount() const {
    const CActRes* actions = GetActions();
    return std::max(actions ? actions->GetMotionCount(m_action) : 1, m_stopFrame + 1);
  }

  // Past the last frame the picture stays.
  void DrawFrame(int frame) {
    const CActRes* actions = GetActions();
    const auto* sprite = CResourceCache::GetInstance().Get<CSprRes>(m_spriteName + ".spr");
    if (actions && frame >= actions->GetMotionCount(m_action)) return;
    ClearDC(ToColorRef(kColorKey));
    if (!actions || !sprite) return;
    for (const CActLayer& layer : actions->GetMotion(m_action, frame).layers) {
      DrawSpriteLayer(*this, m_w / 2, m_h / 2, *sprite, layer, 0);
    }
  }

  Action m_action = kIdle;
  int m_stopFrame = kNoFrame;
  std::uint32_t m_targetId = UINT32_MAX, m_askTime = 0;

 private:
  const CActRes* GetActions() const { return CResourceCache::GetInstance().Get<CActRes>(m_spriteName + ".act"); }

  const std::string m_spriteName;
};

// It counts drawn frames, and each round after the click is slower.
class UIPetTamingDeceiveWnd : public UISlotMachineWnd {
 public:
  UIPetTamingDeceiveWnd() : UISlotMachineWnd("SlotMachine") {}

 private:
  void OnLBtnDown(int /*x*/, int /*y*/) override {
    if (g_isReplayPlayback || m_action == kRunning) return;
    Ask(MM_TAME_ATTEMPT);
  }

  void OnResult() override {
    m_frameDiv = 7;
    m_tick = 0;
  }

  void OnDraw() override {
    const int frame = GetFrame();
    DrawFrame(frame);
    if (frame == m_stopFrame) return;
    ++m_tick;
    if (frame < GetFrameCount()) return;
    m_tick = 0;
    if (m_action == kRunning) ++m_frameDiv;
  }

  void OnProcess() override {
    UISlotMachineWnd::OnProcess();
    if (GetFrame() != m_stopFrame) return;
    if (!m_stopTime) m_stopTime = NowMs();
    if (ElapsedMs(*m_stopTime) >= kStandTime) Close();
  }

  int GetFrame() const { return m_tick / m_frameDiv; }

  int m_tick = 0, m_frameDiv = 1;
  std::optional<std::uint32_t> m_stopTime;
};

// It counts milliseconds.
class CUICollectionSystemWnd : public UISlotMachineWnd {
 public:
  CUICollectionSystemWnd() : UISlotMachineWnd("collection_slotmachine") {}

 private:
  void OnLBtnDown(int /*x*/, int /*y*/) override {
    if (m_action != kIdle) return;
    Ask(MM_COLLECT_ATTEMPT);
  }

  void OnResult() override {
    m_frame = 0;
    m_period = 200;
    m_stopped = false;
  }

  void OnDraw() override {
    DrawFrame(m_frame);
    if (m_stopped || ElapsedMs(m_lastTime) <= m_period) return;
    m_frame = (m_frame + 1) % GetFrameCount();
    m_lastTime = NowMs();
  }

  void OnProcess() override {
    UISlotMachineWnd::OnProcess();
    if (m_frame != m_stopFrame) return;
    if (!m_stopped) m_lastTime = NowMs();
    m_stopped = true;
    if (ElapsedMs(m_lastTime) > kStandTime) Close();
  }

  int m_frame = 0;
  std::uint32_t m_period = 15, m_lastTime = 0;
  bool m_stopped = false;
};

}  // namespace

void AddSlotMachineWnds() {
  constexpr Size kSize{196, 256};
  AddWindowSpec({.id = kWndPetTamingDeceive, .make = New<UIPetTamingDeceiveWnd>, .size = kSize, .place = PlaceCentre});
  AddWindowSpec({.id = kWndCollectionSystem, .make = New<CUICollectionSystemWnd>, .size = kSize, .place = PlaceCentre});
}
