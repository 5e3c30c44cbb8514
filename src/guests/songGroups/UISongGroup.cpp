/*
 * Fills one group: a title with its picture, then the songs and perhaps a pebble, stacked
 * downwards. The list of places is also the measure of the height, so it has to hold each row that
 * is laid out.
 */
#include "guests/songGroups/UISongGroup.h"

#include "engine/ui/Image.h"
#include "engine/ui/Rect.h"
#include "guests/songGroups/UIInsertItem.h"

namespace skip {

static const Registered<UISongGroup> registered{"UISongGroup"};

void UISongGroup::OnUpdate() {
  constexpr int kPictures = 4;  // they come round again
  // Groups 1 to 4 get pictures 1 to 4, and group 5 gets picture 1 again.
  const int picture = 1 + (GroupId - 1) % kPictures;
  Need<Image>("mTitleBack").SetSprite("songGroup" + std::to_string(picture));
  for (const Ref<Object>& place : std::exchange(places, {}))
    if (place) place->Destroy();
  for (const SongRef& song : Data()) {
    AddPlace("parts/GroupSong").Get<UISongContainer>()->Show({song});
    // Asked after each song, so the pebble becomes the seventh place; a group of fewer than six
    // songs has no row for it.
    if (pebble && places.size() == kBeforePebble)
      AddPlace("parts/PebbleRow").GetBelow<UIInsertItem>(true)->SetData(pebble);
  }
  Rect& rect = *object().GetRect();
  rect.SetSize({rect.Width(), GroupHeight()});
}

Object& UISongGroup::AddPlace(const std::string& part) {
  Object& place = UIWidget::Copy(part, &object());
  place.SetName(std::to_string(places.size() + 1));
  // Measured before the new place joins the list: below a title of 80 and two rows of 100, the
  // third starts at -280.
  place.GetRect()->SetAnchoredPosition({0, -GroupHeight()});
  places.push_back(&place);
  return place;
}

float UISongGroup::GroupHeight() const {
  float height = Need("title").GetRect()->Height();
  for (const Ref<Object>& place : places) height += place->GetRect()->Height();
  return height;
}

}  // namespace skip
