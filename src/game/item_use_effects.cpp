// What is seen and heard when somebody uses an item.
#include <algorithm>
#include <array>
#include <string_view>

#include "actors/game_actor.h"
#include "app/messages.h"
#include "data/client_context.h"
#include "data/id_list.h"
#include "game/game_mode.h"
#include "game/notices.h"
#include "particles/effect_mgr.h"
#include "res/wave.h"

namespace {

struct ItemUseEffect {
  std::string_view itemIds;
  int effect = 0;  // begins anew when it still runs; 0 none
  std::string_view sound{};
  std::array<int, 2> extraEffects{};
};

constexpr ItemUseEffect kItemUseEffects[] = {
    {"501, 507, 545, 569, 578, 598, 14601", 204},
    {"502, 579, 599, 12574", 205},
    {"503, 508, 546, 11500", 206},
    {"504, 509, 547, 555 to 557, 11501, 11503, 11548", 207},
    {"505, 510, 11502, 11504, 11549", 208},
    {"506, 511", 209},
    {"512, 513, 515, 516, 531, 532, 534, 535, 548 to 550, 574, 582, 682, 12342, 12344", 210},
    {"514, 533, 568, 607, 680, 683, 12333, 12343, 12345, 12353", 211},
    {"517 to 521, 526, 528 to 530, 536 to 544, 551 to 553, 562 to 567, 570 to 572, 575 to 577, 580, 581, 583 to 586, "
     "663, 11547",
     7},
    {"522", 0, "_heal_effect.wav"},
    {"523", 0, "effect\\EF_Blessing.wav"},
    {"554, 12122 to 12124, 12195 to 12198, 12238, 12239", 491, "_heal_effect.wav"},
    {"558, 561, 12237", 364},
    {"559, 560, 11701", 363},
    {"573, 596, 597, 12234", 509},
    {"645, 14509", 218},
    {"656, 14510", 219},
    {"657, 14511", 220},
    {"662, 12262", 507, "effect\\mapae.wav"},
    {"684", 220, "", {261}},
    {"685", 492},
    {"12016", 519, "effect\\fast.wav"},
    {"12017", 38},
    {"12018", 508, "effect\\itempokjuk.wav"},
    {"12023", 545, "effect\\di2effect.wav"},
    {"12027", 0, "wraith_die.wav"},
    {"12028", 576},
    {"12029", 577},
    {"12030", 578},
    {"12031", 579},
    {"12032", 580},
    {"12033", 581},
    {"12034", 0, "ork_warrior_breath.wav"},
    {"12041 to 12045, 12071 to 12075, 12202, 12250", 593},
    {"12046 to 12050, 12076 to 12080, 12204, 12252", 594},
    {"12051 to 12055, 12081 to 12085, 12207, 12255", 595},
    {"12056 to 12060, 12086 to 12090, 12203, 12251", 596},
    {"12061 to 12065, 12091 to 12095, 12205, 12253", 597},
    {"12066 to 12070, 12096 to 12100, 12206, 12254", 598},
    {"12118", 603, "evil_cloud_hermit_attack.wav"},
    {"12119", 51, "evil_cloud_hermit_attack.wav"},
    {"12120", 147, "evil_cloud_hermit_attack.wav"},
    {"12121", 52, "evil_cloud_hermit_attack.wav"},
    {"12131", 612},
    {"12218", 0, "", {375, 440}},
    {"12310, 12311", 699},
    {"12315", 338},
    {"12316", 705},
    {"12317", 706, "effect\\storm.wav"},
    {"12318", 707},
    {"12326", 709, "effect\\pokjuk_jap.wav"},
    {"12696", 987, "effect\\itempokjuk.wav"},
    {"12697", 988, "effect\\itempokjuk.wav"},
    {"12788", 1006, "effect\\itempokjuk.wav"},
    {"12928", 86},
    {"14546", 682},
    {"14547", 683},
    {"14548", 684},
    {"14549", 685},
    {"14550", 686},
};

}  // namespace

bool CGameMode::ShowItemUseEffect(int itemId, std::uint32_t actorId) {
  constexpr int kItemThatSpeaks = 12563;
  CGameActor* actor = FindActorOrPlayer(actorId);
  if (!actor) return false;
  if (itemId == kItemThatSpeaks && CClientContext::GetInstance().IsMyActorId(actorId)) {
    Chat(GetMsgString(CClientContext::IsThirdJob(actor->GetEffectiveJob()) ? kTextItemLendsFullStrength
                                                                           : kTextItemLendsStrength),
         kChatCyan, kChatStatus);
  }
  const auto* row =
      std::ranges::find_if(kItemUseEffects, [=](const ItemUseEffect& use) { return IsListed(use.itemIds, itemId); });
  if (row == std::end(kItemUseEffects)) return false;
  if (!row->sound.empty()) PlayWave(row->sound);
  for (const int extra : row->extraEffects) {
    if (extra != 0) actor->LaunchEffect(extra);
  }
  if (row->effect == 0) return false;
  actor->RemoveEffect(row->effect);
  if (CEffectMgr* particles = CEffectMgr::GetInstance(); particles && particles->IsRegistered(row->effect)) {
    particles->SpawnAnew(actorId, row->effect, Vec3());
  } else {
    actor->LaunchEffect(row->effect);
  }
  return true;
}
