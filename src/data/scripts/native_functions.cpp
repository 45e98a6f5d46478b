// What the data's scripts may call. They do not only answer questions: many push their records into the client.
#include "data/scripts/native_functions.h"

#include <algorithm>
#include <vector>

#include "app/messages.h"
#include "app/modes/mode.h"
#include "app/modes/mode_messages.h"
#include "base/code_page.h"
#include "base/errors.h"
#include "base/random.h"
#include "data/client_context.h"
#include "data/scripts/script_rights.h"
#include "data/tables/entry_queue_info.h"
#include "data/tables/move_map_service_info.h"
#include "fs/folders.h"
#include "game/chat/command_switches.h"
#include "game/game_mode.h"

namespace {

constexpr std::size_t kSubChatWnds = 10;

struct RandomEmotion {
  int first, count;
};
constexpr RandomEmotion kRandomEmotions[] = {{58, 6}, {81, 7}};  // one of so many

CClientContext& Context() { return CClientContext::GetInstance(); }

std::vector<std::span<const NativeFunction>>& GetRowsOfOthers() {
  static std::vector<std::span<const NativeFunction>> rows;
  return rows;
}

void TraceValue(std::string_view text) { ShowBox(text, "Lua error"); }

std::string_view GetMessageText(int index) { return index < 0 ? "" : GetMsgString(index); }

std::map<int, SubChatWndInfo>& GetSubChatWnds(std::string_view state) {
  return state == "On" ? Context().m_subChatWndOn : Context().m_subChatWndOff;
}

std::optional<int> SetSubChatWndList(std::string_view state, std::string_view tabName, int x, int y, int width,
                                     int height) {
  if (Context().m_subChatWndOn.size() + Context().m_subChatWndOff.size() >= kSubChatWnds) return std::nullopt;
  std::map<int, SubChatWndInfo>& tabs = GetSubChatWnds(state);
  const int index = static_cast<int>(tabs.size());
  tabs[index] = {std::string(tabName), {}, x, y, width, height};
  return index;
}

void SetSubChatWndOption(std::string_view state, int index, int option, int value) {
  std::map<int, SubChatWndInfo>& tabs = GetSubChatWnds(state);
  const auto tab = tabs.find(index);
  if (tab == tabs.end() || option < 1 || option > static_cast<int>(tab->second.options.size())) return;
  tab->second.options[option - 1] = value != 0;
}

void SetCommandSwitch(std::string_view command, int value) { CGameMode::SetCommandSwitch(command, value); }
int GetCommandSwitch(std::string_view command) { return CGameMode::FindCommandSwitch(command).Get(); }

int SendEmotion(int emotion) {
  if (CMode* mode = CModeController::GetInstance().GetMode()) mode->SendMsg(MM_EMOTION, emotion);
  return emotion;
}

int ReqEmotion(int emotion) {
  if (emotion < 0) return emotion;
  for (const RandomEmotion& random : kRandomEmotions) {
    if (emotion == random.first) return SendEmotion(emotion + GameRand() % random.count);
  }
  return SendEmotion(emotion);
}

void AddSkillList(int tab, int skillId, std::string_view idName, int treePos, int maxLevel, int treeValue) {
  if (idName.empty() || treePos == -1 || maxLevel == -1) return;
  if (skillId >= 2000 && skillId <= 2532) tab = 2;
  if (tab < 0 || tab >= static_cast<int>(Context().m_skillTreeTabs.size())) return;
  SKILL_INFO& skill = Context().m_skillTreeTabs[tab].emplace_back();
  skill.m_isValid = 1;
  skill.m_skillId = skillId;
  skill.m_idName = idName;
  skill.m_treePos = treePos;
  skill.m_maxLevel = maxLevel;
  skill.m_treeValue = treeValue;
}

void AddNeedSkillList(int skillId, int neededId, int neededLevel) {
  if (skillId == -1 || neededId == -1 || neededLevel == -1) return;
  if (SKILL_INFO* skill = FindSkillTreeEntry(skillId)) skill->m_needSkills.emplace_back(neededId, neededLevel);
}

int MakeColor(int red, int green, int blue) { return (red & 0xFF) | (green & 0xFF) << 8 | (blue & 0xFF) << 16; }

void ChangeDirectoryOfDatas(std::string_view name, std::string_view oldFolder, std::string_view newFolder) {
  const std::string from = std::string(oldFolder) + '\\' + std::string(name);
  const std::string to = std::string(newFolder) + '\\' + std::string(name);
  // The name may lead out of the new folder again, which is made all the same.
  for (const std::string& path : {from, to, std::string(newFolder) + "\\new"}) {
    if (!MayScriptChange(path, ScriptAuthor::kService)) return;
  }
  if (platform::FileExists(to) || !platform::FileExists(from)) return;
  if (MakeDirectoryPath(newFolder)) platform::RenameFile(from, to);
}

void AddServiceMap(std::string_view mapName, std::string_view text) {
  CVuruvMoveMapServiceInfo::GetInstance().m_serviceMaps[std::string(mapName)].emplace_back(text);
}

void SetMiniMapPosition(std::string_view mapName, int x, int y) {
  CVuruvMoveMapServiceInfo::GetInstance().m_miniMapPositions[std::string(mapName)] = {static_cast<float>(x),
                                                                                      static_cast<float>(y)};
}

void AddEntryQueue(int id, std::string_view name, std::string_view displayName, int teamSize, int otherTeamSize,
                   int value1, int value2, int value3, int value4, int levelRule, int levelBound1, int levelBound2,
                   std::string_view rewardWin, std::string_view rewardDraw, std::string_view rewardLoss,
                   std::string_view goal, std::string_view imageName) {
  const auto cut = [](std::string_view text) { return std::string(CutText(text, EntryQueueInfo::kTextSize - 1)); };
  const auto byte = [](int value) { return static_cast<std::uint8_t>(value); };
  EntryQueueInfo battle;
  battle.m_id = id;
  battle.m_name = cut(name);
  battle.m_displayName = cut(displayName);
  battle.m_teamSize = teamSize;
  battle.m_otherTeamSize = otherTeamSize;
  battle.m_values = {byte(value1), byte(value2), byte(value3), byte(value4)};
  battle.m_levelRule = byte(levelRule);
  battle.m_levelBound1 = levelBound1;
  battle.m_levelBound2 = levelBound2;
  battle.m_rewardWin = cut(rewardWin);
  battle.m_rewardDraw = cut(rewardDraw);
  battle.m_rewardLoss = cut(rewardLoss);
  battle.m_goal = cut(goal);
  battle.m_imageName = cut(imageName);
  GetEntryQueues().emplace(id, std::move(battle));  // an id that is taken keeps its battle
}

constexpr NativeFunction kFunctions[] = {
    {"TraceValue", CallNative<TraceValue>},
    {"c_GetMsgString", CallNative<GetMessageText>},
    {"SetSubChatWndList", CallNative<SetSubChatWndList>},
    {"SetSubChatWndOption", CallNative<SetSubChatWndOption>},
    {"c_ReqEmotion", CallNative<ReqEmotion>},
    {"c_SetCmdOnOffList", CallNative<SetCommandSwitch>},
    {"c_GetCmdOnOffValue", CallNative<GetCommandSwitch>},
    {"c_AddSkillList", CallNative<AddSkillList>},
    {"c_AddNeedSkillList", CallNative<AddNeedSkillList>},
    {"RGB", CallNative<MakeColor>},
    {"c_ChangeDirectoryOfDatas", CallNative<ChangeDirectoryOfDatas>},
    {"AddItmeToportaServiceMapList", CallNative<AddServiceMap>},
    {"AddItmeToExceptionMiniMapPosList", CallNative<SetMiniMapPosition>},
    {"AddEntryQueue", CallNative<AddEntryQueue>},
};

}  // namespace

void AddNativeFunctions(std::span<const NativeFunction> rows) { GetRowsOfOthers().push_back(rows); }

void RegisterNativeFunctions(lua_State* state) {
  const auto add = [&](std::span<const NativeFunction> rows) {
    for (const NativeFunction& row : rows) lua_register(state, row.name, row.function);
  };
  add(kFunctions);
  std::ranges::for_each(GetRowsOfOthers(), add);
}
