-- Emotions by the command that shows them.

local emotions = {
  ["/!"] = 0, ["/?"] = 1, ["/기쁨"] = 2, ["/delight"] = 2, ["/하트"] = 3, ["/heart"] = 3, ["/땀"] = 4, ["/sweat"] = 4,
  ["/아하"] = 5, ["/aha"] = 5, ["/짜증"] = 6, ["/fret"] = 6, ["/화"] = 7, ["/anger"] = 7, ["/돈"] = 8, ["/money"] = 8,
  ["/주사위"] = 58, ["/dice"] = 58,
}

-- The commands that "/emotion" lists stand in the message table: by emotion, the messages that show it.
local listed = {
  [3] = {548, 570, 571}, [4] = {559, 560}, [11] = {555, 777}, [12] = {558, 569, 775}, [13] = {556, 563, 564},
  [14] = {557, 568, 778, 783}, [15] = {572, 772}, [16] = {776}, [17] = {773, 779, 781}, [18] = {562, 567, 780},
  [19] = {565, 566}, [20] = {573}, [21] = {561, 774, 782},
}
for emotion, messages in pairs(listed) do
  for _, message in ipairs(messages) do
    emotions[c_GetMsgString(message)] = emotion
  end
end

-- Its action in the sprite of emotions. The sign of a chat ban is held.
function GetEmotionAction(emotion)
  if emotion == 34 then
    return 1000
  end
  return emotion <= 67 and emotion or -1
end

function ReqEmotionByMsgStr(command)
  return c_ReqEmotion(emotions[command] or -1)
end
