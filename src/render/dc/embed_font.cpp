#include "render/dc/embed_font.h"

#include <memory>

#include "base/code_page.h"
#include "base/log.h"
#include "platform/files.h"
#include "platform/text/glyphs.h"

namespace {

std::unique_ptr<CEmbedFont> g_embedFont;

}  // namespace

void CEmbedFont::CreateInstance() { g_embedFont = std::make_unique<CEmbedFont>(); }

void CEmbedFont::DestroyInstance() { g_embedFont.reset(); }

int CEmbedFont::LoadFontFile(int& font, std::string_view fileName) {
  font = 0;
  if (!g_embedFont) return kNoInstance;
  const std::string path = "System\\Font\\" + std::string(fileName);
  if (!platform::FileExists(path)) {
    LogOnce("Decorative fonts are missing in System/Font: their texts take the usual face.");
    return kMissing;
  }
  return g_embedFont->LoadFont(font, fileName, path);
}

int CEmbedFont::LoadFont(int& font, std::string_view familyName, std::string_view path) {
  font = 0;
  if (!platform::FileExists(path)) return kMissing;
  if (!platform::AddEmbeddedFont(std::string(familyName), path)) {
    LogLine("Can't read the font " + ToUtf8(path, platform::kNameCodePage));
    return kDamaged;
  }
  m_names.emplace_back(familyName);
  font = static_cast<int>(m_names.size());
  return kLoaded;
}

void CEmbedFont::DeleteFont(int font) {
  if (font > 0 && font <= static_cast<int>(m_names.size())) platform::RemoveEmbeddedFont(m_names[font - 1]);
}
