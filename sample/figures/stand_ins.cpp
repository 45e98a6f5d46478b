#include "sample/figures/stand_ins.h"

#include <algorithm>
#include <array>
#include <memory>
#include <set>

#include "data/client_context.h"
#include "sample/alias.h"
#include "sample/figures/heads.h"

namespace art {
namespace {

// The jobs that hold their weapons alike are drawn as the first one of their family.
struct Family {
  const char* first;
  std::vector<std::string_view> later;
};
const Family kFamilies[] = {
    {"검사", {"기사", "쿠루쿠루_기사", "크루세이더", "신쿠루크루세이더", "구쿠루크루세이더"}},
    {"마법사", {"위저드", "세이지"}},
    {"궁수", {"헌터", "바드", "무희", "레인져늑대", "건너"}},
    {"성직자", {"프리스트", "몽크", "태권소년"}},
    {"상인", {"제철공", "연금술사", "토보기어"}},
    {"도둑", {"어세신", "로그", "닌자", "hakuzen", "kasen"}},
};

std::string GetFirstJob(std::string_view job) {
  for (const Family& family : kFamilies) {
    if (job == family.first || std::ranges::count(family.later, job)) return family.first;
  }
  return "초보자";
}

class Lender {
 public:
  explicit Lender(SampleFiles& files) : files_(files) {}

  void Lend(const std::string& folder, const std::string& name, const std::string& file) {
    if (!files_.archived.contains(folder + name) && lent_.insert(name).second) AddAlias(files_, name, file);
  }
  void LendSprite(const std::string& name, const std::string& sprite) {
    for (const char* ending : {".spr", ".act"}) Lend("sprite\\", name + ending, sprite + ending);
  }

  // All that lies under one beginning. The client looks whether a weapon has actions, so these are copied.
  void LendAll(const std::string& name, const std::string& from) {
    const std::string start = "sprite\\" + from;
    if (name == from || !lent_.insert(name).second) return;
    for (auto file = files_.archived.lower_bound(start);
         file != files_.archived.end() && file->first.starts_with(start); ++file) {
      const std::string rest = file->first.substr(start.size());
      if (rest.ends_with(".act")) files_.Add("sprite\\" + name + rest, file->second);
      Lend("sprite\\", name + rest, from + rest);
    }
  }

 private:
  SampleFiles& files_;
  std::set<std::string> lent_;
};

void LendToJob(Lender& lender, const CClientContext& tables, int job, const std::string& sex) {
  constexpr int kPalettes = 7;
  const int index = CClientContext::GetJobIndex(job);
  const std::string& hands = tables.GetJobWeaponFolder(index);
  const std::string first = GetFirstJob(hands.substr(0, hands.find('\\'))), own = first + '\\' + first, end = '_' + sex;
  const std::string bodies = "인간족\\몸통\\" + sex + '\\';
  lender.LendSprite(bodies + tables.GetBodyJobName(index) + end, bodies + first + end);
  lender.Lend("imf\\", tables.GetImfJobName(index) + end + ".imf", first + end + ".imf");
  for (int i = 0; i < kPalettes; ++i) {
    const std::string palette = end + '_' + std::to_string(i) + ".pal";
    lender.Lend("palette\\", "몸\\" + tables.GetJobBodyPalName(index) + palette, "몸\\" + first + palette);
  }
  for (const std::string folder : {"인간족\\", "방패\\"}) lender.LendAll(folder + hands + end, folder + own + end);
  for (const char* light : {"_검광", "_발광"}) {  // of bare hands
    lender.LendSprite("인간족\\" + hands + end + light, "인간족\\" + own + end + "_주머니칼_검광");
  }
}

void LendToPeople(Lender& lender, const CClientContext& tables, const std::string& sex) {
  for (int job = 0; job <= 4214; ++job) {
    if (CClientContext::IsPlayerJob(job)) LendToJob(lender, tables, job, sex);
  }
  for (const std::string name : {"운영자_", "운영자2_"}) {
    lender.LendSprite("인간족\\몸통\\" + sex + '\\' + name + sex, "인간족\\몸통\\" + sex + "\\성직자_" + sex);
    lender.LendSprite("인간족\\운영자\\" + name + sex + "_검", "인간족\\성직자\\성직자_" + sex + "_긴칼");
  }
  const std::string hats = "악세사리\\" + sex + '\\' + sex;
  for (int head = 1; head <= kHeadCount; ++head)
    lender.LendSprite(hats + "_격전마당" + std::to_string(head), hats + "_화관");
}

void LendToMercenaries(Lender& lender) {
  lender.LendSprite("인간족\\몸통\\여\\활용병", "인간족\\몸통\\여\\궁수_여");
  lender.LendSprite("인간족\\용병\\활용병_활", "인간족\\궁수\\궁수_여_사냥활");
  for (const auto& [name, weapon, ours] :
       {std::array<std::string, 3>{"창용병", "_창", "_작살"}, {"검용병", "_검", "_긴칼"}}) {
    lender.LendSprite("인간족\\몸통\\남\\" + name, "인간족\\몸통\\남\\검사_남");
    for (const char* light : {"", "_검광"})
      lender.LendSprite("인간족\\용병\\" + name + weapon + light, "인간족\\검사\\검사_남" + ours + light);
  }
  for (const std::string hat :
       {"털모자", "골든헤드기어", "대형금방울", "엘리스모자", "가부키가면", "여왕의투구", "케르타스가면", "실버티아라",
        "고양이모자", "예쁜리본", "꽃잎", "요정의귀", "미스틱로즈"}) {
    lender.LendSprite("악세사리\\여\\여_" + hat, "악세사리\\여\\여_화관");
  }
  for (const std::string hat :
       {"간호모",       "검은눈가리개", "고블린가면4호", "양모자",       "귀찮은너구리",     "돈잃은자의마음",
        "마리오넷모자", "라이온마스크", "클로스헬멧",    "로드카호의뿔", "반창고",           "분노입",
        "코끼리모자",   "야구모자",     "장례건",        "부용",         "타이거마스크",     "초승달투구",
        "천사젤모자",   "태양신의모자", "토스트",        "요정의귀",     "타키우스눈가리개", "사이클롭스아이"}) {
    lender.LendSprite("악세사리\\남\\남_" + hat, "악세사리\\남\\남_밀짚모자");
  }
}

void LendToCreatures(Lender& lender, const CClientContext& tables) {
  for (int job = 6001; job <= 6052; ++job) {
    if (job <= 6016 || job >= 6047) lender.LendSprite("homun\\" + tables.GetJobName(job), "homun\\emberkit");
  }
  lender.LendSprite("NPC\\Jellik", "NPC\\shopkeeper");  // the name of whoever has none
  lender.LendSprite("몬스터\\Jellik", "몬스터\\acornling");
  lender.LendSprite("몬스터\\베이비워그", "몬스터\\워그");
  for (const char* bird :
       {"이팩트\\매2", "이팩트\\베이비매", "몬스터\\demon_pungus", "몬스터\\explosion", "몬스터\\lude"}) {
    lender.LendSprite(bird, "이팩트\\매");
  }
  for (const std::string cart : {"슈노손수레", "베이비슈노손수레", "베이비손수레"})
    lender.LendSprite("이팩트\\" + cart, "이팩트\\손수레");
  for (int i = 1; i <= 8; ++i) {
    const std::string cart = "손수레" + std::to_string(i);
    lender.LendSprite("이팩트\\" + (i <= 4 ? "베이비" + cart : cart + "베이비"), "이팩트\\" + cart);
  }
  for (const std::string shot :
       {"PEACH_TREE_BULLET", "GINSENG_BULLET", "STONE_SHOOTER_BULLET", "GARBOK_SHOOTER_BULLET", "PARASITE_BULLET",
        "CANON_BULLET", "CANON_BULLET_1", "CANON_BULLET_2", "CANON_BULLET_3", "LADY_MORUN_BULLET",
        "RAGGED_ZOMBIE_BULLET", "PETAL_BULLET", "MG_CORRUPTION_ROOT_BULLET"}) {
    lender.LendSprite("몬스터\\" + shot, "몬스터\\skel_archer_arrow");
  }
  for (const std::string blow :
       {"hydra_atk", "mor_odium_ef", "drosera_bullet", "MAVKA_BULLET", "ENTWEIHEN_BULLET", "NEPENTHES_BULLET"}) {
    lender.LendSprite("몬스터\\" + blow, "몬스터\\mandragora_atk");
  }
}

}  // namespace

void AddStandIns(SampleFiles& files) {
  const auto tables = std::make_unique<CClientContext>();
  tables->LoadJobSpriteNames();
  tables->LoadJobDisplayNames();
  Lender lender(files);
  for (const char* sex : {"여", "남"}) LendToPeople(lender, *tables, sex);
  LendToMercenaries(lender);
  LendToCreatures(lender, *tables);
}

}  // namespace art
