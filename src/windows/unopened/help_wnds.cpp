// Pages that explain another window.
#include <initializer_list>
#include <string_view>

#include "app/home_text.h"
#include "ui/frame_window.h"
#include "ui/make_controls.h"
#include "ui/text/text_viewer.h"
#include "ui/window_spec.h"
#include "windows/unopened/windows.h"

namespace {

class UIHelpPageWnd : public UIFrameWnd {
 protected:
  void MakePage(std::string_view title, std::initializer_list<std::string_view> paragraphs) {
    constexpr int kLineLength = 44;
    m_title = title;
    MakeCloseButton();
    MakeButton(*this, "btn_close", kBtnClose, m_w - 46, m_h - 24);
    UITextViewer* viewer = MakeTextViewer(*this, 10, 22, m_w - 11, m_h - 54);
    for (const std::string_view paragraph : paragraphs) viewer->AddText(paragraph, kLineLength);
  }

 private:
  void OnDraw() override {
    DrawBody(DrawTitleBar(true, m_title));
    DrawButtonBar();
  }

  std::string_view m_title;
};

class UIPartyBookingHelpWnd : public UIHelpPageWnd {
  void OnCreate(int /*cx*/, int /*cy*/) override {
    MakePage(HomeText("파티 모집 도움말", "About Party Adverts"),
             {HomeText("1. 찾는 직업을 여섯 개까지 골라 광고를 냅니다.",
                       "1. Tick up to six jobs that you are looking for, and put up your advert."),
              HomeText("2. 광고는 내릴 때까지 남아 있습니다.", "2. It stays until you withdraw it."),
              HomeText("3. 목록에서 검색을 누르면 다른 광고가 나옵니다.",
                       "3. Search in the list to see the adverts of others."),
              HomeText("4. 광고를 두 번 누르면 귓속말을 합니다.", "4. A double click on one whispers to its owner.")});
  }
};

class UINavigationHelpWnd : public UIHelpPageWnd {
  void OnCreate(int /*cx*/, int /*cy*/) override {
    MakePage(
        HomeText("길 안내 도움말", "About the Route Guide"),
        {HomeText("1. 맵, NPC, 몬스터의 이름을 넣고 검색을 누릅니다.",
                  "1. Type the name of a map, a person or a monster, and press Find."),
         HomeText("2. 목록에서 갈 곳을 고르고 안내를 누릅니다.", "2. Choose your goal in the list and press Guide."),
         HomeText("3. 땅 위의 표시를 따라갑니다.", "3. Follow the marks on the ground."),
         HomeText("4. 아래의 세 칸은 길에 쓸 이동 수단을 정합니다.",
                  "4. The three boxes below the list tell which ways of travel a route may take.")});
  }
};

}  // namespace

void AddHelpWnds() {
  AddWindowSpec({.id = kWndPartyBookingHelp,
                 .make = New<UIPartyBookingHelpWnd>,
                 .size = {310, 200},
                 .place = PlaceCentre,
                 .flags = WindowSpec::kRefuseIfOpen});
  AddWindowSpec({.id = kWndNavigationHelp,
                 .make = New<UINavigationHelpWnd>,
                 .size = {310, 200},
                 .place = PlaceAt(100, 100),
                 .flags = WindowSpec::kRefuseIfOpen});
}
