#pragma once

#include <string_view>

class CBitmapRes;

// A picture by its resource name ("유저인터페이스\..."): the skin's own or the language's where there is one. Null when
// nobody has it. Changing the skin unloads all pictures, so ask again at each drawing.
CBitmapRes* GetInterfaceBitmap(std::string_view name);
