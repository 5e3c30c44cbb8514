#include "ui/ownsongs/SongImport.h"

#include <filesystem>

#include "analysis/BasicController.h"
#include "analysis/Cadencer.h"
#include "analysis/NoteFileWriter.h"
#include "data/tables/PlayerSongRecord.h"
#include "data/tables/SongTable.h"
#include "engine/audio/Audio.h"
#include "engine/ui/Slider.h"
#include "hub/GameFlow.h"
#include "resources/audio/AudioClipLoader.h"
#include "resources/audio/CoverPicture.h"
#include "resources/download/BundleCache.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/TextKeys.h"
#include "ui/menu/EnterSong.h"

namespace skip {

static const Registered<SongImport> registered{"SongImport"};

namespace {

constexpr float kShortest = 30;       // seconds of music
constexpr float kReadingPart = 0.6f;  // of the bar
constexpr float kBarSpeed = 3;        // of the bar in a second, so that it glides
constexpr int kSpeed = 20;            // of the road

std::string_view Reason(MusicFile::Fault fault) {
  switch (fault) {
    case MusicFile::Fault::Gone:
      return TextKeys::SongGone;
    case MusicFile::Fault::Closed:
      return TextKeys::SongClosed;
    case MusicFile::Fault::TooLong:
      return TextKeys::SongTooLong;
    default:
      return TextKeys::SongUnreadable;
  }
}

}  // namespace

void SongImport::Initialize() {
  cadencer = object().Get<Cadencer>();
  OnClick("leave", [this] { SetActive(false); });
}

void SongImport::StartDIY(const std::string& path, bool calm) {
  SetActive(false);  // another file is given up for this one
  SetText("songName", std::filesystem::path(path).stem().string());
  Need<Slider>("progress").SetValue(0);
  Show();
  Run(Import(path, calm));
}

// Whoever leaves, leaves at once; what still reads or listens learns of it.
void SongImport::OnDisabled() {
  if (reading) reading->left = true;
  reading = nullptr;
  cadencer->Forget();
}

void SongImport::OnFrame() {
  if (!reading) return;
  const float done = kReadingPart * reading->done + (1 - kReadingPart) * cadencer->Progress();
  auto& bar = Need<Slider>("progress");
  bar.SetValue(std::min(done, bar.Value() + kBarSpeed * engine().clock.RealFrameTime()));
}

Sequence SongImport::Import(std::string path, bool calm) {
  co_await Read(path);
  const MusicFile& file = reading->file;
  if (!file.clip) co_return Fail(Reason(file.fault));
  if (file.clip->Length() < kShortest) co_return Fail(TextKeys::SongTooShort);
  cadencer->NewSong(file.clip);
  co_await Until{[this] { return cadencer->SongLoaded(); }};

  PlayerSongRecord record;
  record.songName = record.noteName = file.clip->name;
  record.songId = PlayerSongId(record.songName);
  record.title = file.clip->title;
  record.artist = file.clip->artist.empty() ? file.tag.band : file.clip->artist;
  record.album = file.clip->album;
  if (!record.album.empty() && !file.clip->year.empty()) record.album += ", " + file.clip->year;
  record.audioPath = std::string(AudioClipLoader::FileAddress) + path;
  record.speed = kSpeed;
  record.tempo = cadencer->Song().Tempo();
  // The same song always becomes the same road.
  BasicController maker(cadencer->Song(), Random(static_cast<std::uint64_t>(record.songId)), calm);
  const auto notes = maker.CreatePoint();
  if (notes.empty()) co_return Fail(TextKeys::SongTooQuiet);
  if (!NoteFileWriter::Write(record.noteName, notes)) co_return Fail(TextKeys::DownloadNotSaved);
  record.cover = BundleCache::Instance().KeepOwn(record.songId, reading->cover);
  record.WriteToPresis();
  AudioClipLoader::Instance().SetDIYAudio(file.clip, record.audioPath);
  AnalyticHelper::QVFireEvent(AnalyticsEventId::Custom_song_start, {{"result", true}});
  EnterSong(SongTable::CreatOneDIYData(record));
}

Sequence SongImport::Read(std::string path) {
  reading = std::make_shared<Reading>();
  const auto read = [reading = reading, path] {
    reading->file = MusicFile::Read(path, [&](float done) {
      reading->done = done;
      return !reading->left;
    });
    if (reading->file.clip) reading->cover = CoverPicture(reading->file.tag.picture);
    return reading->file.clip;
  };
  engine().audio->Load(read, [reading = reading](const ClipRef&) { reading->ended = true; });
  co_await Until{[reading = reading.get()] { return reading->ended; }};
  reading->done = 1;
}

void SongImport::Fail(std::string_view reason) {
  AnalyticHelper::QVFireEvent(AnalyticsEventId::Custom_song_start, {{"result", false}});
  GameFlow::ShowToast(reason);
  SetActive(false);
}

}  // namespace skip
