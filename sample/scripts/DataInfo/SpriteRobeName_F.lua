local robes = {"여행망토"}

function ReqRobSprName(robe)
  return robes[robe] or ""
end
