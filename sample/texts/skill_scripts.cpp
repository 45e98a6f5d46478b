#include "sample/texts/skill_scripts.h"

#include "app/options.h"
#include "base/text.h"
#include "sample/texts/skill_catalog.h"

void AddSkillList(SampleFiles& files) {
  const auto say = [](const char* korean, const char* english) {
    return "Say(" + QuoteLuaString(korean) + ", " + QuoteLuaString(english) + ")";
  };
  std::string script = "SkillInfoList = {\r\n";
  for (const skills::Skill& skill : skills::kSkills) {
    const auto place =
        std::count_if(skills::kSkills, &skill, [&](const auto& other) { return other.job == skill.job; });
    script += FormatToString(
        "  [%d] = {id = \"%s\", job = %d, place = %d, maxLevel = %d, firstSp = %d, spPerLevel = %d, range = %d,\r\n",
        skill.id, skill.idName, skill.job, static_cast<int>(place), skill.maxLevel, skill.firstSp, skill.spPerLevel,
        skill.range);
    if (skill.neededSkill != 0)
      script += FormatToString("    needs = {%d, %d},\r\n", skill.neededSkill, skill.neededLevel);
    script += "    name = " + say(skill.korean.name, skill.english.name) +
              ", text = " + say(skill.korean.description, skill.english.description) + "},\r\n";
  }
  files.AddText("LuaFiles514\\Lua Files\\SkillInfoz\\SkillInfoList.lua", script + "}\r\n");
}
