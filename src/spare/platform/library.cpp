#include "spare/platform/library.h"

#include <dlfcn.h>

#include <filesystem>

#include "platform/files.h"

namespace platform {

// A bare name would be looked for in the system's folders.
Library::Library(std::string_view path)
    : handle_(dlopen((std::filesystem::path(".") / NativePath(path)).c_str(), RTLD_NOW | RTLD_LOCAL)) {}

Library::~Library() {
  if (handle_) dlclose(handle_);
}

void* Library::FindAddress(const char* name) const { return handle_ ? dlsym(handle_, name) : nullptr; }

}  // namespace platform
