-- Tabs of the chat window. State "On": fixed to the window, with their place and size.

CanDragWnd = 1

ChatSubWnd_1 = {state = "On", name = Say("전체", "All"), x = 0, y = 0, width = 400, height = 112,
                options = {1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1}}
ChatSubWnd_2 = {state = "On", name = Say("싸움", "Battle"), x = 0, y = 0, width = 400, height = 112,
                options = {0, 0, 0, 0, 0, 1, 1, 1, 1, 1, 1, 0, 1, 0, 0, 1, 1, 1, 0, 0}}
