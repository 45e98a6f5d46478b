#include <algorithm>

#include "app/language/thai_lexicon.h"

namespace {

constexpr int kLongestSegment = 255;  // its length is a byte
constexpr char kRepetition = '\xE6', kSilencer = '\xEC', kGlue = '\xDD';
constexpr std::uint32_t kSigns = kOpening | kClosing | kQuestion;

bool IsControl(char byte) { return static_cast<std::uint8_t>(byte) < 32; }

// Whether what stands on both sides of a seam belongs together.
bool IsJoined(char before, char after, int flags) {
  const std::uint32_t a = GetThaiClass(before), b = GetThaiClass(after);
  if (IsControl(before) || IsControl(after)) return false;
  if (before == kGlue || (a & kThaiLetter && b & (kJoining | kFollowingVowel)) || b & kBlank) return true;
  if (after == '.' && static_cast<std::uint8_t>(before) >= 0x80) return true;  // of an abbreviation
  if (a & kBlank) return false;
  const bool isVowelBeforeLetter = a & kLeadingVowel && b & kThaiLetter;
  if (flags & CThaiLexicon::kWordsOnly) {
    const bool isSignBefore = a & (kSigns | kPunctuation), isSignAfter = b & (kSigns | kPunctuation);
    return isSignBefore == isSignAfter && (isVowelBeforeLetter || isSignBefore || (a & kLatin && b & kLatin));
  }
  if (b & kOpening && !(a & kOpening)) return false;
  return b & (kClosing | kQuestion | kPunctuation) || a & kOpening || isVowelBeforeLetter ||
         (a & kPunctuation && b & (kDigit | kLatin));
}

}  // namespace

int CThaiLexicon::BreakWords(std::string_view text, std::span<std::uint8_t> lengths, int flags) {
  if (!HasWords()) Load();
  if (!HasWords() || lengths.empty()) return 0;
  std::size_t count = 0;
  for (std::size_t start = 0; start < text.size();) {
    const int length = std::min(MeasureSegment(text, start, flags), kLongestSegment);
    if (count > 0 && lengths[count - 1] + length <= kLongestSegment && IsJoined(text[start - 1], text[start], flags)) {
      lengths[count - 1] = static_cast<std::uint8_t>(lengths[count - 1] + length);
    } else if (count + 1 < lengths.size()) {
      lengths[count++] = static_cast<std::uint8_t>(length);
    } else {
      break;
    }
    start += length;
  }
  lengths[count] = 0;
  return static_cast<int>(count);
}

int CThaiLexicon::MeasureSegment(std::string_view text, std::size_t start, int flags) const {
  const std::string_view rest = text.substr(start);
  const std::uint32_t kind = GetThaiClass(rest[0]);
  // The length of the first byte and all that follow it with one of these classes.
  const auto run = [&](std::uint32_t classes) {
    const auto ends = [&](char byte) { return !(GetThaiClass(byte) & classes); };
    return static_cast<int>(std::find_if(rest.begin() + 1, rest.end(), ends) - rest.begin());
  };
  if (rest.starts_with("\r\n")) return 2;
  if (IsControl(rest[0])) return 1;
  if (kind & kThaiLetter) {
    const int length = ChooseWord(rest);
    if (length > 1) return length;
    return rest.size() > 1 && rest[1] == kSilencer ? 1 : run(kJoining | kFollowingVowel);
  }
  if (kind & kBlank) {
    const bool isRepeated =
        start > 0 && GetThaiClass(text[start - 1]) & kThaiLetter && rest.size() > 1 && rest[1] == kRepetition;
    return isRepeated ? 2 : 1;
  }
  const std::uint32_t words = flags & kWordsOnly ? kLatin : kLatin | kPunctuation;
  const std::uint32_t signs = flags & kWordsOnly ? kSigns | kPunctuation : kSigns;
  return kind & words ? run(words) : kind & signs ? run(kind & signs) : 1;
}

// The length of the word that the text starts with; 0 when there is none. Of several the one that leaves the longest
// word behind it.
int CThaiLexicon::ChooseWord(std::string_view text) const {
  std::vector<int> candidates;
  VisitWords(text, [&](int length) {
    const std::string_view rest = text.substr(length);
    if (rest.empty() || !(GetThaiClass(rest[0]) & kJoining)) candidates.push_back(length);
  });
  if (candidates.empty()) return 0;
  const auto wordAfter = [&](int length) { return LongestPrefix(text.substr(length)); };
  if (candidates.size() == 1 && wordAfter(candidates[0]) == 0) {
    for (int length = 1; length < candidates[0]; ++length) {
      if (length + wordAfter(length) > candidates[0]) return length;
    }
    return candidates[0];
  }
  int chosen = 0, larger = 0, best = 0;
  for (auto length = candidates.rbegin(); length != candidates.rend(); ++length) {
    const int next = wordAfter(*length), sum = *length + next;
    if (sum < best || (sum == best && std::max(*length, next) > larger)) continue;
    chosen = *length;
    larger = std::max(*length, next);
    best = *length + std::max(next, 1);
  }
  return chosen;
}
