-- Scrolls that carry the player, with the ways on from where they arrive.
Navi_Feather.ways = {{31001, 72}, {31002, 81}}
Navi_Scroll = {Navi_Feather}
