#include <string>

#include "app/client_info.h"
#include "app/language/language.h"
#include "data/client_context.h"
#include "ui/buttons/button.h"
#include "ui/frame_window.h"
#include "ui/text/text_viewer.h"
#include "ui/window_mgr.h"
#include "windows/info/windows.h"

namespace {

// What the scripts tell of a skill, in a box as high as the text.
class UISkillDescribeWnd : public UIFrameWnd {
  void OnCreate(int cx, int cy) override {
    m_textViewer = MakeTextViewer(*this, 3, 3, cx - 6, cy - 6);
    m_closeButton = MakeCloseButton("ESC");
  }

  void OnDraw() override {
    ClearDC(ToColorRef(kColorKey));
    DrawRoundBoxOutline(0, 0, m_w, m_h, Rgb(195, 195, 195));
    DrawRoundBoxOutline(2, 2, m_w - 4, m_h - 4, Rgb(255, 255, 255));
  }

  bool HasTransBox(TransBox& /*box*/) override { return true; }
  void DrawTransBox() override {}  // the text brings its own ground

  // The last value is set while the window only follows the mouse.
  MsgArg OnMessage(const Message& message) override {
    if (message.id != UM_SHOWSKILLINFO) return UIFrameWnd::OnMessage(message);
    if (message.d != 0) {
      m_closeButton->Move(-100, -100);
    } else {
      m_closeButton->Move(m_w - 14, 3);
    }
    Invalidate();
    if (message.a == m_skillId) return -1;
    m_skillId = static_cast<int>(message.a);
    Describe(message.b == 0 && message.c == 0 && message.d == 1);
    return 0;
  }

  void Describe(int isShort) {
    const CClientContext& context = CClientContext::GetInstance();
    CLuaHost* scripts = context.m_luaHost;
    std::string text;
    m_textViewer->ClearItems();
    if (scripts && scripts->CallFunc("GetSkillDescript", "ddd>s", context.m_job, m_skillId, isShort, &text)) {
      m_textViewer->AddText(GetLanguage()->GetCharsetTag(1) + text, 0, false, true);
    } else {
      m_textViewer->AddText("Unknown Skill", 33);
    }
    m_textViewer->Resize(m_textViewer->m_w, m_textViewer->m_lineHeight * m_textViewer->GetCount() + 4);
    Resize(m_w, m_textViewer->m_h + 6);
    UIWindowMgr::GetInstance().BringToFront(this);
  }

  int m_skillId = -1;
  UITextViewer* m_textViewer = nullptr;
  UIBitmapButton* m_closeButton = nullptr;
};

}  // namespace

void AddSkillDescribeWnd() {
  AddWindowSpec({.id = kWndSkillDescribe,
                 .make = New<UISkillDescribeWnd>,
                 .place = PlaceScaled(185, 300, -120),
                 .afterClose = [] { UIWindowMgr::GetInstance().m_skillDescShow = 0; }});
}
