#include "sample/files.h"

SampleFiles MakeSampleWorld() {
  SampleFiles files;
  return files;
}
