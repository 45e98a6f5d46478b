#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/color.h"

// Folders and archives below "skin\" that bring interface pictures of their own.
class CSkinMgr {
 public:
  static constexpr char kBasicSkin[] = "<Basic Skin>";
  static CSkinMgr& GetInstance();

  void RefreshSkinList();
  int GetSkinCount() const { return static_cast<int>(m_skins.size()); }
  std::string GetSkinName(int index) const;
  std::string GetCurSkinName() const { return GetSkinName(m_curSkin); }
  std::string GetCurSkinPath() const;
  std::string PrepareCurSkin();  // its folder, unpacked if need be; empty for the basic skin
  void SetCurSkin(int index);
  void ExtractZipSkin();
  void RemoveUnpackedSkins();                        // they last for one run
  ColorRef GetColorChip(int column, int row) const;  // colours of boxes, from the skin's own picture

  std::string m_curSkinName = kBasicSkin;  // what the options hold
  int m_curSkin = -1;                      // -1: the basic skin

 private:
  struct Skin {
    std::string name;
    bool isZip = false, isUnpacked = false;
  };
  std::vector<Skin> m_skins;
};
