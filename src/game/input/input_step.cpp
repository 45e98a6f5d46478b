// The mouse is read twice a frame: the windows have it first, then what stands in the world, then the ground.
#include <algorithm>
#include <optional>
#include <utility>

#include "actors/pc/player.h"
#include "app/options.h"
#include "app/playback.h"
#include "base/clock.h"
#include "data/client_context.h"
#include "effects/effect_id.h"
#include "game/game_mode.h"
#include "game/input/controls.h"
#include "game/input/targets.h"
#include "replay/replay_mgr.h"
#include "ui/window.h"
#include "ui/window_mgr.h"
#include "world/actor_pick.h"
#include "world/view.h"

namespace {

// The turn of the wheel that has chosen a skill doesn't change its level too.
bool isWheelUsed = false;

// A press over a window is the window's. One beside them stays the camera's, wherever the mouse goes then.
bool IsForCamera(Handled handled) {
  static bool isHeld = false;
  const int button = GetSecondaryButton();
  if (button == CMouseDevice::kPressed || button == CMouseDevice::kDoubleClick) isHeld = handled != kMouseTaken;
  return isHeld;
}

void WheelSkillLevel(CGameMode& mode) {
  const int wheel = CMouseDevice::GetInstance().m_wheel;
  if (mode.m_targetMode == kAimNothing || std::exchange(isWheelUsed, false) || wheel == 0) return;
  mode.SendMsg(wheel > 0 ? MM_RAISE_TARGET_LEVEL : MM_LOWER_TARGET_LEVEL, 1);
}

// One job looks far over the land while it sits.
bool HasFarSight(const CGameMode& mode) {
  constexpr int kLostSightSkill = 441;
  const CClientContext& context = CClientContext::GetInstance();
  const CPlayer& player = mode.GetPlayer();
  return context.GetEffectiveJob() == CPc::kFarSightedJob && player.m_stateId == kStateSit &&
         context.GetSkillBySkillId(kLostSightSkill).m_level <= 0 && !player.HasEffect(kEffectDeepDarkness);
}

void WheelZoom(CGameMode& mode, float units) {
  constexpr float kFarSightLatitude = -50;
  if (mode.m_hasViewPoint) return mode.ZoomCamera(units);
  CView& view = *mode.m_view;
  const float usual = mode.m_isOutdoor ? kMaxOutdoorViewDistance : kMaxIndoorViewDistance;
  view.m_destDistance =
      std::clamp(view.m_destDistance + units, kMinViewDistance, HasFarSight(mode) ? 3 * usual : usual);
  if (view.m_destDistance > usual) view.m_destLatitude = std::min(view.m_destLatitude, kFarSightLatitude);
}

void EndHeldOrders(CGameMode& mode) {
  mode.GetPlayer().SendMsg(nullptr, AM_ORDER_TICK);
  mode.m_walkRepeatAllowed = 1;
}

// While a box waits, the button is let go for the box: nothing is dropped beside it, nor beside the program's window.
void ReleasePrimary(CGameMode& mode, Point at) {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  EndHeldOrders(mode);
  const bool isOnScreen = Rect{0, 0, windows.m_screenWidth, windows.m_screenHeight}.Contains(at.x, at.y);
  if (isOnScreen && !windows.m_modalWnd) mode.SendMsg(MM_DROP_DRAGGED, at.x, at.y);
  windows.DeleteWindow(kWndMenu);
}

// No button holds it and no question is about it: it would stick to the cursor, and the next click would drop it.
void EndForsakenDrag(CGameMode& mode) {
  const UIWindowMgr& windows = UIWindowMgr::GetInstance();
  const UIWindow* counter = windows.GetWindow(kWndItemDropCnt);
  const bool isAskedAbout = windows.m_modalWnd || (counter && counter->IsShow());
  if (mode.m_dragInfo.kind != kDragNothing && !isAskedAbout && !g_isReplayPlayback) mode.SendMsg(MM_END_ITEM_DRAG);
}

// A copy: the tree is made anew with every frame, and a box runs frames.
std::optional<PickEntry> PickUnderCursor() {
  const CMouseDevice& mouse = CMouseDevice::GetInstance();
  const PickEntry* entry = g_actorPickRoot.FindAt(static_cast<float>(mouse.m_x), static_cast<float>(mouse.m_y));
  return entry ? std::optional(*entry) : std::nullopt;
}

bool MayGiveOrders(const CGameMode& mode) {
  constexpr WindowId kBusyWith[] = {kWndExchange, kWndItemStore, kWndMailList, kWndMailView, kWndAuction};
  const auto isOpen = [](WindowId id) { return UIWindowMgr::GetInstance().GetWindow(id) != nullptr; };
  return !mode.m_npcInteraction && !mode.m_playerDead && std::ranges::none_of(kBusyWith, isOpen);
}

}  // namespace

void CGameMode::ProcessInput() {
  constexpr std::uint32_t kInvalidateInterval = 1000, kWarpPatience = 5000;
  CMouseDevice& mouse = CMouseDevice::GetInstance();
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  mouse.Poll();
  const int primary = GetPrimaryButton();  // as it is now: a window may answer with a box, which has clicks of its own
  const Point pointer{mouse.m_x, mouse.m_y};
  Handled handled = windows.ProcessInput();
  windows.ProcessWindows();
  UpdateBalloons();
  UpdateBalloonText();
  if (IsForCamera(handled)) ProcessCameraButton();
  ProcessMouseWheel(handled);
  RequestNextEmblem();
  if (ElapsedMs(m_invalidateTime) > kInvalidateInterval) {
    windows.InvalidatePending();
    m_invalidateTime = NowMs();
  }
  if (handled == kMouseShared) handled = kMouseFree;
  const bool isOverWindow = handled == kMouseTaken;
  WheelSkillLevel(*this);
  if (primary == CMouseDevice::kReleased) ReleasePrimary(*this, pointer);
  if (mouse.m_isTakenAway) EndHeldOrders(*this);
  if (primary == CMouseDevice::kUp) EndForsakenDrag(*this);

  g_isPickShiftHeld = IsShiftHeld();
  const std::optional<PickEntry> picked = PickUnderCursor();
  const PickEntry* entry = picked ? &*picked : nullptr;
  if (!windows.GetWindow(kWndExchange)) OpenActorMenu(entry, handled);
  SnapCursorToEntry(entry, handled);
  MarkModelsBeforePlayer();
  if (MayGiveOrders(*this)) {
    handled = ProcessObjectUnderCursor(handled, entry);
    if (!isOverWindow) handled = ProcessGroundClick(handled);
    UpdateActionTarget();
  } else if (entry && handled == kMouseFree) {
    ShowHoverName(entry->id);
  }

  if (IsPrimaryPressed()) {
    SendMsg(MM_END_TARGETING);
    if (ElapsedMs(m_warpPendingTime) > kWarpPatience) m_warpPending = 0;
    m_lastOrderTime = NowMs();
  }
  if (CReplayMgr::GetInstance().GetState() != CReplayMgr::kPaused && CClientContext::GetInstance().m_isStateInfoOn) {
    ShowStatusIconTip(isOverWindow ? -1 : mouse.m_x, mouse.m_y);
  }
  if (handled == kMouseFree && m_targetMode != kAimNothing) {
    SetCursor(kCursorAimAtNothing);
  } else if (handled == kMouseFree && GetSecondaryButton() != CMouseDevice::kHeld) {
    SetCursor(kCursorNormal);
  }
  m_lastMouseX = mouse.m_x;
  m_lastMouseY = mouse.m_y;
}

void CGameMode::ProcessMouseWheel(Handled handled) {
  constexpr float kTiltStep = 5, kZoomStep = 24.3f;
  constexpr int kSlotOfWheelUp = 7, kSlotOfWheelDown = 6;
  const int wheel = CMouseDevice::GetInstance().m_wheel;
  if (wheel == 0 || m_targetMode != kAimNothing) return;
  if (IsShiftHeld()) {
    return TiltCamera(wheel > 0 ? kTiltStep : -kTiltStep,
                      IsCtrlHeld() && m_view->m_destDistance <= kMaxOutdoorViewDistance);
  }
  if (handled != kMouseFree && !IsCtrlHeld()) return;
  if (CClientContext::GetInstance().m_isQuickSpell2On) {
    isWheelUsed = true;
    UIWindowMgr::GetInstance().Tell(kWndShortCut, UM_USESLOT, wheel > 0 ? kSlotOfWheelUp : kSlotOfWheelDown);
  } else {
    WheelZoom(*this, wheel > 0 ? kZoomStep : -kZoomStep);
  }
}

void CGameMode::RequestNextEmblem() {
  constexpr std::uint32_t kBetweenRequests = 5000;
  if (m_pendingEmblemGuilds.empty() || ElapsedMs(m_emblemRequestTime) <= kBetweenRequests) return;
  SendMsg(MM_GUILD_EMBLEM_REQ, m_pendingEmblemGuilds.front());
  m_emblemRequestTime = NowMs();
}
