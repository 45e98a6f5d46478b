-- The ways from each person to the passages of the map.
Navi_NpcDistance = {
  {"pondvillage", 3},
  {11001, 11002, 11003},
  {
    {{"pondvillage", 31001, 86}, {"pondvillage", 31002, 86}},
    {{"pondvillage", 31001, 100}, {"pondvillage", 31002, 84}},
    {{"pondvillage", 31001, 91}, {"pondvillage", 31002, 66}},
  },
}
