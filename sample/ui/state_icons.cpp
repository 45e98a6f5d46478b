#include <memory>
#include <set>

#include "base/text.h"
#include "data/client_context.h"
#include "sample/formats/picture_file.h"
#include "sample/ui/icons.h"
#include "sample/ui/makers.h"
#include "sample/ui/theme.h"

// The bar of states at the screen's edge: what helps lies on blue, what harms on red, food and the like on green.
namespace art {
namespace {

constexpr Color kHelp = 0xFF5B95D6, kHarm = 0xFFCF5A4C, kFood = 0xFF6DAF5B;

struct State {
  const char* icon;
  Color ground;
  std::vector<const char*> files;
};

const std::vector<State>& GetStates() {
  static const std::vector<State> kStates = {
      {"weight", kHarm, {"무게50이상", "무게90이상"}},
      {"boots", kHarm, {"민첩성감소", "콰그마이어", "slowcast"}},
      {"sword", kHarm, {"무기파괴", "스트립웨폰"}},
      {"shield", kHarm, {"스트립쉴드"}},
      {"coat", kHarm, {"갑옷파괴", "스트립아머"}},
      {"hat", kHarm, {"스트립헬름"}},
      {"heart", kHarm, {"출혈상태", "criticalwound", "NORECOVER", "death"}},
      {"green bottle", kHarm, {"인찬트포이즌", "슬로우포이즌", "I_치독"}},
      {"eye", kHarm, {"환각"}},
      {"star", kHelp, {"블레싱", "글로리아", "exp", "job"}},
      {"wing", kHelp, {"민첩성증가", "i_RUN", "i_DODGE"}},
      {"shield", kHelp, {"안젤루스", "오토가드", "리플렉트쉴드", "디펜더", "EFST_DEF", "에너지코트"}},
      {"sword",
       kHelp,
       {"투핸드퀴큰", "웨폰퍼펙션", "오버트러스트", "맥시마이즈파워", "i_ONEHAND", "EFST_ATK", "PLUSATTACKPOWER"}},
      {"axe", kHelp, {"아드레날린러쉬", "프로보크", "인듀어"}},
      {"spear", kHelp, {"스피어퀴큰"}},
      {"eye", kHelp, {"집중력향상", "i_ACCURACY"}},
      {"sleep", kHelp, {"죽은척하기", "앉기"}},
      {"cape", kHelp, {"하이딩", "클로킹"}},
      {"reins", kHelp, {"라이딩"}},
      {"feather", kHelp, {"팔콘"}},
      {"flame", kHelp, {"프레임런쳐", "i_p_FIRE", "EFST_MATK", "PLUSMAGICPOWER"}},
      {"snow", kHelp, {"프로스트웨폰", "i_p_WATER"}},
      {"spark", kHelp, {"라이트닝로더", "i_p_WIND"}},
      {"stone", kHelp, {"사이즈믹웨폰", "i_p_EARTH"}},
      {"cross",
       kHelp,
       {"아스페르시오", "i_p_SAINT", "마니피캇", "기리에엘레이손", "임포시티오마누스", "성체강복", "수프라기움"}},
      {"yellow bottle", kFood, {"공속물약", "ASPDCASH"}},
      {"white bottle", kFood, {"물리방어포션", "마법방어포션", "회복력향상포션", "멘탈포션"}},
      {"apple", kFood, {"gogi", "Str_gogi", "Agi_gogi", "Vit_gogi", "Dex_gogi", "Int_gogi", "Luk_gogi"}},
      {"box", kFood, {"item"}},
  };
  return kStates;
}

Bytes MakeStateTile(const char* icon, Color ground) {
  constexpr int kSize = 32;
  Canvas tile(kSize, kSize);
  tile.Fill(Block(0, 0, kSize, kSize, 7), Shade(ground, -0.45f))
      .Fill(Block(1.5f, 1.5f, kSize - 3, kSize - 3, 6), Linear({0, 1}, Shade(ground, 0.5f), {0, kSize}, ground))
      .Draw(DrawIcon(*FindIcon(icon), 26), 3, 3);
  return WriteTga(tile, 32, true);
}

}  // namespace

void AddStateIcons(SampleFiles& files) {
  std::set<std::string> drawn;
  const auto add = [&](const std::string& name, const Bytes& picture) {
    if (drawn.insert(LowerAscii(name)).second) files.Add("texture\\" + name, picture);
  };
  for (const State& state : GetStates()) {
    const Bytes picture = MakeStateTile(state.icon, state.ground);
    for (const std::string file : state.files) add("effect\\" + file + ".tga", picture);
  }
  // All others that the client knows share one.
  constexpr int kStatuses = 700, kGroups = 4;
  const Bytes plain = MakeStateTile("star", 0xFF9A78C8);
  const auto context = std::make_unique<CClientContext>();
  for (int i = 0; i < kStatuses * kGroups; ++i) {
    const std::string name = context->GetEFSTImgFileName(i / kGroups, i % kGroups);
    if (!name.empty()) add(name, plain);
  }
}

}  // namespace art
