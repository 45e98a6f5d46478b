-- The ways from each passage to those of its own map (P) and of the one behind it (E).
Navi_LinkDistance = {
  {"pondvillage", 2},
  {31001, 31002},
  {{{"P", 31002, 105}, {"E", 31002, 2}}, {{"P", 31001, 105}, {"E", 31001, 4}}},
}
