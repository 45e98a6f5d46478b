#include "sample/server/zone/records.h"

namespace zone {
namespace {

// Passes a value from or to the file, whichever is given.
template <class File, class T>
void Pass(File& file, T& value) {
  constexpr bool kReads = std::is_same_v<File, ByteReader>;
  if constexpr (std::is_same_v<T, bool> && kReads) {
    value = file.U8() != 0;
  } else if constexpr (std::is_arithmetic_v<T> && kReads) {
    value = file.template Get<T>();
  } else if constexpr (std::is_arithmetic_v<T>) {
    file.Put(value);
  } else if constexpr (requires { value.Fields(); }) {
    std::apply([&file](auto&... fields) { (Pass(file, fields), ...); }, value.Fields());
  } else {
    auto size = static_cast<std::uint32_t>(value.size());
    Pass(file, size);
    if constexpr (kReads) size = static_cast<std::uint32_t>(file.Count(size, 1));
    if constexpr (requires { typename T::key_type; }) {
      for (auto entry = value.begin(); size > 0; --size) {
        typename T::key_type key{};
        if constexpr (!kReads) key = entry++->first;
        Pass(file, key);
        Pass(file, value[key]);
      }
    } else {
      if constexpr (requires { value.resize(size); }) value.resize(size);
      for (auto& element : value) Pass(file, element);
    }
  }
}

}  // namespace

void Records::Read(ByteReader& reader, bool hasSenders) {
  Pass(reader, *this);
  if (hasSenders) Pass(reader, senders);
}

void Records::Write(ByteWriter& writer) {
  Pass(writer, *this);
  Pass(writer, senders);
}

}  // namespace zone
