#include "ui/lists/list_box.h"

#include <gtest/gtest.h>

#include <fstream>
#include <iterator>

#include "render/dc/dc.h"
#include "temp_folder.h"
#include "ui/controls/scroll_bar.h"
#include "ui/listener.h"
#include "ui/lists/list_box_ex.h"
#include "ui/lists/list_box_navi.h"

namespace {

using Heard = std::vector<Listener::Heard>;

// A row's text colour: of the first pixel that isn't the list's white.
std::uint32_t GetRowColor(UIListBox& list, int row) {
  const auto& bits = list.m_dc->GetBits();
  for (int i = row * list.m_lineHeight * list.m_w; i < (row + 1) * list.m_lineHeight * list.m_w; ++i) {
    if ((bits[i] & 0xFFFFFF) != 0xFFFFFF) return bits[i] & 0xFFFFFF;
  }
  return 0xFFFFFF;
}

std::string ReadAll(const char* path) {
  std::ifstream file(path, std::ios::binary);
  return {std::istreambuf_iterator<char>(file), {}};
}

}  // namespace

TEST(UIListBox, ScrollsWithinItsLines) {
  UIListBox list;
  list.Create(100, 100);
  for (int i = 0; i < 6; ++i) list.AddItem("line");
  EXPECT_FALSE(list.m_isVScroll);
  EXPECT_EQ(list.SendMsg(nullptr, UM_VSCROLL, 5), 0);
  list.OnWheel(-1);
  EXPECT_EQ(list.m_topLine, 0);
  for (int i = 6; i < 10; ++i) list.AddItem("line");
  EXPECT_EQ(list.m_vScrollBar->m_range, 4);

  const struct {
    int message, value, moved, curSel, topLine;
  } kSteps[] = {{UM_PAGEDOWN, 0, 4, 0, 4},  {UM_PAGEUP, 0, -4, 0, 0},    {UM_VSCROLL, 99, 4, 0, 4},
                {UM_VSCROLL, -3, -3, 0, 1}, {UM_ARROWUP, 0, 0, 0, 0},    {UM_ARROWUP, 0, 0, 0, 0},
                {UM_SETCURSEL, 5, 0, 5, 0}, {UM_ARROWDOWN, 0, 0, 6, 1},  {UM_SETCURSEL, 50, 0, 9, 2},
                {UM_ARROWDOWN, 0, 0, 9, 3}, {UM_SETCURSEL, -5, 0, 0, 2}, {UM_HSCROLL, 9, 0, 0, 2}};
  for (const auto& step : kSteps) {
    EXPECT_EQ(list.SendMsg(nullptr, step.message, step.value), step.moved) << &step - kSteps;
    EXPECT_EQ(list.m_curSel, step.curSel) << &step - kSteps;
    EXPECT_EQ(list.m_topLine, step.topLine) << &step - kSteps;
    EXPECT_EQ(list.m_vScrollBar->GetPos(), step.topLine) << &step - kSteps;
  }
  list.OnWheel(1);
  EXPECT_EQ(list.m_topLine, 0);
  list.OnWheel(-1);
  EXPECT_EQ(list.m_topLine, 3);

  list.Resize(100, 60);
  EXPECT_EQ(list.m_topLine, 0);
  EXPECT_EQ(list.m_vScrollBar->GetPos(), 0) << "the bar shows where the list stands";
  EXPECT_EQ(list.m_vScrollBar->m_range, 7);
  list.ClearItems();
  list.SendMsg(nullptr, UM_SETCURSEL, 0);
  EXPECT_EQ(list.m_curSel, -1);
}

TEST(UIListBox, ReportsChosenLines) {
  Listener window;
  auto* list = window.MakeChild<UIListBox>(0, 0, 100, 100);
  list->m_id = 7;
  for (int i = 0; i < 3; ++i) list->AddItem("line");
  list->OnLBtnDown(5, 20);
  EXPECT_TRUE(window.Take().empty());
  list->OnLBtnDblClk(5, 20);
  EXPECT_EQ(window.Take(), Heard({{UM_COMMAND, 7, 1}}));
  for (const auto& [x, y] : {Point{5, 50}, Point{5, -1}, Point{100, 5}}) {
    list->OnLBtnDown(x, y);
    list->OnLBtnDblClk(x, y);
    EXPECT_EQ(list->m_curSel, -1);
    EXPECT_TRUE(window.Take().empty());
  }

  auto* routes = window.MakeChild<UIListBoxNavi>(0, 0, 100, 100);
  routes->AddItem("line");
  routes->OnLBtnDown(5, 5);
  EXPECT_EQ(window.Take(), Heard({{UM_COMMAND, kNoControl, 0}})) << "a click is enough";
}

TEST(UIListBox, ColoursLines) {
  UIListBox plain;
  UIListBoxEx own;
  UIListBoxNavi routes;
  for (UIListBox* list : std::initializer_list<UIListBox*>{&plain, &own, &routes}) {
    list->Create(100, 100);
    for (const char* line : {"one", "^FF0000two", "three", "four"}) list->AddItem(line);
    list->m_curSel = -1;
  }
  own.m_lineColors[3] = Rgb(0, 0, 255);
  routes.SetFlagBase(3);
  routes.SetLineFlag(-1, 1);
  routes.SetLineFlag(1, 1);  // there is no such line

  const struct {
    UIListBox& list;
    std::uint32_t colors[4];
  } kCases[] = {{plain, {0, 0xFF0000, 0xFF0000, 0xFF0000}},
                {own, {0, 0xFF0000, 0, 0x0000FF}},
                {routes, {0, 0xFF0000, 0xD2D2D2, 0}}};
  for (const auto& test : kCases) {
    test.list.OnDraw();
    for (int row = 0; row < 4; ++row) {
      EXPECT_EQ(GetRowColor(test.list, row), test.colors[row]) << &test - kCases << ", row " << row;
    }
  }
  routes.ClearItems();
  EXPECT_EQ(routes.GetFlagBase(), -1);
}

TEST(UIListBox, SavesItsLines) {
  const TempFolder folder;
  UIListBox list;
  list.Create(100, 100);
  for (const char* line : {"ab", "c"}) list.AddItem(line);
  EXPECT_EQ(list.GetAllText(), "abc");
  ASSERT_TRUE(list.SaveToFile("plain.txt"));
  EXPECT_EQ(ReadAll("plain.txt"), "ab\r\nc\r\n");
  ASSERT_TRUE(list.SaveToFileWithDigest("digest.txt"));
  EXPECT_EQ(ReadAll("digest.txt"), "ab\r\nc\r\nKey value:2GKQBT17U06QM0MSB4VG0PKSURB0");

  std::filesystem::create_directory("taken.txt");
  EXPECT_FALSE(list.SaveToFile("taken.txt"));
  EXPECT_FALSE(list.SaveToFileWithDigest("taken.txt"));
}
