#include "sample/ui/pictures.h"

#include "sample/ui/makers.h"

void AddInterfacePictures(SampleFiles& files) {
  for (const auto add : {art::AddActorSigns,
                         art::AddBookButtons,
                         art::AddButtons,
                         art::AddCharacterWindows,
                         art::AddChatPictures,
                         art::AddColorChips,
                         art::AddFrames,
                         art::AddGauges,
                         art::AddGuildAndAuctionPictures,
                         art::AddItemPictures,
                         art::AddKeypad,
                         art::AddLists,
                         art::AddLoginBackground,
                         art::AddLoginWindows,
                         art::AddMapPictures,
                         art::AddPages,
                         art::AddPortraits,
                         art::AddReplayPictures,
                         art::AddScrollBars,
                         art::AddSmallControls,
                         art::AddStateIcons}) {
    add(files);
  }
}
