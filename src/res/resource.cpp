#include "res/resource.h"

#include <algorithm>

#include "base/clock.h"
#include "base/code_page.h"
#include "base/log.h"
#include "base/text.h"
#include "fs/data_file.h"

namespace {

bool HasFolder(std::string_view name, std::string_view folder) {
  return EqualsIgnoreCase(name.substr(0, folder.size()), folder);
}

std::string_view GetExtension(std::string_view name) {
  const std::size_t dot = name.rfind('.');
  return dot == name.npos ? std::string_view() : name.substr(dot + 1);
}

}  // namespace

void CRes::OnLoadError(std::string_view name) { LogOnce("Can't load " + ToUtf8(name, platform::kNameCodePage)); }

int CRes::Unlock() {
  UpdateTimeStamp();
  return --m_lockCount;
}

void CRes::UpdateInfo(const std::string& fullName, int typeIndex) {
  m_key.SetName(fullName);
  m_typeIndex = typeIndex;
  UpdateTimeStamp();
}

void CRes::UpdateTimeStamp() { m_timeStamp = NowMs(); }

CResourceCache& CResourceCache::GetInstance() {
  static CResourceCache cache;
  return cache;
}

bool CResourceCache::SameName::operator()(const Name& name, const Held& held) const {
  const std::string_view full = held->GetName();
  return full.size() == name.folder.size() + name.name.size() && HasFolder(full, name.folder) &&
         EqualsIgnoreCase(full.substr(name.folder.size()), name.name);
}

void CResourceCache::RegisterType(std::string_view extension, std::string_view folder,
                                  std::unique_ptr<CRes> prototype) {
  m_types.push_back({std::string(extension), std::string(folder), std::move(prototype), {}, {}});
}

int CResourceCache::GetTypeIndex(std::string_view extension) const {
  const auto type =
      std::ranges::find_if(m_types, [&](const Type& type) { return EqualsIgnoreCase(type.extension, extension); });
  return type == m_types.end() ? -1 : static_cast<int>(type - m_types.begin());
}

std::string CResourceCache::MakeFullName(std::string_view name, std::string_view folder) {
  return HasFolder(name, folder) ? std::string(name) : std::string(folder).append(name);
}

CRes* CResourceCache::Find(int typeIndex, std::string_view name) const {
  if (typeIndex < 0 || typeIndex >= static_cast<int>(m_types.size())) return nullptr;
  const std::lock_guard lock(m_tableLock);
  const Type& type = m_types[typeIndex];
  const std::string_view folder = HasFolder(name, type.folder) ? std::string_view() : type.folder;
  const auto found = type.resources.find(Name{folder, name, HashFileName(name, HashFileName(folder))});
  return found == type.resources.end() ? nullptr : found->get();
}

CRes* CResourceCache::Use(int typeIndex, std::string_view name) {
  CRes* resource = Find(typeIndex, name);
  if (resource) resource->UpdateTimeStamp();
  return resource;
}

int CResourceCache::GetTypeOfName(std::string_view name) const { return GetTypeIndex(GetExtension(name)); }

CRes* CResourceCache::GetRes(std::string_view name) { return Get<CRes>(name); }

CRes* CResourceCache::GetOfType(int typeIndex, std::string_view name) {
  if (CRes* resource = Use(typeIndex, name)) return resource;
  const std::string lowerName = LowerAscii(name);
  if (const auto alias = m_aliases.find(lowerName); alias != m_aliases.end()) {
    if (CRes* resource = Use(typeIndex, alias->second)) return resource;
  }
  if (WouldFailAgain(m_types[typeIndex], lowerName)) return nullptr;
  const std::lock_guard lock(m_lock);
  // The other thread may have tried it meanwhile.
  if (CRes* resource = Use(typeIndex, name)) return resource;
  return WouldFailAgain(m_types[typeIndex], lowerName) ? nullptr : Load(typeIndex, lowerName);
}

bool CResourceCache::HasFile(const Type& type, std::string_view name) const {
  const std::string alias = GetAliasName(name);
  return FileExists(MakeFullName(name, type.folder)) || (alias != name && FileExists(MakeFullName(alias, type.folder)));
}

bool CResourceCache::WouldFailAgain(const Type& type, std::string_view name) const {
  Failure failure = Failure::None;
  {
    const std::lock_guard lock(m_tableLock);
    const auto found = type.failures.find(LowerAscii(MakeFullName(name, type.folder)));
    if (found != type.failures.end()) failure = found->second;
  }
  return failure == Failure::Damaged || (failure == Failure::Missing && !HasFile(type, name));
}

// The name is in lower case and not in the cache; its alias may be.
CRes* CResourceCache::Load(int typeIndex, std::string_view name) {
  const std::string alias = GetAliasName(name);
  if (CRes* resource = alias == name ? nullptr : Use(typeIndex, alias)) return resource;
  std::vector<std::string> fullNames{MakeFullName(name, m_types[typeIndex].folder)};
  // Loaders tell the player about missing files: they aren't asked for one that has a stand-in.
  if (alias != name && !FileExists(fullNames[0])) fullNames.clear();
  if (alias != name) fullNames.push_back(MakeFullName(alias, m_types[typeIndex].folder));

  std::unique_ptr<CRes> resource;
  for (const std::string& fullName : fullNames) {
    resource = m_types[typeIndex].prototype->Clone();
    if (!resource) return nullptr;
    if (!resource->Load(fullName)) continue;
    resource->UpdateInfo(fullName, typeIndex);
    const std::lock_guard lock(m_tableLock);
    return m_types[typeIndex].resources.insert(std::move(resource)).first->get();
  }
  resource->OnLoadError(name);
  Type& type = m_types[typeIndex];
  const Failure failure = HasFile(type, name) ? Failure::Damaged : Failure::Missing;
  const std::lock_guard lock(m_tableLock);
  type.failures[LowerAscii(MakeFullName(name, type.folder))] = failure;
  return nullptr;
}

bool CResourceCache::IsExist(std::string_view name) {
  const int typeIndex = GetTypeOfName(name);
  if (typeIndex < 0) return false;
  return Use(typeIndex, name) || FileExists(MakeFullName(name, m_types[typeIndex].folder));
}

std::string CResourceCache::GetAliasName(std::string_view name) const {
  if (const auto found = m_aliases.find(name); found != m_aliases.end()) return found->second;
  // A map that is opened for one party has a number of three digits in its name: "a123b@c" is another "ab@c".
  const std::size_t mark = name.rfind('@');
  if (mark == name.npos || mark < 4) return std::string(name);
  const auto found = m_aliases.find(std::string(name).erase(mark - 4, 3));
  return found == m_aliases.end() ? std::string(name) : found->second;
}

std::string CResourceCache::TranslateMapName(std::string_view mapName) const {
  const std::string alias = GetAliasName(std::string(mapName) + ".gat");
  return alias.substr(0, alias.find(".gat"));
}

void CResourceCache::LoadResNameTable(std::string_view fileName) {
  m_aliases.clear();
  CDataFile file;
  if (!file.Open(fileName)) return;
  const std::string_view text = file.Text();
  std::string key;
  for (std::size_t start = 0, end; (end = text.find_first_of("#\r\n", start)) != text.npos; start = end + 1) {
    if (text[end] != '#') continue;  // what stands before a line's end belongs to no pair
    const std::string_view token = text.substr(start, end - start);
    if (key.empty()) {
      key = token;
    } else {
      m_aliases.emplace(std::exchange(key, {}), token);
    }
  }
}

void CResourceCache::UnloadIf(Type& type, const std::function<bool(const CRes&)>& isUnwanted) {
  const std::lock_guard lock(m_lock);
  // Taken out first: one that is reset may let go of others.
  std::vector<std::unique_ptr<CRes>> unwanted;
  {
    const std::lock_guard tableLock(m_tableLock);
    for (auto next = type.resources.begin(); next != type.resources.end();) {
      const auto resource = next++;
      if (isUnwanted(**resource)) unwanted.push_back(std::move(type.resources.extract(resource).value()));
    }
  }
  for (const auto& resource : unwanted) resource->Reset();
}

void CResourceCache::Unload(CRes* resource) {
  if (!resource || resource->GetTypeIndex() < 0) return;
  UnloadIf(m_types[resource->GetTypeIndex()],
           [&](const CRes& held) { return &held == resource && held.GetLockCount() == 0; });
}

void CResourceCache::UnloadAll() {
  for (Type& type : m_types) UnloadIf(type, [](const CRes&) { return true; });
  const std::lock_guard lock(m_tableLock);
  for (Type& type : m_types) type.failures.clear();
}

void CResourceCache::UnloadUnlocked() {
  for (Type& type : m_types) UnloadIf(type, [](const CRes& held) { return held.GetLockCount() == 0; });
}

void CResourceCache::UnloadUnlockedByExt(std::string_view extension) {
  const int typeIndex = GetTypeIndex(extension);
  if (typeIndex >= 0) UnloadIf(m_types[typeIndex], [](const CRes& held) { return held.GetLockCount() == 0; });
}

void CResourceCache::UnloadOld() {
  constexpr std::uint32_t kLongestRest = 15000;
  for (Type& type : m_types) {
    UnloadIf(type, [](const CRes& held) {
      return held.GetLockCount() == 0 && ElapsedMs(held.GetTimeStamp()) > kLongestRest;
    });
  }
}

void CResourceCache::DumpNames(std::string_view path) const {
  std::string names;
  for (const Type& type : m_types) {
    for (const auto& resource : type.resources) names += resource->GetName() + '\n';
  }
  platform::WriteFile(path, names);
}
