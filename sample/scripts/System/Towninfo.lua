-- Places that the small map marks: map, name, cell and kind (0 shop, 1 weapons, 2 armour, 3 smithy, 4 guide, 5 inn,
-- 6 storage).

local places = {
  {"pondvillage", "여관", 100, 119, 5},
  {"pondvillage", "대장간", 117, 109, 3},
  {"pondvillage", "잡화점", 85, 114, 0},
  {"pondvillage", "안내판", 103, 97, 4},
}

function main()
  for _, place in ipairs(places) do
    local isFine, message = AddTownInfo(unpack(place))
    if not isFine then
      return false, message
    end
  end
  return true, "good"
end
