/*
 * Decides which test group a player belongs to and remembers it together with a signature of the
 * table and the game's version. GetChannel is the way in: it keeps a saved group until the
 * signature differs, then draws by the shares for new or for old players. With no rows, the saved
 * group stands as it is.
 */
#include "data/tables/ChannelTable.h"

#include "engine/core/Engine.h"
#include "shell/GameConst.h"
#include "shell/core/GameLog.h"
#include "shell/debug/Commands.h"
#include "shell/prefs/Saved.h"
#include "shell/util/MathUtil.h"

namespace skip {
namespace {

// Made without the read hook that SavedSettings puts on the same key; that hook calls GetChannel,
// which would then call itself without end.
Saved<std::string> Channel() { return Saved<std::string>("OtherChannel"); }
Saved<std::string> Signature() { return Saved<std::string>("ChannelTableSignature"); }
Saved<std::string> Version() { return Saved<std::string>("ChannelVersion"); }

// The row on which a throw between 0 and 1 lands; none when the shares do not reach it.
Held<ChannelData> Draw(const std::vector<Held<ChannelData>>& rows, float ChannelData::*share) {
  // With shares of 0.2 and 0.3 the sums are 0.2 and 0.5: a throw of 0.4 takes the second row, one
  // of 0.7 takes none.
  const float thrown = engine().random.Unit();
  float sum = 0;
  for (const auto& row : rows) {
    sum += (*row).*share;
    if (thrown <= sum) return row;
  }
  return nullptr;
}

}  // namespace

const std::vector<Column>& ChannelData::Columns() {
  static const std::vector<Column> columns{{"Id", &ChannelData::Id},
                                           {"Name", &ChannelData::Name},
                                           {"Percent", &ChannelData::Percent},
                                           {"PercentOldUser", &ChannelData::PercentOldUser}};
  return columns;
}

std::string ChannelTable::GetChannel() {
  if (rows.empty()) return Channel();
  const bool drawn = !Channel().Get().empty();
  if (drawn && !CheckTableChanged()) return Channel();
  // Version is written only in the other branch, so it names the version of the last draw as a new
  // player.
  if (drawn && Version() == GameConst::AppVersion) {
    DrawOldUserChannel();
  } else {
    DrawNewUserChannel();
    Version() = std::string(GameConst::AppVersion);
  }
  // A first draw skips the check above, as drawn is false. Without this call no signature would be
  // saved, and the next run would take the table for changed.
  CheckTableChanged();
  GameLog::Info("Test group: {0}", Channel().Get());
  return Channel();
}

void ChannelTable::ShowText() const {
  int place = 0;
  for (const auto& row : rows)
    GameLog::Error("{0} group, {1}: {2} of the new players, {3} of the old ones",
                   MathUtil::ToNO(++place), row->Name, MathUtil::ToPercent(row->Percent),
                   MathUtil::ToPercent(row->PercentOldUser));
}
static const RegisteredCommand shares{105, "shares", [] { ChannelTable::Instance().ShowText(); }};

void ChannelTable::DrawNewUserChannel() {
  const auto row = Draw(rows, &ChannelData::Percent);
  Channel() = (row ? row : rows.front())->Name;
}

void ChannelTable::DrawOldUserChannel() {
  // A group that is still listed with a share for old players is kept. Otherwise a throw that
  // reaches no row also leaves the old name in place.
  for (const auto& row : rows)
    if (Channel() == row->Name && row->PercentOldUser > 0) return;
  if (const auto row = Draw(rows, &ChannelData::PercentOldUser)) Channel() = row->Name;
}

bool ChannelTable::CheckTableChanged() {
  if (tableChecked) return false;
  tableChecked = true;
  std::string signature;
  // PercentOldUser is left out, so changing that share alone starts no new draw.
  for (const auto& row : rows) signature += row->Name + NumberText(row->Percent);
  const bool changed = Signature() != signature;
  Signature() = signature;
  return changed;
}

}  // namespace skip
