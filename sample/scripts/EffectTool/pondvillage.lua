-- The village's emitters: five swarms of fireflies.

local function Fireflies(count, reach, red, green, blue)
  return {
    {1, -2, -1.2, -2}, {2, 2, 0.8, 2}, -- slowest and fastest start
    {3, 0, -0.1, 0},                   -- a little lift
    {5, reach, 5, reach},              -- where they light up
    {6, red, green, blue, 255},
    {7, 3, 6},                         -- so many a second
    {8, 0.7, 1.2},                     -- size
    {9, 2, 5},                         -- seconds of life
    {10, "effect\\firefly.bmp"},
    {14, count},
  }
end

_pondvillage_emitterInfo = {
  Fireflies(10, 10, 255, 240, 110),
  Fireflies(10, 10, 255, 240, 110),
  Fireflies(20, 24, 200, 255, 110),
  Fireflies(20, 24, 200, 255, 110),
  Fireflies(16, 22, 130, 200, 255),
}
