#pragma once

#include <cstdint>
#include <functional>
#include <memory>

// Composes Vietnamese vowels and their marks from plain Latin keys, in code page 1258: a vowel with a tone is two
// characters, the letter in the low byte and the tone in the high one.
//
// A composed character is told by its number: twelve groups of six in the order a â ă e ê i o ô ơ u ư y, each with
// acute, grave, hook, tilde, dot and plain; then d and đ.
namespace viet {
inline constexpr int kTones = 6, kD = 72, kBarredD = 73;
int GetPlainEntry(int key);  // of the letters that can be composed; -1 for others
int WithTone(int entry, int tone);
std::uint16_t GetCharacter(int entry, bool isCapital);
}  // namespace viet

// Which keys set marks, and what they make of a letter.
class CInputMode {
 public:
  static constexpr int kUndo = 1000, kNone = -1;

  virtual ~CInputMode() = default;
  virtual bool IsMarkKey(int key, int baseKey) = 0;
  // The new entry; kUndo when the last mark is pressed again, kNone when the key does not apply.
  virtual int Compose(int key, int baseKey, int entry) = 0;
  virtual void Reset();

 protected:
  int SetShape(int shape, int entry);  // how far the group of the shaped letter lies from the plain one's
  int Refuse();
  bool IsPressedAgain(int key);

 private:
  int m_lastMark = 127, m_lastShape = 0;
};

// Letters as marks: aa ee oo dd, w, and s f r x j for the tones.
class TELEXInputMode : public CInputMode {
 public:
  bool IsMarkKey(int key, int baseKey) override;
  int Compose(int key, int baseKey, int entry) override;
};

// Digits as marks: 1 to 5 for the tones, 6 to 9 for the shapes.
class VNIInputMode : public CInputMode {
 public:
  bool IsMarkKey(int key, int baseKey) override;
  int Compose(int key, int baseKey, int entry) override;
};

class CVietComposer {
 public:
  enum State : int { kIdle = 1001, kLetterTyped = 1002, kComposing = 1003 };
  enum Mode : int { kVni = 0, kTelex = 1 };
  static constexpr int kBackspace = 8;

  // What is typed goes there, character by character; a backspace takes the last one back.
  explicit CVietComposer(std::function<void(int character)> target) : m_target(std::move(target)) {}

  bool SetInputMode(int type);  // false for types that do not exist
  void Reset(bool withMode);
  void OnKeyDown(int virtualKey);
  void OnKeyUp(int virtualKey);  // Ctrl and Alt together switch the composer on and off
  bool IsComposeKey(int key);
  int ProcessKey(int key, std::uint16_t& character, bool& isFirst);
  void TypeKey(int key);
  void SetExtraBackspace(bool isExtra) { m_hasExtraBackspace = isExtra; }

 private:
  void Replace(int character);

  std::function<void(int)> m_target;
  std::unique_ptr<CInputMode> m_mode;
  int m_modeType = -1;
  int m_state = kIdle, m_baseKey = 0, m_entry = -1;
  std::uint16_t m_lastCharacter = 0, m_characterBefore = 0;
  bool m_isEnabled = true, m_isCtrlDown = false, m_isAltDown = false, m_hasExtraBackspace = false;
};
