-- Headgear sprites by view number.

local names = {"_밀짚모자", "_화관"}

function ReqAccName(accessory)
  return names[accessory]
end
