#pragma once

#include <string>
#include <vector>

#include "res/resource.h"

class CRmaRes : public CRes {
 public:
  std::unique_ptr<CRes> Clone() const override { return std::make_unique<CRmaRes>(); }
  bool Load(const std::string& fullName) override;
  void Reset() override;

  std::string GetRsxName(int action) const;
  int GetFirstValue(int action) const;
  int GetSecondValue(int action) const;
  int GetThirdValue(int action) const;
  int GetFirstExtra(int action) const;
  bool HasExtra(int action, int value) const;
  bool IsActionDefined(int action) const;

  float m_interiorZoom = 1, m_shadowZoom = 1;
  int m_interiorOffsetX = 0, m_interiorOffsetY = 0;
  int m_interiorFrames[2] = {};

 private:
  struct Action {
    int second = -1, third = -1, first = 4;
    std::vector<int> extras;
    int model = 0;
  };
  std::vector<Action> m_actions;
  std::vector<std::string> m_modelNames;
};
