-- As for people; the sprite's number is followed by how many there are.
Navi_Mob = {
  {"pondvillage", 21001, 300, 1002, Say("이끼등", "Mossback"), "", 60, 140},
  {"pondvillage", 21002, 300, 1007, Say("도토링", "Acornling"), "", 60, 60},
}
