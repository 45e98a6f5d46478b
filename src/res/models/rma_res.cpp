#include "res/models/rma_res.h"

#include <algorithm>
#include <cstdlib>
#include <sstream>

#include "app/home_text.h"
#include "base/errors.h"
#include "base/tokenizer.h"
#include "fs/data_file.h"

bool CRmaRes::Load(const std::string& fullName) {
  constexpr int kMostActions = 10000;
  CDataFile file;
  if (!file.Open(fullName)) return false;
  std::istringstream lines{std::string(file.Text())};
  for (CTokenizer token; token.ReadLine(lines);) {
    if (token.GetCount() == 0) continue;
    const std::string& keyword = token[0];
    const auto number = [&](int index) { return std::atoi(token[index].c_str()); };
    const auto real = [&](int index) { return static_cast<float>(std::atof(token[index].c_str())); };

    if (keyword == "#rsxname") {
      m_modelNames.push_back(token[1]);
    } else if (keyword == "#action" && number(1) >= 0 && number(1) < kMostActions) {
      const std::size_t index = number(1);
      if (index >= m_actions.size()) m_actions.resize(index + 1);
      Action& action = m_actions[index];
      if (action.second != -1) ShowErrorMessage(HomeText("중복되는 액션이 있음", "An action is listed twice."));
      action.first = number(2);
      action.second = number(3);
      action.third = number(4);
      if (token.GetCount() > 5) action.extras.clear();
      for (int i = 5; i < token.GetCount(); ++i) action.extras.push_back(number(i));
      action.model = static_cast<int>(m_modelNames.size()) - 1;
    } else if (keyword == "#interiorzoom") {
      m_interiorZoom = real(1);
    } else if (keyword == "#interioroffsetx") {
      m_interiorOffsetX = number(1);
    } else if (keyword == "#interioroffsety") {
      m_interiorOffsetY = number(1);
    } else if (keyword == "#interiorframes") {
      m_interiorFrames[0] = number(1);
      m_interiorFrames[1] = number(2);
    } else if (keyword == "#shadowzoom") {
      m_shadowZoom = real(1);
    } else {
      ShowErrorMessage("Syntax Error in Rma");
    }
  }
  return true;
}

void CRmaRes::Reset() {
  m_actions.clear();
  m_modelNames.clear();
}

const CRmaRes::Action& CRmaRes::GetAction(int action) const {
  static const Action kUndefined;
  return action >= 0 && action < static_cast<int>(m_actions.size()) ? m_actions[action] : kUndefined;
}

std::string CRmaRes::GetRsxName(int action) const {
  const int model = GetAction(action).model;
  return model >= 0 && model < static_cast<int>(m_modelNames.size()) ? m_modelNames[model] : std::string();
}

int CRmaRes::GetFirstExtra(int action) const {
  const Action& found = GetAction(action);
  return found.extras.empty() ? -1 : found.extras[0];
}

bool CRmaRes::HasExtra(int action, int value) const { return std::ranges::count(GetAction(action).extras, value) > 0; }
