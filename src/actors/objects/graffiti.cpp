#include "actors/objects/graffiti.h"

#include <cmath>

#include "actors/pc/player.h"
#include "game/game_mode.h"
#include "render/texture_mgr.h"
#include "world/ground.h"
#include "world/world.h"

namespace {

constexpr int kGraffitiPixels = 384, kGraffitiCells = 18, kLetterSize = 32;

struct Letter {
  int glyph, width;  // -1: the sheet lacks it
};

Letter GetLetter(char c) {
  if (c >= 'A' && c <= 'Z') return {c - 'A', kLetterSize};
  if (c >= 'a' && c <= 'z') return {c - 'a' + 26, kLetterSize};
  if (c >= '0' && c <= '9') return {c - '0' + 54, kLetterSize};
  return {c == '?' ? 53 : c == '!' ? 54 : -1, kLetterSize / 2};
}

}  // namespace

MsgArg CGraffiSkill::SendMsg(CGameObject* sender, int message, MsgArg a, MsgArg b, MsgArg c, MsgArg d) {
  constexpr std::size_t kLongestText = 255;
  if (message == AM_SET_KIND) {
    m_unitGid = static_cast<std::uint32_t>(a);
  } else if (message == AM_SET_CONTENT) {
    m_text = TextFromMsgArg(a).substr(0, kLongestText);
    m_cellX = static_cast<int>(b);
    m_cellY = static_cast<int>(c);
    LayoutText();
  } else {
    return CSkill::SendMsg(sender, message, a, b, c, d);
  }
  return 0;
}

void CGraffiSkill::LayoutText() {
  constexpr int kLineWidth = 352, kLineHeight = 36, kSheetColumns = 8;
  CTextureMgr& textures = CTextureMgr::GetInstance();
  const CTexture& sheet = *textures.GetTexture("effect\\alpabet.bmp", false, true);
  m_textTexture = textures.CreateTexture(kGraffitiPixels, kGraffitiPixels, kArgb1555);
  if (!m_textTexture) return;
  const int length = static_cast<int>(m_text.size());
  m_penX = 0;
  m_penY = (144 - length) / 24 * kLineHeight;
  const auto makeRoom = [this](int width) {
    if (m_penX + width >= kLineWidth) {
      m_penX = 0;
      m_penY += kLineHeight;
    }
  };
  int width = kLetterSize / 2;  // a blank is as wide as what stands before it
  for (int i = 0; i < length; ++i) {
    const Letter letter = GetLetter(m_text[i]);
    if (m_text[i] == ' ') {
      const auto wordEnd = static_cast<int>(std::min(m_text.find(' ', i + 1), m_text.size()));
      makeRoom(kLetterSize * (wordEnd - i - 1));
    } else {
      width = letter.width;
    }
    makeRoom(width);
    if (letter.glyph >= 0) {
      m_textTexture->BlitFrom(sheet, letter.glyph % kSheetColumns * kLetterSize,
                              letter.glyph / kSheetColumns * kLetterSize, kLetterSize, kLetterSize, m_penX, m_penY,
                              width, kLetterSize);
    }
    m_penX += width;
  }
  m_angle = GetGameMode()->GetPlayer().m_roty;
}

void CGraffiSkill::Render(const Matrix& view) {
  constexpr int kHalf = kGraffitiCells / 2;
  if (!m_textTexture) return;
  C3dGround15& ground = *CWorld::GetInstance()->m_ground;
  const float sine = std::sin(m_angle / 180 * 3.141592f), cosine = std::cos(m_angle / 180 * 3.141592f);
  const float part = static_cast<float>(m_textTexture->m_imageWidth) / static_cast<float>(m_textTexture->m_width);
  const auto corner = [&](int dx, int dy) {
    const auto x = static_cast<float>(dx), y = static_cast<float>(dy);
    return Vec2{(1 - (cosine * x + sine * y + kHalf) / kGraffitiCells) * part,
                (cosine * y - sine * x + kHalf) / kGraffitiCells * part};
  };
  for (int dy = -kHalf; dy < kHalf; ++dy) {
    for (int dx = -kHalf; dx < kHalf; ++dx) {
      const Vec2 uv[] = {corner(dx, dy), corner(dx + 1, dy), corner(dx, dy + 1), corner(dx + 1, dy + 1)};
      ground.DrawCellTexture(view, m_cellX + dx, m_cellY + dy, Argb(0xFFFFFFFF), m_textTexture.get(), uv);
    }
  }
}
