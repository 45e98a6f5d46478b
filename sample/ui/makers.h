#pragma once

#include "sample/files.h"

// What AddInterfacePictures calls, one after the other.
namespace art {

void AddActorSigns(SampleFiles& files);
void AddBookButtons(SampleFiles& files);
void AddButtons(SampleFiles& files);
void AddCharacterWindows(SampleFiles& files);
void AddChatPictures(SampleFiles& files);
void AddColorChips(SampleFiles& files);
void AddFrames(SampleFiles& files);
void AddGauges(SampleFiles& files);
void AddGuildAndAuctionPictures(SampleFiles& files);
void AddItemPictures(SampleFiles& files);
void AddKeypad(SampleFiles& files);
void AddLists(SampleFiles& files);
void AddLoginBackground(SampleFiles& files);
void AddLoginWindows(SampleFiles& files);
void AddMapPictures(SampleFiles& files);
void AddPages(SampleFiles& files);
void AddPortraits(SampleFiles& files);
void AddReplayPictures(SampleFiles& files);
void AddScrollBars(SampleFiles& files);
void AddSmallControls(SampleFiles& files);
void AddStateIcons(SampleFiles& files);

}  // namespace art
