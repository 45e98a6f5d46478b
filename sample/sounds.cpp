#include "sample/sounds.h"

#include <string>
#include <vector>

#include "base/text.h"
#include "sample/alias.h"
#include "sample/music.h"
#include "sample/sound_writer.h"
#include "sample/synth.h"

namespace {

using synth::Note;
using synth::Voice;

// A sound, and the names under which the game asks for it: without ".wav", parted by bars, those below "effect\\" last.
struct Sound {
  const char* name;
  float seconds;
  std::vector<Note> notes;
  const char* names;
  const char* effectNames;
};

const Sound kSounds[] = {
    {"step", 0.12f, {{Voice::Noise, 0, 0.05f, 1100, 300, 0.3f}, {Voice::Sine, 0, 0.1f, 120, 70, 0.25f}}, "", ""},
    {"hit_fist",
     0.16f,
     {{Voice::Noise, 0, 0.09f, 1400, 300, 0.7f}, {Voice::Sine, 0, 0.14f, 190, 70, 0.7f}},
     "_enemy_hit_normal1|_enemy_hit_normal3|_hit_arrow|_hit_fist1|_hit_fist2|_hit_fist3|_hit_fist4|_hit_rod",
     ""},
    {"hit_mace",
     0.22f,
     {{Voice::Noise, 0, 0.06f, 2600, 600, 0.5f},
      {Voice::Sine, 0, 0.2f, 130, 55, 0.9f},
      {Voice::String, 0, 0.12f, 310, 240, 0.25f}},
     "_enemy_hit_normal2|_enemy_hit_normal4|_hit_mace",
     ""},
    {"hit_blade",
     0.24f,
     {{Voice::Noise, 0, 0.1f, 5000, 2000, 0.45f},
      {Voice::Bell, 0.02f, 0.2f, 1850, 1700, 0.16f},
      {Voice::Sine, 0.01f, 0.12f, 240, 90, 0.5f}},
     "_hit_axe|_hit_dagger|_hit_spear|_hit_sword",
     "assasin_sonicblow|b_sideslide|black_weapon_repair_a|ef_bash|ef_hit2|ef_hit3|ef_hit4|ef_hit5|ef_hit6|"
     "f_sideslide|g스포어익스플로젼|lg_banding|lg_banishingpoint|lg_exeedbreak|lg_moonslasher|lg_overbrand|"
     "lg_pinpointattack|lg_rageburst|lg_reflectdamage|lg_shieldpress|lg_shieldspell|lg_trample|mon_금강불괴|"
     "mon_아수라 패황권|mon_연환|mon_침투경|mon_탄지신통|mon_폭기|rog_back stap|rog_intimidate|sr_crescentelbow|"
     "sr_fallenempire|sr_knucklearrow|sr_skynetblow|s바레티르스피어|t_공격력|t_낙법|t_날라차기|t_내려찍기|t_돌려차기|t_"
     "벽튕김|t_슈웃|"
     "t_회오리차기|그림자베기|기공포|닌자_던지기|메테오 어썰트|버서크|비트 조인트|샤프슈팅|안개베기|연주붕격|오라 "
     "블레이드|일섬|헤드 크러쉬"},
    {"hit_cloth", 0.14f, {{Voice::Noise, 0, 0.12f, 900, 250, 0.6f}}, "player_clothes", ""},
    {"hit_wood",
     0.16f,
     {{Voice::Noise, 0, 0.03f, 3000, 1000, 0.35f},
      {Voice::Sine, 0, 0.14f, 420, 300, 0.5f},
      {Voice::Sine, 0, 0.1f, 910, 700, 0.2f}},
     "player_wooden_male",
     ""},
    {"hit_metal",
     0.4f,
     {{Voice::Noise, 0, 0.02f, 6000, 3000, 0.3f},
      {Voice::Bell, 0, 0.38f, 1250, 1230, 0.25f},
      {Voice::Bell, 0.005f, 0.25f, 2130, 2110, 0.12f}},
     "player_metal",
     "metalic"},
    {"fire",
     0.8f,
     {{Voice::Noise, 0, 0.75f, 500, 2200, 0.45f}, {Voice::Noise, 0.05f, 0.5f, 180, 90, 0.8f}},
     "_enemy_hit_fire1|_enemy_hit_fire2|crimson_r|dragon_breath|lava_golem_move",
     "ef_firearrow1|ef_firearrow2|ef_firearrow3|ef_fireball|ef_firehit|ef_firewall|ef_magnumbreak|s파이어워크|"
     "wizard_fire_ivy|wizard_fire_pillar_a|wizard_fire_pillar_b|wizard_meteo|wizard_meteor|wizard_sightrasher|"
     "wl_siennaexecrate|불사신|폭염룡|화염진"},
    {"ice",
     0.7f,
     {{Voice::Bell, 0, 0.5f, 2900, 2850, 0.14f},
      {Voice::Bell, 0.06f, 0.5f, 3600, 3550, 0.11f},
      {Voice::Bell, 0.13f, 0.5f, 2400, 2380, 0.12f},
      {Voice::Noise, 0, 0.2f, 7000, 3000, 0.25f}},
     "_frozen_explosion|arrowstorm|dream_device_edq|ice_titan_attack|jack_frost",
     "ef_frostdiver|ef_frostdiver2|ef_glasswall|ef_icearrow1|ef_icearrow2|ef_icearrow3|ef_thunderstorm|"
     "hunter_freezingtrap|magician_thunderstorm|rainstorm|storm|wizard_icewall|wizard_stormgust|wl_jackfrost|"
     "빙정락"},
    {"thunder",
     0.9f,
     {{Voice::Noise, 0, 0.12f, 8000, 1500, 0.8f}, {Voice::Noise, 0.08f, 0.8f, 350, 80, 0.9f}},
     "_enemy_hit_wind1|_enemy_hit_wind2|chainlight",
     "ab_duplelight|ef_lightbolt1|ef_lightbolt3|h_moonlight_1|h_moonlight_2|h_moonlight_3|hunter_blitzbeat|"
     "hunter_blitzbeat_1st|maelstrom|sr_lightningwalk|sr_rideinlightning|sr_windmill|s일렉트릭워크|t_바람마법|t_"
     "바람방출|"
     "t_전기|wl_tetravortex|풍인"},
    {"water",
     0.6f,
     {{Voice::Sine, 0, 0.12f, 380, 900, 0.3f},
      {Voice::Sine, 0.13f, 0.1f, 520, 1200, 0.25f},
      {Voice::Sine, 0.26f, 0.14f, 330, 780, 0.3f},
      {Voice::Noise, 0, 0.55f, 900, 500, 0.25f}},
     "",
     "ef_aqua|wizard_waterball_chulung|레라드의이슬|수둔"},
    {"earth",
     0.8f,
     {{Voice::Noise, 0, 0.75f, 160, 70, 1},
      {Voice::Noise, 0.02f, 0.15f, 1200, 300, 0.4f},
      {Voice::Sine, 0, 0.6f, 70, 38, 0.6f}},
     "_stone_explosion|_stonecurse",
     "earth_quake|ef_stonecurse|g가시나무덫|lg_earthdrive|sr_earthshaker|wizard_earthspike|wizard_quagmire|"
     "다다미뒤집기"},
    {"holy",
     1.3f,
     {{Voice::Bell, 0, 1.2f, 784, 784, 0.2f},
      {Voice::Bell, 0.1f, 1.1f, 988, 988, 0.17f},
      {Voice::Bell, 0.2f, 1, 1175, 1175, 0.15f},
      {Voice::Bell, 0.32f, 0.95f, 1568, 1568, 0.12f}},
     "",
     "ab_adoramus|ab_ancilla|ab_judex|ab_renovatio|cru_grand cross|cru_holy cross|ef_angelus|ef_blessing|"
     "ef_signum|kyrie_guard|lg_hesperuslit|lg_inspiration|lg_prestige|lg_rayofgenesis|priest_aspersio|"
     "priest_benedictio|priest_gloria|priest_impositio|priest_kyrie_eleison_a|priest_kyrie_eleison_b|"
     "priest_lexaeterna|priest_lexdivina|priest_magnificat|priest_magnus|priest_recovery|priest_resurrection|"
     "priest_sanctuary|priest_slowpoison|priest_suffragium|가스펠|바실리카|세크리파이스|아숨프티오"},
    {"heal",
     0.9f,
     {{Voice::Sine, 0, 0.3f, 660, 670, 0.22f},
      {Voice::Sine, 0.12f, 0.35f, 880, 890, 0.22f},
      {Voice::Sine, 0.26f, 0.6f, 1320, 1330, 0.2f}},
     "_heal_effect",
     "acolyte_cure|ef_detoxication|t_따듯한마법|t_보조마법|t_안락한마법|흡기"},
    {"up",
     0.6f,
     {{Voice::String, 0, 0.2f, 392, 396, 0.3f},
      {Voice::String, 0.1f, 0.2f, 523, 528, 0.3f},
      {Voice::String, 0.2f, 0.38f, 784, 790, 0.32f}},
     "",
     "ac_concentration|assasin_cloaking|autoshadow|black_adrenalinerush_a|black_adrenalinerush_b|"
     "black_maximize_power_circle|black_maximize_power_sword|black_maximize_power_sword_bic|black_overthrust|"
     "black_weapon_perfection|bloodylust|bs_refinesuccess|ef_endure|ef_entry|ef_incagidex|ef_incagility|"
     "ef_sight|fast|g카트부스트|h_blood_lust|h_castling|h_defence|hovering|hunter_detecting|infraredscan|"
     "knight_autocounter|knight_twohandquicken|p_success|sr_powervelocity|s스트라이킹|t_등록|t_방어형|t_회피|t_회피2|"
     "마법력 증폭|"
     "비욘드오브워크라이|윈드워크|프레셔"},
    {"down",
     0.7f,
     {{Voice::Reed, 0, 0.3f, 330, 290, 0.22f}, {Voice::Reed, 0.16f, 0.5f, 247, 165, 0.25f}},
     "_blind|_confusion|_curse|_poison|_silence|_stun|amon_ra_die01|caramel_die|hell_in|shellbak_attack|"
     "wraith_die",
     "_blind|assasin_enchantpoison|assasin_poisonreact|assasin_venomsplasher|bs_refinefailed|chaospanic|"
     "deadlyinfect|ef_decagility|ef_poisonattack|enervation|groomy|ignorance|laziness|p_failed|"
     "poemofnetherworld|sr_cursedcircle|sr_gateofhell|s클라우드킬|s포이즌버스터|thief_invenom|unlucky|weakness|"
     "widesleep|"
     "wl_stasis|wl_whiteimprison|나락의노래|사망의골짜기에서"},
    {"magic",
     0.8f,
     {{Voice::Sine, 0, 0.7f, 300, 1100, 0.22f},
      {Voice::Bell, 0.25f, 0.5f, 1400, 1900, 0.1f},
      {Voice::Noise, 0, 0.6f, 800, 4000, 0.16f}},
     "aimed|hundred|lauagnus",
     "analyze|bodypaint|di2effect|ef_beginspell|ef_napalmbeat|ef_portal|ef_readyportal|ef_soulstrike|"
     "ef_teleportation|hallucinationwalk|hunter_flasher|invisibility|magneticfield|manhole|reproduce|"
     "sage_magic rod|sage_spell "
     "breake|shadowform|swordman_provoke|s바큠익스트림|s사이킥웨이브|s스펠피스트|s워머|t_마법반사|t_변신|"
     "t_에너지방출|t_영혼|t_치잉|t_캐스팅|t_피링|t_효과음1|wideb|wl_recognizedspell|그라운드|달빛|매지컬블릿|매직 "
     "크래쉬|소울 체인지"},
    {"song",
     1.6f,
     {{Voice::String, 0, 0.6f, 392, 392, 0.3f},
      {Voice::String, 0.25f, 0.6f, 494, 494, 0.3f},
      {Voice::String, 0.5f, 0.6f, 587, 587, 0.3f},
      {Voice::String, 0.75f, 0.85f, 784, 784, 0.32f}},
     "",
     "reverberation|triangle|고성방가|나를잊지말아요|니벨룽겐의 반지|달빛세레나데|당신을 위한 "
     "서비스|로키|마나의노래|메아리의노래|멜로디오브싱크|브라기의 시|새터데이나이트피버|"
     "석양의 "
     "어쌔신|세이렌의목소리|순환하는자연의소리|스윙댄스|심연속으로|안식의자장가|언리미티드허밍보이스|"
     "연인들을위한심포니|이둔의 사과|자장가|전장의|풍차를향해돌격|하모나이즈|헤르모드의 지팡이|"
     "흥얼거림"},
    {"gun",
     0.35f,
     {{Voice::Noise, 0, 0.05f, 9000, 3000, 0.8f}, {Voice::Noise, 0.01f, 0.3f, 700, 120, 0.8f}},
     "",
     "cru_shield boomerang|g카트캐논|hunter_blastmine|hunter_claymoretrap|hunter_landmine|hunter_removetrap|"
     "hunter_shockwavetrap|hunter_skidtrap|hunter_springtrap|lg_cannonspear|sr_rampageblaster|sr_tigercannon|"
     "더스트샷|데스페라도|디스암|래피드샤워|애로우 발칸|트리플액션|풀버스터|플립|피어싱샷"},
    {"beast",
     0.7f,
     {{Voice::Reed, 0, 0.65f, 150, 95, 0.4f}, {Voice::Noise, 0, 0.6f, 700, 300, 0.3f}},
     "apocalips_attack|assulter_attack|dragon_h|evil_cloud_hermit_attack|ork_warrior_breath|were_wolf_attack|"
     "wolf_attack|wolf_stand|wug_bite|wug_strike",
     "2008cat|dragonfear|g하울링오브만드라고라|mon_맹룡과강|sr_dragoncombo|sr_howlingoflion|sr_raisingdragon|"
     "맹호경파산|복호격|"
     "워그와함께춤을"},
    {"coin",
     0.45f,
     {{Voice::Bell, 0, 0.2f, 2100, 2100, 0.18f}, {Voice::Bell, 0.07f, 0.36f, 2800, 2800, 0.2f}},
     "",
     "ef_coin1|ef_coin2|ef_coin3|ef_steal|rog_steal coin|김서방돈|영원의 혼돈"},
    {"level_up",
     1.8f,
     {{Voice::String, 0, 0.3f, 523, 523, 0.3f},
      {Voice::String, 0.15f, 0.3f, 659, 659, 0.3f},
      {Voice::String, 0.3f, 0.3f, 784, 784, 0.3f},
      {Voice::String, 0.45f, 1.3f, 1047, 1047, 0.34f},
      {Voice::Bell, 0.45f, 1.3f, 1568, 1568, 0.12f},
      {Voice::String, 0.45f, 1.2f, 523, 523, 0.2f}},
     "levelup",
     "itempokjuk|pokjuk_jap|st_mvp|vallentine|wedding|wewish|크래커|폭죽|행운의"},
    {"notice",
     0.9f,
     {{Voice::Bell, 0, 0.5f, 880, 880, 0.22f}, {Voice::Bell, 0.18f, 0.7f, 1109, 1109, 0.22f}},
     "se_btg_forward|se_btg_ready|se_btg_request",
     "dimension|mapae|number_change"},
};

Bytes Make(std::span<const Note> notes, float seconds) {
  return MakeSoundFile(synth::Play(notes, seconds), 1, synth::kRate, SoundFormat::Pcm);
}

void AddNames(SampleFiles& files, const std::string& folder, std::string_view names, const std::string& file) {
  while (!names.empty()) {
    const std::size_t end = std::min(names.find('|'), names.size());
    AddAlias(files, folder + std::string(names.substr(0, end)) + ".wav", file);
    names.remove_prefix(std::min(end + 1, names.size()));
  }
}

}  // namespace

void AddSounds(SampleFiles& files) {
  const Note click[] = {{Voice::Noise, 0, 0.02f, 3000, 1000, 0.25f}, {Voice::Sine, 0, 0.06f, 1150, 700, 0.35f}};
  files.Add("wav\\버튼소리.wav", Make(click, 0.07f));
  const Note call[] = {{Voice::Bell, 0, 0.5f, 1319, 1319, 0.2f}, {Voice::Bell, 0.12f, 0.7f, 1760, 1760, 0.2f}};
  files.loose["bgm\\Msg_NewMsg.wav"] = Make(call, 0.85f);
  for (const Sound& sound : kSounds) {
    const std::string file = std::string("sample\\") + sound.name + ".wav";
    files.Add("wav\\" + file, Make(sound.notes, sound.seconds));
    AddNames(files, "", sound.names, file);
    AddNames(files, "effect\\", sound.effectNames, file);
  }
  files.loose["bgm\\01.mp3"] = MakeMusic();
}
