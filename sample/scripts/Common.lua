-- Words that all other scripts use.

local isKorean = string.byte(c_GetMsgString(1)) > 127

-- The text in the language of the service.
function Say(korean, english)
  return isKorean and korean or english
end

function GetTableSizeForC(name)
  return #(_G[name] or {})
end
