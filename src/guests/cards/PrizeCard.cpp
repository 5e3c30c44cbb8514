/*
 * Shows one card turning from its back to its prize. TurnOver() keeps its own copy of the data,
 * sets up the face and the prize, then starts the timed show; taps are passed on through onBack
 * and onButton, so what they do is up to the owner. The quality picks the light, the sound and the
 * pace, while RewardCardData::Button() decides which picture, words and controls appear.
 */
#include "guests/cards/PrizeCard.h"

#include <array>

#include "engine/core/Engine.h"
#include "engine/render/Animator.h"
#include "engine/render/ParticleSystem.h"
#include "engine/ui/Image.h"
#include "guests/cards/CardRewardSongTryPlay.h"
#include "hub/GameFlow.h"
#include "shell/TextKeys.h"
#include "shell/doors/Adverts.h"
#include "ui/parts/UI3DItem.h"
#include "ui/sprites/SpriteManager.h"
#include "ui/text/Amount.h"

namespace skip {

static const Registered<PrizeCard> registered{"PrizeCard"};

namespace {

struct Look {
  std::string_view seal, gems, sound;
  Color light;
};
// One row for each CardQuality, in the order of the enum, because LookOf() uses the value as an
// index. A quality without a row makes at() throw.
constexpr std::array kLooks{
    Look{"sealB", "gem1", "card_1", {0.65f, 0.55f, 0.98f, 1}},
    Look{"sealA", "gem2", "card_2", {0.36f, 0.88f, 0.9f, 1}},
    Look{"sealS", "gem3", "card_2", {1, 0.82f, 0.4f, 1}},
};
const Look& LookOf(CardQuality quality) { return kLooks.at(static_cast<std::size_t>(quality)); }

}  // namespace

void PrizeCard::Initialize() {
  OnClick("back", [this] {
    if (!open && onBack) onBack();
  });
  OnClick("button", [this] {
    if (onButton) onButton();
  });
}

void PrizeCard::TurnOver(const RewardCardData& card) {
  EnsureInitialized();
  prize = card;
  // Set before the turning starts, so a tap on the back during the animation no longer reaches
  // onBack.
  open = true;
  ShowFace();
  ShowPrize();
  Run(Reveal());
}

void PrizeCard::ShowFace() {
  const Look& look = LookOf(prize.cardQuality);
  // A pebble keeps the rank that it has on the shelf.
  Need<Image>("seal").SetSprite(prize.skinData ? "seal" + prize.skinData->SkinRank
                                               : std::string(look.seal));
  Need<Image>("light").SetSprite(engine().random.Chance(0.5f) ? "cardLight1" : "cardLight2");
  // Only the tint changes; each image keeps the alpha it has.
  for (const char* part : {"light", "glow"})
    Need<Image>(part).SetColor(look.light.WithAlpha(Need<Image>(part).GetColor().a));
  Need<ParticleSystem>("sparks").color = {look.light, Color(1, 1, 1, 1)};
}

void PrizeCard::ShowPrize() {
  const BtnType button = prize.Button();
  const auto words = [this](std::string_view key) { SetWords("label", key); };
  SetShown("bonus", button == BtnType::Equip);
  SetShown("covers", button == BtnType::Open);
  SetShown("picture", button != BtnType::Open);
  SetShown("five", button == BtnType::Video);
  SetShown("tryPlay", button == BtnType::Play);
  Image& picture = Need<Image>("picture");
  switch (button) {
    case BtnType::Video:
      picture.SetSprite(LookOf(prize.cardQuality).gems);
      SetText("prizeName", AmountText(prize.DiamonCount));
      // The factor must match kTimes in CardRewardWnd.cpp, which sets what is really credited: 20
      // gems show as +100.
      SetText("label", "+" + AmountText(prize.DiamonCount * 5));
      break;
    case BtnType::Equip:
      picture.SetSprite(SpriteManager::GetSprite(prize.skinData->IconStr));
      SetWords("prizeName", prize.skinData->Name);
      ShowBonusMark(*this, *prize.skinData);
      words(TextKeys::RewardPlay);  // in the next song
      break;
    case BtnType::Open:
      // A drawn pack holds 3 or 5 songs, so three covers can be filled either way; at() would
      // throw on a shorter one.
      for (int i = 0; i < 3; ++i)
        Need<Image>("cover" + std::to_string(i))
            .SetSprite(SpriteManager::GetCover(prize.songs.at(static_cast<std::size_t>(i))->Cover));
      SetWords("prizeName", prize.songs.size() == 3 ? "pack_middle" : "pack_high");
      words(TextKeys::MenuSongs);
      break;
    case BtnType::Play:
      picture.SetSprite(SpriteManager::GetCover(prize.songs.front()->Cover));
      SetText("prizeName", prize.songs.front()->Name);
      words(TextKeys::RewardPlay);
      Need<CardRewardSongTryPlay>("tryPlay").SetData(prize.songs.front());
      break;
  }
}

// The best ones take a breath before they say what can be done with them.
Sequence PrizeCard::Reveal() {
  // Hidden until the end of the show, which comes after 0.3 + 0.4 + 0.6 = 1.3 seconds for High and
  // after 1 second for the others.
  SetShown("button", false);
  Need<Animator>("turning").Play("turn");
  co_await Seconds{0.3f};
  GameFlow::PlaySound(LookOf(prize.cardQuality).sound);
  co_await Seconds{0.4f};
  if (prize.cardQuality != CardQuality::Normal) Need<ParticleSystem>("sparks").Play();
  SetShown("rays", prize.cardQuality == CardQuality::High);
  co_await Seconds{prize.cardQuality == CardQuality::High ? 0.6f : 0.3f};
  // Only the button for more gems depends on an ad, so it stays hidden where none are offered. The
  // other prizes get theirs regardless.
  SetShown("button", prize.Button() != BtnType::Video || adverts().AreOffered());
}

}  // namespace skip
