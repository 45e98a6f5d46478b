-- The ways from each passage to those of its own map (P) and of the one behind it (E).
Navi_LinkDistance = Navi_ListWays(Navi_Link, function(from)
  local ways = {}
  for _, to in ipairs(Navi_Link) do
    if to[1] == from[1] and to ~= from then
      table.insert(ways, {"P", to[2], Navi_Walk(from[7], from[8], to[7], to[8])})
    elseif to[1] == from[9] then
      table.insert(ways, {"E", to[2], Navi_Walk(from[10], from[11], to[7], to[8])})
    end
  end
  return ways
end)
