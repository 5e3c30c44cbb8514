/*
 * Drives the download code against a test server that can be told to misbehave. The fixture writes
 * a small package and publishes an offer; Start restarts the game and runs the update, RunUntil
 * turns frames until something has happened, and LoadChart fetches and reads one chart. A test
 * changes the offer or the server's behaviour, starts or loads, and then compares both the content
 * and the requests that the server noted. TakeAsked empties those notes, so it is called just
 * before the step whose requests count.
 */
#include <gmock/gmock.h>
#include <sys/resource.h>

#include <csignal>

#include "ResourceServer.h"
#include "engine/EngineFixture.h"
#include "engine/net/Http.h"
#include "resources/download/BundleCache.h"
#include "resources/download/ResManager.h"
#include "resources/download/UpdateHelper.h"
#include "resources/download/VersionFileNames.h"
#include "resources/loaders/ChartLoader.h"
#include "resources/loaders/TableTextLoader.h"
#include "shell/RoomsAbove.h"
#include "shell/TextKeys.h"

namespace skip {
namespace {

using Way = ResourceServer::Way;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

// A game that has begun over a package with two files, and a server that knows
// a third one.
class DownloadTest : public EngineTest {
 protected:
  // The package and the offer agree on Songs.txt and Old.txt, so a plain start has no file to
  // fetch. Tune.txt is in the offer alone and has to come from the server. Its 500 lines make 1390
  // digits and 500 * 8 other characters, 5390 bytes in all, long enough to be cut in the middle.
  DownloadTest() {
    std::string text;
    for (int i = 0; i < 500; ++i) text += std::to_string(i) + ". stone\n";
    tune = text;
    // One line of a group's list: name, hash and length, parted by bars. The length allows a quick
    // check, the hash a full one.
    const auto line = [](const std::string& name, const std::string& content) {
      return name + "|" + FileHash(content) + "|" + std::to_string(content.size()) + "\n";
    };
    package.Write("resources/version_1.txt", "ver:1\nbase|-|1\nsongs|-|1\n");
    package.Write("resources/base.txt", "ver:1 files:1\n" + line("tables/Songs.txt", kTable));
    package.Write("resources/songs.txt", "ver:1 files:1\n" + line("charts/Old.txt", "old"));
    package.Write("tables/Songs.txt", kTable);
    package.Write("charts/Old.txt", "old");
    server.Publish(offer = {{"base/tables/Songs.txt", kTable},
                            {"songs/charts/Old.txt", "old"},
                            {"songs/charts/Tune.txt", tune}});
  }

  // The time in seconds that a player waits for the start.
  double Start(const std::string& address) {
    Restart();
    // Set by the callback of the update, which may come in any later frame; RunUntil turns the
    // frames until then.
    bool finished = false;
    ResourceUpdate update{.remoteUrl = address, .groups = {"base", "songs"}};
    UpdateHelper::Instance().BeginUpdate(update, [&] { finished = true; });
    const double begun = engine().clock.RealNow();
    RunUntil([&] { return finished; });
    return engine().clock.RealNow() - begun;
  }
  double Start() { return Start(server.Address()); }

  template <class Condition>
  void RunUntil(Condition done, double seconds = 60) {
    // The limit counts on the game's clock. While a useful answer is awaited the frames have
    // length 0 and the limit doesn't come closer; when all open requests are silent, each frame is
    // worth 0.05 seconds, so 60 seconds pass in 1200 short frames.
    const double end = engine().clock.RealNow() + seconds;
    while (!done() && engine().clock.RealNow() < end) {
      // The game's time stands while an answer is on its way: a busy machine is no slow server.
      const bool silence = engine().http->UnderWay() <= server.SilentLines();
      engine().http->Wait(silence ? 0.005f : 1);
      Frames(1, silence ? 0.05 : 0);
    }
  }
  void RunUntilIdle() {
    bool idle = false;
    // The manager itself says when no task is left. The flag is set from its callback.
    ResManager::Instance().WaitForTaskFinish([&] { idle = true; });
    RunUntil([&] { return idle; });
  }
  // Returns the chart's text, or "none" if it didn't come. Preload answers with an index into the
  // names; with one name, 0 means success. The charts are unloaded at the end, so that the next
  // call reads the file again and not a copy in memory.
  std::string LoadChart(const std::string& name) {
    ChartLoader& charts = ChartLoader::Instance();
    std::vector<int> answers;
    charts.Preload({name}, [&](int index) { answers.push_back(index); });
    RunUntil([&] { return !answers.empty(); });
    EXPECT_EQ(answers.size(), 1u);
    const std::string text = answers == std::vector{0} ? charts.Load(name).value() : "none";
    charts.UnloadAll();
    return text;
  }
  // What an unfinished download has left on the disk for the next attempt to go on from.
  std::string Leftover() const {
    return engine().files->ReadText("downloads/songs/charts/Tune.txt.part").value_or("none");
  }

  static constexpr const char* kTable = "songs\nId\tName\n1\tOld\n";
  std::string tune;
  std::map<std::string, std::string> offer;
  ResourceServer server;
};

TEST_F(DownloadTest, WhateverTheServerDoesAFileIsWholeOrNotThere) {
  const std::string begun = tune.substr(0, 1000);
  // Each row names what lies on the disk, how the server behaves, whether the file comes and what
  // is asked for: "all" is the whole file, "rest" a request from an offset on, "news" the version
  // file. A useless part leads from "rest" to "all". Content that doesn't fit its hash leads to
  // "news", since the list may be out of date. Pure silence ends after three attempts.
  const struct {
    const char* what;
    std::string leftover;  // of an earlier start
    Way way;
    bool comes;
    std::vector<std::string> asked;
  } cases[] = {
      {"a new file", "", Way::Good, true, {"all"}},
      {"the rest", begun, Way::Good, true, {"rest"}},
      {"no parts", begun, Way::KnowsNoRanges, true, {"rest"}},
      {"no such part", begun, Way::HasNoSuchRange, true, {"rest", "all"}},
      {"the wrong part", begun, Way::WrongRange, true, {"rest", "all"}},
      {"a leftover that is too long", tune + "more", Way::HasNoSuchRange, true, {"rest", "all"}},
      {"silence in the middle", "", Way::FallsSilent, true, {"all", "rest"}},
      {"cut off", "", Way::CutInTheMiddle, true, {"all", "rest"}},
      {"silent", begun, Way::Silent, false, {"rest", "rest", "rest"}},
      {"an error page", "", Way::ErrorPage, false, {"all", "news"}},
      {"something else", "", Way::OtherFile, false, {"all", "news"}},
      {"an error page for a part", begun, Way::ErrorPage, false, {"rest", "news"}},
      {"no such file", begun, Way::NotFound, false, {"rest"}},
  };
  for (const auto& [what, leftover, way, comes, asked] : cases) {
    SCOPED_TRACE(what);
    Start();
    // Each row starts without downloads; the leftover, if there is one, is written after the
    // start, so the start can't touch it.
    engine().files->Remove("downloads");
    if (!leftover.empty()) engine().files->Write("downloads/songs/charts/Tune.txt.part", leftover);
    // Drops what the start has asked for, so that the list below holds the requests of LoadChart
    // alone.
    server.TakeAsked();
    server.Serve("Tune", way);
    EXPECT_EQ(LoadChart("Tune"), comes ? tune : "none");
    std::vector<std::string> parts;
    for (const std::string& request : server.TakeAsked())
      parts.push_back(request == "version_1.txt"               ? "news"
                      : request.find(" from ") == request.npos ? "all"
                                                               : "rest");
    EXPECT_EQ(parts, asked);

    // Nothing is lost: once the server is well again, the file comes.
    server.Serve("Tune", Way::Good);
    EXPECT_EQ(LoadChart("Tune"), tune);
    // The unfinished file must be gone once the whole one is in its place.
    EXPECT_EQ(Leftover(), "none");
  }
}

TEST_F(DownloadTest, AFullDiskCostsNothingButTheNewFile) {
  const RoomsAbove rooms;
  offer["songs/charts/Short.txt"] = tune.substr(0, 3000);  // the disk hears of it at its end
  server.Publish(offer);
  Start();
  // A write beyond the size limit raises this signal, which would end the process. Ignored, it
  // lets the write fail with an error, as on a full disk.
  std::signal(SIGXFSZ, SIG_IGN);
  rlimit before{};
  ::getrlimit(RLIMIT_FSIZE, &before);
  // Lowers the soft limit and leaves the hard one, so that the old value can be set again below.
  rlimit small = before;
  small.rlim_cur = 2000;
  ::setrlimit(RLIMIT_FSIZE, &small);
  // 3000 bytes don't fit under the limit of 2000, and neither do the 5390 of Tune.
  EXPECT_EQ(LoadChart("Short"), "none");
  EXPECT_THAT(RoomsAbove::toasts, ElementsAre(TextKeys::DownloadNotSaved));
  EXPECT_EQ(LoadChart("Tune"), "none");
  // A file of the package needs no writing and can still be read.
  EXPECT_EQ(LoadChart("Old"), "old");
  EXPECT_THAT(RoomsAbove::toasts, ElementsAre(TextKeys::DownloadNotSaved)) << "said once";
  ::setrlimit(RLIMIT_FSIZE, &before);
  EXPECT_EQ(LoadChart("Tune"), tune);
}

TEST_F(DownloadTest, TheStartFindsWhatIsNewAndKeepsWhatTheServerHasDropped) {
  const std::string table = std::string(kTable) + "2\tTune\n";
  offer["base/tables/Songs.txt"] = table;
  offer["songs/charts/Old.txt"] = "changed";
  offer["songs/music/Tune.zip"] = "music";
  server.Publish(offer);
  // The start renews by itself the files that the package has in an older state. New ones, such as
  // Tune, wait until somebody wants them.
  Start();
  RunUntilIdle();
  const auto text = [](const std::string& group, const std::string& name) {
    const auto content = ResManager::Instance().Load(group, name);
    return content ? std::string(content->begin(), content->end()) : "none";
  };
  EXPECT_EQ(text("base", "tables/Songs.txt"), table);
  EXPECT_EQ(LoadChart("Old"), "changed");
  // Load looks at what is on the device and fetches nothing, unlike LoadChart, which asks the
  // server.
  EXPECT_EQ(text("songs", "charts/Tune.txt"), "none") << "nobody has played it";
  EXPECT_EQ(LoadChart("Tune"), tune);
  ResManager::Instance().DownloadFile("songs", "music/Tune.zip", [] {});
  RunUntilIdle();
  EXPECT_EQ(text("songs", "music/Tune.zip"), "music");

  // It asks one short question when nothing has changed, and needs no server for what it has.
  server.TakeAsked();
  Start();
  RunUntilIdle();
  // The version is the same as before, so neither the lists nor any file is asked for.
  EXPECT_THAT(server.TakeAsked(), ElementsAre("version_1.txt"));
  offer.erase("songs/charts/Tune.txt");
  server.Publish(offer);
  // This start takes over the list without Tune; the one after it has no server at all. The
  // downloaded file has to outlive both.
  Start();
  RunUntilIdle();
  Start("");
  EXPECT_EQ(text("base", "tables/Songs.txt"), table);
  EXPECT_EQ(LoadChart("Tune"), tune) << "although the server does not name it any more";

  // What the player has deleted comes again.
  engine().files->Remove("downloads/base/tables");
  Start();
  RunUntilIdle();
  EXPECT_EQ(text("base", "tables/Songs.txt"), table);

  // So does what a disk has damaged: at once where the length tells, else after it was read.
  engine().files->Write("downloads/base/tables/Songs.txt", table.substr(0, 9));
  // "c?anged" has the 7 bytes of "changed", so its length tells nothing. The hash gives it away
  // when the file is read; until it has been fetched again, the package's copy serves.
  engine().files->Write("downloads/songs/charts/Old.txt", "c?anged");
  Start();
  RunUntilIdle();
  EXPECT_EQ(text("base", "tables/Songs.txt"), table);
  EXPECT_EQ(LoadChart("Old"), "old") << "the package's";
  ResManager::Instance().DownloadFile("songs", "music/Tune.zip", [] {});  // and the list is saved
  RunUntilIdle();
  Start();
  RunUntilIdle();
  EXPECT_EQ(LoadChart("Old"), "changed");

  // A newer game brings newer files along than the server had, and recordings, which no list names.
  package.Write("resources/songs.txt", "ver:9 files:1\ncharts/Old.txt|-|3\n");
  package.Write("music/Tune.flac", "newer");
  // There is no server, so the package alone decides: its newer list makes the downloaded Old.txt
  // obsolete, and its recording of Tune takes the place of the downloaded archive.
  Start("");
  EXPECT_EQ(LoadChart("Old"), "old");
  EXPECT_EQ(LoadChart("Tune"), tune) << "which is still the server's alone";
  EXPECT_FALSE(engine().files->Exists("downloads/songs/music/Tune.zip"));
}

TEST_F(DownloadTest, AListThatIsStillBeingUploadedIsAskedForAgain) {
  const auto list = [](int version, const std::string& content) {
    return "ver:" + std::to_string(version) + " files:1\ncharts/Old.txt|" + FileHash(content) +
           "|" + std::to_string(content.size()) + "\n";
  };
  offer["songs/charts/Old.txt"] = "changed";
  const int version = server.Publish(offer);
  // The version file already names the new version while the list is still the older one. Such a
  // list must not be taken for the new state.
  server.Put("songs.txt", list(version - 1, "old"));
  Start();
  RunUntilIdle();
  // The package's text stays in use as long as the two versions differ.
  EXPECT_EQ(LoadChart("Old"), "old");
  server.Put("songs.txt", list(version, "changed"));
  Start();
  RunUntilIdle();
  EXPECT_EQ(LoadChart("Old"), "changed");
}

TEST_F(DownloadTest, NoServerHoldsUpTheStart) {
  // Starts with 'n' while the package's table starts with 's', so the first letter tells below
  // which of them is in use.
  offer["base/tables/Songs.txt"] = "newer\nId\n1\n";
  server.Publish(offer);
  // Each row makes one kind of request fail and sets the longest wait in seconds. Silence on the
  // version or on a list may cost 3, as the game must wait to notice it. A silent file or a wrong
  // answer may cost no more than 0.8.
  const struct {
    const char* what;
    const char* path;
    Way way;
    double longest;
  } cases[] = {{"silence", "version", Way::Silent, 3},
               {"a silent list", "base.txt", Way::Silent, 3},
               {"a silent file", "Songs", Way::Silent, 0.8},
               {"an error page as version", "version", Way::ErrorPage, 0.8},
               {"an error page as list", "base.txt", Way::ErrorPage, 0.8},
               {"nothing", "", Way::NotFound, 0.8}};
  for (const auto& [what, path, way, longest] : cases) {
    SCOPED_TRACE(what);
    server.Serve(path, way);
    EXPECT_LE(Start(), longest);
    // Whatever failed, the game can play with what its package holds.
    EXPECT_EQ(LoadChart("Old"), "old");
    server.Serve(path, Way::Good);
    // The server is well again, so the work that goes on behind the game can finish; the next
    // start then uses its result.
    RunUntilIdle();
    Start();
    RunUntilIdle();
    EXPECT_EQ(ResManager::Instance().Load("base", "tables/Songs.txt")->front(), 'n')
        << "it is found at the next start";
    Restart();
    // Without this the next row would find the newer table on the disk and have nothing to wait
    // for.
    engine().files->Remove("downloads");
  }
  EXPECT_LE(Start("http://127.0.0.1:1/"), 0.8) << "nobody there";
  EXPECT_LE(Start(""), 0.2) << "no server at all";
}

TEST_F(DownloadTest, AddressesAreMadeFromNames) {
  // The name takes the place of {0}, so a query can follow it. An address without {0} gets the
  // name at its end, as in the second half.
  Start(server.Address() + "get/{0}?game=1");
  EXPECT_THAT(server.TakeAsked(), ElementsAre("get/version_1.txt?game=1"));
  Start();
  server.TakeAsked();
  LoadChart("50% #1?");
  // The percent sign, the space, the hash and the question mark are escaped, so none of them can
  // cut the path short; the slashes stay.
  EXPECT_THAT(server.TakeAsked(), ElementsAre("songs/charts/50%25%20%231%3F.txt"));
}

TEST_F(DownloadTest, NamesCannotLeadOutOfTheFolder) {
  // Three names lead out of the folder: by leading dots, by an absolute path and by dots behind a
  // harmless beginning. These entries are dropped, and the good one in the same list still counts.
  server.Put("songs.txt",
             "ver:2 files:4\n../../escaped|h|4\n/tmp/escaped|h|4\n"
             "charts/../../../escaped|h|4\ncharts/Tune.txt|h|" +
                 std::to_string(tune.size()) + "\n");
  Start();
  RunUntilIdle();
  std::vector<std::string> names;
  for (const ResFileEntry* entry : ResManager::Instance().GetNeedDownloadRes("songs"))
    names.push_back(entry->name);
  EXPECT_THAT(names, ElementsAre("charts/Tune.txt"));
}

TEST_F(DownloadTest, ADownloadWaitsWhileASongPlays) {
  Start();
  server.TakeAsked();
  // The server sends half of the file and then nothing more, which leaves a download to be
  // continued.
  server.Serve("Tune", Way::FallsSilent);
  ResManager& files = ResManager::Instance();
  bool playing = false, told = false;
  files.isSongPlaying = [&] { return playing; };
  files.DownloadFile("songs", "charts/Tune.txt", [&] { told = true; });
  RunUntil([&] { return server.AskedCount() == 1; });
  // Gives the first half time to arrive before the song begins.
  RunUntil([] { return false; }, 1);
  playing = true;
  // Ten seconds are long enough for the download to notice the silence and ask again, if the song
  // didn't hold it back.
  RunUntil([&] { return told; }, 10);
  EXPECT_FALSE(told);
  EXPECT_THAT(server.TakeAsked(), ElementsAre("songs/charts/Tune.txt")) << "and no more";
  playing = false;
  RunUntil([&] { return told; });
  // After the song it goes on where it stopped, at 5390 / 2 = 2695, and the first half isn't sent
  // twice.
  const std::string half = std::to_string(tune.size() / 2);
  EXPECT_THAT(server.TakeAsked(), ElementsAre("songs/charts/Tune.txt from " + half));
  EXPECT_EQ(LoadChart("Tune"), tune);
}

TEST_F(DownloadTest, WhatIsClearedIsNeverHeardOfAgain) {
  Start();
  server.Serve("charts", Way::Silent);
  ResManager& files = ResManager::Instance();
  // The callbacks fail the test if they are ever called, whether by the clearing itself or by a
  // late answer.
  for (const char* chart : {"charts/Tune.txt", "charts/Other.txt"})
    files.DownloadFile("songs", chart, [] { ADD_FAILURE(); });
  RunUntil([] { return false; }, 0.2);
  files.ClearTask();
  // Clearing must also leave no task behind that counts as unfinished, or this would wait until
  // its limit.
  RunUntilIdle();
  server.Serve("charts", Way::Good);
  // The same file can be asked for anew after the clearing.
  EXPECT_EQ(LoadChart("Tune"), tune);
}

TEST(DownloadTaskTest, WhoAsksTwiceIsToldOnce) {
  struct Asker : Mortal {
  } one, other;
  std::string told;
  DownloadTask task;
  // The task's own callback comes before the listeners, as the expected text shows.
  task.onload = [&](const Bytes&, const std::string&) { told += "task;"; };
  const auto say = [&](const char* words) {
    return [&told, words](const Bytes&, const std::string& error) { told += words + error + ";"; };
  };
  task.AddLoadListener(one, say("too early "));
  task.AddLoadListener(other, say("other "));
  // A second call for the same asker replaces the first and puts it at the end, so "too early"
  // isn't heard and "other" comes before "one".
  task.AddLoadListener(one, say("one "));
  task.OnLoad({}, "gone");
  EXPECT_EQ(told, "task;other gone;one gone;");
}

TEST_F(DownloadTest, ABundleIsFetchedOnceAndStaysUntilItIsLetGo) {
  Start();
  // These files are put on the server without being named in any list; the bundles come
  // nonetheless.
  for (const char* name : {"evening", "morning"})
    server.Put("base/packs/" + std::string(name) + ".zip", Zipped("words.txt", name));
  BundleCache& bundles = BundleCache::Instance();
  // Asks twice in a row for the same path and returns the answers in the order in which they came,
  // true for a bundle and false for none.
  const auto load = [&](const std::string& path, bool dontUnload) {
    std::vector<bool> came;
    const auto answer = [&](const BundleCache::Bundle& bundle) {
      came.push_back(bundle != nullptr);
    };
    for (int i = 0; i < 2; ++i) bundles.LoadAssetBundleAsync(path, answer, {}, dontUnload);
    RunUntil([&] { return came.size() == 2; });
    return came;
  };
  const auto words = [&](const std::string& path) {
    const auto content = bundles.LoadAsset(path, "words");
    return content ? std::string(content->begin(), content->end()) : "none";
  };
  // The second request is turned away at once, before the first has its bundle, so false comes
  // first.
  EXPECT_THAT(load("Packs/Evening.zip", true), ElementsAre(false, true))
      << "who asks while it is on its way gets none";
  load("packs/morning.zip", false);
  // Paths are compared without regard to case, here and in the two calls with "Packs". The asset
  // "words" is the entry words.txt, named without its ending.
  EXPECT_EQ(words("packs/EVENING.zip"), "evening");
  EXPECT_EQ(words("packs/morning.zip"), "morning");
  EXPECT_EQ(bundles.LoadAsset("packs/evening.zip", "pictures"), std::nullopt);

  // Lets go of the morning, but spares the evening, which was loaded with dontUnload. That one
  // goes when it is named itself.
  bundles.UnloadAllAssetBunblde();
  EXPECT_EQ(words("packs/morning.zip"), "none");
  EXPECT_EQ(words("packs/evening.zip"), "evening");
  bundles.UnloadAssetBundle("Packs/evening.zip");
  EXPECT_EQ(words("packs/evening.zip"), "none");
  std::optional<Bytes> asset;
  // No frame runs before the next line, so the answer has to come within the call, from the file
  // on the disk.
  bundles.LoadAssetAsync("packs/evening.zip", "words", [&](const auto& found) { asset = found; });
  EXPECT_EQ(asset, (Bytes{'e', 'v', 'e', 'n', 'i', 'n', 'g'})) << "the file is still here";
  EXPECT_THAT(load("packs/gone.zip", false), ElementsAre(false, false));
}

TEST_F(DownloadTest, WhatIsMissingCanBeFetchedAhead) {
  Start();
  RunUntilIdle();
  server.TakeAsked();
  // Old is in the package in the state that the server offers, so a request goes out for Tune
  // alone.
  for (const char* chart : {"Tune", "Old"}) ChartLoader::Instance().Predown(chart);
  // Unlike Predown, this fetches the table even though the game has it already.
  TableTextLoader::Instance().UpdateFiles({"Songs"});
  RunUntilIdle();
  EXPECT_THAT(server.TakeAsked(),
              UnorderedElementsAre("songs/charts/Tune.txt", "base/tables/Songs.txt"));
  EXPECT_EQ(ChartLoader::Instance().Load("Tune"), tune);
}

TEST_F(DownloadTest, WhatIsRenewedWhileTheGameIsOpenComes) {
  const std::vector<std::string> names{"Tune", "A", "B", "C", "D", "E", "F", "G", "H", "I"};
  // Gives all charts and the table the same new content, so the text of a file tells from which
  // publication it comes.
  const auto publish = [&](const std::string& content) {
    for (const std::string& name : names) offer["songs/charts/" + name + ".txt"] = content;
    offer["base/tables/Songs.txt"] = kTable + content;
    server.Publish(offer);
  };
  publish("first");
  Start();
  RunUntilIdle();

  // A song that begins while the lists are asked for drops who waits, not the question.
  publish("second");
  ResManager& files = ResManager::Instance();
  files.DownloadFile("songs", "charts/Tune.txt", [] { ADD_FAILURE(); });
  // Lets the download begin; before that, nothing would be on its way either, and the wait below
  // would end too early.
  Frames(1);
  // The running game still has the first lists, so the file it gets doesn't fit them and it asks
  // for new ones. From then on no file is on its way, and the clearing falls just into that
  // question.
  RunUntil([&] { return files.ToString().find("0 on their way") != std::string::npos; });
  files.ClearTask();
  EXPECT_EQ(LoadChart("Tune"), "second");

  publish("third");
  server.TakeAsked();
  std::vector<int> came;
  // Without Tune, which has been renewed already. All nine charts are out of date at the same
  // moment, yet the version is asked for once.
  const std::vector<std::string> others(names.begin() + 1, names.end());
  ChartLoader::Instance().Preload(others, [&](int index) { came.push_back(index); });
  RunUntil([&] { return came.size() == others.size(); });
  for (const std::string& name : others) EXPECT_EQ(ChartLoader::Instance().Load(name), "third");
  EXPECT_EQ(std::ranges::count(server.TakeAsked(), "version_1.txt"), 1) << "one question for all";

  // The table changed along with the charts, and this start brings it up to date.
  Start();
  RunUntilIdle();
  const Bytes table = ResManager::Instance().Load("base", "tables/Songs.txt").value();
  EXPECT_EQ(std::string(table.begin(), table.end()), kTable + std::string("third"));
}

TEST_F(DownloadTest, AServerThatChangesItsMindEachTimeIsAskedTwice) {
  Start();
  server.Serve("Tune", Way::OtherFile);
  server.TakeAsked();
  bool ended = false;
  ResManager::Instance().DownloadFile("songs", "charts/Tune.txt", [&] { ended = true; });
  // The condition is called before each frame and serves here to publish a new state each time, so
  // no answer can ever fit the list that the game holds.
  RunUntil([&] {
    offer["songs/charts/Tune.txt"] += "more";
    server.Publish(offer);
    return ended;
  });
  // One attempt, one more after new lists, and then the download ends instead of asking for ever.
  EXPECT_EQ(std::ranges::count(server.TakeAsked(), "songs/charts/Tune.txt"), 2);
}

TEST_F(EngineTest, VersionsAreComparedAsNumbers) {
  const struct {
    const char *source, *target;
    bool isNew;
  } cases[] = {{"1.2.3", "1.10.0", true}, {"1.2.3.9", "1.2.4", true}, {"2.0.0", "1.9.9", false},
               {"1.2.3", "1.2.3", false}, {"1.2", "9.9.9", false},    {"1.2.x", "1.2.3", false}};
  for (const auto& [source, target, isNew] : cases)
    EXPECT_EQ(VersionFileNames::CheckIsNewVersion(source, target), isNew) << source;
}

}  // namespace
}  // namespace skip
