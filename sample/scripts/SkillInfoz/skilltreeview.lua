-- Skills of a job that grew out of another one stand on the second tab; those of a first job below the novice's.
function InitSkillTreeView(job, isLater)
  local first = (job ~= 0 and isLater == 0) and 7 or 0
  local row = {}
  for skill, info in pairs(SkillInfoList) do
    if info.job == job then
      row[info.place + 1] = skill
    end
  end
  for _, skill in ipairs(row) do
    local info = SkillInfoList[skill]
    c_AddSkillList(isLater, skill, info.id, first + info.place, info.maxLevel, 0)
    if info.needs then
      c_AddNeedSkillList(skill, unpack(info.needs))
    end
  end
end
