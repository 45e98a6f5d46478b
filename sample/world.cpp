#include "sample/files.h"
#include "sample/site_conf.h"

SampleFiles MakeSampleWorld() {
  SampleFiles files;
  AddSiteConf(files);
  return files;
}
