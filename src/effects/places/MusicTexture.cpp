/*
 * Smooths the spectrum from the AudioManager band by band and writes it into a small texture that
 * the given materials share, so one update in OnFrame reaches them all. OnStarted must have made
 * the texture and the 64 kept values before that. While nothing dances, the last picture stays.
 */
#include "effects/places/MusicTexture.h"

#include <algorithm>
#include <array>
#include <cstdint>

#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "engine/render/Texture.h"
#include "gameplay/song/GameScene.h"
#include "hub/GameFlow.h"
#include "resources/audio/AudioManager.h"

namespace skip {

class MainUIWnd;
class ReviveWnd;

template <>
inline constexpr EnumName<FilterMode> kEnumNames<FilterMode>[] = {
    {"Point", FilterMode::Point}, {"Bilinear", FilterMode::Bilinear}};

static const Registered<MusicTexture> registered{
    "MusicTexture",
    {Field("material", &MusicTexture::material), Field("shownBy", &MusicTexture::shownBy),
     Field("delay", &MusicTexture::delay), Field("multiplyer", &MusicTexture::multiplyer),
     Field("filterMode", &MusicTexture::filterMode)}};

bool MusicTexture::IsDancing() {
  return GameScene::Plays() || GameFlow::Exist<MainUIWnd>() || GameFlow::Exist<ReviveWnd>();
}

void MusicTexture::OnStarted() {
  spactrumDataDelay.assign(kBands, 0);
  const std::array<std::uint32_t, kBands> silence{};
  dataTexture = Texture::Make(kBands, 1, Texture::Format::Rgba8, silence.data(),
                              filterMode == FilterMode::Bilinear);
  if (material) material->Set("spectrum", dataTexture);
  for (const MaterialRef& other : shownBy)
    if (other) other->Set("spectrum", dataTexture);
}

void MusicTexture::OnFrame() {
  if (!IsDancing()) return;
  const std::vector<float>& heard = AudioManager::Instance().GetSpectrumData();
  if (heard.empty()) return;
  const float step = delay * engine().clock.FrameTime();
  std::array<std::uint32_t, kBands> pixels{};
  for (std::size_t i = 0; i < pixels.size(); ++i) {
    float& value = spactrumDataDelay[i];
    // When fewer than 64 bands are heard, the last one is repeated: with 32, pixels 31 to 63 all
    // show band 31.
    const float target = heard[std::min(i, heard.size() - 1)] * multiplyer;
    // At a `delay` of 0.6 and 60 frames a second the step is 0.01, so 0.5 rises to 0.51 on its way
    // to 0.8.
    value = target > value ? std::min(value + step, target) : std::max(value - step, 0.0f);
    // Values above 1 are cut for the picture alone. 0.5 becomes 128, in the lowest byte of the
    // pixel; the other three stay 0.
    pixels[i] = static_cast<std::uint32_t>(std::min(value, 1.0f) * 255 + 0.5f);
  }
  dataTexture->Update(0, 0, kBands, 1, pixels.data());
}

}  // namespace skip
