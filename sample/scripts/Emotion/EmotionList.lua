-- Emotions by the command that shows them.

local emotions = {
  ["/!"] = 0, ["/?"] = 1, ["/기쁨"] = 2, ["/delight"] = 2, ["/하트"] = 3, ["/heart"] = 3, ["/땀"] = 4, ["/sweat"] = 4,
  ["/아하"] = 5, ["/aha"] = 5, ["/짜증"] = 6, ["/fret"] = 6, ["/화"] = 7, ["/anger"] = 7, ["/돈"] = 8, ["/money"] = 8,
  ["/주사위"] = 58, ["/dice"] = 58,
}

-- Its action in the sprite of emotions.
function GetEmotionAction(emotion)
  return emotion
end

function ReqEmotionByMsgStr(command)
  return c_ReqEmotion(emotions[command] or -1)
end
