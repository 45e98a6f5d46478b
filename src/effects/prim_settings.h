#pragma once

#include <cstdint>

#include "effects/words.h"

// What a script and a kind of primitive must agree on, beside the fields of CEffectPrim and PrimBand that say it
// themselves. One number means different things to different kinds.
namespace fx {

// ---- Paints that several effects share ----
inline constexpr Paint kUnpainted{{}, kMix};  // the texture as it is
inline constexpr Paint kDarkened{{50, 50, 50}, kMix};
inline constexpr Paint kWhiteGlow{};
inline constexpr Paint kRoseGlow{{255, 175, 175}};
inline constexpr Paint kRedGlow{{255, 100, 100}};
inline constexpr Paint kPinkGlow{{255, 89, 182}};
inline constexpr Paint kYellowGlow{{255, 255, 170}};
inline constexpr Paint kGreenGlow{{100, 255, 100}};
inline constexpr Paint kDullGreenGlow{{140, 210, 140}};
inline constexpr Paint kDeepGreenGlow{{20, 255, 20}};
inline constexpr Paint kBlueGlow{{100, 100, 255}};
inline constexpr Paint kMurkyGreenGlow{{70, 120, 100}};

// ---- The bits of CEffectPrim::m_flags, beside those of CEffectPrim that all kinds heed ----

// DriftingPicture, DriftingKite.
enum PictureFlag : std::uint32_t {
  kPictureOnFoot = 0x1,  // its place is its lower edge; else its middle
  kPictureStopsGrowing = 0x2,
  kPictureFixedPlace = 0x4,  // on the screen, wherever its master is
  kPictureMeanders = 0x8,
};

// Wedge, OtherWedge.
enum WedgeFlag : std::uint32_t { kWedgeBouncesOnce = 0x1 };

// ScreenRing, FlatRing.
enum RingFlag : std::uint32_t { kRingFilled = 0x1 };

// Cone, MovingCone.
enum ConeFlag : std::uint32_t { kConeCloses = 0x1 };

// Pyramid; a BurstingPyramid heeds only the last.
enum PyramidFlag : std::uint32_t { kPyramidStops = 0x1, kPyramidWithdraws = 0x2, kPyramidFlickers = 0x4 };

// LightningArch.
enum LightningFlag : std::uint32_t { kLightningIsViolet = 0x1 };

// Squares on the ground: GrowingSquares, FadingSquare and their like.
enum SquareFlag : std::uint32_t { kSquareIsDouble = 0x1, kSquareFlaresUp = 0x2 };

// The sprites that fly: SpriteParticle, LooseParticle, SpreadingSprites; and what rolls with the camera.
enum ParticleFlag : std::uint32_t {
  kParticleStartsAtOnce = 0x1,
  kParticleWobbles = 0x2,
  kParticleDarts = 0x4,
  kParticleVeers = 0x8,
  kParticleRollsWithCamera = 0x20,
  kParticleEndsAtTarget = 0x100,
  kParticleFreeFlight = 0x400,  // by its velocity and accel; else forwards at its speed
};

// Quad, CrossedQuads, LooseQuad.
enum QuadFlag : std::uint32_t {
  kQuadScrolls = 0x2,
  kQuadLands = 0x4,
  kQuadUpperHalf = 0x8,
  kQuadReportsPlace = 0x10,
  kQuadBreathes = 0x20,
  kQuadFacesCamera = 0x40,
  kQuadOnFoot = 0x80,
  kQuadFreeVelocity = 0x100,
  kQuadLeansWithCamera = 0x200,
  kQuadHomes = 0x400,
  kQuadCyclesColors = 0x800,
};

// ---- The slots of PrimBand's m_segDone and m_segHeight that scripts fill ----
// In a ring's wall each height is one; a mote's first four are the angles by which it wanders.
enum BandSlot : int {
  // In either.
  kStyleSlot = 0,  // one of the ways in which the kind steps or draws; each numbers its own
  kModeSlot = 4,   // a second such choice

  // In m_segDone, of what DrawBillboards or a drawing like it shows.
  kPictureSlot = 0,  // one of the textures
  kLookSlot = 2,     // a BillboardLook; other drawings number their own
  kTintSlot = 3,     // a PotionTint
  // In m_segDone, of single kinds.
  kSecondStyleSlot = 1,
  kIsLoneSlot = 0,       // Wisps
  kFollowsSlot = 4,      // HeldSprite: its master; else it stays at its place
  kGlowsSlot = 2,        // FadingFigure
  kSideSlot = 2,         // missiles: 1 turns to the one side, 0 to the other
  kBlinksSlot = 1,       // BlinkingSparks
  kIsFlickedSlot = 4,    // ReturningHead, SmokingHead: it goes out fast, and not back
  kFlightTimeSlot = 1,   // ArcingHead: ticks
  kFallTimeSlot = 4,     // SinkingHead: ticks
  kTravelTimeSlot = 5,   // TravellingShapes, ReturningMissile: ticks
  kWalkSpeedSlot = 0,    // WalkingSprite: degrees a tick
  kPathSlot = 2,         // WalkingSprite
  kSpinsSlot = 4,        // BobbingThing
  kPictureTimeSlot = 5,  // FlipBook: ticks
  kFaintnessSlot = 1,    // RisingSprite
  kMiddleXSlot = 0,      // QuarterArcs
  kMiddleZSlot = 1,      // QuarterArcs
  kFullHeightSlot = 1,   // RipplingRing
  kLengthSlot = 1,       // SweepingRectangles: in widths
  kFlashDelaySlot = 2,   // Fireworks
  kVeilStyleSlot = 10,   // Veil
  kShadeSlot = 0,        // FloatingBox, FallingMotes, Fireworks
  kCountSlot = 0,        // SquareStack
  kStaySlot = 5,         // SquareStack
  kFlatnessSlot = 2,     // Waterfall: in tenths
  kWaterfallIsTurnedSlot = 0,
  kMistIsTurnedSlot = 11,
  kMistIsNarrowSlot = 12,
  kRedPercentSlot = 10,  // RisingBubbles
  kGreenPercentSlot = 11,
  kBluePercentSlot = 12,

  // In m_segHeight, of what flies or faces the camera.
  kSpeedSlot = 1,
  kRiseSlot = 2,         // a tick
  kOrbitAngleSlot = 6,   // orbs
  kOrbitHeightSlot = 7,  // orbs
  kThrobSlot = 8,        // an angle: the size swells and shrinks with its sine
  kShiftSlot = 9,        // a billboard's way aside
  kShapeSlot = 10,       // a BillboardShape
  kTurnSlot = 3,         // degrees a tick; Glow: every second
  kArcHeightSlot = 4,    // ArcingHead
  kDropSlot = 11,        // a billboard's way down
  kIsSmallSlot = 10,     // orbs: on a closer orbit
  // In m_segHeight, of flat figures.
  kLiftSlot = 0,         // over or under their place
  kAsideSlot = 0,        // beside it
  kRadiusSlot = 0,       // at the start
  kSpreadSpeedSlot = 0,  // away from the middle
  kSizeSlot = 1,
  // In m_segHeight, of single kinds.
  kHalfWidthSlot = 0,    // boxes and fences
  kHalfDepthSlot = 1,    // boxes and fences
  kPieceLengthSlot = 3,  // Fence
  kBoxStyleSlot = 3,     // SwellingBox
  kRedSlot = 0,          // Needles, Confetti
  kGreenSlot = 1,
  kBlueSlot = 2,
  kFootHeightSlot = 3,  // Needles
  kWaySlot = 1,         // SpeedLines: how far it has come
  kLineLengthSlot = 2,
  kLineSpeedSlot = 3,
  kAngleSlot = 2,         // DriftingSquares
  kArrowLengthSlot = 0,   // Pointer
  kScrollSpeedSlot = 2,   // ScrollingBands
  kArmShadeSlot = 3,      // ScrollingBands
  kWideningSlot = 0,      // SideRing
  kOpeningSlot = 1,       // OpeningCone
  kGapSlot = 1,           // SquareStack
  kIsStillSlot = 2,       // TurningTile
  kMostAlphaSlot = 1,     // WalkingSprite
  kPaletteShadeSlot = 3,  // PaletteSquares
  kPaletteLiftSlot = 4,
  kPaletteSlot = 5,
  kWeatherSlot = 7,      // Motes
  kSparkAlphaSlot = 12,  // this and the next two: ThreeDriftingSparks, ThreeSlowingSparks
  kSparkColorSlot = 15,
};

// ---- What a style, mode or look may be, for the kinds that number theirs ----

// StyledRing, CoarseStyledRing: in each slot of m_segDone.
enum WallStyle : int {
  kWavingWall = 0,
  kFastWall = 1,
  kFlaringWall = 2,  // up and down once
  kSlowWall = 3,
  kTurnsToCamera = 33,  // it waves, and its middle is turned to the camera
};
// In place of the tick in which it begins to fade, its m_viewAngle.
inline constexpr int kNeverFades = -1;

// DelayedRings: in m_viewAngle.
enum TallRingStyle : int { kTallRingsStay = 0, kTallRingsFade = 1 };

// RestartingRing: in m_viewAngle. Any other value is quicker.
inline constexpr int kRestartsSlowly = 22;

// WideningRing: in m_viewAngle, how it comes and goes.
enum WideningStyle : int {
  kLongRings = 0,
  kPaleLongRings = 1,
  kBriefSmallRings = 2,
  kWaterRings = 3,
  kElementRings = 4,
};

// LiftedArc: in m_viewAngle.
enum ArcStyle : int { kArcStays = 0, kArcDisperses = 1, kWideArcDisperses = 2, kArcStaysForEver = 3 };

// SpreadingRings: in the last band's m_viewAngle.
enum SpreadStyle : int { kSpreadsLong = 0, kSpreadsBriefly = 1, kShrinksLong = 3, kSpreadsFaintly = 4 };

// FlashingRing: in m_viewAngle.
enum FlashStyle : int { kBrightFlash = 0, kFaintFlash = 1 };

// Shield: in kStyleSlot.
enum ShieldStyle : int { kGreenShield = 0, kSpinningShield = 1, kOrangeShield = 2 };

// SpeedLines: in kStyleSlot, plus 0 to 2 for a shade.
enum LineColor : int { kWhiteLines = 0, kYellowLines = 10, kGreenLines = 20, kBlueLines = 30 };

// DriftingSquares: in kStyleSlot. The pictures turn; nothing hides those in front.
enum FlightStyle : int {
  kPaleBlueLights = 0,
  kCoins = 1,
  kRedPictures = 2,
  kBlueLights = 3,
  kRedLights = 4,
  kGreenLights = 5,
  kRedPicturesInFront = 6,
  kBluePicturesInFront = 7,
};

// SweepingRectangles: in kStyleSlot.
enum SweepColor : int { kYellowSweep = 0, kWhiteSweep = 1, kBlueSweep = 2 };

// Darkness: in kStyleSlot.
enum DarknessDepth : int { kDeepDarkness = 0, kLightDarkness = 1 };

// Veil: in kVeilStyleSlot.
enum VeilStyle : int { kPoisonVeil = 0, kRedFlashVeil = 1, kBlueVeil = 2, kPlainVeil = 3 };

// Waterfall: in kSecondStyleSlot. Only the plain one falls; the others run up.
enum WaterColor : int { kPlainWater = 0, kBlueWater = 1, kMagentaWater = 10 };

// Spikes: in kStyleSlot.
enum SpikeSize : int { kLargeSpikes = 0, kSmallSpikes = 1 };

// BouncingTube: in m_viewAngle.
enum TubeColor : int { kGoldenTube = 0, kRedTube = 2, kBlueTube = 8 };

// Columns: in kStyleSlot. BreathingRings fade as they do.
enum ColumnStyle : int { kColumnsStay = 0, kColumnsFade = 11, kBlueColumnsStay = 13 };

// FireRings: in m_viewAngle, the glow over their pictures.
enum CrownGlow : int {
  kBlueCrown = 0,
  kRedCrown = 3,
  kGreenCrown = 4,
  kYellowCrown = 5,
  kWhiteCrown = 6,
  kMagentaCrown = 7,
  kCyanCrown = 8,
  kBurningCrown = 10,
};

// The next stand in m_segHeight; a float is not compared with an enum.
// PulsingPanels: in kStyleSlot.
inline constexpr int kStrewnPanels = 0, kRedPanels = 1, kGreenPanels = 2, kYellowPanels = 3, kCrossedPanels = 4;
// SwellingBox: in kBoxStyleSlot.
inline constexpr int kWhiteBox = 0, kPaleGreenBox = 1, kCrossedDarkBox = 2;
// TiltedRays: in kModeSlot. The slow ones go on evenly, the others burst.
inline constexpr int kRedRays = 0, kSlowYellowRays = 2, kSlowWhiteRays = 3, kYellowRays = 4, kWhiteRays = 5,
                     kSlowBlueRays = 6;
// Lances: in kModeSlot.
inline constexpr int kYellowLances = 0, kWhiteLances = 2, kPinkLances = 3, kBlueLances = 4;
// Fence: in kModeSlot.
inline constexpr int kGreenFence = 0, kOuterGreenFence = 1, kBlueFence = 10, kBlueFenceUntilMoved = 20;
// TurningSquare, SpinningSquares: in kModeSlot.
inline constexpr int kTurnsBackwards = 14, kBreathesSlowly = 2, kSpinsFast = 4;

// LayeredSquares, ShrinkingLayers: in kModeSlot.
enum SignStyle : int {
  kBlackSign = 0,
  kPictureSign = 1,
  kLetterSign = 2,
  kWideBlackSign = 3,
  kSmallPictureSign = 4,
  kSmallBlueSign = 5,
  kBlueSign = 6,
  kRedSign = 7,
};

// SquareStack: in kModeSlot its colour, in kStaySlot how long it stays.
enum StormColor : int {
  kBlueStorm = 0,
  kBrownStorm = 1,
  kGreenStorm = 2,
  kLightBlueStorm = 3,
  kRedStorm = 4,
  kBlackStorm = 5,
  kWhiteStorm = 6,
  kPinkStorm = 7,
  kFaintStorm = 8,
  kBrightBlueStorm = 10,
  kBrightRedStorm = 11,
};
enum StormStay : int { kBriefStorm = 0, kLongStorm = 1, kEndlessStorm = 10 };

// In kLookSlot: the colours in which DrawBillboards and DrawShapedBillboards show a picture.
enum BillboardLook : int {
  kLookPlain,
  kLookMirrored,  // plain, but for its sides
  kLookBlack,
  kLookDarkRed,
  kLookSalmon,
  kLookRose,
  kLookLilac,
  kLookGreen,
  kLookPotion,  // in the tint of kTintSlot
  // These add light.
  kLookWhiteLight,
  kLookFaintLight,
  kLookDimLight,
  kLookGreyLight,
  kLookRedLight,
  kLookDeepRedLight,
  kLookYellowLight,
  kLookOchreLight,
  kLookGreenLight,
  kLookDeepGreenLight,
  kLookPaleGreenLight,
  kLookTealLight,
  kLookBlueLight,
  kLookDeepBlueLight,
  kLookPaleBlueLight,
};
// In kTintSlot, as the server counts them.
enum PotionTint : int { kRedPotion = 1, kOrangePotion, kYellowPotion, kWhitePotion, kBluePotion, kGlowingPotion };

// In kShapeSlot.
enum BillboardShape : int { kSquareShape, kTallShape, kWideShape };

// Glow: in kModeSlot.
enum GlowFade : int { kGlowStays, kGlowDawns, kGlowComes, kGlowPasses, kGlowFlashesUp };

// StrikingHead: in kModeSlot.
enum StrikeStyle : int { kSignStrikes = 0, kPotionPours = 1, kWeaponStrikes = 4 };

// The four values of each spark in a band's heights: TwinklingSparks, HaloedSparks.
enum SparkValue : int { kSparkAge, kSparkBrightness, kSparkTexture, kSparkAngle };
// And of ThreeSlowingSparks.
enum SparkCourse : int { kSparkAzimuth = 0, kSparkElevation = 2 };

// Swarm: in kStyleSlot. Mist is drawn like one.
enum SwarmStyle : int { kRisingSwarm, kSmokeSwarm, kFallingSwarm, kHoveringSwarm, kRainingSwarm, kMistSwarm };

// SpiritOrb, Orb: in kStyleSlot. The elements circle the slower the later they stand here.
enum OrbStyle : int {
  kBlueOrb,
  kWhiteOrb,
  kFireOrb,
  kLightningOrb,
  kWaterOrb,
  kStoneOrb,
  kBrightOrb,
  kDazzlingOrb,
};

// Beam: in kModeSlot, a height.
inline constexpr float kFlickeringBeam = 0, kRedBeam = 2, kPinkBeam = 3, kDarkBeam = 4;

// HaloedSparks: in kModeSlot.
enum HaloColor : int { kBlueHalo, kPaleHalo, kRedHalo };

// ThreeDriftingSparks, ThreeSlowingSparks: in kSparkColorSlot. Pink has three shades.
enum SparkColor : int { kBlueSparks = 0, kPinkSparks = 1, kThreeBlueSparks = 4 };

// FallingSprite: in kStyleSlot. A petal swings twice as far.
enum FallingLeaf : int { kCherryPetal, kMapleLeaf };

// WalkingSprite: in kPathSlot.
enum WalkPath : int { kGhostsCircle, kBatsCircle, kBatsFigureOfEight };

// RisingSprite: in kStyleSlot.
enum RisingFigure : int { kAngel, kAngelWings, kFeather, kLateFeather, kSilkAngel, kSilkAngelWings };

// Haunting: in kStyleSlot.
enum GhostStyle : int { kFaintGhosts, kBrightGhosts };

// SpreadingSprites: in kStyleSlot, their halo's colour, which blue ones have all over.
enum SpriteHalo : int { kRedSprites, kBlueSprites, kPlainSprites };

// PaletteSquares: in kPaletteSlot. Only the first never ends.
enum PaletteColor : int {
  kEndlessBluePalette,
  kGreenPalette,
  kBluePalette,
  kYellowPalette,
  kRedPalette,
  kMagentaPalette,
  kCyanPalette,
  kGreyPalette,
};

// AimedDiamonds, StraightDiamonds: in kSecondStyleSlot.
enum GustStyle : int { kPurpleSlashes, kSonicWaves };

// LaunchingHead: in kStyleSlot, what it leaves behind.
enum WakeStyle : int { kRingWake, kSparkWake };

// ArchingTubes: in m_viewAngle.
enum ArchColor : int { kBlueArch = 1, kWhiteArch = 3 };

// Pointer: in kStyleSlot.
enum PointerColor : int { kBluePointer, kRedPointer, kWhitePointer };

// CirclingEmitter: in kStyleSlot, what it leaves behind.
enum TrailStyle : int { kBlueTrail, kPinkTrailBackwards, kPinkTrail };

// ConvergingStreaks: in kLookSlot, a thin one in a wide one.
enum StreakColors : int { kCyanAndRedStreaks, kWhiteAndYellowStreaks, kRedAndPinkStreaks, kPaleAndBlueStreaks };

// RisingRing: in m_viewAngle.
enum RisingRingFade : int {
  kRisesFadingIn = 0,
  kRisesVisible = 1,
  kRisesSteadily = 2,  // nor does it turn or fade out
};

// ---- Marks: values that nothing has by chance ----

// In the first band's m_state. The kind moves then also in frames without a tick.
inline constexpr int kStatusIconState = 'b', kUngatedState = 'c';

// A wall's m_radius, which lifts it off the ground.
inline constexpr float kLiftedWall = 6.001f, kSlightlyLiftedWall = 24.001f;

// In the y of a coarse ring's first point: its x and z are the ring's middle.
inline constexpr float kHasMiddle = 1234.5f;

// A WideningRing's m_speedAccel.
inline constexpr float kWidensSlowly = 99;

}  // namespace fx
