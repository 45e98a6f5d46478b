#include "ui/text/text_viewer.h"

#include <gtest/gtest.h>

#include "data/client_context.h"
#include "res/register_types.h"
#include "ui/buttons/text_button.h"
#include "ui/text/link_tags.h"
#include "ui/text/rich_string.h"
#include "ui/text/text_view_ex.h"

namespace {

using Texts = std::vector<std::string>;

class TextViewer : public testing::Test {
 protected:
  TextViewer() { RegisterResourceTypes(); }
};

void Add(UITextViewer& viewer, const char* text, int length = 0, int option = 0, int isWide = 0) {
  viewer.SendMsg(nullptr, UM_ADDTEXT, ToMsgArg(text), length, option, isWide);
}

}  // namespace

TEST_F(TextViewer, BreaksTextsIntoLines) {
  const std::string letters(80, 'x');
  const struct {
    std::string text;
    int length, option;
    Texts lines;
  } kCases[] = {{letters, 0, 0, {letters.substr(0, 35), letters.substr(0, 35), letters.substr(0, 10)}},
                {"one two", 4, 0, {"one ", "two"}},
                {"^FF0000one two", 4, 0, {"^FF0000one ", "two"}},
                {"one\r\ntwo", 30, 1, {"one", "two"}},
                {"this is outlined and so it is wrapped by itself",
                 138,
                 0,
                 {"this is outlined and so it is wrapped ", "by itself"}}};
  for (const auto& test : kCases) {
    UITextViewer viewer;
    viewer.Create(0, 0, 200, 90, false);
    Add(viewer, test.text.c_str(), test.length, test.option);
    EXPECT_EQ(viewer.m_items, test.lines);
    EXPECT_EQ(viewer.m_outlineMode, test.length == 138);
  }
  UITextViewer viewer;
  viewer.Create(0, 0, 200, 90, false);
  Add(viewer, "as many words as the viewer is wide, and not a word more", 0, 1, 1);
  EXPECT_GT(viewer.GetCount(), 1);
  for (const std::string& line : viewer.m_items) EXPECT_LE(viewer.GetTextWidth(line), 200 - 4 - 13 - 2) << line;
}

TEST_F(TextViewer, PutsButtonsOnLinks) {
  UITextViewer viewer;
  viewer.Create(0, 0, 260, 36, false);
  Add(viewer, "first line");
  Add(viewer,
      "Visit ^0000FF<URL>the shop<INFO>http://shop,800,600,1</INFO></URL>^000000 now, or else go to "
      "<NAVI>the town<INFO>town,10,20</INFO></NAVI> or the shop");
  ASSERT_EQ(viewer.m_items,
            Texts({"first line", "Visit ^0000FFthe shop^000000 now, or else go to ", "the town or the shop"}));
  ASSERT_EQ(viewer.m_linkButtons.size(), 2);
  const UITextButton& shop = *viewer.m_linkButtons[0];
  const UITextButton& way = *viewer.m_linkButtons[1];
  EXPECT_EQ(shop.m_shownText, "the shop");
  EXPECT_EQ(shop.m_params, Texts({"http://shop", "800", "600", "1"}));
  EXPECT_EQ(way.m_params, Texts({"town", "10", "20"}));

  viewer.DrawChildren(false);
  EXPECT_EQ(shop.m_x, 2 + viewer.GetTextWidth("Visit "));
  EXPECT_EQ(shop.m_y, 18 + 3);
  EXPECT_FALSE(way.IsShow()) << "its line is out of sight";
  viewer.DrawChildren(false);
  EXPECT_FALSE(viewer.DrawChildren(false)) << "nothing has changed";
  viewer.SendMsg(nullptr, UM_VSCROLL, 1);
  viewer.DrawChildren(false);
  EXPECT_EQ(shop.m_y, 3);
  EXPECT_TRUE(way.IsShow());
  EXPECT_EQ(way.m_x, 2);
  EXPECT_EQ(way.m_y, 18 + 3);
  viewer.ClearItems();
  EXPECT_TRUE(viewer.m_linkButtons.empty());
}

TEST_F(TextViewer, FindsLinksBehindTheNamesOfItems) {
  UITextViewer viewer;
  viewer.Create(0, 0, 260, 90, false);
  Add(viewer, "Ann: ^nItemID^00000000000000001201 to <NAVI>Ann<INFO>town,1,2</INFO></NAVI>.");
  ASSERT_EQ(viewer.m_linkButtons.size(), 1);
  EXPECT_EQ(viewer.m_linkButtons[0]->m_clickValue, viewer.GetCount() - 1);
}

TEST_F(TextViewer, BreaksLinksWithTheirLines) {
  UITextViewer viewer;
  viewer.Create(0, 0, 260, 54, false);
  Add(viewer, "<URL>a link that goes on<INFO>http://a</INFO></URL> here", 12);
  Texts words;
  for (const UITextButton* button : viewer.m_linkButtons) words.push_back(button->m_shownText);
  EXPECT_EQ(words, Texts({"a link that ", "goes on"}));
  for (const char* damaged : {"<URL>no end", "<URL>", "<URL></URL>", "<INFO><URL>x</URL>", "</URL><URL>"}) {
    viewer.ClearItems();
    Add(viewer, damaged);
    EXPECT_EQ(viewer.m_linkButtons.size(), damaged == std::string("<INFO><URL>x</URL>")) << damaged;
  }
}

TEST_F(TextViewer, ReadsTags) {
  const struct {
    const char *tag, *text, *image, *link;
    int red;
  } kCases[] = {{"<image = \"582\">potion", "potion", "582", "", 0},
                {" <color = FF0000>red", "red", "", "", 255},
                {"<color = 800000 size = 12 link=\"pupa\">a<b", "a", "", "pupa", 10},
                {"<bold = color = 800000>x", "x", "", "", 128},
                {"<bold = yes color = 800000>x", "x", "", "", 0},
                {"<image = \"582", "", "582", "", 0},
                {"<color", "", "", "", 0},
                {"<= color = 800000>x", "x", "", "", 0},
                {"plain", "plain", "", "", 0}};
  for (const auto& test : kCases) {
    UIString piece;
    piece.ParseTag(test.tag);
    EXPECT_EQ(piece.m_text, test.text) << test.tag;
    EXPECT_EQ(piece.m_image, test.image) << test.tag;
    EXPECT_EQ(piece.m_link, test.link) << test.tag;
    EXPECT_EQ(piece.m_red, test.red) << test.tag;
  }
}

TEST_F(TextViewer, LetsRichTextsFlow) {
  UITextViewEX viewer;
  viewer.Create(0, 0, 200, 63, false);
  const auto getRows = [&] {
    Texts rows;
    for (const auto& row : viewer.m_rows) {
      rows.emplace_back();
      for (const UIString* element : row) {
        rows.back() += (element->m_isGlued ? "" : "_") + (element->IsLineBreak() ? "|" : element->m_text);
      }
    }
    return rows;
  };
  const struct {
    const char* text;
    Texts rows;
  } kCases[] = {
      {"one ^FF0000two^000000 three", {"one_two_three"}},
      {"<color = FF0000>red<\\end>der than <color = 00FF00>green<\\end>", {"_redder_than_green"}},
      {"a\n b\n\nc", {"a_b", "_|_c"}},
      {"one two three four five six seven eight nine", {"one_two_three_four_five_six", "_seven_eight_nine"}},
      {"", {""}},
      {"level < 10 and <5", {"level_<_10_and_<5"}},
  };
  for (const auto& test : kCases) {
    Add(viewer, test.text);
    EXPECT_EQ(getRows(), test.rows) << test.text;
    for (const auto& row : viewer.m_rows) {
      int width = 0;
      for (const UIString* element : row) width += element->m_w + 5;
      EXPECT_LE(width + 15, viewer.m_w) << test.text;
    }
  }

  Add(viewer, "a\n\nb\n\nc\n\nd\n\ne");
  EXPECT_EQ(viewer.SendMsg(nullptr, UM_VSCROLL, 9), 2);
  viewer.DrawChildren(false);
  EXPECT_FALSE(viewer.m_rows[1].back()->IsShow());
  EXPECT_EQ(viewer.m_rows[2].back()->m_y, 7);
  EXPECT_EQ(viewer.m_rows[2].back()->m_x, 0);
  Add(viewer, "short");
  viewer.DrawChildren(false);
  EXPECT_TRUE(viewer.m_rows[0].back()->IsShow()) << "a new text starts at the top";
}
