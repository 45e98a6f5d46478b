#include "base/math3d.h"

std::array<float, 361> RadTable, SinTable, CosTable;

void InitDegreeTables() {
  constexpr double kPi = 3.141592f;
  for (int degrees = 0; degrees <= 360; ++degrees) {
    RadTable[degrees] = static_cast<float>(degrees / 180.0 * kPi);
    SinTable[degrees] = CalcSin(RadTable[degrees]);
    CosTable[degrees] = CalcCos(RadTable[degrees]);
  }
}

// A full turn has an entry of its own, so only what lies beyond is taken back.
static int ReduceDegrees(int degrees) { return degrees > 360 || degrees < -360 ? degrees % 360 : degrees; }

static float LookUpOdd(const std::array<float, 361>& table, int degrees) {
  const int reduced = ReduceDegrees(degrees);
  return reduced < 0 ? -table[-reduced] : table[reduced];
}

float GetRadByDeg(int degrees) { return LookUpOdd(RadTable, degrees); }
float GetSinByDeg(int degrees) { return LookUpOdd(SinTable, degrees); }

float GetCosByDeg(int degrees) {
  const int reduced = ReduceDegrees(degrees);
  return CosTable[reduced < 0 ? -reduced : reduced];
}
