-- Name, displayed name, kind, width and height in cells.
Navi_Map = {
  {"sample_village", Say("연못 마을", "Pond Village"), 5001, 200, 200},
}
