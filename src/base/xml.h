#pragma once

#include <deque>
#include <string>
#include <string_view>

// An element of a CXmlDocument, with which it lives.
class CXmlElement {
 public:
  explicit CXmlElement(std::string_view name = {}) : name_(name) {}
  std::string_view GetName() const { return name_; }
  CXmlElement* GetFirstChild() const { return firstChild_; }
  CXmlElement* GetNextSibling() const { return nextSibling_; }
  // The first one of that name, in just these letters; null when there is none.
  CXmlElement* FindChild(std::string_view name) const;
  CXmlElement* FindNextSibling(std::string_view name) const;
  // Not trimmed, but without line ends, up to the first tag that is no child.
  const std::string& GetText();

 protected:
  friend class CXmlDocument;
  std::string_view name_;
  std::string_view source_;  // from the start tag to the end tag; empty for <name/>
  std::string text_;
  CXmlElement* firstChild_ = nullptr;
  CXmlElement* nextSibling_ = nullptr;
};

// Reads the client's few XML files: elements and their text. Attributes, declarations and comments are passed over.
class CXmlDocument : public CXmlElement {
 public:
  CXmlDocument() : CXmlElement("XMLDocument") {}
  CXmlDocument(const CXmlDocument&) = delete;
  CXmlDocument& operator=(const CXmlDocument&) = delete;
  bool Parse(std::string_view text);  // false when it holds no element; damaged files give what can be read

 private:
  std::string buffer_;
  std::deque<CXmlElement> elements_;
};
