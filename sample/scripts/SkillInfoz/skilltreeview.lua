-- Skills of a job that grew out of another one stand on the second tab.
function InitSkillTreeView(job, isLater)
  local row = {}
  for skill, info in pairs(SkillInfoList) do
    if info.job == job then
      row[info.place + 1] = skill
    end
  end
  for _, skill in ipairs(row) do
    local info = SkillInfoList[skill]
    c_AddSkillList(isLater, skill, info.id, info.place, info.maxLevel, 0)
    if info.needs then
      c_AddNeedSkillList(skill, unpack(info.needs))
    end
  end
end
