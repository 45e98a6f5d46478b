#include <epoxy/gl.h>

#include <algorithm>
#include <cstdlib>
#include <memory>
#include <vector>

#include "base/random.h"
#include "bench/compare.h"
#include "bench/rows.h"
#include "platform/gpu/gpu.h"
#include "platform/window/window.h"
#include "render/d3d_device.h"
#include "render/renderer.h"
#include "render/texture.h"

namespace {

constexpr int kWidth = 1024, kHeight = 768, kQuads = 50000, kQuadSize = 16, kTextures = 200, kTextureSize = 64;

struct Quad {
  int texture;
  TLVertex verts[4];
};

std::vector<Quad> MakeQuads() {
  std::vector<Quad> quads(kQuads);
  for (Quad& quad : quads) {
    quad.texture = GameRand() % kTextures;
    const int x = GameRand() % (kWidth - kQuadSize), y = GameRand() % (kHeight - kQuadSize);
    const float depth = static_cast<float>(GameRand()) / 32768;
    for (int i = 0; i < 4; ++i) {
      const int right = i & 1, bottom = i >> 1;
      quad.verts[i] = {.x = static_cast<float>(x + right * kQuadSize),
                       .y = static_cast<float>(y + bottom * kQuadSize),
                       .z = depth,
                       .rhw = 1,
                       .color = 0xFFFFFFFF,
                       .u = static_cast<float>(right),
                       .v = static_cast<float>(bottom)};
    }
  }
  return quads;
}

std::vector<std::uint32_t> MakePicture() {
  std::vector<std::uint32_t> pixels(kTextureSize * kTextureSize);
  for (std::uint32_t& pixel : pixels) pixel = 0xFF000000 | GameRand() << 9 | GameRand();
  return pixels;
}

std::vector<std::uint32_t> ReadPicture() {
  std::vector<std::uint32_t> pixels(kWidth * kHeight);
  platform::ReadFrame(pixels.data());
  return pixels;
}

// Nearly everywhere, and but for the bits that the client's textures drop. Two empty frames are not alike.
bool AreAlike(const std::vector<std::uint32_t>& ours, const std::vector<std::uint32_t>& theirs) {
  constexpr int kDropped = 16;
  std::size_t alike = 0;
  for (std::size_t i = 0; i < ours.size(); ++i) {
    const Argb our(ours[i]), their(theirs[i]);
    alike += our.G() + our.B() > 0 && std::abs(our.G() - their.G()) + std::abs(our.B() - their.B()) <= kDropped;
  }
  return alike > ours.size() * 9 / 10;
}

// The same picture with as little as OpenGL needs: everything lies sorted on the device beforehand, and each texture
// is one call.
class BareLoop {
 public:
  BareLoop(const std::vector<Quad>& quads, const std::vector<std::vector<std::uint32_t>>& pictures) {
    MakeProgram();
    std::vector<TLVertex> vertices;
    std::vector<std::uint32_t> indices;
    for (int i = 0; i < kTextures; ++i) {
      const std::size_t first = indices.size();
      for (const Quad& quad : quads) {
        if (quad.texture != i) continue;
        const auto v = static_cast<std::uint32_t>(vertices.size());
        vertices.insert(vertices.end(), quad.verts, quad.verts + 4);
        indices.insert(indices.end(), {v, v + 1, v + 2, v + 2, v + 1, v + 3});
      }
      runs_.push_back({MakeTexture(pictures[i]), first, static_cast<GLsizei>(indices.size() - first)});
    }
    GLuint buffers[2];
    glGenVertexArrays(1, &array_);
    glBindVertexArray(array_);
    glGenBuffers(2, buffers);
    glBindBuffer(GL_ARRAY_BUFFER, buffers[0]);
    glBufferData(GL_ARRAY_BUFFER, vertices.size() * sizeof(TLVertex), vertices.data(), GL_STATIC_DRAW);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers[1]);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, indices.size() * sizeof indices[0], indices.data(), GL_STATIC_DRAW);
    AddAttribute(0, 3, GL_FLOAT, offsetof(TLVertex, x));
    AddAttribute(1, GL_BGRA, GL_UNSIGNED_BYTE, offsetof(TLVertex, color));
    AddAttribute(2, 2, GL_FLOAT, offsetof(TLVertex, u));
  }

  void Draw() const {
    glUseProgram(program_);
    glBindVertexArray(array_);
    glActiveTexture(GL_TEXTURE0);
    for (const Run& run : runs_) {
      glBindTexture(GL_TEXTURE_2D, run.texture);
      glDrawElements(GL_TRIANGLES, run.count, GL_UNSIGNED_INT,
                     reinterpret_cast<const void*>(run.first * sizeof(std::uint32_t)));
    }
  }

 private:
  struct Run {
    GLuint texture;
    std::size_t first;
    GLsizei count;
  };

  void MakeProgram() {
    constexpr const char* kVertexShader = R"(#version 330 core
layout(location = 0) in vec3 position;
layout(location = 1) in vec4 color;
layout(location = 2) in vec2 place;
out vec4 tint;
out vec2 uv;
void main() {
  gl_Position = vec4((position.xy + 0.5) / vec2(512.0, 384.0) - 1.0, 2.0 * position.z - 1.0, 1.0);
  tint = color;
  uv = place;
})";
    constexpr const char* kFragmentShader = R"(#version 330 core
uniform sampler2D picture;
in vec4 tint;
in vec2 uv;
out vec4 pixel;
void main() { pixel = texture(picture, uv) * tint; })";
    program_ = glCreateProgram();
    for (const auto& [kind, text] :
         {std::pair{GL_VERTEX_SHADER, kVertexShader}, {GL_FRAGMENT_SHADER, kFragmentShader}}) {
      const GLuint shader = glCreateShader(kind);
      glShaderSource(shader, 1, &text, nullptr);
      glCompileShader(shader);
      glAttachShader(program_, shader);
    }
    glLinkProgram(program_);
  }

  static GLuint MakeTexture(const std::vector<std::uint32_t>& pixels) {
    GLuint name;
    glGenTextures(1, &name);
    glBindTexture(GL_TEXTURE_2D, name);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, 0);
    glPixelStorei(GL_UNPACK_ROW_LENGTH, 0);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, kTextureSize, kTextureSize, 0, GL_BGRA, GL_UNSIGNED_INT_8_8_8_8_REV,
                 pixels.data());
    return name;
  }

  static void AddAttribute(GLuint place, GLint size, GLenum type, std::size_t offset) {
    glEnableVertexAttribArray(place);
    glVertexAttribPointer(place, size, type, type == GL_UNSIGNED_BYTE, sizeof(TLVertex),
                          reinterpret_cast<const void*>(offset));
  }

  GLuint program_ = 0, array_ = 0;
  std::vector<Run> runs_;
};

}  // namespace

double DrawQuads() {
  setenv("SDL_VIDEODRIVER", "offscreen", 0);
  CD3DDevice& device = CD3DDevice::GetInstance();
  if (!platform::OpenWindow({.title = "", .width = kWidth, .height = kHeight})) return kFailed;
  if (device.Init({}, CD3DDevice::kWindowFlags) < 0) return kFailed;
  CRenderer& renderer = *CreateRenderer(device);

  std::vector<std::vector<std::uint32_t>> pictures;
  std::vector<std::unique_ptr<CTexture>> textures;
  for (int i = 0; i < kTextures; ++i) {
    pictures.push_back(MakePicture());
    textures.push_back(std::make_unique<CTexture>(kTextureSize, kTextureSize, kArgb1555));
    textures.back()->Update(0, 0, kTextureSize, kTextureSize, pictures.back().data());
  }
  const std::vector<Quad> quads = MakeQuads();
  const BareLoop bare(quads, pictures);

  // The first frame sets the states that the bare loop draws with too.
  const auto draw = [&] {
    renderer.Clear(true);
    for (const Quad& quad : quads) {
      RPQuad* primitive = renderer.BorrowQuadRP();
      std::copy_n(quad.verts, 4, primitive->quad);
      primitive->texture = textures[quad.texture].get();
      renderer.AddRP(primitive, 0);
    }
    renderer.DrawScene();
    glFinish();
  };
  draw();
  const std::vector<std::uint32_t> ours = ReadPicture();
  const double ratio = CompareTimes(draw, [&] {
    renderer.Clear(true);
    bare.Draw();
    glFinish();
  });
  const bool isSame = AreAlike(ours, ReadPicture());
  DestroyRenderer();
  device.DestroyObjects();
  platform::CloseWindow();
  return isSame ? ratio : kFailed;
}
