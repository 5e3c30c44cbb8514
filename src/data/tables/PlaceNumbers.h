#pragma once

namespace skip {

// The rows of SceneData that the game knows by a trait. What comes into a place while a song runs
// stands in its scene, under the same number.
namespace PlaceNumbers {
inline constexpr int OfOwnSongs = 2002;      // has no row: they are played at the lake
inline constexpr int Ferry = 2004;           // one crosses when the colours change
inline constexpr int FestiveHarbour = 2005;  // fireworks then; the stones lean more
inline constexpr int PictureSky = 2006;      // the song's picture, or the player's own
inline constexpr int AboveTheClouds = 2007;  // the road sinks
inline constexpr int NarrowWater = 2008, WideSnow = 2009, HighClouds = 2010;  // how far light runs
inline constexpr int OpenIce = 2011, Ink = 2012;  // where the forest is gone
inline constexpr int OpenSea = 2013;
inline constexpr int Snowfall = 2015;
inline constexpr int Lake = 2024;  // where every song can be played
}  // namespace PlaceNumbers

}  // namespace skip
