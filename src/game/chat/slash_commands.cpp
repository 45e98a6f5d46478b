// The commands that are one word, and the lists of the command window.
#include <algorithm>
#include <variant>

#include "app/client_info.h"
#include "app/messages.h"
#include "data/client_context.h"
#include "game/chat/chat_command.h"

namespace {

struct SlashRow {
  std::variant<std::string_view, int> text;  // or the message that has it
  int id;
};

// Many words also stand as the keys give them in the other script. Of two equal words the first counts. Plain numbers
// are emotions.
// clang-format off
constexpr SlashRow kSlashRows[] = {
    {"/help", kCommandHelp}, {"/h", kCommandHelp}, {"/killall", kCommandKillAll}, {"/wjqthrwk", kCommandWho},
    {"/snrn", kCommandWho}, {"/who", kCommandWho}, {"/w", kCommandWho}, {"/dmadkr", kCommandBgm}, {"/bgm", kCommandBgm},
    {"/effect", kCommandEffect}, {"/dlvprxm", kCommandEffect}, {"/sound", kCommandSound},
    {"/tingonly", kCommandTingOnly}, {"/gyrhkdma", kCommandSound}, {"/skip", kCommandSkip},
    {"/ex", kCommandListRefused}, {"/inall", kCommandAllowAll}, {"/exall", kCommandRefuseAll}, {"/sit", kCommandSit},
    {"/dkswrl", kCommandSit}, {"/stand", kCommandStand}, {"/tjrl", kCommandStand}, {"/coxldqkd", kCommandMakeChatRoom},
    {"/chat", kCommandMakeChatRoom}, {"/xkfxhl", kCommandLeaveParty}, {"/leave", kCommandLeaveParty},
    {"/stat", kCommandStat}, {544, 29}, {545, 30}, {"/delight", 31}, {"/ghk", 36}, {"/fret", 35},
    {"/q", kCommandLeaveChatRoom}, {"/heart", 32}, {"/gkxm", 32}, {"/sweat", 33}, {"/wnajr", 40}, {"/qh", 41},
    {"/bo", 41}, {"/rkdnl", 39}, {"/gawi", 39}, {"/bawi", 40}, {"/qkdnl", 40}, {"/whkvy", kCommandWhere},
    {"/wkdth", kCommandWhere}, {"/where", kCommandWhere}, {554, 38}, {"/money", 37}, {"/ehs", 37}, {"/anger", 36},
    {"/aha", 34}, {"/dkgk", 34}, {"/tip", kCommandTip}, {"/rldjr", kCommandMemo}, {"/memo", kCommandMemo},
    {"/snap", kCommandSnap}, {"/tmsoq", kCommandSnap}, {"/skillsnap", kCommandSkillSnap},
    {"/tmzlftmsoq", kCommandSkillSnap}, {"/itemsnap", kCommandItemSnap}, {"/dkdlxpatmsoq", kCommandItemSnap},
    {"/rkfanfl", kCommandSaveChat}, {"/savechat", kCommandSaveChat}, {"/miss", kCommandMiss},
    {"/stopwatch", kCommandStopWatch}, {"/noshift", kCommandNoShift}, {"/noctrl", kCommandNoCtrl},
    {"/ns", kCommandNoShift}, {"/nc", kCommandNoCtrl}, {"/window", kCommandWindow}, {"/wi", kCommandWindow},
    {"/aura", kCommandAura}, {"/doridori", kCommandShakeHead}, {"/bingbing", kCommandTurnRight},
    {"/bangbang", kCommandTurnLeft}, {"/skillfail", kCommandSkillFail}, {"/sf", kCommandSkillFail},
    {"/loginout", kCommandLoginOut}, {"/li", kCommandLoginOut}, {"/shopping", kCommandShopping},
    {"/sh", kCommandShopping}, {"/quickspell", kCommandQuickSpell}, {"/q1", kCommandQuickSpell},
    {"/quickspell2", kCommandQuickSpell2}, {"/q2", kCommandQuickSpell2}, {"/q3", kCommandQuickSpells},
    {"/notalkmsg", kCommandNoTalkMsg}, {"/nm", kCommandNoTalkMsg}, {"/notalkmsg2", kCommandNoTalkMsg2},
    {"/nm2", kCommandNoTalkMsg2}, {"/notrade", kCommandNoTrade}, {"/nt", kCommandNoTrade}, {"/set1", kCommandSet1},
    {"/set2", kCommandSet2}, {"/set3", kCommandSet3}, {"/camera", kCommandCamera}, {"/tp", kCommandTp},
    {"/fog", kCommandFog}, {"/ㅗ", kCommandHelp}, {"/채팅방", kCommandMakeChatRoom}, {"/촘ㅅ", kCommandMakeChatRoom},
    {"/접속자", kCommandWho}, {"/누구", kCommandWho}, {"/ㅈ", kCommandWho}, {"/좨", kCommandWho},
    {"/음악", kCommandBgm}, {"/ㅠ흐", kCommandBgm}, {"/이펙트", kCommandEffect}, {"/효과음", kCommandSound},
    {"/나ㅑㅔ", kCommandSkip}, {"/차단", kCommandListRefused}, {"/해제전부", kCommandAllowAll},
    {"/차단전부", kCommandRefuseAll}, {"/앉기", kCommandSit}, {"/냣", kCommandSit}, {"/서기", kCommandStand},
    {"/ㄴㅅ뭉", kCommandStand}, {"/ㅂ", kCommandLeaveChatRoom}, {"/탈퇴", kCommandLeaveParty}, {546, 31}, {547, 32},
    {549, 33}, {"/주먹", 40}, {"/보", 41}, {"/가위", 39}, {"/바위", 40}, {"/좌표", kCommandWhere},
    {"/장소", kCommandWhere}, {553, 37}, {552, 36}, {551, 35}, {550, 34}, {"/샤ㅔ", kCommandTip},
    {"/기억", kCommandMemo}, {"/누메", kCommandSnap}, {"/스냅", kCommandSnap}, {"/나ㅑㅣㅣ누메", kCommandSkillSnap},
    {"/스킬스냅", kCommandSkillSnap}, {"/ㅑㅅ드누메", kCommandItemSnap}, {"/아이템스냅", kCommandItemSnap},
    {"/갈무리", kCommandSaveChat}, {"/autosavechat", kCommandAutoSaveChat}, {"/objlight", kCommandObjLight},
    {"/loading", kCommandLoading}, {"/minigame", kCommandMiniGame}, {"/신고", kCommandReport},
    {"/tlsrh", kCommandReport}, {"/report", kCommandReport}, {"/battlemode", kCommandBattleMode},
    {"/bm", kCommandBattleMode}, {"/battlechat", kCommandBattleChat}, {"/전장", kCommandBattleChat},
    {"/pvpinfo", kCommandPvpInfo}, {"/pi", kCommandPvpInfo}, {"/자동응답", kCommandAutoMessage},
    {"/automsg", kCommandAutoMessage}, {"/am", kCommandAutoMessage}, {"/traceai", kCommandTraceAI},
    {"/호문지능", kCommandHomunAI}, {"/hoai", kCommandHomunAI}, {"/용병지능", kCommandMerAI}, {"/merai", kCommandMerAI},
    {"/상태정보", kCommandStateInfo}, {"/stateinfo", kCommandStateInfo}, {"/monsterhp", kCommandMonsterHp},
    {"/ㅡㅐㅜㄴㅅㄷ고ㅔ", kCommandMonsterHp}, {548, 79}, {555, 66}, {"/ㄳ", 66}, {556, 67}, {557, 68}, {"/sorry", 68},
    {558, 69}, {"/하하", 69}, {"/ㅇ", 69}, {"/smile", 69}, {"/ㄱ", 31}, {559, 70}, {560, 71}, {561, 72}, {"/원츄", 72},
    {"/ㅊ", 72}, {"/emotion", kCommandListEmotions}, {"/clipmouse", kCommandClipMouse}, {"/lightmap", kCommandLightmap},
    {562, 73}, {563, 74}, {"/ㅎ", 74}, {564, 75}, {"/o", 75}, {565, 76}, {"/x", 76}, {566, 77}, {"/ㅊㅊ", 77},
    {"/help", 77}, {567, 78}, {568, 80}, {569, 81}, {"/킥", 81}, {"/ㅋ", 81}, {"/케케", 81}, {570, 82}, {571, 83},
    {572, 84}, {"/끄덕", 85}, {573, 85}, {"/이모션", kCommandListEmotions}, {772, 122}, {"/ㅉ", 122}, {773, 123},
    {774, 124}, {775, 125}, {776, 126}, {"/부", 126}, {777, 127}, {778, 128}, {"/엠", 128}, {779, 129}, {780, 130},
    {781, 131}, {"/ㅈ", 131}, {782, 132}, {"/ㅊㅋ", 132}, {783, 133}, {"/피", 133}, {"/e1", 122}, {"/e2", 123},
    {"/e3", 124}, {"/e4", 125}, {"/e5", 126}, {"/e6", 127}, {"/e7", 128}, {"/e8", 129}, {"/e9", 130}, {"/e10", 131},
    {"/e11", 132}, {"/e12", 133}, {945, 153}, {946, 154}, {947, 155}, {"/한숨", 155}, {948, 156}, {949, 157},
    {"/시끌시끌", 157}, {950, 158}, {951, kCommandDice}, {"/dice", kCommandDice}, {"/e13", 153}, {"/e14", 154},
    {"/e15", 155}, {"/e16", 156}, {"/e17", 157}, {"/e18", 158}, {"/e19", kCommandDice}, {"/otl", 158}, {"/러브", 170},
    {"/e20", 170}, {"/e27", 186}, {"/e28", 187}, {"/e29", 188}, {"/e30", 189}, {"/e31", 190}, {"/e32", 191},
    {"/e33", 192}, {"/흠", 186}, {"/멍", 187}, {"/웁", 188}, {"/웩", 189}, {"/탈력", 190}, {"/공황", 191},
    {"/위스퍼", 192}, {"/hum", 186}, {"/abs", 187}, {"/oops", 188}, {"/spit", 189}, {"/ene", 190}, {"/panic", 191},
    {"/whisp", 192}, {"/hw", kCommandHomunHold}, {"/ㅗㅈ", kCommandHomunHold}, {"/blacksmith", kCommandSmithRanking},
    {"/alchemist", kCommandAlchemistRanking}, {"/taekwon", kCommandFighterRanking}, {"/lv", kCommandLevels},
    {"/sp", kCommandSkillPoints}, {"/pk", kCommandKillerRanking}, {"/cn", kCommandCopyName},
    {"/초대거부", kCommandRefuseInvitations}, {"/초대수락", kCommandAcceptInvitations},
    {"/refuse", kCommandRefuseInvitations}, {"/accept", kCommandAcceptInvitations}, {"/장비공개", kCommandEquipOpen},
    {"/wkdqlrhdro", kCommandEquipOpen}, {"/eqopen", kCommandEquipOpen}, {"/show_addressbar", kCommandAddressBar},
    {"/buildinfo", kCommandBuildInfo},
};

constexpr SlashRow kListedCommands[] = {
    {"/taekwon", kCommandFighterRanking}, {"/hi", kCommandHi}, {"/blacksmith", kCommandSmithRanking},
    {"/alchemist", kCommandAlchemistRanking}, {"/help", kCommandHelp}, {"/who", kCommandWho}, {"/sit", kCommandSit},
    {"/stand", kCommandStand}, {"/q", kCommandLeaveChatRoom}, {"/leave", kCommandLeaveParty}, {"/where", kCommandWhere},
    {"/memo", kCommandMemo}, {"/chat", kCommandMakeChatRoom}, {"/savechat", kCommandSaveChat},
    {"/doridori", kCommandShakeHead}, {"/bangbang", kCommandTurnLeft}, {"/bingbing", kCommandTurnRight},
    {"/ex", kCommandListRefused}, {"/inall", kCommandAllowAll}, {"/exall", kCommandRefuseAll},
    {"/pvpinfo", kCommandPvpInfo},
};
// clang-format on

constexpr struct {
  char letter;
  const char *name, *brazilianName;
} kWindowShortcuts[] = {
    {'C', "Chat", "Sala de Chat"},         {'A', "Status", "Atributos"},
    {'D', "DetailLevel", "Detalhes"},      {'O', "Option", "Configura\xE7\xE3o"},
    {'E', "Items", "Invent\xE1rio"},       {'W', "Merchant", "Carrinho"},
    {'S', "Skill", "Habilidades"},         {'Q', "Equipment", "Equipamentos"},
    {'V', "BasicInfo", "Inf. B\xE1sicas"}, {'G', "Guild", "Cl\xE3"},
    {'P', "PartySetting", "Conf. Grupo"},  {'I', "FriendOption", "Conf. Contatos"},
    {'Z', "Messenger", "Grupo"},           {'H', "WhisperList", "Contatos"},
    {'M', "Emotion", "Atalhos"},           {'L', "EmotionList", "Lista Emoticons"},
    {'J', "PetInfo", "Bicho de Est."},
};

SlashCommandEntry MakeEntry(const SlashRow& row) {
  const int* message = std::get_if<int>(&row.text);
  return {std::string(message ? GetMsgString(*message) : std::get<std::string_view>(row.text)), row.id};
}

}  // namespace

void CClientContext::BuildSlashCommandTable() {
  m_slashCommands.clear();
  for (const SlashRow& row : kSlashRows) {
    const bool easesFights = row.id == kCommandNoShift || row.id == kCommandNoCtrl;
    if (!easesFights || g_serverType != kServerGuild) m_slashCommands.push_back(MakeEntry(row));
  }
  std::ranges::stable_sort(m_slashCommands, {}, &SlashCommandEntry::text);

  m_commandList.clear();
  m_windowShortcutList.clear();
  m_altTexts.clear();
  for (const SlashRow& row : kListedCommands) m_commandList.push_back(MakeEntry(row));
  for (const auto& [letter, name, brazilianName] : kWindowShortcuts) {
    m_windowShortcutList.push_back({g_serviceType == kServiceBrazil ? brazilianName : name, letter});
    m_altTexts.push_back(std::string("Alt + ") + letter);
  }
}

int CClientContext::FindSlashCommand(std::string_view text) const {
  const auto row = std::ranges::lower_bound(m_slashCommands, text, std::less<>(), &SlashCommandEntry::text);
  return row != m_slashCommands.end() && row->text == text ? row->id : kCommandUnknown;
}
