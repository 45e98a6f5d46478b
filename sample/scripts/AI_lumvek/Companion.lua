-- What both kinds of companion do: obey, follow the owner, and fight whatever attacks one of the two.

local OWNER, POSITION, MOTION, RANGE, TARGET = 0, 1, 3, 4, 5
local WALKING, DEAD = 1, 3
local NONE, MOVE, ATTACK, SKILL, GROUND_SKILL, TOGGLE_WAITING = 0, 1, 3, 7, 8, 9

local NEAR, LEASH = 2, 12 -- cells from the owner: close enough, and too far to go on fighting

local enemy = nil
local isWaiting = false -- stays where it was sent

local function Distance(a, b)
  local ax, ay = GetV(POSITION, a)
  local bx, by = GetV(POSITION, b)
  if ax == -1 or bx == -1 then return math.huge end
  return math.max(math.abs(ax - bx), math.abs(ay - by))
end

local function CanBeFought(id)
  return IsMonster(id) == 1 and GetV(MOTION, id) ~= DEAD
end

local function FindAttacker(me, owner)
  local nearest = nil
  for _, id in ipairs(GetActors()) do
    local target = GetV(TARGET, id)
    if (target == me or target == owner) and CanBeFought(id) and Distance(owner, id) <= LEASH then
      if not nearest or Distance(me, id) < Distance(me, nearest) then nearest = id end
    end
  end
  return nearest
end

local function Obey(me, order)
  local kind = order[1]
  if kind == MOVE then
    enemy, isWaiting = nil, true
    Move(me, order[2], order[3])
  elseif kind == ATTACK then
    enemy, isWaiting = order[2], false
  elseif kind == SKILL then
    SkillObject(me, order[2], order[3], order[4])
  elseif kind == GROUND_SKILL then
    SkillGround(me, order[2], order[3], order[4], order[5])
  elseif kind == TOGGLE_WAITING then
    enemy, isWaiting = nil, not isWaiting
  end
end

local function Fight(me)
  if Distance(me, enemy) <= math.max(GetV(RANGE, me), 1) then
    Attack(me, enemy)
  elseif GetV(MOTION, me) ~= WALKING then
    Move(me, GetV(POSITION, enemy))
  end
end

function Accompany(me)
  local owner = GetV(OWNER, me)
  local order = GetMsg(me)
  if order[1] == NONE and not enemy and GetV(MOTION, me) ~= WALKING then order = GetResMsg(me) end
  Obey(me, order)

  if Distance(me, owner) > LEASH then
    enemy, isWaiting = nil, false
  elseif not (enemy and CanBeFought(enemy)) then
    enemy = FindAttacker(me, owner)
  end

  if enemy then
    Fight(me)
  elseif not isWaiting and Distance(me, owner) > NEAR and GetV(MOTION, me) ~= WALKING then
    MoveToOwner(me)
  end
end
