#include <cstdio>
#include <string_view>

#include "bench/rows.h"

namespace {

struct Row {
  double ratioToReach;
  double (*measure)();
  std::string_view work;  // ours, against what
};

const Row kRows[] = {
    {1, HoldSampleWorld, "memory held on the sample world, against a bare OpenGL window plus 250 MB"},
    {2.5, OpenArchive, "open an archive of 100,000 entries, against zlib inflating its table"},
    {1.1, ReadSmallEntries, "read every entry of an archive, 4 KB each, against zlib inflating them in memory"},
    {1.1, ReadLargeEntries, "read every entry of an archive, 64 KB each, against zlib inflating them in memory"},
    {1.3, DrawQuads, "draw 50,000 quads over 200 textures, against OpenGL alone drawing them sorted beforehand"},
    {3, MeasurePackets, "cut and hand out a stream of small packets, against copying each packet by itself"},
    {1.5, AskScripts, "30,000 script calls of start-up, against the same calls in bare Lua"},
    {10, DrawTextsAgain, "draw 1,000 short texts again, against copying as many pixels"},
    {5, DecodeSprites, "decode sprites into textures, against copying as many 32-bit texels"},
    {1, LoadFarModels, "longest pause while 2,000 far models of a large map load, against one 16 ms tick"},
};

}  // namespace

// Runs every row, or those whose text holds the first argument. Fails when one misses its ratio.
int main(int argc, char** argv) {
  const std::string_view wanted = argc > 1 ? argv[1] : "";
  int missed = 0;
  std::puts("ratio  to reach");
  for (const Row& row : kRows) {
    if (row.work.find(wanted) == row.work.npos) continue;
    const double ratio = row.measure();
    const bool isReached = ratio <= row.ratioToReach;
    missed += !isReached;
    std::printf("%5.2f  %8.1f  %s %.*s\n", ratio, row.ratioToReach, isReached ? "  " : "!!",
                static_cast<int>(row.work.size()), row.work.data());
    std::fflush(stdout);
  }
  return missed > 0;
}
