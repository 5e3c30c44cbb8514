/*
 * Draws the analysis of the song being played as a window of 300 frames that moves with the music.
 * Hear hands the clip to the Cadencer, at the start and again with each level; OnFrame lets it
 * listen up to the present and asks for a redraw. Build then lays out one band per row, an extra
 * strip for the beat votes if tempo is calculated, and the marks across everything. Until a song
 * is loaded, neither OnFrame nor Build does anything.
 */
#include "ui/developer/HeardView.h"

#include <algorithm>

#include "analysis/Cadencer.h"
#include "data/state/GameState.h"
#include "data/tables/SongData.h"
#include "engine/core/Engine.h"
#include "engine/core/Messages.h"
#include "engine/core/Registered.h"
#include "engine/ui/Text.h"
#include "resources/audio/AudioClipLoader.h"
#include "resources/audio/AudioManager.h"
#include "shell/MessageNames.h"
#include "shell/debug/Commands.h"
#include "shell/util/Numbers.h"
#include "ui/widgets/UIWidget.h"
#include "ui/windows/UIRoot.h"

namespace skip {

static const Registered<HeardView, Graphic> registered{"HeardView"};
static const RegisteredCommand heard{79, "heard", [] { HeardView::Toggle(true); }};
static const RegisteredCommand onsets{89, "onsets", [] { HeardView::Toggle(false); }};
static const RegisteredCommand pitches{143, "pitches", HeardView::ShowPitches};

namespace {

constexpr int kShown = 300, kBefore = 30;  // frames, and those of them that have been heard
constexpr Color kLoudness{0.36f, 0.88f, 0.9f, 0.45f}, kTide{1, 0.82f, 0.4f, 0.9f};
constexpr Color kOnset{1, 1, 1, 0.9f}, kBeat{1, 1, 1, 0.25f}, kSection{1, 0.42f, 0.42f, 0.9f};
constexpr Color kSmooth{0.36f, 0.88f, 0.9f, 1}, kFlux{1, 0.6f, 0.9f, 0.9f};
constexpr float kLine = 3;     // units
constexpr float kClosest = 6;  // frames between two marks of the beat
constexpr const char* kOwn = "own";

void Fill(UiMesh& mesh, float left, float width, float bottom, float height, const Color& color) {
  mesh.Add({{left, bottom}, {left + width, bottom + height}}, Vec2(0), Vec2(0), color);
}

// Values are scaled to their own maximum, so two lines in one strip compare in shape and not in
// size. The list must not be empty; if nothing in it is above zero, the line lies flat at the
// bottom.
template <class List>
void DrawLine(UiMesh& mesh, const Box& place, const List& values, const Color& color) {
  const auto most = static_cast<float>(std::ranges::max(values));
  const float width = place.Size().x / static_cast<float>(values.size());
  float left = place.min.x;
  for (const auto value : values) {
    const float share = most > 0 ? Clamp01(static_cast<float>(value) / most) : 0;
    Fill(mesh, left, width, place.min.y + share * (place.Size().y - kLine), kLine, color);
    left += width;
  }
}

}  // namespace

void HeardView::Toggle(bool withBeat) {
  Object& top = UIRoot::Instance()->RootLayer(ECanvasLayer::Guide);
  // An open view is closed whichever word is typed: "onsets" while "heard" is showing closes it
  // and opens nothing.
  if (Object* shown = top.Find("Heard")) return shown->Destroy();
  UIWidget::Copy("developer/Heard", &top).GetBelow<Cadencer>()->calculateTempo = withBeat;
}

void HeardView::ShowPitches(const std::vector<int>& ends) {
  if (ends.size() != 2 || ends[0] >= ends[1]) return;
  // The old view has to go first, or Toggle would close it instead of opening a new one.
  if (Object* shown = UIRoot::Instance()->RootLayer(ECanvasLayer::Guide).Find("Heard"))
    shown->Destroy();
  Toggle(true);
  auto* view = UIRoot::Instance()->RootLayer(ECanvasLayer::Guide).GetBelow<HeardView>();
  // The Cadencer is taken from the object, because the member is set only once Hear has found a
  // clip.
  view->hasOwn = view->object().Get<Cadencer>()->AddAnalysis(MusicAnalysis::BinOf(ends[0]),
                                                             MusicAnalysis::BinOf(ends[1]), kOwn);
}

void HeardView::OnStarted() {
  // A song may already be playing when the view opens, and its LevelStart has then gone by.
  Hear();
  engine().messages->Listen(MessageNames::LevelStart, *this, &HeardView::Hear);  // it may stay open
}

void HeardView::Hear() {
  const auto& song = gameState().playSong;
  if (!song) return;
  AudioClipLoader& music = AudioClipLoader::Instance();
  const ClipRef clip = song->SongId < 0 ? music.LoadDIY() : music.Load(song->File);
  if (!clip) return;
  // A loud song before must not flatten the rows of the next.
  loudest = {};
  cadencer = object().Get<Cadencer>();
  cadencer->NewSong(clip);
}

void HeardView::OnFrame() {
  if (!cadencer || !cadencer->SongLoaded()) return;
  cadencer->ListenTo(AudioManager::Instance().GetMusicTime());
  Redraw();
  // First() + kBefore is the frame heard now. The fraction of the tempo is dropped, and below 1
  // the label stays empty.
  const auto tempo = static_cast<int>(cadencer->Song().Beats().NextBeat(First() + kBefore).bpm);
  object().Parent()->Find("tempo")->Get<Text>()->SetText(tempo > 0 ? NumberText(tempo) : "");
}

// Negative during the first 30 frames: at frame 12 the left edge is -18. Whoever indexes with it
// has to skip or clamp those.
int HeardView::First() const {
  const float now = AudioManager::Instance().GetMusicTime() / MusicAnalysis::frameLength;
  return static_cast<int>(now) - kBefore;
}

void HeardView::Build(UiMesh& mesh) {
  if (!cadencer || !cadencer->SongLoaded()) return;
  const MusicAnalysis& song = cadencer->Song();
  const Box all = object().GetRect()->Local();
  const std::vector<const AnalysisData*> rows = Rows();
  // The flag counts as one more row: four bands and the tempo strip get a fifth of the height
  // each.
  const float height = all.Size().y / static_cast<float>(rows.size() + cadencer->calculateTempo);
  for (std::size_t row = 0; row < rows.size(); ++row) {
    // The scale of a row takes in the frames ahead as well and only grows during a song, so bars
    // do not jump up again once a loud passage has left the window.
    for (int at = std::max(First(), 0); at < std::min(First() + kShown, song.TotalFrames()); ++at)
      loudest[row] = std::max(loudest[row], rows[row]->magnitude[at]);
    const float bottom = all.min.y + height * static_cast<float>(row);
    DrawBand(mesh, {{all.min.x, bottom}, {all.max.x, bottom + height - kLine}}, *rows[row],
             loudest[row]);
  }
  if (cadencer->calculateTempo) {
    const Box top{{all.min.x, all.max.y - height}, all.max};
    DrawLine(mesh, top, song.Beats().Correlation(), kLoudness);
    DrawLine(mesh, top, song.Beats().PeriodVotes(), kTide);
    DrawLine(mesh, top, song.Beats().TempoVotes(), kOnset);
  }
  DrawMarks(mesh, all);
}

// Beats, sections, and what is heard now.
void HeardView::DrawMarks(UiMesh& mesh, const Box& all) const {
  const MusicAnalysis& song = cadencer->Song();
  const float frame = all.Size().x / kShown;
  // Frames outside the window are dropped here, so the section changes of the whole song can be
  // passed in unsorted.
  const auto mark = [&](int at, const Color& color) {
    const int place = at - First();
    if (place >= 0 && place < kShown)
      Fill(mesh, all.min.x + frame * static_cast<float>(place), kLine, all.min.y, all.Size().y,
           color);
  };
  for (int at = First(); at < First() + kShown; ++at)
    if (const int part = song.Beats().IsBeat(at, kClosest))
      mark(at, kBeat.WithAlpha(kBeat.a / static_cast<float>(part)));
  for (const SectionChange& change : song.Changes().Changes()) mark(change.index, kSection);
  mark(First() + kBefore, kTide);
}

// The order is that of the strips from below, and Build keeps the loudest value by the same index.
// The row of one's own comes last so that the others keep their places.
std::vector<const AnalysisData*> HeardView::Rows() const {
  const MusicAnalysis& song = cadencer->Song();
  std::vector<const AnalysisData*> rows;
  for (const Band band : {Band::Low, Band::Mid, Band::High, Band::All})
    rows.push_back(&song.Heard(band));
  if (hasOwn) rows.push_back(song.GetAnalysis(kOwn));
  return rows;
}

void HeardView::DrawBand(UiMesh& mesh, const Box& place, const AnalysisData& heard,
                         float most) const {
  const float frame = place.Size().x / kShown;
  // Nothing but silence so far: no bars, and no division by zero below.
  if (most <= 0) return;
  for (int i = 0; i < kShown; ++i) {
    const int at = First() + i;
    if (at < 0 || at >= static_cast<int>(heard.magnitude.size())) continue;
    const float left = place.min.x + frame * static_cast<float>(i);
    // Average, smoothed loudness and flux share the scale of the loudness, and what exceeds it is
    // cut at the top of the strip.
    const auto height = [&](float value) { return place.Size().y * Clamp01(value / most); };
    Fill(mesh, left, frame, place.min.y, height(heard.magnitude[at]), kLoudness);
    Fill(mesh, left, frame, place.min.y + height(heard.magnitudeAvg[at]), kLine, kTide);
    Fill(mesh, left, frame, place.min.y + height(heard.magnitudeSmooth[at]), kLine, kSmooth);
    Fill(mesh, left, frame, place.min.y + height(heard.flux[at]), kLine, kFlux);
    if (const Onset* onset = heard.GetOnset(at)) {
      // Rank 0 gives a stroke of a sixth of the strip, rank 2 half, rank 5 all of it.
      const float rank = static_cast<float>(onset->rank + 1) / 6;
      Fill(mesh, left, kLine, place.min.y, place.Size().y * rank, kOnset);
    }
  }
}

}  // namespace skip
