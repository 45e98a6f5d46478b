#pragma once

#include <string>

#include "base/errors.h"

// Gathers the texts of the boxes that the client shows meanwhile, each followed by "|".
class ShownBoxes {
 public:
  ShownBoxes() {
    before_ = SetBoxHook([this](const std::string& text, const std::string&, BoxButtons) {
      texts_ += text + '|';
      return answer;
    });
  }
  ~ShownBoxes() { SetBoxHook(before_); }
  ShownBoxes(const ShownBoxes&) = delete;
  const std::string& Texts() const { return texts_; }

  BoxResult answer = BoxResult::Ok;

 private:
  BoxHook before_;
  std::string texts_;
};
