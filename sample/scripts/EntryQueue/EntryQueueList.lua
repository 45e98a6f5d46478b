-- Battles: names, players on each side, four values of the server, the rule for levels with two bounds, what a win, a
-- draw and a loss bring, the goal and the picture.
function ReadEntryQueueList()
  AddEntryQueue(1, "Pond Duel", Say("연못 결투", "Pond Duel"), 5, 5, 0, 0, 0, 0, 3, 1, 50,
                Say("명예", "Glory"), Say("악수", "A handshake"), Say("교훈", "A lesson"),
                Say("들판에서 겨루세요.", "Meet in the meadow."), "pond_duel.bmp")
end
