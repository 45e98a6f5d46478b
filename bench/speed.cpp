#include <cstdio>
#include <string_view>

#include "bench/apart.h"
#include "bench/rows.h"

namespace {

struct Row {
  double ratioToReach;
  double (*measure)();
  std::string_view work;  // ours, against what
};

const Row kRows[] = {
    {1, HoldSampleWorld,
     "resident memory of the running client in the village, against a bare OpenGL window plus 250 MB"},
    {1.05, ChangeMaps, "resident memory after 60 map changes with crowd and effects, against after 10"},
    {1, StepSiege, "a frame of 300 actors who walk and fight under 100 effects, against a quarter of a tick"},
    {5, DrawOnlookers,
     "the main thread's processor time for a drawn frame among 300 onlookers, against the same frame without them"},
    {1.3, StepLargeCrowd, "step and queueing for each of 2,000 actors, against each of 200"},
    {2, MoveInLargeCrowd, "a move packet among 2,000 actors, against one among 20"},
    {1.3, StepManyPrimitives, "step and queueing for each of 10,000 effect primitives, against each of 1,000"},
    {1.5, KeepWindowsOpen, "a quiet frame with ten windows open, against the usual bars only"},
    {2.5, OpenArchive, "open an archive of 100,000 entries, against zlib inflating its table"},
    {1.2, ReadSmallEntries, "read every entry of an archive, 4 KB each, against libdeflate inflating them in memory"},
    {1.2, ReadLargeEntries, "read every entry of an archive, 64 KB each, against libdeflate inflating them in memory"},
    {2, LookUpMissingFiles, "look up a missing file in a folder of 3,000 that has just changed, against one of few"},
    {1.3, DrawQuads, "draw 50,000 quads over 200 textures, against OpenGL alone drawing them sorted beforehand"},
    {3, MeasurePackets, "cut and hand out a stream of small packets, against copying each packet by itself"},
    {1.5, AskScripts, "start-up's loaders with 30,000 script calls, against the same calls in bare Lua"},
    {10, DrawTextsAgain, "draw 1,000 short texts again, against copying as many pixels"},
    {1.5, AddChatLines, "a new chat line into full histories, against histories of one screen"},
    {1, ShowLongList, "show a list of 6,000 new lines, against one 16 ms tick"},
    {1, FindLongRoute, "a route across 1,000 maps with 4,000 links, against one 16 ms tick"},
    {5, DecodeSprites, "decode sprites into textures, against copying as many 32-bit texels"},
    {1, LoadFarModels, "longest pause while the camera walks into 2,000 models that load, against one 16 ms tick"},
};

constexpr std::string_view kMissed = "!!";

// A miss within a tenth may be the machine's own.
std::string_view GetMark(double ratio, double ratioToReach) {
  constexpr double kTolerance = 1.1;
  if (!(ratio > 0 && ratio <= ratioToReach * kTolerance)) return kMissed;
  return ratio <= ratioToReach ? "  " : "! ";
}

}  // namespace

// Runs every row, or those whose text holds the first argument, each in a process of its own, where no other has left
// its traces. Fails when one fails or clearly misses its ratio, and when there is none.
int main(int argc, char** argv) {
  const std::string_view wanted = argc > 1 ? argv[1] : "";
  int measured = 0, missed = 0;
  std::puts("ratio  to reach");
  for (const Row& row : kRows) {
    if (row.work.find(wanted) == row.work.npos) continue;
    const double ratio = RunApart([&](const Report& report) { report(row.measure()); });
    const std::string_view mark = GetMark(ratio, row.ratioToReach);
    ++measured;
    missed += mark == kMissed;
    if (ratio > 0) {
      std::printf("%5.*f", ratio < 0.1 ? 3 : 2, ratio);
    } else {
      std::printf("fails");
    }
    std::printf("  %8.2f  %s %.*s\n", row.ratioToReach, mark.data(), static_cast<int>(row.work.size()),
                row.work.data());
    std::fflush(stdout);
  }
  return missed > 0 || measured == 0;
}
