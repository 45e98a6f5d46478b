-- The ways to each person from where the passages into the map arrive. A scroll has no map of its own.
Navi_NpcDistance = Navi_ListWays(Navi_Npc, function(person)
  local ways = {}
  for _, link in ipairs(Navi_Link) do
    if link[9] == person[1] then
      table.insert(ways, {link[1], link[2], Navi_Walk(link[10], link[11], person[7], person[8])})
    end
  end
  local _, number, _, map, x, y = unpack(Navi_Feather)
  if map == person[1] then
    table.insert(ways, {"NULL", number, Navi_Walk(x, y, person[7], person[8])})
  end
  return ways
end)
