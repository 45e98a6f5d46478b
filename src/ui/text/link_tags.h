#pragma once

#include <string>
#include <string_view>
#include <vector>

// Texts may hold links to web pages, <URL>shown text<INFO>address,width,height,bar</INFO></URL>, and to places that the
// route guide leads to, <NAVI>shown text<INFO>map,x,y</INFO></NAVI>.
enum class LinkKind { kUrl, kNavi };

struct TextLink {
  LinkKind kind;
  int position = 0;  // in the text as it's shown
  std::string text, info;
};

bool HasLinkTag(std::string_view text);
std::string RemoveLinkTags(std::string_view text);          // with the infos; the shown texts stay
std::vector<TextLink> ExtractLinks(std::string_view text);  // web pages first
