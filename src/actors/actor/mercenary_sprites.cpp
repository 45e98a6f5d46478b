// A mercenary is put together like a player's character, from parts that his job fixes.
#include <iterator>
#include <string>

#include "actors/game_actor.h"
#include "base/text.h"

namespace {

// Ten archers, ten spearmen, ten swordsmen.
constexpr int kFirstMercenary = 6017, kMercenaryRanks = 10;

struct MercenaryArms {
  std::string_view head, weapon, glow;
};
constexpr MercenaryArms kMercenaryArms[] = {
    {"인간족\\머리통\\여\\%d_여", "인간족\\용병\\활용병_활", {}},
    {"인간족\\머리통\\남\\%d_남", "인간족\\용병\\창용병_창", "인간족\\용병\\창용병_창_검광"},
    {"인간족\\머리통\\남\\%d_남", "인간족\\용병\\검용병_검", "인간족\\용병\\검용병_검_검광"},
};

constexpr std::string_view kMercenaryAccessories[][4] = {
    /* 6017 */ {"여\\여_털모자"},
    /* 6018 */ {"여\\여_골든헤드기어"},
    /* 6019 */ {"여\\여_대형금방울"},
    /* 6020 */ {"여\\여_엘리스모자"},
    /* 6021 */ {"여\\여_가부키가면"},
    /* 6022 */ {"여\\여_여왕의투구"},
    /* 6023 */ {"여\\여_케르타스가면"},
    /* 6024 */ {"여\\여_실버티아라"},
    /* 6025 */ {"여\\여_고양이모자"},
    /* 6026 */ {"여\\여_예쁜리본", "여\\여_꽃잎", "여\\여_요정의귀", "여\\여_미스틱로즈"},
    /* 6027 */ {"남\\남_간호모"},
    /* 6028 */ {"남\\남_검은눈가리개"},
    /* 6029 */ {"남\\남_고블린가면4호"},
    /* 6030 */ {"남\\남_양모자"},
    /* 6031 */ {"남\\남_귀찮은너구리"},
    /* 6032 */ {"남\\남_돈잃은자의마음"},
    /* 6033 */ {"남\\남_마리오넷모자"},
    /* 6034 */ {"남\\남_라이온마스크"},
    /* 6035 */ {"남\\남_클로스헬멧"},
    /* 6036 */ {"남\\남_로드카호의뿔", "남\\남_토스트", "남\\남_요정의귀", "남\\남_타키우스눈가리개"},
    /* 6037 */ {"남\\남_반창고"},
    /* 6038 */ {"남\\남_분노입"},
    /* 6039 */ {"남\\남_코끼리모자"},
    /* 6040 */ {"남\\남_야구모자"},
    /* 6041 */ {"남\\남_장례건"},
    /* 6042 */ {"남\\남_부용"},
    /* 6043 */ {"남\\남_타이거마스크"},
    /* 6044 */ {"남\\남_초승달투구"},
    /* 6045 */ {"남\\남_천사젤모자"},
    /* 6046 */ {"남\\남_태양신의모자", {}, "남\\남_요정의귀", "남\\남_사이클롭스아이"},
};

bool IsHungOn(const CActMotion* bearer, const CActMotion* motion) {
  return bearer && motion && !bearer->attachPoints.empty() && !motion->attachPoints.empty() &&
         bearer->attachPoints[0].attribute == motion->attachPoints[0].attribute;
}

struct MercenaryPart {
  SpriteFiles files;
  const CActMotion* motion = nullptr;  // null: its files are missing
};

}  // namespace

void CGameActor::RenderMercenary(const Matrix& view, int job) {
  if (job < kFirstMercenary || job >= kFirstMercenary + std::ssize(kMercenaryAccessories)) {
    return RenderBody(view, false);
  }
  const Standpoint at = Project(view);
  PickRect rect(at);
  const auto pose = [this](SpriteFiles files, int motion) {
    const CActMotion* shown = files ? &files.actions->GetMotion(m_curAction, motion) : nullptr;
    return MercenaryPart{std::move(files), shown};
  };
  bool isAnyDrawn = false;
  const auto draw = [&](const MercenaryPart& part, Point offset, bool isOutlined, float raise = 0) {
    if (!part.motion) return;
    int order = 0;
    for (const CActLayer& clip : part.motion->layers) {
      auto layer = ProjectLayer(at, *part.files.sprite.get(), clip, {order++, offset});
      if (!layer) continue;
      isAnyDrawn = true;
      const bool isBlended = raise > 0 || layer->quad.color >> 24 < 255;
      layer->quad.Raise(raise);
      if (m_isPickable) rect.Add(layer->quad);
      layer->SetPalette(GetPalRes());
      if (isOutlined) RenderOutline(*layer);
      RenderSprite(layer->quad, isBlended ? kSpriteTranslucent : kSpriteOrdinary);
    }
  };

  // The frames of a standing figure are the ways that its head can turn.
  const int figureMotion = m_curAction < 8 ? 0 : m_curMotion;
  const MercenaryArms& arms = kMercenaryArms[(job - kFirstMercenary) / kMercenaryRanks];
  const MercenaryPart body = pose({m_sprRes, m_actRes}, figureMotion);
  const MercenaryPart head = pose(SpriteFiles::Load(FormatToString(arms.head, job % 23 + 1)), figureMotion);
  const Point neck = GetAttachShift(body.motion, head.motion);
  draw(body, {}, true);
  draw(head, neck, true);
  for (const std::string_view held : {arms.weapon, arms.glow}) {
    if (!held.empty()) draw(pose(SpriteFiles::Load(held), m_curMotion), {}, false);
  }
  Point onHead;
  for (int i = 0; i < 4; ++i) {
    const std::string_view name = kMercenaryAccessories[job - kFirstMercenary][i];
    if (name.empty()) continue;
    const MercenaryPart worn = pose(SpriteFiles::Load("악세사리\\" + std::string(name)), figureMotion);
    if (IsHungOn(head.motion, worn.motion)) onHead = GetAttachShift(head.motion, worn.motion);
    draw(worn, {neck.x + onHead.x, neck.y + onHead.y}, false, static_cast<float>(i) * 0.00004f + 0.0001f);
  }
  ReportDrawn(isAnyDrawn, rect, at);
}
