#include "ui/text/link_tags.h"

#include <algorithm>

namespace {

struct Tag {
  std::string_view start, end;
};
constexpr Tag kUrl{"<URL>", "</URL>"}, kNavi{"<NAVI>", "</NAVI>"}, kInfo{"<INFO>", "</INFO>"};

// A text cut at the next pair of tags. Without one, all of it is before.
struct Cut {
  std::string_view before, inside, after;
  bool isFound = false;
};

Cut CutAtTag(std::string_view text, const Tag& tag) {
  const std::size_t start = text.find(tag.start), end = text.find(tag.end, start);
  if (end == std::string_view::npos) return {text, {}, {}};
  const std::size_t inside = start + tag.start.size();
  return {text.substr(0, start), text.substr(inside, end - inside), text.substr(end + tag.end.size()), true};
}

std::string StripInfoSections(std::string_view text) {
  std::string kept;
  for (Cut cut{{}, {}, text, true}; cut.isFound;) {
    cut = CutAtTag(cut.after, kInfo);
    kept += cut.before;
  }
  return kept;
}

std::string RemoveTagPair(std::string_view text, const Tag& tag) {
  std::string kept;
  for (Cut cut{{}, {}, text, true}; cut.isFound;) {
    cut = CutAtTag(cut.after, tag);
    kept += cut.before;
    kept += cut.inside;
  }
  return kept;
}

void ExtractLinks(std::string_view text, const Tag& tag, LinkKind kind, std::vector<TextLink>& links) {
  std::size_t position = 0;
  for (Cut cut = CutAtTag(text, tag); cut.isFound; cut = CutAtTag(cut.after, tag)) {
    position += StripInfoSections(cut.before).size();
    const std::size_t info = std::min(cut.inside.find(kInfo.start), cut.inside.size());
    TextLink& link = links.emplace_back(TextLink{kind, static_cast<int>(position), {}, {}});
    link.text = cut.inside.substr(0, info);
    cut.inside.remove_prefix(std::min(info + kInfo.start.size(), cut.inside.size()));
    link.info = cut.inside.substr(0, cut.inside.find(kInfo.end));
    position += link.text.size();
  }
}

}  // namespace

bool HasLinkTag(std::string_view text) {
  return text.find(kUrl.start) != std::string_view::npos || text.find(kNavi.start) != std::string_view::npos;
}

std::string RemoveLinkTags(std::string_view text) {
  return StripInfoSections(RemoveTagPair(RemoveTagPair(text, kUrl), kNavi));
}

std::vector<TextLink> ExtractLinks(std::string_view text) {
  std::vector<TextLink> links;
  ExtractLinks(RemoveTagPair(text, kNavi), kUrl, LinkKind::kUrl, links);
  ExtractLinks(RemoveTagPair(text, kUrl), kNavi, LinkKind::kNavi, links);
  return links;
}
