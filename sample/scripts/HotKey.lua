-- Hot keys: {key, modifier, korean, english}. Modifiers: 0 none, 16 Shift, 17 Ctrl, 18 Alt. A key of 0 is not set.
-- The n-th entry of a list runs behaviour first + n - 1.

local SHIFT, CTRL, ALT = 16, 17, 18

local lists = {
  {first = 0},
  {first = 100,
    {string.byte("V"), ALT, "기본 정보", "Basic information"},
    {string.byte("Q"), ALT, "장비", "Equipment"},
    {string.byte("S"), ALT, "스킬", "Skills"},
    {string.byte("U"), ALT, "퀘스트", "Quests"},
    {string.byte("H"), ALT, "친구", "Friends"},
    {string.byte("Z"), ALT, "파티", "Party"},
    {string.byte("C"), ALT, "채팅방", "Chat room"},
    {string.byte("W"), ALT, "카트", "Cart"},
    {string.byte("W"), CTRL, "세계 지도", "World map"},
    {string.byte("E"), ALT, "아이템", "Items"},
    {string.byte("G"), ALT, "길드", "Guild"},
    {string.byte("L"), ALT, "감정 표현", "Emotions"},
    {string.byte("S"), CTRL, "앉기와 서기", "Sit and stand"},
    {string.byte("M"), CTRL, "작은 지도", "Small map"},
    {string.byte("M"), ALT, "단축 문장", "Macros"},
    {string.byte("L"), CTRL, "명령어 목록", "Commands"},
    {0, 0, "화면 비우기", "Clear the screen"},
    {string.byte("B"), ALT, "단축 창", "Shortcut bar"},
    {string.byte("T"), ALT, "채팅 창", "Chat window"},
    {string.byte("T"), CTRL, "채팅 창 크기", "Size of the chat window"},
    {0, 0, "내 HP와 SP 막대", "Your HP and SP bars"},
    {44, 0, "화면 사진", "Screenshot"},
    {string.byte("D"), CTRL, "기억의 던전", "Memorial dungeon"},
    {string.byte("J"), ALT, "펫", "Pet"},
    {string.byte("H"), CTRL, "호문클루스", "Homunculus"},
    {string.byte("J"), CTRL, "용병", "Mercenary"},
    {string.byte("F"), ALT, "호문클루스 대기", "Homunculus waits"},
    {string.byte("F"), CTRL, "용병 대기", "Mercenary waits"},
    {string.byte("I"), ALT, "친구 설정", "Friend settings"},
    {string.byte("P"), ALT, "파티 설정", "Party settings"},
    {0, 0, "", ""},
    {13, 0, "입력 줄", "Input line"},
    {0, 0, "메뉴 단추", "Menu buttons"},
    {string.byte("N"), ALT, "파티 찾기", "Find a party"},
    {string.byte("N"), CTRL, "파티 목록", "List of parties"},
    {0, 0, "땅 위의 커서 표시", "Mark on the ground"},
    {0, 0, "", ""},
    {0, 0, "", ""},
    {120, CTRL, "녹화", "Record"},
    {string.byte("P"), CTRL, "재생과 멈춤", "Play and pause"},
    {190, CTRL, "빠르게", "Faster"},
    {188, CTRL, "느리게", "Slower"},
    {string.byte("G"), CTRL, "길 안내", "Route guide"},
  },
  {first = 200},
}

-- The shortcut bar's four rows. Bare letters and digits work while the input line is put away; with Shift they would
-- be taken from whoever types a capital into a window.
for slot = 1, 9 do
  lists[1][slot] = {111 + slot, 0, "단축 창 1-" .. slot, "Shortcut 1-" .. slot}
  lists[1][9 + slot] = {48 + slot, ALT, "단축 창 2-" .. slot, "Shortcut 2-" .. slot}
  lists[1][18 + slot] = {string.byte("QWERTYUIO", slot), 0, "단축 창 3-" .. slot, "Shortcut 3-" .. slot}
  lists[1][27 + slot] = {string.byte("ASDFGHJKL", slot), 0, "단축 창 4-" .. slot, "Shortcut 4-" .. slot}
end
-- Macros, then emotions. The English service has none on keys.
for n = 0, 9 do
  lists[3][n + 1] = {48 + n, CTRL, "단축 문장 " .. n, "Macro " .. n}
end
for n = 1, Say(9, 0) do
  lists[3][n + 10] = {48 + n, 0, "감정 표현 " .. n, "Emotion " .. n}
end

local keyNames = {
  [0] = "", [8] = "Backspace", [9] = "Tab", [13] = "Enter", [SHIFT] = "Shift", [CTRL] = "Ctrl", [ALT] = "Alt",
  [19] = "Pause", [20] = "Caps Lock", [32] = "Space", [33] = "Page Up", [34] = "Page Down", [35] = "End", [36] = "Home",
  [37] = "Left", [38] = "Up", [39] = "Right", [40] = "Down", [44] = "Print", [45] = "Insert", [46] = "Delete",
  [106] = "Num *", [107] = "Num +", [109] = "Num -", [110] = "Num .", [111] = "Num /", [144] = "Num Lock",
  [145] = "Scroll Lock", [186] = ";", [187] = "=", [188] = ",", [189] = "-", [190] = ".", [191] = "/", [192] = "`",
  [219] = "[", [220] = "\\", [221] = "]", [222] = "'",
}
for n = 0, 9 do
  keyNames[48 + n], keyNames[96 + n] = tostring(n), "Num " .. n
end
for letter = 65, 90 do
  keyNames[letter] = string.char(letter)
end
for n = 1, 12 do
  keyNames[111 + n] = "F" .. n
end

local function GetKeyName(key)
  return keyNames[key] or "Key " .. key
end

local function GetKeyText(entry)
  return (entry[2] ~= 0 and GetKeyName(entry[2]) .. " + " or "") .. GetKeyName(entry[1])
end

local function FindBehavior(behavior)
  for _, list in ipairs(lists) do
    local entry = list[behavior - list.first + 1]
    if entry then
      return entry
    end
  end
end

function GetOriginalHotKeyListSize(list)
  return #(lists[list] or {})
end

-- The key, whether it is set, its text and what it does.
function GetHotKey(list, index)
  local entry = lists[list][index + 1]
  return entry[1], entry[1] ~= 0 and 1 or 0, GetKeyText(entry), Say(entry[3], entry[4])
end

function GetBehaviorOfHotKey(key, modifier)
  for _, list in ipairs(lists) do
    for n, entry in ipairs(list) do
      if entry[1] == key and entry[2] == modifier then
        return list.first + n - 1
      end
    end
  end
  return -1
end

function ResetTheHotKey(list, behavior, key, modifier)
  local entry = FindBehavior(behavior)
  if entry then
    entry[1], entry[2] = key, modifier
  end
end

-- What opens a window again, for the button that closes it.
local behaviorsOfWindows = {[0] = 100, [1] = 118, [8] = 109, [10] = 101, [14] = 113, [36] = 117, [37] = 102,
                            [69] = 104, [86] = 114, [87] = 111, [88] = 123, [112] = 115, [113] = 124, [125] = 125}

function GetBeHaviorOfWindow(id)
  local behavior = behaviorsOfWindows[id]
  return behavior and GetKeyText(FindBehavior(behavior)) or ""
end
