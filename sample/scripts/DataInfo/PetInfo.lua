local accessories = {[10701] = "몬스터\\mossback_리본.act"}  -- by item id
local pictures = {[1002] = "유저인터페이스\\illust\\mossback.bmp"}

function IsPetAccessory(itemId)
  return accessories[itemId] ~= nil
end

function GetPetAccActName(accessory)
  return accessories[accessory]
end

function GetPetIllustName(job)
  return pictures[job]
end
