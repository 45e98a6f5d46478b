#include "base/xml.h"

#include <gtest/gtest.h>

namespace {

std::string TextOf(std::string_view text, std::string_view name) {
  CXmlDocument document;
  if (!document.Parse(text)) return "no element";
  CXmlElement* element = document.FindChild(name);
  return element ? element->GetText() : "no such element";
}

}  // namespace

TEST(Xml, GivesTheTextOfAnElement) {
  struct Row {
    const char *source, *name, *text;
  };
  for (const Row& row : std::initializer_list<Row>{
           {"<a>x</b>y</a>", "a", "x"},
           {"<port> 6900 </port>", "port", " 6900 "},
           {"<a>one\r\ntwo</a>", "a", "onetwo"},
           {"<a>a&amp;b&quot;&lt;&gt;</a>", "a", "a&b<>"},
           {"<registrationweb>http://x/?a&amp;b&c=1</registrationweb>", "registrationweb", "http://x/?a&amp;b&c=1"},
           {"<hide/><b>1</b>", "hide", ""},
           {"<a><b>1</b>2</a>", "a", "2"},
           {"<a>1<b/>2</a>", "a", "1"},
           {"<image id=1>x</image>", "image", "x"},
           {"<ServiceType>korea</ServiceType>", "servicetype", "no such element"},
           {"<?xml version=\"1.0\"?><!-- <x> --><a>1</a>", "a", "1"},
           {"<a>unfinished", "a", "unfinished"},
           {"<a>cut <b", "a", "cut "},
           {"no tag &", "a", "no element"},
           {"", "a", "no element"},
       }) {
    EXPECT_EQ(TextOf(row.source, row.name), row.text) << row.source;
  }
}

TEST(Xml, WalksTheTree) {
  CXmlDocument document;
  ASSERT_TRUE(document.Parse("<old>1</old>"));
  ASSERT_TRUE(document.Parse(
      std::string("<info>\n <c><name>A</name></c>\n <x/><c>\n<name>B</name></c>\n</info><last>1</last>")));
  EXPECT_FALSE(document.FindChild("old"));
  EXPECT_TRUE(document.FindChild("last"));
  CXmlElement* info = document.FindChild("info");
  ASSERT_TRUE(info);
  std::string names;
  for (CXmlElement* c = info->FindChild("c"); c; c = c->FindNextSibling("c")) names += c->FindChild("name")->GetText();
  EXPECT_EQ(names, "AB");
}

TEST(Xml, DeepAndLongFilesCostNoStack) {
  std::string deep, wide;
  for (int i = 0; i < 200000; ++i) {
    deep += "<a>";
    wide += "<a>1</a>";
  }
  CXmlDocument document;
  EXPECT_TRUE(document.Parse(deep));
  EXPECT_TRUE(document.Parse(wide));
}
