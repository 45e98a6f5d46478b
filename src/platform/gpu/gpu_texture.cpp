#include <epoxy/gl.h>

#include <mutex>
#include <vector>

#include "platform/gpu/gpu.h"

namespace platform {
namespace {

struct GlFormat {
  GLint internal;
  GLenum type;
  int texelSize;
};

// In the order of TexelFormat. The texels are words with alpha in the top bits.
constexpr GlFormat kFormats[] = {
    {GL_RGB5_A1, GL_UNSIGNED_SHORT_1_5_5_5_REV, 2},
    {GL_RGBA4, GL_UNSIGNED_SHORT_4_4_4_4_REV, 2},
    {GL_RGBA8, GL_UNSIGNED_INT_8_8_8_8_REV, 4},
};

// Textures may go on any thread, but only the main thread can delete them on the device: it does so before it makes
// the next one.
struct Garbage {
  std::mutex mutex;
  std::vector<GLuint> names;
};

Garbage& GetGarbage() {
  static auto& garbage = *new Garbage;  // never destroyed: static textures go late
  return garbage;
}

void DeleteGarbage() {
  Garbage& garbage = GetGarbage();
  const std::lock_guard lock(garbage.mutex);
  glDeleteTextures(static_cast<GLsizei>(garbage.names.size()), garbage.names.data());
  garbage.names.clear();
}

}  // namespace

GpuTexture::GpuTexture(int width, int height, TexelFormat format, bool hasMipmaps)
    : m_width(width), m_height(height), m_format(format), m_hasMipmaps(hasMipmaps) {
  DeleteGarbage();
  const GlFormat& gl = kFormats[static_cast<int>(format)];
  glGenTextures(1, &m_name);
  glBindTexture(GL_TEXTURE_2D, m_name);
  if (!hasMipmaps) glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, 0);
  glTexImage2D(GL_TEXTURE_2D, 0, gl.internal, width, height, 0, GL_BGRA, gl.type, nullptr);
}

GpuTexture::~GpuTexture() {
  Garbage& garbage = GetGarbage();
  const std::lock_guard lock(garbage.mutex);
  garbage.names.push_back(m_name);
}

void GpuTexture::Upload(const void* texels, const Rect& rect) {
  const GlFormat& gl = kFormats[static_cast<int>(m_format)];
  glBindTexture(GL_TEXTURE_2D, m_name);
  glPixelStorei(GL_UNPACK_ALIGNMENT, gl.texelSize);
  glPixelStorei(GL_UNPACK_ROW_LENGTH, m_width);
  const auto* first = static_cast<const std::uint8_t*>(texels) +
                      (static_cast<std::size_t>(rect.top) * m_width + rect.left) * gl.texelSize;
  glTexSubImage2D(GL_TEXTURE_2D, 0, rect.left, rect.top, rect.Width(), rect.Height(), GL_BGRA, gl.type, first);
  if (m_hasMipmaps) glGenerateMipmap(GL_TEXTURE_2D);
}

}  // namespace platform
