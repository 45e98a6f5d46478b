local radii = {[722] = 1}  -- cells around the middle one

function GetNpcLocationRadius(job)
  return radii[job] or 0
end
