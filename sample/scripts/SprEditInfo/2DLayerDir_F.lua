-- A robe lies over the body when the person looks away. Eight directions from the south on.
function DrawOnTop(robe, sex, job, action, motion)
  local direction = action % 8
  return direction >= 3 and direction <= 5
end
