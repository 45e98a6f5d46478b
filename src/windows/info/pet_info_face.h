#pragma once

#include <string_view>

// What the server's word needs of the pet's window (kWndPetInfo), which derives from this too.
class PetInfoFace {
 public:
  virtual void SetNameText(std::string_view name) = 0;  // into the edit by which the pet is renamed

 protected:
  ~PetInfoFace() = default;
};
