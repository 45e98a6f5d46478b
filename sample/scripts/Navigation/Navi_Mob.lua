-- As for people, but with the level for x and the traits for y. Kind 301 is a boss.
local smallEarthAnimal = 22 * 0x10000 + 0 * 0x100 + 2 -- element and 20 for each of its levels, size, race

Navi_Mob = {
  {"pondvillage", 21000, 300, 1002, Say("이끼등", "Mossback"), "", 1, smallEarthAnimal},
  {"meadow", 21001, 300, 1002, Say("이끼등", "Mossback"), "", 1, smallEarthAnimal},
  {"meadow", 21002, 300, 1007, Say("도토링", "Acornling"), "", 2, smallEarthAnimal},
  {"meadow", 21003, 300, 1013, Say("연못뜀이", "Pondhopper"), "", 4, smallEarthAnimal},
  {"meadow", 21004, 300, 1033, Say("폴폴버섯", "Puffcap"), "", 5, smallEarthAnimal},
  {"meadow", 21005, 300, 1016, Say("엉겅퀴벌", "Thistlebee"), "", 6, smallEarthAnimal},
  {"meadow", 21006, 300, 1020, Say("덥석풀", "Snapweed"), "", 7, smallEarthAnimal},
  {"meadow", 21007, 301, 1286, Say("부엉돌이", "Hootling"), "", 12, smallEarthAnimal},
}
