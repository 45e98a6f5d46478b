#include "sample/formats/attr_file.h"

Bytes WriteAttr(const C3dAttr& attr, int minorVersion) {
  ByteWriter out;
  out.Raw("NMAT").U8(1).U8(static_cast<std::uint8_t>(minorVersion)).I32(attr.m_width).I32(attr.m_height);
  for (const AttrCell& cell : attr.m_cells) {
    for (float height : cell.height) out.F32(height);
    out.I32(cell.type);
  }
  return out.Take();
}
