#include <algorithm>
#include <cstdint>
#include <string>

#include "app/client_info.h"
#include "app/messages.h"
#include "base/code_page.h"
#include "data/client_context.h"
#include "game/notices.h"
#include "ui/controls/bar_graph.h"
#include "ui/controls/control_mouse.h"
#include "ui/frame_window.h"
#include "ui/make_controls.h"
#include "ui/window_mgr.h"
#include "windows/info/show_info.h"
#include "windows/info/windows.h"

namespace {

// The character at a glance, in a compact and a full view. It is always there, so the hot keys that open windows are
// its commands.
class UIBasicInfoWnd : public UIFrameWnd {
 public:
  static constexpr int kWidth = 220, kCompactHeight = 55, kFullHeight = 134;

 private:
  static constexpr int kTitle = 238;  // text
  static constexpr int kAway = -200;
  static constexpr ColorRef kRed = Rgb(255, 0, 0);

  static constexpr struct Toggle {
    int control;
    WindowId window;
  } kToggles[] = {{kBtnStatus, kWndEquip},        {kBtnEquip, kWndEquip},
                  {kBtnEscMenu, kWndEscOption},   {kBtnItems, kWndItem},
                  {kBtnSkills, kWndNewSkillList}, {kBtnFriends, kWndMessenger},
                  {kBtnWorldMap, kWndQvMap},      {kBtnDetailLevel, kWndDetailLevel},
                  {kBtnQuests, kWndNewQuest},     {kBtnGuild, kWndGuild}};
  static constexpr WindowId kClosedByCloseAll[] = {
      kWndStatus,    kWndOption,       kWndItem,           kWndQuest,        kWndEquip,
      kWndMessenger, kWndChatRoomMake, kWndChatRoomChange, kWndNewSkillList, kWndTipOfTheDay,
      kWndPetInfo,   kWndEmotion,      kWndEmotionList,    kWndMerchantItem, kWndGuild};

  bool IsAutoRefresh() const override { return true; }
  bool IsCompact() const { return m_h == kCompactHeight; }

  // ---- Layout ----

  void OnCreate(int cx, int cy) override {
    MakeSysButton();
    MakeMiniButton("Alt+V, Ctrl+V")->Move(cx - 14, 3);
    m_nameText = MakeLabel(*this, {}, 9, 23, cx - 20);
    m_hpBar = MakeChild<UIBarGraphPlayerHp>(kAway, kAway, 135, 9);
    m_hpBar->SetHp(&m_context.m_hp, &m_context.m_maxHp);
    m_spBar = MakeChild<UIBarGraphPlayerSp>(kAway, kAway, 135, 9);
    m_spBar->SetSp(&m_context.m_sp, &m_context.m_maxSp);
    m_baseExpGauge = MakeExpGauge(m_context.m_baseExp, m_context.m_nextBaseExp);
    m_jobExpGauge = MakeExpGauge(m_context.m_jobExp, m_context.m_nextJobExp);
    m_windows.MakeWindow(kWndButtonsOfBasic);
    UpdateLayout(cy);
  }

  UIBarGraph4* MakeExpGauge(const int& exp, const int& next) {
    auto* gauge = MakeChild<UIBarGraph4>(kAway, kAway, 112, 6);
    gauge->SetValue(&exp, &next);
    gauge->m_noWarning = true;
    return gauge;
  }

  void OnTakeLayout(const WndInfo& info) override {
    UpdateLayout(info.h);
    Move(info.x, info.y);
  }

  void OnStoreLayout(WndInfo& info) override { info.h = m_h; }

  void UpdateLayout(int height) {
    if (height != m_h) {
      m_showButtons = false;
      Resize(kWidth, height);
    }
    const bool isFull = !IsCompact();
    m_nameText->Resize(isFull ? kWidth - 20 : kWidth - 30, 15);
    m_nameText->SetTextWithEllipsis(m_context.GetCharName());
    if (isFull) {
      m_nameText->Move(9, 22);
    } else {
      m_nameText->Move(17, 3);
    }
    m_hpBar->Move(isFull ? 35 : kAway, 53);
    m_spBar->Move(isFull ? 35 : kAway, 68);
    m_baseExpGauge->Move(isFull && !IsAtBaseLevelLimit() ? 85 : kAway, 89);
    m_jobExpGauge->Move(isFull && m_context.m_jobLevel < GetJobLevelLimit() ? 85 : kAway, 101);
    ShowButtons();
  }

  void ShowButtons() {
    if (UIWindow* buttons = m_windows.GetWindow(kWndButtonsOfBasic)) {
      buttons->SetShow(m_show && (!IsCompact() || m_showButtons));
      buttons->UIWindow::Move(m_x, m_y + m_h);
    }
    InvalidateAll();
  }

  bool IsAtBaseLevelLimit() const {
    const int job = m_context.GetEffectiveJob();
    const bool goesFurther = CClientContext::IsThirdJob(job) || CClientContext::IsExSuperNoviceJob(job) ||
                             CClientContext::IsHakuzenKasenJob(job);
    return m_context.m_baseLevel == (goesFurther ? 150 : 99);
  }

  int GetJobLevelLimit() const {
    const int job = m_context.GetEffectiveJob();
    if (CClientContext::IsSuperNoviceJob(job)) return 99;
    if ((job >= 4008 && job <= 4022) || job == 24 || job == 25) return 70;
    return job == 0 || job == 4001 || job == 4023 ? 10 : 50;
  }

  // ---- Drawing ----

  static std::int64_t GetPercent(int part, int whole) { return whole != 0 ? std::int64_t{part} * 100 / whole : 0; }

  // Returns where the text ends.
  int Print(int x, int y, std::string_view text, ColorRef color = {}) {
    TextOut(x, y, text, 0, 1, 14, color);
    return x + GetTextWidth(text, 0, 1, 14);
  }

  void OnDraw() override {
    ClearDC(ToColorRef(kColorKey));
    if (IsCompact()) {
      DrawCompactView();
    } else {
      DrawFullView();
    }
  }

  void DrawCompactView() {
    DrawBody(kTitleBarHeight);
    DrawPicture(m_w - 12, m_h - 17, m_showButtons ? "basic_interface\\viewoff" : "basic_interface\\viewon", true);
    DrawTitleBar(false, {});
    int x = DrawLevelLine();
    const char* format = x == 9 ? "%s. %d / %d" : "%s %d / %d";
    const auto describe = [&](const char* name, int value, int greatest) {
      return greatest != 0 ? FormatToString(format, name, value, greatest) : std::string();
    };
    const std::string hp = describe("HP", m_context.m_hp, m_context.m_maxHp), bar = hp.empty() ? "" : " | ",
                      sp = describe("SP", m_context.m_sp, m_context.m_maxSp),
                      all = FormatToString("%s%s%s", hp, bar, sp);
    int size = 14;  // the strong get smaller letters, beside the button
    while (size > 10 && x + GetTextWidth(all, 0, 1, size) > m_w - 13) --size;
    const auto print = [&](const std::string& text, bool isLow) {
      TextOut(x, 36 + (14 - size) / 2, text, 0, 1, size, isLow ? kRed : ColorRef());
      x += GetTextWidth(text, 0, 1, size);
    };
    print(hp, GetPercent(m_context.m_hp, m_context.m_maxHp) < 25);
    print(bar, false);
    print(sp, GetPercent(m_context.m_sp, m_context.m_maxSp) < 25);
  }

  // Font kind 1 has no other letters.
  static bool IsLatin(std::string_view text) {
    constexpr int kLatinCodePage = 1252;
    return g_codePage == kLatinCodePage || CClientContext::IsAsciiText(text);
  }

  // Returns where it begins.
  int DrawLevelLine() {
    const std::int64_t exp = std::max(m_context.m_baseExp, 0);
    const std::int64_t next = m_context.m_nextBaseExp > 0 ? m_context.m_nextBaseExp : exp + 1;
    const std::int64_t perMille = IsAtBaseLevelLimit() ? 1000 : exp * 1000 / next;
    const std::string& job = m_context.GetJobName(m_context.GetEffectiveJob());
    const auto makeLine = [&](std::string_view format, auto percent) {
      return FormatToString(format, m_context.m_baseLevel, job, m_context.m_jobLevel, percent);
    };
    if (g_serviceType == kServiceBrazil) {
      Print(9, 20, makeLine("Nv. %2d / %s / Nv. %2d / Exp. %d %%", perMille / 10));
      return 9;
    }

    const int font = IsLatin(job) ? 1 : 0, size = IsLatin(job) ? 14 : 11;
    const double percent = static_cast<double>(perMille) / 10;
    std::string line = makeLine("Lv.%2d / %s / Lv.%2d / Exp. %.1f %%", percent);
    int x = 9;
    if (GetTextWidth(line, 0, font, size) + 9 > m_w) {
      line = makeLine("Lv%2d / %s / Lv%2d / Exp%.1f%%", percent);
      const int width = GetTextWidth(line, 0, font, size);
      x = width > m_w ? 3 : (m_w - width) / 2;
    }
    TextOut(x, 20, line, 0, font, size);
    return x;
  }

  void DrawFullView() {
    const bool isBrazil = g_serviceType == kServiceBrazil;
    DrawPicture(0, 0, "basic_interface\\basewin_bg2");
    DrawTitleBar(false, {});
    TextOutWithShadow(17, 2, g_serviceType == kServiceAmerica ? "Basic Info" : GetMsgString(kTitle), 0, {},
                      Rgb(255, 255, 255), 0, 12);
    const std::string& job = m_context.GetJobName(m_context.GetEffectiveJob());
    if (g_serviceType == kServiceKorea || g_serviceType == kServiceRussia || !IsLatin(job)) {
      TextOut(9, 36, job);
    } else {
      Print(9, 36, job);
    }

    const auto printPoints = [this](int y, const char* name, int value, int greatest) {
      Print(17, y, name);
      if (greatest != 0) Print(173, y, FormatToString("%d%%", GetPercent(value, greatest)));
    };
    printPoints(51, "HP", m_context.m_hp, m_context.m_maxHp);
    printPoints(65, "SP", m_context.m_sp, m_context.m_maxSp);
    Print(17, 84, FormatToString(isBrazil ? "Base. %d" : "Base Lv. %d", m_context.m_baseLevel));
    Print(17, 96, FormatToString(isBrazil ? "Classe. %d" : "Job Lv. %d", m_context.m_jobLevel));

    const std::string money = "Dena : " + FormatCommaNumber(m_context.m_money);
    const std::string weight =
        FormatToString("%s : %3d / %3d", isBrazil ? "Peso" : "Weight", m_context.m_weight, m_context.m_maxWeight);
    const bool isHeavy = GetPercent(m_context.m_weight, std::max(m_context.m_maxWeight, 1)) >= 50;
    int size = 14;  // the rich and strong get smaller letters
    while (size > 10 && GetTextWidth(weight + money, 0, 1, size) > m_w - 13) --size;
    const int y = 116 + (14 - size) / 2;
    TextOutRight(m_w - 5, y, money, 0, 1, size, {});
    TextOutRight(m_w - 10 - GetTextWidth(money, 0, 1, size), y, weight, 0, 1, size, isHeavy ? kRed : ColorRef());
  }

  // ---- The mouse ----

  void OnLBtnDown(int x, int y) override {
    if (y < kTitleBarHeight) return UIFrameWnd::OnLBtnDown(x, y);
    if (IsCompact() && x >= m_w - 12 && y >= m_h - 17 && y <= m_h - 6) SendMsg(this, UM_TOGGLEBUTTONS);
  }

  void OnLBtnDblClk(int x, int y) override {
    if (y < kTitleBarHeight) {
      SwitchViews();
    } else {
      OnLBtnDown(x, y);
    }
  }

  void OnMouseHover(int x, int y) override {
    if (IsCompact() || !Rect{0, m_h - 20, 100, m_h}.Contains(x, y)) return;
    const std::int64_t percent = GetPercent(m_context.m_weight, m_context.m_maxWeight);
    ShowHoverText(*this, FormatToString("Weight %d%%", percent), 0, m_h - 39);
  }

  // ---- Commands ----

  MsgArg OnMessage(const Message& message) override {
    switch (message.id) {
      case UM_LAYOUT:  // the job or a level has changed
        UpdateLayout(m_h);
        return 0;
      case UM_TOGGLEBUTTONS:
        m_showButtons = !m_showButtons;
        [[fallthrough]];
      case UM_REFRESH:
        if (IsCompact()) ShowButtons();
        return 0;
      default:
        return UIFrameWnd::OnMessage(message);
    }
  }

  void OnCommand(const Command& command) override {
    for (const auto& [control, window] : kToggles) {
      if (control == command.id && !m_windows.DeleteWindow(window)) m_windows.MakeWindow(window);
    }
    switch (command.id) {
      case kBtnMini:
        return SwitchViews();
      case kBtnChatRoom:
        return ToggleChatRoomForm();
      case kBtnCloseAll:
        return CloseAll();
      case kBtnCart:
        return ToggleCartWnd();
    }
  }

  void SwitchViews() {
    const int before = m_h;
    UpdateLayout(IsCompact() ? kFullHeight : kCompactHeight);
    m_windows.SaveWndRect(this);
    m_windows.BringToFront(this);
    CSnapMgr::GetInstance().MoveChain(this, 0, m_h - before, SnapObject::kBottom);
  }

  void ToggleChatRoomForm() {
    if (m_windows.DeleteWindow(kWndChatRoomMake) || m_windows.GetWindow(kWndChatRoom)) return;
    if (m_windows.GetWindow(kWndMerchantShopMake) || m_windows.GetWindow(kWndMerchantItemMyShop)) {
      NoticeBox(GetMsgString(kTextNoStallBesideChatRoom));
    } else {
      m_windows.MakeWindow(kWndChatRoomMake);
    }
  }

  void CloseAll() {
    for (const WindowId id : kClosedByCloseAll) m_windows.DeleteWindow(id);
    m_windows.ShowWindow(kWndShortCut, 0);
    m_showButtons = false;
    UpdateLayout(kCompactHeight);
    m_windows.SaveWndRect(this);
  }

  UIWindowMgr& m_windows = UIWindowMgr::GetInstance();
  const CClientContext& m_context = CClientContext::GetInstance();
  bool m_showButtons = false;  // also in the compact view
  UIStaticText* m_nameText = nullptr;
  UIBarGraphPlayerHp* m_hpBar = nullptr;
  UIBarGraphPlayerSp* m_spBar = nullptr;
  UIBarGraph4 *m_baseExpGauge = nullptr, *m_jobExpGauge = nullptr;
};

}  // namespace

void AddBasicInfoWnd() {
  AddWindowSpec({.id = kWndBasicInfo,
                 .make = New<UIBasicInfoWnd>,
                 .size = {UIBasicInfoWnd::kWidth, UIBasicInfoWnd::kCompactHeight},
                 .info = kBasicInfoInfo,
                 .flags = WindowSpec::kAnchor | WindowSpec::kClosesItself,
                 .afterMake = [](UIWindow*) { UIWindowMgr::GetInstance().ReopenWindows(); }});
}
