#include <string>

#include "app/client_info.h"
#include "base/code_page.h"
#include "data/client_context.h"
#include "data/skills/skill_info.h"
#include "ui/manager/player_settings.h"
#include "ui/window_mgr.h"

// What a character's shortcut slots show, and at which level it uses its skills. Characters without settings start
// afresh: what the one before them had is not theirs.

namespace {

constexpr std::size_t kNameBytes = 32;

PlayerSettings GetShortcutSettings() {
  constexpr std::string_view kTestServers = "룸벡";  // they share their settings
  const std::string& server = CClientContext::GetInstance().m_serverName;
  const bool isTest = server.find(kTestServers) != server.npos;
  return PlayerSettings("ShortcutItem\\" + (isTest ? std::string(kTestServers) : server));
}

std::string GetSlotValue(const char* name, int slot) {
  return name + std::to_string(slot) + std::to_string(g_serviceType) +
         std::to_string(CClientContext::GetInstance().m_selectedSlot);
}

}  // namespace

void UIWindowMgr::LoadShortcutItems() {
  const PlayerSettings settings = GetShortcutSettings();
  CClientContext& context = CClientContext::GetInstance();
  context.ResetShortcutNames();
  context.ClearShortcutUseLevels();
  for (int slot = 0; slot < CClientContext::kShortcutSlots; ++slot) {
    context.m_shortcutPage =
        static_cast<std::uint8_t>(slot / CClientContext::kSlotsOfPage);  // equal names give way within a page
    const std::string name = settings.GetText(GetSlotValue("SITEM", slot), kNameBytes).value_or("nothing");
    const int level = settings.GetNumber(GetSlotValue("S_SKILL_USE_LEVEL", slot)).value_or(0);
    if (name.starts_with('#')) {
      context.SetShortcutNameAndLevel(name, level, slot);
    } else {
      context.SetShortcutName(name, slot);
      context.SetShortcutUseLevel(level, slot);
    }
  }
  context.m_shortcutPage = 0;
}

void UIWindowMgr::SaveShortcutItems() {
  PlayerSettings settings = GetShortcutSettings();
  const CClientContext& context = CClientContext::GetInstance();
  for (int slot = 0; slot < CClientContext::kShortcutSlots; ++slot) {
    settings.SetText(GetSlotValue("SITEM", slot), CutText(context.GetShortcutName(slot), kNameBytes));
    settings.SetNumber(GetSlotValue("S_SKILL_USE_LEVEL", slot), context.GetShortcutUseLevel(slot));
  }
  settings.Save();
}

// ---- Levels of skills ----

namespace {

struct SkillRange {
  int first, last;
  void (CClientContext::*setLevel)(int id, int level);
  int (CClientContext::*getLevel)(int id) const;
};

constexpr SkillRange kSkills[] = {
    {1, 3035, &CClientContext::SetSkillUseLevel, &CClientContext::GetSkillUseLevel},
    {8000, 8044, &CClientContext::SetHomunSkillUseLevel, &CClientContext::GetHomunSkillUseLevel},
    {8200, 8442, &CClientContext::SetMerSkillUseLevel, &CClientContext::GetMerSkillUseLevel}};

constexpr char kSkillLevels[] = "SkillUseLevelInfo";

std::string GetSkillValue(int id) {
  return GetSkillIdName(id) + std::to_string(CClientContext::GetInstance().m_selectedSlot);
}

}  // namespace

void UIWindowMgr::LoadSkillUseLevels() {
  const PlayerSettings settings(kSkillLevels);
  for (const SkillRange& range : kSkills) {
    for (int id = range.first; id <= range.last; ++id) {
      const int level = settings.GetNumber(GetSkillValue(id)).value_or(0);
      (CClientContext::GetInstance().*range.setLevel)(id, level != 0 && IsLevelUseSkill(id) ? level : 0);
    }
  }
}

void UIWindowMgr::SaveSkillUseLevels() {
  PlayerSettings settings(kSkillLevels);
  for (const SkillRange& range : kSkills) {
    for (int id = range.first; id <= range.last; ++id) {
      settings.SetNumber(GetSkillValue(id), (CClientContext::GetInstance().*range.getLevel)(id));
    }
  }
  settings.Save();
}
