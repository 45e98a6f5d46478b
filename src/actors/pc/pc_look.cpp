// Which files a player's character is drawn from.
#include <algorithm>

#include "actors/pc/pc.h"
#include "app/client_info.h"
#include "app/messages.h"
#include "base/text.h"
#include "data/client_context.h"
#include "data/id_list.h"
#include "data/jobs/job_rules.h"
#include "effects/effect_id.h"

namespace {

constexpr IdRange kLightWeapons[] = {{1, 7}, {16, 18}, {25, 30}};  // their blows leave a light
constexpr int kAnyItem = -1;                                       // the weapon type's own sprite

struct WeaponStandIn {
  std::string_view jobs, types;
  int drawnType;
};
constexpr WeaponStandIn kWeaponStandIns[] = {
    {"2, 9, 16, 4003, 4010, 4017, 4025, 4032, 4039", "5", 10},
    {"6, 4007, 4029", "6 to 8", 2},
    {"17, 4018, 4040", "6", 1},
    {"12, 17, 4013, 4018, 4035, 4040, 4059, 4065, 4072, 4079, 4101, 4108", "7, 8", 2},
};

struct BaseClass {
  std::string_view jobs;
  int base;
};
constexpr BaseClass kBaseClasses[] = {
    {"7, 14, 4008, 4015", 1}, {"9, 16, 4010, 4017", 2},  {"10, 18, 4011, 4019", 5}, {"11, 19, 20, 4012, 4020, 4021", 3},
    {"8, 15, 4009, 4016", 4}, {"12, 17, 4013, 4018", 6}, {"4047, 4049", 96},        {"4051, 4052", 100}};

int GetBaseClass(int job) {
  const auto* row = std::ranges::find_if(kBaseClasses, [=](const BaseClass& row) { return IsListed(row.jobs, job); });
  return row == std::end(kBaseClasses) ? 0 : row->base;
}

// The file that the wearer has in that layer when he is given `name`.
template <class T>
ResRef<T> LoadLayerFile(const CPc& wearer, int layer, std::string_view name, const char* ending) {
  CResourceCache& cache = CResourceCache::GetInstance();
  const bool isOfCostume = layer == kLayerBody || layer == kLayerWeapon || layer == kLayerWeaponLight;
  if (!isOfCostume || !IsYellowAccount(wearer.m_gid)) return ResRef(cache.Get<T>(name));
  if (layer == kLayerWeaponLight) return {};
  const char* set = IsSecondOperatorAccount(wearer.m_gid) ? "운영자2" : "운영자";
  const char* sex = wearer.m_sex == 1 ? "남" : "여";
  return ResRef(cache.Get<T>(layer == kLayerBody ? FormatToString("인간족\\몸통\\%s\\%s_%s.%s", sex, set, sex, ending)
                                                 : FormatToString("인간족\\운영자\\%s_%s_검.%s", set, sex, ending)));
}

int GetRightItem(int items) { return items & 0xFFFF; }
int GetLeftItem(int items) { return items >> 16 & 0xFFFF; }

}  // namespace

// ---- Layers ----

void CPc::SetLayerSpr(int layer, std::string_view name) {
  m_layerSprRes[layer] = LoadLayerFile<CSprRes>(*this, layer, name, "Spr");
}

void CPc::SetLayerAct(int layer, std::string_view name) {
  m_layerActRes[layer] = LoadLayerFile<CActRes>(*this, layer, name, "Act");
}

void CPc::SetLayer(int layer, std::string_view actName, std::string_view sprName) {
  SetLayerAct(layer, actName);
  SetLayerSpr(layer, sprName);
}

std::string CPc::GetLayerSprName(int layer) const {
  return m_layerSprRes[layer] ? m_layerSprRes[layer]->GetName() : "";
}

std::string CPc::GetLayerActName(int layer) const {
  return m_layerActRes[layer] ? m_layerActRes[layer]->GetName() : "";
}

CPc::LayerNames CPc::GetSprNames() const {
  LayerNames names;
  for (int layer = 0; layer < kPcLayers; ++layer) names[layer] = GetLayerSprName(layer);
  return names;
}

CPc::LayerNames CPc::GetActNames() const {
  LayerNames names;
  for (int layer = 0; layer < kPcLayers; ++layer) names[layer] = GetLayerActName(layer);
  return names;
}

void CPc::SetSprNames(const LayerNames& names) {
  for (int layer = 0; layer < kPcLayers; ++layer) SetLayerSpr(layer, names[layer]);
}

void CPc::SetActNames(const LayerNames& names) {
  for (int layer = 0; layer < kPcLayers; ++layer) SetLayerAct(layer, names[layer]);
}

// Without the robe and the colour of the clothes.
void CPc::CopyLookOf(const CPc& source) {
  m_actRes = source.m_actRes;
  m_isPalette = 0;
  m_headPalette = source.m_headPalette;
  m_headPaletteName = source.m_headPaletteName;
  m_headPaletteRes = source.m_headPaletteRes;
  SetSprNames(source.GetSprNames());
  SetActNames(source.GetActNames());
  m_imfName = source.m_imfName;
  m_imfRes = source.m_imfRes;
}

// ---- The whole look ----

void CPc::SetLook(const ActorLook& look) {
  SetSex(look.sex);
  m_head = look.head;
  m_weapon = look.weapon;
  m_shield = look.shield;
  m_headPalette = look.headPalette;
  m_isPalette = look.bodyPalette;
  SetJob(look.job);  // it may settle his sex
  if (const int body = GetBodyJob(look.job, m_effectState); body != look.job) SetJob(body);
  SetHead(look.head);
  SetWeapon(look.weapon);
  SetAccessory1(look.accessory1);
  SetAccessory2(look.accessory2);
  SetAccessory3(look.accessory3);
  SetShield(look.shield);
  UpdateImf();
  ApplyHeadPalette();
  SetBodyPalette(look.bodyPalette);
}

void CPc::SetLook2(const ActorLook& look) {
  SetSex(look.sex);
  m_head = look.head;
  m_weapon = look.weapon;
  m_headPalette = look.headPalette;
  const int left = GetLeftItem(look.weapon);
  m_shield = CClientContext::GetItemViewId(left) < 0 ? GetShieldType(left) : 0;
  StoreBodyPalette(look.bodyPalette, look.job);
  SetJob(GetBodyJob(look.job, look.effectState));
  SetHead(look.head);
  SetAccessory1(look.accessory1);
  SetAccessory2(look.accessory2);
  SetAccessory3(look.accessory3);
  if (HasHandsFree(look.effectState)) {
    SetWeaponItems(HoldsTwoWeapons(GetEffectiveJob()) ? look.weapon : GetRightItem(look.weapon));
    SetShield(m_shield);
  }
  UpdateImf();
  ApplyHeadPalette();
  ApplyBodyPalette();
}

// ---- Body and head ----

// Festive clothes and mounts are jobs of their own.
int CPc::GetBodyJob(int job, int option) const {
  if (IsBodyOptionBit12(option)) return 22;
  if (IsBodyOptionBit16(option) && !IsBodyOptionBit15(option)) return 26;
  if (IsBodyOptionBit18(option) && !IsBodyOptionBit15(option)) return 27;
  return m_isRiding == 1 ? CClientContext::GetRidingJob(job) : job;
}

void CPc::SetJobLook(int job) {
  constexpr IdRange kMensJobs[] = {19, 4020, 4042, 4068, 4075}, kWomensJobs[] = {20, 4021, 4043, 4069, 4076};
  CClientContext& context = CClientContext::GetInstance();
  if (IsListed(kMensJobs, job)) m_sex = 1;
  if (IsListed(kWomensJobs, job)) m_sex = 0;
  m_shadowZoom = context.GetNpcLocationRadius(job);
  if (const int monster = GetJobOverride(); monster > 0) {
    SetLayer(kLayerBody, context.GetMonsterActName(monster), context.GetMonsterSprName(monster));
  } else {
    const int body = GetBodyJob(job, m_effectState);
    SetLayer(kLayerBody, context.GetBodyActName(body, m_sex), context.GetBodySprName(body, m_sex));
  }
  SetSpriteFiles({m_layerSprRes[kLayerBody], m_layerActRes[kLayerBody]});
}

void CPc::SetHead(int head) {
  const CClientContext& context = CClientContext::GetInstance();
  m_head = head;
  SetLayerAct(kLayerHead, context.GetHeadActName(GetEffectiveJob(), m_sex, m_head));
  SetLayerSpr(kLayerHead, context.GetHeadSprName(GetEffectiveJob(), m_sex, m_head));
}

void CPc::SetAccessory(int layer, int accessory) {
  const CClientContext& context = CClientContext::GetInstance();
  SetLayerAct(layer, context.GetAccessoryActName(GetEffectiveJob(), m_sex, m_head, accessory));
  SetLayerSpr(layer, context.GetAccessorySprName(GetEffectiveJob(), m_sex, m_head, accessory));
}

void CPc::SetAccessory1(int accessory) { SetAccessory(kLayerAccessory1, m_accessory1 = accessory); }

void CPc::SetAccessory2(int accessory) {
  SetAccessory(kLayerAccessory2, m_accessory2 = accessory);
  if (!HasEffect(kEffectRisingWhiteSpecks)) return;
  for (const int effect : {kEffectRisingWhiteSpecks, kEffectGreenRings, kEffectPulsingGreenSparkle})
    SendMsg(this, AM_STOP_EFFECT, effect);
}

void CPc::SetAccessory3(int accessory) { SetAccessory(kLayerAccessory3, m_accessory3 = accessory); }

void CPc::UpdateImf() {
  m_imfName = CClientContext::GetInstance().GetImfName(GetEffectiveJob(), m_sex, m_head);
  m_imfRes = ResRef(CResourceCache::GetInstance().Get<CImfRes>(m_imfName));
}

void CPc::SetLookValue41(int robe, int keep) {
  if (!keep) m_robe = robe;
}

CSprRes* CPc::GetBaseClassBodySprRes() const {
  return CResourceCache::GetInstance().Get<CSprRes>(
      CClientContext::GetInstance().GetBodySprName(GetBaseClass(GetEffectiveJob()), m_sex));
}

CActRes* CPc::GetBaseClassBodyActRes() const {
  return CResourceCache::GetInstance().Get<CActRes>(
      CClientContext::GetInstance().GetBodyActName(GetBaseClass(GetEffectiveJob()), m_sex));
}

// ---- Colours ----

void CPc::SetHeadPalette(int palette) {
  m_headPalette = palette;
  ApplyHeadPalette();
}

void CPc::ApplyHeadPalette() {
  if (m_headPalette == 0) return;
  m_headPaletteName = CClientContext::GetInstance().GetHeadPaletteName(m_head, GetEffectiveJob(), m_sex, m_headPalette);
  m_headPaletteRes = ResRef(CResourceCache::GetInstance().Get<CPaletteRes>(m_headPaletteName));
}

void CPc::StoreBodyPalette(int palette, int job) { m_isPalette = palette >= 2 ? palette : IsRepaintedJob(job); }

void CPc::SetBodyPalette(int palette) {
  StoreBodyPalette(palette, GetEffectiveJob());
  ApplyBodyPalette();
}

void CPc::ApplyBodyPalette() {
  if (m_isPalette) SetPalName(CClientContext::GetInstance().GetBodyPaletteName(GetEffectiveJob(), m_sex, m_isPalette));
}

// ---- Hands ----

bool CPc::HasHandsFree(int option) const {
  return m_isRiding < 1 && !IsBodyOptionBit12(option) && !IsBodyOptionBit16(option) && !IsBodyOptionBit18(option);
}

void CPc::SetShield(int typeOrItem) {
  const CClientContext& context = CClientContext::GetInstance();
  const int job = GetEffectiveJob();
  m_shield = GetShieldType(typeOrItem);
  SetLayer(kLayerShield, context.GetShieldActName(job, m_sex, m_shield),
           context.GetShieldSprName(job, m_sex, m_shield));
}

void CPc::SetWeaponLayer(int jobIndex, int type, int itemId) {
  const CClientContext& context = CClientContext::GetInstance();
  SetLayer(kLayerWeapon, context.GetWeaponActName(jobIndex, m_sex, type, itemId),
           context.GetWeaponSprName(jobIndex, m_sex, type, itemId));
}

void CPc::SetWeaponLightLayer(int jobIndex, int type, int itemId, int variant) {
  const CClientContext& context = CClientContext::GetInstance();
  SetLayer(kLayerWeaponLight, context.GetWeaponTrailActName(jobIndex, m_sex, type, itemId, variant),
           context.GetWeaponTrailSprName(jobIndex, m_sex, type, itemId, variant));
}

void CPc::SetWeapon(int type) {
  const int job = GetEffectiveJob(), jobIndex = CClientContext::GetJobIndex(job);
  m_weapon = type;
  SetLayer(kLayerWeapon, "", "");
  SetLayer(kLayerWeaponLight, "", "");
  if (type == 0 || !CClientContext::IsWeaponShownForJob(job, type)) return;
  SetWeaponLayer(jobIndex, type, kAnyItem);
  if (IsListed(kLightWeapons, type)) SetWeaponLightLayer(jobIndex, type, kAnyItem);
}

void CPc::SetWeaponItems(int items) {
  constexpr IdRange kWithLightOnly[] = {{4084, 4087}, 4111, 4112};
  const int job = GetEffectiveJob(), jobIndex = CClientContext::GetJobIndex(job);
  m_weapon = items;
  if (!HasHandsFree(m_effectState)) return;
  SetLayer(kLayerWeapon, "", "");
  SetLayer(kLayerWeaponLight, "", "");
  if (IsListed(kWithLightOnly, job)) return SetWeaponLightLayer(jobIndex, 0, kAnyItem);
  if (IsKickerJob(job)) return SetWeaponLightLayer(jobIndex, 0, kAnyItem, 1);
  if (items == 0) return;
  if (CClientContext::GetItemViewId(GetLeftItem(items)) < 1) return SetOneWeapon(jobIndex, items);

  int type = CClientContext::GetDualWeaponType(GetRightItem(items), GetLeftItem(items));
  if (type == 0 && HoldsTwoWeapons(job)) type = 2;
  SetWeaponLayer(jobIndex, type, kAnyItem);
  if (IsListed(kLightWeapons, type)) SetWeaponLightLayer(jobIndex, type, kAnyItem);
}

// A few items have sprites of their own; the others look like their type.
void CPc::SetOneWeapon(int jobIndex, int items) {
  constexpr int kUnseenItem = 1599, kUnseenType = 12;
  constexpr IdRange kHidesThatType[] = {8, 4009, 4031, 4057, 4063, 4099};
  const CClientContext& context = CClientContext::GetInstance();
  CResourceCache& cache = CResourceCache::GetInstance();
  const int item = GetRightItem(items), type = CClientContext::GetItemViewId(item), drawn = GetWeaponDrawType(type);
  if (cache.IsExist(context.GetWeaponActName(jobIndex, m_sex, type, item))) {
    SetWeaponLayer(jobIndex, type, item);
  } else {
    if (type == -1 || type == 0 || item == kUnseenItem) return;
    if (type == kUnseenType && IsListed(kHidesThatType, GetEffectiveJob())) return;
    if (cache.IsExist(context.GetWeaponActName(jobIndex, m_sex, drawn, kAnyItem)))
      SetWeaponLayer(jobIndex, drawn, kAnyItem);
  }
  if (!IsListed(kLightWeapons, drawn)) return;
  const bool hasOwnLight = cache.IsExist(context.GetWeaponTrailSprName(jobIndex, m_sex, drawn, item, 0));
  SetWeaponLightLayer(jobIndex, drawn, hasOwnLight ? item : kAnyItem);
}

int CPc::GetWeaponDrawType(int type) const {
  for (const WeaponStandIn& row : kWeaponStandIns) {
    if (IsListed(row.jobs, GetEffectiveJob()) && IsListed(row.types, type)) return row.drawnType;
  }
  return type;
}

// ---- Manner: below 0 he may not speak, and a sign says so ----

void CPc::SetLookValue39(int value) {
  if (value < 0) {
    SendMsg(this, AM_EMOTION, kSilencedEmotion);
  } else {
    SendMsg(this, AM_REMOVE_EMOTION34);
  }
  m_lookValue39 = value;
}

void CPc::SetLookValue40(int first, int second) {
  SetLookValue39(first);
  m_lookValue40 = second;
}
