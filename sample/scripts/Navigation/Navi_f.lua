-- The route guide asks row by row. A row without a name ends a table.

local function Query(name)
  return function(n)
    return unpack(_G[name][n] or {})
  end
end

queryNavi_MapInfo = Query("Navi_Map")
queryNavi_NpcInfo = Query("Navi_Npc")
queryNavi_MobInfo = Query("Navi_Mob")
queryNavi_LinkInfo = Query("Navi_Link")

-- Distances stand in threes: the map and how many there are, their numbers, and the ways from each.
local function QueryDistances(name, last)
  return function(n)
    return unpack(_G[name][n] or {})
  end, function(n, i)
    return _G[name][n + 1][i]
  end, function(n, i, way)
    return unpack(_G[name][n + 2][i][way] or last)
  end
end

queryNavi_Distance_Map, queryNavi_Distance_Link, queryNavi_Distance_Pass =
  QueryDistances("Navi_LinkDistance", {"NULL", 0, 0})
queryNavi_NpcDistance_Map, queryNavi_NpcDistance_Link, queryNavi_NpcDistance_Pass =
  QueryDistances("Navi_NpcDistance", {"", 0, 0})

function queryNavi_Scroll(n)
  return unpack(Navi_Scroll[n] or {"NULL", 0, 0, "NULL", 0, 0})
end

function queryNavi_Scroll_Pass(n, way)
  return unpack(Navi_Scroll[n].ways[way] or {0, 0})
end
