-- Windows whose size and place are data: width, height, x and y on a screen of 1024 x 768.

local windows = {
  [156] = {300, 420, 362, 80},   -- hot keys
  [157] = {350, 350, 337, 209},  -- battles
  [159] = {77, 34, 800, 0},      -- quick slots
  [181] = {360, 300, 332, 234},  -- stalls that sell an item
  [182] = {220, 34, 0, 134},     -- buttons below the basic information
  [214] = {280, 120, 372, 300},  -- waiting for a battle
}

function GetWindowInfo(id)
  return unpack(windows[id] or {0, 0, 0, 0})
end
