#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <vector>

#include "fs/pak.h"

// Base of everything that is loaded from a data file and shared through the cache.
class CRes {
 public:
  virtual ~CRes() = default;
  virtual std::unique_ptr<CRes> Clone() const = 0;  // an empty resource of the same class
  virtual bool Load(const std::string& fullName) = 0;
  virtual void Reset() {}
  virtual void OnLoadError(std::string_view name);

  int Lock() { return ++m_lockCount; }
  int Unlock();
  const std::string& GetName() const { return m_key.GetName(); }
  void UpdateInfo(const std::string& fullName, int typeIndex);
  int GetLockCount() const { return m_lockCount; }
  std::uint32_t GetTimeStamp() const { return m_timeStamp; }
  void UpdateTimeStamp();
  int GetTypeIndex() const { return m_typeIndex; }

 private:
  int m_lockCount = 0;
  std::uint32_t m_timeStamp = 0;
  int m_typeIndex = -1;
  CFileNameKey m_key;
};

class CResourceCache {
 public:
  static CResourceCache& GetInstance();

  void RegisterType(std::string_view extension, std::string_view folder, std::unique_ptr<CRes> prototype);
  CRes* GetRes(std::string_view name);  // null when it can't be loaded; owned by the cache
  // The resource as the class that belongs to its extension.
  template <class T>
  T* Get(std::string_view name) {
    return dynamic_cast<T*>(GetRes(name));
  }
  bool IsExist(std::string_view name);
  int GetTypeIndex(std::string_view extension) const;
  CRes* Find(int typeIndex, std::string_view fullName);
  static std::string MakeFullName(std::string_view name, std::string_view folder);

  std::string GetAliasName(std::string_view name) const;
  std::string TranslateMapName(std::string_view mapName) const;
  void LoadResNameTable(std::string_view fileName);

  void Unload(CRes* resource);
  void UnloadAll();
  void UnloadUnlocked();
  void UnloadUnlockedByExt(std::string_view extension);
  void UnloadOld();  // not locked, not used for 15 seconds
  void DumpNames(std::string_view path) const;

  // Guards every look-up and load, the texture cache too: the map's loader thread uses both.
  std::recursive_mutex& GetLock() { return m_lock; }

 private:
  struct Type;
  struct Hash {
    std::size_t operator()(const CFileNameKey& key) const { return key.GetHash(); }
  };
  std::vector<std::unique_ptr<Type>> m_types;
  std::map<std::string, int, std::less<>> m_extensions;
  std::map<std::string, std::string, std::less<>> m_aliases;
  mutable std::recursive_mutex m_lock;

 public:
  CResourceCache();
  ~CResourceCache();
};

// Keeps a resource locked as long as it is held.
template <class T>
class ResRef {
 public:
  ResRef() = default;
  explicit ResRef(T* resource) : resource_(resource) {
    if (resource_) resource_->Lock();
  }
  ResRef(const ResRef& other) : ResRef(other.resource_) {}
  ResRef(ResRef&& other) noexcept : resource_(std::exchange(other.resource_, nullptr)) {}
  ResRef& operator=(ResRef other) noexcept {
    std::swap(resource_, other.resource_);
    return *this;
  }
  ~ResRef() {
    if (resource_) resource_->Unlock();
  }
  T* get() const { return resource_; }
  T* operator->() const { return resource_; }
  explicit operator bool() const { return resource_ != nullptr; }

 private:
  T* resource_ = nullptr;
};
