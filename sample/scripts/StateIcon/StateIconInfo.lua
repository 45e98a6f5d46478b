-- Descriptions of statuses: lines of text with their colours. %s stands for the time that is left.
statusTexts = {}

local function Passing(status, name, text)
  statusTexts[status] = {timeLine = 3, {name, 120, 200, 140}, {text}, {"%s", 240, 220, 160}}
end

local function Lasting(status, name, text)
  statusTexts[status] = {timeLine = -1, {name, 240, 170, 110}, {text}}
end

Passing(1, Say("버티기", "Stand Firm"), Say("맞아도 걸음이 멈추지 않습니다.", "Blows don't stop your steps."))
Passing(10, Say("축복", "Blessing"), Say("마을 사람들이 당신을 응원합니다.", "The village wishes you well."))
Passing(12, Say("가벼운 발걸음", "Light Steps"), Say("길이 짧게 느껴집니다.", "Every road seems shorter."))
Passing(13, Say("무거운 발걸음", "Heavy Steps"), Say("장화에 진흙이 붙었습니다.", "Mud clings to your boots."))
Passing(15, Say("굳센 마음", "Stout Heart"), Say("무기에 힘이 실립니다.", "There is strength in your weapon."))
Lasting(27, Say("타고 가는 중", "Riding"), Say("다른 발이 대신 걷습니다.", "Other feet do the walking."))
Lasting(28, Say("매", "Falcon"), Say("매가 따라다닙니다.", "A falcon follows you."))
Lasting(29, Say("드러눕기", "Lie Low"), Say("꼼짝하지 않고 있습니다.", "You don't stir."))
Lasting(35, Say("무거운 가방", "Heavy bag"), Say("들 수 있는 것의 절반을 넘었습니다.", "You carry more than half of what you can."))
Lasting(36, Say("터질 듯한 가방", "Bursting bag"), Say("이대로는 싸울 수 없습니다.", "You can't fight like this."))
Lasting(622, Say("쉬는 중", "Resting"), Say("앉아서 숨을 고릅니다.", "You sit and catch your breath."))
