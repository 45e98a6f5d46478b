#include "game/chat/command_switches.h"

#include <algorithm>

#include "app/client_info.h"
#include "app/messages.h"
#include "app/modes/frame_timer.h"
#include "data/client_context.h"
#include "game/chat/chat_command.h"
#include "game/game_mode.h"
#include "game/notices.h"
#include "net/packet_builder.h"
#include "render/renderer.h"
#include "res/wave.h"
#include "ui/signs/balloon_text.h"
#include "ui/window_mgr.h"
#include "world/env_effect.h"
#include "world/view.h"

namespace {

// ---- What follows at once from some of them ----

void SwitchMusic(CGameMode& mode, bool /*isOn*/) { mode.SendMsg(MM_BGM_CHANGED); }

void SwitchEffects(CGameMode& mode, bool isOn) {
  if (mode.m_rswName == "xmas_fild01.rsw" || mode.m_rswName == "xmas.rsw") {
    CEnvEffectMgr& weather = CEnvEffectMgr::GetInstance();
    if (isOn) {
      weather.ForgetWeather();  // snow that still ends would keep the new one away
      weather.LaunchSnow();
    } else {
      weather.EndWeather();
    }
  }
  PacketBuilder(PACKET_CZ_SET_SIMPLE_EFFECTS).U32(!isOn).Send();
}

void SwitchSounds(CGameMode& /*mode*/, bool isOn) {
  if (isOn) g_buttonSoundOnly = 0;
}

void SwitchFog(CGameMode& mode, bool isOn) {
  Chat(isOn ? "Fog On" : "Fog Off", kChatPaleYellow);
  mode.SetupFog(isOn);
}

void SwitchNames(CGameMode& /*mode*/, bool isOn) { SetNameBalloonFlags(isOn, isOn); }

void SwitchLightmaps(CGameMode& /*mode*/, bool isOn) { CEnvEffectMgr::GetInstance().m_useGroundLight = !isOn; }

void SwitchStatusTips(CGameMode& mode, bool isOn) {
  if (!isOn && mode.m_statusTip) mode.m_statusTip->SetShow(0);
}

struct SwitchRow {
  enum Flag {
    kRaisesChat = 1,      // a hidden chat window comes up for the confirmation
    kInOptions = 2,       // an option window shows it
    kNotForScripts = 4,   // so it lasts for one run
    kOnlyForScripts = 8,  // the command itself does nothing
  };
  ChatCommand command;
  std::variant<int CClientContext::*, int*, bool*> setting;
  int onMessage, offMessage;  // 0: none
  int flags = 0;
  void (*follow)(CGameMode& mode, bool isOn) = nullptr;
};

namespace switches {

using enum SwitchRow::Flag;
using Context = CClientContext;

int g_spareSwitch = 0;

constexpr SwitchRow kRows[] = {
    {kCommandBgm, &Context::m_isBgmOn, 31, 32, kRaisesChat | kInOptions, SwitchMusic},
    {kCommandEffect, &Context::m_isEffectOn, 23, 24, kRaisesChat, SwitchEffects},
    {kCommandSkip, &g_isFixedStep, 29, 30, kRaisesChat | kNotForScripts},
    {kCommandSound, &g_effectSoundOn, 27, 28, kInOptions, SwitchSounds},
    {kCommandSkillSnap, &Context::m_monsterSnapOn_Skill, 273, 274, kRaisesChat | kInOptions},
    {kCommandSnap, &Context::m_monsterSnapOn_NoSkill, 271, 272, kRaisesChat | kInOptions},
    {kCommandItemSnap, &Context::m_isItemSnap, 276, 277, kRaisesChat | kInOptions},
    {kCommandMiss, &Context::m_bMakeMissEffect, 317, 318, kRaisesChat},
    {kCommandCamera, &g_isFixedCamera, 319, 320, kRaisesChat},
    {kCommandFog, &Context::m_isFogOn, 0, 0, kInOptions, SwitchFog},
    {kCommandNoShift, &Context::m_isNoShift, 701, 702, kRaisesChat},
    {kCommandAura, &Context::m_isAuraOn, 711, 712, kRaisesChat},
    {kCommandShowName, &Context::m_isShowNameOn, 722, 723, kRaisesChat, SwitchNames},
    {kCommandNoCtrl, &Context::m_isNoCtrl, 717, 718, kRaisesChat | kInOptions},
    {kCommandSkillFail, &Context::m_isSkillFailMsgOn, 730, 731, kRaisesChat},
    {kCommandNoTalkMsg, &Context::m_isNoTalkMsgOn, 734, 733, kRaisesChat},
    {kCommandLightmap, &g_lightmapOn, 0, 0, 0, SwitchLightmaps},
    {kCommandQuickSpell, &Context::m_isQuickSpellOn, 765, 766, kRaisesChat},
    {kCommandQuickSpell2, &Context::m_isQuickSpell2On, 768, 769, kRaisesChat},
    {kCommandNoTrade, &Context::m_isNoTradeOn, 805, 806, kRaisesChat},
    {kCommandWindow, &Context::m_isWindowCmdOn, 850, 851, kRaisesChat},
    {kCommandNoTalkMsg2, &Context::m_isNoTalkMsg2On, 909, 908, kRaisesChat},
    {kCommandHomunAI, &Context::m_onHoUserAI, 1023, 1024, kRaisesChat},
    {kCommandLoginOut, &Context::m_isLoginOutMsgOn, 1044, 1045, kRaisesChat},
    {kCommandShopping, &Context::m_isShoppingOn, 1108, 1109, kRaisesChat},
    {kCommandMerAI, &Context::m_onMerUserAI, 1273, 1274, kRaisesChat},
    {kCommandBattleChat, &Context::m_isBattleChatOn, 1365, 1366, kRaisesChat | kNotForScripts},
    {kCommandTingOnly, &g_buttonSoundOnly, 1498, 1499, kNotForScripts},
    {kCommandSpareSwitch, &g_spareSwitch, 0, 0, kOnlyForScripts},
    {kCommandStateInfo, &Context::m_isStateInfoOn, 1702, 1703, 0, SwitchStatusTips},
    {kCommandMonsterHp, &Context::m_isMonsterHpOn, 2180, 2181, kRaisesChat},
};

}  // namespace switches

const SwitchRow* FindSwitchRow(int command) {
  const auto row = std::ranges::find(switches::kRows, command, &SwitchRow::command);
  return row == std::end(switches::kRows) ? nullptr : row;
}

CommandSwitch GetSwitch(const SwitchRow& row) {
  if (const auto* member = std::get_if<int CClientContext::*>(&row.setting)) {
    return {row.command, &(CClientContext::GetInstance().**member)};
  }
  if (const auto* number = std::get_if<int*>(&row.setting)) return {row.command, *number};
  return {row.command, std::get<bool*>(row.setting)};
}

}  // namespace

int CommandSwitch::Get() const {
  if (const auto* number = std::get_if<int*>(&setting)) return **number & 0xFF;
  return *this ? *std::get<bool*>(setting) : -1;
}

void CommandSwitch::Set(int value) const {
  if (const auto* number = std::get_if<int*>(&setting)) **number = value;
  if (const auto* flag = std::get_if<bool*>(&setting)) **flag = value != 0;
}

bool ToggleCommandSwitch(CGameMode& mode, int command) {
  const SwitchRow* row = FindSwitchRow(command);
  if (!row || row->flags & SwitchRow::kOnlyForScripts) return false;
  const CommandSwitch setting = GetSwitch(*row);
  const bool isOn = setting.Get() == 0;
  setting.Set(isOn);
  if (row->follow) row->follow(mode, isOn);
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  if (row->flags & SwitchRow::kRaisesChat) windows.SendMsg(kShowChat);
  if (row->onMessage) Chat(GetMsgString(isOn ? row->onMessage : row->offMessage), kChatPaleYellow);
  if (row->flags & SwitchRow::kInOptions) {
    for (const WindowId id : {kWndOption, kWndDetailLevel}) windows.Tell(id, UM_REFRESH);
  }
  return true;
}

void ResetNameDisplay() {
  int& isOn = CClientContext::GetInstance().m_isShowNameOn;
  if (g_serviceType == kServiceIndonesia || g_serviceType == kServiceGermany || g_serviceType == kServiceBrazil)
    isOn = 0;
  SetNameBalloonFlags(isOn, isOn);
}

CommandSwitch CGameMode::FindCommandSwitch(std::string_view text) {
  const int command = RecognizeChatCommand(text);
  const SwitchRow* row = FindSwitchRow(command);
  return row && !(row->flags & SwitchRow::kNotForScripts) ? GetSwitch(*row) : CommandSwitch{command, {}};
}

int CGameMode::SetCommandSwitch(std::string_view text, int value) {
  const CommandSwitch found = FindCommandSwitch(text);
  found.Set(value);
  if (found) g_onOffList.push_back({std::string(text), found});
  return found || (!text.empty() && found.command == kCommandUnknown);
}
