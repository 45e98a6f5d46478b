#include "platform/models/gltf_numbers.h"

#include <algorithm>
#include <cstring>
#include <limits>
#include <stdexcept>

namespace platform {
namespace {

// Whole numbers may stand for fractions of their greatest value.
template <class Stored>
double ToNumber(const std::uint8_t* bytes, bool isFraction) {
  Stored value;
  std::memcpy(&value, bytes, sizeof value);
  return isFraction ? std::max(static_cast<double>(value) / std::numeric_limits<Stored>::max(), -1.0) : value;
}

double ReadNumber(const std::uint8_t* bytes, const tinygltf::Accessor& accessor) {
  switch (accessor.componentType) {
    case TINYGLTF_COMPONENT_TYPE_BYTE:
      return ToNumber<std::int8_t>(bytes, accessor.normalized);
    case TINYGLTF_COMPONENT_TYPE_UNSIGNED_BYTE:
      return ToNumber<std::uint8_t>(bytes, accessor.normalized);
    case TINYGLTF_COMPONENT_TYPE_SHORT:
      return ToNumber<std::int16_t>(bytes, accessor.normalized);
    case TINYGLTF_COMPONENT_TYPE_UNSIGNED_SHORT:
      return ToNumber<std::uint16_t>(bytes, accessor.normalized);
    case TINYGLTF_COMPONENT_TYPE_UNSIGNED_INT:
      return ToNumber<std::uint32_t>(bytes, accessor.normalized);
    default:
      return ToNumber<float>(bytes, false);
  }
}

}  // namespace

void Refuse(const std::string& why) { throw std::runtime_error(why); }

std::vector<double> ReadNumbers(const tinygltf::Model& file, int index, int width) {
  const tinygltf::Accessor& accessor = At(file.accessors, index, "accessor");
  const tinygltf::BufferView& view = At(file.bufferViews, accessor.bufferView, "buffer view");
  const std::vector<unsigned char>& data = At(file.buffers, view.buffer, "buffer").data;
  const int size = tinygltf::GetComponentSizeInBytes(accessor.componentType);
  if (size <= 0 || size > 4 || tinygltf::GetNumComponentsInType(accessor.type) != width || accessor.sparse.isSparse) {
    Refuse("accessor " + std::to_string(index) + " is of a wrong kind");
  }
  const std::size_t element = static_cast<std::size_t>(size) * width;
  const std::size_t stride = view.byteStride > 0 ? view.byteStride : element;
  const auto room = [](std::size_t whole, std::size_t taken) { return whole > taken ? whole - taken : 0; };
  const std::size_t length = std::min(view.byteLength, room(data.size(), view.byteOffset));
  const std::size_t left = room(length, accessor.byteOffset);
  if (accessor.count == 0 || left < element || accessor.count - 1 > (left - element) / stride) {
    Refuse("accessor " + std::to_string(index) + " lies outside the file");
  }
  std::vector<double> numbers;
  numbers.reserve(accessor.count * width);
  const std::uint8_t* first = data.data() + view.byteOffset + accessor.byteOffset;
  for (std::size_t i = 0; i < accessor.count; ++i) {
    for (int k = 0; k < width; ++k) numbers.push_back(ReadNumber(first + i * stride + k * size, accessor));
  }
  return numbers;
}

}  // namespace platform
