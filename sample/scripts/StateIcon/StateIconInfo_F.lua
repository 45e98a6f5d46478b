function GetTimeLimitInfo(status)
  local lines = statusTexts[status]
  local timeLine = lines and lines.timeLine or -1
  return timeLine ~= -1 and 1 or 0, timeLine
end

function GetStateIconDescript(status, line)
  local lines = statusTexts[status]
  local text, red, green, blue = unpack(lines and lines[line] or {""})
  return text, red or 255, green or 255, blue or 255
end
