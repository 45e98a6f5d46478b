#include "ui/manager/skin_mgr.h"

#include <utility>

#include "app/messages.h"
#include "base/text.h"
#include "fs/unzip.h"
#include "platform/files.h"
#include "res/bitmap_res.h"
#include "ui/interface_bitmap.h"

namespace {

constexpr std::string_view kSkinFolder = "skin\\", kUnpackedFolder = "_tmpskin_\\", kZip = ".zip";
constexpr std::string_view kClientFolder = "..\\..\\";  // from the folder of the interface's pictures

}  // namespace

CSkinMgr& CSkinMgr::GetInstance() {
  static CSkinMgr instance;
  return instance;
}

void CSkinMgr::RemoveUnpackedSkins() { platform::RemoveTree(kUnpackedFolder); }

void CSkinMgr::RefreshSkinList() {
  m_skins.clear();
  m_curSkin = -1;
  for (std::string& name : platform::ListFolder(kSkinFolder)) {
    const bool isFolder = platform::IsFolder(std::string(kSkinFolder) + name);
    if (!isFolder) {
      if (!LowerAscii(name).ends_with(kZip) || name.size() == kZip.size()) continue;
      name.resize(name.size() - kZip.size());
    }
    if (name == m_curSkinName) m_curSkin = GetSkinCount();
    m_skins.push_back({std::move(name), !isFolder});
  }
}

std::string CSkinMgr::GetSkinName(int index) const {
  return index >= 0 && index < GetSkinCount() ? m_skins[index].name : kBasicSkin;
}

std::string CSkinMgr::GetCurSkinPath() const {
  if (m_curSkin < 0 || m_curSkin >= GetSkinCount()) return kBasicSkin;
  const Skin& skin = m_skins[m_curSkin];
  return FormatToString("%s%s%s\\", kClientFolder, skin.isZip ? kUnpackedFolder : kSkinFolder, skin.name);
}

std::string CSkinMgr::PrepareCurSkin() {
  if (m_curSkin < 0 || m_curSkin >= GetSkinCount()) return {};
  ExtractZipSkin();
  return GetCurSkinPath();
}

void CSkinMgr::SetCurSkin(int index) {
  if (index == m_curSkin) return;
  m_curSkin = index;
  m_curSkinName = GetCurSkinName();
  CResourceCache::GetInstance().UnloadUnlockedByExt("bmp");
}

// Asked for at each picture, so that a skin that can't be unpacked is tried only once.
void CSkinMgr::ExtractZipSkin() {
  if (m_curSkin < 0 || m_curSkin >= GetSkinCount()) return;
  Skin& skin = m_skins[m_curSkin];
  if (!skin.isZip || std::exchange(skin.isUnpacked, true)) return;
  const std::string folder = std::string(kUnpackedFolder) + skin.name;
  if (!platform::FileExists(folder)) Unzip(std::string(kSkinFolder) + skin.name + std::string(kZip), folder);
}

ColorRef CSkinMgr::GetColorChip(int column, int row) const {
  const CBitmapRes* chips = GetInterfaceBitmap("유저인터페이스\\colorchip.bmp");
  if (!chips) return Rgb(255, 255, 255);
  const Argb color(chips->GetPixel(column, row));
  return Rgb(color.R(), color.G(), color.B());
}
