#include <cmath>

#include "base/math3d.h"

double CalcFactorial(int n) { return n < 2 ? 1 : n * CalcFactorial(n - 1); }

void BezierCurve2D::RemoveLast() {
  if (!points_.empty()) points_.pop_back();
}

Vec2 BezierCurve2D::Evaluate(float t) const {
  const int last = static_cast<int>(points_.size()) - 1;
  Vec2 sum;
  for (int i = 0; i <= last; ++i) {
    const double binomial = CalcFactorial(last) / (CalcFactorial(i) * CalcFactorial(last - i));
    Vec2 part = points_[i];
    part.Scale(static_cast<float>(binomial * std::pow(t, i) * std::pow(1.0 - t, last - i)));
    sum.Add(part);
  }
  return sum;
}
