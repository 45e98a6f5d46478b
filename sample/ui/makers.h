#pragma once

#include "sample/files.h"

// What AddInterfacePictures calls, one after the other.
namespace art {

void AddButtons(SampleFiles& files);  // with captions
void AddCharacterWindows(SampleFiles& files);
void AddColorChips(SampleFiles& files);  // the colours that windows paint with
void AddFrames(SampleFiles& files);      // title bars, button bars, boxes
void AddGauges(SampleFiles& files);
void AddItemPictures(SampleFiles& files);
void AddLoginBackground(SampleFiles& files);
void AddLoginWindows(SampleFiles& files);
void AddKeypad(SampleFiles& files);  // of the second password
void AddScrollBars(SampleFiles& files);
void AddSmallControls(SampleFiles& files);  // check boxes, drop-down buttons and the like

}  // namespace art
