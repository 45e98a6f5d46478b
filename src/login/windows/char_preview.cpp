#include "login/windows/char_preview.h"

#include "base/rect.h"
#include "data/client_context.h"
#include "data/jobs/job_rules.h"
#include "data/jobs/player_sprite.h"
#include "login/login_records.h"
#include "res/act_res.h"
#include "res/imf_res.h"
#include "res/palette_res.h"
#include "res/spr_res.h"
#include "ui/frame_window.h"
#include "ui/sprite_layer.h"

namespace {

struct ExtraName {
  int wornAt, first, last;  // a layer and its accessories
  int drawnAfter;
  const char* name;
};
constexpr ExtraName kExtraNames[] = {
    {CharPreviewInfo::kAccessory2, 290, 291, CharPreviewInfo::kAccessory2, "_헬름"},
    {CharPreviewInfo::kAccessory1, 288, 289, CharPreviewInfo::kAccessory3, "_요정의귀"},
    {CharPreviewInfo::kAccessory1, 292, 293, CharPreviewInfo::kAccessory3, "_눈가리개"}};

}  // namespace

// ---- What it wears ----

int CharPreviewInfo::GetSex() const { return m_sex ? *m_sex : CClientContext::GetInstance().GetSex(); }

void CharPreviewInfo::FillFromCharInfo(CHARACTER_INFO& character) {
  const bool hasOwnColors = IsRepaintedJob(character.job);
  m_motion = 0;
  SetBaseAction(character.deletionTime != 0 ? kSitting : kStanding);
  const int head = Dress({.job = character.job,
                          .sex = CClientContext::GetInstance().GetSex(),
                          .head = character.head,
                          .bodyPalette = hasOwnColors && character.bodyPalette <= 0 ? 1 : character.bodyPalette,
                          .headPalette = character.headPalette,
                          .accessories = {character.accessory1, character.accessory2, character.accessory3},
                          .robe = character.robe});
  character.head = static_cast<std::int16_t>(head);
}

int CharPreviewInfo::Dress(const FigureLook& look) {
  const CClientContext& context = CClientContext::GetInstance();
  m_job = look.job;
  m_sex = look.sex;
  m_robe = look.robe;
  m_bodyPalette = look.bodyPalette;
  m_headPalette = look.headPalette;
  SetLayer(kBody, context.GetBodyActName(m_job, look.sex), context.GetBodySprName(m_job, look.sex));
  if (m_bodyPalette != 0) m_bodyPaletteName = context.GetBodyPaletteName(m_job, look.sex, m_bodyPalette);
  int head = SetHead(look.head);
  m_extraPictures.clear();
  for (int layer = kAccessory1; layer < kLayers; ++layer) {
    m_accessory[layer] = look.accessories[layer - kAccessory1];
    const std::string actName = context.GetAccessoryActName(m_job, look.sex, head, m_accessory[layer]);
    SetLayer(layer, actName, context.GetAccessorySprName(m_job, look.sex, head, m_accessory[layer]));
    AddExtraPictures(layer);
  }
  return head;
}

void CharPreviewInfo::SetLayer(int layer, const std::string& actName, const std::string& sprName) {
  m_actName[layer] = actName;
  m_sprName[layer] = sprName;
}

void CharPreviewInfo::AddExtraPictures(int layer) {
  CClientContext& context = CClientContext::GetInstance();
  const int sex = GetSex();
  for (const ExtraName& extra : kExtraNames) {
    if (extra.wornAt != layer || m_accessory[layer] < extra.first || m_accessory[layer] > extra.last) continue;
    const CActRes* actions = context.GetAccessoryActRes(sex, extra.name);
    const CSprRes* pictures = context.GetAccessorySprRes(sex, extra.name);
    if (actions && pictures) m_extraPictures.push_back({extra.drawnAfter, actions->GetName(), pictures->GetName()});
  }
}

int CharPreviewInfo::SetHead(int head) {
  CClientContext& context = CClientContext::GetInstance();
  const int sex = GetSex();
  const std::string actName = context.GetHeadActName(m_job, sex, head);
  SetLayer(kHead, actName, context.GetHeadSprName(m_job, sex, head));
  m_imfName = context.GetImfName(m_job, sex, head);
  SetHeadPalette(head, m_headPalette);
  return head;
}

void CharPreviewInfo::SetHeadPalette(int head, int palette) {
  CClientContext& context = CClientContext::GetInstance();
  m_headPalette = palette;
  if (palette != 0) m_headPaletteName = context.GetHeadPaletteName(head, m_job, GetSex(), palette);
}

// ---- Drawing ----

CharPreviewInfo::Sprite CharPreviewInfo::GetSprite(const std::string& actName, const std::string& sprName) {
  CResourceCache& cache = CResourceCache::GetInstance();
  return {cache.Get<CActRes>(actName), cache.Get<CSprRes>(sprName)};
}

const CActMotion* CharPreviewInfo::GetMotion(const Sprite& sprite) const {
  return sprite ? &sprite.actions->GetMotion(m_action, m_motion) : nullptr;
}

const CPaletteRes* CharPreviewInfo::GetPalette(int layer) const {
  CResourceCache& cache = CResourceCache::GetInstance();
  if (layer == kBody && m_bodyPalette != 0) return cache.Get<CPaletteRes>(m_bodyPaletteName);
  if (layer == kHead && m_headPalette != 0) return cache.Get<CPaletteRes>(m_headPaletteName);
  return nullptr;
}

// Body and head. The head's own picture is the second one of its file.
void CharPreviewInfo::DrawPart(UIFrameWnd& window, int layer, const Sprite& sprite, Point offset, float zoom) const {
  const CActMotion* motion = GetMotion(sprite);
  if (!motion) return;
  DrawSpriteLayer(window, m_x + offset.x, m_y + offset.y, *sprite.pictures, motion->GetLayer(layer == kHead ? 1 : 0),
                  zoom, GetPalette(layer));
}

bool CharPreviewInfo::Draw(UIFrameWnd& window, bool isScaled, std::uint32_t openTime) const {
  const int sex = GetSex();
  const float zoom = isScaled ? GetJobSpriteScale(m_job) : 0;
  const Sprite body = GetSprite(kBody), head = GetSprite(kHead);
  const CActMotion* headMotion = GetMotion(head);
  const Point headOffset = GetAttachShift(GetMotion(body), headMotion);
  window.DrawRobe(m_job, sex, m_robe, m_x, m_y, isScaled, m_action, m_motion);
  DrawPart(window, kBody, body, {}, zoom);
  DrawPart(window, kHead, head, headOffset, zoom);

  bool isMoving = false;
  const auto drawAccessory = [&](const Sprite& sprite, int raise) {
    const CActMotion* motion = GetMotion(sprite);
    if (!motion) return;
    int frame = m_motion;
    const CActMotion* synced =
        head ? GetSyncedMotion(*head.actions, *sprite.actions, m_action, m_motion, openTime, frame) : nullptr;
    isMoving |= synced != nullptr;
    if (synced && frame != m_motion) motion = synced;
    const Point onHead = GetAttachShift(headMotion, motion);
    DrawSpriteLayer(window, m_x + headOffset.x + onHead.x, m_y + headOffset.y + onHead.y - raise, *sprite.pictures,
                    motion->GetLayer(0), zoom);
  };
  for (int layer = kAccessory1; layer < kLayers; ++layer) {
    const int accessory = m_accessory[layer];
    drawAccessory(GetSprite(layer), layer == kAccessory2 && (accessory == 181 || accessory == 197) ? 7 : 0);
    for (const ExtraPicture& extra : m_extraPictures) {
      if ((isScaled || m_showsExtraPictures) && extra.layer == layer)
        drawAccessory(GetSprite(extra.actName, extra.sprName), 0);
    }
  }
  return isMoving;
}

void CharPreviewInfo::DrawBare(UIFrameWnd& window) const {
  const Sprite body = GetSprite(kBody), head = GetSprite(kHead);
  const auto* layers = CResourceCache::GetInstance().Get<CImfRes>(m_imfName);
  const auto getOffset = [&](int layer) { return layers ? layers->GetOffset(layer, m_action, m_motion) : Point(); };
  DrawPart(window, kBody, body, getOffset(kBody), 0);
  const Point onBody = GetAttachShift(GetMotion(body), GetMotion(head)), own = getOffset(kHead);
  DrawPart(window, kHead, head, {own.x + onBody.x, own.y + onBody.y}, 0);
}
