-- Map, number, kind, value, name, second text, x, y; the other map with the cell of arrival.
Navi_Link = {
  {"pondvillage", 31001, 200, 0, Say("남쪽 문", "South Gate"), "", 101, 20, "pondvillage", 178, 90},
  {"pondvillage", 31002, 200, 0, Say("동쪽 문", "East Gate"), "", 180, 90, "pondvillage", 101, 24},
}
