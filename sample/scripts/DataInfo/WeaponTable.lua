-- Weapons by view type: the ending of their sprite's name, and how a hit sounds.

local weapons = {
  [0] = {"", "_hit_fist1.wav"},
  {"_단검", "_hit_dagger.wav"},
  {"_검", "_hit_sword.wav"},
  {"_검", "_hit_sword.wav"},
  {"_창", "_hit_spear.wav"},
  {"_창", "_hit_spear.wav"},
  {"_도끼", "_hit_axe.wav"},
  {"_도끼", "_hit_axe.wav"},
  {"_클럽", "_hit_mace.wav"},
  {"_클럽", "_hit_mace.wav"},
  {"_롯드", "_hit_rod.wav"},
  {"_활", "_hit_arrow.wav"},
}

function ReqWeaponName(kind)
  return weapons[kind] and weapons[kind][1]
end

function ReqWeaponHitWaveName(kind)
  return weapons[kind] and weapons[kind][2]
end
