-- How far riders sit from the place of their mount, in pixels, and from its depth.

function GetBodySprEditInfo(job, action, motion)
  return 0, 0
end

function GetHeadSprEditInfo(job, action, motion)
  return 0, 0
end

function GetBodyOow(job, action, motion)
  return 0
end

function GetHeadOow(job, action, motion)
  return 0
end
