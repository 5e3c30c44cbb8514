/*
 * Turns three kinds of data into rows of the developer panel, and taps on those rows into changes
 * of the player's records. A row's Initialize ties its buttons to the Do methods, and OnUpdate
 * writes the record into labels. The star, crown, unlock and trial-count buttons change the record
 * first and then call OnUpdate, so that the row shows the new state. AddChoice builds plain rows
 * of which one is on at a time.
 */
#include "ui/developer/DevRows.h"

#include "data/account/PlayerAccount.h"
#include "data/state/GameState.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "ui/shop/PebbleDeals.h"

namespace skip {

static const Registered<SongInfo> registeredSong{"SongInfo"};
static const Registered<EquipInfo> registeredPebble{"EquipInfo"};
static const Registered<CommandWord> registeredWord{"CommandWord"};

namespace {

constexpr int kMost = 3;

// A record outside 0 to 2 leaves both numbers alone, so the total grows only together with a
// record: 2 becomes 3 and adds one, a further tap adds nothing.
void AddOne(Saved<int> record, Saved<int>& total) {
  if (record < 0 || record >= kMost) return;
  record += 1;
  total += 1;
}

}  // namespace

void AddChoice(Object& list, const std::string& label, bool on, std::function<void()> chosen) {
  Object& row = UIWidget::Copy("developer/TableRow", &list);
  row.Find("label")->Get<Text>()->SetText(label);
  Toggle& toggle = *row.Get<Toggle>();
  toggle.changed.Add(row, [&list, &row, chosen = std::move(chosen)](bool nowOn) {
    // Switching the other rows off comes back here with false and must end at once, or their
    // choices would run too.
    if (!nowOn) return;
    for (Object* other : list.Children())
      if (other != &row) other->Get<Toggle>()->SetOn(false);
    chosen();
  });
  toggle.SetOn(on);
}

void CommandWord::Initialize() {
  OnClick("way", [this] { chosen(); });
}
void CommandWord::OnUpdate() { SetText("label", Data()->word); }

void SongInfo::Initialize() {
  OnClick("star", [this] { DoAddStar(); });
  OnClick("crown", [this] { DoAddCrown(); });
  OnClick("unlock", [this] { DoUnLock(); });
}

void SongInfo::OnUpdate() {
  SetText("name", Data()->Name);
  SetText("stars", std::to_string(Data()->StarNum()));
  SetText("crowns", std::to_string(Data()->CrownNum()));
  SetShown("unlock", Data()->IsUnLock() != 1);
}

void SongInfo::DoAddStar() {
  AddOne(Data()->StarNum(), gameState().mAccount->TotalStar);
  OnUpdate();
}
void SongInfo::DoAddCrown() {
  AddOne(Data()->CrownNum(), gameState().mAccount->TotalCrown);
  OnUpdate();
}
void SongInfo::DoUnLock() {
  if (Data()->IsUnLock() != 1) Data()->SetIsUnLock(1);
  OnUpdate();
}

void EquipInfo::Initialize() {
  OnClick("record", [this] { DoAddRecord(); });
  OnClick("time", [this] { DoTime(); });
}

void EquipInfo::OnUpdate() {
  SetWords("name", Data()->Name);
  SetText("tries", std::to_string(Data()->TryTimes()) + " / " +
                       std::to_string(PebbleDeals::Needed(*Data())));
  SetShown("time", Data()->IsTrying());
}

void EquipInfo::DoAddRecord() {
  // With 5 needed, 3 becomes 4 and there it stays, since 4 + 1 is not below 5.
  if (Data()->TryTimes() + 1 < PebbleDeals::Needed(*Data())) Data()->TryTimes() += 1;
  OnUpdate();
}

void EquipInfo::DoTime() {
  // The start is moved back: a trial of 30 minutes then began 29 minutes and 50 seconds ago, which
  // leaves ten seconds.
  Data()->LastTryDateTime() =
      Now() - std::chrono::minutes(Data()->TryDuration) + std::chrono::seconds(10);
}

}  // namespace skip
