#include "platform/gpu/gpu_program.h"

#include <epoxy/gl.h>

#include <map>
#include <string>
#include <utility>

#include "base/log.h"

namespace platform {
namespace {

// The frame's rows run downwards, so y is not turned here; ShowFrame does it. With half a pixel added, whole
// coordinates lie at pixel centres. Drivers differ in whose a pixel is whose centre lies on an edge: such an edge moves
// by a little, and the texels with it, so that a picture is still copied texel by texel.
constexpr char kVertexShader[] = R"(#version 330 core
layout(location = 0) in vec4 position;
layout(location = 1) in vec4 color;
layout(location = 2) in vec4 fog;
layout(location = 3) in vec2 place0;
layout(location = 4) in vec2 place1;
uniform vec2 frameSize;
uniform sampler2D picture0;
invariant gl_Position;  // what is drawn twice at one depth, by two shaders, has to meet
out vec4 vertexColor;
out float clearness;
out vec2 uv0, uv1;
void main() {
  vec2 aside = vec2(equal(fract(position.xy), vec2(0.0))) / 256.0;
  vec2 place = 2.0 * (position.xy + 0.5 - aside) / frameSize - 1.0;
  gl_Position = vec4(place, 2.0 * position.z - 1.0, 1.0) / (position.w == 0.0 ? 1.0 : position.w);
  vertexColor = color;
  clearness = fog.a;
  uv0 = place0 - aside / vec2(textureSize(picture0, 0));
  uv1 = place1;
})";

constexpr char kFragmentShader[] = R"(
uniform sampler2D picture0, picture1;
uniform float alphaRef;
uniform vec3 fogColor;
in vec4 vertexColor;
in float clearness;
in vec2 uv0, uv1;
out vec4 pixel;

vec4 Use(int use, vec4 texel) {
  if (use == COMPLEMENT) return vec4(1.0 - texel.rgb, texel.a);
  return use == ALPHA ? texel.aaaa : texel;
}

vec4 Join(int op, vec4 texel, vec4 color, float texelAlpha) {
  if (op == TEXEL) return texel;
  if (op == MODULATE) return texel * color;
  if (op == MODULATE2X) return min(texel * color * 2.0, 1.0);
  if (op == ADD) return min(texel + color, 1.0);
  if (op == ADD_SIGNED) return clamp(texel + color - 0.5, 0.0, 1.0);
  if (op == BLEND_TEXEL_ALPHA) return mix(color, texel, texelAlpha);
  if (op == BLEND_VERTEX_ALPHA) return mix(color, texel, vertexColor.a);
  if (op == ADD_TEXEL_ALPHA_MOD) return min(texel + texelAlpha * color, 1.0);
  return color;
}

vec4 Stage(int colorOp, int use, int alphaOp, vec4 texel, vec4 color) {
  return vec4(Join(colorOp, Use(use, texel), color, texel.a).rgb, Join(alphaOp, texel, color, texel.a).a);
}

void main() {
  vec4 color = vertexColor;
  if (COLOR0 + ALPHA0 != OFF) color = Stage(COLOR0, USE0, ALPHA0, texture(picture0, uv0), color);
  if (COLOR1 + ALPHA1 != OFF) color = Stage(COLOR1, USE1, ALPHA1, texture(picture1, uv1), color);
  if (color.a * 255.0 < alphaRef - 0.5) discard;
  if (HAS_FOG != 0) color.rgb = mix(fogColor, color.rgb, clearness);
  pixel = color;
})";

// A picture over the whole viewport, with its first row at the top.
constexpr char kShowingVertexShader[] = R"(#version 330 core
out vec2 uv;
void main() {
  vec2 corner = vec2(gl_VertexID & 1, gl_VertexID >> 1);
  gl_Position = vec4(2.0 * corner - 1.0, 0.0, 1.0);
  uv = vec2(corner.x, 1.0 - corner.y);
})";

constexpr char kShowingFragmentShader[] = R"(#version 330 core
uniform sampler2D picture0;
in vec2 uv;
out vec4 pixel;
void main() { pixel = vec4(texture(picture0, uv).rgb, 1.0); })";

// In the order of StageOp and TexelUse.
constexpr const char* kOpNames[] = {"OFF",
                                    "TEXEL",
                                    "MODULATE",
                                    "MODULATE2X",
                                    "ADD",
                                    "ADD_SIGNED",
                                    "BLEND_TEXEL_ALPHA",
                                    "BLEND_VERTEX_ALPHA",
                                    "ADD_TEXEL_ALPHA_MOD"};
constexpr const char* kUseNames[] = {"PLAIN", "COMPLEMENT", "ALPHA"};

std::string Define(const std::string& name, int value) {
  return "#define " + name + " " + std::to_string(value) + "\n";
}

std::string FragmentSource(const StageSetup& setup, bool hasFog) {
  std::string source = "#version 330 core\n" + Define("HAS_FOG", hasFog);
  for (int i = 0; i < static_cast<int>(std::size(kOpNames)); ++i) source += Define(kOpNames[i], i);
  for (int i = 0; i < static_cast<int>(std::size(kUseNames)); ++i) source += Define(kUseNames[i], i);
  for (int i = 0; i < 2; ++i) {
    const TextureStage& stage = setup.stages[i];
    source += Define("COLOR" + std::to_string(i), static_cast<int>(stage.color));
    source += Define("USE" + std::to_string(i), static_cast<int>(stage.use));
    source += Define("ALPHA" + std::to_string(i), static_cast<int>(stage.alpha));
  }
  return source + kFragmentShader;
}

void Attach(GLuint program, GLenum kind, const std::string& source) {
  const GLuint shader = glCreateShader(kind);
  const char* text = source.c_str();
  glShaderSource(shader, 1, &text, nullptr);
  glCompileShader(shader);
  glAttachShader(program, shader);
  glDeleteShader(shader);  // goes with the program
}

GpuProgram Build(const std::string& vertexSource, const std::string& fragmentSource) {
  const GLuint name = glCreateProgram();
  Attach(name, GL_VERTEX_SHADER, vertexSource);
  Attach(name, GL_FRAGMENT_SHADER, fragmentSource);
  glLinkProgram(name);
  GLint isLinked = GL_FALSE;
  glGetProgramiv(name, GL_LINK_STATUS, &isLinked);
  if (!isLinked) {
    char text[1000] = "";
    glGetProgramInfoLog(name, sizeof text, nullptr, text);
    LogOnce(std::string("The graphics driver refuses a shader: ") + text);
  }
  glUseProgram(name);
  glUniform1i(glGetUniformLocation(name, "picture0"), 0);
  glUniform1i(glGetUniformLocation(name, "picture1"), 1);
  return {name, glGetUniformLocation(name, "frameSize"), glGetUniformLocation(name, "alphaRef"),
          glGetUniformLocation(name, "fogColor")};
}

std::map<std::pair<StageSetup, bool>, GpuProgram> g_programs;
GpuProgram g_showingProgram;

}  // namespace

const GpuProgram& GetGpuProgram(const StageSetup& setup, bool hasFog) {
  const std::pair key(setup, hasFog);
  auto found = g_programs.find(key);
  if (found == g_programs.end()) {
    found = g_programs.emplace(key, Build(kVertexShader, FragmentSource(setup, hasFog))).first;
  }
  return found->second;
}

const GpuProgram& GetShowingProgram() {
  if (!g_showingProgram.name) g_showingProgram = Build(kShowingVertexShader, kShowingFragmentShader);
  return g_showingProgram;
}

void DeleteGpuPrograms() {
  for (const auto& [key, program] : g_programs) glDeleteProgram(program.name);
  g_programs.clear();
  glDeleteProgram(std::exchange(g_showingProgram, {}).name);
}

}  // namespace platform
