#include "sample/ui/pictures.h"

#include "sample/ui/makers.h"

void AddInterfacePictures(SampleFiles& files) {
  for (const auto add : {art::AddColorChips, art::AddFrames, art::AddScrollBars, art::AddSmallControls, art::AddButtons,
                         art::AddLoginBackground, art::AddLoginWindows, art::AddKeypad, art::AddGauges,
                         art::AddCharacterWindows, art::AddItemPictures}) {
    add(files);
  }
}
