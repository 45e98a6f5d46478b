#include "login/windows/sel_char_for_u_server_wnd.h"

#include <algorithm>
#include <string>
#include <vector>

#include "app/messages.h"
#include "base/clock.h"
#include "data/client_context.h"
#include "login/ask_login.h"
#include "login/login_boxes.h"
#include "login/login_records.h"
#include "login/windows/char_info_balloon_text.h"
#include "net/packet_builder.h"
#include "ui/buttons/check_box.h"
#include "ui/interface_bitmap.h"
#include "ui/make_controls.h"

namespace {

constexpr int kFigureWidth = 81, kRowHeight = 149;
constexpr int kFewPlaces = 12;  // more need the wide window

std::vector<std::string> DescribeChar(const CHARACTER_INFO& character) {
  std::vector<std::string> lines{"Name", character.name, "Job",
                                 CClientContext::GetInstance().GetJobName(character.job)};
  const auto add = [&](const char* label, int value) {
    lines.emplace_back(label);
    lines.push_back(std::to_string(value));
  };
  add("Lv. ", character.level);
  add("EXP", character.baseExp);
  add("HP", character.hp);
  add("SP", character.sp);
  constexpr const char* kAttributes[] = {"STR", "AGI", "VIT", "INT", "DEX", "LUK"};
  for (std::size_t i = 0; i < character.attr.size(); ++i) add(kAttributes[i], character.attr[i]);
  return lines;
}

}  // namespace

// Up to the last one that is taken: slots between characters may be empty.
int UISelCharForUServerWnd::CountPlaces() {
  int count = kMostShown;
  while (count > 0 && !GetCharInfo(count - 1)) --count;
  return count;
}

WindowSpec UISelCharForUServerWnd::GetSpec() {
  return {.id = kWndSelCharForUServer,
          .make = New<UISelCharForUServerWnd>,
          .chooseSize =
              [](Size) {
                return CountPlaces() > kFewPlaces ? Size{783, 400} : Size{540, 400};
              },
          .place = PlaceCentre,
          .flags = WindowSpec::kAlwaysNew | WindowSpec::kClosesItself};
}

UISelCharForUServerWnd::UISelCharForUServerWnd() : m_openTime(NowMs()), m_perRow(CountPlaces() > kFewPlaces ? 9 : 6) {}

UISelCharForUServerWnd::~UISelCharForUServerWnd() { UIWindowMgr::GetInstance().DeferDelete(m_balloon); }

void UISelCharForUServerWnd::OnCreate(int cx, int cy) {
  MakeButton(*this, "btn_ok", kBtnOk, cx - 46, cy - 24);
  m_enterId = kBtnOk;
  for (int slot = 0; slot < CountPlaces(); ++slot) {
    CHARACTER_INFO* character = GetCharInfo(slot);
    if (!character) continue;
    const int left = kFigureWidth * (slot % m_perRow), top = kRowHeight * (slot / m_perRow);
    Place& place = m_places[slot].emplace(Place());
    place.check = MakeChild<UICheckBox>(63 + left, 77 + top, 10, 10);
    place.check->SetBitmapAndText("유저인터페이스\\checkbox_1.bmp", "유저인터페이스\\checkbox_0.bmp", "");
    place.figure.m_x = 68 + left;
    place.figure.m_y = 191 + top;
    place.figure.FillFromCharInfo(*character);
    place.figure.SetBaseAction(CharPreviewInfo::kStanding);
  }
}

void UISelCharForUServerWnd::OnDraw() {
  DrawBitmap(
      0, 0,
      GetInterfaceBitmap(CountPlaces() > kFewPlaces ? "유저인터페이스\\login_interface\\selCharForIntergration2.bmp"
                                                    : "유저인터페이스\\login_interface\\selCharForIntergration.bmp"),
      false);
  for (const auto& place : m_places) {
    if (place) place->figure.Draw(*this, false, m_openTime);
  }
}

// ---- Who is under the mouse ----

const CHARACTER_INFO* UISelCharForUServerWnd::CharAt(int x, int y) const {
  constexpr int kEdge = 26;
  const bool isInRow = (y >= 95 && y <= 210) || (y >= 250 && y <= 364);
  if (x <= kEdge || x >= m_w - kEdge || !isInRow) return nullptr;
  return GetCharInfo((y - 95) / 135 * m_perRow + std::min((x - 27) / kFigureWidth, m_perRow - 1));
}

void UISelCharForUServerWnd::OnMouseMove(int x, int y) {
  constexpr std::uint32_t kWhite = 0xFFFFFFFF;
  UpdateBalloon(x, y, kWhite);
  UIFrameWnd::OnMouseMove(x, y);
}

void UISelCharForUServerWnd::UpdateBalloon(int x, int y, std::uint32_t color) {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  const CHARACTER_INFO* character = CharAt(x, y);
  if (!character) {
    windows.DeferDelete(m_balloon);
    m_balloon = {};
    return;
  }
  constexpr int kWidth = 140, kHeight = 200, kMargin = 3;
  if (!m_balloon) {
    auto* balloon = new UICharInfoBalloonText;
    balloon->Create(kWidth, kHeight);
    windows.AddWindow(balloon);
    m_balloon = balloon;
  }
  const int width = std::max(GetTextWidth(character->name) + 60, kWidth);
  if (width != m_balloon->m_w) m_balloon->Resize(width, kHeight);
  m_balloon->m_lines = DescribeChar(*character);
  m_balloon->m_textColor = ToColorRef(Argb(color));
  m_balloon->SetTransColor(Argb(0x88000000));
  GetGlobalPos(x, y);
  m_balloon->Move(std::clamp(x + 20, -kMargin, windows.m_screenWidth - width + kMargin),
                  std::clamp(y, -kMargin, windows.m_screenHeight - kHeight + kMargin));
  m_balloon->Invalidate();
}

// ---- The choice ----

MsgArg UISelCharForUServerWnd::SendMsg(UIWindow* sender, int message, MsgArg val1, MsgArg val2, MsgArg val3,
                                       MsgArg val4) {
  if (message != UM_COMMAND) return UIFrameWnd::SendMsg(sender, message, val1, val2, val3, val4);
  if (val1 == kBtnOk) {
    Keep();
  } else if (auto* box = dynamic_cast<UICheckBox*>(sender)) {
    CountCheck(*box, val2 != 0);
  }
  return 0;
}

void UISelCharForUServerWnd::CountCheck(UICheckBox& box, bool isChecked) {
  constexpr int kTooMany = 1212;
  m_checkedCount += isChecked ? 1 : -1;
  if (m_checkedCount <= kMostKept) return;
  const WindowRef checked(&box);
  ShowNotice(GetMsgString(kTooMany));
  if (checked) checked->SetCheck(0);
}

void UISelCharForUServerWnd::Keep() {
  constexpr int kReallyDeleteOthers = 1211, kNoneChosen = 1217;
  const WindowRef self(this);
  if (!AskYesNo(GetMsgString(kReallyDeleteOthers)) || !self) return;
  std::vector<std::uint32_t> kept;
  for (int slot = 0; slot < kMostShown; ++slot) {
    const CHARACTER_INFO* character = GetCharInfo(slot);
    if (character && m_places[slot] && m_places[slot]->check->m_state) kept.push_back(character->charId);
  }
  if (kept.empty()) return ShowNotice(GetMsgString(kNoneChosen));
  PacketBuilder packet(PACKET_CH_KEEP_CHARS);
  packet.U32(CClientContext::GetInstance().m_accountId).U32(static_cast<std::uint32_t>(kept.size()));
  kept.resize(kMostKept);
  for (const std::uint32_t charId : kept) packet.U32(charId);
  packet.Send();
  UIWindowMgr::GetInstance().DeferDelete(this);
}
