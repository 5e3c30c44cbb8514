#pragma once

#include <functional>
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

// A row of a song list: the card of a song or of a music file, the way to more
// songs of one's own (AddOwnSong), or else a line of words.
struct SongRow {
  SongRef song{};
  std::string_view words{};  // key of the text
  std::string file{};        // path
  bool IsCard() const { return song || !file.empty(); }
  bool operator==(const SongRow&) const = default;
};

// What the rows of a song list are made of.
class UISongContainer : public Component {
 public:
  void Show(const SongRow& row);

  // --- authored
  Ref<UISongItem> songItem;
  Ref<LocalizationText> words;
  Template ownSong, addOwnSong;

 private:
  // Few lists have them, so they are made when they are needed. None unless `shown`.
  Object* ShowPart(Ref<Object>& made, const Template& original, bool shown);
  Ref<Object> ownPart, addPart;
};

// Songs one below the other, as many as there are: only the rows in view exist.
// Guests may lay the rows of a page out in another way.
class UISongList : public DataWidget<std::vector<SongRow>> {
 public:
  static std::vector<SongRow> Rows(const SongList& songs);

  // Units from the top.
  virtual float CurrentPosition() const;
  virtual void MoveTo(float position);
  virtual void MoveToTop();  // glides

  void ShowUp();                                    // its rows come in one after the other
  void UnlockSongsUI(const std::string& songName);  // it has just been opened
  void RefreshCards();

  // --- authored: what an empty list says, in its middle
  Ref<Object> alone;
  Ref<LocalizationText> hint;

 protected:
  void Initialize() override;
  void OnUpdate() override;
  // With how far its upper edge is from the top of the list.
  using RowAction = std::function<void(Object& row, float top)>;
  virtual void ForEachRow(const RowAction& action) const;

 private:
  template <class Action>
  void ForEachCard(Action action) const;
  Ref<InfiniteScroll> songScroller;
};

}  // namespace skip
