/*
 * Keeps the number of the worn theme and brings it to the screens. WearGroup looks up a group's
 * theme, stores it in gameTuning and tells the listeners; each ThemedGraphic then reads the number
 * back in ApplyTheme and takes its gradient and picture from it. The ThemeManager with the colour
 * lists is read from the original of a template, and without it the graphics stay as they are.
 */
#include "effects/gradients/Themes.h"

#include "data/tables/SmallTables.h"
#include "effects/gradients/UIGradient.h"
#include "engine/core/Engine.h"
#include "engine/core/Prototype.h"
#include "engine/core/Registered.h"
#include "engine/ui/Image.h"
#include "shell/GameTuning.h"

namespace skip {

// Pairs each ThemeType with its name; a value added to the enum needs a row here to have one.
template <>
inline constexpr EnumName<ThemeType> kEnumNames<ThemeType>[] = {
    {"Theme", ThemeType::Theme}, {"Top", ThemeType::Top}, {"Bottom", ThemeType::Bottom}};

static const Registered<ThemeManager> registeredManager{
    "ThemeManager",
    {Field("ThemeList", &ThemeManager::ThemeList), Field("TopList", &ThemeManager::TopList),
     Field("BackList", &ThemeManager::BackList)}};
static const Registered<ThemedGraphic> registeredGraphic{
    "ThemedGraphic",
    {Field("mThemeType", &ThemedGraphic::mThemeType), Field("mImage", &ThemedGraphic::mImage),
     Field("mSprites", &ThemedGraphic::mSprites), Field("faderImage", &ThemedGraphic::faderImage),
     Field("checkFader", &ThemedGraphic::checkFader)}};

namespace {
constexpr const char* kThemes = "ui/Themes";
constexpr float kFade = 1;
}  // namespace

ThemeManager* ThemeManager::Instance() {
  const Template themes = engine().templates->Load(kThemes);
  return themes ? themes->Original().Get<ThemeManager>() : nullptr;
}

Listeners<>& ThemeManager::OnThemeChangeHandler() { return engine().Own<Listeners<>>(); }

void ThemeManager::WearGroup(int group) {
  const Held<GroupThemeData> row = GroupThemeTable::Instance().GetItem(group);
  // An unknown group or the theme already worn tells nobody, so no cover fades for nothing.
  if (!row || row->ThemeId == gameTuning().currentTheme) return;
  // Stored before the telling, since ApplyTheme reads the number from here.
  gameTuning().currentTheme = row->ThemeId;
  ChangeTheme();
}

// Gives null for a number outside the list. The pointer leads into the list itself and holds only
// until that list changes.
const Gradient* ThemeManager::At(const std::vector<Gradient>& list, int style) {
  return style >= 0 && style < static_cast<int>(list.size())
             ? &list[static_cast<std::size_t>(style)]
             : nullptr;
}

void ThemedGraphic::OnCreated() {
  // Found before ApplyTheme runs, which would otherwise leave the gradient unpainted.
  mGradient = object().Get<UIGradient>();
  if (!ThemeManager::Instance()) return;
  ThemeManager::OnThemeChangeHandler().Add(*this, [this] { ApplyTheme(); });
  ApplyTheme();
}

// Shows the cover in full, lets its alpha sink to 0 within a second and then switches its object
// off. Without a cover nothing happens.
void ThemedGraphic::FadeAway(const Ref<Image>& cover) {
  if (!cover) return;
  cover->SetAlpha(1);
  cover->object().SetActive(true);
  Animate(
      *cover, [cover] { return cover->GetColor().a; },
      [cover](float alpha) { cover->SetAlpha(alpha); }, 0, kFade)
      .OnComplete([cover] {
        // Tested again, as this runs only when the second is over.
        if (cover) cover->object().SetActive(false);
      });
}

void ThemedGraphic::ApplyTheme() {
  const ThemeManager* themes = ThemeManager::Instance();
  if (!themes) return;
  const int theme = gameTuning().currentTheme;
  // The type Theme takes no colours here, so such a graphic changes only its picture.
  const Gradient* colors = mThemeType == ThemeType::Top      ? themes->GetTopTheme(theme)
                           : mThemeType == ThemeType::Bottom ? themes->GetTheme(theme)
                                                             : nullptr;
  if (mThemeType == ThemeType::Bottom) {
    FadeAway(faderImage);
    // Must come before mImage changes below: checkFader takes over the old picture and fades away
    // above the new one.
    if (checkFader && mImage) checkFader->SetSprite(mImage->GetSprite());
    FadeAway(checkFader);
  }
  if (colors && mGradient) mGradient->SetEffectGradient(*colors);
  // A theme without a picture of its own keeps the one shown so far.
  if (mImage && theme >= 0 && theme < static_cast<int>(mSprites.size()))
    mImage->SetSprite(mSprites[static_cast<std::size_t>(theme)]);
}

}  // namespace skip
