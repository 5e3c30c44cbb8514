/*
 * Shows the music as rows of bars: every few frames a row reads the spectrum, makes a level from 0
 * to 1 for each bar and brings it to the fill of that bar's image. MusicWaver writes the level at
 * once, while MusicWaverFild hands it as a target to the ImageFilledGradation beside each image,
 * which moves the fill a little in each frame. OnCreated has to come first, since it gathers the
 * rows, and a bar's place in its row decides which part of the spectrum it shows.
 */
#include "effects/screens/MusicBars.h"

#include <algorithm>
#include <cmath>

#include "data/state/GameState.h"
#include "effects/places/MusicTexture.h"
#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "resources/audio/AudioManager.h"
#include "shell/core/EventBus.h"
#include "shell/util/ComponentUtil.h"

namespace skip {

static const Registered<ImageFilledGradation> registeredFill{
    "ImageFilledGradation",
    {Field("gradationTimes", &ImageFilledGradation::gradationTimes),
     Field("Performance", &ImageFilledGradation::Performance)}};
static const Registered<MusicWaver> registeredBars{
    "MusicWaver", {Field("rate", &MusicWaver::rate), Field("allSize", &MusicWaver::allSize)}};
static const Registered<MusicWaverFild, MusicWaver> registeredGliding{
    "MusicWaverFild", {Field("Performance", &MusicWaverFild::Performance)}};

namespace {
constexpr int kEvery = 3;  // frames

void Collect(const Object& from, const char* name, std::vector<Ref<Image>>& to) {
  to.clear();
  if (const Object* holder = from.Find(name))
    for (Image* image : ComponentUtil::GetComponentsInChild<Image>(*holder)) to.push_back(image);
}
}  // namespace

void ImageFilledGradation::OnStarted() {
  EventBus::Subscribe(EventNames::ResetAmount, *this, &ImageFilledGradation::ResetAmount);
}

void ImageFilledGradation::ModifyFillAmountValue(float target, bool performance) {
  auto* image = object().Get<Image>();
  if (!image) return;
  if (performance != Performance) {
    Performance = performance;
    gradationTimes += gameState().framOffest;
  }
  // A new glide starts from the fill as it is now, even in the middle of an earlier one: from 0.2
  // to 0.8 in 20 frames is 0.03 a frame. At least one frame keeps the division below from being by
  // zero.
  left = std::max(gradationTimes, 1);
  step = (std::min(target, 1.0f) - image->FillAmount()) / static_cast<float>(left);
}

void ImageFilledGradation::ResetAmount() {
  if (auto* image = object().Get<Image>()) image->SetFillAmount(0);
}

void ImageFilledGradation::OnFrame() {
  if (left <= 0) return;
  --left;
  if (auto* image = object().Get<Image>())
    image->SetFillAmount(Clamp01(image->FillAmount() + step));
}

void MusicWaver::OnCreated() {
  Collect(object(), "bars", lines);
  Collect(object(), "mirrored", mirrored);
}

float MusicWaver::LevelOf(std::size_t bar) const {
  const std::vector<float>& heard = AudioManager::Instance().GetSpectrumData();
  // Higher bars are raised more: bar 4 counts three times, so 0.05 heard there at a rate of 6
  // shows 0.9. Bars beyond the end of the spectrum stay empty.
  return bar < heard.size() ? Clamp01(heard[bar] * rate * (1 + static_cast<float>(bar) / 2)) : 0;
}

void MusicWaver::Show(std::size_t bar, float level) const {
  for (const auto* row : {&lines, &mirrored})
    if (bar < row->size() && (*row)[bar]) (*row)[bar]->SetFillAmount(level);
}

void MusicWaver::OnFrame() {
  if (engine().clock.FrameNumber() % kEvery != 0) return;
  if (allSize > 0) return ShowSteps();
  for (std::size_t i = 0; i < lines.size(); ++i) Show(i, LevelOf(i));
}

// The upper half holds next to nothing and is left out.
void MusicWaver::ShowSteps() const {
  const std::vector<float>& heard = AudioManager::Instance().GetSpectrumData();
  // 128 bins and 8 bars make 8 bins for each bar.
  const std::size_t share = heard.size() / 2 / std::max<std::size_t>(lines.size(), 1);
  for (std::size_t i = 0; i < lines.size(); ++i) {
    float sum = 0;
    for (std::size_t band = i * share; band < (i + 1) * share; ++band) sum += heard[band];
    const auto steps = static_cast<float>(allSize);
    // The 1 makes silence come out as 0. With 10 steps, a sum of 0.5 gives log(1.5) = 0.405, times
    // 20 is 8.1, cut to 8, which shows 0.8.
    Show(i, Clamp01(std::trunc(std::log(sum + 1) * steps * 2) / steps));
  }
}

void MusicWaverFild::OnCreated() {
  MusicWaver::OnCreated();
  // OnFrame takes a remainder by this, so it must not become 0.
  frames = std::max(kEvery + gameState().framOffest, 1);
  for (const auto* row : {&lines, &mirrored})
    for (const Ref<Image>& bar : *row) bar->SetFillAmount(0);
}

void MusicWaverFild::OnFrame() {
  if (engine().clock.FrameNumber() % (Performance ? frames : kEvery) != 0) return;
  // Without new targets the bars finish the glide they are in and then stand still.
  if (!MusicTexture::IsDancing()) return;
  for (std::size_t i = 0; i < lines.size(); ++i)
    for (const auto* row : {&lines, &mirrored})
      if (i < row->size())
        if (auto* bar = (*row)[i]->object().Get<ImageFilledGradation>())
          bar->ModifyFillAmountValue(LevelOf(i), Performance);
}

}  // namespace skip
