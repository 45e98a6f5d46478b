#pragma once

const char* GetPetTalkJobKey(int petJob);
const char* GetPetTalkHungerKey(int hungerGrade);
const char* GetPetTalkEventKey(int event);
const char* GetMonsterTalkEventKey(int event);  // null: monsters say nothing then
