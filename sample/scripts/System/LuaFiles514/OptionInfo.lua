-- What the player has set; "SaveData\OptionInfo.lua" fills both.
OptionInfoList = {}
CmdOnOffList = {}
