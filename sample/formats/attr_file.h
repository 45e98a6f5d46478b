#pragma once

#include "base/byte_reader.h"
#include "res/attr.h"

// A map's cells as a file. The reader takes minor versions 0 to 2.
Bytes WriteAttr(const C3dAttr& attr, int minorVersion = 2);
