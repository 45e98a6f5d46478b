-- The ways from each person to the passages of the map.
Navi_NpcDistance = {
  {"pondvillage", 6},
  {11001, 11002, 11003, 11004, 11005, 11006},
  {
    {{"pondvillage", 31001, 86}, {"pondvillage", 31002, 86}},
    {{"pondvillage", 31001, 100}, {"pondvillage", 31002, 84}},
    {{"pondvillage", 31001, 91}, {"pondvillage", 31002, 66}},
    {{"pondvillage", 31001, 91}, {"pondvillage", 31002, 96}},
    {{"pondvillage", 31001, 76}, {"pondvillage", 31002, 71}},
    {{"pondvillage", 31001, 75}, {"pondvillage", 31002, 88}},
  },
  {"meadow", 1},
  {11007},
  {{{"meadow", 31003, 8}, {"meadow", 31004, 61}}},
}
