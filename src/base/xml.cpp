#include "base/xml.h"

#include <algorithm>
#include <vector>

namespace {

// Holds an address, where "&" is an ordinary letter.
constexpr std::string_view kAddressElement = "registrationweb";

CXmlElement* Search(CXmlElement* element, std::string_view name) {
  while (element && element->GetName() != name) element = element->GetNextSibling();
  return element;
}

// The position behind the next such character, or the end.
std::size_t Behind(std::string_view text, char character, std::size_t from) {
  return std::min(text.find(character, from), text.size() - 1) + 1;
}

}  // namespace

CXmlElement* CXmlElement::FindChild(std::string_view name) const { return Search(firstChild_, name); }

CXmlElement* CXmlElement::FindNextSibling(std::string_view name) const { return Search(nextSibling_, name); }

const std::string& CXmlElement::GetText() {
  if (!text_.empty() || source_.empty()) return text_;
  const CXmlElement* child = firstChild_;
  for (std::size_t i = Behind(source_, '>', 0); i < source_.size();) {
    const char* here = source_.data() + i;
    while (child && child->source_.data() < here) child = child->nextSibling_;
    if (child && child->source_.data() == here) {
      i += child->source_.size();
    } else if (*here == '<') {
      break;
    } else if (*here == '&' && name_ != kAddressElement) {
      const std::size_t next = Behind(source_, ';', i);
      const std::string_view entity = source_.substr(i, next - i);
      if (entity == "&lt;") text_ += '<';
      if (entity == "&gt;") text_ += '>';
      if (entity == "&amp;") text_ += '&';
      i = next;
    } else {
      if (*here != '\r' && *here != '\n') text_ += *here;
      ++i;
    }
  }
  return text_;
}

bool CXmlDocument::Parse(std::string_view text) {
  elements_.clear();
  firstChild_ = nullptr;
  buffer_ = text;
  text = buffer_;

  struct Open {
    CXmlElement* element;
    CXmlElement* lastChild = nullptr;
  };
  std::vector<Open> open{{this}};
  const auto close = [&](std::size_t end) {
    std::string_view& source = open.back().element->source_;
    if (!source.empty()) source = source.substr(0, text.data() + end - source.data());
    open.pop_back();
  };
  for (std::size_t i = 0; i < text.size() && !open.empty();) {
    if (text[i] != '<') {
      i = text[i] == '&' && open.back().element->name_ != kAddressElement ? Behind(text, ';', i) : i + 1;
      continue;
    }
    const std::size_t end = Behind(text, '>', i);
    std::string_view tag = text.substr(i + 1, end - i - 1);
    const bool isEndTag = tag.starts_with('/');
    if (isEndTag) tag.remove_prefix(1);
    const std::string_view name = tag.substr(0, tag.find_first_of("\t />"));
    if (isEndTag) {
      if (name == open.back().element->name_) close(end);
    } else if (!tag.starts_with('?') && !tag.starts_with('!')) {
      CXmlElement& child = elements_.emplace_back(name);
      Open& parent = open.back();
      (parent.lastChild ? parent.lastChild->nextSibling_ : parent.element->firstChild_) = &child;
      parent.lastChild = &child;
      if (!tag.ends_with("/>")) {
        child.source_ = text.substr(i);
        open.push_back({&child});
      }
    }
    i = end;
  }
  return firstChild_ != nullptr;
}
