#include "ui/link_button.h"

#include <algorithm>

#include "platform/process.h"
#include "ui/text_button.h"

namespace {

enum LinkButtonId { kUrlButton = 392, kNaviButton = 393 };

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
  if (button.m_id == kUrlButton) platform::OpenWebPage(button.GetParam(0));
}
