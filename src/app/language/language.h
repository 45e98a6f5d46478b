#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace platform {
struct Event;
}

// The edit line that all edit controls share, and the input method behind it. Offsets count bytes.
class CLanguage {
 public:
  CLanguage();
  virtual ~CLanguage() = default;
  CLanguage(const CLanguage&) = delete;
  CLanguage& operator=(const CLanguage&) = delete;

  // What has been typed of a letter so far, for the window that shows it.
  virtual std::string GetCompositionText() { return m_readingString; }
  virtual int GetCompositionLength() { return static_cast<int>(m_readingString.size()); }
  virtual void OnProcessKey(int /*key*/) {}                 // a key that the input method keeps for itself
  virtual bool OnImeMessage(const platform::Event& event);  // true: nobody else needs to see the event
  virtual const char* NextChar(const char* text, int left);
  virtual void UpdateComposition(std::string_view utf8);
  virtual void OnStartComposition() {}
  virtual void OnEndComposition() {}
  virtual void OnCompositionChanged() {}

  void GetSelection(int& anchor, int& caret) const {
    anchor = m_anchor;
    caret = m_caret;
  }
  void GetSelectionRange(int& start, int& end) const;
  void SetSelection(int anchor, int caret);
  void InsertText(std::string_view text);
  void EraseSelection();
  void ClearInput();
  void SetInputText(std::string_view text) {
    ClearInput();
    InsertText(text);
  }
  const std::string& GetText() const { return m_text; }
  std::string GetDisplayText() const;                                      // with the composition at the caret
  void SetManyLines(bool hasManyLines) { m_hasManyLines = hasManyLines; }  // else a pasted text becomes one line
  void SetPasswordMode(bool isPassword) { m_passwordMode = isPassword; }
  void MoveCaretLeft(int bytes);
  void MoveCaretRight(int bytes);
  void MoveCaretPrevChar();
  void MoveCaretNextChar();
  void OnKeyDown(int key);
  void OnChar(std::uint8_t character);
  bool CopyToClipboard();  // a password as asterisks
  void PasteFromClipboard();
  void CutToClipboard();

  void UpdateCodePage();  // the service's, or the keyboard's where texts carry tags
  // The desktop doesn't tell which layout is in use, but a letter does that the line's code page lacks.
  void FollowKeyboard(std::string_view utf8);
  std::uint16_t GetUserLangId() const { return m_userLangId; }
  const std::string& GetLanguageFolder() const { return m_languageFolder; }
  void SetUserLanguage(std::uint16_t id, std::string_view folder) {
    m_userLangId = id;
    m_languageFolder = folder;
  }
  std::string GetCandidate(int index) const;
  std::string GetCharsetTag(int which) const;             // 0: of the keyboard's language, else of the player's
  std::string LocalizePath(std::string_view path) const;  // the file in the language's folder, where there is one

  int m_candidateCount = 0, m_candidatePageSize = 0, m_candidateSelection = 0;
  std::string m_readingString, m_compositionString;
  int m_codePage = 949;

 protected:
  std::string m_text;
  int m_caret = 0, m_anchor = 0;
  bool m_passwordMode = false, m_hasManyLines = false;
  std::uint16_t m_inputLangId = 0, m_userLangId = 9;
  std::string m_languageFolder;
  std::vector<std::string> m_candidates;  // UTF-8

 private:
  void MoveCaret(int caret, bool withAnchor);
  void SetCandidates(const platform::Event& event);
};

int LangIdToCharset(int languageId);
int CharsetToCodePage(int charset);
int LangIdToCodePage(int languageId);
bool CanWrite(std::string_view utf8, int codePage);
int GuessInputLanguage(std::string_view utf8, int current);  // of the keyboard that writes most of these letters
