-- As for people; the sprite's number is followed by how many there are.
Navi_Mob = {
  {"meadow", 21001, 300, 1002, Say("이끼등", "Mossback"), "", 58, 76},
  {"meadow", 21002, 300, 1007, Say("도토링", "Acornling"), "", 46, 66},
  {"meadow", 21003, 300, 1013, Say("연못뛰기", "Pondhopper"), "", 76, 44},
  {"meadow", 21004, 300, 1033, Say("풀썩버섯", "Puffcap"), "", 44, 46},
  {"meadow", 21005, 300, 1016, Say("엉겅퀴벌", "Thistlebee"), "", 72, 68},
  {"meadow", 21006, 300, 1020, Say("덥석풀", "Snapweed"), "", 60, 44},
}
