// What pets and monsters say and show.
#include <algorithm>
#include <cstdlib>

#include "app/client_info.h"
#include "app/home_text.h"
#include "app/language/language.h"
#include "app/messages.h"
#include "base/code_page.h"
#include "base/random.h"
#include "base/xml.h"
#include "data/client_context.h"
#include "data/tables/pet_talk_keys.h"
#include "fs/data_file.h"
#include "game/game_mode.h"
#include "res/resource.h"
#include "ui/window_mgr.h"

namespace {

constexpr std::size_t kLongestLine = 255;

std::unique_ptr<CXmlDocument> LoadXml(const std::string& fileName) {
  auto document = std::make_unique<CXmlDocument>();
  CDataFile file;
  if (file.Open(fileName)) document->Parse(file.Text());
  return document;
}

std::string Scrambled(std::string text) {
  ScrambleTableKey(text);
  return text;
}

// Follows the names from the document down; null when one is missing.
CXmlElement* Find(CXmlElement* element, std::initializer_list<std::string> names) {
  for (const std::string& name : names)
    if (element) element = element->FindChild(Scrambled(name));
  return element;
}

// One of the texts that stand beside each other under the same name; empty without any.
std::string PickText(CXmlElement* element) {
  std::vector<std::string> texts;
  for (; element; element = element->FindNextSibling(element->GetName())) texts.push_back(element->GetText());
  return texts.empty() ? "" : Scrambled(texts[GameRand() % texts.size()]);
}

struct Grade {
  int last;
  std::string_view text;
};

template <std::size_t kCount>
std::string GetGradeText(const Grade (&grades)[kCount], int value, std::string_view other) {
  if (value >= 0)
    for (const Grade& grade : grades)
      if (value <= grade.last) return std::string(grade.text);
  return std::string(other);
}

// How pets address a man, and a woman. Words with an ending stand before those without.
constexpr std::pair<std::string_view, std::string_view> kTalkWordPairs[] = {
    {"아빠", "엄마"},         {"형님", "누님"},         {"오빠", "언니"},     {"도련님은", "아가씨는"},
    {"도련님을", "아가씨를"}, {"도련님과", "아가씨와"}, {"도련님", "아가씨"}, {"형씨", "아가씨"},
};

std::string AddressWoman(std::string_view text) {
  std::string result;
  while (!text.empty()) {
    const auto* pair =
        std::ranges::find_if(kTalkWordPairs, [=](const auto& words) { return text.starts_with(words.first); });
    const bool isWord = pair != std::end(kTalkWordPairs);
    const std::size_t length = isWord ? pair->first.size() : CharLength(text);
    result += isWord ? pair->second : text.substr(0, length);
    text.remove_prefix(length);
  }
  return result;
}

std::string ToLower(std::string text) {
  MakeLowerString(text);
  return text;
}

std::string GetMonsterFile(const std::string& jobName, const char* extension) {
  const std::string path = "몬스터\\" + jobName + extension;
  return CResourceCache::GetInstance().IsExist(path) ? path : "";
}

}  // namespace

void CClientContext::LoadXmlTables() {
  const CLanguage* language = GetLanguage();
  m_petTalkTable = LoadXml(language ? language->LocalizePath("PetTalkTable.xml") : "PetTalkTable.xml");
  m_monsterSkillInfoTable = LoadXml("MonsterSkillInfo.xml");
  m_monsterTalkTable = LoadXml("MonsterTalkTable.xml");
}

int CClientContext::GetPetHungerGrade(int hunger) {
  if (hunger > 100) return 0;
  return (hunger > 10) + (hunger > 25) + (hunger > 75) + (hunger > 90);
}

int CClientContext::MakePetTalkId(int petJob, int event, int hungerGrade) {
  return 1000 * petJob + 100 * event + 10 * hungerGrade + GetSex();
}

int CClientContext::GetPetEmotionCode(int hungerGrade, int intimacyGrade, int event) const {
  const auto isIn = [](int index, const auto& table) { return index >= 0 && index < static_cast<int>(table.size()); };
  if (!isIn(hungerGrade, m_petEmotion) || !isIn(intimacyGrade, m_petEmotion[0]) || !isIn(event, m_petEmotion[0][0]))
    return -1;
  const int emotion = m_petEmotion[hungerGrade][intimacyGrade][event];
  return emotion == -1 ? -1 : emotion * 10 + 2;
}

std::string CClientContext::GetPetTalk(int petJob, int hungerGrade, int event) const {
  return PickText(Find(m_petTalkTable.get(), {"monster_talk_table", GetPetTalkJobKey(petJob),
                                              GetPetTalkHungerKey(hungerGrade), GetPetTalkEventKey(event)}));
}

std::string CClientContext::FormatTalkLine(std::string_view text, std::uint32_t actorId, bool isSwapped) const {
  const CGameMode* game = GetGameMode();
  std::string name = game ? game->GetCachedName(actorId) : "";
  if (name.empty() && IsPetId(static_cast<int>(actorId))) name = m_petName;
  if (name.empty()) return {};
  if (text.starts_with('\t')) text.remove_prefix(1);
  std::string line = name + " : " + (isSwapped ? AddressWoman(text) : std::string(text));
  if (line.ends_with('\t')) line.pop_back();
  return std::string(CutText(line, kLongestLine));
}

std::string CClientContext::GetMonsterTalk(int job, int event, int skillId, std::uint32_t actorId) const {
  const char* eventKey = GetMonsterTalkEventKey(event);
  if (!eventKey) return {};
  CXmlElement* element =
      Find(m_monsterTalkTable.get(), {"enemy_monster_talk_table", ToLower(GetJobName(job)), eventKey});
  const bool isOfSkill = event >= 1 && event <= 3;
  const std::string text = PickText(isOfSkill ? Find(element, {std::to_string(skillId)}) : element);
  return text.empty() ? "" : FormatTalkLine(text, actorId, false);
}

void CClientContext::GetMonsterSkillInfo(std::string_view jobName, int skillId, int& action, int& loopType) const {
  action = -1;
  CXmlElement* skill = Find(m_monsterSkillInfoTable.get(),
                            {"Monster_Action_Table", ToLower(std::string(jobName)), '_' + std::to_string(skillId)});
  if (!skill) return;
  CXmlElement* actionElement = Find(skill, {"action"});
  CXmlElement* loopElement = Find(skill, {"loopType"});
  if (actionElement && loopElement) {
    action = std::atoi(Scrambled(actionElement->GetText()).c_str());
    loopType = std::atoi(Scrambled(loopElement->GetText()).c_str());
    return;
  }
  action = loopType = 0;
  if (!IsSpecialAccount(kSeesMonsterErrors)) return;
  for (const std::string_view text :
       {HomeText("에러발생. 클라이언트 담당자 에게 에러 사실을 통보 하세요. 위치 - CPlayer :: GetMonsterSkillInfo",
                 "An error. Please tell the client's developers. Place - CPlayer :: GetMonsterSkillInfo"),
        HomeText("action 또는 loopType 이 존재하지 않음.", "There is no action or no loopType.")})
    UIWindowMgr::GetInstance().ErrorMsg(text, 0, true, false, 0, HomeText("메시지", "Message"));
}

std::string CClientContext::GetPetHungerText(int hunger) {
  return GetGradeText({{10, HomeText("배고픔", "Starving")},
                       {25, HomeText("출출함", "Hungry")},
                       {75, HomeText("보통", "Neutral")},
                       {90, HomeText("배부름", "Satisfied")},
                       {100, HomeText("아주 배부름", "Stuffed")}},
                      hunger, HomeText("몰라요.", "Unknown"));
}

std::string CClientContext::GetPetIntimacyText(int intimacy) {
  return GetGradeText({{100, HomeText("서먹서먹함", "Distant")},
                       {250, HomeText("어색함", "Shy")},
                       {750, HomeText("보통", "Neutral")},
                       {900, HomeText("친함", "Friendly")},
                       {1000, HomeText("절친함", "Devoted")}},
                      intimacy, HomeText("저는 모릅니다아아아.", "Unknown"));
}

bool CClientContext::IsPetAccessory(int itemId) {
  bool isAccessory = false;
  if (m_luaHost) m_luaHost->CallFunc("IsPetAccessory", "d>b", itemId, &isAccessory);
  return isAccessory;
}

std::string CClientContext::GetPetAccActName(int accessory) {
  std::string name;
  const bool isKnown = m_luaHost && m_luaHost->CallFunc("GetPetAccActName", "d>s", accessory, &name) &&
                       CResourceCache::GetInstance().IsExist(name);
  return isKnown ? name : "몬스터\\chocho_방독면.act";
}

std::string CClientContext::GetPetIllustName(int petJob) {
  std::string name = "유저인터페이스\\illust\\펫_젤릭.bmp";
  if (m_luaHost) m_luaHost->CallFunc("GetPetIllustName", "d>s", petJob, &name);
  return name;
}

std::string CClientContext::GetMonsterActName(int job) const { return GetMonsterFile(GetJobName(job), ".act"); }

std::string CClientContext::GetMonsterSprName(int job) const { return GetMonsterFile(GetJobName(job), ".spr"); }
