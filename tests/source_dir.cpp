#include "source_dir.h"

std::string SourceDir() { return SOURCE_DIR; }
