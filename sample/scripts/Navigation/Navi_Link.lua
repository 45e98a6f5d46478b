-- Map, number, kind, value, name, second text, x, y; the other map with the cell of arrival.
Navi_Link = {
  {"pondvillage", 31001, 200, 45, Say("남쪽 문", "South Gate"), "", 100, 21, "meadow", 60, 98},
  {"pondvillage", 31002, 200, 45, Say("동쪽 문", "East Gate"), "", 180, 89, "meadow", 21, 60},
  {"meadow", 31003, 200, 45, Say("북쪽 문", "North Gate"), "", 60, 104, "pondvillage", 98, 27},
  {"meadow", 31004, 200, 45, Say("서쪽 문", "West Gate"), "", 15, 60, "pondvillage", 174, 89},
}
