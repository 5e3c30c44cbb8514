/*
 * Two click takers that work independently: one scales its object down and back by two tweens in a
 * row, the other plays the click sound.
 */
#include "ui/parts/ButtonFeedback.h"

#include "engine/core/Registered.h"
#include "engine/core/Tween.h"
#include "hub/GameFlow.h"
#include "shell/GameConst.h"

namespace skip {

static const Registered<ButtonAnimat> registeredAnimat{"ButtonAnimat"};
static const Registered<ButtonSound> registeredSound{"ButtonSound"};

namespace {
constexpr float kPressed = 0.8f;  // share of the size
constexpr float kMove = 0.2f;
}  // namespace

// Kept from the start, since a click during a tween would find a scale in between.
void ButtonAnimat::OnCreated() { rest = object().LocalScale(); }

void ButtonAnimat::OnClick(const PointerEvent&) {
  ScaleTo(object(), rest * kPressed, kMove).OnComplete([this] { ScaleTo(object(), rest, kMove); });
}

void ButtonSound::OnClick(const PointerEvent&) { GameFlow::PlaySound(GameConst::Sound_Click); }

}  // namespace skip
