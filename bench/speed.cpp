#include <cstdio>
#include <string_view>
#include <vector>

#include "bench/rows.h"

namespace {

struct Row {
  double ratioToReach;
  double (*measure)();
  std::string_view work;  // ours, against what
};

const std::vector<Row> kRows = {
    {3, MeasurePackets, "cut and hand out a stream of small packets, against copying each packet by itself"},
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
