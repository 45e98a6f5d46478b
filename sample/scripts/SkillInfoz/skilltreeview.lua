-- The skill tree, job by job: {skill, place (seven a row), highest level, needed skills and levels}.

local trees = {
  [0] = {{1, 0, 9}, {142, 1, 1}, {143, 2, 1}},
  [1] = {{2, 0, 10}, {5, 1, 10}, {8, 2, 10, {5, 5}}},
  [2] = {{14, 0, 10}, {19, 1, 10}, {20, 2, 10}},
  [3] = {{44, 0, 10}, {46, 1, 10, {44, 3}}},
  [4] = {{28, 0, 10}, {29, 1, 10, {28, 3}}},
  [5] = {{37, 0, 10}},
  [6] = {{50, 0, 10}},
  [7] = {{56, 0, 10, {2, 1}}},
  [8] = {{66, 0, 5}},
}

-- Skills of a job that grew out of another one stand on the second tab.
function InitSkillTreeView(job, isLater)
  for _, row in ipairs(trees[job] or {}) do
    local skill, place, level, needed = unpack(row)
    c_AddSkillList(isLater, skill, GetSkillIdName(skill), place, level, 0)
    if needed then
      c_AddNeedSkillList(skill, unpack(needed))
    end
  end
end
