#include "res/ui_resource_mgr.h"

#include "base/text.h"
#include "data/client_context.h"
#include "data/jobs/job_rules.h"

namespace {

constexpr int kArenaHat = 185;  // has a shape for each head
constexpr int kLastHead = 27, kUnknownHead = 13;

const char* GetExtension(int kind) { return kind == CUIResourceMgr::kAct ? "act" : "spr"; }

const CClientContext& Context() { return CClientContext::GetInstance(); }

std::string MakeWeaponPath(int kind, int jobIndex, int sex, int weapon, int weaponId, const char* suffix) {
  const std::string name = weaponId == -1 ? Context().GetWeaponName(weapon) : '_' + std::to_string(weaponId);
  return FormatToString("인간족\\%s_%s%s%s.%s", Context().GetJobWeaponFolder(jobIndex), Context().GetSexName(sex), name,
                        suffix, GetExtension(kind));
}

}  // namespace

std::string CUIResourceMgr::GetBodyPath(int kind, int job, int sex) {
  const std::string& sexName = Context().GetSexName(sex);
  return FormatToString("인간족\\몸통\\%s\\%s_%s.%s", sexName,
                        Context().GetBodyJobName(CClientContext::GetJobIndex(job)), sexName, GetExtension(kind));
}

std::string CUIResourceMgr::GetHeadPath(int kind, int /*job*/, int sex, int& head) {
  if (head < 0 || head > kLastHead) head = kUnknownHead;
  const std::string& sexName = Context().GetSexName(sex);
  return FormatToString("인간족\\머리통\\%s\\%s_%s.%s", sexName, Context().GetHeadNum(sex != 0, head), sexName,
                        GetExtension(kind));
}

std::string CUIResourceMgr::GetAccessoryPath(int kind, int /*job*/, int sex, int head, int accessory) {
  if (accessory == 0 || (accessory == kArenaHat && head > kLastHead)) return {};
  const std::string& name = Context().GetAccessoryName(accessory);
  if (name.empty()) return {};
  const std::string& sexName = Context().GetSexName(sex);
  const char* extension = GetExtension(kind);
  if (accessory != kArenaHat) return FormatToString("악세사리\\%s\\%s%s.%s", sexName, sexName, name, extension);
  return FormatToString("악세사리\\%s\\%s_격전마당%s.%s", sexName, sexName, Context().GetHeadNum(sex, head), extension);
}

std::string CUIResourceMgr::GetAccessoryPathByName(int kind, int sex, std::string_view name) {
  const std::string& sexName = Context().GetSexName(sex);
  return FormatToString("sprite\\악세사리\\%s\\%s%s.%s", sexName, sexName, name, GetExtension(kind));
}

std::string CUIResourceMgr::GetHeadPalettePath(int head, int job, int sex, int palette) {
  const int style = CClientContext::ReplaceZeroHeadStyle(head, job);
  return FormatToString("머리\\머리%s_%s_%d.pal", Context().GetHeadNum(sex, style), Context().GetSexName(sex), palette);
}

std::string CUIResourceMgr::GetBodyPalettePath(int job, int sex, int palette) {
  const int first = IsRepaintedJob(job);
  return FormatToString("몸\\%s_%s_%d.pal", Context().GetJobBodyPalName(CClientContext::GetJobIndex(job)),
                        Context().GetSexName(sex), palette >= 2 ? palette : first);
}

std::string CUIResourceMgr::GetShieldPath(int kind, int job, int sex, int shield) {
  const int type = GetShieldType(shield);
  if (type == 0 || !CClientContext::IsShieldUsable(job, type)) return {};
  return FormatToString("방패\\%s_%s%s.%s", Context().GetJobWeaponFolder(CClientContext::GetJobIndex(job)),
                        Context().GetSexName(sex), Context().GetShieldName(type), GetExtension(kind));
}

std::string CUIResourceMgr::GetRobePath(int kind, int job, int sex, int robe, bool isRiding) {
  CLuaHost* host = Context().m_luaHost;
  std::string name;
  if (robe > 0 && host) host->CallFunc("ReqRobSprName", "d>s", robe, &name);
  if (name.empty()) return {};
  const int index = CClientContext::GetJobIndex(isRiding ? CClientContext::GetRidingJob(job) : job);
  const std::string& sexName = Context().GetSexName(sex);
  return FormatToString("sprite\\로브\\%s\\%s\\%s_%s.%s", name, sexName, Context().GetBodyJobName(index), sexName,
                        GetExtension(kind));
}

std::string CUIResourceMgr::GetWeaponPath(int kind, int jobIndex, int sex, int weapon, int weaponId) {
  return MakeWeaponPath(kind, jobIndex, sex, weapon, weaponId, "");
}

std::string CUIResourceMgr::GetWeaponEffectPath(int kind, int jobIndex, int sex, int weapon, int weaponId,
                                                int glowKind) {
  return MakeWeaponPath(kind, jobIndex, sex, weapon, weaponId, glowKind == 0 ? "_검광" : "_발광");
}

std::string CUIResourceMgr::GetImfPath(int job, int sex) {
  return FormatToString("%s_%s.imf", Context().GetImfJobName(CClientContext::GetJobIndex(job)),
                        Context().GetSexName(sex));
}
