-- The sprites of people and creatures: file names without their ending.

local names = {
  [45] = "signpost", [46] = "gardener", [47] = "innkeeper", [48] = "smith", [722] = "guildflag90_1.gr2",
  [1002] = "mossback", [1007] = "acornling", [1013] = "pondhopper", [1286] = "hootling_7.gr2",
}

function ReqJobName(job)
  return names[job]
end
