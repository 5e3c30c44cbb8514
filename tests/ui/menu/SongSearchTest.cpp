/*
 * Checks the search for songs by name and author, the window that shows its hits, and the list of
 * songs suggested. Found() sorts the ids, so tests of what is found do not depend on the order;
 * tests of the order read Find() or GetMostPopularList() themselves. Names are changed in the
 * shared song table before the search that is to meet them.
 */
#include <algorithm>
#include <chrono>

#include "engine/core/Messages.h"
#include "engine/ui/TextInput.h"
#include "shell/MessageNames.h"
#include "ui/UiFixture.h"
#include "ui/menu/SearchWnd.h"
#include "ui/menu/SongSearch.h"
#include "ui/menu/UISongList.h"

namespace skip {
namespace {

// Eight songs are enough to search in, whatever else the album holds.
class SongSearchTest : public UiTest {
 protected:
  SongSearchTest() {
    for (const SongRef& song : SongTable::Instance().GetAllItem())
      song->TabType = song->SongId > 1008 ? 1 : 0;
    SongConfigTable::Instance().GetItem("")->HotList = "1003|1005|1006|1008";
  }
};

std::vector<int> Found(const std::string& typed) {
  std::vector<int> ids;
  for (const SongRef& song : SongSearch(typed).Find()) ids.push_back(song->SongId);
  std::ranges::sort(ids);
  return ids;
}

TEST_F(SongSearchTest, FindsSongsByNameAndAuthor) {
  SongTable::Instance().GetItem(1003)->Name = "Μακρινό Φως (Live)";
  SongTable::Instance().GetItem(1004)->Name = "湖の夜";
  const std::vector<int> all{1001, 1002, 1003, 1004, 1005, 1006, 1007, 1008};
  // One word that fits is enough: in "(live still" the first finds 1003 and the second 1007.
  // Blanks at the ends do not count, so a blank text finds nothing, but two blanks between words
  // leave an empty word that matches everything.
  const struct {
    const char* typed;
    std::vector<int> ids;
  } cases[] = {
      {"", {}},
      {"   ", {}},
      {"  LAKESIDE ", {1001, 1005}},
      {"ferry boats", {1002}},
      {"glass\tferry boats", {1002, 1005}},
      {"glass  boats", all},  // an empty word is in every name
      {"^p", {1002, 1008}},
      {"μακρ", {1003}},
      {"ΦΩΣ", {1003}},
      {"夜", {1004}},
      {"(live", {1003}},  // no expression, so it is meant as it stands
      {"(live still", {1003, 1007}},
      {"\\", {}},
      {"nobody", {}},
  };
  for (const auto& [typed, ids] : cases) EXPECT_EQ(Found(typed), ids) << typed;
}

TEST_F(SongSearchTest, WhatHasMostOfTheWordsComesFirst) {
  // Both words hit 1007, so it goes before songs that hold one. In the second search each word is
  // an expression of its own, ^g for the start of the name and ferry$ for its end.
  SongTable::Instance().GetItem(1007)->Name = "Glass Ferry";
  const auto first = [](const char* typed) { return SongSearch(typed).Find().at(0)->SongId; };
  EXPECT_EQ(first("glass ferry"), 1007);
  EXPECT_EQ(first("^g ferry$"), 1007);
}

TEST_F(SongSearchTest, AccentsDoNotMatterButOtherSignsDo) {
  // Accents on Latin and Greek letters are dropped on both sides, while signs that make another
  // letter or syllable, as in Japanese, Korean, Thai or Hindi, have to agree.
  const struct {
    const char *name, *typed;
    bool found;
  } cases[] = {{"Mötley Crüe", "MOTLEY", true},
               {"Motley", "mötley", true},
               {"Bjo\u0308rk", "björk", true},  // as a Mac writes it
               {"Røyksopp", "royk", true},
               {"Don’t", "^don't", true},
               {"Μακρινό", "ΜΑΚΡΙΝΟ", true},
               {"かがみ", "が", true},
               {"かみ", "が", false},
               {"がみ", "か", false},
               {"\u1100\u1161\u11A8", "각", true},
               {"각", "가", false},
               {"เก่า", "เก่า", true},
               {"เก่า", "เกา", false},
               {"दिन", "दि", true},
               {"दिन", "दन", false},
               {"أغنية", "أغن", true}};
  for (const auto& [name, typed, found] : cases) {
    SongTable::Instance().GetItem(1004)->Name = name;
    EXPECT_EQ(std::ranges::count(Found(typed), 1004), found) << name << " " << typed;
  }
}

TEST_F(SongSearchTest, AnExpressionThatLeadsAstrayTakesNoTime) {
  // Sixty letters can be cut into runs in 2^59 ways, and the sign at the end makes each of them
  // fail, so a matcher that tries them all would not come back.
  SongTable::Instance().GetItem(1001)->Name = std::string(60, 'a') + "!";
  const auto start = std::chrono::steady_clock::now();
  EXPECT_THAT(Found("(a+)+$"), testing::IsEmpty());
  EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(1));
}

TEST_F(SongSearchTest, OnlyANewSearchLeadsBackToTheFirstSong) {
  SearchWnd& window = SearchWnd::Instance();
  window.Open();
  auto& list = window.Need<UISongList>("list");
  // Gives the position right after the search and then moves the list to 240, so that the next
  // search does not start from the top.
  const auto search = [&](const char* typed) {
    window.Need<TextInput>("input").SetText(typed);
    const float position = list.CurrentPosition();
    list.MoveTo(240);
    return position;
  };
  EXPECT_EQ(search("lakeside"), 0);
  EXPECT_EQ(search("glass"), 0) << "one song less";
  engine().messages->Send(MessageNames::HomeDrawn);
  EXPECT_EQ(list.CurrentPosition(), 240);
}

TEST_F(SongSearchTest, SuggestsWhatManyPlayAndThePlayerHasNot) {
  const auto ids = [](const SongList& seen = {}) {
    std::vector<int> found;
    for (const SongRef& song : GetMostPopularList(seen)) found.push_back(song->SongId);
    return found;
  };
  SongTable& songs = SongTable::Instance();
  // 1001 is open and not hot, so it is not suggested at all; 1003 is open but hot, so it goes
  // last. With 1006 and 1003 seen, the others keep their order.
  songs.GetItem(1003)->SetIsUnLock(1);
  songs.GetItem(1001)->SetIsUnLock(1);
  // The hot ones that are closed, all others that are, then the other hot one.
  EXPECT_THAT(ids(), testing::ElementsAre(1005, 1006, 1008, 1007, 1004, 1003));
  EXPECT_THAT(ids({songs.GetItem(1006), songs.GetItem(1003)}),
              testing::ElementsAre(1005, 1008, 1007, 1004));
}

}  // namespace
}  // namespace skip
