#include "sample/texts/tips.h"

namespace {

constexpr char kTips[] =
    "머리 위에 느낌표가 뜬 사람에게는 부탁할 일이 있습니다.#\r\n"
    "단축 창에 아이템과 스킬을 끌어다 놓고 F1~F9로 쓰세요. Alt+B를 누르면 줄이 늘어납니다.#\r\n"
    "단축키 설정에서 Enter로 입력 줄을 닫게 하면 Q~O, A~L로도 단축 창을 씁니다.#\r\n"
    "오른쪽 단추로 끌면 시점이 돌고, 휠을 굴리면 가까워지거나 멀어집니다.#\r\n"
    "연못 한가운데 다리에서는 마을이 한눈에 보입니다.#\r\n"
    "Ctrl+S로 앉아서 쉬면 HP와 SP가 더 빨리 돌아옵니다.#\r\n"
    "길을 잃었다면 우물 옆 안내판에 물어보세요.#\r\n"
    "스킬을 올려도 쓰던 레벨은 그대로입니다. 스킬 창에서 새 레벨을 고르세요.#\r\n"
    "이끼등은 등에 난 이끼를 만져 주면 좋아합니다.#\r\n";
constexpr char kEnglishTips[] =
    "People with a mark over their head have work for you.#\r\n"
    "Drag things onto the bar; F1 to F9 use them. Alt+B adds rows.#\r\n"
    "Hot Keys: let Enter close the chat line, and letters use the bar.#\r\n"
    "Drag with the right button to look around; the wheel zooms.#\r\n"
    "From the bridge over the pond you see the whole village.#\r\n"
    "Sit down with Ctrl+S: HP and SP come back faster.#\r\n"
    "Lost your way? Ask the signpost beside the well.#\r\n"
    "A raised skill keeps its old level in use: choose in its window.#\r\n"
    "Mossbacks love it when somebody pats their moss.#\r\n";

constexpr char kGuildTips[] =
    "길드 만들기를 누르고 빈칸 없는 이름을 적으세요.#\r\n"
    "문장은 emblem 폴더의 24 x 24 BMP에서 고릅니다.#\r\n"
    "길드장은 길드원마다 직위를 줄 수 있습니다.#\r\n"
    "길드원이 나누어 주는 경험치로 길드가 자랍니다.#\r\n";
constexpr char kEnglishGuildTips[] =
    "Press New Guild and type a name without spaces.#\r\n"
    "Emblems are 24 x 24 BMPs in the folder emblem.#\r\n"
    "The guild's master gives each member a position.#\r\n"
    "A guild grows by the experience that its members share.#\r\n";

}  // namespace

void AddTips(SampleFiles& files) {
  files.AddLooseText("tipOfTheday.txt", kTips);
  files.AddText("tipofday.txt", kEnglishTips);
  files.AddLooseText("GuildTip.txt", kGuildTips);
  files.AddText("GuildTip.txt", kEnglishGuildTips);
  files.AddText("manner.txt", "// One word a line.\r\n바보\r\n멍청이\r\nblockhead\r\nnitwit\r\n");
}
