-- Name, displayed name, kind, width and height in cells.
Navi_Map = {
  {"pondvillage", Say("연못 마을", "Pond Village"), 5001, 200, 200},
  {"meadow", Say("이끼등 들판", "Mossback Meadow"), 5001, 120, 120},
}
