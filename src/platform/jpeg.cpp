#include "platform/jpeg.h"

#include <jerror.h>
#include <jpeglib.h>

#include <csetjmp>
#include <cstdio>
#include <cstdlib>

namespace platform {
namespace {

// No picture of the game comes near this; a damaged header may claim anything.
constexpr std::uint64_t kMaxPixels = 1u << 26;

// The library leaves by a jump when a file is damaged. Nothing that needs a destructor may be made on the way.
struct Errors : jpeg_error_mgr {
  std::jmp_buf exit;
  bool isCut = false;

  Errors() {
    jpeg_std_error(this);
    error_exit = [](j_common_ptr codec) { std::longjmp(static_cast<Errors*>(codec->err)->exit, 1); };
    emit_message = [](j_common_ptr codec, int) {
      if (codec->err->msg_code == JWRN_JPEG_EOF) static_cast<Errors*>(codec->err)->isCut = true;
    };
  }
};

bool Read(jpeg_decompress_struct& codec, Errors& errors, ByteSpan file, Picture& picture) {
  if (setjmp(errors.exit) != 0) return false;
  jpeg_create_decompress(&codec);
  jpeg_mem_src(&codec, file.data(), file.size());
  jpeg_read_header(&codec, TRUE);
  if (std::uint64_t{codec.image_width} * codec.image_height > kMaxPixels) return false;
  codec.out_color_space = JCS_EXT_BGRA;
  jpeg_start_decompress(&codec);
  picture.width = static_cast<int>(codec.output_width);
  picture.height = static_cast<int>(codec.output_height);
  picture.pixels.resize(std::size_t{codec.output_width} * codec.output_height);
  while (codec.output_scanline < codec.output_height) {
    auto* row = reinterpret_cast<JSAMPROW>(&picture.pixels[std::size_t{codec.output_scanline} * codec.output_width]);
    jpeg_read_scanlines(&codec, &row, 1);
  }
  jpeg_finish_decompress(&codec);
  return !errors.isCut;
}

bool Write(jpeg_compress_struct& codec, Errors& errors, int width, int height, const std::uint32_t* pixels, int quality,
           unsigned char** file, unsigned long* size) {
  if (setjmp(errors.exit) != 0) return false;
  jpeg_create_compress(&codec);
  jpeg_mem_dest(&codec, file, size);
  codec.image_width = static_cast<JDIMENSION>(width);
  codec.image_height = static_cast<JDIMENSION>(height);
  codec.input_components = 4;
  codec.in_color_space = JCS_EXT_BGRX;
  jpeg_set_defaults(&codec);
  jpeg_set_quality(&codec, quality, TRUE);
  jpeg_start_compress(&codec, TRUE);
  while (codec.next_scanline < codec.image_height) {
    auto* row = reinterpret_cast<JSAMPROW>(
        const_cast<std::uint32_t*>(pixels + std::size_t{codec.next_scanline} * codec.image_width));
    jpeg_write_scanlines(&codec, &row, 1);
  }
  jpeg_finish_compress(&codec);
  return true;
}

}  // namespace

std::optional<Picture> ReadJpeg(ByteSpan file) {
  jpeg_decompress_struct codec{};
  Errors errors;
  codec.err = &errors;
  Picture picture;
  const bool isRead = Read(codec, errors, file, picture);
  jpeg_destroy_decompress(&codec);
  if (!isRead) return std::nullopt;
  return picture;
}

Bytes WriteJpeg(int width, int height, const std::uint32_t* pixels, int quality) {
  jpeg_compress_struct codec{};
  Errors errors;
  codec.err = &errors;
  unsigned char* file = nullptr;
  unsigned long size = 0;
  const bool isWritten = Write(codec, errors, width, height, pixels, quality, &file, &size);
  jpeg_destroy_compress(&codec);
  Bytes out;
  if (isWritten) out.assign(file, file + size);
  std::free(file);
  return out;
}

}  // namespace platform
