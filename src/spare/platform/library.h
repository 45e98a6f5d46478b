#pragma once

#include <string_view>

namespace platform {

// A shared library of this machine, loaded while the object lives. One that can't be loaded has no functions.
class Library {
 public:
  explicit Library(std::string_view path);
  ~Library();
  Library(const Library&) = delete;
  Library& operator=(const Library&) = delete;

  template <class Function>
  Function* Find(const char* name) const {
    return reinterpret_cast<Function*>(FindAddress(name));
  }

 private:
  void* FindAddress(const char* name) const;
  void* handle_;
};

}  // namespace platform
