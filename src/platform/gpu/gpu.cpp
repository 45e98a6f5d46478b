#include "platform/gpu/gpu.h"

#include <epoxy/gl.h>

#include <cstddef>
#include <utility>

#include "platform/gpu/gpu_program.h"

namespace platform {
namespace {

// A picture with depth that can be drawn into.
struct Target {
  GLuint framebuffer = 0, picture = 0, depth = 0;
};

struct Device {
  int width = 0, height = 0;
  Target frame, copy;
  Target seen;  // the frame before, while the next one is drawn; has the same depth
  bool isSeen = false;
  GLuint vertexArray = 0, vertices = 0, indices = 0;
  GLuint samplers[2][2] = {};
  Argb fogColor;
};
Device g_device;

// In the order of BlendFactor, which begins with 1. The frame counts as opaque, whatever its alpha has become: not
// every card can draw into pictures without one.
constexpr GLenum kBlendFactors[] = {
    GL_ZERO, GL_ONE,  GL_SRC_COLOR, GL_ONE_MINUS_SRC_COLOR, GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA,
    GL_ONE,  GL_ZERO, GL_DST_COLOR, GL_ONE_MINUS_DST_COLOR, GL_ZERO};

GLuint MakePicture(int width, int height) {
  GLuint picture = 0;
  glGenTextures(1, &picture);
  glBindTexture(GL_TEXTURE_2D, picture);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, 0);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
  glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width, height, 0, GL_BGRA, GL_UNSIGNED_INT_8_8_8_8_REV, nullptr);
  return picture;
}

Target MakeTarget(int width, int height, bool hasDepth) {
  Target target;
  glGenFramebuffers(1, &target.framebuffer);
  glBindFramebuffer(GL_FRAMEBUFFER, target.framebuffer);
  target.picture = MakePicture(width, height);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, target.picture, 0);
  if (hasDepth) {
    glGenRenderbuffers(1, &target.depth);
    glBindRenderbuffer(GL_RENDERBUFFER, target.depth);
    glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH_COMPONENT24, width, height);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, target.depth);
  }
  return target;
}

// Into the texture that is bound.
void WritePicture(int width, int height, const std::uint32_t* pixels) {
  glPixelStorei(GL_UNPACK_ALIGNMENT, 4);
  glPixelStorei(GL_UNPACK_ROW_LENGTH, 0);
  glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, width, height, GL_BGRA, GL_UNSIGNED_INT_8_8_8_8_REV, pixels);
}

void DeleteTarget(Target& target) {
  glDeleteFramebuffers(1, &target.framebuffer);
  glDeleteTextures(1, &target.picture);
  glDeleteRenderbuffers(1, &target.depth);
  target = {};
}

void AddAttribute(GLuint place, GLint size, GLenum type, bool isFraction, std::size_t offset) {
  glEnableVertexAttribArray(place);
  glVertexAttribPointer(place, size, type, isFraction, sizeof(GpuVertex), reinterpret_cast<const void*>(offset));
}

void MakeVertexArray() {
  glGenVertexArrays(1, &g_device.vertexArray);
  glBindVertexArray(g_device.vertexArray);
  glGenBuffers(1, &g_device.vertices);
  glBindBuffer(GL_ARRAY_BUFFER, g_device.vertices);
  glGenBuffers(1, &g_device.indices);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, g_device.indices);
  AddAttribute(0, 4, GL_FLOAT, false, offsetof(GpuVertex, x));
  AddAttribute(1, GL_BGRA, GL_UNSIGNED_BYTE, true, offsetof(GpuVertex, color));
  AddAttribute(2, GL_BGRA, GL_UNSIGNED_BYTE, true, offsetof(GpuVertex, fog));
  AddAttribute(3, 2, GL_FLOAT, false, offsetof(GpuVertex, u0));
  AddAttribute(4, 2, GL_FLOAT, false, offsetof(GpuVertex, u1));
}

// One for each stage, without and with mipmaps.
void MakeSamplers() {
  glGenSamplers(4, g_device.samplers[0]);
  for (int stage = 0; stage < 2; ++stage) {
    for (int hasMipmaps = 0; hasMipmaps < 2; ++hasMipmaps) {
      const GLuint sampler = g_device.samplers[stage][hasMipmaps];
      const GLint wrap = stage == 0 ? GL_CLAMP_TO_EDGE : GL_CLAMP_TO_BORDER;
      constexpr float kBlack[] = {0, 0, 0, 1};
      glSamplerParameteri(sampler, GL_TEXTURE_WRAP_S, wrap);
      glSamplerParameteri(sampler, GL_TEXTURE_WRAP_T, wrap);
      glSamplerParameterfv(sampler, GL_TEXTURE_BORDER_COLOR, kBlack);
      glSamplerParameteri(sampler, GL_TEXTURE_MIN_FILTER, hasMipmaps ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR);
      glSamplerParameteri(sampler, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    }
  }
}

void Switch(GLenum capability, bool isOn) { (isOn ? glEnable : glDisable)(capability); }

// Sets what differs from the draw before; without one, everything.
void Apply(const GpuDraw& draw, const GpuDraw* last) {
  const GpuState& state = draw.state;
  StageSetup setup = state.setup;
  bool isSame = last && state == last->state;
  for (int i = 0; i < 2; ++i) {
    isSame = isSame && !draw.textures[i] == !last->textures[i];
    if (!draw.textures[i]) {
      setup.stages[i] = {};
    } else if (!last || draw.textures[i] != last->textures[i]) {
      glActiveTexture(GL_TEXTURE0 + i);
      glBindTexture(GL_TEXTURE_2D, draw.textures[i]->GetName());
      glBindSampler(i, g_device.samplers[i][draw.textures[i]->HasMipmaps()]);
    }
  }
  if (isSame) return;
  const GpuProgram& program = GetGpuProgram(setup, state.hasFog);
  const Argb fog = g_device.fogColor;
  glUseProgram(program.name);
  glUniform2f(program.frameSize, g_device.width, g_device.height);
  glUniform1f(program.alphaRef, state.alphaRef);
  glUniform3f(program.fogColor, fog.R() / 255.f, fog.G() / 255.f, fog.B() / 255.f);
  glBlendFunc(kBlendFactors[state.srcBlend - 1], kBlendFactors[state.destBlend - 1]);
  Switch(GL_BLEND, state.srcBlend != kBlendOne || state.destBlend != kBlendZero);
  Switch(GL_DEPTH_TEST, state.hasDepthTest);
  glDepthMask(state.hasDepthWrite);
  Switch(GL_CULL_FACE, state.cullsClockwise);
}

}  // namespace

bool OpenGpu(int width, int height) {
  if (epoxy_gl_version() < 33) return false;
  g_device.width = width;
  g_device.height = height;
  g_device.copy = MakeTarget(width, height, false);
  g_device.frame = MakeTarget(width, height, true);
  if (glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE) return false;
  g_device.seen = MakeTarget(width, height, false);
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, g_device.frame.depth);
  ClearFrame(Argb(0xFF000000));
  glBindFramebuffer(GL_FRAMEBUFFER, g_device.frame.framebuffer);
  MakeVertexArray();
  MakeSamplers();
  glEnable(GL_DEPTH_CLAMP);
  glDepthFunc(GL_LEQUAL);
  // Rows run downwards, which turns every triangle round: what is clockwise on the screen is a front face here.
  glCullFace(GL_FRONT);
  glViewport(0, 0, width, height);
  ClearFrame(Argb(0xFF000000));
  return true;
}

void CloseGpu() {
  DeleteGpuPrograms();
  DeleteTarget(g_device.frame);
  DeleteTarget(g_device.copy);
  DeleteTarget(g_device.seen);
  glDeleteVertexArrays(1, &g_device.vertexArray);
  glDeleteBuffers(1, &g_device.vertices);
  glDeleteBuffers(1, &g_device.indices);
  glDeleteSamplers(4, g_device.samplers[0]);
  g_device = {};
}

int GetMaxTextureSize() {
  GLint size = 0;
  glGetIntegerv(GL_MAX_TEXTURE_SIZE, &size);
  return size;
}

void ClearFrame(Argb color) {
  if (std::exchange(g_device.isSeen, false)) {
    std::swap(g_device.frame.framebuffer, g_device.seen.framebuffer);
    std::swap(g_device.frame.picture, g_device.seen.picture);
    glBindFramebuffer(GL_FRAMEBUFFER, g_device.frame.framebuffer);
  }
  glDepthMask(GL_TRUE);
  glClearColor(color.R() / 255.f, color.G() / 255.f, color.B() / 255.f, 1);
  glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
}

void ClearFrameDepth() {
  glDepthMask(GL_TRUE);
  glClear(GL_DEPTH_BUFFER_BIT);
}

void SetFogColor(Argb color) { g_device.fogColor = color; }

void DrawTriangles(std::span<const GpuVertex> vertices, std::span<const std::uint32_t> indices,
                   std::span<const GpuDraw> draws) {
  if (draws.empty()) return;
  glBindVertexArray(g_device.vertexArray);
  glBindBuffer(GL_ARRAY_BUFFER, g_device.vertices);
  glBufferData(GL_ARRAY_BUFFER, vertices.size_bytes(), vertices.data(), GL_STREAM_DRAW);
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, indices.size_bytes(), indices.data(), GL_STREAM_DRAW);
  const GpuDraw* last = nullptr;
  for (const GpuDraw& draw : draws) {
    Apply(draw, last);
    last = &draw;
    glDrawElements(GL_TRIANGLES, draw.indexCount, GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(draw.firstIndex * sizeof(std::uint32_t)));
  }
}

namespace {

void Copy(GLuint from, GLuint to) {
  glBindFramebuffer(GL_READ_FRAMEBUFFER, from);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, to);
  glBlitFramebuffer(0, 0, g_device.width, g_device.height, 0, 0, g_device.width, g_device.height, GL_COLOR_BUFFER_BIT,
                    GL_NEAREST);
  glBindFramebuffer(GL_FRAMEBUFFER, g_device.frame.framebuffer);
}

}  // namespace

void SaveFrame() { Copy(g_device.frame.framebuffer, g_device.copy.framebuffer); }
void RestoreFrame() { Copy(g_device.copy.framebuffer, g_device.frame.framebuffer); }

void ReadFrame(std::uint32_t* pixels) {
  glPixelStorei(GL_PACK_ALIGNMENT, 4);
  glReadPixels(0, 0, g_device.width, g_device.height, GL_BGRA, GL_UNSIGNED_INT_8_8_8_8_REV, pixels);
  for (int i = 0; i < g_device.width * g_device.height; ++i) pixels[i] |= 0xFF000000;
}

void WriteFrame(const std::uint32_t* pixels) {
  glActiveTexture(GL_TEXTURE0);
  glBindTexture(GL_TEXTURE_2D, g_device.frame.picture);
  WritePicture(g_device.width, g_device.height, pixels);
}

namespace {

// As a rectangle: where the driver smooths edges, a copy into the window may neither scale nor turn the picture.
void ShowInWindow(GLuint picture, Size size, const Rect& place) {
  GLuint vertexArray = 0;  // without anything in it, but there has to be one
  glGenVertexArrays(1, &vertexArray);
  glBindVertexArray(vertexArray);
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
  glViewport(place.left, place.top, place.Width(), place.Height());
  for (const GLenum capability : {GL_BLEND, GL_DEPTH_TEST, GL_CULL_FACE}) glDisable(capability);
  glUseProgram(GetShowingProgram().name);
  glActiveTexture(GL_TEXTURE0);
  glBindSampler(0, 0);
  glBindTexture(GL_TEXTURE_2D, picture);
  const GLint filter = size == Size{place.Width(), place.Height()} ? GL_NEAREST : GL_LINEAR;
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, filter);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, filter);
  glDrawArrays(GL_TRIANGLE_STRIP, 0, 4);
  glDeleteVertexArrays(1, &vertexArray);
  glBindFramebuffer(GL_FRAMEBUFFER, g_device.frame.framebuffer);
  glViewport(0, 0, g_device.width, g_device.height);
}

}  // namespace

void ShowFrame(const Rect& place) {
  g_device.isSeen = true;
  ShowSeenFrame(place);
}

void ShowSeenFrame(const Rect& place) {
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
  glClearColor(0, 0, 0, 1);
  glClear(GL_COLOR_BUFFER_BIT);
  const Target& seen = g_device.isSeen ? g_device.frame : g_device.seen;
  ShowInWindow(seen.picture, {g_device.width, g_device.height}, place);
}

void ShowPicture(const Rect& place, const std::uint32_t* pixels) {
  glActiveTexture(GL_TEXTURE0);
  const GLuint picture = MakePicture(place.Width(), place.Height());
  WritePicture(place.Width(), place.Height(), pixels);
  ShowInWindow(picture, {place.Width(), place.Height()}, place);
  glDeleteTextures(1, &picture);
}

}  // namespace platform
