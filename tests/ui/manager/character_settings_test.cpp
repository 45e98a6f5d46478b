#include <gtest/gtest.h>

#include "data/client_context.h"
#include "ui/window_mgr.h"

namespace {

class CharacterSettings : public testing::Test {
 protected:
  void Choose(const char* server, int character) {
    m_context.m_serverName = server;
    m_context.m_selectedSlot = character;
    m_windows.LoadShortcutItems();
  }

  UIWindowMgr& m_windows = UIWindowMgr::GetInstance();
  CClientContext& m_context = CClientContext::GetInstance();
};

}  // namespace

TEST_F(CharacterSettings, ShortcutsBelongToTheirCharacter) {
  Choose("Moss", 0);
  m_context.SetShortcutName("Apple", 0);
  m_context.m_shortcutPage = 3;
  m_context.SetShortcutNameAndLevel("#Frost Arrow", 4, 35);
  m_windows.SaveShortcutItems();

  for (const auto& [server, character] : {std::pair{"Moss", 1}, std::pair{"Fern", 0}}) {
    Choose(server, character);
    for (int slot = 0; slot < CClientContext::kShortcutSlots; ++slot) {
      EXPECT_EQ(m_context.GetShortcutName(slot), "nothing") << server << character << ", slot " << slot;
      EXPECT_EQ(m_context.GetShortcutUseLevel(slot), 0);
    }
  }
  Choose("Moss", 0);
  EXPECT_EQ(m_context.GetShortcutName(0), "Apple");
  EXPECT_EQ(m_context.GetShortcutName(35), "#Frost Arrow");
  EXPECT_EQ(m_context.GetShortcutUseLevel(35), 4);
  EXPECT_EQ(m_context.m_shortcutPage, 0);
}

TEST_F(CharacterSettings, TestServersShareTheirs) {
  Choose("룸벡 1", 0);
  m_context.SetShortcutName("Apple", 2);
  m_windows.SaveShortcutItems();
  Choose("Moss", 0);
  Choose("새 룸벡", 0);
  EXPECT_EQ(m_context.GetShortcutName(2), "Apple");
}
