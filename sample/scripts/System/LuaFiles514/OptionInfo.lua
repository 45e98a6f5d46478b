-- What the player has set; "SaveData\OptionInfo.lua" fills both.
OptionInfoList = {WIDTH = 1024, HEIGHT = 768, BITPERPIXEL = 32}
CmdOnOffList = {}
