#include <algorithm>
#include <cstdint>
#include <string>
#include <vector>

#include "app/client_info.h"
#include "app/home_text.h"
#include "app/language/language.h"
#include "app/messages.h"
#include "base/clock.h"
#include "data/client_context.h"
#include "data/items/item_info.h"
#include "fs/data_file.h"
#include "game/notices.h"
#include "ui/frame_window.h"
#include "ui/make_controls.h"
#include "ui/manager/player_settings.h"
#include "ui/manager/skin_mgr.h"
#include "ui/signs/balloon_text.h"
#include "ui/text/link_tags.h"
#include "ui/text/text_markup.h"
#include "ui/text/text_viewer.h"
#include "ui/window_ref.h"
#include "windows/info/show_info.h"
#include "windows/info/windows.h"

namespace {

std::string GetBookPath(std::string_view itemId) {
  const std::string path = FormatToString("book\\%s.txt", itemId);
  const CLanguage& language = *GetLanguage();
  return g_serviceType == kServiceGermany ? language.GetLanguageFolder() + path : language.LocalizePath(path);
}

// A book page by page; or, hidden, it reads itself aloud line by line.
class UIBookWnd : public UIFrameWnd {
 public:
  void RemoveBalloon() {
    if (m_balloon) m_windows.DeferDelete(m_balloon);
    m_balloon = {};
  }

 private:
  static constexpr int kPreviousPage = 310, kNextPage = 311, kBookmark = 312;
  static constexpr int kBookmarkTip = 1296, kPreviousTip = 1297, kNextTip = 1298, kCloseTip = 1299;  // texts
  static constexpr int kPageLines = 19, kLineBytes = 100;
  static constexpr std::uint32_t kLineTime = 4000;
  static constexpr ColorRef kVoiceColor = Rgb(255, 228, 225);

  void OnCreate(int cx, int cy) override {
    m_textViewer = MakeTextViewer(*this, 30, 45, cx - 60, cy - 60);
    MakeSpriteButton(*this, "book\\책갈피", kBookmark, 10, 25, GetMsgString(kBookmarkTip));
    MakeSpriteButton(*this, "book\\책왼쪽", kPreviousPage, cx - 57, 25, GetMsgString(kPreviousTip));
    MakeSpriteButton(*this, "book\\책오른쪽", kNextPage, cx - 35, 25, GetMsgString(kNextTip));
    MakeSpriteButton(*this, "book\\책닫기", kBtnClose, cx - 25, cy - 25, GetMsgString(kCloseTip));
  }

  void OnDraw() override {
    const int top = DrawTitleBar(false, {});
    DrawBody(top);
    TextOut(m_w / 2 - 72, 2, FormatToString("%s ( %d / %d )", m_bookName, m_page, GetPageCount()));
    DrawBox(1, top, m_w - 2, m_h - 18, m_backColor);
  }

  void OnLBtnDown(int x, int y) override {
    if (y < kTitleBarHeight) UIFrameWnd::OnLBtnDown(x, y);
  }

  // ---- Pages ----

  int GetLineCount() const { return static_cast<int>(m_lines.size()); }
  int GetPageCount() const { return std::max((GetLineCount() + kPageLines - 1) / kPageLines, 1); }
  static PlayerSettings GetBookmarks() {
    return PlayerSettings("BookMark\\" + CClientContext::GetInstance().GetCharName());
  }

  void Open(std::string_view itemId, bool isAloud, int page) {
    ITEM_INFO book;
    book.m_itemName = itemId;
    if (book.GetBaseName() == m_bookName) {
      if (!m_autoRead && !isAloud) return;
      page = m_page;
    } else {
      CDataFile file;
      if (!file.Open(GetBookPath(itemId))) return;
      m_bookName = book.GetBaseName();
      m_autoRead = false;
      TakeText(file.Text());
    }
    if (isAloud) {
      SwitchAutoRead(page);
    } else {
      ShowPage(page);
    }
  }

  // A first line "%RRGGBB" is the colour of the paper.
  void TakeText(std::string_view text) {
    m_lines.clear();
    SplitColorText(text, m_lines, m_textViewer->m_w - 10);
    m_backColor = CSkinMgr::GetInstance().GetColorChip(2, 2);
    if (text.starts_with('%')) {
      const std::string code = '^' + std::string(text.substr(1, 6));
      if (std::string_view rest = code; IsColorCode(rest)) m_backColor = ParseColorCode(rest);
      m_lines.erase(m_lines.begin());
    }
    m_textViewer->SetBackColor(m_backColor);
  }

  void TurnTo(int page) {
    if (page == 0) page = GetBookmarks().GetNumber(m_bookName).value_or(1);
    m_page = page >= 1 && page <= GetPageCount() ? page : 1;
  }

  void ShowPage(int page) {
    m_autoRead = false;
    SetShow(1);
    RemoveBalloon();
    TurnTo(page);
    m_textViewer->ClearItems();
    const std::string tag = GetLanguage()->GetCharsetTag(1);
    for (int line = (m_page - 1) * kPageLines; line < std::min(m_page * kPageLines, GetLineCount()); ++line) {
      const std::string& text = m_lines[line];
      if (text.empty()) {
        m_textViewer->AddItem(text);
      } else {
        m_textViewer->AddText(tag + text, kLineBytes);
      }
    }
    InvalidateAll();
    m_windows.BringToFront(this);
  }

  void Leaf(int pages) {
    if (!m_autoRead) ShowPage(std::clamp(m_page + pages, 1, GetPageCount()));
  }

  void SaveBookmark() const {
    PlayerSettings bookmarks = GetBookmarks();
    bookmarks.SetNumber(m_bookName, m_page);
    bookmarks.Save();
  }

  // ---- Reading aloud ----

  void SwitchAutoRead(int page) {
    m_autoRead = !m_autoRead;
    SetShow(0);
    if (!m_autoRead) return Close();
    TurnTo(page);
    m_readLine = (m_page - 1) * kPageLines;
    m_readTime = NowMs() - kLineTime;
  }

  void OnProcess() override {
    if (!m_autoRead || NowMs() - m_readTime < kLineTime) return;
    m_readTime = NowMs();
    if (m_readLine >= GetLineCount()) return Close();
    const std::string first = GetSpokenLine();
    if ((first.empty() || first == " ") && m_readLine + 1 < GetLineCount()) ++m_readLine;
    Speak(GetSpokenLine());
    ++m_readLine;
  }

  // Nobody speaks colours and links.
  std::string GetSpokenLine() const { return StripColorCodes(RemoveLinkTags(NameLinkedItems(m_lines[m_readLine]))); }

  void Speak(const std::string& line) {
    ChatRaised(line, kVoiceColor.value);
    if (!m_balloon) {
      auto* balloon = new UITransBalloonText;
      balloon->Create(8, 8);
      m_windows.AddWindowBottom(balloon);
      m_balloon = balloon;
    }
    m_balloon->SetText(line, 100);
    m_balloon->m_textColor = kVoiceColor;
    m_balloon->Move((m_windows.m_screenWidth - m_balloon->m_w) / 2, 81);
  }

  // ---- Messages ----

  MsgArg OnMessage(const Message& message) override {
    switch (message.id) {
      case UM_ARROWLEFT:
      case UM_ARROWRIGHT:
        Leaf(message.id == UM_ARROWLEFT ? -1 : 1);
        return 0;
      case UM_BOOK_PAGE:
        ShowPage(static_cast<int>(message.a));
        return 0;
      case UM_BOOK_AUTOREAD:
        SwitchAutoRead(static_cast<int>(message.a));
        return 0;
      case UM_BOOK_OPEN:
        Open(TextFromMsgArg(message.a), message.b == kBtnAutoRead, static_cast<int>(message.c));
        return 0;
      case UM_BOOK_END:
        Close();
        return 0;
      default:
        return UIFrameWnd::OnMessage(message);
    }
  }

  void OnCommand(const Command& command) override {
    if (command.id == kPreviousPage || command.id == kNextPage) Leaf(command.id == kPreviousPage ? -1 : 1);
    if (command.id == kBookmark || command.id == kBtnClose) SaveBookmark();
    UIFrameWnd::OnCommand(command);
  }

  UIWindowMgr& m_windows = UIWindowMgr::GetInstance();
  UITextViewer* m_textViewer = nullptr;
  std::string m_bookName;
  std::vector<std::string> m_lines;
  ColorRef m_backColor = CSkinMgr::GetInstance().GetColorChip(2, 2);
  int m_page = 1;
  bool m_autoRead = false;
  int m_readLine = 0;
  std::uint32_t m_readTime = 0;
  WindowRef<UITransBalloonText> m_balloon;
};

}  // namespace

void OpenBook(std::string_view itemId, int mode, int page) {
  if (!FileExists(GetBookPath(itemId))) return ChatRaised(HomeText("책이 없습니다", "There is no such book"), kChatRed);
  UIWindowMgr::GetInstance().MakeWindow(kWndBook);
  UIWindowMgr::GetInstance().Tell(kWndBook, UM_BOOK_OPEN, ToMsgArg(std::string(itemId).c_str()), mode, page);
}

void AddBookWnd() {
  AddWindowSpec({.id = kWndBook,
                 .make = New<UIBookWnd>,
                 .size = {600, 420},
                 .place = PlaceCentre,
                 .beforeClose = [](UIWindow* book) { static_cast<UIBookWnd*>(book)->RemoveBalloon(); }});
}
