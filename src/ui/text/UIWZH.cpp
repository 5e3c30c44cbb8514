#include "ui/text/UIWZH.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "data/state/GameState.h"
#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "engine/core/World.h"
#include "engine/ui/Text.h"
#include "shell/core/GameLog.h"
#include "shell/debug/Commands.h"
#include "shell/util/Numbers.h"
#include "ui/text/LanguageManager.h"

namespace skip {

template <>
inline constexpr EnumName<LangEnum> kEnumNames<LangEnum>[] = {
    {"English", LangEnum::English},
    {"Arabic", LangEnum::Arabic},
    {"ChineseSimplified", LangEnum::ChineseSimplified},
    {"ChineseTraditional", LangEnum::ChineseTraditional},
    {"French", LangEnum::French},
    {"German", LangEnum::German},
    {"Indonesian", LangEnum::Indonesian},
    {"Italian", LangEnum::Italian},
    {"Japanese", LangEnum::Japanese},
    {"Korean", LangEnum::Korean},
    {"Portuguese", LangEnum::Portuguese},
    {"Russian", LangEnum::Russian},
    {"Spanish", LangEnum::Spanish},
    {"Thai", LangEnum::Thai},
    {"Vietnamese", LangEnum::Vietnamese}};

// { "type": "French", "items": [[x, y, font size, width, height], …] }
static void ReadAuthored(const Authored& from, UIAdjust& to) {
  ReadAuthored(from.Member("type"), to.type);
  const Authored items = from.Member("items");
  for (int i = 0; i < items.Size(); ++i) {
    const auto number = [&](int at) { return static_cast<float>(items.At(i).At(at).Number()); };
    to.trans.push_back({number(0), number(1)});
    to.sizeFont.push_back(static_cast<int>(number(2)));
    to.delta.push_back({number(3), number(4)});
  }
}

static const Registered<UIWZH> registered{
    "UIWZH",
    {Field("UIId", &UIWZH::UIId), Field("mItems", &UIWZH::mItems),
     Field("adjusts", &UIWZH::adjusts)}};

namespace {

UIWZH* OnScreen(int id) {
  const std::vector<UIWZH*> all = engine().world->FindComponents<UIWZH>();
  const auto found = std::ranges::find(all, id, &UIWZH::UIId);
  if (found == all.end()) GameLog::Warn("There is no layout {0} on the screen", id);
  return found == all.end() ? nullptr : *found;
}

// The language that one sees; none for one that has no layouts of its own.
std::optional<LangEnum> Seen() {
  const std::string language = gameState().Language;
  for (const auto& [name, value] : kEnumNames<LangEnum>)
    if (name == language) return value;
  return {};
}

const RegisteredCommand keep{75, "layout-keep", [](int id) {
                               UIWZH* layout = OnScreen(id);
                               if (!layout) return;
                               const auto seen = Seen();
                               if (!seen)
                                 return GameLog::Warn("{0} takes the layout of English",
                                                      gameState().Language.Get());
                               layout->type = *seen;
                               layout->AddOrUpdataOneLangUIPos();
                               layout->UpdataOneUI();
                             }};
const RegisteredCommand read{76, "layout-read", [](int id) {
                               if (UIWZH* layout = OnScreen(id)) {
                                 ItemDataStore::Instance().ReadFromText();
                                 layout->ResetFromText();
                                 layout->ApplyPresentLanguage();
                               }
                             }};
const RegisteredCommand print{85, "layout-log", [] { ItemDataStore::Instance().PrintMData(); }};

std::string KeyOf(int id, LangEnum language) {
  return NumberText(id) + "/" + NumberText(static_cast<int>(language));
}

}  // namespace

void UIAdjust::Init(LangEnum language, const std::vector<itemData>& items) {
  type = language;
  for (const itemData& item : items) {
    trans.push_back(item.v2);
    sizeFont.push_back(item.fontSize);
    delta.push_back(item.deltaSize);
  }
}

void UIWZH::OnCreated() {
  LanguageManager::Instance().OnLanguageChange.Add(*this, [this] { ApplyPresentLanguage(); });
  ApplyPresentLanguage();
}

void UIWZH::OnDestroyed() { LanguageManager::Instance().OnLanguageChange.Remove(*this); }

void UIWZH::ApplyPresentLanguage() {
  const auto seen = Seen();
  if (!seen || !Find(*seen)) return ApplyLanguaglePos(LangEnum::English);
  type = *seen;
  ApplyLanguaglePos(type);
}

UIAdjust* UIWZH::Find(LangEnum language) {
  const auto found = std::ranges::find(adjusts, language, &UIAdjust::type);
  return found == adjusts.end() ? nullptr : &*found;
}

void UIWZH::ApplyLanguaglePos(LangEnum language) {
  const UIAdjust* layout = Find(language);
  if (!layout && !adjusts.empty()) layout = &adjusts.front();
  if (!layout) return;
  for (std::size_t i = 0; i < std::min(mItems.size(), layout->trans.size()); ++i) {
    if (!mItems[i]) continue;
    Rect& rect = mItems[i]->EnsureRect();
    rect.SetAnchoredPosition(layout->trans[i]);
    rect.SetSizeDelta(layout->delta[i]);
    auto* text = mItems[i]->Get<Text>();
    if (text && layout->sizeFont[i]) text->SetFontSize(static_cast<float>(layout->sizeFont[i]));
  }
}

void UIWZH::AddOrUpdataOneLangUIPos() {
  std::vector<itemData> items;
  for (const Ref<Object>& item : mItems) {
    const auto* text = item->Get<Text>();
    items.push_back({item->EnsureRect().AnchoredPosition(),
                     text ? static_cast<int>(std::lround(text->FontSize())) : 0,
                     item->EnsureRect().SizeDelta()});
  }
  UIAdjust now;
  now.Init(type, items);
  if (UIAdjust* before = Find(type))
    *before = now;
  else
    adjusts.push_back(now);
}

void UIWZH::UpdataOneUI() const {
  ItemDataStore& store = ItemDataStore::Instance();
  for (const UIAdjust& layout : adjusts) {
    std::vector<itemData>& items = store.mData[KeyOf(UIId, layout.type)];
    items.clear();
    for (std::size_t i = 0; i < layout.trans.size(); ++i)
      items.push_back({layout.trans[i], layout.sizeFont[i], layout.delta[i]});
  }
  store.WriteToText();
}

void UIWZH::ResetFromText() {
  adjusts.clear();
  const std::string own = NumberText(UIId) + "/";
  for (const auto& [key, items] : ItemDataStore::Instance().mData) {
    if (!key.starts_with(own)) continue;
    const auto language = ParseInt(key.substr(own.size()));
    if (!language) return GameLog::Error("A layout is of no language: {0}", key);
    adjusts.emplace_back().Init(static_cast<LangEnum>(*language), items);
  }
}

}  // namespace skip
