#include "windows/hud/navigation_wnd.h"

#include <algorithm>
#include <utility>

#include "app/home_text.h"
#include "app/messages.h"
#include "app/playback.h"
#include "base/clock.h"
#include "base/text.h"
#include "data/client_context.h"
#include "game/notices.h"
#include "quest/navi_mgr.h"
#include "render/dc/dc.h"
#include "ui/dialogs/message_box.h"
#include "ui/lists/list_box_navi.h"
#include "ui/lists/new_combo_box_ctrl.h"
#include "ui/make_controls.h"
#include "ui/window_mgr.h"
#include "ui/window_ref.h"
#include "windows/hud/windows.h"

namespace {

constexpr Rect kGuidePanel{10, 45, 10 + CNaviMgr::kPictureSize, 45 + CNaviMgr::kPictureSize};
constexpr int kGuideColumn = 146;  // the compact window ends where the list begins
constexpr int kGuideTopRow = 22;
constexpr ColorRef kGuideRed = Rgb(200, 30, 30), kGuideWhite = Rgb(255, 255, 255), kGuideGrey = Rgb(150, 150, 150);

constexpr struct {
  int text;
  bool CNaviMgr::*isOn;
} kGuideOptions[] = {{2213, &CNaviMgr::m_optService}, {2211, &CNaviMgr::m_optScroll}, {2215, &CNaviMgr::m_optPlane}};

CNaviMgr& Guide() { return CNaviMgr::GetInstance(); }

std::string NameGuideEntry(const NaviEntry& entry) {
  if (!entry.m_map) return {};
  const std::string& map = entry.m_map->GetDisplayName();
  return entry.m_object ? FormatToString("%s (%s)", entry.m_object->GetName(), map) : map;
}

// Where it was last, and all of it on the screen.
Point PlaceGuide(Size screen, Size window) {
  Point at{Guide().m_wndX, Guide().m_wndY};
  if (at == Point{-1, -1}) at = PlaceShifted(375, 179)(screen, window);
  return {std::clamp(at.x, 0, std::max(screen.width - window.width, 0)),
          std::clamp(at.y, 0, std::max(screen.height - window.height, 0))};
}

Size ChooseGuideSize(Size /*screen*/ = {}) {
  return {Guide().m_wndCompact ? kGuideColumn : UINavigationWnd::kSize.width, UINavigationWnd::kSize.height};
}

}  // namespace

void UINavigationWnd::OnCreate(int /*cx*/, int /*cy*/) {
  constexpr int kLongestQuery = 50, kListWidth = 221, kOptionStep = 76;
  MakeMiniButton();
  MakeCloseButton();
  m_filter = MakeChild<UINewComboBoxCtrl>(kGuidePanel.left, kGuideTopRow + 1, kGuidePanel.Width(), 18);
  for (const std::string_view kind : {HomeText("전체", "Everything"), HomeText("맵", "Maps"), HomeText("NPC", "People"),
                                      HomeText("몬스터", "Monsters")}) {
    m_filter->AddItem(kind);
  }
  m_searchLine = MakeEdit(*this, kGuideColumn + 1, kGuideTopRow + 2, 129, 16, kLongestQuery);
  MakeButton(*this, "navigation_interface\\btn_search", kBtnSearch, 280, kGuideTopRow);
  MakeButton(*this, "navigation_interface\\btn_guide", kBtnGuide, 325, kGuideTopRow);
  m_list = MakeList<UIListBoxNavi>(*this, kGuideColumn + 1, kGuidePanel.top, kListWidth - 2, 80, kList);
  m_list->SetHighlightColor(kGuideRed);
  for (int i = 0; i < std::ssize(m_options); ++i) {
    m_options[i] =
        MakeCheckBox(*this, GetMsgString(kGuideOptions[i].text), kFirstOption + i, kGuideColumn + i * kOptionStep, 160);
  }
}

void UINavigationWnd::OnOpened() {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  windows.RecordWindowOpen(kWndNavigation);
  Guide().m_noWindow = false;
  // Folded it has no search line: what the player types to search would be said to all.
  const bool isForSearch = Guide().m_displayMode == CNaviMgr::kIdle && !Guide().GetTarget();
  if (isForSearch) Guide().m_wndCompact = false;
  ApplyCompact();
  SyncWithNaviMgr();
  if (isForSearch) windows.SetFocusEdit(m_searchLine);
}

void UINavigationWnd::ApplyCompact() {
  constexpr int kOutOfSight = -200;
  Resize(ChooseGuideSize().width, m_h);
  Move(std::min(m_x, UIWindowMgr::GetInstance().m_screenWidth - m_w), m_y);
  m_filter->Move(Guide().m_wndCompact ? kOutOfSight : kGuidePanel.left, m_filter->m_y);
  InvalidateAll();
}

// ---- From the guide ----

void UINavigationWnd::SyncWithNaviMgr() {
  CNaviMgr& guide = Guide();
  // What the player has typed since is his next search.
  if (m_searchLine->GetText() == m_shownQuery) {
    m_searchLine->SetText(guide.m_queryText);
    m_shownQuery = m_searchLine->GetText();
  }
  m_filter->SelectItem(guide.m_searchKind);
  for (int i = 0; i < std::ssize(m_options); ++i) m_options[i]->SetState(guide.*kGuideOptions[i].isOn);
  if (guide.m_previewMode == CNaviMgr::kNoPreview) guide.BuildTargetInfo();
  if (guide.m_displayMode == CNaviMgr::kGuiding) {
    FillRouteList();
  } else {
    FillResultList();
  }
  UpdateStatusText(guide.m_displayMode);
}

void UINavigationWnd::FillResultList() {
  m_listsRoute = false;
  m_list->ClearItems();
  for (int i = 0; i < Guide().GetSearchResultCount(); ++i) {
    const NaviSearchResult result = Guide().GetSearchResult(i);
    m_list->AddItem(NameGuideEntry(result));
    if (result == Guide().GetTarget()) m_list->m_curSel = i;
  }
  m_list->Invalidate();
}

// The links, and the target after them. The next one stands out.
void UINavigationWnd::FillRouteList() {
  const CNaviMgr& guide = Guide();
  const int length = guide.GetRouteLength();
  m_listsRoute = true;
  m_list->ClearItems();
  for (int step = 0; step < length; ++step) {
    const CNavi_Link& link = *guide.GetRouteLink(step);
    m_list->AddItem(FormatToString("%d. %s > %s", step + 1, link.GetName(), link.GetDestMap()->GetDisplayName()));
  }
  m_list->AddItem(FormatToString("%d. %s", length + 1, NameGuideEntry(guide.GetRouteTarget())));
  m_list->m_curSel = guide.GetRouteStep() < 0 ? length : guide.GetRouteStep();
  m_list->SetFlagBase(0);
  m_list->SetLineFlag(m_list->m_curSel, 1);
  m_list->SendMsg(nullptr, UM_VSCROLL, m_list->m_curSel - 1);
}

void UINavigationWnd::UpdateStatusText(int displayMode) {
  constexpr std::size_t kTargetSize = 32;
  const CNaviMgr& guide = Guide();
  if (displayMode == CNaviMgr::kGuiding) {
    m_status[0] = HomeText("안내 중입니다. 화살표를 따라가세요.", "Follow the arrows on the ground.");
    if (const CNavi_Link* link = guide.GetRouteLink(guide.GetRouteStep()); link && link->IsScroll()) {
      m_status[0] = FormatToString(HomeText("%s 사용", "Use the %s."), link->GetName());
    }
    std::string target;
    guide.FormatTargetText(target, kTargetSize);
    m_status[1] = FormatToString(HomeText("목표: %s", "Goal: %s"), target);
  } else if (guide.GetTarget()) {
    m_status[0] = NameGuideEntry(guide.GetTarget());
    m_status[1] = HomeText("안내를 누르면 길을 찾습니다.", "Press Guide to be shown the way.");
  } else {
    m_status[0] = HomeText("맵, NPC, 몬스터의 이름을 찾으세요.", "Find a map, a person or a monster.");
    m_status[1].clear();
  }
  Invalidate();
}

// ---- From the player ----

MsgArg UINavigationWnd::OnMessage(const Message& message) {
  if (message.id == UM_ENTER && message.sender == m_searchLine) {
    Search();
    m_wasEntered = true;
  } else if (message.id == UM_COMBOBOX_SELECTED && message.sender == m_filter) {
    if (message.a > NaviEntry::kMonster || message.a == Guide().m_searchKind) return 0;
    Guide().m_searchKind = static_cast<int>(message.a);
    Search();
  } else if (message.id == UM_COMMAND) {
    return UIFrameWnd::OnMessage(message);
  }
  return 0;
}

// A search is recorded with its text and filter, the closing only once it is agreed to.
void UINavigationWnd::OnCommand(const Command& command) {
  if (command.id != kBtnSearch && command.id != kBtnClose) RecordCommand(command);
  switch (command.id) {
    case kBtnSearch:
      if (g_isReplayPlayback && command.value >= 0 && command.value <= NaviEntry::kMonster) {
        m_filter->SelectItem(Guide().m_searchKind = static_cast<int>(command.value));
      }
      return Search();
    case kBtnGuide:
      return StartGuide();
    case kList:
      return Choose(static_cast<int>(command.value));
    case kBtnClose:
      return AskToClose();
    case kBtnMini:
      Guide().m_wndCompact = !Guide().m_wndCompact;
      return ApplyCompact();
    default:
      if (command.id < kFirstOption || command.id >= kFirstOption + std::ssize(m_options)) return;
      Guide().*kGuideOptions[command.id - kFirstOption].isOn = command.value != 0;
      if (g_isReplayPlayback) m_options[command.id - kFirstOption]->SetState(command.value != 0);
  }
}

void UINavigationWnd::Search() {
  RecordEditTexts();
  RecordUIAction(kBtnSearch, Guide().m_searchKind, 0, 0);
  Guide().m_queryText = m_shownQuery = m_searchLine->GetText();
  Guide().RunSearch();
  // The guide leads to what is chosen: the first hit, until the player takes another.
  if (!m_listsRoute && m_list->m_curSel < 0 && m_list->GetCount() > 0) Choose(m_list->m_curSel = 0);
  if (Guide().m_displayMode == CNaviMgr::kGuiding) return;
  UpdateStatusText(Guide().m_displayMode);
  if (m_list->GetCount() == 0 && !Guide().m_queryText.empty()) {
    m_status[0] = HomeText("찾은 것이 없습니다.", "Nothing has that name.");
    m_status[1] = HomeText("대소문자를 구별합니다.", "Capital letters count.");
  }
}

void UINavigationWnd::Choose(int line) {
  CNaviMgr& guide = Guide();
  if (!(m_listsRoute ? guide.SelectRouteStep(line) : guide.SelectSearchResult(line))) return;
  guide.SetDisplayMode(std::max<int>(guide.m_displayMode, CNaviMgr::kShowing));
}

void UINavigationWnd::StartGuide() {
  CNaviMgr& guide = Guide();
  int code = guide.CommitSelection();
  if (code == 0) {
    const WindowRef self(this);
    code = guide.PlanRoute(-1, -1);
    if (self) {
      SyncWithNaviMgr();
      UIWindowMgr::GetInstance().LeaveWindow(*this);
    }
  }
  guide.ShowResultMessage(code, CNaviMgr::kChatOnly);
}

void UINavigationWnd::AskToClose() {
  constexpr int kStopGuiding = 2239;
  if (Guide().m_displayMode == CNaviMgr::kGuiding && !g_isReplayPlayback) {
    if (NoticeBox(GetMsgString(kStopGuiding), UIMessageBox::kOkCancel) != kBtnYes) return;
    Guide().SetDisplayMode(CNaviMgr::kIdle);
  }
  Guide().ClearRoute();
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  // A new map may have brought another window meanwhile.
  if (const UIWindow* window = windows.GetWindow(kWndNavigation)) window->RecordUIAction(kBtnClose, 0, 0, 0);
  windows.DeleteWindow(kWndNavigation);
}

// A click on a person or a monster shows where it is, and back.
void UINavigationWnd::OnLBtnDown(int x, int y) {
  CNaviMgr& guide = Guide();
  const int kind = guide.GetTarget().m_kind;
  if (!kGuidePanel.Contains(x, y) || (kind != NaviEntry::kNpc && kind != NaviEntry::kMonster)) {
    return UIFrameWnd::OnLBtnDown(x, y);
  }
  guide.m_previewMode = guide.m_previewMode == CNaviMgr::kSprite ? CNaviMgr::kPicture : CNaviMgr::kSprite;
  Invalidate();
}

void UINavigationWnd::OnProcess() {
  constexpr float kMsForDelay = 24;
  CNaviMgr& guide = Guide();
  guide.m_wndX = m_x;
  guide.m_wndY = m_y;
  if (std::exchange(m_wasEntered, false)) m_searchLine->SetText(guide.m_queryText);
  if (guide.m_previewMode != CNaviMgr::kSprite || !guide.m_previewAct) return;
  const float delay = guide.m_previewAct->GetDelay(0);
  const auto step = static_cast<std::uint32_t>(kMsForDelay * (delay >= 1 && delay <= 1000 ? delay : 4));
  const auto motion = static_cast<int>(NowMs() / step % std::max(guide.m_previewAct->GetMotionCount(0), 1));
  if (std::exchange(m_motion, motion) != motion) Invalidate();
}

// ---- Drawing ----

void UINavigationWnd::OnDraw() {
  const CNaviMgr& guide = Guide();
  const auto frame = [this](int x, int y, int w, int h) { DrawBoxOutline(x - 1, y - 1, w + 2, h + 2, kGuideGrey); };
  ClearDC(ToColorRef(kColorKey));
  DrawBody(DrawTitleBar(true, HomeText("길 안내", "Route Guide")));
  frame(kGuidePanel.left, kGuidePanel.top, kGuidePanel.Width(), kGuidePanel.Height());
  DrawBox(kGuidePanel.left, kGuidePanel.top, kGuidePanel.Width(), kGuidePanel.Height(), Rgb(222, 230, 214));
  if (guide.m_previewMode == CNaviMgr::kPicture) DrawMap();
  if (guide.m_previewMode == CNaviMgr::kSprite && guide.m_previewSpr && guide.m_previewAct) {
    m_dc->DrawActTextured(kGuidePanel, *guide.m_previewSpr.get(), guide.m_previewAct->GetMotion(0, m_motion), 42, 108,
                          1);
  }
  DrawInfoLines();

  if (guide.m_wndCompact) {
    return TextOut(kGuidePanel.left, kGuideTopRow + 3,
                   GetEllipsisText(NameGuideEntry(guide.GetRouteTarget()), kGuidePanel.Width()));
  }
  for (const UIWindow* control : std::initializer_list<UIWindow*>{m_searchLine, m_list}) {
    frame(control->m_x, control->m_y, control->m_w, control->m_h);
  }
  for (int y = 129; const std::string& line : m_status) {
    TextOut(kGuideColumn, y, GetEllipsisText(line, m_list->m_w));
    y += 14;
  }
}

void UINavigationWnd::DrawMap() {
  constexpr int kSide = CNaviMgr::kPictureSize;
  const CNaviMgr& guide = Guide();
  const CTexture* picture = guide.m_pictureTex;
  if (!picture) return;
  const int width = picture->m_imageWidth, height = picture->m_imageHeight, longer = std::max({width, height, kSide});
  const float scale = static_cast<float>(kSide) / static_cast<float>(longer);
  m_dc->DrawTextureBlend(kGuidePanel, *picture, width, height, scale, scale, Argb(0xFFFFFFFF), false,
                         (kSide - width * kSide / longer) / 2, (kSide - height * kSide / longer) / 2, 0, 0);

  const auto dot = [this](Point at, int side, ColorRef color) {
    DrawBox(kGuidePanel.left + std::clamp(at.x - side / 2, 0, kSide - side),
            kGuidePanel.top + std::clamp(at.y - side / 2, 0, kSide - side), side, side, color);
  };
  const auto mark = [&](Point at, ColorRef color) {
    dot(at, 7, kGuideWhite);
    dot(at, 5, color);
  };
  const std::string& here = CClientContext::GetInstance().m_mapName;
  const bool isLedHere =
      guide.m_showPath && guide.IsTargetOnMap(here) && guide.GetTarget().m_map->GetType() == CNaviMap::kOutdoor;
  if (isLedHere) {
    for (const Point point : guide.m_pathPoints) dot(point, 2, kGuideRed);
  }
  if (guide.m_markX >= 0) mark({guide.m_markX, guide.m_markY}, kGuideRed);
  if (Point player; isLedHere && QueryPlayerCellPos(player.x, player.y)) {
    mark(guide.CellToMapPictureByName(here, player.x, player.y, kSide), Rgb(40, 90, 220));
  }
}

// The lines are laid out for wide letters. A name in narrow ones is joined again, and all stay inside the panel.
void UINavigationWnd::DrawInfoLines() {
  constexpr int kFontSize = 11, kRoom = CNaviMgr::kPictureSize - 4;
  const auto measure = [this](std::string_view text) { return GetTextWidth(text, 0, 0, kFontSize); };
  const std::vector<NaviInfoLine>& lines = Guide().m_infoLines;
  for (auto line = lines.begin(); line != lines.end();) {
    auto [style, x, y, text] = *line++;
    while (text.starts_with('[') && !text.ends_with(']') && line != lines.end() &&
           measure(text + line->m_text) <= kRoom) {
      text += line++->m_text;
    }
    if (style != Guide().m_previewMode || y + kFontSize > kGuidePanel.bottom) continue;
    text = GetEllipsisText(text, kRoom, 0, kFontSize);
    TextOutWithOutline(std::min(x + 2, kGuidePanel.right - 3 - measure(text)), y + 1, text, 0, ColorRef(), kGuideWhite,
                       0, kFontSize);
  }
}

void AddNavigationWnd() {
  AddWindowSpec({.id = kWndNavigation,
                 .make = New<UINavigationWnd>,
                 .chooseSize = ChooseGuideSize,
                 .place = PlaceGuide,
                 .flags = WindowSpec::kRefuseIfOpen,
                 .afterMake = [](UIWindow* window) { static_cast<UINavigationWnd*>(window)->OnOpened(); }});
}
