-- The homunculus. The client calls AI with its id about seven times a second.

dofile("./AI_lumvek/Companion.lua")

function AI(me)
  Accompany(me)
end
