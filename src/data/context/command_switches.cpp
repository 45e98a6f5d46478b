#include "data/context/command_switches.h"

#include <variant>

#include "base/text.h"
#include "data/client_context.h"
#include "render/renderer.h"
#include "res/wave.h"

namespace {

struct Switch {
  std::string_view command, otherCommand;
  std::variant<int CClientContext::*, int*, bool*> value;
};

using Context = CClientContext;
constexpr Switch kSwitches[] = {
    {"/bgm", "/음악", &Context::m_isBgmOn},
    {"/effect", "/이펙트", &Context::m_isEffectOn},
    {"/sound", "/효과음", &g_effectSoundOn},
    {"/skillsnap", {}, &Context::m_monsterSnapOn_Skill},
    {"/snap", {}, &Context::m_monsterSnapOn_NoSkill},
    {"/itemsnap", {}, &Context::m_isItemSnap},
    {"/miss", {}, &Context::m_bMakeMissEffect},
    {"/fog", {}, &Context::m_isFogOn},
    {"/noshift", "/ns", &Context::m_isNoShift},
    {"/aura", {}, &Context::m_isAuraOn},
    {"/noctrl", "/nc", &Context::m_isNoCtrl},
    {"/skillfail", "/sf", &Context::m_isSkillFailMsgOn},
    {"/notalkmsg", "/nm", &Context::m_isNoTalkMsgOn},
    {"/lightmap", {}, &g_lightmapOn},
    {"/quickspell", "/q1", &Context::m_isQuickSpellOn},
    {"/quickspell2", "/q2", &Context::m_isQuickSpell2On},
    {"/notrade", "/nt", &Context::m_isNoTradeOn},
    {"/window", "/wi", &Context::m_isWindowCmdOn},
    {"/notalkmsg2", "/nm2", &Context::m_isNoTalkMsg2On},
    {"/호문지능", "/hoai", &Context::m_onHoUserAI},
    {"/loginout", "/li", &Context::m_isLoginOutMsgOn},
    {"/shopping", "/sh", &Context::m_isShoppingOn},
    {"/용병지능", "/merai", &Context::m_onMerUserAI},
    {"/상태정보", "/stateinfo", &Context::m_isStateInfoOn},
    {"/monsterhp", {}, &Context::m_isMonsterHpOn},
};

// Calls work with the setting; false when the command has none.
template <class Work>
bool Visit(std::string_view command, Work work) {
  for (const Switch& row : kSwitches) {
    if (command.empty() || (!EqualsIgnoreCase(command, row.command) && !EqualsIgnoreCase(command, row.otherCommand))) {
      continue;
    }
    if (const auto* member = std::get_if<int CClientContext::*>(&row.value)) {
      work(CClientContext::GetInstance().**member);
    } else if (const auto* number = std::get_if<int*>(&row.value)) {
      work(**number);
    } else {
      work(*std::get<bool*>(row.value));
    }
    return true;
  }
  return false;
}

}  // namespace

int GetCommandSwitch(std::string_view command) {
  int result = -1;
  Visit(command, [&](const auto& value) { result = value & 0xFF; });
  return result;
}

void SetCommandSwitch(std::string_view command, int newValue) {
  Visit(command, [&](auto& value) { value = newValue; });
}
