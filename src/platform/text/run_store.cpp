#include "platform/text/run_store.h"

#include <utility>

namespace platform {
namespace {

// A text without ink takes room, too.
std::size_t CountRoom(const TextRun& run) {
  constexpr std::size_t kLeast = 16;
  return run.CountSpans() + kLeast;
}

}  // namespace

RunStore& RunStore::GetInstance() {
  static RunStore store;
  return store;
}

const TextRun* RunStore::Find(int font, std::string_view text) {
  const Name name{font, text};
  if (const auto found = recent_.find(name); found != recent_.end()) return &found->second;
  const auto found = older_.find(name);
  if (found == older_.end()) return nullptr;
  auto run = older_.extract(found);
  const std::size_t room = CountRoom(run.mapped());
  olderSpans_ -= room;
  MakeRoom(room);
  return &recent_.insert(std::move(run)).position->second;
}

const TextRun& RunStore::Keep(int font, std::string_view text, TextRun run) {
  MakeRoom(CountRoom(run));
  return recent_.emplace(Key{font, std::string(text)}, std::move(run)).first->second;
}

void RunStore::MakeRoom(std::size_t spans) {
  if (recentSpans_ + spans > kSpansKept) {
    older_ = std::exchange(recent_, {});
    olderSpans_ = std::exchange(recentSpans_, 0);
  }
  recentSpans_ += spans;
}

}  // namespace platform
