-- Map, number, kind, sprite, name, second text, x and y.
Navi_Npc = {
  {"pondvillage", 11001, 101, 46, Say("정원사 솔이", "Sori the Gardener"), "", 96, 104},
  {"pondvillage", 11002, 101, 47, Say("여관 주인 나래", "Narae the Innkeeper"), "", 101, 118},
  {"pondvillage", 11003, 101, 48, Say("대장장이 무쇠", "Muse the Smith"), "", 116, 108},
}
