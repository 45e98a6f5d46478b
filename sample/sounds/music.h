#pragma once

#include "base/byte_reader.h"

// A short waltz that can be repeated without end, as MP3.
Bytes MakeMusic();
