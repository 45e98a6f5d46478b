-- Hands the tabs to the client.

for n = 1, 10 do
  local tab = _G["ChatSubWnd_" .. n]
  if tab then
    local index = SetSubChatWndList(tab.state, tab.name, tab.x, tab.y, tab.width, tab.height)
    for option, value in ipairs(tab.options) do
      SetSubChatWndOption(tab.state, index, option, value)
    end
  end
end
