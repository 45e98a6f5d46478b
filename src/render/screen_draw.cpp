#include "render/screen_draw.h"

#include "app/client_info.h"
#include "render/dc/dc_text.h"
#include "render/renderer.h"
#include "render/texture.h"

namespace {

Size MeasureLine(std::string_view text) {
  CDCText measure(nullptr);
  measure.SetFont(0, 12);
  return measure.GetTextExtent(text);
}

}  // namespace

void DrawScreenText(int x, int y, std::string_view text, ColorRef color) {
  const Size size = MeasureLine(text);
  if (size.width <= 0 || size.height <= 0) return;
  CDCSurface surface(size.width, size.height);
  {
    CDCText line(&surface);
    line.SetFont(0, 12);
    line.SetColor(color);
    line.TextOutRun(0, 0, text, line.m_charset);
  }
  surface.Present(x, y, size.width, size.height, Argb(0xFFFFFFFF));
}

Size MeasureScreenText(std::string_view text, int length, int fontKind, int size, bool isBold) {
  if (length > 0) text = text.substr(0, length);
  if (text.empty()) return {};
  CDCText measure(nullptr);
  measure.SetFont(fontKind, size, isBold);
  return measure.GetTaggedTextExtent(text);
}

void DrawScreenBox(int x, int y, int width, int height, Argb color) {
  if (color.A() == 0) return;
  CRenderer* renderer = CRenderer::GetInstance();
  RPQuad* quad = renderer->BorrowQuadRP();
  for (int i = 0; i < 4; ++i) {
    quad->quad[i] = {.x = static_cast<float>(i & 1 ? x + width : x),
                     .y = static_cast<float>(i & 2 ? y + height : y),
                     .z = 0.000001f,
                     .rhw = 0.999999f,
                     .color = color.value};
  }
  renderer->AddRP(quad, kRenderScreen);
}

void DrawScreenQuad(float x0, float y0, float x1, float y1, float x2, float y2, float x3, float y3, CTexture* texture,
                    Argb color) {
  CRenderer* renderer = CRenderer::GetInstance();
  RPQuad* quad = renderer->BorrowQuadRP();
  const Vec2 corners[] = {{x0, y0}, {x1, y1}, {x2, y2}, {x3, y3}};
  for (int i = 0; i < 4; ++i) {
    quad->quad[i] = {.x = corners[i].x,
                     .y = corners[i].y,
                     .z = 0.8f,
                     .rhw = 1,
                     .color = color.value,
                     .u = i & 1 ? 1.f : 0.f,
                     .v = i & 2 ? 1.f : 0.f};
  }
  quad->texture = texture;
  quad->srcBlend = kBlendOne;
  quad->destBlend = kBlendInvSrcColor;
  renderer->AddRP(quad, kRenderScreen);
}

void DrawThickLine(float x0, float y0, float x1, float y1, float width, CTexture* texture, Argb color) {
  if (x0 == x1 && y0 == y1) return;
  Vec2 side{y0 - y1, x1 - x0};  // a quarter turn from the line
  side.Normalize();
  side.Scale(width);
  DrawScreenQuad(x0, y0, x0 + side.x, y0 + side.y, x1, y1, x1 + side.x, y1 + side.y, texture, color);
}

std::uint32_t PackArgb(int alpha, int red, int green, int blue) {
  return static_cast<std::uint32_t>(alpha) << 24 | (red & 0xFF) << 16 | (green & 0xFF) << 8 | (blue & 0xFF);
}

bool IsCharsetTagDigit(char character) {
  return (character >= '0' && character <= '9') || (character >= 'A' && character <= 'F') ||
         (character >= 'a' && character <= 'f');
}

int FindCharsetTag(std::string_view text) {
  const int length = static_cast<int>(text.size());
  if (!g_charsetTagMode) return length;
  for (int i = 0; i + 2 < length; ++i) {
    if (text[i] == '|' && IsCharsetTagDigit(text[i + 1]) && IsCharsetTagDigit(text[i + 2])) return i;
  }
  return length;
}

// Tags are written in small letters; capital ones are known for digits but count nothing.
int ParseCharsetTag(std::string_view tag) {
  auto value = [&](std::size_t at) {
    const char digit = at < tag.size() ? tag[at] : '0';
    return digit >= 'a' ? digit - 'a' + 10 : digit <= '9' ? digit - '0' : 0;
  };
  return value(1) * 16 + value(2);
}
