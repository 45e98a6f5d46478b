#include "sample/ui/makers.h"
void art::AddLoginWindows(SampleFiles&) {}
