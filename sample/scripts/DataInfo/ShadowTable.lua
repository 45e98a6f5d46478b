-- How large the shadow of a creature is, against a person's.

local factors = {[1007] = 0.6, [1013] = 0.7, [1286] = 0.8}

function ReqshadowFactor(job)
  return factors[job] or -1
end
