/*
 * Holds the game's tables against the rules the game relies on and reports rows that break them,
 * or that name a text, picture, model or row that is not there. CheckTables drives it: it reads
 * the tables that others refer to and hands them, with the texts, to the checks of songs, buffs,
 * pebbles, shop and season. So themes and scenes are read before songs, buffs before pebbles, and
 * pebbles before shop and season. Faults are gathered in the one Content that is passed through,
 * and the checks go on after a fault, so one run can report many.
 */
#include "TableCheck.h"

#include <algorithm>
#include <sstream>

#include "TableFile.h"
#include "TextCheck.h"
#include "data/tables/BuffTable.h"
#include "data/tables/ChannelTable.h"
#include "data/tables/KuaiTable.h"
#include "data/tables/ShopTables.h"
#include "data/tables/SmallTables.h"
#include "data/tables/SongTable.h"
#include "data/tables/ThemeColorTable.h"
#include "data/tables/WeaponTable.h"
#include "shell/FixedKeys.h"
#ifdef HAS_SEASON  // its tables are of no use without it
#include "guests/season/ChristmasData.h"
#include "guests/season/SeasonTables.h"
#endif

namespace skip::check {

// Lines are counted from 1: the first is only checked for being empty, the second holds the names
// of the columns, and the rows begin with the third. A row may have fewer cells than there are
// names, but not more.
void CheckForm(Content& content, const std::string& file, const std::string& text,
               const std::vector<Column>& columns) {
  std::istringstream lines(text);
  std::string line;
  std::size_t width = 0;
  for (int number = 1; std::getline(lines, line); ++number) {
    if (line.empty()) content.Fault(file, number, "a table has no empty lines");
    // Two tabs make three cells, so an empty cell counts too.
    const auto cells = static_cast<std::size_t>(std::count(line.begin(), line.end(), '\t')) + 1;
    if (number > 2 && cells > width) content.Fault(file, number, "there are more cells than names");
    if (number != 2) continue;
    // Set before the first row is reached, since the rows are measured against it. If it stayed 0,
    // each row would be reported.
    width = cells;
    std::istringstream names(line);
    for (std::string name; std::getline(names, name, '\t');)
      if (std::none_of(columns.begin(), columns.end(),
                       [&](const Column& column) { return column.name == name; }))
        content.Fault(file, number, "the game knows no column \"" + name + "\"");
  }
}

namespace {

// The game takes anything else in a list of numbers for 0: a typing error would be a gift.
bool AreNumbers(const std::string& list, char divider) {
  // Only the characters are looked at: with '|' as divider "12|30" passes, while "12,30", "-5" and
  // an empty list do not.
  return !list.empty() && list.find_first_not_of(std::string("0123456789") + divider) == list.npos;
}

// Songs are held against the themes and scenes already read, and are then themselves what the
// lists of SongConfig are held against. Without SongData the function ends early, so SongConfig is
// not read either.
void CheckSongs(Content& content, const TableFile<BGConfig>& themes,
                const TableFile<SceneData>& scenes) {
  if (!content.Exists("tables/SongData.txt")) return;  // the game says so when it starts
  TableFile<SongData> songs(content, "SongData");
  songs.RequireRow(1001);  // the lesson
  songs.RequireRow(1007);  // behind the menus when nothing was played
  std::set<int> places;
  std::set<std::string> names, rankings;
  for (const SongData& song : songs) {
    // Puts the song's name before the reason; the line number comes from the row itself, through
    // TableFile.
    const auto require = [&](bool fine, const std::string& reason) {
      songs.Require(fine, song, song.Name + ": " + reason);
    };
    // The order matters: a SortId of 0 or below fails at once and is not entered into the set.
    // insert().second is false if the number was there before, so of two equal songs the later one
    // is reported.
    require(song.SortId > 0 && places.insert(song.SortId).second, "SortId must be its own");
    require(names.insert(song.Name).second, "another song has this name");
    // Songs without a ranking are let through before the insert; otherwise the second of them
    // would count as a duplicate.
    require(song.LeaderBoardId.empty() || rankings.insert(song.LeaderBoardId).second,
            "another song has this LeaderBoardId");
    require(content.HasSong(song.Note), "there is no song " + song.Note);
    require(content.HasSong(song.File), "there is no song " + song.File);
    require(content.HasSprite(song.Cover), "there is no picture " + song.Cover);
    require(content.HasSprite(song.SceneBg), "there is no picture " + song.SceneBg);
    require(scenes.Find(song.Scene), "there is no scene " + std::to_string(song.Scene));
    // 0 stands for no theme of its own and is not looked up.
    require(song.SceneTheme == 0 || themes.Find(song.SceneTheme),
            "BGConfig has no row " + std::to_string(song.SceneTheme));
    using enum SongLockType;
    require(std::set{OPEN, DIAMOND, Try, Activity, Crowns, Gold, ADUnlock}.contains(song.Opens()),
            "nothing opens this type");
    require(AreNumbers(song.UnlockNum, '|'), "UnlockNum must be numbers");
    require(song.Opens() != Crowns || song.GetUnlockNum(1) < 1000, "type 6 needs level|crowns");
    // A TryEnd of 0 switches this rule off. Otherwise the end must lie after the start: 10 to 25
    // passes, 10 to 10 does not.
    require(song.TryEnd == 0 || song.TryEnd > song.TryStart, "the preview ends before it starts");
    require(song.BPM > 0 && song.FirstBPM > 0, "BPM and FirstBPM are needed for the beat");
    // AreNumbers alone would accept "35", which has no divider, so the '_' is asked for
    // separately; "3_5" meets both.
    require(AreNumbers(song.Snowflake, '_') && song.Snowflake.find('_') != std::string::npos,
            "Snowflake needs two numbers");
    require(song.Reward >= 300, "one run can win more gems than Reward");
    require(song.SortId != 1 || (song.TabType != 1 && song.TabType != 3),
            "every player begins with this song, so it cannot be kept aside");
  }

  TableFile<SongConfig> lists(content, "SongConfig");
  // Both lists of a row are checked alike, and an unknown id is blamed on the row of SongConfig,
  // not on the songs.
  for (const SongConfig& list : lists)
    for (const auto& ids : {list.GetHotList(), list.GetDailyList()})
      for (const int id : ids)
        lists.Require(songs.Find(id), list, "there is no song " + std::to_string(id));
}

void CheckBuffs(const TableFile<BuffData>& buffs, const Texts& texts) {
  for (const BuffData& buff : buffs) {
    // The characters are checked first, then the count: with a MaxLevel of 3, a list of four
    // values is reported.
    buffs.Require(AreNumbers(buff.LevelValue, ',') &&
                      static_cast<int>(buff.GetLevelValue().size()) == buff.MaxLevel,
                  buff, "LevelValue needs a number for each level");
    buffs.Require(static_cast<int>(buff.GetLevelInfo().size()) == buff.MaxLevel, buff,
                  "LevelInfo needs a text for each level");
    for (const std::string& key : buff.GetLevelInfo())
      buffs.Require(texts.Has(key), buff, key + " has no text");
  }
}

// Needs the buffs read beforehand, as pebbles refer to them by id. The stones are read here,
// because pebbles and stones must not share an id.
void CheckPebbles(Content& content, const Texts& texts, const TableFile<WeaponData>& pebbles,
                  const TableFile<BuffData>& buffs) {
  TableFile<KuaiData> stones(content, "KuaiData");
  pebbles.RequireWithoutGaps(WeaponData::kFirst);
  stones.RequireRow(5001);
  for (const WeaponData& pebble : pebbles) {
    const auto require = [&](bool fine, const std::string& reason) {
      pebbles.Require(fine, pebble, std::to_string(pebble.Id) + ": " + reason);
    };
    // The key of the name is derived from the id, so a row that gets a new id needs a new Name,
    // and a text under that key.
    require(pebble.Name == std::string(SharedTexts::WeaponNamePrefix) + std::to_string(pebble.Id),
            "its name must be the common key with the id");
    require(texts.Has(pebble.Name), pebble.Name + " has no text");
    require(content.HasSprite(pebble.IconStr), "there is no picture " + pebble.IconStr);
    // Both columns must hold the same name, and the model file is looked up by Info alone.
    // Changing one column without the other is reported.
    require(!pebble.Info.empty() && pebble.Info == pebble.LeftWeaponStr,
            "Info and LeftWeaponStr both name the model");
    require(content.Exists("templates/song/balls/" + pebble.Info + ".json"),
            "there is no model " + pebble.Info);
    using enum ItemLockType;
    require(std::set{OPEN, DIAMOND, ADVERTISEMENT, VIP, FEATURED, TRIALS, DIAMOND_OR_TRIALS, LEVEL}
                .contains(pebble.Opens()),
            "nothing opens this type");
    require(AreNumbers(pebble.UnlockNum, '|'), "UnlockNum must be numbers");
    require(pebble.Opens() != DIAMOND_OR_TRIALS || pebble.GetUnlockNum(1) < 1000,
            "type 7 needs price|trials");
    // Pebbles that cannot be tried may leave TryDuration at 0.
    require(!pebble.CanBeTried() || pebble.TryDuration > 0, "a trial needs its minutes");
    require(pebble.IsNeedShowTryTips == 0 || pebble.Opens() == TRIALS,
            "only type 6 is offered for a trial");
    for (int id : pebble.Buffs()) {
      // Find gives null for an unknown id. The check below tests the pointer again, because
      // require only reports and does not leave the loop.
      const BuffData* buff = buffs.Find(id);
      require(buff, "there is no buff " + std::to_string(id));
      // Blamed on the row of BuffData, where the name stands, and not on the pebble that led
      // there. Several pebbles with the same buff therefore point to the same line.
      if (buff && id != pebble.BonusBuff())  // that one shows its per cent alone
        buffs.Require(texts.Has(buff->Name), *buff, buff->Name + " has no text");
    }
    for (const std::string& sound : pebble.GetHitSounds())
      require(content.Exists("sounds/" + sound + ".sco"), "there is no sound " + sound);
    require(pebble.Weight >= 0, "Weight must not be below 0");
    require(std::set<std::string_view>{SharedTexts::RankS, SharedTexts::RankA, SharedTexts::RankB}
                .contains(pebble.SkinRank),
            "SkinRank is none of the three");
    require(!stones.Find(pebble.Id), "a stone has this id, too");
  }
  for (const KuaiData& stone : stones) {
    stones.Require(AreNumbers(stone.UnlockNum, '|'), stone, "UnlockNum must be numbers");
    stones.Require(texts.Has(stone.Name), stone, stone.Name + " has no text");
    stones.Require(content.HasSprite(stone.IconStr), stone, "there is no picture " + stone.IconStr);
    for (const std::string& name : stone.KuaiName())
      stones.Require(content.Exists("templates/song/stones/" + name + ".json"), stone,
                     "there is no stone " + name);
  }
}

void CheckOrnaments(Content& content, const Texts& texts) {
  TableFile<ShopSkinData> skins(content, "ShopSkinData");
  // Becomes true once a row has the product kDefault. It is gathered over the whole loop, because
  // no single row can show that the product is missing.
  bool everybodys = false;
  std::set<int> products;
  for (const ShopSkinData& skin : skins) {
    for (const std::string& key : {skin.Title, skin.desc})
      skins.Require(texts.Has(key), skin, key + " has no text");
    skins.Require(content.HasSprite(skin.imageName), skin, "there is no picture " + skin.imageName);
    skins.Require(products.insert(skin.productID).second, skin,
                  "another ornament has the productID " + std::to_string(skin.productID));
    skins.Require(skin.canTry != 1 || skin.tryTime > 0, skin, "a trial needs its minutes");
    const std::string& name = skin.templateName;
    // An ornament without a template is allowed; the rule on position below passes over it, too.
    skins.Require(name.empty() || content.Exists("templates/song/ornaments/" + name + ".json"),
                  skin, "there is no ornament " + name);
    skins.Require(name.empty() || skin.position == ShopSkinData::kOrnament, skin,
                  "an ornament is seen in position 1 alone");
    everybodys |= skin.productID == ShopSkinData::kDefault;
  }
  if (!everybodys) content.Fault("tables/ShopSkinData.txt", 1, "the product 8956 is missing");
}

void CheckShop(Content& content, const Texts& texts, const TableFile<WeaponData>& pebbles) {
  TableFile<ShopGroupData> offers(content, "ShopGroupData");
  TableFile<InPurchaseData> packs(content, "InPurchaseData");
  // What productID refers to depends on dataType: for diamond it is the productID of a pack, for
  // DanJi the id of a pebble written as text, so "1003" becomes 1003 before the lookup. Offers of
  // other types are not looked up.
  for (const ShopGroupData& offer : offers)
    if (offer.dataType == ShopDataType::diamond)
      offers.Require(
          std::any_of(packs.begin(), packs.end(),
                      [&](const auto& pack) { return pack.productID == offer.productID; }),
          offer, "there is no pack " + offer.productID);
    else if (offer.dataType == ShopDataType::DanJi)
      offers.Require(pebbles.Find(std::atoi(offer.productID.c_str())), offer,
                     "there is no pebble " + offer.productID);
  for (const InPurchaseData& pack : packs) {
    packs.Require(content.HasSprite(pack.imageName), pack, "there is no picture " + pack.imageName);
    packs.Require(pack.descText.empty() || texts.Has(pack.descText), pack,
                  pack.descText + " has no text");
    packs.Require(pack.pauses > 0, pack, "a pack needs the number of pauses that earn it");
  }
}

#ifdef HAS_SEASON
void CheckSeason(Content& content, const Texts& texts, const TableFile<WeaponData>& pebbles) {
  TableFile<GiftData> gifts(content, "GiftData");
  for (const GiftData& gift : gifts) {
    // WeaponId is only looked up for gifts of this type; in other rows it may hold anything.
    const bool isPebble = gift.Type == static_cast<int>(GiftType::Weapon);
    gifts.Require(gift.Type >= 0 && gift.Type <= static_cast<int>(GiftType::Weapon), gift,
                  "nothing is given for this Type");
    gifts.Require(!isPebble || pebbles.Find(gift.WeaponId), gift,
                  "there is no pebble " + std::to_string(gift.WeaponId));
  }
  TableFile<TaskConfigData> tasks(content, "TaskConfigData");
  for (const TaskConfigData& task : tasks) {
    tasks.Require(texts.Has(task.Info), task, task.Info + " has no text");
    tasks.Require(task.Type >= 0 && task.Type <= static_cast<int>(TaskType::WatchAd), task,
                  "nothing fulfils this Type");
  }
}
#else
// Does nothing, so that CheckTables can make the same call with or without the season.
void CheckSeason(Content&, const Texts&, const TableFile<WeaponData>&) {}
#endif

}  // namespace

void CheckTables(Content& content, const Texts& texts) {
  TableFile<BGConfig> themes(content, "BGConfig");
  themes.RequireWithoutGaps(9001);
  for (const BGConfig& theme : themes)
    themes.Require(theme.Color1 > 0 || theme.Color2 > 0 || theme.Color3 > 0, theme,
                   "a theme needs a colour");
  TableFile<SceneData> scenes(content, "SceneData");
  std::set<std::string> places;
  // Only files that lie directly in a folder named scenes count, and they count by name without
  // the ending: a file scenes/Harbour.json provides the place Harbour.
  for (const auto& file : content.Files("places", ".json"))
    if (file.parent_path().filename() == "scenes") places.insert(file.stem());
  scenes.RequireRow(2024);
  for (const SceneData& scene : scenes)
    scenes.Require(places.contains(scene.Name), scene, "there is no place " + scene.Name);
  CheckSongs(content, themes, scenes);
  TableFile<BuffData> buffs(content, "BuffData");
  CheckBuffs(buffs, texts);
  TableFile<WeaponData> pebbles(content, "WeaponData");
  CheckPebbles(content, texts, pebbles, buffs);
  CheckShop(content, texts, pebbles);
  CheckSeason(content, texts, pebbles);

  TableFile<LevelExpData> levels(content, "LevelExpData");
  // Levels are numbered by their place in the table: the first row must be 1, the second 2, and so
  // on.
  levels.RequireWithoutGaps(1);
  for (const LevelExpData& level : levels)
    levels.Require(level.Exp > 0, level, "Exp must be above 0");
  CheckOrnaments(content, texts);
  TableFile<TipData> tips(content, "TipData");
  for (const TipData& tip : tips) tips.Require(texts.Has(tip.Tip), tip, tip.Tip + " has no text");
  // No rules of their own follow for these two: building the object already checks the form, the
  // cells and repeated keys, so it can be dropped at once.
  TableFile<ChannelData>(content, "ChannelData");
  TableFile<RemoteData1>(content, "RemoteData1");
}

}  // namespace skip::check
