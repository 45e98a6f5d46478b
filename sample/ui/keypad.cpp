#include "sample/ui/makers.h"
void art::AddKeypad(SampleFiles&) {}
