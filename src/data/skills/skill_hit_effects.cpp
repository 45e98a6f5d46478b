// What skills show and play when they hit, unless the scripts say it.
#include <algorithm>
#include <charconv>

#include "actors/game_actor.h"
#include "actors/pc/player.h"
#include "data/client_context.h"
#include "data/id_list.h"
#include "effects/qrv_effect.h"
#include "game/game_mode.h"
#include "res/wave.h"
#include "world/world.h"

namespace {

// Actions, one after the other:
//   source N, target N, player N   the effect N on who uses the skill, on whom it meets, on the player's own actor
//     at source, at target         moved to that actor's place
//     to target                    told whom it flies to
//     level hits, level N          told how strong it is
//   wave F, shake                  a sound, a shaking view
//   if made A                      only when there is an effect from the action before
struct SkillHit {
  std::string_view skills, actions;
};
constexpr SkillHit kSkillHits[] = {
    {"14", "target 26 level hits"},
    {"15", "source 27 at target"},
    {"17", "source 24 at target"},
    {"19", "target 31 level hits"},
    {"20", "target 29 level hits"},
    {"21", "target 30"},
    {"28", "target 320"},
    {"56", "source 148 level hits at source"},
    {"57", "target 70 at target"},
    {"58", "source 150 at target"},
    {"59", "source 80 at target, source 151 at source"},
    {"62", "source 149 at source"},
    {"77", "source 82 at target"},
    {"84, 341", "source 93 at target"},
    {"86", "source 117 at target"},
    {"90", "target 79 at target"},
    {"136", "source 121 at target, source 143 at source"},
    {"137", "source 123 at target"},
    {"149", "target 310"},
    {"153", "source 170"},
    {"160", "source 80 at target"},
    {"212", "source 275 at target"},
    {"219", "player 227 at source"},
    {"250", "target 246"},
    {"251", "source 249 at target"},
    {"253, 338", "target 245"},
    {"254", "source 226"},
    {"263", "source 329 at target"},
    {"266", "source 264 at target, source 267 at target"},
    {"267", "source 265 at target level hits"},
    {"271", "shake, wave effect\\mon_아수라 패황권.wav, target 266"},
    {"337", "source 494 at target"},
    {"339", "source 450"},
    {"344", "target 271"},
    {"345", "target 272"},
    {"346", "target 270"},
    {"365", "target 380"},
    {"367", "target 365"},
    {"368", "source 366"},
    {"379", "source 361 at target"},
    {"381", "target 387"},
    {"382", "source 388 at target"},
    {"394", "source 393 at target"},
    {"397", "target 339"},
    {"398", "source 399"},
    {"399", "source 400"},
    {"400", "target 401"},
    {"415", "target 413, target 431"},
    {"417", "target 466, target 429"},
    {"419", "target 415, target 430 at source"},
    {"421, 2023", "source 457, source 439 at target, target 458"},
    {"467", "source 547 at target, target 550"},
    {"468", "source 555 at target, target 429"},
    {"480", "target 520"},
    {"485", "target 518"},
    {"501", "target 548"},
    {"502", "target 648"},
    {"503", "target 649"},
    {"507", "target 644"},
    {"512", "target 647"},
    {"514", "source 623 at target"},
    {"515", "target 643"},
    {"518", "target 628"},
    {"519", "source 584 at target"},
    {"520", "source 645 at target"},
    {"528", "target 632"},
    {"530", "target 630"},
    {"534", "target 618"},
    {"537", "target 619 at target"},
    {"542", "source 624 at target"},
    {"544", "target 633"},
    {"653", "source 666"},
    {"654", "wave effect\\EF_FireWall.wav"},
    {"659", "source 668"},
    {"661", "source 409"},
    {"665", "source 669"},
    {"666", "wave _stonecurse.wav"},
    {"667", "wave amon_ra_die01.wav, source 670"},
    {"668", "wave effect\\widesleep.wav"},
    {"669", "source 22"},
    {"672", "target 676"},
    {"673", "target 677"},
    {"674", "player 227 at target"},
    {"675", "source 214"},
    {"676", "source 675"},
    {"2002", "wave effect\\기공포.wav, source 832 at target"},
    {"2004", "source 723 at target, source 835 at target"},
    {"2005", "source 724"},
    {"2006", "wave effect\\wl_jackfrost.wav, source 722"},
    {"2008", "wave dragon_breath.wav"},
    {"2012", "shake, target 589, wave _enemy_hit_wind2.wav"},
    {"2022", "source 768, source 834, source 836 at target, source 121 at target, source 143 at source"},
    {"2030", "target 770 at target"},
    {"2031", "source 768, target 589, wave effect\\EF_PoisonAttack.wav"},
    {"2034", "source 768, wave effect\\mon_맹룡과강.wav, source 773"},
    {"2038", "wave effect\\AB_judex.wav, target 718"},
    {"2040", "wave effect\\AB_adoramus.wav, target 38, target 719, target 721, target 425"},
    {"2055, 2056", "source 265 at target level 3"},
    {"2202", "target 730, player 798 at target"},
    {"2211", "target 727"},
    {"2212", "target 728, target 800"},
    {"2214, 2215", "target 734"},
    {"2218", "source 804 at target"},
    {"2225", "target 49"},
    {"2226", "target 52"},
    {"2227", "target 51"},
    {"2228", "target 147"},
    {"2233", "target 746"},
    {"2236", "target 745"},
    {"2237", "source 750"},
    {"2243", "wave wug_strike.wav"},
    {"2244", "wave wug_bite.wav"},
    {"2246", "wave were_wolf_attack.wav"},
    {"2256", "wave effect\\맹호경파산.wav, source 806 at target"},
    {"2257", "shake, wave effect\\맹호경파산.wav"},
    {"2258", "source 776"},
    {"2270", "source 780, source 794"},
    {"2271", "target 786"},
    {"2272", "source 781"},
    {"2278", "source 774 at target"},
    {"2279", "target 795"},
    {"2284", "player 807 at source"},
    {"2288", "player 810 at source, player 810 at target"},
    {"2307", "source 886, source 439 at target, source 892 at target, wave effect\\LG_CANNONSPEAR.wav"},
    {"2308", "source 885, wave effect\\LG_BANISHINGPOINT.wav"},
    {"2309", "shake, source 905, wave effect\\LG_TRAMPLE.wav"},
    {"2310", "source 906"},
    {"2312", "source 907 at target"},
    {"2314", "source 58, source 377, wave effect\\LG_RAGEBURST.wav"},
    {"2321", "source 58"},
    {"2322", "target 91"},
    {"2324", "source 886, target 886, target 899, target 894, target 906, wave effect\\LG_HESPERUSLIT.wav"},
    {"2326", "source 885, source 886, wave effect\\SR_DRAGONCOMBO.wav"},
    {"2330", "source 886, target 889, wave effect\\SR_TIGERCANNON.wav"},
    {"2332", "source 886, wave effect\\SR_RAMPAGEBLASTER.wav"},
    {"2336", "source 457, source 886, source 893 at target, target 458, wave effect\\SR_KNUCKLEARROW.wav"},
    {"2340", "source 886, wave effect\\흡기.wav"},
    {"2343", "source 886, source 885, wave effect\\SR_GATEOFHELL.wav"},
    {"2344", "source 885, source 886, wave effect\\mon_탄지신통.wav"},
    {"2413", "source 854 at target, if made wave effect\\metalic.wav"},
    {"2426", "source 863 at target, if made shake, target 466, wave effect\\LG_EARTHDRIVE.wav"},
    {"2429", "target 869 at target, target 425, wave effect\\metalic.wav"},
    {"2448", "wave effect\\S포이즌버스터.wav, target 923"},
    {"8012", "target 567, target 425"},
    {"8024", "target 960"},
    {"8028", "target 965"},
    {"8030", "target 967"},
    {"8036 to 8038", "target 966"},
    {"8401", "target 252, target 336"},
    {"8404", "source 441, target 441"},
    {"8407", "target 389"},
    {"8410", "source 214, target 214"},
    {"8413", "wave effect\\EF_FireWall.wav, source 936, target 956"},
    {"8414", "wave effect\\ef_firehit.wav, source 936, target 958"},
    {"8415", "wave effect\\EF_FireArrow1.wav, source 936, shake, target 955"},
    {"8416", "wave effect\\EF_FrostDiver2.wav, source 886, target 949"},
    {"8417", "wave effect\\EF_FrostDiver.wav, source 886, target 954"},
    {"8418", "wave effect\\EF_IceArrow1.wav, source 886, source 894, target 952"},
    {"8419", "wave effect\\EF_ThunderStorm.wav, source 937, target 947"},
    {"8420", "wave effect\\EF_LightBolt1.wav, source 937, target 948"},
    {"8421", "wave effect\\EF_LightBolt3.wav, source 937, shake, target 951"},
    {"8422", "wave _stonecurse.wav, source 938, target 957"},
    {"8423", "wave evil_cloud_hermit_attack.wav, source 938, target 953"},
    {"8424", "wave effect\\wizard_earthspike.wav, source 938, shake, target 950"},
    {"8425", "target 31 level 1"},
    {"8426", "wave effect\\화염진.wav, source 24, if made target 17 at target"},
    {"8428", "target 901, target 17, wave effect\\폭염룡.wav"},
    {"8430", "target 26 level 1"},
    {"8431", "target 941"},
    {"8433", "target 942, source 439 at target"},
    {"8434", "wave effect\\기공포.wav, source 943 at target"},
    {"8437", "wave effect\\맹호경파산.wav, source 935 at target"},
    {"8442", "target 944"},
    {"469", "target 425, source 553 to target, target 431, target 554"},
    {"540", "source 621 to target level hits"},
    {"2037", "source 769 to target, target 431, target 550"},
};

struct SkillEffect {
  int skill, effect;
};
constexpr SkillEffect kSkillEffects[] = {{152, 308}, {230, 298}, {523, 613}, {524, 614},
                                         {525, 615}, {526, 616}, {1004, 600}};

// True when the text began with the word, which is taken off.
bool Take(std::string_view& text, std::string_view word) {
  if (!text.starts_with(word)) return false;
  text.remove_prefix(word.size());
  return true;
}

int TakeNumber(std::string_view& text) {
  int number = 0;
  text.remove_prefix(std::from_chars(text.data(), text.data() + text.size(), number).ptr - text.data());
  return number;
}

class SkillHitPlayer {
 public:
  SkillHitPlayer(int hits, CGameActor& source, CGameActor& target) : hits_(hits), source_(source), target_(target) {}

  void Play(std::string_view actions) {
    while (!actions.empty()) {
      const std::size_t end = std::min(actions.find(", "), actions.size());
      PlayAction(actions.substr(0, end));
      actions.remove_prefix(std::min(end + 2, actions.size()));
    }
  }

 private:
  void PlayAction(std::string_view action) {
    if (Take(action, "if made ") && !effect_) return;
    if (Take(action, "wave ")) return PlayWave(action);
    if (action == "shake") return ShakeView();
    CGameActor* owner = TakeOwner(action);
    effect_ = owner ? owner->LaunchEffect(TakeNumber(action)) : nullptr;
    if (!effect_) return;
    while (TakeAndTell(action, *effect_)) {
    }
  }

  // The next thing that a new effect is told; false when there is none.
  bool TakeAndTell(std::string_view& words, CQrvEffect& effect) const {
    if (Take(words, " at source")) {
      effect.SetPoint(source_.m_pos);
    } else if (Take(words, " at target")) {
      effect.SetPoint(target_.m_pos);
    } else if (Take(words, " to target")) {
      effect.SetLink(source_.m_gid, target_.m_gid);
    } else if (Take(words, " level ")) {
      effect.SetValue(Take(words, "hits") ? hits_ : TakeNumber(words));
    } else {
      return false;
    }
    return true;
  }

  CGameActor* TakeOwner(std::string_view& action) {
    if (Take(action, "source ")) return &source_;
    if (Take(action, "target ")) return &target_;
    Take(action, "player ");
    const CWorld* world = CWorld::GetInstance();
    return world ? world->m_player : nullptr;
  }

  static void ShakeView() {
    if (CMode* mode = CModeController::GetInstance().GetMode()) mode->SendMsg(MM_SHAKE_VIEW);
  }

  int hits_;
  CGameActor& source_;
  CGameActor& target_;
  CQrvEffect* effect_ = nullptr;  // the last one
};

// An arrow to the target and one to each cell around it.
void ShootArrows(const CGameActor& source, const CGameActor& target) {
  constexpr float kDelay = 18;
  constexpr int kAround[][2] = {{1, 0}, {1, 1}, {1, -1}, {-1, 0}, {-1, 1}, {-1, -1}, {0, 1}, {0, -1}};
  CGameMode* mode = GetGameMode();
  if (!mode) return;
  mode->CreateArrowEffect(source.m_pos, target.m_pos, kDelay);
  const Point cell = mode->GetCellPos(target.m_pos.x, target.m_pos.z);
  for (const auto& [x, z] : kAround) {
    mode->CreateArrowEffect(source.m_pos, mode->GetWorldPos(cell.x + x, cell.y + z), kDelay);
  }
}

void LaunchOnGround(const CGameActor& actor, int effectId, int lifetime) {
  if (CGameMode* mode = GetGameMode()) mode->SpawnDummyEffectLauncher(actor.m_pos, effectId, lifetime);
}

}  // namespace

void CClientContext::PlaySkillHitEffects(int skillId, int hits, CGameActor* source, CGameActor* target) {
  if (!source || !target || PlayScriptedSkillEffects(skillId, hits, source, target)) return;
  SkillHitPlayer player(hits, *source, *target);
  for (const SkillHit& row : kSkillHits)
    if (IsListed(row.skills, skillId)) player.Play(row.actions);
  for (const SkillEffect& row : kSkillEffects)
    if (row.skill == skillId) LaunchSkillEffect(row.effect, source, target);

  switch (skillId) {
    case 47:
      ShootArrows(*source, *target);
      break;
    case 490:
      LaunchOnGround(*target, 537, 100);
      break;
    case 2280:
      if (!source->HasEffect(460)) player.Play("source 460");
      break;
    case 2320:
      if (!source->HasEffect(890)) player.Play("source 886, source 890, wave effect\\LG_MOONSLASHER.wav");
      player.Play("source 58, source 885");
      break;
    case 2323:
      player.Play("source 886");
      LaunchOnGround(*source, 142, 260);
      player.Play("wave effect\\LG_EARTHDRIVE.wav");
      break;
    case 2327:
      if (!source->HasEffect(890)) player.Play("source 886, source 890, wave effect\\SR_SKYNETBLOW.wav");
      player.Play("target 548, target 550");
      break;
    case 8009:
      player.Play(hits == 1 ? "target 565" : hits == 2 ? "target 566" : "target 567");
      break;
    case 8435:
      player.Play("target 466");
      if (!target->HasEffect(460)) player.Play("target 460");
      break;
  }
}
