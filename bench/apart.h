#pragma once

// The whole client starts only once in a process: what needs it anew runs it in one of its own.

#include <filesystem>
#include <functional>

using Report = std::function<void(double)>;

// What the work reports from a process of its own, which ends with that; kFailed when it ends in another way.
double RunApart(
    const std::function<void(const Report&)>& work, const std::function<void()>& meanwhile = [] {});

double GetResidentMegabytes();  // of this process

const std::filesystem::path& GetSampleFolder();  // made once a run
// The client will start there, without screen or loudspeaker. A box is a failure.
void MoveInto(const std::filesystem::path& folder, const Report& report);
