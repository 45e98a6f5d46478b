#include "app/client_info.h"
#include "app/options.h"
#include "data/client_context.h"
#include "data/party_booking_info.h"
#include "quest/navi_mgr.h"

namespace {

// The player's own tabs, else those of the data.
void LoadChatWnds(CLuaHost& host) {
  if (host.LoadFile("SaveData\\ChatWndInfo_U", false, true) && host.IsGlobalTable("ChatSubWnd_1")) return;
  host.LoadFile("Lua Files\\ChatWndInfo\\ChatWndInfo");
}

void ReadChatWndDrag(CLuaHost& host) {
  CClientContext::GetInstance().m_canDragChatWnd = host.GetGlobalInt("CanDragWnd") == 1;
}

struct Step {
  const char* file;
  bool isLoose = false;               // a file of this machine rather than of the data
  void (*work)(CLuaHost&) = nullptr;  // instead of a file
};
constexpr Step Loose(const char* file) { return {file, true}; }
constexpr Step Do(void (*work)(CLuaHost&)) { return {nullptr, false, work}; }

// Later scripts build on what earlier ones define.
constexpr Step kSteps[] = {
    {"Lua Files\\DataInfo\\ChangeDirectoryList"},
    {"Lua Files\\MsgString_KR"},
    {"Lua Files\\Common"},
    {"Lua Files\\wndInfo"},
    {"Lua Files\\HotKey"},
    Loose("SaveData\\UserKeys_s"),
    Do([](CLuaHost&) { ResetDefaultHotKeys(); }),
    {"Lua Files\\Emotion\\EmotionList_F"},
    {"Lua Files\\Emotion\\EmotionList"},
    {"Lua Files\\DataInfo\\NPCIdentity"},
    {"Lua Files\\DataInfo\\jobName_F"},
    {"Lua Files\\DataInfo\\jobName"},
    {"Lua Files\\DataInfo\\PetInfo"},
    {"Lua Files\\DataInfo\\AccessoryId"},
    {"Lua Files\\DataInfo\\accName_F"},
    {"Lua Files\\DataInfo\\accName"},
    {"nckvapfe"},
    Do(LoadChatWnds),
    {"Lua Files\\ChatWndInfo\\ChatWndInfo_F"},
    Do(ReadChatWndDrag),
    {"Lua Files\\SkillInfoz\\jobinheritlist"},
    {"Lua Files\\SkillInfoz\\SkillID"},
    {"Lua Files\\SkillInfoz\\SkillInfoList"},
    {"Lua Files\\SkillInfoz\\SkillDescript"},
    {"Lua Files\\SkillInfoz\\skilltreeview"},
    {"Lua Files\\SkillInfoz\\SkillInfo_F"},
    {"Lua Files\\StateIcon\\EFSTIDs"},
    {"Lua Files\\StateIcon\\StateIconInfo"},
    {"Lua Files\\StateIcon\\StateIconInfo_F"},
    {"Lua Files\\StateIcon\\StateIconImgInfo"},
    {"lua files\\seekparty\\party_booking_config"},
    {"lua files\\seekparty\\party_booking_function"},
    Do([](CLuaHost& host) { CPartyBookingInfo::GetInstance().ReadSettings(host); }),
    Loose("System\\LuaFiles514\\OptionInfo"),
    {"Lua Files\\OptionInfo\\CmdInfo"},
    {"Lua Files\\OptionInfo\\OptionInfo_F"},
    Loose("SaveData\\OptionInfo"),
    {"Lua Files\\DataInfo\\SpriteRobeId"},
    {"Lua Files\\DataInfo\\SpriteRobeName_F"},
    {"Lua Files\\DataInfo\\SpriteRobeName"},
    {"Lua Files\\SprEditInfo\\2DLayerDir_F"},
    {"Lua Files\\SprEditInfo\\BigLayerDir_male"},
    {"Lua Files\\SprEditInfo\\BigLayerDir_female"},
    {"Lua Files\\SprEditInfo\\SmallLayerDir_male"},
    {"Lua Files\\SprEditInfo\\SmallLayerDir_female"},
    {"Lua Files\\Admin\\PCIdentity"},
    {"Lua Files\\RidingSprEditInfo\\RidingSprEditInfo_F"},
    {"Lua Files\\RidingSprEditInfo\\RidingSprEditInfo"},
    {"Lua Files\\DataInfo\\NpcLocationRadius"},
    {"Lua Files\\DataInfo\\NpcLocationRadius_F"},
    {"Lua Files\\Effect\\NewEffect_F"},
    {"Lua Files\\Effect\\NewEffectFrame_F"},
    {"Lua Files\\EffectTool\\EffectToolUtil"},
    {"Lua Files\\SkillEffectInfo\\EffectID"},
    {"Lua Files\\SkillEffectInfo\\ActorState"},
    {"Lua Files\\SkillEffectInfo\\SkillEffectInfoList"},
    {"Lua Files\\SkillEffectInfo\\SkillEffectInfo_F"},
    {"Lua Files\\DataInfo\\VuruvMoveMapServiceList"},
    {"Lua Files\\DataInfo\\VuruvMoveMapServiceList_F"},
    Do([](CLuaHost&) { CClientContext::GetInstance().LoadNavigationFiles(); }),
    {"Lua Files\\DataInfo\\HelpMsgStr"},
    {"Lua Files\\EntryQueue\\EntryQueueList"},
    {"Lua Files\\DataInfo\\WeaponTable"},
    {"Lua Files\\DataInfo\\WeaponTable_F"},
    {"Lua Files\\DataInfo\\JobIdentity"},
    {"Lua Files\\DataInfo\\ShadowTable"},
    {"Lua Files\\DataInfo\\ShadowTable_F"},
};

}  // namespace

void CClientContext::LoadLuaDataFiles() {
  static CLuaHost host;
  if (!m_luaHost) {
    m_luaHost = &host;
    m_luaHost->Reset();
  }
  for (const Step& step : kSteps) {
    if (step.work) {
      step.work(*m_luaHost);
    } else {
      m_luaHost->LoadFile(step.file, !step.isLoose, step.isLoose);
    }
  }
}

void CClientContext::LoadNavigationFiles() {
  const std::string suffix = g_serverType == kServerPrimary  ? "_krpri"
                             : g_serverType == kServerLumvek ? "_krLmv"
                                                             : "_krLoc";
  const auto load = [&](std::string_view name) {
    return m_luaHost->LoadFile("Lua Files\\Navigation\\" + std::string(name) + suffix);
  };
  if (!load("Navi_f")) return;
  for (const char* name :
       {"Navi_Map", "Navi_Npc", "Navi_Mob", "Navi_Link", "Navi_LinkDistance", "Navi_NpcDistance", "Navi_Scroll"}) {
    load(name);
  }
  CNaviMgr::GetInstance().LoadTables(*m_luaHost);
}
