#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "data/tables/SongTable.h"
#include "engine/core/Prototype.h"
#include "ui/widgets/UIWidget.h"

namespace skip {

class InfiniteScroll;
class LocalizationText;
class UISongItem;
class UITextItem;

// A row of a song list: the card of a song or of a music file, the way to more
// songs of one's own (AddOwnSong), or else a line of words.
struct SongRow {
  SongRef song{};
  std::string_view words{};  // key of the text
  std::string file{};        // path
  bool IsCard() const { return song || !file.empty(); }
  bool operator==(const SongRow&) const = default;
};

// What the rows of a song list are made of: one of its parts is seen.
class UISongContainer : public Component {
 public:
  void Show(const SongRow& row);
  UISongItem* Card() const { return shown.Get(); }  // if it shows a song of the catalogue

  // --- authored; most rows need no more than these
  Ref<UISongItem> songItem;
  Ref<UITextItem> words;
  Template ownSong, addOwnSong;
  Template songStayUp;  // ends a list that the player fills
  // Cards with a rule of their own, by what opens the song; none: songItem shows it.
  Template starsItem, crownsItem, tryItem, adItem, insertItem;

 private:
  const Template& CardOf(const SongData& song) const;
  Object& ShowPart(const Template& original);
  Object& ShowOnly(Object& part);
  std::map<Template, Ref<Object>> made;
  Ref<UISongItem> shown;
};

// Songs one below the other, as many as there are: only the rows in view exist.
// Guests may lay the rows of a page out in another way.
class UISongList : public DataWidget<std::vector<SongRow>> {
 public:
  static std::vector<SongRow> Rows(const SongList& songs);
  // Instead of SetData where the rows may answer another question: one sees the first of them.
  void ShowAnew(std::vector<SongRow> rows);

  // Units from the top.
  virtual float CurrentPosition() const;
  virtual void MoveTo(float position);
  virtual void MoveToTop();  // glides
  void ShowSong(int id);

  void ShowUp();                                    // its rows come in one after the other
  void UnlockSongsUI(const std::string& songName);  // it has just been opened
  void RefreshCards();
  void UpdateDirtySongs(const std::vector<int>& songs);  // those only

  // --- authored: what an empty list says, in its middle
  Ref<Object> alone;
  Ref<LocalizationText> hint;
  int below = 240;  // room behind the last row; at home the tabs cover it

 protected:
  void Initialize() override;
  void OnUpdate() override;
  // With how far its upper edge is from the top of the list.
  using RowAction = std::function<void(Object& row, float top)>;
  virtual void ForEachRow(const RowAction& action) const;

 private:
  template <class Action>
  void ForEachCard(Action action) const;
  bool Follow(const std::vector<SongRow>& old);
  std::vector<SongRow> before;
  Ref<InfiniteScroll> songScroller;
};

}  // namespace skip
