// Effects that are a sprite's animation, or a crowd of them.
#include "app/modes/mode_messages.h"
#include "effects/scripts/routines.h"
#include "ui/ask_mode.h"

namespace fx {
namespace {

// The quarter, 0 to 3, in which the owner stands from the launch point as the camera sees it.
int GetScreenQuarter(const Fx& f) {
  const int degrees = Aim(f.effect.m_launchArg, f.effect.m_pos) + Whole(GetCameraLongitude());
  return (degrees % 360 + 360) % 360 / 90;
}

void PlayAction(CEffectPrim& p, int action) { p.SetAction(action, 16, 1); }

CEffectPrim& HeldSprite(Fx& f, const char* sprite, float y, float alpha) {
  CEffectPrim& p = f.Lasting(kPrimHeldSprite).SetSprite(sprite);
  p.m_band[0].m_state = 1, p.m_band[0].m_point[2] = f.effect.m_pos + Vec3{0, y, 0}, p.m_alpha = alpha;
  return p;
}

void Demonstration(Fx& f) {
  if (!f.At(0)) return;
  CEffectPrim& p = HeldSprite(f.Follow(), "이팩트\\데몬스트레이션", -1, 200);
  p.m_size = 1.2f;
  p.SetAction(0, 16, 0);
  p.InitTrail();
}

void StopSign(Fx& f) {
  if (!f.Follow().At(0)) return;
  CEffectPrim& p = HeldSprite(f, "이팩트\\스톱", -7, 200);
  p.m_renderFlags |= kRenderOverlay, p.m_band[0].m_segDone[kModeSlot] = 1;
  p.SetAction(0, 16, 0);
  p.InitTrail();
}

void CloseConfine(Fx& f) {
  if (!f.Follow().At(0)) return;
  CEffectPrim& p = HeldSprite(f, "이팩트\\cconfine", 0, 100);
  p.m_renderFlags |= kRenderOverlay, p.m_band[0].m_segDone[kModeSlot] = 1;
  p.m_frameDelay = 12, p.m_loop = false, p.m_flags = CEffectPrim::kHoldLastMotion;
  p.InitTrail();
}

void ChimingSprite(Fx& f, const char* sprite, int action, int frameDelay, int renderFlags = 0) {
  if (!f.Follow().At(0)) return;
  f.Wave("effect\\vallentine.wav");
  CEffectPrim& p = f.Lasting(kPrimSpriteParticle).SetSprite(sprite);
  p.m_flags |= CEffectPrim::kLayerColors, p.m_renderFlags |= renderFlags, p.m_frameDelay = frameDelay, p.m_loop = false;
  PlayAction(p, action);
  p.InitTrail();
}

void SpeakLine(Fx& f, bool isJoke) {
  if (f.At(0)) AskMode(MM_RANDOM_SHOUT, isJoke);
}

constexpr int kNoAction = -1;

struct SpriteRow {
  int index;
  const char* sprite;
  Draw frameDelay;
  bool loops = false;
  int action = 0;
  float y = 0;
  int renderFlags = 0;  // 0 keeps them
};
constexpr SpriteRow kIndexedSprites[] = {
    {0, "이팩트\\캐슬링", {0, 2}, false, kNoAction},
    {1, "이팩트\\블러드러스트", {0, 2}, false, kNoAction},
    {2, "이팩트\\item_thunder", {0, 2}, false, kNoAction},
    {3, "이팩트\\item_cloud", {0, 2}, false, kNoAction},
    {4, "이팩트\\item_curse", {0, 2}, false, kNoAction},
    {5, "이팩트\\item_zzz", {0, 2}, false, kNoAction},
    {6, "이팩트\\item_rain", {0, 2}, false, kNoAction},
    {7, "이팩트\\m_ef01", {0, 3}, false, kNoAction},
    {8, "이팩트\\m_ef02", {0, 4}},
    {9, "이팩트\\m_ef03", {0, 4}, false, kNoAction},
    {10, "이팩트\\m_ef04", {0, 4}, true, kNoAction},
    {11, "이팩트\\m_ef05", {0, 4}, false, kNoAction},
    {12, "이팩트\\m_ef06", {0, 4}, false, kNoAction},
    {13, "이팩트\\m_ef07", {0, 4}, false, kNoAction},
    {14, "이팩트\\합격_", {0, 2}, false, kNoAction},
    {15, "이팩트\\그림자베기", {0, 4}},
    {16, "이팩트\\다다미", {0, 6}, false, 0, -6, kSpriteTranslucent},
    {17, "이팩트\\안개베기", {0, 4}},
    {18, "이팩트\\일섬", {0, 2}, false, 0, -6},
    {19, "이팩트\\화염진", {5, 3}, true, 0, -1, kSpriteTranslucent},
    {20, "이팩트\\데스페라도", {0, 4}},
    {21, "이팩트\\라이트닝스피어", {0, 2}, true, 0, -1, kSpriteTranslucent},
    {22, "이팩트\\블라인드스피어", {0, 2}, true, 0, -1, kSpriteTranslucent},
    {23, "이팩트\\포이즌스피어", {0, 2}, true, 0, -1, kSpriteTranslucent},
    {24, "이팩트\\프리징스피어", {0, 2}, true, 0, -1, kSpriteTranslucent},
    {25, "이팩트\\플레어스피어", {0, 2}, true, 0, -1, kSpriteTranslucent},
    {26, "이팩트\\래피드샤워", {0, 4}},
    {27, "이팩트\\매지컬불릿", {0, 2}},
    {28, "이팩트\\스프레드", {0, 4}},
    {29, "이팩트\\트래킹", {0, 2}},
    {30, "이팩트\\트리플액션", {0, 2}},
    {31, "이팩트\\어스퀘이크", {0, 4}},
    {32, "이팩트\\폭죽_러브", {0, 4}},
    {33, "이팩트\\폭죽_화이트데이", {0, 4}},
    {34, "이팩트\\폭죽_발렌타인", {0, 4}},
    {35, "이팩트\\폭죽_생일", {0, 4}},
    {36, "이팩트\\폭죽_크리스마스", {0, 4}},
    {37, "이팩트\\mobile_ef04", {0, 4}},
    {38, "이팩트\\mashofa", {0, 4}},
    {39, "이팩트\\soule", {0, 4}},
    {50, "이팩트\\기본트랩", {0, 2}, true, 0, -1, kSpriteTranslucent},
    {51, "이팩트\\담황색트랩", {0, 2}, true, 0, -1, kSpriteTranslucent},
    {52, "이팩트\\암청색트랩", {0, 2}, true, 0, -1, kSpriteTranslucent},
    {53, "이팩트\\자홍색트랩", {0, 2}, true, 0, -1, kSpriteTranslucent},
    {54, "이팩트\\청록색트랩", {0, 2}, true, 0, -1, kSpriteTranslucent},
    {60, "몬스터\\stapo", {0, 4}, false, 0, -8},
    {61, "몬스터\\Ancient_tree", {3, 8}, true, 0, -1, kSpriteAdditive},
    {63, "몬스터\\mavka_bullet", {0, 6}, true, 0, -1, kSpriteAdditive},
    {64, "몬스터\\breeze", {0, 3}, true, 0, -1, kSpriteAdditive},
    {65, "몬스터\\breeze", {0, 2}, true, 0, -1, kSpriteAdditive},
    {70, "이팩트\\거스트", {0, 2}, true, kNoAction},
    {71, "이팩트\\블래스트", {0, 2}, true, kNoAction},
    {72, "이팩트\\아쿠아플레이", {0, 2}, true, kNoAction},
    {73, "이팩트\\업히벌", {0, 2}, true, kNoAction},
    {74, "이팩트\\와일드스톰", {0, 2}, true, kNoAction},
    {75, "이팩트\\칠리에어", {0, 2}, true, kNoAction},
    {76, "이팩트\\커즈드소일", {0, 2}, true, kNoAction},
    {77, "이팩트\\쿨러", {0, 2}, true, kNoAction},
    {78, "이팩트\\트로픽", {0, 2}, true, kNoAction},
    {79, "이팩트\\파이로테크닉", {0, 2}, true, kNoAction},
    {80, "이팩트\\페트롤로지", {0, 2}, true, kNoAction},
    {81, "이팩트\\히터", {0, 2}, true, kNoAction},
    {82, "이팩트\\silent_brz", {0, 4}, true, kNoAction},
    {83, "이팩트\\magma_flow", {0, 4}, false, kNoAction},
};

void Recolor(CEffectPrim& p, float alpha, float size, Color color) {
  p.SetRgb(color.red, color.green, color.blue).m_flags = 0;
  p.m_alpha = alpha, p.m_size = size;
}

int ChooseIndexedAction(const Fx& f, const SpriteRow& row) {
  if (row.index == 8) return std::array{0, 3, 2, 1}[GetScreenQuarter(f)];
  if (row.index == 28) return std::array{0, 6, 4, 2}[GetScreenQuarter(f)];
  if (row.index == 15) return Rand(2) == 0 ? 4 : 0;
  if (row.index == 17) return Rand(2) == 0 ? 2 : 0;
  if (row.index == 60) return Rand(2) == 0 ? 0 : 7;
  if (row.index == 61 || row.index == 63) return Rand(8);
  return row.index == 65 ? 4 : row.action;
}

void RocketPunch(Fx& f, bool isGreen) {
  if (!f.At({0, 2, 4, 6})) return;
  const Vec3& goal = f.effect.m_launchArg;
  CEffectPrim& p = f.Timed(kPrimSpriteParticle, 20).SetSprite("이팩트\\남_로켓트펀치");
  p.m_flags |= f.At(0) ? kParticleEndsAtTarget | CEffectPrim::kLayerColors : kParticleEndsAtTarget,
      p.m_centerOffset = {0, -15, 0}, p.m_frameDelay = 1;
  p.TurnTo(goal.x, goal.z);
  p.m_angle = -p.m_roty;
  p.TurnThenPitch().m_speed = p.OverLife(-1, p.GetDistanceTo(goal.x, goal.z));
  if (!f.At(0)) p.m_alpha = (8 - f.frame) * 10;
  if (isGreen) {
    p.SetRgb(105, 255, 105).m_renderFlags = kSpriteAdditive;
    p.m_alpha = (5 - f.frame) * 40;
  }
  PlayAction(p, std::array{0, 6, 4, 2}[GetScreenQuarter(f)]);
  p.InitTrail();
}

// Figures on the ground round the owner, one a frame, taking turns on up to three rings.
struct Crowd {
  int id;
  const char* sprite;
  int count, rings;
  std::array<float, 3> distances, sizes;
  Draw frameDelay, action;
  float sizeSpread = 0;
};
constexpr Crowd kCrowds[] = {
    {853, "몬스터\\geographer", 50, 1, {}, {0.7f}, {0, 4}, {0}},
    {866, "몬스터\\워그", 10, 1, {40}, {0.6f}, {3, 6}, {8}},
    {868, "몬스터\\violy", 10, 1, {40}, {1}, {3, 6}, {8}},
    {870, "몬스터\\succubus", 10, 1, {40}, {1}, {3, 6}, {24, 40}},
    {872, "몬스터\\mineral", 10, 1, {40}, {1}, {3, 6}, {8}},
    {874, "몬스터\\frostulla", 10, 1, {40}, {1}, {3, 6}, {8}},
    {876, "몬스터\\garm", 10, 1, {40}, {1}, {3, 6}, {8}},
    {878, "몬스터\\yamato_dollie", 10, 1, {40}, {1}, {3, 6}, {8, 48}},
    {915, "몬스터\\garden_keeper", 20, 2, {12, 24}, {0.85f, 0.95f}, {0, 4}, {8, 16}},
    {916, "몬스터\\ifrit", 20, 2, {6, 12}, {0.4f, 0.5f}, {0, 4}, {8, 32}, 0.03f},
    {917, "몬스터\\ifrit", 20, 2, {6, 12}, {0.4f, 0.5f}, {0, 4}, {8, 32}, 0.03f},
    {918, "몬스터\\ifrit", 20, 2, {6, 12}, {0.4f, 0.5f}, {0, 4}, {8, 32}, 0.03f},
    {922, "몬스터\\ginseng_bullet", 30, 3, {8, 15, 22}, {0.9f, 1, 1.1f}, {0, 3}, {8}},
    {927, "몬스터\\nepenthes2_bullet", 30, 3, {8, 14, 20}, {0.5f, 0.65f, 0.8f}, {0, 4}, {0}},
    {929, "몬스터\\imp", 20, 2, {4, 10}, {1.5f, 2}, {0, 4}, {8}, 0.05f},
};

void GatherCrowd(Fx& f) {
  const Crowd& crowd = *std::ranges::find(kCrowds, f.id, &Crowd::id);
  if (f.Follow().frame >= crowd.count) return;
  const bool isScattered = f.id == 853;
  const int ring = f.frame % crowd.rings, degrees = isScattered ? Rand(360) : f.frame * 360 / crowd.count;
  CEffectPrim& p = f.Timed(kPrimFadingFigure, f.effect.m_duration - f.frame).SetSprite(crowd.sprite);
  p.m_pos = f.effect.m_pos + Vec3{Sin(degrees), 0, Cos(degrees)} * (isScattered ? Rand(45) + 5 : crowd.distances[ring]);
  p.m_pos.y = GetGroundHeight(p.m_pos.x, p.m_pos.z);
  p.m_size = Rand(11) * crowd.sizeSpread + crowd.sizes[ring];
  p.m_alpha = 0;
  p.m_frameDelay = Whole(crowd.frameDelay());
  p.m_band[0].m_state = 1, p.m_band[0].m_segDone[kLookSlot] = f.id == 929;
  PlayAction(p, Whole(crowd.action()));
  p.InitTrail();
}

void HauntingFigures(Fx& f, int style) {
  if (f.Follow().frame >= 10) return;
  CEffectPrim& p = f.Lasting(kPrimHaunting).SetSprite("몬스터\\mavka");
  for (PrimBand& b : p.m_band) {
    b.m_state = 1, b.m_ringRadius = 2, b.m_segDone[kStyleSlot] = style;
    for (int i = 0; i < 12; ++i) b.m_segHeight[i] = Rand(360);
  }
  p.m_size = 0.3f, p.m_alpha = 0, p.m_frameDelay = 8, p.m_renderFlags |= kRenderOverlay;
  PlayAction(p, 0);
  p.InitTrail();
}

void CharacterBurst(Fx& f) {
  if (!f.Follow().At(0)) return;
  CEffectPrim& p = f.Lasting(kPrimFigureEcho).SetSprite("이팩트\\charEffect");
  p.m_renderFlags = kSpriteAdditive, p.m_flags |= CEffectPrim::kLayerColors, p.m_band[0].m_state = 1, p.m_alpha = 0;
  PlayAction(p, 0);
  p.InitTrail();
}

void RingOfEightSprites(Fx& f, const char* sprite, int colors) {
  if (!f.Follow().At({0, 1})) return;
  CEffectPrim& p = f.Lasting(kPrimSpreadingSprites);
  p.m_renderFlags = kSpriteAdditive, p.m_flags |= CEffectPrim::kLayerColors, p.m_loop = false;
  for (int degrees = f.frame * 180; PrimBand & b : p.m_band) {
    b.m_state = 1, b.m_startAngle = degrees, b.m_segHeight[kSpreadSpeedSlot] = 0.3f, b.m_segDone[kStyleSlot] = colors;
    b.m_point[0] = {5 * Cos(degrees), -5, 5 * Sin(degrees)};
    degrees += 45;
  }
  p.ShowSprite(sprite);
}

template <int kIndex>
void Indexed(Fx& f) {
  IndexedSprite(f, kIndex);
}

void Earthquake(Fx& f) {
  IndexedSprite(f, 31);
  if (f.At({0, 35, 70})) f.Shake();
}

constexpr Script kSpriteShowScripts[] = {
    // clang-format off
    {570, Indexed<0>}, {571, Indexed<1>}, {576, Indexed<2>}, {577, Indexed<3>}, {578, Indexed<4>},
    {579, Indexed<5>}, {580, Indexed<6>}, {583, Indexed<7>}, {584, Indexed<8>}, {585, Indexed<9>},
    {586, Indexed<10>}, {587, Indexed<11>}, {588, Indexed<12>}, {589, Indexed<13>}, {630, Indexed<15>},
    {631, Indexed<16>}, {632, Indexed<17>}, {633, Indexed<18>}, {634, Indexed<19>}, {637, Indexed<20>},
    {638, Indexed<21>}, {639, Indexed<22>}, {640, Indexed<23>}, {641, Indexed<24>}, {642, Indexed<25>},
    {643, Indexed<26>}, {644, Indexed<27>}, {645, Indexed<28>}, {647, Indexed<29>}, {682, Indexed<32>},
    {683, Indexed<33>}, {684, Indexed<34>}, {685, Indexed<35>}, {686, Indexed<36>}, {707, Indexed<37>},
    {729, Indexed<38>}, {730, Indexed<39>}, {739, Indexed<53>}, {740, Indexed<52>}, {741, Indexed<51>},
    {742, Indexed<54>}, {743, Indexed<50>}, {797, Indexed<60>}, {912, Indexed<61>}, {919, Indexed<63>},
    {947, Indexed<70>}, {948, Indexed<71>}, {949, Indexed<72>}, {950, Indexed<73>}, {951, Indexed<74>},
    {952, Indexed<75>}, {953, Indexed<76>}, {954, Indexed<77>}, {955, Indexed<78>}, {956, Indexed<79>},
    {957, Indexed<80>}, {958, Indexed<81>}, {961, Indexed<82>}, {962, Indexed<83>},
    // clang-format on
    {612,
     [](Fx& f) {
       IndexedSprite(f, 14);
       f.Str();
     }},
    {648, Indexed<30>},
    {666, Earthquake},
    {723,
     [](Fx& f) {
       f.Follow().Wave("hundred.wav");
       SpriteFacingPoint(f, 12);
     }},
    {921,
     [](Fx& f) {
       IndexedSprite(f, 64);
       IndexedSprite(f, 65);
     }},
    {267, [](Fx& f) { SpriteFacingPoint(f, 0); }},
    {295, [](Fx& f) { SpeakLine(f, true); }},
    {296, [](Fx& f) { SpeakLine(f, false); }},
    {302, Demonstration},
    {363, [](Fx& f) { ChimingSprite(f, "이팩트\\vallentine", 0, 2); }},
    {364, [](Fx& f) { ChimingSprite(f, "이팩트\\vallentine", 1, 2); }},
    {453, StopSign},
    {509, [](Fx& f) { ChimingSprite(f, "이팩트\\05vallentine", 0, 2); }},
    {519, [](Fx& f) { ChimingSprite(f, "이팩트\\fast", 0, 4); }},
    {545, [](Fx& f) { ChimingSprite(f, "이팩트\\qv2effect", 0, 4, kRenderOverlay); }},
    {604, CloseConfine},
    {606, [](Fx& f) { SpriteFacingPoint(f, 2); }},
    {607, [](Fx& f) { SpriteFacingPoint(f, 1); }},
    {806, [](Fx& f) { RocketPunch(f, false); }},
    {851, [](Fx& f) { HauntingFigures(f, 0); }},
    {852, [](Fx& f) { HauntingFigures(f, 2); }},
    {853, GatherCrowd},
    {866, GatherCrowd},
    {868, GatherCrowd},
    {870, GatherCrowd},
    {872, GatherCrowd},
    {874, GatherCrowd},
    {876, GatherCrowd},
    {878, GatherCrowd},
    {901, [](Fx& f) { RingOfEightSprites(f, "이팩트\\m_ef03", 0); }},
    {915, GatherCrowd},
    {916, GatherCrowd},
    {917, GatherCrowd},
    {918, GatherCrowd},
    {922, GatherCrowd},
    {923, [](Fx& f) { RingOfEightSprites(f, "이팩트\\m_ef03", 1); }},
    {927, GatherCrowd},
    {929, GatherCrowd},
    {933, CharacterBurst},
    {935, [](Fx& f) { RocketPunch(f, true); }},
    {941, [](Fx& f) { RingOfEightSprites(f, "이팩트\\m_ef05", 4); }},
};

}  // namespace

void MagicRodSound(Fx& f) {
  if (f.At(0)) f.Follow().Wave("effect\\sage_magic rod.wav");
}

void SpriteFacingPoint(Fx& f, int variant) {
  if (!f.Follow().At(0)) return;
  CEffectPrim& p = f.Lasting(kPrimSpriteAtPoint);
  p.m_band[0].m_state = 1, p.m_band[0].m_point[2] = f.effect.m_launchArg, p.m_renderFlags |= kRenderOverlay;
  if (variant == 0) {
    f.Wave("effect\\mon_침투경.wav");
    p.SetSprite("이팩트\\침투경_").m_alpha = 200;
    p.m_frameDelay = 2, p.m_size = 2.5f;
  } else {
    p.SetSprite(variant == 1 ? "이팩트\\wink" : variant == 2 ? "이팩트\\fvoice" : "이팩트\\헌드레드스피어");
    p.m_frameDelay = 6, p.m_loop = false, p.m_flags |= CEffectPrim::kLayerColors;
  }
  PlayAction(p, std::array{2, 1, 0, 3}[GetScreenQuarter(f)]);
  p.InitTrail();
}

void IndexedSprite(Fx& f, int index) {
  if (f.Follow().At(kEndlessEffect - 1)) f.effect.m_stateCnt = 0;
  const SpriteRow* row = std::ranges::find(kIndexedSprites, index, &SpriteRow::index);
  if (!f.At(index == 30 ? 30 : 0) || row == std::end(kIndexedSprites)) return;
  CEffectPrim& p = f.Lasting(kPrimSpriteParticle).SetSprite(row->sprite);
  p.m_centerOffset.y = row->y, p.m_renderFlags = row->renderFlags ? row->renderFlags : p.m_renderFlags | kRenderOverlay;
  p.m_flags |= CEffectPrim::kLayerColors, p.m_frameDelay = Whole(row->frameDelay()), p.m_loop = row->loops;
  if (index == 7) Recolor(p, 220, 1, {});
  if (index == 61) {
    Recolor(p, 70 + Rand(71), 0.4f, {85, 255, 85});
    p.m_size += Rand(11) * 0.04f;
  }
  if (index == 63) Recolor(p, 255, 0.7f, {155, 255, 155});
  if (index == 64 || index == 65) Recolor(p, 205, 2.5f, {155, 155, 155});
  if (const int action = ChooseIndexedAction(f, *row); action != kNoAction) PlayAction(p, action);
  if (index == 1) f.Wave("effect\\h_blood_lust.wav");
  if (index == 7) f.Wave("effect\\ef_firehit.wav");
  if (index >= 32 && index <= 36) f.WaveAtPlayer("effect\\itempokjuk.wav");
  if (index == 38) f.WaveAtPlayer("effect\\t_에너지방출.wav");
  if (index == 39) f.WaveAtPlayer("effect\\매직 크래쉬.wav");
  p.InitTrail();
}

Scripts GetSpriteShowScripts() { return kSpriteShowScripts; }

}  // namespace fx
