#pragma once

#include <array>
#include <optional>
#include <string_view>

#include "gameplay/HitEffectType.h"

namespace skip {

// What the pebble does on a stone.
enum class StoneHop {
  None,     // no stone lies there, and nobody hears the note
  On,       // it lands and goes on
  Led,      // the same, and the road may lead it there
  Past,     // it skips on the water beside the stone, which takes a life
  Around,   // it winds once around the road's axis, over stones laid for that
  Hold,     // it sinks in with the head of a long stone …
  Glide,    // … passes the pieces …
  LetGo,    // … and comes up at the tail
  Carried,  // it is taken along …
  Arrive,   // … up to the wall
};

// What a stone is made from; the road has a template for each.
enum class StoneForm {
  DefaultKuai,  // in the look that the player has chosen
  HalfKuai,
  SmallLongKuai,
  LongKuai,
  DefaultKuai7,  // a false one
  Head,
  Body,
  Tail,
  MoveWall
};

// Whose it is, for a companion that drums along with two paws.
enum class StoneSide { One, Both };

// The light around it, as Stone.glsl counts them.
enum class StoneRim { PlainRim = 0, WideRim = 1, GemRim = 2, TrapRim = 3, HoldRim = 4 };

// What flies up under the pebble.
struct StoneBurst {
  constexpr StoneBurst(std::optional<HitEffectType> good, std::optional<HitEffectType> perfect,
                       std::optional<HitEffectType> inCombo = {})
      : good(good), perfect(perfect), inCombo(inCombo) {}

  std::optional<HitEffectType> good, perfect;
  std::optional<HitEffectType> inCombo;  // in place of `perfect`
};

// All that the game, its effects and tools/songs know of a kind of stone.
struct StoneTraits {
  enum Extra : unsigned {  // only some have them
    Gems = 1,              // on it, those that the template of its form holds
    Slides = 2,            // from side to side
    TakesLives = 4,        // itself, or the false stones beside it
    BeginsPart = 8,        // of the song: the colours change
    Shakes = 16,           // the lake answers as to an accent of the music
    ShowsWay = 32,         // to beginners, with an arrow
  };

  int kind;
  float halfWidth;  // that bears a pebble, at scale 1
  StoneHop hop;
  StoneSide side;
  StoneForm form;
  StoneRim rim;
  StoneBurst burst;
  std::string_view word = "";  // with which a song asks for it; such stones keep apart
  unsigned extras = 0;

  constexpr bool Has(Extra extra) const { return (extras & extra) != 0; }
  constexpr bool IsLong() const {
    return hop == StoneHop::Hold || hop == StoneHop::Glide || hop == StoneHop::LetGo;
  }
  // It takes up the middle of the road.
  constexpr bool IsAcross() const { return halfWidth >= 4; }
};

// The kinds of stone a note can become, as charts number them. A new one gets its number and
// its row here; without either the game does not compile.
namespace StoneKind {
enum : int {
  Plain = 0,
  Trap = 1,
  Screw = 2,
  Wide = 3,
  Moving = 4,
  Leaning = 5,
  GemBar = 6,
  Decoys = 7,
  Hazard = 8,
  LongHead = 9,
  LongBody = 10,
  LongTail = 11,
  Ride = 12,
  Wall = 13,
  LateTrap = 14,
  Unused = 15,
  Half = 16,
  Accent = 17,
  Count
};

constexpr std::array<StoneTraits, Count> Rows() {
  using enum StoneHop;
  using enum StoneForm;
  using enum StoneSide;
  using enum StoneRim;
  using enum HitEffectType;
  using enum StoneTraits::Extra;
  constexpr float kAll = 100;  // nobody can miss it
  constexpr StoneBurst none{{}, {}}, drops{SE_ck_putong_blue, SE_ck_putong_yellow},
      turn{SE_ck_putong_blue, SE_ck_putong_yellow, PerfectHitEffect},
      small{SE_putong_by_blue, SE_putong_by_yellow}, strong{SE_ck_zhongy_bule, SE_ck_zhongy_yellow},
      large{SE_ck_lzy_bule, SE_ck_lzy_yellow}, rise{SE_xuli_baofa_blue, SE_xuli_baofa_yellow},
      wall{kind13HitEffect, kind13HitEffect};
  // clang-format off
  return {{
    {Plain,    1.8f, On,      One,  DefaultKuai,   PlainRim, drops,  "",       ShowsWay},
    {Trap,     0,    None,    One,  DefaultKuai,   PlainRim, none},
    {Screw,    kAll, Around,  One,  DefaultKuai,   PlainRim, turn,   "spiral"},
    {Wide,     4,    On,      Both, LongKuai,      WideRim,  large,  "wide",
     BeginsPart | Shakes | ShowsWay},
    {Moving,   1.8f, On,      One,  DefaultKuai,   PlainRim, drops,  "slide",  Slides},
    {Leaning,  1.8f, Led,     One,  DefaultKuai,   PlainRim, turn,   "tilt"},
    {GemBar,   4,    On,      Both, LongKuai,      GemRim,   large,  "gems",   Gems | BeginsPart},
    {Decoys,   1.8f, On,      One,  DefaultKuai,   PlainRim, drops,  "decoys",
     ShowsWay | TakesLives},
    {Hazard,   1.1f, Past,    One,  DefaultKuai7,  TrapRim,  drops,  "hazard", TakesLives},
    {LongHead, 1.8f, Hold,    One,  Head,          HoldRim,  none},
    {LongBody, 1.8f, Glide,   Both, Body,          HoldRim,  none},
    {LongTail, 1.8f, LetGo,   One,  Tail,          HoldRim,  rise},
    {Ride,     1.8f, Carried, Both, DefaultKuai,   HoldRim,  drops,  "ride",   ShowsWay},
    {Wall,     kAll, Arrive,  Both, MoveWall,      HoldRim,  wall},
    {LateTrap, 0,    None,    One,  DefaultKuai,   PlainRim, none},
    {Unused,   1.8f, On,      One,  DefaultKuai,   PlainRim, drops},
    {Half,     1.8f, On,      One,  HalfKuai,      PlainRim, small},
    {Accent,   1.8f, On,      Both, SmallLongKuai, WideRim,  strong, "accent", Shakes},
  }};
  // clang-format on
}
inline constexpr std::array<StoneTraits, Count> kRows = Rows();
static_assert(
    [] {
      for (int kind = 0; kind < Count; ++kind)
        if (kRows[kind].kind != kind) return false;
      return true;
    }(),
    "the rows stand in the order of their numbers");

// A chart may know more kinds than this game: to it they are plain stones.
constexpr const StoneTraits& TraitsOf(int kind) {
  return kRows[kind >= 0 && kind < Count ? kind : Plain];
}
// None where a song's word means no stone.
constexpr const StoneTraits* CalledBy(std::string_view word) {
  for (const StoneTraits& row : kRows)
    if (!word.empty() && row.word == word) return &row;
  return nullptr;
}
}  // namespace StoneKind

// How large the road is, in its own units. Whoever lays one has to know what a hand can reach.
namespace RoadSize {
constexpr double kReach = 5.2;     // of the outermost lanes, from the middle
constexpr double kSecond = 17;     // that the pebble passes in a second
constexpr double kLongEnd = 2.55;  // half the head or tail of a long stone
constexpr int kScrewStones = 9;    // of the shortest screw run
// Where a pebble passes a hazard that lies at x: on its inner side.
constexpr double kBesideHazard = 3;
constexpr double BesideHazard(double x) { return x > 0 ? x - kBesideHazard : x + kBesideHazard; }
}  // namespace RoadSize

}  // namespace skip
