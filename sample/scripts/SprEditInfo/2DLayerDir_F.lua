-- The sample's robe is drawn without what the body hides of it, so it always lies on top.
function DrawOnTop(robe, sex, job, action, motion)
  return true
end
