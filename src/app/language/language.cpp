#include "app/language/language.h"

#include <algorithm>

#include "app/client_info.h"
#include "base/code_page.h"
#include "base/text.h"
#include "fs/data_file.h"
#include "platform/user_language.h"
#include "platform/window/window.h"
#include "res/resource.h"

namespace {

struct UserLanguage {
  int id;
  const char* folder;
};
constexpr UserLanguage kUserLanguages[] = {
    {7, "german\\"}, {16, "italian\\"}, {22, "portuguese\\"}, {31, "turkish\\"}, {9, "english\\"}};
constexpr int kMaxPageSize = 9;

}  // namespace

CLanguage::CLanguage() : m_inputLangId(platform::GetUserLanguage()) {
  const auto* user = std::find_if(std::begin(kUserLanguages), std::end(kUserLanguages) - 1,
                                  [&](const UserLanguage& row) { return row.id == (m_inputLangId & 0x3FF); });
  SetUserLanguage(static_cast<std::uint16_t>(user->id), user->folder);
  UpdateCodePage();
}

void CLanguage::UpdateCodePage() { m_codePage = g_charsetTagMode ? LangIdToCodePage(m_inputLangId) : g_codePage; }

// A line stands in one code page. Letters that don't go with those that are there already stay unknown.
void CLanguage::FollowKeyboard(std::string_view utf8) {
  if (!g_charsetTagMode || CanWrite(utf8, m_codePage)) return;
  EraseSelection();  // what is typed takes its place
  platform::Event event;
  event.kind = platform::Event::Kind::InputLanguage;
  event.value = GuessInputLanguage(utf8, m_inputLangId);
  const std::string line = ToUtf8(m_text, m_codePage);
  const std::string beforeCaret = ToUtf8(std::string_view(m_text).substr(0, m_caret), m_codePage);
  if (!CanWrite(line, LangIdToCodePage(event.value))) return;
  OnImeMessage(event);
  m_text = FromUtf8(line, m_codePage);
  m_anchor = m_caret = static_cast<int>(FromUtf8(beforeCaret, m_codePage).size());
}

bool CLanguage::OnImeMessage(const platform::Event& event) {
  using Kind = platform::Event::Kind;
  switch (event.kind) {
    case Kind::InputLanguage:
      m_inputLangId = static_cast<std::uint16_t>(event.value);
      UpdateCodePage();
      return true;
    case Kind::CompositionStart:
      OnStartComposition();
      EraseSelection();
      return true;
    case Kind::CompositionChange:
      UpdateComposition(event.text);
      OnCompositionChanged();
      return true;
    case Kind::CompositionResult:
      InsertText(FromUtf8(event.text, m_codePage));
      return true;
    case Kind::CompositionEnd:
      OnEndComposition();
      m_compositionString.clear();
      return true;
    case Kind::HeldKey:
      OnProcessKey(event.key);
      return true;
    case Kind::CandidatesOpen:
    case Kind::CandidatesChange:
      SetCandidates(event);
      return true;
    case Kind::CandidatesClose:
      m_candidateCount = 0;
      return true;
    default:
      return false;
  }
}

void CLanguage::UpdateComposition(std::string_view utf8) { m_compositionString = FromUtf8(utf8, m_codePage); }

void CLanguage::SetCandidates(const platform::Event& event) {
  m_candidates = event.candidates;
  m_candidateCount = static_cast<int>(m_candidates.size());
  m_candidateSelection = event.selection;
  m_candidatePageSize = std::min(event.pageSize, kMaxPageSize);
}

std::string CLanguage::GetCandidate(int index) const {
  return index >= 0 && index < m_candidateCount ? FromUtf8(m_candidates[index], m_codePage) : std::string();
}

const char* CLanguage::NextChar(const char* text, int /*left*/) { return text + CharLength({text, text[0] ? 2u : 0u}); }

std::string CLanguage::GetCharsetTag(int which) const {
  return g_charsetTagMode ? FormatToString("|%02x", LangIdToCharset(which == 0 ? m_inputLangId : m_userLangId)) : "";
}

std::string CLanguage::LocalizePath(std::string_view path) const {
  if (g_serviceType != kServiceKorea && g_serviceType != kServiceJapan) {
    std::string localized = m_languageFolder + std::string(path);
    const bool isTable = path.find(".txt") != path.npos || path.find(".xml") != path.npos;
    if (isTable ? FileExists(localized) : CResourceCache::GetInstance().IsExist(localized)) return localized;
  }
  return std::string(path);
}
