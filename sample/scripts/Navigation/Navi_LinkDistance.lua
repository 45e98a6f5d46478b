-- The ways from each passage to those of its own map (P) and of the one behind it (E).
Navi_LinkDistance = {
  {"pondvillage", 2},
  {31001, 31002},
  {{{"P", 31002, 105}, {"E", 31003, 6}, {"E", 31004, 59}}, {{"P", 31001, 105}, {"E", 31003, 59}, {"E", 31004, 6}}},
  {"meadow", 2},
  {31003, 31004},
  {{{"P", 31004, 63}, {"E", 31001, 6}, {"E", 31002, 103}}, {{"P", 31003, 63}, {"E", 31001, 100}, {"E", 31002, 6}}},
}
