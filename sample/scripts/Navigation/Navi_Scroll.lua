-- Scrolls that carry the player: name, number, item, map and cell of arrival, and the ways on from there.
Navi_Scroll = {
  {Say("귀환의 깃털", "Feather of Return"), 41001, 20001, "pondvillage", 100, 92,
   ways = {{31001, 72}, {31002, 80}}},
}
