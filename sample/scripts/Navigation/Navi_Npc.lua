-- Map, number, kind, sprite, name, second text, x and y.
Navi_Npc = {
  {"pondvillage", 11001, 101, 46, Say("정원사 솔이", "Sori the Gardener"), "", 96, 104},
  {"pondvillage", 11002, 101, 47, Say("여관 주인 나래", "Narae the Innkeeper"), "", 101, 118},
  {"pondvillage", 11003, 101, 48, Say("대장장이 무쇠", "Muse the Smith"), "", 115, 108},
  {"pondvillage", 11004, 101, 49, Say("잡화점 주인", "Shopkeeper"), "", 87, 111},
  {"pondvillage", 11005, 101, 50, Say("창고지기", "Storekeeper"), "", 109, 96},
  {"pondvillage", 11006, 101, 51, Say("재주꾼", "Showman"), "", 92, 96},
  {"pondvillage", 11008, 101, 53, Say("안내판", "Signpost"), "", 103, 97},
  {"pondvillage", 11009, 101, 722, Say("마을 깃발", "Village Flag"), "", 104, 104},
  {"meadow", 11007, 101, 52, Say("사냥꾼", "Hunter"), "", 64, 97},
}
