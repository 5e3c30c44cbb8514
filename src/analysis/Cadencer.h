#pragma once

#include <memory>
#include <string>
#include <thread>

#include "analysis/MusicAnalysis.h"
#include "engine/core/Component.h"

namespace skip {

// Listens to a piece of music beside the game, which goes on meanwhile.
//
//   cadencer.NewSong(clip);
//   co_await Until{[&] { return cadencer.SongLoaded(); }};
//   cadencer.Song().Beats() …
class Cadencer : public Component {
 public:
  // Takes the place of one that it still listens to; none: it only forgets that.
  void NewSong(const ClipRef& clip);
  void Forget();
  // The songs to come are followed in one more band, between two bins of a spectrum:
  // Song().GetAnalysis(name). False, with a line in the log: there is one of that name, or it
  // lies outside of all that can be heard.
  bool AddAnalysis(int start, int end, const std::string& name);

  bool SongLoaded() const { return song && (!preCalculate || song->Progress() >= 1); }
  float Progress() const { return song ? song->Progress() : 0; }
  const MusicAnalysis& Song() const { return *song; }
  float TimeSeconds() const;  // of the song, up to where it has been told of

  // The song plays and has come to this second: every EventProvider hears what has happened.
  void Follow(float second);
  // The same for who listens along and tells nobody.
  void ListenTo(float second);

  // --- authored
  bool preCalculate = true;    // all of a song at once; else only what is soon to be played
  bool storeAnalyses = false;  // keeps all that it hears, and listens to no music twice
  bool calculateTempo = true;  // hears the beat, too
  // How many frames ahead it listens, and nearly as many an EventProvider may be told of: 300 at
  // least, and no more where all of the song is known.
  int lead = 300;

  void OnFrame() override;

 private:
  std::vector<Analysis> bands = MusicAnalysis::UsualBands();
  std::shared_ptr<MusicAnalysis> song;
  std::string cache;             // the file for it; empty: none
  int lastDispatchedFrame = -1;  // -1: it has not begun
  std::jthread worker;  // asks it to stop and waits for it, which takes some milliseconds at most
};

}  // namespace skip
