-- Which job each one grew out of. "High" jobs learn what the job of that name learns.

local parents = {
  [1] = 0, [2] = 0, [3] = 0, [4] = 0, [5] = 0, [6] = 0,
  [7] = 1, [8] = 4, [9] = 2, [10] = 5, [11] = 3, [12] = 6, [14] = 1, [15] = 4, [16] = 2, [17] = 6, [18] = 5, [19] = 3,
  [20] = 3,
}

JobInheritTable = {}
JOB_INHERIT_LIST2 = {}
for job = 0, 20 do
  JOB_INHERIT_LIST2[4001 + job] = job
end

-- Fills the table with the job and those before it; answers how many.
function GetInheritJob(job)
  JobInheritTable = {job}
  job = JOB_INHERIT_LIST2[job] or job
  while parents[job] do
    job = parents[job]
    table.insert(JobInheritTable, job)
  end
  return #JobInheritTable
end
