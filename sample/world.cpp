#include "sample/client_settings.h"
#include "sample/effects/effects.h"
#include "sample/figures/companions.h"
#include "sample/figures/creature.h"
#include "sample/figures/creatures.h"
#include "sample/figures/cursors.h"
#include "sample/figures/ground_items.h"
#include "sample/figures/guild_flag.h"
#include "sample/figures/hats.h"
#include "sample/figures/particles.h"
#include "sample/figures/people.h"
#include "sample/figures/shadow.h"
#include "sample/figures/signs.h"
#include "sample/figures/stand_ins.h"
#include "sample/figures/villagers.h"
#include "sample/figures/weapons.h"
#include "sample/files.h"
#include "sample/paint/screen_pictures.h"
#include "sample/scripts.h"
#include "sample/site_conf.h"
#include "sample/sounds/sounds.h"
#include "sample/sounds/village_sounds.h"
#include "sample/sounds/voices.h"
#include "sample/texts/items.h"
#include "sample/texts/map_tables.h"
#include "sample/texts/message_table.h"
#include "sample/texts/talk.h"
#include "sample/texts/thai_words.h"
#include "sample/texts/tips.h"
#include "sample/ui/luck_wheels.h"
#include "sample/ui/pictures.h"
#include "sample/village/village_ground.h"
#include "sample/village/village_map.h"

namespace {

// Abroad, the folder of the tables follows the language of the player's desktop; all of them read English.
void ShareEnglishTables(SampleFiles& files) {
  constexpr std::string_view kEnglish = "english\\";
  std::map<std::string, Bytes> copies;
  for (const auto& [path, data] : files.archived) {
    if (!path.starts_with(kEnglish)) continue;
    for (const char* folder : {"german\\", "italian\\", "portuguese\\", "turkish\\"}) {
      copies[folder + path.substr(kEnglish.size())] = data;
    }
  }
  files.archived.merge(copies);
}

}  // namespace

SampleFiles MakeSampleWorld(int firstPort) {
  SampleFiles files;
  AddSiteConf(files, firstPort);
  art::AddCreature(files);
  art::AddGuildFlag(files);
  AddThaiWords(files);
  art::AddCursors(files);
  art::AddScreenPictures(files);
  AddInterfacePictures(files);
  art::AddWorldMap(files);
  art::AddSkin(files);
  AddClientSettings(files, firstPort);
  AddMessageTables(files);
  AddScripts(files);
  AddItems(files);
  AddTips(files);
  AddMapTables(files);
  AddTalk(files);
  AddSounds(files);
  AddShadow(files);
  art::AddPeople(files);
  art::AddHats(files);
  art::AddWeapons(files);
  art::AddCreatures(files);
  art::AddVillagers(files);
  art::AddCompanions(files);
  art::AddSigns(files);
  art::AddParticles(files);
  art::AddLuckWheels(files);
  art::AddGroundItems(files);
  art::AddEffectPictures(files);
  art::AddEffectSprites(files);
  art::AddEffectShows(files);
  art::AddEffectAnimations(files);
  art::AddStandIns(files);
  AddVillageModels(files);
  AddVillageSounds(files);
  AddVoices(files);
  AddWorlds(files);
  AddGrounds(files);
  ShareEnglishTables(files);
  return files;
}
