#include "spare/viet_composer.h"

#include "base/keys.h"

namespace {}

bool CVietComposer::SetInputMode(int type) {
  if (type != m_modeType) {
    m_modeType = type;
    m_mode.reset();
    if (type == kVni) m_mode = std::make_unique<VNIInputMode>();
    if (type == kTelex) m_mode = std::make_unique<TELEXInputMode>();
    Reset(false);
  }
  return m_mode != nullptr;
}

void CVietComposer::Reset(bool withMode) {
  if (withMode && m_mode) m_mode->Reset();
  m_lastCharacter = m_characterBefore = 0;
  m_state = kIdle;
}

void CVietComposer::OnKeyDown(int virtualKey) {
  if (virtualKey == kKeyCtrl) m_isCtrlDown = true;
  if (virtualKey == kKeyAlt) m_isAltDown = true;
}

void CVietComposer::OnKeyUp(int virtualKey) {
  if (virtualKey != kKeyCtrl && virtualKey != kKeyAlt) return;
  if (m_isCtrlDown && m_isAltDown) m_isEnabled = !m_isEnabled;
  (virtualKey == kKeyCtrl ? m_isCtrlDown : m_isAltDown) = false;
}

bool CVietComposer::IsComposeKey(int key) {
  if (!m_mode) return false;
  if (m_state == kComposing) {
    if (m_mode->IsMarkKey(key, m_baseKey)) return true;
    Reset(true);
  }
  if (viet::GetPlainEntry(key) < 0) return false;
  m_state = kLetterTyped;
  return true;
}

int CVietComposer::ProcessKey(int key, std::uint16_t& character, bool& isFirst) {
  isFirst = m_state == kLetterTyped;
  int entry = -1;
  if (isFirst) {
    m_baseKey = key;
    entry = viet::GetPlainEntry(key);
  } else if (m_state == kComposing) {
    entry = m_mode->Compose(key, m_baseKey, m_entry);
  }
  if (entry < 0 || entry == CInputMode::kUndo) {
    character = entry == CInputMode::kUndo ? m_characterBefore : m_lastCharacter;
    return m_state = kIdle;
  }
  m_entry = entry;
  m_characterBefore = m_lastCharacter;
  m_lastCharacter = character = viet::GetCharacter(entry, m_baseKey <= 96);
  return m_state = kComposing;
}

void CVietComposer::TypeKey(int key) {
  if (!m_isEnabled || !IsComposeKey(key)) {
    m_target(key);
    return;
  }
  std::uint16_t character = 0;
  bool isFirst = false;
  if (ProcessKey(key, character, isFirst) == kIdle) {
    Replace(character);
    m_target(key);
  } else if (isFirst) {
    m_target(character);
  } else {
    Replace(character);
  }
}

void CVietComposer::Replace(int character) {
  m_target(kBackspace);
  if (m_hasExtraBackspace) m_target(kBackspace);
  m_target(character);
}
