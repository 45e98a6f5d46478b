#pragma once

// The few options that lay in the settings store before there was an options file. Missing ones keep their values.
bool LoadOldOptions();  // false when the store has no key of this client
void SaveOldOptions();
