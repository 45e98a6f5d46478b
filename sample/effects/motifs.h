#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "sample/paint/canvas.h"

// The few things that all effects are made of.
namespace art::motif {

inline constexpr Color kRed = 0xFFFF4838, kFire = 0xFFFF8424, kGold = 0xFFFFD648, kGreen = 0xFF62E670,
                       kIce = 0xFFA4E4FF, kBlue = 0xFF5890FF, kViolet = 0xFFB468FF, kPink = 0xFFFF90C4,
                       kEarth = 0xFFB08A58, kGrey = 0xFFCCCCCC, kDark = 0xFF3C2A50;

// Paints one moment, from 0 to 1, of a loop.
using Motif = std::function<Canvas(float moment)>;

// ---- Lights, white where they are brightest ----
Motif Glow(Color color);
Motif Core(Color color);  // a glow that is still seen when it is tiny
Motif Spark(Color color);
Motif Burst(Color color);
Motif Halo(Color color);
Motif Swirl(Color color);
Motif Crescent(Color color);
Motif Ray(Color color);   // upright
Motif Dart(Color color);  // flies to the right
Motif Flame(Color color);
Motif Lightning(Color color);  // upright
Motif Plasma(Color color);
Motif Wisp(Color color);  // from left to right

// ---- For walls and rings: they join left and right, and stand on their lower edge ----
Motif Curtain(Color color);
Motif Veil(Color color, bool hangs = false);
Motif Band(Color color);
Motif Torrent(Color color);
Motif Rock(Color color);
Motif Facet(Color color);  // a side of a spike: lit on the left
Motif Embers(Color color);
Motif Plain(Color color);
Motif Gloom(Color color);  // a quarter of it, clear round its lower left corner

// ---- Things ----
Motif Smoke(Color color);
Motif Bubble(Color color);
Motif Orb(Color color);
Motif Shard(Color color);
Motif Petal(Color color);
Motif Seal(Color color, int tips = 6);
Motif Frame(Color color);
Motif Web(Color color);
Motif Tune(Color color);
Motif Footprint(Color color, bool isLeft);
Motif Ghost(Color color);
Motif Bat(Color color);
Motif Angel(Color robe);
Motif Wings(Color color);
Motif Cards(std::vector<std::string_view> icons);  // one after the other
Motif Thing(std::string_view icon);
Motif Word(std::string text, Color color);
Motif Count(Color color, int last);  // from 1 on, and mirrored: layered squares show their picture from behind
Motif Rune(Color color);             // another at each sixth of the loop
Motif Vortex(Color color);
Motif Cascade(Color color);
Motif Icicle(Color color);  // points down
Motif Snowflake(Color color);
Motif Tree(Color color);
Motif Bead(Color color);  // small, and with a hard edge: it can be drawn without blending

Motif Turned(const Motif& motif, float degrees);
Motif Shrunk(const Motif& motif, float scale);

std::vector<std::string> SplitNames(std::string_view names);  // parted by bars

}  // namespace art::motif
