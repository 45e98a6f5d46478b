#include "ui/text/rich_string.h"

#include <algorithm>

#include "data/client_context.h"
#include "data/items/item_info.h"
#include "ui/buttons/press_end.h"
#include "ui/controls/control_mouse.h"
#include "ui/interface_bitmap.h"
#include "ui/text/tag_text.h"
#include "ui/window_mgr.h"

namespace {

constexpr int kIconSize = 24;

std::string_view TakeUntil(std::string_view& rest, std::string_view ends) {
  const std::size_t end = std::min(rest.find_first_of(ends), rest.size());
  const std::string_view value = rest.substr(0, end);
  rest.remove_prefix(std::min(end + 1, rest.size()));
  return value;
}

std::string_view TakeQuoted(std::string_view& rest) {
  TakeUntil(rest, "\"");
  return TakeUntil(rest, "\"");
}

std::string_view TakeWord(std::string_view& rest) {
  TakeUntil(rest, kBlanks);
  TrimLeft(rest);
  return TakeUntil(rest, kBlanks);
}

}  // namespace

void UIString::Create(int cx, int cy, std::string_view text) {
  UIWindow::Create(cx, cy);
  ParseTag(text);
  FitToText();
}

void UIString::CreateWord(std::string_view word) {
  UIWindow::Create(1, 1);
  m_text = word;
  FitToText();
}

void UIString::FitToText() {
  if (IsLineBreak()) return Resize(5, 5);
  const int width = GetTextWidth(m_text);
  if (m_image.empty()) {
    Resize(width, GetTextHeight(m_text));
  } else {
    Resize(width + kIconSize, kIconSize);
  }
}

void UIString::ParseTag(std::string_view text) {
  TrimLeft(text);
  if (!text.starts_with('<')) {
    m_text = text;
    return;
  }
  TrimLeft(text, "<");
  std::string_view attributes = TakeUntil(text, ">");
  m_text = TakeUntil(text, "<");
  while (attributes.find('=') != std::string_view::npos) {
    std::string_view key = TakeUntil(attributes, "=");
    TrimLeft(key);
    TrimRight(key);
    if (key.empty()) break;
    if (key == "image") {
      m_image = TakeQuoted(attributes);
    } else if (key == "color") {
      const int color = ParseNumber(TakeWord(attributes), 16);
      SetColor(color >> 16 & 0xFF, color >> 8 & 0xFF, color & 0xFF);
    } else if (key == "link") {
      m_link = TakeQuoted(attributes);
      SetColor(10, 10, 255);
    } else if (key == "font") {
      m_font = TakeQuoted(attributes);
      std::erase(m_font, ' ');
    } else if (key == "size") {
      m_size = ParseNumber(TakeWord(attributes));
    }
  }
}

void UIString::OnDraw() {
  if (m_text.empty() || IsLineBreak()) return;
  ColorRef color = Rgb(m_red, m_green, m_blue);
  if (m_image.empty()) {
    TextOutColorCoded(0, 0, m_text, 0, color, 0, 12);
    return;
  }
  const CBitmapRes* icon = GetInterfaceBitmap(CClientContext::GetItemIconPath(m_image, false));
  if (!icon) return;
  DrawBitmap(0, 0, icon, true);
  TakeLastColor(m_text, color);  // the name begins in the colour that its last code sets
  TextOutColorCoded(kIconSize, 7, m_text, 0, color, 0, 12);
}

void UIString::OnSetCursor(int /*x*/, int /*y*/) { SetHandCursor(!m_link.empty() || !m_image.empty()); }

void UIString::OnLBtnDown(int /*x*/, int /*y*/) { UIWindowMgr::GetInstance().SetCapture(this); }

void UIString::OnLBtnUp(int x, int y) {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  if (!EndPress(*this, x, y)) return;
  if (!m_link.empty()) {
    Point at{m_x + 100, m_y - 60};
    if (m_parent) {
      at.x += m_parent->m_x;
      at.y += m_parent->m_y;
    }
    if (const UIWindow* quests = windows.GetWindow(kWndNewQuest)) {
      at.x += quests->m_x;
      at.y += quests->m_y;
    }
    UIWindow* monster = windows.MakeWindow(kWndMonsterDisplay);
    if (!monster) return;
    monster->SendMsg(nullptr, UM_SHOWLINK, ToMsgArg(m_link.c_str()), 1);
    monster->Move(at.x, at.y);
  } else if (!m_image.empty()) {
    ITEM_INFO item;
    item.m_itemName = m_image;
    if (UIWindow* description = windows.MakeWindow(kWndItemCollection)) {
      description->SendMsg(nullptr, UM_SHOWITEMINFO, ToMsgArg(&item));
    }
  }
}

void UIString::OnWheel(int delta) {
  if (m_parent) m_parent->OnWheel(delta);
}
