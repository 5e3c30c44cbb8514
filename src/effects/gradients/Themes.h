#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Listeners.h"
#include "engine/core/Tween.h"
#include "engine/render/Gradient.h"
#include "engine/render/Texture.h"

namespace skip {

class Image;
class UIGradient;

// The colours that the screens can wear, by number: one for each place, so that
// home remembers where one has played last. They stand in templates/ui/Themes.
class ThemeManager : public Component {
 public:
  std::vector<Gradient> ThemeList, TopList, BackList;  // of what is below, above and behind

  static ThemeManager* Instance();  // none when it is missing
  const Gradient* GetTheme(int style) const { return At(ThemeList, style); }
  const Gradient* GetTopTheme(int style) const { return At(TopList, style); }
  const Gradient* GetBackTheme(int style) const { return At(BackList, style); }

  static Listeners<>& OnThemeChangeHandler();
  static void ChangeTheme() { OnThemeChangeHandler().Tell(); }
  // Of the place with this number in the table of themes, from now on.
  static void WearGroup(int group);

 private:
  static const Gradient* At(const std::vector<Gradient>& list, int style);
};

enum class ThemeType { Theme = 0, Top = 1, Bottom = 2 };

// A part of a screen that wears the theme: its gradient, and a picture of its own for each.
class ThemedGraphic : public Component {
 public:
  ThemeType mThemeType = ThemeType::Theme;
  Ref<Image> mImage;
  std::vector<SpriteRef> mSprites;
  Ref<Image> faderImage, checkFader;  // cover the change of what is below

  void ApplyTheme();
  void OnCreated() override;

 private:
  void FadeAway(const Ref<Image>& cover);
  Ref<UIGradient> mGradient;
};

}  // namespace skip
