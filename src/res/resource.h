#pragma once

#include <atomic>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <unordered_set>
#include <utility>
#include <vector>

#include "base/byte_reader.h"
#include "fs/file_name_key.h"

// Base of everything that is loaded from a data file and shared through the cache.
class CRes {
 public:
  CRes() = default;
  CRes(const CRes&) {}  // a copy is neither locked nor in the cache
  CRes& operator=(const CRes&) { return *this; }
  virtual ~CRes() = default;
  virtual std::unique_ptr<CRes> Clone() const = 0;  // an empty resource of the same class
  virtual bool Load(const std::string& fullName) = 0;
  virtual void Reset() {}
  virtual void OnLoadError(std::string_view name);

  int Lock() { return ++m_lockCount; }  // the cache keeps what is locked
  int Unlock();
  const std::string& GetName() const { return m_key.GetName(); }
  const CFileNameKey& GetKey() const { return m_key; }
  void UpdateInfo(const std::string& fullName, int typeIndex);
  int GetLockCount() const { return m_lockCount; }
  std::uint32_t GetTimeStamp() const { return m_timeStamp; }  // when it was last asked for or unlocked
  void UpdateTimeStamp();
  int GetTypeIndex() const { return m_typeIndex; }

 private:
  // The map's loader thread holds resources too.
  std::atomic<int> m_lockCount = 0;
  std::atomic<std::uint32_t> m_timeStamp = 0;
  int m_typeIndex = -1;
  CFileNameKey m_key;
};

class CResourceCache {
 public:
  static CResourceCache& GetInstance();
  ~CResourceCache() { UnloadAll(); }

  // The prototype is the class that the extension belongs to; the folder stands before names that lack it.
  void RegisterType(std::string_view extension, std::string_view folder, std::unique_ptr<CRes> prototype);
  // Owned by the cache; null when it can't be loaded. The player is told so at the first request only: callers may ask
  // in every frame. A file that was missing is loaded once it is there.
  CRes* GetRes(std::string_view name);
  // Null, and nothing is loaded, when the extension belongs to another class.
  template <class T>
  T* Get(std::string_view name) {
    const int typeIndex = GetTypeOfName(name);
    const bool fits = typeIndex >= 0 && dynamic_cast<const T*>(m_types[typeIndex].prototype.get());
    return fits ? static_cast<T*>(GetOfType(typeIndex, name)) : nullptr;
  }
  bool IsExist(std::string_view name);
  int GetTypeIndex(std::string_view extension) const;  // -1 when nobody has registered it
  CRes* Find(int typeIndex, std::string_view name) const;
  static std::string MakeFullName(std::string_view name, std::string_view folder);

  // Files that stand for others: "old#new#" pairs.
  void LoadResNameTable(std::string_view fileName);
  std::string GetAliasName(std::string_view name) const;
  std::string TranslateMapName(std::string_view mapName) const;

  void Unload(CRes* resource);
  void UnloadAll();  // locked ones too; failures are forgotten
  void UnloadUnlocked();
  void UnloadUnlockedByExt(std::string_view extension);
  void UnloadOld();  // not locked, not used for 15 seconds
  void DumpNames(std::string_view path) const;

  // Held while something is loaded or unloaded, the texture cache too: the map's loader thread uses both. What is there
  // already is found without it, so that no frame waits for a load.
  std::recursive_mutex& GetLock() { return m_lock; }

 private:
  // A full name in two pieces: resources are found without building a string.
  struct Name {
    std::string_view folder, name;
    std::uint32_t hash;
  };
  struct SameName {
    using is_transparent = void;
    using Held = std::unique_ptr<CRes>;
    std::size_t operator()(const Held& held) const { return held->GetKey().GetHash(); }
    std::size_t operator()(const Name& name) const { return name.hash; }
    bool operator()(const Held& a, const Held& b) const { return a->GetKey() == b->GetKey(); }
    bool operator()(const Name& name, const Held& held) const;
    bool operator()(const Held& held, const Name& name) const { return (*this)(name, held); }
  };
  enum class Failure { None, Missing, Damaged };
  struct Type {
    std::string extension, folder;
    std::unique_ptr<CRes> prototype;
    std::unordered_set<std::unique_ptr<CRes>, SameName, SameName> resources;
    std::map<std::string, Failure> failures;  // by full name, in lower case
  };

  int GetTypeOfName(std::string_view name) const;
  CRes* GetOfType(int typeIndex, std::string_view name);
  bool HasFile(const Type& type, std::string_view name) const;
  bool WouldFailAgain(const Type& type, std::string_view name) const;
  CRes* Use(int typeIndex, std::string_view name);
  CRes* Load(int typeIndex, std::string_view name);
  void UnloadIf(Type& type, const std::function<bool(const CRes&)>& isUnwanted);

  std::vector<Type> m_types;
  std::map<std::string, std::string, std::less<>> m_aliases;
  std::recursive_mutex m_lock;
  mutable std::mutex m_tableLock;  // of the tables in m_types; taken last, and only for a moment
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
