#pragma once

// One function a row of the table in speed.cpp. Each does its work on our side and on the side it is held against, in
// this run, and returns the ratio; compare.h measures times.
inline constexpr double kFailed = -1;  // in place of a ratio: the work failed, or nothing was measured

double MeasurePackets();
double AskScripts();
double OpenArchive();
double ReadSmallEntries();
double ReadLargeEntries();
double DrawTextsAgain();
double AddChatLines();
double ShowLongList();
double DecodeSprites();
double DrawQuads();
double LoadFarModels();
double LookUpMissingFiles();
double FindLongRoute();
double HoldSampleWorld();
double ChangeMaps();
double StepSiege();
double DrawOnlookers();
double StepLargeCrowd();
double MoveInLargeCrowd();
double StepManyPrimitives();
double KeepWindowsOpen();
