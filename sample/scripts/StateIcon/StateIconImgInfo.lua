-- Icons of statuses that the client has no picture for: by status and group.
local pictures = {}

function GetEFSTImgFileName(status, group)
  return pictures[status] and pictures[status][group] or ""
end
