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

-- Cells on foot from one place to another. The sample's maps are open country, so the straight way will do.
function Navi_Walk(fromX, fromY, toX, toY)
  return math.max(math.abs(toX - fromX), math.abs(toY - fromY)) + 1
end

-- Makes the threes for a table of links or people; findWays gets one of its rows.
function Navi_ListWays(rows, findWays)
  local list = {}
  for _, map in ipairs(Navi_Map) do
    local numbers, ways = {}, {}
    for _, row in ipairs(rows) do
      if row[1] == map[1] then
        table.insert(numbers, row[2])
        table.insert(ways, findWays(row))
      end
    end
    for _, third in ipairs {{map[1], #numbers}, numbers, ways} do
      table.insert(list, third)
    end
  end
  return list
end

-- The one scroll: name, number, item, map and cell of arrival.
Navi_Feather = {Say("귀환의 깃털", "Feather of Return"), 41001, 20001, "pondvillage", 100, 92}
