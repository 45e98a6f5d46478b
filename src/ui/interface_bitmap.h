#pragma once

#include <string>
#include <string_view>

class CBitmapRes;

inline constexpr std::string_view kBasicInterfaceFolder = "유저인터페이스\\basic_interface\\";

// A picture by its resource name ("유저인터페이스\..."): the skin's own or the language's where there is one. Null when
// nobody has it. Changing the skin unloads all pictures, so ask again at each drawing.
CBitmapRes* GetInterfaceBitmap(std::string_view name);

// The resource name of a picture of the interface, given without that folder and without ".bmp".
std::string GetPicturePath(std::string_view name);
