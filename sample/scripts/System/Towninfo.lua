-- Places that the small map marks: map, name, cell and kind (0 shop, 1 weapons, 2 armour, 3 smithy, 4 guide, 5 inn,
-- 6 storage). All services read this one file, and it can't ask for theirs: only Latin letters suit them all.

local places = {
  {"pondvillage", "Inn", 100, 119, 5},
  {"pondvillage", "Smithy", 117, 109, 3},
  {"pondvillage", "Shop", 85, 114, 0},
  {"pondvillage", "Guide", 103, 97, 4},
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
