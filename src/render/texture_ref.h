#pragma once

#include <utility>

#include "render/texture.h"

// Holds a texture of the manager beyond the frame. It stands where a plain pointer would.
class TextureRef {
 public:
  TextureRef() = default;
  TextureRef(CTexture* texture) : texture_(texture) {
    if (texture_) texture_->AddRef();
  }
  TextureRef(const TextureRef& other) : TextureRef(other.texture_) {}
  TextureRef(TextureRef&& other) noexcept : texture_(std::exchange(other.texture_, nullptr)) {}
  TextureRef& operator=(TextureRef other) noexcept {
    std::swap(texture_, other.texture_);
    return *this;
  }
  ~TextureRef() {
    if (texture_) texture_->Release();
  }
  operator CTexture*() const { return texture_; }
  CTexture* operator->() const { return texture_; }

 private:
  CTexture* texture_ = nullptr;
};
