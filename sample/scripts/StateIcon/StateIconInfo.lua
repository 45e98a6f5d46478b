-- Descriptions of statuses: lines of text with their colours. %s stands for the time that is left.
StateIconList = {
  [10] = {
    timeLine = 3,
    {Say("축복", "Blessing"), 80, 160, 255},
    {Say("힘, 지능, 솜씨가 오릅니다.", "Strength, intelligence and dexterity rise.")},
    {"%s", 255, 176, 98},
  },
  [12] = {
    timeLine = 3,
    {Say("가벼운 발걸음", "Light Steps"), 80, 160, 255},
    {Say("빨리 걷습니다.", "You walk faster.")},
    {"%s", 255, 176, 98},
  },
  [35] = {
    timeLine = -1,
    {Say("짐이 무겁습니다", "Heavy load"), 255, 80, 80},
    {Say("쉬어도 힘이 돌아오지 않습니다.", "Rest brings no strength back.")},
  },
}
