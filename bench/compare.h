#pragma once

#include <functional>

// Measures the same work on our side and on the side it is held against, in turns, so that whatever else the machine
// does meets both. Returns our time divided by theirs, each the best of all turns. A call should take a millisecond or
// more; repeat smaller work inside it.
double CompareTimes(const std::function<void()>& ours, const std::function<void()>& theirs);

double SecondsOf(const std::function<void()>& work);
