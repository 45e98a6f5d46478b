-- The village knows seven weapons: the ending of each one's sprite, how a hit sounds, and the view types that it
-- stands for.

local weapons = {
  {"_주머니칼", "hit_blade", {1, 12, 16, 17, 22, 25, 28, 29}},
  {"_긴칼", "hit_blade", {2, 3, 26, 30}},
  {"_작살", "hit_blade", {4, 5, 18}},
  {"_손도끼", "hit_wood", {6, 7, 27}},
  {"_떡메", "hit_mace", {8, 9, 13, 14, 15, 24}},
  {"_지팡이", "hit_wood", {10, 23}},
  {"_사냥활", "hit_fist", {11, 19, 20, 21}},
}

local byView = {[0] = {"", "hit_fist"}}
for _, weapon in ipairs(weapons) do
  for _, view in ipairs(weapon[3]) do
    byView[view] = weapon
  end
end

function ReqWeaponName(view)
  return byView[view] and byView[view][1]
end

function ReqWeaponHitWaveName(view)
  return byView[view] and "sample\\" .. byView[view][2] .. ".wav"
end
