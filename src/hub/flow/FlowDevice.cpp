#include "data/state/GameState.h"
#include "engine/host/Device.h"
#include "engine/render/Renderer.h"
#include "hub/GameFlow.h"
#include "shell/GameSettings.h"
#include "shell/MessageNames.h"
#include "shell/TextKeys.h"

namespace skip::GameFlow {
namespace {

void OpenPage(const char* setting) {
  const std::string& page = gameSettings().Text(setting);
  if (page.empty()) return;
  engine().messages->Send(MessageNames::SetAppOpenCooling);
  engine().device->OpenAddress(page);
}

int ScaleForMemory() {
  const float gigabytes = gameState().GetMemoryLevel();
  return gigabytes <= 2 ? 60 : gigabytes <= 3 ? 70 : gigabytes <= 4 ? 80 : 100;
}

}  // namespace

void RateUs() { OpenPage(SettingNames::StorePage); }
void Privacy() { OpenPage(SettingNames::PrivacyPolicy); }
void TermOfService() { OpenPage(SettingNames::TermsOfService); }
void AboutUs() { OpenPage(SettingNames::AboutPage); }

void DoShareAppStore(const std::string& text) {
  const std::string& store = gameSettings().Text(SettingNames::StorePage);
  engine().device->SetClipboard(store.empty() ? text : text + ' ' + store);
  ShowToast(TextKeys::ShareCopied);
}

void Vibrate(std::int64_t milliseconds) {
  if (gameState().IsVibrate == 1) engine().device->Vibrate(static_cast<int>(milliseconds));
}

void SetLowResolution(int percent) {
  engine().renderer->SetRenderScale((percent == 80 ? ScaleForMemory() : percent) / 100.0f);
}

void SetVisualEffects(bool on) {
  gameState().IsLowLevel = !on;
  engine().renderer->SetBackgroundScale(on ? 1 : 0.5f);
  engine().messages->Send(MessageNames::VisualEffects, on);
}

}  // namespace skip::GameFlow
