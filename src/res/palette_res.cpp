#include "res/palette_res.h"

#include "base/errors.h"
#include "fs/data_file.h"
#include "render/d3d_device.h"

bool CPaletteRes::Load(const std::string& fullName) {
  CDataFile file;
  if (!file.Open(fullName)) {
    ShowErrorMessage("CPaletteRes :: Cannot find File : ", fullName);
    return false;
  }
  const ByteSpan entries = file.Reader().Span(m_palette.size() * 4);
  if (entries.empty()) return false;
  CD3DDevice::GetInstance().ConvertPalette(m_palette.data(), entries.data(), static_cast<int>(m_palette.size()));
  m_serial = NextImageSerial();
  return true;
}
