function l_GetOptionValue(key)
  return OptionInfoList[key] or -1
end

function SetCmdOnOffList()
  for command, value in pairs(CmdOnOffList) do
    c_SetCmdOnOffList(command, value)
  end
end

-- Writes the file anew; the client adds the other options.
function SaveToFileCmdOnOffValueEx(unused)
  local file = io.open("SaveData\\OptionInfo.lua", "w")
  if not file then
    return
  end
  for _, command in ipairs(CmdInfoList) do
    file:write(string.format("CmdOnOffList[%q] = %d\r\n", command, c_GetCmdOnOffValue(command)))
  end
  file:close()
end
