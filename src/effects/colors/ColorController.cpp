/*
 * Keeps the scene at one mood of a colour table and leads it to the next. Init reads the table and
 * SetOriginalColor paints a mood at once, while StartChangeColor goes through ChangeTo, which
 * works out a step for each row. OnFrame adds these steps frame by frame and at last paints the
 * exact target. Materials and particle systems register under the names of rows, whether or not a
 * table has been read yet. BeginLight puts a tinted colour behind the moods until EndLight takes
 * it away, and in between StartChangeColor only notes its target.
 */
#include "effects/colors/ColorController.h"

#include <algorithm>

#include "data/state/GameState.h"
#include "data/tables/PlaceNumbers.h"
#include "data/tables/ThemeColorTable.h"
#include "effects/colors/MaterialColorRecord.h"
#include "engine/core/Engine.h"
#include "engine/core/Registered.h"
#include "engine/files/Files.h"
#include "hub/GameFlow.h"
#include "shell/MessageNames.h"
#include "shell/core/EventBus.h"
#include "shell/core/GameLog.h"

namespace skip {

class ShopWnd;

static const Registered<ColorController> registered{
    "ColorController",
    {Field("duration", &ColorController::duration), Field("table", &ColorController::table),
     Field("mLight", &ColorController::mLight)}};

namespace {

constexpr float kStepInterval = 1.0f / 30;  // how long a step is meant to be
constexpr const char* kTables = "colors/";
constexpr const char* kDefaultTable = "Default";
constexpr int kSnow = 10;  // a weather
constexpr const char* kAccents[] = {"#5CE1E6", "#A78BFA", "#FFD166"};

template <class List, class T>
bool Contains(const List& list, const T& item) {
  return std::any_of(list.begin(), list.end(),
                     [&](const auto& entry) { return entry.Get() == &item; });
}

// The name stays in the map with an empty list, so the next record to register under it counts as
// the first again.
template <class Map, class T>
void Remove(Map& map, const std::string& id, const T& item) {
  const auto list = map.find(id);
  if (list != map.end())
    std::erase_if(list->second, [&](const auto& entry) { return entry.Get() == &item; });
}

}  // namespace

ColorController* ColorController::Instance() { return engine().Own<Ref<ColorController>>().Get(); }

void ColorController::OnCreated() { engine().Own<Ref<ColorController>>() = this; }

// Where no song is on, the scene shows its first mood.
void ColorController::OnStarted() {
  // A table that has been read before the start is kept, together with the mood it shows.
  if (!colorConfigs.Empty() || table.empty()) return;
  Init(table);
  SetOriginalColor(0);
}

void ColorController::Init(const std::string& sceneName) {
  // Read builds rows without a light behind them, so an EndLight after it would cut their colours
  // down to none. Clearing the mark here makes that EndLight do nothing.
  moodAfterLight = -1;
  const auto& theme = ThemeColorTable::Instance().CurrenBGConfig;
  // The most special table wins: for scene "Lake" and theme 7 it tries "Lake-7", then "Lake", then
  // "Default". If none is there, the table read before stays.
  for (const std::string& name : {theme ? sceneName + "-" + std::to_string(theme->ID) : sceneName,
                                  sceneName, std::string(kDefaultTable)})
    if (const auto text = engine().package->Text(kTables + name)) return colorConfigs.Read(*text);
}

// With a ColorMax of 3 the order is 0, 1, 2, 0. Without a theme, or with no colours in it, the
// answer is 0.
int ColorController::GetNextIndex(int index) const {
  const auto& theme = ThemeColorTable::Instance().CurrenBGConfig;
  return theme && theme->ColorMax > 0 ? (index + 1) % theme->ColorMax : 0;
}

void ColorController::SetOriginalColor(int index) {
  currentColorId = index;
  // Rows with too few colours for this mood are passed over here and keep what they show, whereas
  // ColorOf would start again from their first colour.
  for (const ColorChangeConfig& config : colorConfigs.configs)
    if (static_cast<int>(config.colorList.size()) > index)
      ApplyTargetColor(config, config.colorList[static_cast<std::size_t>(index)], index);
  engine().messages->Send(MessageNames::AuroraChangeColor);
}

void ColorController::SetColor(int index, bool random) {
  // This chooses and announces a colour but paints nothing. A random StartChangeColor takes its
  // target from the CurrenIndex set here, so this call has to come first.
  CurrenIndex = random ? GetNextIndex(CurrenIndex) : index;
  ThemeColorTable::Instance().CurrenIndex = CurrenIndex;
  EventBus::Publish(EventNames::ChangeWeather,
                    gameState().sceneId == PlaceNumbers::Snowfall ? kSnow : CurrenIndex);
  EventBus::Publish(EventNames::ChangeColor, CurrenIndex);
}

void ColorController::StartChangeColor(int originId, int targetId, bool random) {
  if (random) targetId = CurrenIndex;
  // Under another light the target is only remembered. If several come in that time, the last one
  // counts, and EndLight changes to it.
  if (moodAfterLight >= 0) {
    moodAfterLight = targetId;
    return;
  }
  ChangeTo(originId, targetId);
}

void ColorController::BeginLight(Color (*tint)(const Color&)) {
  if (moodAfterLight >= 0 || colorConfigs.Empty()) return;
  moodAfterLight = currentColorId;
  // It stands behind all moods of the table, up to which those of shorter lines come round again.
  std::size_t light = 0;
  for (const ColorChangeConfig& config : colorConfigs.configs)
    light = std::max(light, config.colorList.size());
  // The tint must stand at the same index in every row, so shorter rows are first filled by
  // repeating their own colours. With rows of 3 and 2 colours, light is 3: the second row a, b
  // becomes a, b, a and then gets its tint at index 3. The count kept in moods lets EndLight undo
  // this.
  for (ColorChangeConfig& config : colorConfigs.configs) {
    std::vector<Color>& colors = config.colorList;
    config.moods = colors.size();
    while (colors.size() < light) colors.push_back(colors[colors.size() - config.moods]);
    colors.push_back(tint(colors.front()));
  }
  ChangeTo(currentColorId, static_cast<int>(light));
}

void ColorController::EndLight() {
  if (moodAfterLight < 0) return;
  // The steps must be worked out while the tinted colours are still in the rows, since they are
  // the origin. After the cut, index 3 of a row of 3 would come round to its first colour.
  ChangeTo(currentColorId, std::exchange(moodAfterLight, -1));
  for (ColorChangeConfig& config : colorConfigs.configs) config.colorList.resize(config.moods);
}

void ColorController::ChangeTo(int originId, int targetId) {
  // A change shorter than half a step still ends in the next frame.
  stepsLeft = std::max(RoundToInt(duration / kStepInterval), 1);
  // With a duration of 0.5 there are 15 steps, so a channel going from 0.2 to 0.8 gains 0.04 in
  // each frame.
  const float share = 1 / static_cast<float>(stepsLeft);
  for (ColorChangeConfig& config : colorConfigs.configs) {
    const Color &from = config.ColorOf(originId), &to = config.ColorOf(targetId);
    config.deltaColor = {(to.r - from.r) * share, (to.g - from.g) * share, (to.b - from.b) * share,
                         (to.a - from.a) * share};
  }
  // The new mood counts from the first step on, so whatever registers during the change is painted
  // in the target colour.
  currentColorId = targetId;
  engine().messages->Send(MessageNames::LightMove);
  engine().messages->Send(MessageNames::AuroraChangeColor);
}

void ColorController::OnFrame() {
  if (!IsChanging()) return;
  for (const ColorChangeConfig& config : colorConfigs.configs) ApplyColorStep(config);
  // The last step is followed by the exact target, which removes rounding errors and reaches the
  // kinds that have no steps. Steps go by frames, not by time: 15 of them last half a second at 30
  // frames a second and a quarter at 60.
  if (--stepsLeft > 0) return;
  for (const ColorChangeConfig& config : colorConfigs.configs)
    ApplyTargetColor(config, config.ColorOf(currentColorId), currentColorId);
  GameLog::Debug("The lake wears colour {0}", currentColorId);
}

void ColorController::AddColorChanger(const std::string& id, MaterialColorRecord& record) {
  auto& records = colorChangers[id];
  // A record registers both when it is enabled and when it starts, so the second call must not add
  // it again.
  if (Contains(records, record)) return;
  records.push_back(&record);
  // Materials are shared, so the first one has painted them for all.
  const ColorChangeConfig* config = colorConfigs.Find(id);
  if (config && records.size() == 1 && !GameFlow::Exist<ShopWnd>())
    ApplyTargetColor(*config, config->ColorOf(currentColorId), currentColorId);
}

void ColorController::RemoveColorChanger(const std::string& id, MaterialColorRecord& record) {
  Remove(colorChangers, id, record);
}

void ColorController::AddParticleSystemChanger(const std::string& id, ParticleSystem& system) {
  auto& systems = particleChangers[id];
  if (Contains(systems, system)) return;
  systems.push_back(&system);
  // Colours belong to each system and are not shared as materials are, so every newcomer causes a
  // painting, not just the first.
  if (const ColorChangeConfig* config = colorConfigs.Find(id))
    ApplyTargetColor(*config, config->ColorOf(currentColorId), currentColorId);
}

void ColorController::RemoveParticleSystemChanger(const std::string& id, ParticleSystem& system) {
  Remove(particleChangers, id, system);
}

std::string ColorController::MoodName() const {
  // The check for an empty list also keeps the remainder from dividing by zero. Under another
  // light the index lies behind the moods: 3 with three names gives the first.
  const auto& names = colorConfigs.moods;
  return names.empty() ? "" : names[static_cast<std::size_t>(currentColorId) % names.size()];
}

std::string ColorController::GetCurColorRGBA() const { return kAccents[currentColorId % 3]; }

}  // namespace skip
