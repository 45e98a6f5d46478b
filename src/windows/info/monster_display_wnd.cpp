#include <climits>
#include <string>

#include "render/dc.h"
#include "res/act_res.h"
#include "res/spr_res.h"
#include "ui/frame_window.h"
#include "ui/window_mgr.h"
#include "windows/info/windows.h"

namespace {

// Shows whom a quest's text speaks of.
class UIMonsterDisplayWnd : public UIFrameWnd {
  static constexpr Rect kStage{12, kTitleBarHeight, 12 + 75, kTitleBarHeight + 125};

  void OnCreate(int /*cx*/, int /*cy*/) override { MakeCloseButton(); }

  void OnDraw() override {
    DrawTitleBar(true, {});
    DrawBody(kTitleBarHeight);
    if (m_spriteName.empty()) return;
    const auto* actions = CResourceCache::GetInstance().Get<CActRes>("npc\\" + m_spriteName + ".act");
    const auto* sprite = CResourceCache::GetInstance().Get<CSprRes>("npc\\" + m_spriteName + ".spr");
    if (!actions || !sprite) return;

    // The layers that reach furthest left and up stand in the middle.
    const CActMotion& motion = actions->GetMotion(0, 0);
    Point reach{INT_MIN, INT_MIN}, origin;
    for (const CActLayer& layer : motion.layers) {
      const SprImage* image = sprite->GetImage(layer.imageType, layer.image);
      if (!image) continue;
      if (-layer.x > reach.x) reach.x = -layer.x, origin.x = reach.x + (kStage.Width() - image->width) / 2;
      if (-layer.y > reach.y) reach.y = -layer.y, origin.y = reach.y + (kStage.Height() - image->height) / 2;
    }
    m_dc->DrawActTextured(kStage, *sprite, motion, origin.x, origin.y, 1);
  }

  MsgArg OnMessage(const Message& message) override {
    if (message.id != UM_SHOWLINK) return UIFrameWnd::OnMessage(message);
    m_spriteName = TextFromMsgArg(message.a);
    Invalidate();
    UIWindowMgr::GetInstance().BringToFront(this);
    return 0;
  }

  std::string m_spriteName;
};

}  // namespace

void AddMonsterDisplayWnd() {
  AddWindowSpec({.id = kWndMonsterDisplay, .make = New<UIMonsterDisplayWnd>, .size = {100, 150}});
}
