#pragma once

// The egg stays in the inventory while its pet is out. The server doesn't tell of either change.
void HatchEgg(int index);
void ForgetHatchedPet();
