#pragma once

#include <cstdint>
#include <string_view>

#include "base/color.h"
#include "base/rect.h"

class CTexture;

// Straight onto the frame, for what lies above all windows.
void DrawScreenText(int x, int y, std::string_view text, ColorRef color);
Size MeasureScreenText(std::string_view text, int length = 0, int fontKind = 0, int size = 12, bool isBold = false);
void DrawScreenBox(int x, int y, int width, int height, Argb color);
void DrawScreenQuad(float x0, float y0, float x1, float y1, float x2, float y2, float x3, float y3, CTexture* texture,
                    Argb color);
void DrawThickLine(float x0, float y0, float x1, float y1, float width, CTexture* texture, Argb color);
std::uint32_t PackArgb(int alpha, int red, int green, int blue);

// Texts may change their script at tags: a bar and two hexadecimal digits, the charset's number.
bool IsCharsetTagDigit(char character);
int FindCharsetTag(std::string_view text);  // the text's length when there is none
int ParseCharsetTag(std::string_view tag);
