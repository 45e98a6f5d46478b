#pragma once

#include "sample/files.h"

// "site.conf" of a service whose servers all run on this machine.
void AddSiteConf(SampleFiles& files, int firstPort = kUsualPort);
