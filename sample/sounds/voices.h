#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "sample/files.h"

// What creatures say when they strike, are hurt and fall.
enum Cry { kStrikes, kIsHurt, kFalls };
void AddVoices(SampleFiles& files);
std::vector<std::string> GetCries(std::string_view voice);  // the sounds' names, by Cry
