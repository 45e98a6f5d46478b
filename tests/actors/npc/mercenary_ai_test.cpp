#include "actors/npc/mercenary_ai.h"

#include <sys/resource.h>

#include <thread>

#include "actors/crowd_run.h"
#include "data/scripts/lua_host.h"
#include "platform/files.h"
#include "sample/figures/cast.h"

class CompanionScript : public CrowdRun {
 protected:
  CGameActor& BringHomun(std::string_view script = {}) {
    Remove(7, 4);
    Context().m_homunId = 7;
    Context().m_onHoUserAI = !script.empty();
    if (!script.empty()) platform::WriteFile("AI_lumvek\\USER_AI\\AI.lua", script);
    return Bring(7, kTypeHomun, 6001);
  }

  // What the statements say, once.
  std::string Ask(const std::string& statements, const CompanionCommand& command = {}) {
    BringHomun("function Say(...) TraceValue(table.concat({...}, ' ')) end function AI(me) AI = Trace " + statements +
               " end")
        .SetIntArray(command, CMercenaryAI::kHomun);
    Step(3);
    return TakeChat();
  }
};

TEST_F(CompanionScript, TheSamplesFollowAndDefendTheirOwner) {
  for (const bool isHomun : {true, false}) {
    (isHomun ? Context().m_homunId : Context().m_merId) = 7;
    CGameActor& companion = Bring(7, isHomun ? kTypeHomun : kTypeMercenary, isHomun ? 6001 : 6017, 105, 92);
    Step(3);
    EXPECT_EQ(SentHex(), "0234 07000000|");
    EXPECT_TRUE(isHomun ? companion.HasHomunAI() : companion.HasMercAI());
    CGameActor& monster = Bring(8, kTypeMonster, cast::kMossback, 101, 92);
    monster.m_targetGid = kAccountId;
    Step(9);
    EXPECT_EQ(SentHex().substr(0, 13), "0232 07000000");
    companion.SendMsg(nullptr, AM_SET_CELL, 102, 92);
    Step(9);
    EXPECT_EQ(SentHex(), "0233 070000000800000000|");
    Remove(7, 4), Remove(8, 4);
    Context().m_homunId = -1;
  }
  EXPECT_TRUE(boxes.empty());
}

TEST_F(CompanionScript, ItReadsTheWorldAndItsOrders) {
  Context().m_hp = 31, Context().m_homunMaxSp = 44;
  Bring(8, kTypeMonster, cast::kMossback, 99, 90);
  Receive(Standing(9, kTypeMonster, cast::kMossback).U32(15, 0x2));
  Bring(10, 0, 1);
  EXPECT_EQ(Ask("Say(unpack(GetActors()))"), "8 9 10 7 1000101|");
  EXPECT_EQ(Ask("Say(IsMonster(8), IsMonster(9), IsMonster(10), IsMonster(me), IsMonster(0/0))"), "1 0 0 0 0|");
  EXPECT_EQ(Ask("Say(GetV(1, 8)) Say(GetV(1, 9)) Say(GetV(15, me)) Say(GetV(2, 5))"), "99 90|-1 -1||5|");
  EXPECT_EQ(Ask("Say(GetV(8, GetV(0, me)), GetV(11, me), GetV(8, 8), GetV(7, me), GetV(6, me, 8001))"),
            "31 44 -1 1 1|");
  EXPECT_EQ(Ask("Say(unpack(GetMsg(me))) Say(unpack(GetMsg(me))) Say(GetMsg(8))", {8, 11, 12, 3, 8001, 9}),
            "8 3 8001 11 12|0||");
  World().m_mapFlags[CWorld::kRankingMap] = 1;
  EXPECT_EQ(Ask("Say(IsMonster(10))"), "1|");
}

TEST_F(CompanionScript, OrdersAreHeldBack) {
  Context().m_homunStats.back() = 1000;
  Context().m_isTraceAI = 1;
  Bring(8, kTypeMonster, cast::kMossback);
  Ask("Attack(me, 8) Attack(me, 8) Attack(8, me) MoveToOwner(8) Move(me, 1e99, -1e99) TraceAI('one') TraceAI('one')");
  EXPECT_EQ(SentHex(), "0233 070000000800000000|");
  EXPECT_EQ(std::ranges::count(platform::ReadFile("TraceAI.txt").value(), '\n'), 1);

  BringHomun("function AI() TraceValue('x') end");
  Step(2 + 18);
  EXPECT_EQ(TakeChat(), "x|x|") << "one call in nine frames";
}

TEST_F(CompanionScript, WhatItWritesKeepsNoOrderBack) {
  constexpr char kTalkative[] = "for i = 1, 125 do TraceAI(i) end TraceValue('x') MoveToOwner(me)";
  for (const int isTraced : {0, 1}) {
    Context().m_isTraceAI = isTraced;
    EXPECT_EQ(Ask(kTalkative), "x|");
    EXPECT_EQ(SentHex(), "0234 07000000|");
    const Bytes trace = platform::ReadFile("TraceAI.txt").value_or(Bytes());
    EXPECT_EQ(std::ranges::count(trace, '\n'), isTraced * 125);
  }
}

TEST_F(CompanionScript, ItUsesOnlyItsOwnSkills) {
  SKILL_INFO skill;
  skill.m_isValid = 1, skill.m_skillId = 8001, skill.m_level = 3, skill.m_attackRange = 4;
  Context().AddOrUpdateHomunSkill(skill, true);
  Bring(8, kTypeMonster, cast::kMossback, 95, 92);
  EXPECT_EQ(Ask("Say(GetV(14, me, 8001, 2), GetV(13, 8, 8001, 2))"), "4 99 92|")
      << "its range, and a cell that far off";
  Ask("SkillObject(me, 2, 8001, 8) SkillGround(me, 1, 8001, 98, 90)");
  EXPECT_EQ(SentHex(), "0862 0200411F08000000|0863 0100411F62005A00|");
  Ask("SkillObject(me, 1, 8002, 8) SkillObject(8, 1, 8001, 8) SkillObject(me, 1, 8001, 77) SkillGround(me, 1, 5, 98, "
      "90)");
  EXPECT_EQ(SentHex(), "");
}

TEST_F(CompanionScript, ABrokenScriptCostsOneMessage) {
  for (const char* script :
       {"function (", "x = 1", "while true do end", "function AI() error({}) end", "function AI() Move('a') end",
        "function AI() while true do pcall(function() while true do end end) end end",
        "function AI() xpcall(function() while true do end end, function() while true do end end) end",
        "local function split() while true do pcall(coroutine.wrap(split)) end end split()",
        "io.stdout.__index.__gc = function() while true do end end",
        // These used to end the client, or its machine's memory.
        "string.find(('a'):rep(4e5), ('a?'):rep(4e5))", "unpack({}, -2147483648, 2147483647)",
        "local all = {} while true do all[#all + 1] = ('x'):rep(1e6 + #all) end", "error(('x'):rep(1e7))",
        R"(local file = io.open('AI_lumvek/large.lua', 'w')
           file:seek('set', 2 ^ 36) file:write('x') file:close() dofile('AI_lumvek/large.lua'))",
        // An error in a full memory must leave nothing behind, or the machine's fills too.
        R"(local name, all = './' .. ('x'):rep(1e6), {}
           local function fill() while pcall(function() all[#all + 1] = ('y'):rep(1e5 + #all) end) do end end
           fill() collectgarbage() fill()
           for i = 1, 9 do pcall(io.open, name) end error())",
        // A coroutine's arguments find no room in a full memory.
        R"(local rows, all = {}, {}
           for i = 1, 3000 do rows[i] = i end
           local function resume() coroutine.resume(coroutine.create(function() end), unpack(rows)) end
           local last = coroutine.create(function() end)
           collectgarbage('stop') resume()
           for _, size in ipairs({1e6, 1e4, 100}) do
             while pcall(function() all[#all + 1] = ('y'):rep(size + #all) end) do end
           end
           coroutine.resume(last, unpack(rows)))",
        // The end of a file that is read as a part of the memory.
        R"(local file = io.open('AI_lumvek/x.txt', 'w')
           file:write(('x'):rep(1e6)) file:close()
           file = io.open('AI_lumvek/x.txt', 'rm')
           file:read(1) io.open('AI_lumvek/x.txt', 'w'):close() file:read(9e5) error())"}) {
    BringHomun();  // one that was chosen in between: else a stuck one keeps resting
    Step(2);
    boxes.clear();
    const CGameActor& homun = BringHomun(script);
    Step(25);
    EXPECT_EQ(boxes.size(), 1u) << script;
    EXPECT_FALSE(homun.HasHomunAI()) << script;
    EXPECT_TRUE(!boxes.empty() && boxes.front().find("쉽니다") != std::string::npos) << "it rests: " << script;
    EXPECT_LE(boxes.empty() ? 0 : boxes.front().size(), 600u) << script;
  }
  Context().m_onHoUserAI = 0;
  Step(2);
  EXPECT_TRUE(Find(7)->HasHomunAI());

  boxes.clear();
  BringHomun("function AI() TraceValue('x') assert(not isTired) isTired = true end");
  Step(60);
  EXPECT_EQ(boxes.size(), 1u);
  EXPECT_GE(chat.size(), 6u) << "one that has worked starts again";

  boxes.clear();
  const CGameActor& homun = BringHomun("function AI() assert(not isTired, GetTick()) isTired = true end");
  Step(200);
  EXPECT_EQ(boxes.size(), 5u) << "each error that is new";
  EXPECT_FALSE(homun.HasHomunAI());
}

constexpr char kStuck[] = "function AI() ('a'):rep(1e5):find('[' .. ('b'):rep(9000) .. 'a]*c') end";

TEST_F(CompanionScript, WhatNeverReturnsIsLeftBehind) {
  BringHomun(kStuck);
  Step(25);
  EXPECT_EQ(boxes.size(), 1u);
  EXPECT_FALSE(Find(7)->HasHomunAI());
  BringHomun(kStuck);
  Step(25);
  EXPECT_EQ(boxes.size(), 1u) << "on the next map it doesn't begin again";
  BringHomun();
  Step(25);
  EXPECT_TRUE(Find(7)->HasHomunAI()) << "another one was chosen";
}

TEST_F(CompanionScript, TwoShareThePatienceOfAFrame) {
  using Clock = std::chrono::steady_clock;
  Context().m_merId = 9;
  Context().m_onMerUserAI = 1;
  platform::WriteFile("AI_lumvek\\USER_AI\\AI_M.lua", "function AI() TraceValue('x') end");
  BringHomun(kStuck);
  Bring(9, kTypeMercenary, 6017);
  const Clock::time_point start = Clock::now();
  while (chat.empty() && Clock::now() < start + std::chrono::seconds(60)) Step();
  EXPECT_GE((Clock::now() - start) / std::chrono::milliseconds(1), 3500) << "the other has used up two seconds";
  EXPECT_EQ(TakeChat(), "x|") << "it rests, but isn't given up";
}

TEST_F(CompanionScript, ItLeavesTheClientFilesToOpen) {
  const rlimit few{600, 600};
  setrlimit(RLIMIT_NOFILE, &few);
  EXPECT_EQ(Ask("for i = 1, 700 do assert(io.open('AI_lumvek/AI.lua')) end Say('all')"), "all|")
      << "those that it has forgotten are closed";
  EXPECT_EQ(Ask("all = {} for i = 1, 700 do all[i] = io.open('AI_lumvek/AI.lua') end Say('held')"), "held|");
  EXPECT_EQ(Ask("all = {} for i = 1, 700 do all[i] = io.tmpfile and io.tmpfile() end Say('held')"), "held|");
  EXPECT_TRUE(platform::WriteFile("Chat.txt", "kept"));
}

TEST_F(CompanionScript, ItDoesNotReachTheTerminal) {
  testing::internal::CaptureStdout();
  testing::internal::CaptureStderr();
  EXPECT_EQ(Ask("print('x') io.write('x') io.stdout:write('x') io.stderr:write('x') Say('all')"), "all|");
  EXPECT_EQ(testing::internal::GetCapturedStdout() + testing::internal::GetCapturedStderr(), "");
}

// The script's thread reaches them through the client, and may not show a box itself.
TEST_F(CompanionScript, TheFrameShowsWhatTheServicesScriptsReport) {
  SKILL_INFO skill;
  skill.m_isValid = 1, skill.m_skillId = 8001;
  Context().AddOrUpdateHomunSkill(skill, true);
  ASSERT_TRUE(platform::WriteFile("broken.lua", "GetSkillAttackRange = nil"));
  ASSERT_TRUE(Context().m_luaHost->LoadFile("broken", false, true));
  std::thread::id shower;
  const BoxHook before = SetBoxHook([&](const auto&...) {
    shower = std::this_thread::get_id();
    return BoxResult::Ok;
  });
  Ask("GetV(14, me, 8001, 2)");
  ShowQueuedBoxes();
  SetBoxHook(before);
  EXPECT_EQ(shower, std::this_thread::get_id());
}
