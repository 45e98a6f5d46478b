// Files of sprites and palettes, and what else the looks of actors need.
#include <algorithm>

#include "app/playback.h"
#include "base/text.h"
#include "data/client_context.h"
#include "platform/files.h"
#include "res/act_res.h"
#include "res/spr_res.h"
#include "res/ui_resource_mgr.h"

using Paths = CUIResourceMgr;

void CClientContext::LoadShadowFactors() {
  m_shadowFactorMap.assign(m_jobNameTable.size(), 1);
  for (int job = 0; m_luaHost && job < static_cast<int>(m_jobNameTable.size()); ++job) {
    double factor = 0;
    if (m_luaHost->CallFunc("ReqshadowFactor", "d>l", job, &factor) && factor >= 0)
      m_shadowFactorMap[job] = static_cast<float>(factor);
  }
}

float CClientContext::GetNpcLocationRadius(int job) {
  int radius = 0;
  if (m_luaHost) m_luaHost->CallFunc("GetNpcLocationRadius", "d>d", job, &radius);
  if (radius != 0) return static_cast<float>(radius) * 2 + 1;
  return job >= 0 && job < std::ssize(m_shadowFactorMap) ? m_shadowFactorMap[job] : 1;
}

std::string CClientContext::GetBodyActName(int job, int sex) const { return Paths::GetBodyPath(Paths::kAct, job, sex); }

std::string CClientContext::GetBodySprName(int job, int sex) const { return Paths::GetBodyPath(Paths::kSpr, job, sex); }

std::string CClientContext::GetHeadActName(int job, int sex, int& head) const {
  return Paths::GetHeadPath(Paths::kAct, job, sex, head);
}

std::string CClientContext::GetHeadSprName(int job, int sex, int& head) const {
  return Paths::GetHeadPath(Paths::kSpr, job, sex, head);
}

std::string CClientContext::GetImfName(int job, int sex, int /*value*/) const { return Paths::GetImfPath(job, sex); }

std::string CClientContext::GetAccessoryActName(int job, int sex, int& head, int accessory) const {
  return Paths::GetAccessoryPath(Paths::kAct, job, sex, head, accessory);
}

std::string CClientContext::GetAccessorySprName(int job, int sex, int& head, int accessory) const {
  return Paths::GetAccessoryPath(Paths::kSpr, job, sex, head, accessory);
}

std::string CClientContext::GetHeadPaletteName(int head, int job, int sex, int palette) const {
  return Paths::GetHeadPalettePath(head, job, sex, palette);
}

std::string CClientContext::GetBodyPaletteName(int job, int sex, int palette) const {
  return Paths::GetBodyPalettePath(job, sex, palette);
}

std::string CClientContext::GetShieldActName(int job, int sex, int shield) const {
  return Paths::GetShieldPath(Paths::kAct, job, sex, shield);
}

std::string CClientContext::GetShieldSprName(int job, int sex, int shield) const {
  return Paths::GetShieldPath(Paths::kSpr, job, sex, shield);
}

std::string CClientContext::GetRobeActName(int job, int sex, int robe, bool isRiding) const {
  return Paths::GetRobePath(Paths::kAct, job, sex, robe, isRiding);
}

std::string CClientContext::GetRobeSprName(int job, int sex, int robe, bool isRiding) const {
  return Paths::GetRobePath(Paths::kSpr, job, sex, robe, isRiding);
}

std::string CClientContext::GetWeaponActName(int job, int sex, int weapon, int weaponId) const {
  return Paths::GetWeaponPath(Paths::kAct, job, sex, weapon, weaponId);
}

std::string CClientContext::GetWeaponSprName(int job, int sex, int weapon, int weaponId) const {
  return Paths::GetWeaponPath(Paths::kSpr, job, sex, weapon, weaponId);
}

std::string CClientContext::GetWeaponTrailActName(int job, int sex, int weapon, int weaponId, int trailKind) const {
  return Paths::GetWeaponEffectPath(Paths::kAct, job, sex, weapon, weaponId, trailKind);
}

std::string CClientContext::GetWeaponTrailSprName(int job, int sex, int weapon, int weaponId, int trailKind) const {
  return Paths::GetWeaponEffectPath(Paths::kSpr, job, sex, weapon, weaponId, trailKind);
}

CActRes* CClientContext::GetAccessoryActRes(int sex, std::string_view name) const {
  return CResourceCache::GetInstance().Get<CActRes>(Paths::GetAccessoryPathByName(Paths::kAct, sex, name));
}

CSprRes* CClientContext::GetAccessorySprRes(int sex, std::string_view name) const {
  return CResourceCache::GetInstance().Get<CSprRes>(Paths::GetAccessoryPathByName(Paths::kSpr, sex, name));
}

int CClientContext::ReplaceZeroHeadStyle(int headStyle, int job) {
  if (headStyle != 0) return headStyle;
  return job >= 1 && job <= 6 ? job + 1 : 1;
}

void CClientContext::LockCommonSprites() {
  const auto lock = [](std::initializer_list<const char*> names) {
    for (const char* name : names)
      if (CRes* resource = CResourceCache::GetInstance().GetRes(name)) resource->Lock();
  };
  lock({"shadow.act", "shadow.spr"});
  // The cursor and the numbers keep their size when sprites are halved.
  const bool isHalfWidth = std::exchange(g_sprHalfWidth, false), isHalfHeight = std::exchange(g_sprHalfHeight, false);
  lock({"cursors.act", "cursors.spr", "이팩트\\숫자.act", "이팩트\\숫자.spr"});
  g_sprHalfWidth = isHalfWidth;
  g_sprHalfHeight = isHalfHeight;
}

std::string CClientContext::GetItemSpritePath(std::string_view resourceName) {
  const std::string path = "아이템\\" + std::string(resourceName);
  return CResourceCache::GetInstance().IsExist(path + ".act") ? path : "아이템\\am_berserkpitcher";
}

std::string CClientContext::GetEmblemFileName(int guildId, int emblemVersion) const {
  if (emblemVersion <= 0) return FormatToString("..\\data\\texture\\effect\\flagGraffiti%d.ebm", guildId);
  std::string name = FormatToString("_%d_%d.ebm", guildId, emblemVersion);
  if (!g_isReplayViewer) return platform::SafeFileName(m_fileServerName) + name;
  // A replay doesn't tell its server: what it brought itself comes first, then what any server has sent.
  if (CResourceCache::GetInstance().IsExist(name)) return name;
  static const std::vector<std::string> stored = platform::ListFolder("_tmpEmblem", "*.ebm");  // the viewer adds none
  const auto found = std::ranges::find_if(stored, [&](const std::string& file) { return file.ends_with(name); });
  return found != stored.end() ? *found : name;
}
