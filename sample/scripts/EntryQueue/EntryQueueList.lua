-- Battles: names, players on each side, four values of the server, the rule for levels with two bounds, what a win, a
-- draw and a loss bring, the goal and the picture.
function ReadEntryQueueList()
  AddEntryQueue(1, "Pond Duel", Say("연못 결투", "Pond Duel"), 5, 5, 0, 0, 0, 0, 3, 10, 50,
                Say("훈장 3개", "3 medals"), Say("훈장 2개", "2 medals"), Say("훈장 1개", "1 medal"),
                Say("연못 한가운데를 지키세요.", "Hold the middle of the pond."), "pond_duel.bmp")
end
