-- What "/help" shows.

HelpMsgStr = {
  Say("/where : 지금 있는 곳", "/where: where you are"),
  Say("/sit, /stand : 앉기와 서기", "/sit, /stand: sit down and stand up"),
  Say("/bgm, /sound, /effect : 음악, 효과음, 효과", "/bgm, /sound, /effect: music, sounds, effects"),
  Say("Ctrl+L : 모든 명령어, Alt+L : 감정 표현, Ctrl+G : 길 안내", "Ctrl+L: all commands. Alt+L: emotions. Ctrl+G: the route guide"),
}

function getHelpMsg(line)
  return HelpMsgStr[line] or ""
end
