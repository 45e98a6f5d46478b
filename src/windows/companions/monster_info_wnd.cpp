#include <algorithm>
#include <array>
#include <cstdint>
#include <string>

#include "app/messages.h"
#include "net/packet.h"
#include "res/act_res.h"
#include "res/spr_res.h"
#include "ui/frame_window.h"
#include "ui/make_controls.h"
#include "ui/manager/skin_mgr.h"
#include "ui/window_spec.h"
#include "windows/companions/sheet.h"
#include "windows/companions/windows.h"

namespace {

// What a skill finds out about a monster.
class UIMonsterInfoWnd : public UIFrameWnd {
  static constexpr int kDefence = 270, kTitle = 406, kHp = 409, kSize = 410, kRace = 411, kMagicDefence = 412,
                       kElement = 413, kFirstElement = 414, kFirstSize = 443;  // texts
  static constexpr const char* kRaces[] = {"Unknown", "Undead", "Animal", "Plant", "Insect",
                                           "Marine",  "Devil",  "Human",  "Angel", "Dragon"};
  static constexpr Rect kStage{2, 19, 2 + 116, 19 + 152};

  void OnCreate(int cx, int cy) override {
    MakeButton(*this, "btn_ok", kBtnOk, cx - 46, cy - 24);
    m_enterId = kBtnOk;
  }

  void OnDraw() override {
    const Packet sheet(m_sheet);
    const int size = sheet.I16(6), race = sheet.I16(14), element = sheet.I16(18) % 20;
    ClearDC(CSkinMgr::GetInstance().GetColorChip(2, 2));
    DrawBody(DrawTitleBar(false, {}));
    DrawButtonBar(2);
    TextOut(17, 3, GetMsgString(kTitle), 0, 0, 12, Rgb(255, 255, 255));
    TextOut(16, 2, GetMsgString(kTitle));
    DrawValue(120, 30, kTextName, "Monster");
    DrawValue(120, 50, kTextLevel, std::to_string(sheet.I16(4)));
    DrawValue(120, 70, kHp, std::to_string(sheet.I32(8)));
    DrawValue(120, 90, kDefence, std::to_string(sheet.I16(12)));
    DrawValue(260, 30, kSize, size >= 0 && size < 3 ? GetMsgString(kFirstSize + size) : "");
    DrawValue(260, 50, kRace, race >= 0 && race < std::ssize(kRaces) ? kRaces[race] : "");
    DrawValue(260, 70, kMagicDefence, std::to_string(sheet.I16(16)));
    DrawValue(260, 90, kElement, element >= 0 && element < 10 ? GetMsgString(kFirstElement + element) : "");
    for (int i = 0; i < 9; ++i) {
      const std::string text = FormatToString("%s:%d", GetMsgString(kFirstElement + 1 + i), int{sheet.U8(20 + i)});
      DrawElementBox(120 + 80 * (i / 3), 110 + 18 * (i % 3), text);
    }
    DrawMonster(*this, sheet.U16(2), kStage, PlaceOnStage);
  }

  // A label that is longer than its column pushes its value on.
  void DrawValue(int x, int y, int label, const std::string& value) {
    TextOut(x, y, GetMsgString(label));
    TextOut(x + std::max(40, GetTextWidth(GetMsgString(label)) + 4), y, value);
  }

  void DrawElementBox(int x, int y, const std::string& text) {
    const CSkinMgr& skin = CSkinMgr::GetInstance();
    const ColorRef ink = skin.GetColorChip(22, 2);
    DrawBox(x, y, 70, 16, ink);
    DrawBox(x + 1, y + 1, 68, 14, skin.GetColorChip(2, 2));
    TextOut(x + (70 - GetTextWidth(text)) / 2, y + 2, text, 0, 0, 12, ink);
  }

  // The layers that reach furthest left and up stand in the middle.
  static Point PlaceOnStage(const CSprRes& sprite, const CActMotion& motion) {
    Point reach, feet;
    for (const CActLayer& layer : motion.layers) {
      const SprImage& image = *sprite.GetImage(layer.imageType, layer.image);
      if (-layer.x > reach.x) {
        reach.x = -layer.x;
        feet.x = reach.x + (kStage.Width() - image.width) / 2;
      }
      if (-layer.y > reach.y) {
        reach.y = -layer.y;
        feet.y = reach.y + (kStage.Height() - image.height) / 2;
      }
    }
    return feet;
  }

  MsgArg OnMessage(const Message& message) override {
    if (message.id != UM_SHOWMONSTER) return UIFrameWnd::OnMessage(message);
    if (message.a)
      std::ranges::copy(FromMsgArg<const Packet>(message.a)->Slice(0, m_sheet.size()).Data(), m_sheet.begin());
    Invalidate();
    return 0;
  }

  void OnCommand(const Command& command) override {
    if (command.id == kBtnOk) Close();
  }

  std::array<std::uint8_t, 29> m_sheet{};  // the packet
};

}  // namespace

void AddMonsterInfoWnd() {
  AddWindowSpec({.id = kWndMonsterInfo,
                 .make = New<UIMonsterInfoWnd>,
                 .size = {400, 200},
                 .flags = WindowSpec::kAlwaysNew | WindowSpec::kClosesItself});
}
