#pragma once

#include "sample/files.h"

// The files from which the client learns whom it serves: the home service, or with clientinfo_english.xml America.
void AddClientSettings(SampleFiles& files, int firstPort = kUsualPort);
