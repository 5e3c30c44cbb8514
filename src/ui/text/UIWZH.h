#pragma once

#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "ui/text/ItemDataStore.h"

namespace skip {

// The languages of the game, by the names under which they are saved.
enum class LangEnum {
  English,
  Arabic,
  ChineseSimplified,
  ChineseTraditional,
  French,
  German,
  Indonesian,
  Italian,
  Japanese,
  Korean,
  Portuguese,
  Russian,
  Spanish,
  Thai,
  Vietnamese
};

// The places of a screen's controls in one language, in the order of its list.
struct UIAdjust {
  LangEnum type = LangEnum::English;
  std::vector<Vec2> trans;
  std::vector<int> sizeFont;  // 0: no text
  std::vector<Vec2> delta;
  void Init(LangEnum language, const std::vector<itemData>& items);
};

// Moves some controls of a screen where a language needs more room than others.
// One without a layout of its own takes that of English.
//
// To make a layout: move the controls, then `layout-keep ID` in the developer panel
// writes it into a file; `layout-read ID` brings the file back onto the screen.
class UIWZH : public Component {
 public:
  int UIId = 0;
  std::vector<Ref<Object>> mItems;
  std::vector<UIAdjust> adjusts;  // the first of each language counts
  LangEnum type = LangEnum::English;

  void ApplyLanguaglePos(LangEnum language);
  void ApplyPresentLanguage();
  void AddOrUpdataOneLangUIPos();  // takes the controls as they stand now
  void UpdataOneUI() const;        // all layouts to the store, and the store to its file
  void ResetFromText();            // all layouts from the store

  void OnCreated() override;
  void OnDestroyed() override;

 private:
  UIAdjust* Find(LangEnum language);
};

}  // namespace skip
