/*
 * Builds the song list of home as a column of groups, sorted by level and cut to a fixed number of
 * places. OnUpdate throws the old groups away, makes new ones from top to bottom and sizes the
 * scrolled content to fit. Positions are the content's y: 0 is the top, and it grows as the list
 * moves up.
 */
#include "guests/songGroups/SongGroups.h"

#include "engine/core/Tween.h"
#include "engine/ui/Rect.h"
#include "engine/ui/ScrollArea.h"
#include "guests/songGroups/UISongGroup.h"

namespace skip {

static const Registered<SongGroups> registered{"SongGroups"};

namespace {
constexpr float kWayUp = 0.25f;  // seconds
constexpr float kClear = 240;    // the last song comes up from behind the game's tabs
}  // namespace

void SongGroups::Initialize() { area = object().Get<ScrollArea>(); }

void SongGroups::OnUpdate() {
  for (const Ref<UISongGroup>& group : std::exchange(groups, {}))
    if (group) group->object().Destroy();
  std::map<int, SongList> levels;
  for (const SongRow& row : Data()) levels[row.song->Level].push_back(row.song);

  WeaponRef pebble = WeaponTable::Instance().GetInsertWeapon();
  std::size_t number = 1;
  float height = 0;
  for (const auto& [level, songs] : levels) {
    for (auto first = songs.begin(); first != songs.end();) {
      // The pebble takes one place of the first group. With 23 songs of one level and a pebble,
      // the groups hold 9, 10 and 4 songs, titled 1 to 9, 10 to 19 and 20 to 23; the numbers run
      // on into the next level.
      const std::size_t room = UISongGroup::kPlaces - (pebble ? 1 : 0);
      const auto end = first + std::min<std::ptrdiff_t>(room, songs.end() - first);
      UISongGroup& group = UIWidget::Create<UISongGroup>(area->Content());
      group.GroupId = static_cast<int>(groups.size()) + 1;
      group.pebble = std::exchange(pebble, nullptr);
      group.SetTitle("song_group", number, number + (end - first) - 1);
      // Comes after GroupId and pebble, which the group reads while it fills itself, and before
      // GroupHeight, which counts the places made then.
      group.SetData({first, end});
      group.object().GetRect()->SetAnchoredPosition({0, -height});
      groups.push_back(&group);
      height += group.GroupHeight();
      number += end - first;
      first = end;
    }
  }
  Rect& content = *area->Content()->GetRect();
  content.SetSize({content.Width(), height + kClear});
  MoveTo(0);
}

float SongGroups::CurrentPosition() const {
  return area->Content()->GetRect()->AnchoredPosition().y;
}

void SongGroups::MoveTo(float position) {
  area->Stop();
  area->Content()->GetRect()->SetAnchoredPosition({0, position});
}

void SongGroups::MoveToTop() {
  area->Stop();
  Animate(
      *this, [this] { return CurrentPosition(); }, [this](float place) { MoveTo(place); }, 0,
      kWayUp);
}

void SongGroups::ForEachRow(const RowAction& action) const {
  for (const Ref<UISongGroup>& group : groups) {
    // Both offsets point down as negative y. A group at -500 with a place at -120 gives 620 from
    // the top of the content. The pebble's row is handed on like the songs.
    const float top = -group->object().GetRect()->AnchoredPosition().y;
    for (const Ref<Object>& place : group->Places())
      action(*place, top - place->GetRect()->AnchoredPosition().y);
  }
}

}  // namespace skip
