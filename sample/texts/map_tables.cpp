#include "sample/texts/map_tables.h"

namespace {

constexpr char kNames[] =
    "// Map, name shown.\r\n"
    "pondvillage.rsw#연못 마을#\r\n"
    "meadow.rsw#이끼등 들판#\r\n"
    "pondinn.rsw#나래의 여관#\r\n";
constexpr char kEnglishNames[] =
    "pondvillage.rsw#Pond Village#\r\n"
    "meadow.rsw#Mossback Meadow#\r\n"
    "pondinn.rsw#Narae's Inn#\r\n";

// Near, far and usual value of the camera's distance, its turn and its height.
constexpr char kViewPoints[] = "pondinn.rsw#150#400#260#-360#360#45#-65#-35#-50#\r\n";
// From and to where in the visible range, colour, density.
constexpr char kFog[] =
    "meadow.rsw#0.25#0.9#0xffd8e6d0#0.3#\r\n"
    "pondinn.rsw#0.2#0.9#0xff4a3a2a#0.3#\r\n";

// Group, map, its rectangle on the picture of the world.
constexpr char kPositions[] =
    "1@\r\n"
    "0#pondvillage.rsw#380#280#640#540#\r\n"
    "0#meadow.rsw#660#530#900#770#\r\n";

constexpr char kRules[] =
    "// 30 kinds of maps, 27 words each. 7: parties fight, 8: guilds fight, 9: everybody may be attacked,\r\n"
    "// 15: small effects, 19: battlefield.\r\n";

std::string MakeMapInfo() {
  struct Rule {
    int kind, word;
  };
  constexpr Rule kSet[] = {{1, 7}, {3, 8}, {6, 9}, {8, 9}, {18, 9}, {18, 15}, {19, 19}};
  constexpr int kKinds = 30, kWords = 27;
  std::string text = kRules;
  for (int kind = 0; kind < kKinds; ++kind) {
    text += "/* " + std::to_string(kind) + " */";
    for (int word = 0; word < kWords; ++word) {
      bool isSet = false;
      for (const Rule& rule : kSet) isSet |= rule.kind == kind && rule.word == word;
      text += isSet ? " 1" : " 0";
    }
    text += "\r\n";
  }
  return text;
}

}  // namespace

void AddMapTables(SampleFiles& files) {
  files.AddText("mapNameTable.txt", kNames);
  files.AddText("english\\mapNameTable.txt", kEnglishNames);
  files.AddText("mp3NameTable.txt",
                "pondvillage.rsw#bgm\\01.mp3#\r\nmeadow.rsw#bgm\\01.mp3#\r\npondinn.rsw#bgm\\01.mp3#\r\n");
  files.AddText("indoorRswTable.txt", "pondinn.rsw#\r\n");
  files.AddText("ViewPointTable.txt", kViewPoints);
  files.AddText("fogParameterTable.txt", kFog);
  files.AddText("mapPosTable.txt", kPositions);
  files.AddText("MapInfoTable.scp", MakeMapInfo());
}
