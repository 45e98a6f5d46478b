-- The ways from each person to the passages of the map.
Navi_NpcDistance = {
  {"sample_village", 3},
  {11001, 11002, 11003},
  {
    {{"sample_village", 31001, 86}, {"sample_village", 31002, 86}},
    {{"sample_village", 31001, 100}, {"sample_village", 31002, 84}},
    {{"sample_village", 31001, 91}, {"sample_village", 31002, 66}},
  },
}
