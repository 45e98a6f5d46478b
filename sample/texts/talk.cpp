#include "sample/texts/talk.h"

#include <span>
#include <vector>

#include "app/messages.h"

namespace {

struct Line {
  std::string_view path;  // of elements; lines with the same one are said by turns
  const char* korean;
  const char* english;
};

constexpr Line kPetTalk[] = {
    {"monster_talk_table/jellik/hungry/feeding", "냠냠! 살았다, 아빠!", "Yum! You saved me!"},
    {"monster_talk_table/jellik/hungry/stand", "배에서 천둥소리가 나요.", "There's thunder in my belly."},
    {"monster_talk_table/jellik/bit_hungry/stand", "솔방울이라도 좀 없을까요?", "Got a pine cone, maybe?"},
    {"monster_talk_table/jellik/noting/feeding", "이건 무슨 맛이에요?", "What flavour is this?"},
    {"monster_talk_table/jellik/noting/hunting", "아빠, 제가 도와드릴게요!", "Let me help you!"},
    {"monster_talk_table/jellik/noting/danger", "아빠, 위험해요!", "Look out!"},
    {"monster_talk_table/jellik/noting/danger", "도련님은 제 뒤로 오세요!", "Get behind me!"},
    {"monster_talk_table/jellik/noting/stand", "오늘은 연못이 참 잔잔하네요.", "How still the pond is today."},
    {"monster_talk_table/jellik/noting/stand", "이끼가 또 자랐어요.", "My moss has grown again."},
    {"monster_talk_table/jellik/noting/dead", "일어나세요, 네?", "Please get up!"},
    {"monster_talk_table/jellik/noting/levelup", "와, 더 세졌어요!", "Wow, you are stronger now!"},
    {"monster_talk_table/jellik/noting/connect", "보고 싶었어요!", "I missed you!"},
    {"monster_talk_table/jellik/full/stand", "배부르니 졸려요.", "Full and sleepy."},
    {"monster_talk_table/jellik/so_full/feeding", "더는 못 먹어요...", "Not one more bite..."},
};

constexpr Line kMonsterTalk[] = {
    {"enemy_monster_talk_table/mossback/attack", "내 이끼 밟지 마!", "Keep off my moss!"},
    {"enemy_monster_talk_table/mossback/attack", "느려도 아프다고!", "Slow, but it hurts!"},
    {"enemy_monster_talk_table/mossback/hp25", "등딱지가... 간지러워...", "My shell... it tickles..."},
    {"enemy_monster_talk_table/mossback/dead", "다음엔 더 천천히 살 테다.", "Next time I'll live slower."},
    {"enemy_monster_talk_table/acornling/attack", "콩! 콩!", "Bonk! Bonk!"},
    {"enemy_monster_talk_table/acornling/useskill/175", "굴러간다!", "Rolling!"},
};

constexpr Line kMonsterActions[] = {
    {"Monster_Action_Table/mossback/_175/action", "2", "2"},
    {"Monster_Action_Table/mossback/_175/loopType", "0", "0"},
};

// The home service's tables are scrambled.
std::string MakeTree(std::span<const Line> lines, const char* Line::*language, bool isHome) {
  const auto scrambled = [=](std::string_view text) {
    std::string result(text);
    if (isHome) ScrambleTableKey(result);
    return result;
  };
  std::string tree;
  std::vector<std::string> open;
  const auto closeTo = [&](std::size_t depth) {
    for (; open.size() > depth; open.pop_back()) tree += "</" + open.back() + ">\r\n";
  };
  for (const Line& line : lines) {
    std::size_t depth = 0;
    std::string_view path = line.path;
    for (std::size_t slash; (slash = path.find('/')) != path.npos; path.remove_prefix(slash + 1), ++depth) {
      const std::string name = scrambled(path.substr(0, slash));
      if (depth < open.size() && open[depth] == name) continue;
      closeTo(depth);
      open.push_back(name);
      tree += '<' + name + ">\r\n";
    }
    closeTo(depth);
    const std::string name = scrambled(path);
    tree += '<' + name + '>' + scrambled(line.*language) + "</" + name + ">\r\n";
  }
  closeTo(0);
  return tree;
}

// All services but one read the same files, and some change letters on the way. So there are none.
constexpr const char* kScreams[] = {"(>_<) !!!", "?! ... !!!", "\\(@_@)/ !!"};
constexpr const char* kJokes[] = {"1 + 1 = 11 (^_^)", "7 8 9 ... (-_-)", "~~ <>< ~~ ... <>< ? (^_^)"};

// A heading, and as many lines as the client chooses among.
void AddShouts(SampleFiles& files, const std::string& name, std::span<const char* const> shouts, const char* english) {
  std::string common = "SHOUTS\r\n", own = common;
  for (std::size_t line = 0; line < 117; ++line) {
    common += FormatToString("\t%s\r\n", shouts[line % shouts.size()]);
    own += FormatToString("\t%s %s\r\n", shouts[line % shouts.size()], english);
  }
  files.AddText(name, common);
  files.AddText("english\\" + name, own);
}

}  // namespace

void AddTalk(SampleFiles& files) {
  AddShouts(files, "DC_scream.txt", kScreams, "Eek");
  AddShouts(files, "BA_frostjoke.txt", kJokes, "Ha");
  files.AddText("PetTalkTable.xml", MakeTree(kPetTalk, &Line::korean, true));
  files.AddText("english\\PetTalkTable.xml", MakeTree(kPetTalk, &Line::english, false));
  // All services read the same files of these: each finds its own tree.
  const auto makeBoth = [](std::span<const Line> lines) {
    return MakeTree(lines, &Line::korean, true) + MakeTree(lines, &Line::english, false);
  };
  files.AddText("MonsterTalkTable.xml", makeBoth(kMonsterTalk));
  files.AddText("MonsterSkillInfo.xml", makeBoth(kMonsterActions));
}
