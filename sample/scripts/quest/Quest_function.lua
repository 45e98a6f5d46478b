-- Quests by list, episode and chapter. The lists have numbers from 2 on.

local pineCones = {title = Say("정원사의 부탁", "The Gardener's Wish"), key = "village", id = 1001}
local mossbacks = {title = Say("마당의 이끼", "Moss in the Yard"), key = "village", id = 1002}

recommend_Quest_list = {
  {title = Say("처음 오신 분께", "For Newcomers"), image = "pond_village.bmp",
   {title = Say("첫걸음", "First Steps"), pineCones, mossbacks}},
}
__EP_QuestList = {
  {title = Say("연못 마을의 하루", "A Day in Pond Village"), image = "pond_village.bmp",
   {title = Say("아침", "Morning"), pineCones},
   {title = Say("저녁", "Evening"), mossbacks}},
}
__LOCAL_QuestList = {
  {title = Say("연못 마을", "Pond Village"), image = "pond_village.bmp",
   {title = Say("정원", "The Garden"), pineCones},
   {title = Say("여관", "The Inn"), mossbacks}},
}
event_Quest_list, new_Quest_list = {}, {}

local lists = {nil, recommend_Quest_list, __EP_QuestList, __LOCAL_QuestList, event_Quest_list, new_Quest_list}

-- For each quest: who gives it (name, map, sprite, x, y), who takes it, what it needs and brings, title and summary,
-- a text of the data's own, three creatures to hunt, a time limit in milliseconds and a value of the data's own.
local details = {
  village = {
    [1001] = {Say("솔이", "Sori"), "pondvillage", "gardener", 96, 104,
              Say("솔이", "Sori"), "pondvillage", "gardener", 96, 104,
              Say("솔방울 5개", "5 pine cones"), Say("산딸기 주스 3병", "3 bottles of berry juice"),
              pineCones.title,
              Say("솔이가 겨울 장작에 넣을 솔방울을 찾고 있습니다. 남문 바로 밖의 도토링이 잘 떨어뜨립니다.",
                  "Sori needs pine cones for her winter fires. The acornlings behind the south gate drop them."),
              "", "", "", "", 0, 0},
    [1002] = {Say("나래", "Narae"), "pondvillage", "innkeeper", 101, 118,
              Say("나래", "Narae"), "pondvillage", "innkeeper", 101, 118,
              "", Say("밀짚모자", "Straw Hat"),
              mossbacks.title,
              Say("이끼등들이 여관 마당에 자꾸 이끼를 두고 갑니다. 남문 밖 들판에서 세 마리를 쫓아내세요.",
                  "Mossbacks keep leaving moss in the inn's yard. Drive off three in the meadow beyond the gate."),
              "", Say("이끼등 3마리 ", "3 mossbacks "), "", "", 0, 0},
  },
}

local function Find(list, ...)
  local entry = lists[list]
  for _, number in ipairs({...}) do
    entry = entry and entry[number]
  end
  return entry or {}
end

function queryEpisode(list, episode)
  local entry = Find(list, episode)
  return episode, entry.title, entry.image
end

function queryChapter(list, episode, chapter)
  return episode, chapter, Find(list, episode, chapter).title
end

function queryQuest(list, episode, chapter, quest)
  local entry = Find(list, episode, chapter, quest)
  return episode, chapter, quest, entry.title, entry.key, entry.id
end

function queryQuestID(key, id)
  return unpack(details[key] and details[key][id] or {})
end
