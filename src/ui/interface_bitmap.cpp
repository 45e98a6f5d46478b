#include "ui/interface_bitmap.h"

#include "app/messages.h"
#include "res/bitmap_res.h"

CBitmapRes* GetInterfaceBitmap(std::string_view name) {
  return CResourceCache::GetInstance().Get<CBitmapRes>(LocalizeResPath(name));
}

std::string GetPicturePath(std::string_view name) { return std::string(kInterfaceFolder).append(name).append(".bmp"); }
