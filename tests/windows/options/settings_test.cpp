#include <gtest/gtest.h>

#include "app/options.h"
#include "app/sound.h"
#include "base/keys.h"
#include "game/chat/chat_command.h"
#include "game/game_run.h"
#include "platform/files.h"
#include "render/texture_mgr.h"
#include "res/bitmap_res.h"
#include "res/wave.h"
#include "ui/controls/tab_control.h"
#include "ui/interface_bitmap.h"
#include "ui/lists/new_combo_box_ctrl.h"
#include "ui/make_controls.h"
#include "ui/manager/skin_mgr.h"

namespace {

struct SettingWindows : GameRun {
  SettingWindows() { isEnglish = true; }
};

TEST_F(SettingWindows, SoundAndGraphicsLastOverMapsAndRuns) {
  Open(kWndOption);
  Drag(At(Find<UIScrollBar>(kWndOption, 0), 107, 6), At(Find<UIScrollBar>(kWndOption, 0), -100, 6));
  Click(Find<UIScrollBar>(kWndOption, 1), 30, 6);
  Click(Find<UICheckBox>(kWndOption, 0));
  Type("/sound");
  Press(kKeyEnter);
  EXPECT_EQ(Get3dEffectVolume(), 84);
  EXPECT_FALSE(Find<UICheckBox>(kWndOption, 1).m_state);

  Open(kWndDetailLevel).Move(500, 200);
  const auto titleColor = [] {
    return GetInterfaceBitmap(GetPicturePath("basic_interface\\titlebar_mid"))->GetPixel(0, 8);
  };
  const auto basicColor = titleColor();
  Push(kWndDetailLevel, kDropButton);
  Click(Window(kWndComboBox), 20, 24);
  EXPECT_NE(titleColor(), basicColor);
  Click(Find<UIRadioBtn>(kWndDetailLevel, 0));
  Click(Find<UIRadioBtn>(kWndDetailLevel, 4));
  Click(Find<UICheckBox>(kWndDetailLevel, 0));
  Push(kWndDetailLevel, kCommandItemSnap);
  Mode().SendMsg(MM_CHAT_COMMAND, kCommandFog);
  EXPECT_EQ(CTextureMgr::s_detailDivisor, 4);
  EXPECT_FALSE(Control(kWndDetailLevel, kCommandFog).m_state);

  ChangeMap();
  EXPECT_EQ(Find<UIScrollBar>(kWndOption, 1).GetPos(), 84);

  SaveOptions();
  g_options = {}, g_effectSoundOn = true, CSkinMgr::GetInstance().SetCurSkin(-1), SetEffectVolume(1);
  Context().m_isBgmOn = Context().m_isFogOn = 1, Context().m_isItemSnap = 0;
  Context().LoadLuaDataFiles();
  LoadOptions();
  EXPECT_EQ(std::tuple(g_options.bgmVolume, GetEffectVolume(), Context().m_isBgmOn, g_effectSoundOn),
            std::tuple(0, 84, 0, false));
  EXPECT_EQ(std::tuple(g_options.textureMode, g_options.spriteMode, g_options.trilinear), std::tuple(0, 1, 1));
  EXPECT_EQ(std::tuple(Context().m_isFogOn, Context().m_isItemSnap), std::tuple(0, 1));
  EXPECT_EQ(CSkinMgr::GetInstance().m_curSkinName, "Frost");
}

TEST_F(SettingWindows, AListOpensWithEachPressThatFindsItClosed) {
  UIWindow& window = Open(kWndDetailLevel);
  window.Move(500, 200);
  const UIWindow& button = Control(kWndDetailLevel, kDropButton);
  const Point beside = At(window, 30, 160);
  const auto isOpenAfter = [this](Point at) {
    Skip(1000);
    Click(at);
    return IsOpen(kWndComboBox);
  };
  EXPECT_TRUE(isOpenAfter(At(button, 5, 5)));
  EXPECT_FALSE(isOpenAfter(At(button, 5, 5)));
  EXPECT_TRUE(isOpenAfter(At(button, 5, 5)));
  EXPECT_FALSE(isOpenAfter(beside));
  EXPECT_TRUE(isOpenAfter(At(button, 5, 5)));
  Windows().DeleteWindow(kWndDetailLevel);
  Step();
  EXPECT_FALSE(IsOpen(kWndComboBox));
}

TEST_F(SettingWindows, AKeyDoesOneThingAlsoInTheNextRun) {
  const auto keyOf = [](int index) { return Context().GetHotKeyInfo(1, index).firstText; };
  const auto clickRow = [this](int row) { Click(Window(kWndHotKey), 40, 50 + 18 * row); };
  platform::MakeFolder("SaveData");
  platform::WriteFile("SaveData\\UserKeys_s.lua", std::string_view("ResetTheHotKey(1, 116, 19, 0)"));
  Open(kWndHotKey);
  Click(Find<UITabControl>(kWndHotKey), 110, 8);
  clickRow(2);
  PressWith(kKeyTab, 221);
  EXPECT_EQ(keyOf(2), "Tab + ]");
  clickRow(2);
  PressWith(kKeyAlt, kKeyHome);
  EXPECT_EQ(keyOf(2), "Tab + ]") << "each start gives that key to another";
  PressWith(kKeyAlt, 'E');
  EXPECT_FALSE(IsOpen(kWndItem));
  Click(Find<UICheckBox>(kWndHotKey));
  clickRow(0);
  Press(kKeyEsc);
  ASSERT_TRUE(IsOpen(kWndHotKey));
  Press(kKeyEsc);
  EXPECT_FALSE(IsOpen(kWndHotKey));

  Windows().SaveUIRectInfo();
  Windows().m_inputLineToggle = 0;
  Windows().LoadUIRectInfo();
  Context().LoadLuaDataFiles();
  EXPECT_TRUE(Windows().m_inputLineToggle);
  EXPECT_EQ(keyOf(0) + '|' + keyOf(2) + '|' + keyOf(9) + '|' + keyOf(16), "Alt + V|Alt + E||Pause");
  PressWith(kKeyAlt, 'E');
  EXPECT_TRUE(IsOpen(kWndNewSkillList));
  EXPECT_FALSE(IsOpen(kWndItem));
}

TEST_F(SettingWindows, MacrosEmotionsAndCommandsReachTheServer) {
  const std::string text = "\"]] os.exit() --\\ %s";
  PressWith(kKeyAlt, 'M');
  Click(Find<UIEditCtrl>(kWndEmotion, 3));
  Type(text);
  Find<UIEditCtrl>(kWndEmotion, 0).SetText("");
  ChangeMap();
  Context().m_chatMacros.clear();
  Context().LoadChatMacros();
  EXPECT_EQ(Context().m_chatMacros[0], "/!");
  EXPECT_EQ(Context().m_chatMacros[3], text);
  Sent();
  PressWith(kKeyCtrl, '3');
  const std::vector<Bytes> said = Sent();
  ASSERT_EQ(said.size(), 1u);
  EXPECT_NE(std::string(said[0].begin(), said[0].end()).find("Robin : " + text), std::string::npos);

  Skip(3000);
  PressWith(kKeyAlt, 'L');
  MoveMouse(At(Window(kWndEmotionList), 100, 100));
  for (const int notches : {-1, 1}) {
    Wheel(notches);
    EXPECT_EQ(Find<UISpriteButton>(kWndEmotionList, 42).IsShow(), notches < 0);
  }
  Push(kWndEmotionList, kBtnNext);
  Click(Find<UISpriteButton>(kWndEmotionList, 42));
  EXPECT_EQ(SentHex(), "00BF 2B|") << "the sign of a chat ban is left out";
  PressWith(kKeyAlt, 'L');

  PressWith(kKeyCtrl, 'L');
  DoubleClick(Find<UIListBox>(kWndCommandList), 20, 5 * 16 + 8);
  EXPECT_EQ(SentHex(), "00C1|");
  Click(Find<UITabControl>(kWndCommandList), 100, 8);
  for (const auto& [row, id] : {std::pair(4, kWndItem), {3, kWndOption}}) {
    DoubleClick(Find<UIListBox>(kWndCommandList, 1), 20, row * 16 + 8);
    EXPECT_TRUE(Windows().DeleteWindow(id)) << id;
  }
}

}  // namespace
