#include "ui/edits/candidate_wnd.h"

#include <gtest/gtest.h>

#include "app/app_window.h"
#include "app/client_info.h"
#include "render/dc/dc.h"

// The arrows tell whether there are more pages; what a page holds decides the window's size.
TEST(CandidateWnd, ShowsAPage) {
  constexpr std::uint32_t kUsable = 0x709FFF, kGrey = 0xD2D2D2;
  const std::vector<std::string> words = {"가", "가나다"};
  UICandidateWnd window;
  window.Create(292, 34);
  const auto show = [&](const CandidatePage& page) {
    window.SendMsg(nullptr, UM_IME_CANDIDATES, ToMsgArg(&words), ToMsgArg(&page));
    window.DrawChildren(false);
  };
  const auto getPixel = [&](int x) { return window.m_dc->GetBits()[18 * window.m_w + x] & 0xFFFFFF; };
  g_languageType = 0;
  show({0, 1, 3, 2});
  EXPECT_EQ(getPixel(12), kGrey);
  EXPECT_EQ(getPixel(window.m_w - 12), kUsable);
  EXPECT_EQ(window.m_w, window.GetTextWidth("1 가") + window.GetTextWidth("2 가나다") + 2 * 8 + 22);
  show({0, 3, 3, 2});
  EXPECT_EQ(getPixel(12), kUsable);
  EXPECT_EQ(getPixel(window.m_w - 12), kGrey);
  g_languageType = 2;
  show({1, 3, 3, 2});
  EXPECT_EQ(window.m_w, window.GetTextWidth("2 가나다") + 8 + 22);
  g_languageType = 0;
}
