#include "sample/client_settings.h"
#include "sample/companions.h"
#include "sample/creature.h"
#include "sample/creatures.h"
#include "sample/cursors.h"
#include "sample/files.h"
#include "sample/ground_items.h"
#include "sample/guild_flag.h"
#include "sample/hats.h"
#include "sample/items.h"
#include "sample/map_tables.h"
#include "sample/people.h"
#include "sample/screen_pictures.h"
#include "sample/scripts.h"
#include "sample/shadow.h"
#include "sample/signs.h"
#include "sample/site_conf.h"
#include "sample/sounds.h"
#include "sample/talk.h"
#include "sample/texts/message_table.h"
#include "sample/thai_words.h"
#include "sample/tips.h"
#include "sample/ui/pictures.h"
#include "sample/village_ground.h"
#include "sample/village_map.h"
#include "sample/village_sounds.h"
#include "sample/villagers.h"
#include "sample/weapons.h"

SampleFiles MakeSampleWorld() {
  SampleFiles files;
  AddSiteConf(files);
  AddCreature(files);
  AddGuildFlag(files);
  AddThaiWords(files);
  AddCursors(files);
  AddScreenPictures(files);
  AddInterfacePictures(files);
  AddClientSettings(files);
  AddMessageTables(files);
  AddScripts(files);
  AddItems(files);
  AddTips(files);
  AddMapTables(files);
  AddTalk(files);
  AddSounds(files);
  AddShadow(files);
  AddPeople(files);
  AddHats(files);
  AddWeapons(files);
  AddCreatures(files);
  AddVillagers(files);
  AddCompanions(files);
  AddSigns(files);
  AddGroundItems(files);
  AddVillageModels(files);
  AddVillageSounds(files);
  AddVillageWorld(files);
  AddVillageGround(files);
  return files;
}
