/*
 * Checks the way from a text to rows: TableParser splits it and binds cells to fields through
 * Columns, ConfigTable keeps the rows by key, and a replaced source may supply the text in place
 * of the packaged file. Fish and its tables are small types made for this. Other tests cover
 * number lists, whole text grids, the tool that edits sheets, and the check for tables the game
 * cannot do without.
 */
#include <gmock/gmock.h>

#include "data/tables/AllTables.h"
#include "data/tables/CollectionTable.h"
#include "data/tables/ConfigTable.h"
#include "data/tables/SheetRowTool.h"
#include "data/tables/ShopTables.h"
#include "data/tables/WeaponTable.h"
#include "shell/TestGame.h"

namespace skip {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

struct Fish {
  int Id = 0;
  std::uint8_t Scales = 7;
  double Length = 0.5;
  std::string Name;
  ShopDataType Kind = ShopDataType::DanJi;
  int Key() const { return Id; }
  static const std::vector<Column>& Columns() {
    static const std::vector<Column> columns{{"Id", &Fish::Id},
                                             {"Scales", &Fish::Scales},
                                             {"Length", &Fish::Length},
                                             {"Name", &Fish::Name},
                                             {"Kind", &Fish::Kind}};
    return columns;
  }
};

struct FishTable : ConfigTable<Fish, FishTable> {
  static std::string TableName() { return "Fish"; }
};

TEST(TableParserTest, BindsCellsToFieldsByName) {
  // Once the unnamed column is gone, the five names meet the five cells of the first row. Id is
  // found despite the space after its name, Weight has no field and is passed over, and
  // 12.000000000000002 is near enough to 12 for an int.
  const auto fish = TableParser::ParseValue<Fish>(
      "\r\nfor people\r\n\r\nName\t\tWeight\tId \tLength\tKind\r\n"
      "\"Pike\"\theavy\t12.000000000000002\t\tKuai\r\n\r\n"
      "\"\"\tlight\t3\t1.5\t5\textra\r\n\\nPerch\r\n\t\t\r\n");
  ASSERT_TRUE(fish);
  ASSERT_EQ(fish->size(), 4u);
  // The unnamed column is dropped before counting, so what follows moves up.
  EXPECT_EQ((*fish)[0].Name, "Pike");
  EXPECT_EQ((*fish)[0].Id, 12);
  EXPECT_EQ((*fish)[0].Length, 0.5);  // an empty cell
  EXPECT_EQ((*fish)[0].Kind, ShopDataType::Kuai);
  EXPECT_EQ((*fish)[1].Name, "\"\"");  // two characters keep their quotes
  // Kind can be given by number as well as by name: 5 is diamond. The sixth cell has no column and
  // is ignored.
  EXPECT_EQ((*fish)[1].Kind, ShopDataType::diamond);
  EXPECT_EQ((*fish)[2].Name, "\nPerch");
  EXPECT_EQ((*fish)[2].Scales, 7);
  // A line of tabs alone is still a row, with its fields at their defaults, while blank lines are
  // none.
  EXPECT_EQ((*fish)[3].Id, 0);
}

TEST(TableParserTest, NamesThePlaceOfACellThatDoesNotFit) {
  // Each cell breaks one rule: 7.5 is no int, a comma is no decimal point, names of kinds must
  // match in case, and 300 is above the 255 of a uint8_t.
  for (const auto& [cell, column] :
       std::map<std::string, std::string>{{"7.5\t1\tDanJi", "column 1, Id"},
                                          {"7\t1,5\tDanJi", "column 2, Length"},
                                          {"7\t1\tdanji", "column 3, Kind"},
                                          {"7\t1\tDanJi\t300", "column 4, Scales"}}) {
    try {
      TableParser::ParseValue<Fish>("for people\nId\tLength\tKind\tScales\n1\t1\tDanJi\n" + cell);
      ADD_FAILURE() << cell;
    } catch (const TableError& error) {
      EXPECT_EQ(error.line, 4);
      EXPECT_THAT(error.reason, HasSubstr(column));
    }
  }
  EXPECT_FALSE(TableParser::ParseValue<Fish>("for people\nId\n"));
  EXPECT_FALSE(TableParser::ParseValue<Fish>(""));
}

TEST(TableParserTest, ReadsLists) {
  // Empty parts and parts that are no number become 0, so the positions of the others hold.
  EXPECT_THAT(ArrayParser::IntArray("3||x|7"), ElementsAre(3, 0, 0, 7));
  EXPECT_THAT(ArrayParser::IntArray("5|"), ElementsAre(5, 0));
  EXPECT_THAT(ArrayParser::StringArray("a||b"), ElementsAre("a", "", "b"));
  EXPECT_THAT(ArrayParser::StringArray(""), IsEmpty());
  EXPECT_EQ(ArrayParser::Requirement("300", 0), 300);
  EXPECT_EQ(ArrayParser::Requirement("300", 1), 2147483647);
}

TEST(TableParserTest, GivesWholeTablesAsTexts) {
  TestGame game(
      Packaged{{"texts/Languages.txt", "free\nkey\tEnglish\tThai\nok\tOK\tตกลง\nno\t\tไม่\n"}});
  const auto grid = TableParser::ParseTable("texts/Languages");
  ASSERT_TRUE(grid);
  // Both sizes are one more than the three columns and three lines that hold text. At takes the
  // column first, then the row.
  EXPECT_EQ(grid->Columns(), 4);
  EXPECT_EQ(grid->Rows(), 4);
  EXPECT_EQ(grid->At(2, 0), "Thai");
  EXPECT_EQ(grid->At(2, 1), "ตกลง");
  EXPECT_EQ(grid->At(1, 2), "ไม่");  // an empty cell is dropped
  EXPECT_EQ(grid->At(1, 3), "");
  EXPECT_FALSE(TableParser::ParseTable("Missing"));

  const TextGrid colours = CsvGridReader::SplitCsvGrid("a,b\tc\n\n1,,2", false);
  EXPECT_EQ(colours.Columns(), 4);
  EXPECT_EQ(colours.At(2, 0), "c");
  // The blank line counts as row 1, and the empty cell between the commas is dropped, so 2 moves
  // to column 1.
  EXPECT_EQ(colours.At(1, 2), "2");
  EXPECT_THAT(CsvGridReader::SplitCsvLine(R"(a,"b,""c""",)", true),
              ElementsAre("a", "b,\"c\"", ""));
}

TEST(SheetRowToolTest, PutsARowBeforeTheLastAndTakesThatOff) {
  TestGame game(Packaged{{"made/Songs.txt", "for people\nId\tName\n"}});
  const std::string book = game.folder / "package/made";
  for (const char* row : {"3\tlast", "1\tfirst", "2\tsecond"})
    SheetRowTool::AddExcelData(book, "Songs", row);
  EXPECT_THAT(Sheet(book, "Songs").lines,
              ElementsAre("for people", "Id\tName", "1\tfirst", "2\tsecond", "3\tlast"));
  // Four calls for three rows: the last finds the title and names alone and leaves them.
  for (int i = 0; i < 4; ++i) SheetRowTool::DeleteLastExcelData(book, {"Songs"});
  EXPECT_THAT(Sheet(book, "Songs").lines, ElementsAre("for people", "Id\tName"));
  EXPECT_THROW(SheetRowTool::AddExcelData(book, "Gone", "1"), std::runtime_error);
}

TEST(CsvGridReaderTest, TakesOneNumberOfEachLine) {
  // The column is found by the name SongId without its space. Line b has no such cell and gives 0,
  // as does the empty end after the last line break.
  EXPECT_THAT(CsvGridReader::NoteConfig("Name\tSongId \na\t7\nb\n"), ElementsAre(7, 0, 0));
  EXPECT_THAT(CsvGridReader::NoteConfig("a,b,c\n1,2,3"), ElementsAre(3));
  EXPECT_THROW(CsvGridReader::NoteConfig("a,b,c\n1,2,x"), TableError);
}

TEST(ConfigTableTest, FindsRowsByKey) {
  TestGame game(Packaged{{"tables/Fish.txt", "x\nId\tName\n0\tNameless\n1\tPike\n1\tPerch\n"},
                         {"tables/River.txt", "x\nId\tName\n2\tTrout\n"}});
  FishTable& fish = FishTable::Instance();
  EXPECT_EQ(fish.GetAllCount(), 3);
  // A row with key 0 is counted but cannot be found by its key.
  EXPECT_FALSE(fish.ContainsItem(0));
  EXPECT_EQ(fish.GetItem(1)->Name, "Perch");  // the later of two
  fish.Reload("River");
  EXPECT_FALSE(fish.GetItem(1));
  EXPECT_THROW(fish.GetItem(1)->Name, std::logic_error);  // an error, not a crash
  EXPECT_EQ(fish.GetItem(2)->Name, "Trout");
}

struct Shoals : CollectionTableManager<Fish, Shoals> {
  Shoals() {
    // The groups are filled when the instance is made, so a game with the Fish table has to exist
    // by then.
    for (const auto& fish : FishTable::Instance().GetAllItem())
      CollectionOf(fish->Scales).push_back(fish);
  }
};

TEST(ConfigTableTest, RowsMayBelongTogether) {
  TestGame game(Packaged{{"tables/Fish.txt", "x\nId\tScales\n1\t9\n2\t5\n3\t9\n"}});
  const Shoals& shoals = Shoals::Instance();
  ASSERT_TRUE(shoals.GetCollection(9));
  EXPECT_EQ(shoals.GetCollection(9)->back()->Id, 3);
  EXPECT_FALSE(shoals.GetCollection(3));
  EXPECT_EQ(shoals.GetAllCollection().size(), 2u);
}

TEST(ConfigTableTest, ABrokenRowCostsItselfAndAMissingTableNothingElse) {
  TestGame game(Packaged{{"tables/Fish.txt", "x\nId\tLength\n1\t1\n2\tlong\n3\t3\n"}});
  EXPECT_EQ(FishTable::Instance().GetAllCount(), 2);
  EXPECT_THAT(game.errors, ElementsAre(HasSubstr("Fish, line 4")));
  // A missing table leaves no old rows behind, whereas unreadable text from a source goes back to
  // the packaged file, as the next test shows.
  FishTable::Instance().Reload("Nowhere");
  EXPECT_EQ(FishTable::Instance().GetAllCount(), 0);
  EXPECT_THAT(game.errors.back(), HasSubstr("Nowhere"));
}

TEST(ConfigTableTest, TextsMayComeFromElsewhere) {
  TestGame game(Packaged{{"tables/Fish.txt", "x\nId\n1\n"}});
  TableParser::SetSource([](std::string_view) { return "x\nId\n5\n"; });
  EXPECT_TRUE(FishTable::Instance().ContainsItem(5));
  TableParser::SetSource([](std::string_view) { return "x\nId\n1,5\n2,5\n"; });
  FishTable::Instance().Reload();
  EXPECT_TRUE(FishTable::Instance().ContainsItem(1));  // nothing there can be read
  TableParser::SetSource([](std::string_view) { return "x\nId,Name\n5,Pike\n"; });
  FishTable::Instance().Reload();
  EXPECT_EQ(FishTable::Instance().GetAllCount(), 1) << "that is no table";
  EXPECT_TRUE(FishTable::Instance().ContainsItem(1));
}

TEST(ConfigTableTest, OthersBringNoPebbleThatNobodyWouldSeeAndTakeNoneThatAllNeed) {
  TestGame game(Packaged{{"tables/WeaponData.txt", "x\nId\n4001\n"}});
  TableParser::SetSource(
      [](std::string_view) { return "x\nId\tInfo\n4001\t\n4002\t\n4099\tPebble4099\n"; });
  WeaponTable& pebbles = WeaponTable::Instance();
  EXPECT_TRUE(pebbles.ContainsItem(4002));
  EXPECT_FALSE(pebbles.ContainsItem(4099)) << "its model comes with a later release";
  TableParser::SetSource([](std::string_view) { return "x\nId\n4002\n"; });
  pebbles.Reload();
  EXPECT_TRUE(pebbles.ContainsItem(4001));
}

TEST(AllTablesTest, TellsWithoutWhatThereIsNoGame) {
  TestGame game(Packaged{{"tables/LevelExpData.txt", "x\nLevel\tExp\n1\t10\n"}});
  // The song table appears under the name chosen for this player, and LevelExpData is not listed
  // because it was packed.
  EXPECT_THAT(CreateAllConfigTables(), ElementsAre("SongData_General", "SceneData", "WeaponData"));
}

}  // namespace
}  // namespace skip
