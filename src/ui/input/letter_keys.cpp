#include <string_view>

#include "base/text.h"
#include "data/client_context.h"
#include "ui/input/keys.h"
#include "ui/window.h"
#include "ui/window_mgr.h"

std::optional<LetterKey> FindLetterKey(std::uint32_t keyData) {
  constexpr int kColumns = 9;
  constexpr struct {
    int scanCode, row;
    unsigned char keys[kColumns + 1];
  } kRows[] = {{0x2C, 0, "ZXCVBNM\xBC\xBE"}, {0x10, 1, "QWERTYUIO"}, {0x1E, 2, "ASDFGHJKL"}};
  for (const auto& row : kRows) {
    for (int column = 0; column < kColumns; ++column) {
      const std::uint32_t pressedOnce = static_cast<std::uint32_t>(row.scanCode + column) << 16 | 1;
      if (keyData == pressedOnce) return LetterKey{row.keys[column], column, row.row};
    }
  }
  return std::nullopt;
}

// Letters that are not typed use the shortcut bar. The key goes on to the edit line, which drops it.
bool UIWindowMgr::LetterKeyShortcut(int /*key*/, std::uint32_t keyData) {
  const CClientContext& context = CClientContext::GetInstance();
  UIWindow* bar = GetWindow(kWndShortCut);
  const auto letter = FindLetterKey(keyData);
  if (context.m_isLetterKeyMode && !context.m_isLetterKeySuspended && bar && letter) {
    bar->SendMsg(nullptr, UM_USESLOT, letter->column, letter->row);
  }
  return false;
}

bool UIWindowMgr::LetterCharShortcut(char character) {
  constexpr struct {
    std::uint32_t scanCode;
    std::string_view characters;
  } kRows[] = {{0x2C, "zxcvbnm,."}, {0x33, "<>"}, {0x10, "qwertyuio"}, {0x1E, "asdfghjkl"}};
  for (const auto& row : kRows) {
    const std::size_t column = row.characters.find(LowerAscii(character));
    if (column != std::string_view::npos) return LetterKeyShortcut(0, (row.scanCode + column) << 16 | 1);
  }
  return false;
}
