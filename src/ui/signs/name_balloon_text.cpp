#include "ui/signs/name_balloon_text.h"

#include <algorithm>

#include "app/client_info.h"
#include "base/text.h"
#include "res/bitmap_res.h"
#include "res/picture_files.h"
#include "ui/text/text_markup.h"

namespace {

constexpr int kMinWidth = 32, kMargins = 8;

int GetFontHeight() { return GetClientInfo().nameBalloonTextSize; }
bool IsBold() { return GetClientInfo().nameBalloonFlag2 != 0; }
int GetLineHeight() { return GetFontHeight() + 2; }

}  // namespace

void UINameBalloonText::SetEmblem(std::string_view name) {
  m_emblemName = CResourceCache::GetInstance().IsExist(name) ? name : std::string_view();
  Fit();
}

void UINameBalloonText::SetNameInfo(const NameInfo& info, bool isCut) {
  NameInfo shown = info;
  if (isCut) shown.name = shown.name.substr(0, shown.name.find('#'));
  const bool hasTitles = GetClientInfo().nameBalloonFlag1 != 0;
  m_lines.clear();
  if (hasTitles) {
    if (!shown.title.empty()) m_lines.push_back(shown.title);
    m_lines.push_back(shown.name);
  } else {
    m_lines.push_back(shown.party.empty() ? shown.name : JoinParty(shown));
    if (!shown.guild.empty()) m_lines.push_back(JoinGuild(shown));
  }
  m_textWidth = hasTitles && shown.title.empty() ? 0 : kMinWidth;
  for (const std::string& line : m_lines) m_textWidth = std::max(m_textWidth, Measure(line) + kMargins);
  Fit();
}

void UINameBalloonText::SetSingleText(std::string_view text) {
  if (!m_lines.empty() && m_lines[0] == text) return;
  m_lines.assign(1, std::string(text));
  m_textWidth = std::max(kMinWidth, Measure(m_lines[0]) + kMargins);
  Fit();
}

std::string UINameBalloonText::JoinParty(const NameInfo& info) const {
  return FormatToString(g_serviceType == kServiceKorea ? "%s『%s』" : "%s (%s)", info.name, info.party);
}

std::string UINameBalloonText::JoinGuild(const NameInfo& info) const {
  return FormatToString(g_serviceType == kServiceKorea ? "%s『%s』" : "%s [%s]", info.guild, info.title);
}

int UINameBalloonText::Measure(const std::string& line) const {
  return GetTextWidth(line, 0, 0, GetFontHeight(), IsBold());
}

void UINameBalloonText::Fit() {
  const int height = static_cast<int>(m_lines.size()) * GetLineHeight() + 6;
  if (m_emblemName.empty()) {
    Resize(m_textWidth, height);
  } else {
    Resize(m_textWidth + kEmblemSize + 1, std::max(height, kEmblemSize));
  }
}

bool UINameBalloonText::DrawEmblem(int x, int y) {
  const auto* file = CResourceCache::GetInstance().Get<CEmblemRes>(m_emblemName);
  if (file) DrawBitmap(x, y, &file->m_emblem, true);
  return file != nullptr;
}

void UINameBalloonText::OnDraw() {
  ClearDC(ToColorRef(kColorKey));
  const int x = DrawEmblem(kEdge, (m_h - kEmblemSize) / 2) ? kEdge + kEmblemSize + 4 : kEdge;
  int y = kEdge;
  for (const std::string& line : m_lines) {
    TextOutWithOutline(x, y, line, 0, m_textColor, m_shadowColor, 0, GetFontHeight(), IsBold());
    y += GetLineHeight();
  }
}

// ---- From above to below ----

void UIVerticalNameBalloonText::SetEmblem(std::string_view name) {
  if (name.empty()) return;
  m_emblemName = name;
  Fit();
}

std::string UIVerticalNameBalloonText::JoinParty(const NameInfo& info) const {
  return FormatToString("%s (%s)", info.name, info.party);
}

std::string UIVerticalNameBalloonText::JoinGuild(const NameInfo& info) const {
  return FormatToString("%s [%s]", info.guild, info.title);
}

int UIVerticalNameBalloonText::Measure(const std::string& line) const {
  return GetVerticalTextHeight(line, 0, 0, GetFontHeight(), IsBold());
}

void UIVerticalNameBalloonText::Fit() {
  const int width = static_cast<int>(m_lines.size()) * GetLineHeight() + 6;
  if (m_emblemName.empty()) {
    Resize(width, m_textWidth);
  } else {
    Resize(std::max(width, kEmblemSize), m_textWidth + kEmblemSize + 1);
  }
}

void UIVerticalNameBalloonText::OnDraw() {
  ClearDC(ToColorRef(kColorKey));
  const int top = DrawEmblem((m_w - kEmblemSize) / 2, 0) ? kEdge + kEmblemSize : kEdge;
  int x = kEdge;
  for (const std::string& line : m_lines) {
    int y = top;
    for (const std::string& character : SplitCharacters(line)) {
      const int width = GetTextWidth(character, 0, 0, GetFontHeight(), IsBold());
      TextOutWithOutline(x + (GetFontHeight() - width) / 2, y, character, 0, m_textColor, m_shadowColor, 0,
                         GetFontHeight(), IsBold());
      y += GetTextHeight(character, 0, 0, GetFontHeight(), IsBold());
    }
    x += GetLineHeight();
  }
}
