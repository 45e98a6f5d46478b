#include <array>
#include <map>

#include "app/home_text.h"
#include "app/modes/mode_messages.h"
#include "app/options.h"
#include "data/client_context.h"
#include "game/chat/chat_command.h"
#include "platform/file_name.h"
#include "render/d3d_device.h"
#include "render/texture_mgr.h"
#include "ui/ask_mode.h"
#include "ui/frame_window.h"
#include "ui/lists/new_combo_box_ctrl.h"
#include "ui/make_controls.h"
#include "ui/manager/skin_mgr.h"
#include "ui/window_mgr.h"
#include "windows/options/windows.h"

namespace {

// The skin, how fine the picture is, and a few switches that chat commands also turn.
class UIDetailLevelWnd : public UIFrameWnd {
  static constexpr int kBtnTrilinear = 1000, kValuesX = 72, kSkinY = 23, kTexturesY = 51, kFiguresY = 70, kBoxesY = 112;
  // A box has its command for an id.
  static constexpr struct {
    ChatCommand command;
    int CClientContext::*isOn;
    std::string_view korean, english;
  } kSwitches[] = {
      {kCommandFog, &CClientContext::m_isFogOn, "안개", "Fog"},
      {kCommandNoCtrl, &CClientContext::m_isNoCtrl, "Ctrl 없이 연속 공격", "Attack without Ctrl"},
      {kCommandSnap, &CClientContext::m_monsterSnapOn_NoSkill, "공격 커서 붙이기", "Snap to monsters"},
      {kCommandSkillSnap, &CClientContext::m_monsterSnapOn_Skill, "스킬 커서 붙이기", "Snap for skills"},
      {kCommandItemSnap, &CClientContext::m_isItemSnap, "아이템 커서 붙이기", "Snap to items"},
  };
  using Levels = std::array<UIRadioBtn*, 3>;

  void OnCreate(int cx, int /*cy*/) override {
    MakeCloseButton();
    MakeSkinBox(cx - kValuesX - 10);
    m_textures = MakeLevels(kTexturesY, g_options.textureMode);
    m_figures = MakeLevels(kFiguresY, g_options.spriteMode);
    AddBox(HomeText("부드러운 텍스처", "Trilinear filter"), kBtnTrilinear);
    for (const auto& row : kSwitches) AddBox(HomeText(row.korean, row.english), row.command);
    ReadSwitches();
  }

  void AddBox(std::string_view text, int id) {
    constexpr int kRows = 3;
    const int place = static_cast<int>(m_boxes.size());
    m_boxes[id] = MakeCheckBox(*this, text, id, 8 + place / kRows * (m_w / 2 - 2), kBoxesY + place % kRows * 19);
  }

  void MakeSkinBox(int width) {
    CSkinMgr& skins = CSkinMgr::GetInstance();
    auto* box = MakeChild<UINewComboBoxCtrl>(kValuesX, kSkinY, width, 20);
    box->m_outlineR = box->m_outlineG = box->m_outlineB = 160;
    box->AddItem(HomeText("기본 스킨", "Basic skin"));
    for (int skin = 0; skin < skins.GetSkinCount(); ++skin) box->AddItem(ShowFileName(skins.GetSkinName(skin)));
    box->SelectItem(skins.m_curSkin + 1);
  }

  Levels MakeLevels(int y, int chosen) {
    constexpr int kWidth = 64;
    const std::string_view names[] = {HomeText("낮음", "Low"), HomeText("보통", "Medium"), HomeText("높음", "High")};
    Levels levels{};
    for (int i = 0; i < 3; ++i) levels[i] = MakeRadio(*this, names[i], kValuesX + i * kWidth, y, kWidth, i == chosen);
    return levels;
  }

  void ReadSwitches() {
    m_boxes[kBtnTrilinear]->SetState(g_options.trilinear != 0);
    for (const auto& row : kSwitches) m_boxes[row.command]->SetState(CClientContext::GetInstance().*row.isOn != 0);
    Invalidate();
  }

  void OnDraw() override {
    DrawBody(DrawTitleBar(true, HomeText("그래픽 설정", "Graphics")));
    TextOut(8, kSkinY + 3, HomeText("스킨", "Skin"));
    TextOut(8, kTexturesY, HomeText("텍스처", "Textures"));
    TextOut(8, kFiguresY, HomeText("캐릭터", "Figures"));
    TextOut(kValuesX, kFiguresY + 16, HomeText("다음에 실행할 때부터 바뀝니다.", "They change at the next start."), 0,
            0, 11, Rgb(120, 120, 120));
    DrawBox(8, kBoxesY - 7, m_w - 16, 1, CSkinMgr::GetInstance().GetColorChip(14, 6));
  }

  MsgArg OnMessage(const Message& message) override {
    if (message.id == UM_REFRESH) ReadSwitches();
    if (message.id == UM_COMBOBOX_SELECTED) ChooseSkin(static_cast<int>(message.a) - 1);
    return UIFrameWnd::OnMessage(message);
  }

  static void ChooseSkin(int skin) {
    CSkinMgr& skins = CSkinMgr::GetInstance();
    if (skin == skins.m_curSkin || skin >= skins.GetSkinCount()) return;
    skins.SetCurSkin(skin);
    UIWindowMgr::GetInstance().InvalidateAllWindows();
  }

  void OnCommand(const Command& command) override {
    if (command.id == kRadioButton) {
      ChooseLevel(command.sender);
    } else if (command.id == kBtnTrilinear) {
      g_options.trilinear = command.value != 0;
      CD3DDevice::GetInstance().UpdateMipmapFlags();
      CTextureMgr::GetInstance().ReloadAll();
    } else if (m_boxes.contains(command.id)) {
      AskMode(MM_CHAT_COMMAND, command.id);
      ReadSwitches();  // a server may forbid one
    } else {
      UIFrameWnd::OnCommand(command);
    }
  }

  void ChooseLevel(const UIWindow* radio) {
    constexpr int kDivisors[] = {4, 2, 1};
    if (const int level = ChooseRadio(m_figures, radio); level != -1) g_options.spriteMode = level;
    const int level = ChooseRadio(m_textures, radio);
    if (level == -1 || level == g_options.textureMode) return;
    g_options.textureMode = level;
    CTextureMgr::s_detailDivisor = kDivisors[level];
    CTextureMgr::GetInstance().ReloadAll();
  }

  Levels m_textures{}, m_figures{};
  std::map<int, UICheckBox*> m_boxes;  // by id
};

}  // namespace

void AddDetailLevelWnd() {
  // Who has closed it on a machine with little memory isn't asked again on every map.
  AddWindowSpec({.id = kWndDetailLevel,
                 .make = New<UIDetailLevelWnd>,
                 .size = {260, 175},
                 .info = kDetailLevelInfo,
                 .afterClose = [] { CClientContext::GetInstance().m_bAutoOpenDetailWindowIfLowMemory = 0; }});
}
