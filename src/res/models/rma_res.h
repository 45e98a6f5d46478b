#pragma once

#include <string>
#include <vector>

#include "res/resource.h"

// Which animated model shows which action, and how a model is framed in windows. Numbers without an action give the
// values of an undefined one.
class CRmaRes : public CRes {
 public:
  std::unique_ptr<CRes> Clone() const override { return std::make_unique<CRmaRes>(); }
  bool Load(const std::string& fullName) override;
  void Reset() override;

  std::string GetRsxName(int action) const;
  int GetFirstValue(int action) const { return GetAction(action).first; }
  int GetSecondValue(int action) const { return GetAction(action).second; }
  int GetThirdValue(int action) const { return GetAction(action).third; }
  int GetFirstExtra(int action) const;  // -1 when it has none
  bool HasExtra(int action, int value) const;
  bool IsActionDefined(int action) const { return GetSecondValue(action) != -1; }

  float m_interiorZoom = 1, m_shadowZoom = 1;
  int m_interiorOffsetX = 0, m_interiorOffsetY = 0;
  int m_interiorFrames[2] = {};

 private:
  struct Action {
    int first = 4, second = -1, third = -1;
    std::vector<int> extras;
    int model = 0;
  };
  const Action& GetAction(int action) const;
  std::vector<Action> m_actions;
  std::vector<std::string> m_modelNames;
};
