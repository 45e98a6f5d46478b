#pragma once

#include <filesystem>
#include <string>

// An empty folder of the test's own, removed with it. The test runs inside, so that relative paths lead there.
class TempFolder {
 public:
  TempFolder() : before_(std::filesystem::current_path()) {
    std::string name = std::filesystem::temp_directory_path() / "quorvane.XXXXXX";
    path_ = mkdtemp(name.data());
    std::filesystem::current_path(path_);
  }
  ~TempFolder() {
    std::filesystem::current_path(before_);
    std::filesystem::remove_all(path_);
  }
  TempFolder(const TempFolder&) = delete;
  const std::filesystem::path& Path() const { return path_; }

 private:
  std::filesystem::path before_, path_;
};
