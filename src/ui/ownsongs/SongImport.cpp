#include "ui/ownsongs/SongImport.h"

#include <algorithm>
#include <filesystem>
#include <map>
#include <set>

#include "analysis/BasicController.h"
#include "analysis/Cadencer.h"
#include "analysis/NoteFileWriter.h"
#include "data/tables/PlayerSongRecord.h"
#include "data/tables/SongTable.h"
#include "engine/audio/Audio.h"
#include "engine/core/Beside.h"
#include "engine/files/Files.h"
#include "engine/host/Device.h"
#include "engine/render/Animator.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "hub/GameFlow.h"
#include "resources/audio/AlbumOrder.h"
#include "resources/audio/AudioClipLoader.h"
#include "resources/audio/CoverPicture.h"
#include "resources/download/BundleCache.h"
#include "services/analytics/AnalyticHelper.h"
#include "shell/TextKeys.h"
#include "shell/doors/Screens.h"
#include "ui/menu/EnterSong.h"
#include "ui/menu/MainUIWnd.h"
#include "ui/ownsongs/SongImportReceiver.h"
#include "ui/text/LanguageManager.h"

namespace skip {

static const Registered<SongImport> registered{"SongImport",
                                               {Field("covered", &SongImport::covered)}};

namespace {

constexpr float kReadingPart = 0.6f;  // of the bar
constexpr float kBarSpeed = 3;        // of the bar in a second, so that it glides
constexpr int kSpeed = 20;            // of the road

}  // namespace

void SongImport::Initialize() {
  cadencer = object().Get<Cadencer>();
  OnClick("leave", [this] {
    SongImportReceiver::Instance().GiveUp();
    SetActive(false);
  });
}

void SongImport::StartDIY(const std::string& path, bool calm) {
  if (IsBusy()) SetActive(false);  // another file is given up for this one
  SetText("songName", std::filesystem::path(path).stem().string());
  cadencer->Forget();  // what was heard of the file before counts for its bar alone
  Need<Slider>("progress").SetValue(0);
  Show();
  covered->SetEnabled(false);
  Run(Import(path, calm));
}

// Whoever leaves, leaves at once; what still reads or listens learns of it.
void SongImport::OnDisabled() {
  if (reading) reading->left = true;
  reading = nullptr;
  made = {};
  cadencer->Forget();
  if (covered) covered->SetEnabled(true);
}

void SongImport::OnFrame() {
  if (!reading) return;
  // It goes as the veil comes. A window that has only opened for the veil is never seen.
  float& seen = covered->object().Get<AlphaGroup>()->alpha;
  seen = std::min(seen, 1 - object().Get<AlphaGroup>()->alpha);
  const float done = kReadingPart * reading->done + (1 - kReadingPart) * cadencer->Progress();
  auto& bar = Need<Slider>("progress");
  bar.SetValue(std::min(done, bar.Value() + kBarSpeed * engine().clock.RealFrameTime()));
}

Sequence SongImport::Import(std::string path, bool calm) {
  co_await Read(path);
  const MusicFile& file = reading->file;
  if (!file.clip) co_return Fail(file.Reason());
  const std::string address = std::string(AudioClipLoader::FileAddress) + path;
  co_await Name(address);
  cadencer->NewSong(file.clip);
  co_await Until{[this] { return cadencer->SongLoaded(); }};

  PlayerSongRecord record;
  record.GetFromPresis(file.clip->name);
  record.noteName = record.songName;
  record.audioPath = address;
  record.title = file.tag.title;
  record.artist = file.tag.artist;
  record.album = file.tag.album;
  if (!record.album.empty() && !file.tag.year.empty()) record.album += ", " + file.tag.year;
  const std::string folder = engine().device->MusicFolder();
  if (record.artist.empty() && record.album.empty() && IsInFolder(path, folder))
    record.artist = AlbumOf(path, folder);
  record.speed = kSpeed;
  // Its best scores are kept under this number.
  if (!DIYSongData::IsSampleOf(record.recording, *file.clip))
    record.recording = DIYSongData::SampleOf(*file.clip);
  record.type = calm ? 1 : 0;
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
  made = SongTable::CreatOneDIYData(record);
  MainUIWnd::ShowNewSong(made);
  End();
}

// Files move, and take their songs along. Whether this one has is found out beside the game, and
// for a moment: a drive that is silent says nothing.
Sequence SongImport::Name(std::string address) {
  constexpr double kPatience = 3;  // seconds
  const ClipRef clip = reading->file.clip;
  std::map<std::string, std::future<bool>> asked;  // by the files of the same name
  PlayerSongRecord::NameFor(address, [&](const PlayerSongRecord& other) {
    asked[other.audioPath] = Beside([music = *clip, recording = other.recording,
                                     file = AudioClipLoader::PathOf(other.audioPath)] {
      std::error_code unknown;
      return DIYSongData::IsTakeOf(recording, music) && !std::filesystem::exists(file, unknown);
    });
    return false;
  });
  const double latest = engine().clock.RealNow() + kPatience;
  co_await Until{[&asked, latest] {
    return engine().clock.RealNow() > latest ||
           std::ranges::all_of(asked, [](const auto& file) { return HasCome(file.second); });
  }};
  std::set<std::string> gone;
  for (auto& [file, answer] : asked)
    if (HasCome(answer) && answer.get()) gone.insert(file);
  clip->name = PlayerSongRecord::NameFor(
      address, [&gone](const PlayerSongRecord& other) { return gone.contains(other.audioPath); });
}

// The veil stays for the next file. Behind the last one the newest song begins, also if that file
// was none, such as the picture of an album.
void SongImport::End() {
  const bool more = SongImportReceiver::Instance().HasMore();
  if (!more && made) return EnterSong(made);
  reading = nullptr;
  if (!more) SetActive(false);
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
  // The name of another one stands there already when this is read.
  const bool others = SongImportReceiver::Instance().HasMore() || made;
  const std::string name = Need("songName").Get<Text>()->GetText();
  // Clear of "No music here yet", and of what is said of the next one.
  constexpr float kToRead = 2.5f, kLower = -470;
  screens().ShowToast((others ? name + ": " : "") + Localization::Name(reason), kToRead, kLower);
  End();
}

}  // namespace skip
