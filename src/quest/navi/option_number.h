#pragma once

// Texts and the server give a request's options as three decimal digits: 101 allows services and the airship.
inline int DecodeNaviOptions(int digits) {
  int options = 0, option = 1;
  for (int place = 100; place > 0; place /= 10, option <<= 1) {
    if (digits >= place) {
      options |= option;
      digits -= place;
    }
  }
  return options;
}
