#include <array>
#include <string>

#include "app/messages.h"
#include "app/modes/mode_messages.h"
#include "data/client_context.h"
#include "data/guild_info.h"
#include "ui/ask_mode.h"
#include "ui/controls/control_mouse.h"
#include "ui/frame_window.h"
#include "ui/make_controls.h"
#include "ui/window_spec.h"
#include "windows/info/windows.h"

namespace {

// Attributes and what follows from them. It hangs under the equipment, which moves it. Any state but 0 blanks it.
class UIStatusWnd : public UIFrameWnd {
  static constexpr int kAttributes = 6, kFirstRaiseButton = 161, kFirstStatusId = 13, kRowHeight = 16;
  static constexpr struct Label {
    int x, y, text;
  } kLabels[] = {{9, 11, 248},   {9, 27, 249},   {9, 43, 250},   {9, 59, 251},   {9, 75, 252},   {9, 91, 253},
                 {102, 11, 254}, {102, 27, 260}, {102, 43, 256}, {102, 59, 257}, {102, 75, 259}, {102, 91, 258},
                 {183, 11, 255}, {183, 27, 261}, {183, 43, 262}, {183, 59, 263}};

  bool IsAutoRefresh() const override { return true; }

  void OnCreate(int /*cx*/, int /*cy*/) override {
    for (int i = 0; i < kAttributes; ++i) {
      m_raiseButton[i] = MakeButton(*this, {"basic_interface\\arw_right", kOnePicture}, kFirstRaiseButton + i, 0, 0);
    }
    PlaceButtons();
  }

  void PlaceButtons() {
    if (m_state != 0) return;
    for (int i = 0; i < kAttributes; ++i) {
      const bool isShown = m_context.m_attrRaiseCost[i] != 0 && IsAffordable(i);
      m_raiseButton[i]->Move(isShown ? 79 : -261, 6 + kRowHeight * i);
    }
    Invalidate();
  }

  // Nobody tells the window of another guild.
  void OnProcess() override {
    if (m_drawnGuild != CGuildInfo::GetInstance().m_guildName) Invalidate();
  }

  bool IsAffordable(int attribute) const { return m_context.m_attrRaiseCost[attribute] <= m_context.m_statusPoint; }

  void OnDraw() override {
    if (m_state != 0) return;
    DrawPicture(0, 0, "basic_interface\\statwin_bg");
    for (int i = 0; i < kAttributes; ++i) DrawAttribute(i, 5 + kRowHeight * i);

    using C = CClientContext;
    const auto& values = m_context.m_combatValues;
    const auto sum = [&](int first, int second) { return FormatToString("%d + %d", values[first], values[second]); };
    const struct {
      int x, y;
      std::string text;
    } sheet[] = {{192, 4, sum(C::kAttack, C::kAttackBonus)},
                 {192, 20, sum(C::kMagicAttackMin, C::kMagicAttackMax)},
                 {192, 36, std::to_string(values[C::kHit])},
                 {192, 52, std::to_string(values[C::kCritical])},
                 {273, 4, sum(C::kDefence, C::kDefenceBonus)},
                 {273, 20, sum(C::kMagicDefence, C::kMagicDefenceBonus)},
                 {273, 36, sum(C::kFlee, C::kFleeBonus)},
                 {273, 52, std::to_string((std::int64_t{2000} - values[C::kAttackDelay]) / 10)},
                 {273, 68, std::to_string(m_context.m_statusPoint)}};
    for (const auto& [x, y, text] : sheet) DrawValue(x, y, text);
    m_drawnGuild = CGuildInfo::GetInstance().m_guildName;
    TextOutRight(273, 84, GetEllipsisText(m_drawnGuild, 126), 0, 0, 12, {});
  }

  // Large sums close up, or they would cover their labels.
  void DrawValue(int right, int y, std::string text) {
    const int room = right == 192 ? 55 : 46;
    if (GetTextWidth(text, 0, 1, 14) > room) std::erase(text, ' ');
    const int size = GetTextWidth(text, 0, 1, 14) > room ? 12 : 14;
    TextOutRight(right, y + 14 - size, text, 0, 1, size, {});
  }

  void DrawAttribute(int attribute, int y) {
    const int value = m_context.m_attr[attribute], bonus = m_context.m_attrBonus[attribute];
    const bool isCrowded = bonus != 0 && value >= 100;
    TextOut(38, isCrowded ? y + 2 : y, std::to_string(value), 0, 1, isCrowded ? 12 : 14);
    if (isCrowded) {
      TextOut(56, y + 2, "+", 0, 1, 10);
      TextOut(62, y + 2, std::to_string(bonus), 0, 1, 12);
    } else if (bonus != 0) {
      TextOut(51, y, "+", 0, 1, 14);
      TextOut(58, y, std::to_string(bonus), 0, 1, 14);
    }
    TextOutRight(103, y, std::to_string(m_context.m_attrRaiseCost[attribute]), 0, 1, 14, {});
  }

  void OnLBtnDown(int /*x*/, int /*y*/) override {}

  void OnMouseHover(int x, int y) override {
    if (m_state != 0) return;
    for (const Label& label : kLabels) {
      if (!Rect{label.x, label.y, label.x + 28, label.y + 13}.Contains(x, y)) continue;
      return ShowHoverText(*this, GetMsgString(label.text), label.x, label.y - 19);
    }
  }

  MsgArg OnMessage(const Message& message) override {
    if (message.id != UM_REFRESHSTATUS) return UIFrameWnd::OnMessage(message);
    PlaceButtons();
    return 0;
  }

  void OnCommand(const Command& command) override {
    const int attribute = command.id - kFirstRaiseButton;
    if (attribute < 0 || attribute >= kAttributes) return UIFrameWnd::OnCommand(command);
    if (IsAffordable(attribute)) AskMode(MM_STATUS_UP, kFirstStatusId + attribute, 1);
    PlaceButtons();
  }

  const CClientContext& m_context = CClientContext::GetInstance();
  std::array<UIBitmapButton*, kAttributes> m_raiseButton{};
  std::string m_drawnGuild;
};

}  // namespace

void AddStatusWnd() {
  AddWindowSpec({.id = kWndStatus,
                 .make = New<UIStatusWnd>,
                 .size = {280, 103},
                 .info = kStatusInfo,
                 .flags = WindowSpec::kSnaps | WindowSpec::kSetsShow,
                 .closeWhenMade = {kWndNotifyLevelUp}});
}
