-- The sprites of people and creatures: file names without their ending.

local names = {
  [46] = "gardener", [47] = "innkeeper", [48] = "smith", [49] = "shopkeeper", [50] = "storekeeper", [51] = "showman",
  [52] = "hunter", [53] = "signpost", [722] = "guildflag90_1.gr2",
  [1002] = "mossback", [1007] = "acornling", [1013] = "pondhopper", [1016] = "thistlebee", [1020] = "snapweed",
  [1033] = "puffcap", [1286] = "hootling_7.gr2",
}

function ReqJobName(job)
  return names[job]
end
