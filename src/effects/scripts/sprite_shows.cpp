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
  p.m_renderFlags |= kRenderOverlay, p.m_band[0].m_segDone[kFollowsSlot] = 1;
  p.SetAction(0, 16, 0);
  p.InitTrail();
}

void CloseConfine(Fx& f) {
  if (!f.Follow().At(0)) return;
  CEffectPrim& p = HeldSprite(f, "이팩트\\cconfine", 0, 100);
  p.m_renderFlags |= kRenderOverlay, p.m_band[0].m_segDone[kFollowsSlot] = 1;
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

enum ShoutKind : int { kScream = 0, kJoke = 1 };

void Shout(Fx& f, ShoutKind kind) {
  if (f.At(0)) AskMode(MM_RANDOM_SHOUT, kind);
}

struct SpriteShow {
  const char* sprite;
  int frameDelay = 2;
  bool loops = false;
  float y = 0;
  int renderFlags = 0;  // 0: over the others
  int start = 0;
};

// dress(sprite) finishes it.
void ShowSprite(Fx& f, const SpriteShow& show, auto dress) {
  if (f.Follow().At(kEndlessEffect - 1)) f.effect.m_stateCnt = 0;
  if (!f.At(show.start)) return;
  CEffectPrim& p = f.Lasting(kPrimSpriteParticle).SetSprite(show.sprite);
  p.m_centerOffset.y = show.y, p.m_renderFlags = show.renderFlags ? show.renderFlags : p.m_renderFlags | kRenderOverlay;
  p.m_flags |= CEffectPrim::kLayerColors, p.m_frameDelay = show.frameDelay, p.m_loop = show.loops;
  dress(p);
  p.InitTrail();
}
void ShowSprite(Fx& f, const SpriteShow& show) {
  ShowSprite(f, show, [](CEffectPrim&) {});
}

void LoopSprite(Fx& f, const char* sprite, int frameDelay = 2) { ShowSprite(f, {sprite, frameDelay, true}); }

SpriteShow OnGround(const char* sprite, int renderFlags = kSpriteTranslucent, int frameDelay = 2) {
  return {sprite, frameDelay, true, -1, renderFlags};
}

void ChimeAtPlayer(Fx& f, const char* sprite, const char* wave) {
  ShowSprite(f, {sprite, 4});
  if (f.At(0)) f.WaveAtPlayer(wave);
}

void Firework(Fx& f, const char* sprite) { ChimeAtPlayer(f, sprite, "effect\\itempokjuk.wav"); }

void BloodLust(Fx& f) {
  ShowSprite(f, {"이팩트\\블러드러스트"});
  if (f.At(0)) f.Wave("effect\\h_blood_lust.wav");
}

// In one colour, whatever the sprite's own are.
void Recolor(CEffectPrim& p, float alpha, float size, Color color) {
  p.SetRgb(color.red, color.green, color.blue).m_flags = 0;
  p.m_alpha = alpha, p.m_size = size;
}

void FireHit(Fx& f) {
  ShowSprite(f, {"이팩트\\m_ef01", 3}, [](CEffectPrim& p) { Recolor(p, 220, 1, {}); });
  if (f.At(0)) f.Wave("effect\\ef_firehit.wav");
}

void BurningGround(Fx& f) {
  ShowSprite(f, OnGround("이팩트\\화염진"), [](CEffectPrim& p) { p.m_frameDelay = 3 + Rand(5); });
}

void GreenTree(Fx& f) {
  ShowSprite(f, OnGround("몬스터\\Ancient_tree", kSpriteAdditive), [](CEffectPrim& p) {
    p.m_frameDelay = 8 + Rand(3);
    Recolor(p, 70 + Rand(71), 0.4f, {85, 255, 85});
    p.m_size += Rand(11) * 0.04f;
    PlayAction(p, Rand(8));
  });
}

void GreenBullet(Fx& f) {
  ShowSprite(f, OnGround("몬스터\\mavka_bullet", kSpriteAdditive, 6), [](CEffectPrim& p) {
    Recolor(p, 255, 0.7f, {155, 255, 155});
    PlayAction(p, Rand(8));
  });
}

void Breeze(Fx& f, int frameDelay, int action) {
  ShowSprite(f, OnGround("몬스터\\breeze", kSpriteAdditive, frameDelay), [&](CEffectPrim& p) {
    Recolor(p, 205, 2.5f, {155, 155, 155});
    PlayAction(p, action);
  });
}

// The way its owner stands from the launch point decides the action.
void ShowTurnedSprite(Fx& f, const char* sprite, const std::array<int, 4>& actions) {
  ShowSprite(f, {sprite, 4}, [&](CEffectPrim& p) { PlayAction(p, actions[GetScreenQuarter(f)]); });
}

void ShowEitherAction(Fx& f, const SpriteShow& show, int first, int second) {
  ShowSprite(f, show, [&](CEffectPrim& p) { PlayAction(p, Rand(2) == 0 ? first : second); });
}

enum PunchColor : int { kPlainPunch, kGreenPunch };

void RocketPunch(Fx& f, PunchColor color) {
  if (!f.At({0, 2, 4, 6})) return;
  const Vec3& goal = f.effect.m_launchArg;
  CEffectPrim& p = f.Timed(kPrimSpriteParticle, 20).SetSprite("이팩트\\남_로켓트펀치");
  p.m_flags |= f.At(0) ? kParticleEndsAtTarget | CEffectPrim::kLayerColors : kParticleEndsAtTarget,
      p.m_centerOffset = {0, -15, 0}, p.m_frameDelay = 1;
  p.TurnTo(goal.x, goal.z);
  p.m_angle = -p.m_roty;
  p.TurnThenPitch().m_speed = p.OverLife(-1, p.GetDistanceTo(goal.x, goal.z));
  if (!f.At(0)) p.m_alpha = (8 - f.frame) * 10;
  if (color == kGreenPunch) {
    p.SetRgb(105, 255, 105).m_renderFlags = kSpriteAdditive;
    p.m_alpha = (5 - f.frame) * 40;
  }
  PlayAction(p, std::array{0, 6, 4, 2}[GetScreenQuarter(f)]);
  p.InitTrail();
}

// Figures on the ground round the owner, one a frame, taking turns on up to three rings. Without a distance they are
// scattered.
struct Crowd {
  int id;
  const char* sprite;
  int count, rings;
  std::array<float, 3> distances, sizes;
  Draw frameDelay, action;
  float sizeSpread = 0;
  bool glows = false;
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
    {kEffectGardenKeepers, "몬스터\\garden_keeper", 20, 2, {12, 24}, {0.85f, 0.95f}, {0, 4}, {8, 16}},
    {916, "몬스터\\ifrit", 20, 2, {6, 12}, {0.4f, 0.5f}, {0, 4}, {8, 32}, 0.03f},
    {917, "몬스터\\ifrit", 20, 2, {6, 12}, {0.4f, 0.5f}, {0, 4}, {8, 32}, 0.03f},
    {918, "몬스터\\ifrit", 20, 2, {6, 12}, {0.4f, 0.5f}, {0, 4}, {8, 32}, 0.03f},
    {kEffectGinsengs, "몬스터\\ginseng_bullet", 30, 3, {8, 15, 22}, {0.9f, 1, 1.1f}, {0, 3}, {8}},
    {kEffectPitcherPlants, "몬스터\\nepenthes2_bullet", 30, 3, {8, 14, 20}, {0.5f, 0.65f, 0.8f}, {0, 4}, {0}},
    {929, "몬스터\\imp", 20, 2, {4, 10}, {1.5f, 2}, {0, 4}, {8}, 0.05f, true},
};

void GatherCrowd(Fx& f) {
  const Crowd& crowd = *std::ranges::find(kCrowds, f.id, &Crowd::id);
  if (f.Follow().frame >= crowd.count) return;
  const bool isScattered = crowd.distances[0] == 0;
  const int ring = f.frame % crowd.rings, degrees = isScattered ? Rand(360) : f.frame * 360 / crowd.count;
  CEffectPrim& p = f.Timed(kPrimFadingFigure, f.effect.m_duration - f.frame).SetSprite(crowd.sprite);
  p.m_pos = f.effect.m_pos + Vec3{Sin(degrees), 0, Cos(degrees)} * (isScattered ? Rand(45) + 5 : crowd.distances[ring]);
  p.m_pos.y = GetGroundHeight(p.m_pos.x, p.m_pos.z);
  p.m_size = Rand(11) * crowd.sizeSpread + crowd.sizes[ring];
  p.m_alpha = 0;
  p.m_frameDelay = Whole(crowd.frameDelay());
  p.m_band[0].m_state = 1, p.m_band[0].m_segDone[kGlowsSlot] = crowd.glows;
  PlayAction(p, Whole(crowd.action()));
  p.InitTrail();
}

void HauntingFigures(Fx& f, GhostStyle style) {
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

void RingOfEightSprites(Fx& f, const char* sprite, SpriteHalo halo) {
  if (!f.Follow().At({0, 1})) return;
  CEffectPrim& p = f.Lasting(kPrimSpreadingSprites);
  p.m_renderFlags = kSpriteAdditive, p.m_flags |= CEffectPrim::kLayerColors, p.m_loop = false;
  for (int degrees = f.frame * 180; PrimBand & b : p.m_band) {
    b.m_state = 1, b.m_startAngle = degrees, b.m_segHeight[kSpreadSpeedSlot] = 0.3f, b.m_segDone[kStyleSlot] = halo;
    b.m_point[0] = {5 * Cos(degrees), -5, 5 * Sin(degrees)};
    degrees += 45;
  }
  p.ShowSprite(sprite);
}

// It stands at the launch point and looks at the owner.
void ShowAtPoint(Fx& f, const char* sprite, auto dress) {
  if (!f.Follow().At(0)) return;
  CEffectPrim& p = f.Lasting(kPrimSpriteAtPoint);
  p.m_band[0].m_state = 1, p.m_band[0].m_point[2] = f.effect.m_launchArg, p.m_renderFlags |= kRenderOverlay;
  p.SetSprite(sprite);
  dress(p);
  PlayAction(p, std::array{2, 1, 0, 3}[GetScreenQuarter(f)]);
  p.InitTrail();
}

void PiercingPalm(Fx& f) {
  if (f.Follow().At(0)) f.Wave("effect\\mon_침투경.wav");
  ShowAtPoint(f, "이팩트\\침투경_", [](CEffectPrim& p) { p.m_alpha = 200, p.m_frameDelay = 2, p.m_size = 2.5f; });
}

void CallFromPoint(Fx& f, const char* sprite) {
  ShowAtPoint(f, sprite,
              [](CEffectPrim& p) { p.m_frameDelay = 6, p.m_loop = false, p.m_flags |= CEffectPrim::kLayerColors; });
}

void HundredSpear(Fx& f) {
  f.Follow().Wave("hundred.wav");
  CallFromPoint(f, "이팩트\\헌드레드스피어");
}

void Earthquake(Fx& f) {
  ShowSprite(f, {"이팩트\\어스퀘이크", 4});
  if (f.At({0, 35, 70})) f.Shake();
}

void PassedExam(Fx& f) {
  ShowSprite(f, {"이팩트\\합격_"});
  f.Str();
}

void MagicRod(Fx& f) {
  f.Str();
  if (f.At(0)) f.Follow().Wave("effect\\sage_magic rod.wav");
}

// clang-format off
constexpr Script kSpriteShowScripts[] = {
    {244, MagicRod},
    {267, PiercingPalm},
    {kEffectJoke, [](Fx& f) { Shout(f, kJoke); }},
    {kEffectScream, [](Fx& f) { Shout(f, kScream); }},
    {302, Demonstration},
    {363, [](Fx& f) { ChimingSprite(f, "이팩트\\vallentine", 0, 2); }},
    {364, [](Fx& f) { ChimingSprite(f, "이팩트\\vallentine", 1, 2); }},
    {kEffectStopSign, StopSign},
    {509, [](Fx& f) { ChimingSprite(f, "이팩트\\05vallentine", 0, 2); }},
    {519, [](Fx& f) { ChimingSprite(f, "이팩트\\fast", 0, 4); }},
    {545, [](Fx& f) { ChimingSprite(f, "이팩트\\qv2effect", 0, 4, kRenderOverlay); }},
    {kEffectChangingPlaces, [](Fx& f) { ShowSprite(f, {"이팩트\\캐슬링"}); }},
    {571, BloodLust},
    {576, [](Fx& f) { ShowSprite(f, {"이팩트\\item_thunder"}); }},
    {577, [](Fx& f) { ShowSprite(f, {"이팩트\\item_cloud"}); }},
    {578, [](Fx& f) { ShowSprite(f, {"이팩트\\item_curse"}); }},
    {579, [](Fx& f) { ShowSprite(f, {"이팩트\\item_zzz"}); }},
    {580, [](Fx& f) { ShowSprite(f, {"이팩트\\item_rain"}); }},
    {kEffectFireHitSprite, FireHit},
    {584, [](Fx& f) { ShowTurnedSprite(f, "이팩트\\m_ef02", {0, 3, 2, 1}); }},
    {585, [](Fx& f) { ShowSprite(f, {"이팩트\\m_ef03", 4}); }},
    {586, [](Fx& f) { LoopSprite(f, "이팩트\\m_ef04", 4); }},
    {587, [](Fx& f) { ShowSprite(f, {"이팩트\\m_ef05", 4}); }},
    {588, [](Fx& f) { ShowSprite(f, {"이팩트\\m_ef06", 4}); }},
    {589, [](Fx& f) { ShowSprite(f, {"이팩트\\m_ef07", 4}); }},
    {kEffectHeldFast, CloseConfine},
    {kEffectLoudVoice, [](Fx& f) { CallFromPoint(f, "이팩트\\fvoice"); }},
    {kEffectWink, [](Fx& f) { CallFromPoint(f, "이팩트\\wink"); }},
    {612, PassedExam},
    {630, [](Fx& f) { ShowEitherAction(f, {"이팩트\\그림자베기", 4}, 4, 0); }},
    {631, [](Fx& f) { ShowSprite(f, {.sprite = "이팩트\\다다미", .frameDelay = 6, .y = -6, .renderFlags = kSpriteTranslucent}); }},
    {632, [](Fx& f) { ShowEitherAction(f, {"이팩트\\안개베기", 4}, 2, 0); }},
    {633, [](Fx& f) { ShowSprite(f, {.sprite = "이팩트\\일섬", .y = -6}); }},
    {634, BurningGround},
    {637, [](Fx& f) { ShowSprite(f, {"이팩트\\데스페라도", 4}); }},
    {638, [](Fx& f) { ShowSprite(f, OnGround("이팩트\\라이트닝스피어")); }},
    {639, [](Fx& f) { ShowSprite(f, OnGround("이팩트\\블라인드스피어")); }},
    {640, [](Fx& f) { ShowSprite(f, OnGround("이팩트\\포이즌스피어")); }},
    {641, [](Fx& f) { ShowSprite(f, OnGround("이팩트\\프리징스피어")); }},
    {642, [](Fx& f) { ShowSprite(f, OnGround("이팩트\\플레어스피어")); }},
    {643, [](Fx& f) { ShowSprite(f, {"이팩트\\래피드샤워", 4}); }},
    {644, [](Fx& f) { ShowSprite(f, {"이팩트\\매지컬불릿"}); }},
    {645, [](Fx& f) { ShowTurnedSprite(f, "이팩트\\스프레드", {0, 6, 4, 2}); }},
    {647, [](Fx& f) { ShowSprite(f, {"이팩트\\트래킹"}); }},
    {648, [](Fx& f) { ShowSprite(f, {.sprite = "이팩트\\트리플액션", .start = 30}); }},
    {666, Earthquake},
    {682, [](Fx& f) { Firework(f, "이팩트\\폭죽_러브"); }},
    {683, [](Fx& f) { Firework(f, "이팩트\\폭죽_화이트데이"); }},
    {684, [](Fx& f) { Firework(f, "이팩트\\폭죽_발렌타인"); }},
    {685, [](Fx& f) { Firework(f, "이팩트\\폭죽_생일"); }},
    {686, [](Fx& f) { Firework(f, "이팩트\\폭죽_크리스마스"); }},
    {707, [](Fx& f) { ShowSprite(f, {"이팩트\\mobile_ef04", 4}); }},
    {723, HundredSpear},
    {729, [](Fx& f) { ChimeAtPlayer(f, "이팩트\\mashofa", "effect\\t_에너지방출.wav"); }},
    {730, [](Fx& f) { ChimeAtPlayer(f, "이팩트\\soule", "effect\\매직 크래쉬.wav"); }},
    {739, [](Fx& f) { ShowSprite(f, OnGround("이팩트\\자홍색트랩")); }},
    {740, [](Fx& f) { ShowSprite(f, OnGround("이팩트\\암청색트랩")); }},
    {741, [](Fx& f) { ShowSprite(f, OnGround("이팩트\\담황색트랩")); }},
    {742, [](Fx& f) { ShowSprite(f, OnGround("이팩트\\청록색트랩")); }},
    {743, [](Fx& f) { ShowSprite(f, OnGround("이팩트\\기본트랩")); }},
    {797, [](Fx& f) { ShowEitherAction(f, {.sprite = "몬스터\\stapo", .frameDelay = 4, .y = -8}, 0, 7); }},
    {806, [](Fx& f) { RocketPunch(f, kPlainPunch); }},
    {851, [](Fx& f) { HauntingFigures(f, kFaintGhosts); }},
    {852, [](Fx& f) { HauntingFigures(f, kBrightGhosts); }},
    {853, GatherCrowd},
    {866, GatherCrowd},
    {868, GatherCrowd},
    {870, GatherCrowd},
    {872, GatherCrowd},
    {874, GatherCrowd},
    {876, GatherCrowd},
    {878, GatherCrowd},
    {kEffectRingOfRedStars, [](Fx& f) { RingOfEightSprites(f, "이팩트\\m_ef03", kRedSprites); }},
    {912, GreenTree},
    {kEffectGardenKeepers, GatherCrowd},
    {916, GatherCrowd},
    {917, GatherCrowd},
    {918, GatherCrowd},
    {919, GreenBullet},
    {921, [](Fx& f) { Breeze(f, 3, 0); Breeze(f, 2, 4); }},
    {kEffectGinsengs, GatherCrowd},
    {923, [](Fx& f) { RingOfEightSprites(f, "이팩트\\m_ef03", kBlueSprites); }},
    {kEffectPitcherPlants, GatherCrowd},
    {929, GatherCrowd},
    {933, CharacterBurst},
    {935, [](Fx& f) { RocketPunch(f, kGreenPunch); }},
    {941, [](Fx& f) { RingOfEightSprites(f, "이팩트\\m_ef05", kPlainSprites); }},
    {947, [](Fx& f) { LoopSprite(f, "이팩트\\거스트"); }},
    {948, [](Fx& f) { LoopSprite(f, "이팩트\\블래스트"); }},
    {949, [](Fx& f) { LoopSprite(f, "이팩트\\아쿠아플레이"); }},
    {950, [](Fx& f) { LoopSprite(f, "이팩트\\업히벌"); }},
    {951, [](Fx& f) { LoopSprite(f, "이팩트\\와일드스톰"); }},
    {952, [](Fx& f) { LoopSprite(f, "이팩트\\칠리에어"); }},
    {953, [](Fx& f) { LoopSprite(f, "이팩트\\커즈드소일"); }},
    {954, [](Fx& f) { LoopSprite(f, "이팩트\\쿨러"); }},
    {955, [](Fx& f) { LoopSprite(f, "이팩트\\트로픽"); }},
    {956, [](Fx& f) { LoopSprite(f, "이팩트\\파이로테크닉"); }},
    {957, [](Fx& f) { LoopSprite(f, "이팩트\\페트롤로지"); }},
    {958, [](Fx& f) { LoopSprite(f, "이팩트\\히터"); }},
    {961, [](Fx& f) { LoopSprite(f, "이팩트\\silent_brz", 4); }},
    {962, [](Fx& f) { ShowSprite(f, {"이팩트\\magma_flow", 4}); }},
};
// clang-format on

}  // namespace

Scripts GetSpriteShowScripts() { return kSpriteShowScripts; }

}  // namespace fx
