#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "base/byte_reader.h"
#include "res/resource.h"

class CBitmapRes : public CRes {
 public:
  std::unique_ptr<CRes> Clone() const override { return std::make_unique<CBitmapRes>(); }
  bool Load(const std::string& fullName) override;
  void Reset() override;
  // The decoder is chosen by the name's extension. The emblem check admits only 24 x 24 BMP files.
  virtual bool Decode(std::string_view name, ByteSpan data, bool isEmblem = false);

  std::uint32_t GetPixel(int column, int row) const;  // 0x00FF0000 outside
  void MakeBlank(int width, int height);
  bool MakeTinted(int kind);
  void FreeTinted() { m_tinted.clear(); }
  bool LoadAlphaFrom(const std::string& name);

  int m_hasAlpha = 0;
  int m_width = 0, m_height = 0;
  std::vector<std::uint32_t> m_pixels;  // 0xAARRGGBB, top row first
  std::vector<std::uint32_t> m_tinted;
};

// A guild's emblem, made by its members: accepted only when every byte of it is as it must be.
class CEmblemRes : public CRes {
 public:
  std::unique_ptr<CRes> Clone() const override { return std::make_unique<CEmblemRes>(); }
  bool Load(const std::string& fullName) override;
  void Reset() override { m_emblem.Reset(); }
  void OnLoadError(std::string_view) override {}

  CBitmapRes m_emblem;
};
