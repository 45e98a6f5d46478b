#include "effects/kinds/kind_table.h"

#include <array>

namespace fx {

const PrimKind* FindPrimKind(int kind) {
  static const auto byNumber = [] {
    std::array<const PrimKind*, kPrimKindCount> table{};
#define PRIM_KINDS(theme) \
  for (const PrimKind& row : theme()) table.at(row.kind) = &row;
#include "effects/kinds/themes.inc"
#undef PRIM_KINDS
    return table;
  }();
  return static_cast<std::size_t>(kind) < byNumber.size() ? byNumber[kind] : nullptr;
}

}  // namespace fx
