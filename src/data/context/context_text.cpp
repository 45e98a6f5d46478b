// Tests of names and texts.
#include <algorithm>

#include "base/code_page.h"
#include "data/client_context.h"
#include "data/guild_info.h"

namespace {

// In the game's font "I" and "l" are the same stroke.
bool LooksLike(char a, char b) {
  const auto isStroke = [](char c) { return c == 'I' || c == 'l'; };
  return a == b || (isStroke(a) && isStroke(b));
}

// Whether a is b behind some more letters.
bool EndsLike(std::string_view a, std::string_view b, std::size_t extra) {
  return a.size() >= b.size() + extra && std::equal(b.begin(), b.end(), a.begin() + extra, LooksLike);
}

}  // namespace

bool CClientContext::IsNameInList(std::string_view name) const {
  const CGuildInfo& guild = CGuildInfo::GetInstance();
  return guild.GetAccountIdByName(name) != -1 || name == guild.m_masterName;
}

bool CClientContext::IsLookAlikeName(std::string_view name) const {
  const auto& members = CGuildInfo::GetInstance().m_memberList;
  return std::any_of(members.begin(), members.end(),
                     [=](const GuildMember& member) { return LooksAlike(name, member.m_name); });
}

bool CClientContext::IsLookAlikeOfListedName(std::string_view name) const {
  return std::any_of(m_friendList.begin(), m_friendList.end(),
                     [=](const FriendInfo& friendInfo) { return LooksAlike(name, friendInfo.m_name); });
}

bool CClientContext::LooksAlike(std::string_view a, std::string_view b) {
  const int lengthA = static_cast<int>(a.size()), lengthB = static_cast<int>(b.size());
  const int difference = lengthA - lengthB, shorter = std::min(lengthA, lengthB);
  if (difference >= 2 && difference <= 4 && EndsLike(a, b, 2)) return true;
  if (difference >= 1 && difference <= 4 && EndsLike(a, b, 1)) return true;
  if (std::abs(difference) > 2) return false;

  // Up to two letters replaced.
  int matches = 0;
  for (int i = 0; i < shorter; ++i) matches += LooksLike(a[i], b[i]);
  if (matches >= shorter - 2) return true;

  // One letter put in.
  matches = 0;
  bool isSkipped = false;
  for (int i = 0, j = 0; i < shorter; ++i) {
    if (LooksLike(a[i], b[j])) {
      ++matches;
    } else if (!isSkipped) {
      isSkipped = true;
      continue;
    }
    ++j;
  }
  return matches == shorter - 1;
}

std::string CClientContext::GetRswName(std::string_view fileName) {
  std::string name(fileName);
  if (name.size() > 4) name.replace(name.size() - 3, 3, "rsw");
  return name;
}

bool CClientContext::HasEdgeBlank(std::string_view text) {
  return text.empty() || text.front() == ' ' || text.back() == ' ';
}

bool CClientContext::HasControlChar(std::string_view text) {
  return std::any_of(text.begin(), text.end(),
                     [](char c) { return static_cast<unsigned char>(c) < 0x20 || c == 0x7F; });
}

bool CClientContext::IsNumberText(std::string& text) {
  for (std::size_t i = 0; i < text.size(); ++i) {
    if (text[i] == ',') {  // the length stays: the edit control that shows the text counts on it
      text.erase(i, 1);
      text.push_back(' ');
    }
    if (text[i] != ' ' && (text[i] < '0' || text[i] > '9')) return false;
  }
  return true;
}

bool CClientContext::IsAsciiText(std::string_view text) {
  return std::none_of(text.begin(), text.end(), [](char c) { return static_cast<unsigned char>(c) >= 0x80; });
}

std::string CClientContext::ReplaceUnderscores(std::string_view text) {
  std::string replaced(text);
  for (std::size_t i = 0; i < replaced.size(); i += CharLength(text.substr(i)))
    if (replaced[i] == '_') replaced[i] = ' ';
  return replaced;
}

void CClientContext::WriteNumberDash(std::string& file, int number) { file += std::to_string(number) + " - "; }
