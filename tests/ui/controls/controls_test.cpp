#include <gtest/gtest.h>

#include <cstdlib>

#include "app/client_info.h"
#include "app/language/language.h"
#include "base/clock.h"
#include "platform/files.h"
#include "render/dc/dc.h"
#include "res/bitmap_res.h"
#include "res/register_types.h"
#include "sample/formats/picture_file.h"
#include "source_dir.h"
#include "spare/controls/combo_box_def_wnd.h"
#include "temp_folder.h"
#include "ui/buttons/check_box.h"
#include "ui/controls/bar_graph.h"
#include "ui/controls/scroll_bar.h"
#include "ui/controls/static_text.h"
#include "ui/controls/tab_control.h"
#include "ui/edits/edit_ctrl3.h"
#include "ui/frame_window.h"
#include "ui/lists/list_box_ex.h"
#include "ui/make_controls.h"
#include "ui/plain_pictures.h"
#include "ui/text/chat_his_box2.h"
#include "ui/text/text_viewer.h"
#include "ui/window_mgr.h"

namespace {

// One control of each kind, most of them twice: as they stand and in use.
class Form : public UIFrameWnd {
 public:
  void OnCreate(int /*cx*/, int /*cy*/) override {
    MakeCloseButton("");
    AddButtons();
    AddEdits();
    AddLists();
    AddGauges();
  }
  void OnDraw() override { DrawBody(DrawTitleBar(false, "한 창에 모두")); }

  UIEditCtrl* m_edit = nullptr;

 private:
  void AddButtons() {
    for (int state = 0; state < 3; ++state) {
      MakeButton(*this, "btn_ok", kBtnOk, 10 + 50 * state, 26)->m_state = state;
      auto* button = MakeChild<UIColorButton>(10 + 50 * state, 50, 42, 18);
      button->SetText("취소");
      button->m_state = state;
    }
    for (int state = 0; state < 2; ++state) {
      auto* box = MakeChild<UICheckBox>(10 + 70 * state, 74, 66, 14);
      box->SetBitmapAndText("유저인터페이스\\box_on.bmp", "유저인터페이스\\box_off.bmp", "알림");
      box->m_state = state;
      auto* choice = MakeChild<UIRadioBtn>(10 + 70 * state, 92, 66, 14);
      choice->SetText("모두");
      choice->m_state = state;
    }
    MakeChild<UIStaticText>(10, 110, 60, 14)->SetTextWithEllipsis("이름이 길면 잘린다");
    MakeChild<UIStaticText>(80, 110, 70, 14)->SetText("테두리", 1);
  }

  void AddEdits() {
    MakeChild<UIEditCtrl>(170, 26, 120, 17)->SetText("홍길동");
    auto* password = MakeChild<UIEditCtrl>(170, 48, 120, 17);
    password->m_maskChar = '*', password->m_noFrame = 0;
    password->SetText("secret");
    m_edit = MakeChild<UIEditCtrl>(170, 70, 120, 17);
    m_edit->SetText("가운데 글자를 고른다");
    auto* letter = MakeChild<UIEditCtrl3>(170, 92, 120, 58);
    letter->m_maxLength = 1000;
    letter->SetText("안녕하세요.\r\n\r\n이 줄은 길어서 다음 줄로 넘어가고, 그 다음 줄로도 넘어갑니다.\r\n끝");
  }

  void AddLists() {
    auto* list = new UIListBoxEx;
    list->Create(10, 130, 150, 68, false);
    for (const char* line : {"첫째 줄", "둘째 줄", "셋째 줄은 상자보다 훨씬 더 길다", "넷째 줄", "다섯째 줄", "끝"}) {
      list->AddItem(line, list->GetCount() % 2 ? Rgb(0, 0, 200) : ColorRef(0));
    }
    list->m_curSel = 1;
    AddChild(list);

    auto* chat = new UIChatHisBox2;
    chat->Create(170, 156, 120, 60, false);
    for (int i = 0; i < 9; ++i) chat->AddText("길동 : 안녕하세요, 여러분", Rgb(0, 100, 0));
    AddChild(chat);

    auto* text = new UITextViewer;
    text->Create(10, 204, 150, 50, false);
    text->AddText("^ff0000붉은 글자^000000와 검은 글자가 함께 있는 글", 24);
    AddChild(text);

    auto* tabs = new UITabControl;
    tabs->Create(UITabControl::kTop, 18, 12, false, false, false, {}, Rgb(220, 215, 200), Rgb(138, 130, 112));
    for (const char* name : {"전체", "길드", "파티"}) tabs->AddTab(name);
    tabs->Move(170, 222);
    AddChild(tabs);

    auto* choice = MakeChild<UIComboBoxDefWnd>(170, 248, 120, 20);
    for (const char* line : {"서버 1", "서버 2"}) choice->AddItem(line);
    choice->SelectItem(1);
  }

  void AddGauges() {
    MakeChild<UIBarGraph>(10, 260, 80, 9)->SetPercent(60);
    MakeChild<UIBarGraph>(10, 273, 80, 9)->SetPercent(20);
    auto* bar = MakeChild<UIBarGraph2>(100, 260, 60, 18);
    bar->SetPercent(50);
  }
};

art::Canvas ToCanvas(const UIWindow& window) {
  art::Canvas canvas(window.m_w, window.m_h);
  for (int i = 0; i < window.m_w * window.m_h; ++i) {
    canvas.Set(i % window.m_w, i / window.m_w, window.m_dc->GetBits()[i] | 0xFF000000);
  }
  return canvas;
}

bool IsNear(std::uint32_t a, std::uint32_t b) {
  constexpr int kTolerance = 24;
  const Argb first(a), second(b);
  return std::abs(first.R() - second.R()) <= kTolerance && std::abs(first.G() - second.G()) <= kTolerance &&
         std::abs(first.B() - second.B()) <= kTolerance;
}

}  // namespace

// Held against a picture that was looked at. Other versions of the fonts may shift a few pixels.
TEST(Controls, LookAsTheyShould) {
  const std::string reference = SourceDir() + "/tests/data/controls.bmp";
  const TempFolder folder;
  RegisterResourceTypes();
  WritePlainPictures();
  g_serviceType = kServiceKorea;
  SetupLanguage();
  FreezeClock(1'000'000);  // the caret is lit

  Form form;
  form.Create(300, 290);
  UIWindowMgr::GetInstance().SetFocusEdit(form.m_edit);
  GetLanguage()->SetSelection(7, 11);
  form.DrawChildren(false);
  const art::Canvas drawn = ToCanvas(form);
  UIWindowMgr::GetInstance().SetFocusEdit(nullptr);
  ResumeClock();

  CBitmapRes expected;
  if (const auto file = platform::ReadFile(reference)) expected.Decode(reference, *file);
  int different = 0;
  if (expected.m_width == drawn.Width() && expected.m_height == drawn.Height()) {
    for (std::size_t i = 0; i < expected.m_pixels.size(); ++i) {
      different += !IsNear(expected.m_pixels[i], drawn.Pixels()[i]);
    }
  } else {
    different = drawn.Width() * drawn.Height();
  }
  constexpr int kAllowed = 200;
  if (different <= kAllowed) return;
  const std::string kept = testing::TempDir() + "controls.bmp";
  platform::WriteFile(kept, WriteBmp(drawn, 8));
  FAIL() << different << " pixels differ. If " << kept << " is as it should be, it is the new " << reference;
}
