#include "login/name_rules.h"

#include <string>

#include "app/client_info.h"
#include "app/messages.h"
#include "base/text.h"
#include "data/client_context.h"
#include "data/tables/word_filter.h"
#include "login/login_boxes.h"

bool PassesNameRules(std::string_view name, bool isNewChar) {
  constexpr int kBadWord = 20, kEdgeBlank = 199;
  const bool hasBadWord =
      !CWordFilter::GetInstance().IsAllowedText(name) || (isNewChar && CClientContext::HasControlChar(name));
  const bool isForeign = isNewChar && g_serviceType == kServiceAmerica && !CClientContext::IsAsciiText(name);
  const bool hasEdgeBlank = CClientContext::HasEdgeBlank(name);
  if (hasBadWord) ShowNotice(GetMsgString(kBadWord));
  if (isForeign) ShowNotice(GetMsgString(kTextOnlyEnglish));
  if (hasEdgeBlank) ShowNotice(GetMsgString(kEdgeBlank));
  return !hasBadWord && !isForeign && !hasEdgeBlank;
}

bool IsStaffName(std::string_view name) {
  constexpr std::size_t kLastMark = 2;
  std::string lower(name);
  MakeLowerString(lower);
  return name.find("네모리스") != name.npos || lower.find("nemoris") != lower.npos || lower.find("[gm") <= kLastMark;
}
