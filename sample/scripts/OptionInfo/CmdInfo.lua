-- Chat commands whose settings are kept.
CmdInfoList = {
  "/bgm", "/effect", "/sound", "/skillsnap", "/snap", "/itemsnap", "/miss", "/fog", "/noshift", "/aura", "/noctrl",
  "/skillfail", "/notalkmsg", "/lightmap", "/quickspell", "/quickspell2", "/notrade", "/window", "/notalkmsg2", "/hoai",
  "/loginout", "/shopping", "/merai", "/stateinfo", "/monsterhp", "/camera", "/showname",
}
