#pragma once

#include <cstddef>
#include <string>
#include <string_view>
#include <unordered_map>

#include "platform/text/glyphs.h"

// Private to the folder: the texts that have been laid out lately, those of all fonts within one budget.
namespace platform {

class RunStore {
 public:
  static constexpr std::size_t kSpansKept = 1 << 20;  // in each of the two halves; a line of chat has about a thousand

  static RunStore& GetInstance();

  const TextRun* Find(int font, std::string_view text);
  const TextRun& Keep(int font, std::string_view text, TextRun run);
  std::size_t CountSpans() const { return recentSpans_ + olderSpans_; }

 private:
  struct Name {
    int font;
    std::string_view text;
    bool operator==(const Name&) const = default;
  };
  struct Key {
    int font;
    std::string text;
    operator Name() const { return {font, text}; }
  };
  struct Hash {
    using is_transparent = void;
    std::size_t operator()(Name name) const { return std::hash<std::string_view>()(name.text) + name.font; }
  };
  struct Equal {
    using is_transparent = void;
    bool operator()(Name a, Name b) const { return a == b; }
  };
  using Runs = std::unordered_map<Key, TextRun, Hash, Equal>;

  void MakeRoom(std::size_t spans);

  Runs recent_, older_;  // texts that were not asked for in a while are forgotten
  std::size_t recentSpans_ = 0, olderSpans_ = 0;
};

}  // namespace platform
