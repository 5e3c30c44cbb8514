/*
 * Checks how the player's music files become songs: the search window over the music folder, the
 * reading of a file, the reasons for refusing it, and the places where the new song turns up. A
 * test puts files into a temporary folder that the test device names as the music folder. Make()
 * follows one file until it is played or refused, Add() turns it into a song without playing it,
 * and Keep() writes the record of a song directly. Outcomes are read from GameFlow::GetDIYSongs(),
 * the toasts and the windows.
 */
#include <sys/stat.h>

#include "analysis/DIYSongData.h"
#include "analysis/TestMusic.h"
#include "data/tables/PlayerSongRecord.h"
#include "engine/PngFile.h"
#include "engine/audio/WavFile.h"
#include "engine/files/Files.h"
#include "engine/host/TestDevice.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextInput.h"
#include "hub/GameFlow.h"
#include "resources/audio/AlbumOrder.h"
#include "resources/audio/AudioClipLoader.h"
#include "resources/download/BundleCache.h"
#include "resources/loaders/ChartLoader.h"
#include "services/adverts/HouseCards.h"
#include "shell/TextKeys.h"
#include "ui/UiFixture.h"
#include "ui/menu/MainUIWnd.h"
#include "ui/menu/UISongList.h"
#include "ui/ownsongs/DIYSearchWnd.h"
#include "ui/ownsongs/DIYSongTipsItem.h"
#include "ui/ownsongs/SongImportReceiver.h"
#include "ui/popups/HintBoxWnd.h"
#include "ui/popups/MessageBoxWnd.h"
#include "ui/text/LanguageManager.h"

namespace skip {
namespace {

using testing::ElementsAre;

class OwnSongsTest : public UiTest {
 protected:
  OwnSongsTest() {
    auto device = std::make_unique<TestDevice>();
    device->musicFolder = music.path;
    engine().device = std::move(device);
  }
  void Record(const std::string& name, const ClipRef& clip) const {
    WavFile::WriteAudioClipToFile(*clip, music / name);
  }
  static ClipRef Silence(int seconds) {
    return Clip::FromSamples("", 1, 8000, std::vector<float>(8000 * seconds));
  }
  // The test's music as another processor decodes it: the samples differ in their last digit.
  static ClipRef DecodedElsewhere() {
    const ClipRef music = TestMusic();
    std::vector<float> samples(music->SampleCount());
    music->Read(0, music->SampleCount(), samples.data());
    Random random(1);
    for (float& sample : samples) sample += static_cast<float>(random.Between(-1, 1)) / 32768;
    return Clip::FromSamples("", 1, music->Rate(), samples);
  }
  static std::vector<std::string> Toasts() {
    std::vector<std::string> all;
    if (HintBoxWnd::Exist())
      for (Object* toast : HintBoxWnd::Instance().WndObject()->Children())
        if (toast->ActiveSelf()) all.push_back(toast->Control("text")->Get<Text>()->GetText());
    return all;
  }
  // What the player reads when a file cannot become a song; empty: it has become one.
  std::string Make(const std::string& name) {
    // The song to play is the sign of success, so one left from an earlier call would end the loop
    // at once.
    gameState().SetPlaySong(nullptr);
    DIYSearchWnd::StartDIY(music / name);
    for (int i = 0; i < 600 && DIYSearchWnd::Instance().Need("masker").IsActive(); ++i) {
      Frames(1);
      if (gameState().playSong) return "";
    }
    Wait(0.5);  // until it has come up
    // An empty answer also comes when there is neither a song nor a toast, so a test that expects
    // a song has to look for it as well.
    return Toasts().empty() ? "" : Toasts().back();
  }
  // Makes a song and does not play it, since the player leaves while another file is read.
  void Add(const std::string& name) {
    SongImportReceiver& receiver = SongImportReceiver::Instance();
    // gone.mp3 does not exist: it keeps a file waiting behind the first, which therefore becomes a
    // song without being played. The loop ends when no file is waiting any more, and taking the
    // veil away then stands for leaving.
    for (const std::string& file : {name, std::string("gone.mp3")})
      receiver.onSongExportFinish(music / file);
    for (int i = 0; i < 600 && receiver.HasMore(); ++i) Frames(1);
    DIYSearchWnd::Instance().Need("masker").SetActive(false);
    Frames(1);
  }

  // As if it had been made before.
  void Keep(const std::string& file, const std::string& album) const {
    PlayerSongRecord record;
    record.GetFromPresis(std::filesystem::path(file).stem());
    // The record points at a file that is not written here, so these songs serve to fill lists and
    // not to be played.
    record.audioPath = std::string(AudioClipLoader::FileAddress) + (music / file);
    record.album = album;
    record.WriteToPresis();
    engine().files->Write("own-songs/" + record.songName + ".txt", "a chart");
  }

  TemporaryFolder music;
};

TEST_F(OwnSongsTest, AFileIsFoundByAnyOfItsWords) {
  for (const char* name :
       {"Night Song.mp3", "a/[Morning] (live).ogg", "a/b/Das Lied Übers Wasser.flac", "notes.txt"})
    music.Write(name, "");
  GameFlow::GetPerMissionScanning();
  // Here an empty text lists everything, unlike the search at home. The words are plain text and
  // no expressions, so .* finds nothing, and one word that fits is enough. Two blanks leave an
  // empty word between them, which is in every name.
  const struct {
    const char* typed;
    std::vector<std::string> found;
  } cases[] = {{"", {"[Morning] (live)", "Das Lied Übers Wasser", "Night Song"}},
               {"  NIGHT ", {"Night Song"}},
               {"night übers", {"Das Lied Übers Wasser", "Night Song"}},
               {"night  übers", {"[Morning] (live)", "Das Lied Übers Wasser", "Night Song"}},
               {"[m", {"[Morning] (live)"}},
               {".*", {}}};
  for (const auto& [typed, found] : cases) {
    DIYSearchWnd::Instance().Need<TextInput>("input").SetText(typed);
    std::vector<std::string> names;
    for (const SongRow& row : DIYSearchWnd::Instance().Need<UISongList>("list").Data())
      if (row.IsCard()) names.push_back(std::filesystem::path(row.file).stem());
    std::ranges::sort(names);
    EXPECT_THAT(names, testing::UnorderedElementsAreArray(found)) << typed;
  }
}

TEST_F(OwnSongsTest, AlbumsStandTogetherAndWhatHasMostOfTheWordsFirst) {
  // This is already the order the list has to show: first the file without an album, then Äther
  // before Björk as if they had no accents, track 2 before track 10, and CD1 before CD2.
  const std::vector<std::string> all{
      "Loose.mp3",
      "Music/Media.localized/Music/Äther/Erste/2 Weg.mp3",
      "Music/Media.localized/Music/Äther/Erste/10 Ende.mp3",
      "Bo\u0308rk/Ferry/CD1/2 Ende.mp3",
      "Bo\u0308rk/Ferry/CD2/1 Weg.mp3",
      "Zoo/1 Ferry Weg.mp3",
  };
  for (const std::string& file : all) music.Write(file, "");
  GameFlow::GetPerMissionScanning();
  const auto found = [this](const char* typed) {
    DIYSearchWnd::Instance().Need<TextInput>("input").SetText(typed);
    std::vector<std::string> files;
    for (const SongRow& row : DIYSearchWnd::Instance().Need<UISongList>("list").Data())
      files.push_back(row.file.substr(music.path.size() + 1));
    return files;
  };
  EXPECT_EQ(found(""), all);
  auto& list = DIYSearchWnd::Instance().Need<UISongList>("list");
  list.MoveTo(240);
  EXPECT_EQ(found("ather bork zoo").size(), 5u);
  EXPECT_EQ(list.CurrentPosition(), 0) << "or the first one would be out of sight";
  EXPECT_THAT(found("ather"), ElementsAre(all[1], all[2]));
  // all[4] holds both words and leads; the other three hold one each and follow in album order.
  EXPECT_THAT(found("weg börk"), ElementsAre(all[4], all[1], all[3], all[5]));
  // The folders become the name, joined by dots, except for Music/Media.localized/Music. A slash
  // at the end of the root changes nothing, and a file directly in it has no album.
  EXPECT_EQ(AlbumOf(music / all[1], music.path), "Äther · Erste");
  EXPECT_EQ(AlbumOf(music / all[3], music.path + '/'), "Bo\u0308rk · Ferry · CD1");
  EXPECT_EQ(AlbumOf(music / all[0], music.path), "");
}

TEST_F(OwnSongsTest, WhoLeavesTheQuietPauseIsToldOnce) {
  UIWidget::Create<DIYSongTipsItem>(nullptr);
  Tap("enter");
  HouseCards::Instance().Leave();
  Wait(1);
  EXPECT_EQ(Toasts().size(), 1u);
}

TEST_F(OwnSongsTest, WhoseFileCannotBecomeASongIsToldWhy) {
  music.Write("broken.mp3", "no music");
  music.Write("apple.m4a", "no music");
  music.Write("page.html", "no music");
  std::filesystem::create_directory(music / "folder");
  // Opening a pipe for reading blocks until somebody opens it for writing, so a reader that just
  // tried would hang here; instead the file has to count as closed.
  mkfifo((music / "closed.mp3").c_str(), 0600);
  // 29 seconds are too short and one second over half an hour is too long, while 31 are long
  // enough, which leaves silence as the reason.
  Record("short.wav", Silence(29));
  Record("silent.wav", Silence(31));
  Record("long.wav", Silence(30 * 60 + 1));
  const std::pair<const char*, std::string_view> cases[] = {
      {"gone.mp3", TextKeys::SongGone},         {"closed.mp3", TextKeys::SongClosed},
      {"broken.mp3", TextKeys::SongUnreadable}, {"apple.m4a", TextKeys::SongUnreadable},
      {"page.html", TextKeys::SongForeign},     {"folder", TextKeys::SongForeign},
      {"short.wav", TextKeys::SongTooShort},    {"long.wav", TextKeys::SongTooLong},
      {"silent.wav", TextKeys::SongTooQuiet}};
  for (const auto& [name, reason] : cases) {
    EXPECT_EQ(Make(name), Localization::Name(reason)) << name;
    // Lets the toast go, or the next Make() might read this one again.
    Wait(3);
  }
  EXPECT_TRUE(GameFlow::GetDIYSongs().empty());
  EXPECT_THAT(errors, ElementsAre());
}

TEST_F(OwnSongsTest, AFileBecomesASongThatStays) {
  // The sign 長 takes three bytes, so the 18 bytes of the start grow to 249, and with .wav to 253,
  // just under the 255 that file systems commonly allow. The signs # and % have a meaning in
  // addresses and have to come through unchanged.
  std::string title = "夜の歌 #1 100% ";
  while (title.size() < 248) title += "長";  // as long as a name can be
  const std::string name = title + ".wav";
  Record(name, TestMusic());
  DIYSearchWnd::StartDIY(music / name);
  Frames(3);
  const auto& page = DIYSearchWnd::Instance().Need<AlphaGroup>("page");
  EXPECT_EQ(page.alpha, 0) << "the list would shine through the veil";
  Tap("leave");
  // Time enough for the song to turn up if leaving had not stopped the work.
  Wait(2);
  EXPECT_EQ(page.alpha, 1);
  EXPECT_TRUE(GameFlow::GetDIYSongs().empty()) << "the player has changed their mind";

  EXPECT_EQ(Make(name), "");
  const auto songs = GameFlow::GetDIYSongs();
  ASSERT_EQ(songs.size(), 1u);
  EXPECT_EQ(songs[0]->Name, title);
  EXPECT_EQ(songs[0]->Author, "100 BPM") << "the file tells nothing";
  EXPECT_EQ(songs[0]->SongId, gameState().playSong->SongId);
  EXPECT_EQ(songs[0]->File, gameState().playSong->File);
  EXPECT_THAT(errors, ElementsAre());
}

TEST_F(OwnSongsTest, WhoWantsFewerStonesGetsThem) {
  Record("rain.wav", TestMusic());
  GameFlow::GetPerMissionScanning();
  Wait(1);
  // Each call adds the file again, so the chart is made anew with the setting of the moment.
  // Stones are counted by line ends, two of which belong to none.
  const auto stones = [this] {
    Add("rain.wav");
    ChartLoader::Instance().PreLoadDIY("rain");
    return std::ranges::count(ChartLoader::Instance().LoadDIY("rain").value_or(""), '\n') - 2;
  };
  EXPECT_EQ(stones(), 62);
  // The lambda returns by value, so ScoreNum() has to give something that writes through to the
  // stored score; with a plain number best() = 500 would not even compile.
  const auto best = [] { return GameFlow::GetDIYSongs().at(0)->ScoreNum(); };
  best() = 500;
  Tap("calm");
  EXPECT_LT(stones(), 43);
  EXPECT_EQ(best(), 0) << "nobody can reach on this road what the other one gave";
  Tap("calm");
  // Called for its effect: the song is made once more on the first road, and the score of that
  // road has to come back.
  stones();
  EXPECT_EQ(best(), 500);
}

TEST_F(OwnSongsTest, TwoFilesOfOneNameAreTwoSongs) {
  for (const char* album : {"a", "b"}) std::filesystem::create_directory(music / album);
  Record("a/01\tIntro.wav", TestMusic());
  Record("b/01\tIntro.wav", TestMusic());
  GameFlow::GetPerMissionScanning();
  EXPECT_EQ(DIYSearchWnd::Instance().Need<UISongList>("list").Data().size(), 2u);
  Wait(1);
  const auto songs = [this](const char* added) {
    Add(added);
    std::map<std::string, std::string> files;
    for (const SongRef& song : GameFlow::GetDIYSongs())
      files[song->Note] = song->File.substr(song->File.find(music.path) + music.path.size());
    return files;
  };
  using Files = std::map<std::string, std::string>;
  songs("a/01\tIntro.wav");
  EXPECT_EQ(GameFlow::GetDIYSongs().at(0)->Author, "a") << "the file itself tells nothing";
  // The tab in the file name becomes a blank, and the second song of the name gets a number.
  const Files both{{"01 Intro", "/a/01\tIntro.wav"}, {"01 Intro (2)", "/b/01\tIntro.wav"}};
  EXPECT_EQ(songs("b/01\tIntro.wav"), both);
  EXPECT_EQ(songs("a/01\tIntro.wav"), both) << "added again it is itself";
  // Both files hold the same music, so the sound alone cannot tell which song has moved: it is the
  // one whose file is gone.
  std::filesystem::rename(music / "a", music / "c");
  EXPECT_EQ(songs("c/01\tIntro.wav").at("01 Intro"), "/c/01\tIntro.wav") << "its file has moved";
  PlayerSongRecord older;
  older.GetFromPresis("01 Intro");
  // The stored number no longer agrees with the file, and yet the moved file must be known again
  // and not become a third song.
  older.recording -= 1 << 24;  // as a version that heard otherwise had counted
  older.WriteToPresis();
  std::filesystem::rename(music / "c", music / "d");
  EXPECT_EQ(songs("d/01\tIntro.wav").at("01 Intro"), "/d/01\tIntro.wav");
  EXPECT_EQ(GameFlow::GetDIYSongs().size(), 2u);
}

TEST_F(OwnSongsTest, ASongThatOnceWentOnToAHiddenTrackMovesWithItsFile) {
  const ClipRef part = TestMusic(8000);
  // 200 seconds with music at 0, 45 and 155 and silence between. The part must not be longer than
  // 45 seconds, since the last copy starts at 155 and would run past the end.
  std::vector<float> samples(8000 * 200);
  for (const int second : {0, 45, 155}) part->Read(0, part->SampleCount(), &samples[8000 * second]);
  const ClipRef all = Clip::FromSamples("", 1, 8000, samples);
  for (const char* folder : {"a", "b"}) std::filesystem::create_directory(music / folder);
  Record("a/last.wav", all);
  GameFlow::GetPerMissionScanning();
  Wait(1);
  Add("a/last.wav");
  PlayerSongRecord older;
  older.GetFromPresis("last");
  // A new record differs from the number for the whole clip. The test stores that number instead
  // and moves the file, which must still be known again, or a second song would appear.
  EXPECT_NE(older.recording, DIYSongData::SampleOf(*all));
  older.recording = DIYSongData::SampleOf(*all);
  older.WriteToPresis();
  std::filesystem::rename(music / "a/last.wav", music / "b/last.wav");
  Add("b/last.wav");
  ASSERT_EQ(GameFlow::GetDIYSongs().size(), 1u);
  EXPECT_TRUE(GameFlow::GetDIYSongs().at(0)->File.ends_with("b/last.wav"));
}

TEST_F(OwnSongsTest, ARemovedSongLeavesItsNameAndNoResults) {
  std::filesystem::create_directory(music / "other");
  Record("walk.wav", TestMusic());
  Record("other/walk.wav", TestMusic(44100, 1, 0.5f));
  GameFlow::GetPerMissionScanning();
  Wait(1);
  Add("walk.wav");
  GameFlow::GetDIYSongs().at(0)->StarNum() = 3;
  GameFlow::GetDIYSongs().at(0)->CrownNum() = 3;
  GameFlow::GetDIYSongs().at(0)->ScoreNum() = 500;
  // Makes the song on the calm road as well and deletes it there, then goes back: the results of
  // the first road have to be gone, too.
  Tap("calm");
  Add("walk.wav");
  ChartLoader::Instance().DeleteDIYNote("walk");
  Tap("calm");
  // First the same file, then other music of the same name: either must find the name free, or it
  // would be called "walk (2)".
  for (const char* file : {"walk.wav", "other/walk.wav"}) {
    Add(file);
    const SongRef song = GameFlow::GetDIYSongs().at(0);
    EXPECT_EQ(song->Name, "walk") << "and not its second";
    EXPECT_EQ(song->StarNum() + song->CrownNum() + song->ScoreNum(), 0) << "nobody has played it";
    ChartLoader::Instance().DeleteDIYNote("walk");
  }
}

TEST_F(OwnSongsTest, AFileThatWasRecordedAnewGetsANewRoadAndABestScoreOfItsOwn) {
  Record("take.wav", TestMusic());
  GameFlow::GetPerMissionScanning();
  Wait(1);
  Add("take.wav");
  SongRef song = GameFlow::GetDIYSongs().at(0);
  song->ScoreNum() = 500;
  SongImportReceiver& receiver = SongImportReceiver::Instance();
  const auto load = [&] {
    // Dropping the clip held so far makes the wait below end with the file as it is now, and not
    // with the old sound.
    AudioClipLoader::Instance().SetDIYAudio(nullptr, "");
    AudioClipLoader::Instance().PreLoadDIY(song->File, [](bool) {});
    for (int i = 0; i < 200 && !AudioClipLoader::Instance().LoadDIY(); ++i) Frames(1);
  };
  load();
  EXPECT_FALSE(receiver.TakeRecordedAnew(*song));
  Record("take.wav", DecodedElsewhere());
  load();
  EXPECT_FALSE(receiver.TakeRecordedAnew(*song));
  Add("take.wav");
  EXPECT_EQ(GameFlow::GetDIYSongs().at(0)->ScoreNum(), 500);

  Record("take.wav", TestMusic(44100, 1, 0.5f));
  load();
  ASSERT_TRUE(receiver.TakeRecordedAnew(*song));
  // Neither file that Add() hands over here exists, so the song that is made is the one
  // TakeRecordedAnew() has taken in. The list is asked again afterwards, as song still stands for
  // the old one.
  Add("gone.mp3");
  song = GameFlow::GetDIYSongs().at(0);
  EXPECT_FALSE(receiver.TakeRecordedAnew(*song)) << "once is enough";
  EXPECT_EQ(song->ScoreNum(), 0) << "that of a road that is no more";

  PlayerSongRecord older;  // of a version that heard less
  older.GetFromPresis("take");
  older.recording = 0;
  older.WriteToPresis();
  EXPECT_TRUE(receiver.TakeRecordedAnew(*song)) << "it gets a better road, too";
}

TEST_F(OwnSongsTest, ASongWearsThePictureInItsFile) {
  const std::string picture = PngFile(1, 1, {'r', 'e', 'd'});
  using namespace std::string_literals;
  Record("bare.wav", TestMusic());
  const auto bare = *Files::ReadPath(music / "bare.wav");
  // An ID3 picture frame: a byte for the encoding, the type ended by a zero, 3 for a front cover,
  // an empty description, then the picture. The s suffix keeps the zero bytes, at the first of
  // which a plain literal would end.
  const std::string body = "\0image/png\0\3\0"s + picture;
  // One byte of the four for the size is filled, so the body has to stay under 256 bytes.
  const std::string frame = "APIC\0\0\0"s + static_cast<char>(body.size()) + "\0\0"s + body;
  // The size of the tag has seven bits to a byte, so a frame of 130 bytes is written as 1 and 2.
  // Sound in WAV form follows under the name of an mp3, so the ending must not decide how it is
  // read.
  music.Write("pictured.mp3", "ID3\3\0\0\0\0"s + static_cast<char>(frame.size() >> 7) +
                                  static_cast<char>(frame.size() & 127) + frame +
                                  std::string(bare.begin(), bare.end()));
  ASSERT_EQ(Make("pictured.mp3"), "");
  const std::string cover = GameFlow::GetDIYSongs().at(0)->Cover;
  EXPECT_TRUE(engine().files->Exists(cover));
  std::string shown;
  // shown is read right after the call, so the cover has to be handed over before LoadCover()
  // returns.
  BundleCache::Instance().LoadCover(cover, [&](const SpriteRef& sprite) { shown = sprite->name; });
  EXPECT_EQ(shown, cover);

  EXPECT_TRUE(engine().files->Exists(HeardFileOf("pictured")));
  ChartLoader::Instance().DeleteDIYNote("pictured");
  EXPECT_FALSE(engine().files->Exists(cover));
  EXPECT_FALSE(engine().files->Exists(HeardFileOf("pictured")));
}

TEST_F(OwnSongsTest, FilesThatAreDroppedOnTheWindowBecomeSongsAtHome) {
  for (const char* name : {"one.wav", "broken.wav", "two.wav"}) Record(name, TestMusic());
  music.Write("broken.wav", "no music");
  SongImportReceiver::Instance();
  const auto drop = [&](const char* name) {
    engine().input->Push({InputEvent::Kind::File, 0, {}, music / name});
  };
  drop("notes.txt");
  Wait(0.5);
  EXPECT_THAT(Toasts(), ElementsAre());
  // broken.wav comes last, so that the song to be played is not simply the last file but the last
  // one that became a song. Before home is open the three files wait, and one toast speaks for
  // all.
  for (const char* name : {"one.wav", "two.wav", "broken.wav"}) drop(name);
  Wait(0.5);
  EXPECT_THAT(Toasts(), ElementsAre(Localization::Name(TextKeys::SongWaits)));
  EXPECT_FALSE(DIYSearchWnd::Exist());

  MainUIWnd::Instance().Open();
  for (int i = 0; i < 900 && !gameState().playSong; ++i) Frames(1);
  ASSERT_TRUE(gameState().playSong);
  EXPECT_EQ(gameState().playSong->Name, "two") << "the last song is played";
  EXPECT_EQ(GameFlow::GetDIYSongs().size(), 2u);
  GameFlow::Close<DIYSearchWnd>();
  Wait(1);
  EXPECT_THAT(errors, ElementsAre());
}

TEST_F(OwnSongsTest, ASongJoinsTheFavouritesWhileAnotherTabIsShown) {
  Record("one.wav", TestMusic());
  MainUIWnd::Instance().Open();
  Wait(1);
  // Showing the tab once lets its list be drawn before the song exists; coming back has to bring
  // it up to date.
  Tap("tabFavourites");
  Tap("tabHome");
  Add("one.wav");
  GameFlow::Close<DIYSearchWnd>();
  Wait(1);
  Tap("tabFavourites");
  Wait(1);
  EXPECT_EQ(Unreachable("remove"), "");
}

TEST_F(OwnSongsTest, ANewSongIsInSightAndTheListMovesOnlyForThat) {
  for (int i = 0; i < 9; ++i) Keep("old " + std::to_string(i) + ".mp3", "");
  // The own songs go by name, so b.wav stands before the nine old ones, and a.wav before the b.wav
  // of the first round. With 16 hearts the new song is in row 17, so the list has to move and
  // enter leaves the view.
  const struct {
    int hearts;
    const char* file;  // the first of the own ones
  } cases[] = {{0, "b.wav"}, {16, "a.wav"}};
  for (const auto& [hearts, file] : cases) {
    const SongList all = SongTable::Instance().GetAllItem();
    for (int i = 0; i < hearts; ++i) all.at(i)->Fevorite() = 1;
    Record(file, TestMusic());
    MainUIWnd::Instance().Open();
    Wait(1);
    Tap("tabFavourites");
    Wait(1);
    Add(file);
    GameFlow::Close<DIYSearchWnd>();
    Wait(1);
    EXPECT_EQ(Unreachable(std::to_string(hearts + 1) + "/remove"), "");
    EXPECT_EQ(Unreachable("enter") == "", hearts == 0) << "the way to more songs stays";
    MainUIWnd::Instance().Close();
    Wait(1);
  }
}

TEST_F(OwnSongsTest, HeartsLeadTheFavouritesAndOwnSongsFollowAlbumByAlbum) {
  // The order of the cases is the expected one: Ash before Elm although its track is 2, and 1 Arch
  // before 3 Bell, where comparing the whole album text would put "Elm, 1984" before "Elm, 1999".
  const struct {
    const char *file, *album;
  } cases[] = {{"Bo/Ferry/2 Way.mp3", "Ferry"},
               {"Bo/Ferry/10 End.mp3", "Ferry"},
               {"Bought/2 Dawn.mp3", "Ash"},
               {"Bought/1 Arch.mp3", "Elm, 1999"},
               {"Bought/3 Bell.mp3", "Elm, 1984"}};
  std::vector<std::string> expected{SongTable::Instance().GetItem(1003)->Name};
  for (const auto& [file, album] : cases) {
    Keep(file, album);
    expected.push_back(std::filesystem::path(file).stem());
  }
  SongTable::Instance().GetItem(1003)->Fevorite() = 1;
  MainUIWnd::Instance().Open();
  Wait(1);
  Tap("tabFavourites");
  std::vector<std::string> names;
  for (const SongRow& row :
       MainUIWnd::Instance().Need("favoriteRoot").GetBelow<UISongList>()->Data())
    if (row.song) names.push_back(row.song->Name);
  EXPECT_EQ(names, expected);
}

TEST_F(OwnSongsTest, TheSearchAtHomeFindsASongUntilItIsRemoved) {
  Record("one.wav", TestMusic());
  MainUIWnd::Instance().Open();
  Add("one.wav");
  GameFlow::Close<DIYSearchWnd>();
  Wait(1);
  Tap("search");
  Wait(1);
  EXPECT_NE(Unreachable("remove"), "");
  Tap("input");
  engine().input->Push({InputEvent::Kind::Text, 0, {}, "one"});
  Wait(0.5);
  Tap("remove");
  Wait(0.5);
  // The assignment yields the field itself, so fetched shows what the removal writes into it
  // later.
  const int& fetched = gameState().fetchedAuditionId = GameFlow::GetDIYSongs().at(0)->SongId;
  Tap("ok");
  Wait(1);
  EXPECT_EQ(fetched, -1) << "it would begin to play";
  EXPECT_EQ(Unreachable("input"), "");
  EXPECT_NE(Unreachable("remove"), "");
}

TEST_F(OwnSongsTest, AFileThatIsDroppedWhileSomethingIsAskedWaitsForTheAnswer) {
  Record("one.wav", TestMusic());
  SongImportReceiver::Instance();
  MainUIWnd::Instance().Open();
  MessageBoxWnd::Show({.content = "Well?"});
  Wait(1);
  engine().input->Push({InputEvent::Kind::File, 0, {}, music / "one.wav"});
  Wait(3);
  // Three seconds with the question open must not let the file in; the answer does.
  EXPECT_FALSE(gameState().playSong);
  Tap("cancel");
  Wait(3);
  EXPECT_TRUE(gameState().playSong);
}

TEST_F(OwnSongsTest, AFileCanBeChosenInTheDesktopsDialog) {
  Record("elsewhere.wav", TestMusic());
  // This is the path that the dialog of the test device answers with.
  static_cast<TestDevice&>(*engine().device).pickedMusic = music / "elsewhere.wav";
  SongImportReceiver::Instance();
  MainUIWnd::Instance().Open();
  GameFlow::GetPerMissionScanning();
  Wait(1);
  Tap("choose");
  for (int i = 0; i < 600 && !gameState().playSong; ++i) Frames(1);
  EXPECT_EQ(gameState().playSong->Name, "elsewhere");
}

}  // namespace
}  // namespace skip
