-- A map's emitters: a table "_<map>_emitterInfo" with, for each emitter, rows {setting, values...}.

function IsOpenedEmitterInfoFiles(name)
  return _G[name] ~= nil
end

function ReadEmitterInfoz(name)
  for n, settings in ipairs(_G[name] or {}) do
    for _, setting in ipairs(settings) do
      SetEffectInfo(n - 1, unpack(setting))
    end
  end
end
