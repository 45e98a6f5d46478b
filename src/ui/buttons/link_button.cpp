#include "ui/buttons/link_button.h"

#include <algorithm>

#include "platform/process.h"
#include "quest/navi/option_number.h"
#include "quest/navi_mgr.h"
#include "ui/buttons/text_button.h"
#include "ui/text/tag_text.h"

namespace {

enum LinkButtonId { kUrlButton = 392, kNaviButton = 393 };

int GetNumber(const UITextButton& button, std::size_t param) { return ParseNumber(button.GetParam(param)); }

// map, x, y[, kind, options, opens the guide's window, target]
void StartRouteGuide(const UITextButton& button) {
  NaviRequest request{.mapName = button.GetParam(0), .kind = 2, .options = 5, .targetId = 1002};
  request.x = GetNumber(button, 1);
  request.y = GetNumber(button, 2);
  if (button.GetParamCount() > 3) {
    request.kind = GetNumber(button, 3);
    request.options = DecodeNaviOptions(GetNumber(button, 4));
    request.noWindow = GetNumber(button, 5) == 0;
    request.targetId = GetNumber(button, 6);
  }
  CNaviMgr::GetInstance().NavigateTo(request);
}

}  // namespace

UITextButton* MakeLinkButton(const TextLink& link, std::string_view words) {
  const bool isUrl = link.kind == LinkKind::kUrl;
  auto* button = new UITextButton;
  button->SetText(words, ColorRef(isUrl ? 0xE6A300 : 0xF4934A), 0, 12, false, true);
  button->m_hoverColor = ColorRef(isUrl ? 0xEFB700 : 0xFF7864);
  button->m_id = isUrl ? kUrlButton : kNaviButton;
  button->Resize(button->GetTextWidth(words) + 1, button->m_h);
  for (std::size_t at = 0; !link.info.empty() && at <= link.info.size();) {
    const std::size_t comma = std::min(link.info.find(',', at), link.info.size());
    button->AddParam(std::string_view(link.info).substr(at, comma - at));
    at = comma + 1;
  }
  return button;
}

void OpenLink(const UITextButton& button) {
  if (button.m_id == kUrlButton) {
    platform::OpenWebPage(button.GetParam(0));
  } else if (button.m_id == kNaviButton && button.GetParamCount() > 0) {
    StartRouteGuide(button);
  }
}
